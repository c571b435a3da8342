/*
 * Decides whether an offer can be used and prices a stay with the offers that apply. The checks go
 * from general to particular: whether the offer runs at all, whether it suits hotel, dates and
 * guest, and last whether it suits the price. Each check returns a reason in words, or undefined
 * when nothing stands against the offer. Lists use only the checks that need no price; the final
 * price uses all of them. Uses are counted from the reservations, so nothing has to be updated
 * when one is made or cancelled.
 */
import type { Account } from '../../accounts/accounts';
import { hotelDate, nightsOf } from '../../dates';
import type { HotelRecord, Offer } from '../../hotels/hotel-types';
import { hotelRecords } from '../../hotels/hotels';
import { priceFactor } from '../../hotels/selling-price';
import { Failure } from '../../http';
import { records, type World } from '../../world';
import type { Reservation } from '../booking-types';
import { bookingRecords } from '../bookings';
import { priceStay, type StayPrice } from '../stay-price';
import type { StayRequest } from '../stay-request';
import { coversNight } from './discounts';
import type { PromotionRecord } from './promotion-types';
import { samplePromotions } from './sample-promotions';

export const promotionRecords = records((world) => ({ promotions: samplePromotions(world.startedAt) }));

/** Who asks for a discount: by account when signed in, and by what stands on the booking. */
export interface Customer {
  account?: Account;
  email?: string;
  phone?: string;
}

/**
 * Numbers are compared without spaces and country code: "+91 90000 00000" becomes "9000000000".
 */
const lastDigits = (phone: string | null | undefined) => phone?.replace(/\D/g, '').slice(-10) || undefined;

/**
 * One match is enough: the account, the email or the phone number. A guest who booked without
 * signing in is thus still recognised by what stands on the booking. Cancelled bookings don't
 * count, so they don't use up a first-booking offer.
 */
function bookingsOf(world: World, { account, email, phone }: Customer): Reservation[] {
  return bookingRecords(world).reservations.filter(
    ({ accountId, booking }) =>
      booking.status !== 'cancelled' &&
      ((account && accountId === account.id) ||
        (email && booking.guestEmail === email) ||
        (phone && lastDigits(booking.guestPhone) === lastDigits(phone))),
  );
}

/**
 * Counts bookings, whatever their number of rooms or nights. Cancelled ones are left out here as
 * well, because usageCount passes in all reservations.
 */
const usesOf = (promotion: PromotionRecord, reservations: Reservation[]) =>
  reservations.filter(
    ({ booking, promotionIds }) => booking.status !== 'cancelled' && promotionIds?.includes(promotion.id),
  ).length;

export function usageCount(world: World, promotion: PromotionRecord): number {
  return usesOf(promotion, bookingRecords(world).reservations);
}

/**
 * hotelId may also stand in hotelIds, so the set removes the repeat: "a" with ["a", "b"] gives
 * ["a", "b"].
 */
export function targetHotels({ hotelId, hotelIds }: PromotionRecord): string[] {
  return [...new Set([...(hotelId ? [hotelId] : []), ...hotelIds])];
}

/** Whether guests can book with it at the moment. */
export function isRunning(world: World, promotion: PromotionRecord): boolean {
  return !whyNotRunning(world, promotion);
}

/**
 * The first reason found is the one the guest reads, so a switched-off offer says so even when it
 * has also expired.
 */
function whyNotRunning(world: World, promotion: PromotionRecord): string | undefined {
  const { isActive, bookingStartAt, bookingEndAt, usageLimit } = promotion;
  const today = hotelDate(world.now());
  if (!isActive) return 'This coupon is not available at the moment.';
  // Both are ISO dates and compare as text. The first and the last day count: an offer that ends
  // on 2 March still works on 2 March.
  if (bookingStartAt && bookingStartAt > today) return 'This coupon is not valid yet.';
  if (bookingEndAt && bookingEndAt < today) return 'This coupon has expired.';
  // With a limit of 1, one booking that stands is enough to close the offer. A limit of null or 0
  // never does.
  if (usageLimit && usageCount(world, promotion) >= usageLimit) return 'This coupon has been used up.';
  return undefined;
}

/**
 * City names match in any case. An unknown hotel gets only platform offers that name no city.
 */
const isFor = (promotion: PromotionRecord, hotel: HotelRecord | undefined): boolean =>
  promotion.scope === 'HOTEL'
    ? targetHotels(promotion).includes(hotel?.id ?? '')
    : !promotion.city || promotion.city.toLowerCase() === hotel?.city.toLowerCase();

const ONLY_RUPEES = 'This coupon is for prices in rupees.';

/** Offers count in rupees, so one with an amount in it is no use for a price in dollars. */
const needsRupees = ({ discountType, maxDiscount, minBookingAmount }: PromotionRecord): boolean =>
  discountType === 'FIXED_AMOUNT' || Boolean(maxDiscount) || Boolean(minBookingAmount);

/**
 * One room in rupees is enough, so this can't vouch for a particular room; amountRefusal looks at
 * the room itself.
 */
const sellsInRupees = (world: World, hotel: HotelRecord): boolean =>
  hotelRecords(world).rooms.some((room) => room.hotelId === hotel.id && room.currency === 'INR');

/** Whether there is any hotel where the offer can take something off. */
export const worksSomewhere = (world: World, promotion: PromotionRecord): boolean =>
  !needsRupees(promotion) ||
  hotelRecords(world).hotels.some((hotel) => isFor(promotion, hotel) && sellsInRupees(world, hotel));

/** Why somebody can't have the offer for a stay, whatever it costs. */
export function refusal(
  world: World,
  promotion: PromotionRecord,
  hotel: HotelRecord | undefined,
  dates: Pick<StayRequest, 'checkInDate' | 'checkOutDate'>,
  customer: Customer,
): string | undefined {
  const { minStayNights, firstBookingOnly, perUserLimit } = promotion;
  const nights = nightsOf(dates.checkInDate, dates.checkOutDate);
  const stopped = whyNotRunning(world, promotion);
  if (stopped) return stopped;
  if (customer.account?.role === 'travel_agent') return 'Coupons are for guests who book themselves.';
  if (!isFor(promotion, hotel)) return 'This coupon is not valid at this hotel.';
  if (hotel && needsRupees(promotion) && !sellsInRupees(world, hotel)) return ONLY_RUPEES;
  if (nights.length < (minStayNights ?? 1)) {
    return `This coupon needs a stay of ${minStayNights} nights or more.`;
  }
  // One covered night is enough to pass. The discount then counts only the covered nights, so a
  // stay partly on blackout dates still gets something.
  if (!nights.some((date) => coversNight(promotion, date))) return 'This coupon is not valid on these dates.';
  // Without a rule about earlier bookings there is no need to search them.
  if (!firstBookingOnly && !perUserLimit) return undefined;
  const earlier = bookingsOf(world, customer);
  if (firstBookingOnly && earlier.length > 0) return 'This coupon is for your first booking only.';
  // The limit per guest counts only those earlier bookings that used this offer, while the
  // first-booking rule above counts all of them.
  if (perUserLimit && usesOf(promotion, earlier) >= perUserLimit) return 'You have already used this coupon.';
  return undefined;
}

/** Why the offer doesn't suit a price. A hotel may also sell single rooms in another currency. */
function amountRefusal(promotion: PromotionRecord, { room }: Offer, subtotal: number): string | undefined {
  const { minBookingAmount } = promotion;
  if (room.currency !== 'INR' && needsRupees(promotion)) return ONLY_RUPEES;
  return subtotal < (minBookingAmount ?? 0)
    ? `This coupon needs a booking of ₹${minBookingAmount} or more before tax.`
    : undefined;
}

/** The stay's price with the best deal that applies by itself and the coupon, which must be a good one. */
export function discountedPrice(
  world: World,
  offer: Offer,
  stay: StayRequest,
  customer: Customer = {},
  couponCode?: string,
): { price: StayPrice; deal?: PromotionRecord; coupon?: PromotionRecord } {
  const { promotions } = promotionRecords(world);
  const refused = (promotion: PromotionRecord) => refusal(world, promotion, offer.hotel, stay, customer);

  let deal: PromotionRecord | undefined;
  // Worked out once, so that every price compared below starts from the same rates for this
  // account.
  const factor = priceFactor(world, offer.hotel.id, customer.account);
  const priceWith = (applied?: PromotionRecord, typed?: PromotionRecord) =>
    priceStay(world, offer, stay, applied, typed, factor);
  let price = priceWith();
  // Kept apart from price, which falls as better deals are found. Each deal's minimum is measured
  // against the undiscounted amount, so the order of the list doesn't decide who qualifies.
  const fullPrice = price.subtotal;
  for (const one of promotions) {
    if (one.kind !== 'AUTO' || refused(one) || amountRefusal(one, offer, fullPrice)) continue;
    const cheaper = priceWith(one);
    // Each deal is priced alone, never on top of another. From 9800, a 5% deal gives 9310 and a
    // 10% deal then wins with 8820. An equal price changes nothing, so the earlier deal stays, and
    // a deal that saves nothing is not recorded.
    if (cheaper.subtotal < price.subtotal) [deal, price] = [one, cheaper];
  }
  if (!couponCode) return { price, deal };

  const code = couponCode.trim().toUpperCase();
  // The kind is checked too, so typing the code of a deal doesn't work as a coupon.
  const coupon = promotions.find((one) => one.kind === 'COUPON' && one.code === code);
  if (!coupon) throw new Failure(400, 'We do not know this coupon code.');
  // A coupon's minimum is measured after the deal, unlike a deal's own: if a deal brings 9800 down
  // to 8820, a coupon that needs 9000 is refused.
  const reason = refused(coupon) ?? amountRefusal(coupon, offer, price.subtotal);
  // An unsuitable deal is passed over in silence, but a typed coupon stops the request, so the
  // guest learns why it doesn't work.
  if (reason) throw new Failure(400, reason);
  return { price: priceWith(deal, coupon), deal, coupon };
}
