/*
 * Decides which promotions a stay may use and prices the stay with them. The price calculation and
 * the list of promotions for a stay share one refusal check, which returns the reason as text, or
 * undefined when the promotion is good. A deal is picked without being asked for, while a coupon
 * code that fails ends in a 400 with that reason. Promotions, reservations and the clock come from
 * the shared Stays, and nothing here changes them.
 */
import { Hono } from 'hono';
import type { Account } from '../accounts/accounts';
import { nightsOf } from '../dates';
import { Failure, ok } from '../http';
import { priceStay, type StayPrice } from './stay-price';
import { readStay, type Offer, type Reservation, type Stay, type Stays } from './stays';

export interface Promotion {
  id: string;
  /** A coupon is typed in; a deal applies by itself. */
  kind: 'COUPON' | 'DEAL';
  code?: string;
  title: string;
  description: string;
  /** The saving in words. */
  discount: string;
  percent: number;
  maxDiscount: number;
  minBookingAmount: number;
  minStayNights: number;
  firstBookingOnly: boolean;
  bookingEndAt: string | null;
  /** Every hotel when left out. */
  hotelIds?: string[];
}

/** Who asks for a discount: by account when signed in, and by the e-mail address of the booking. */
export interface Customer {
  account?: Account;
  email?: string;
}

/**
 * Cancelled bookings do not count, so a coupon used on one of them can be used again. Either match
 * is enough, account or e-mail address; a customer with neither matches nothing.
 */
function bookingsOf({ reservations }: Stays, { account, email }: Customer): Reservation[] {
  return reservations.filter(
    ({ accountId, booking }) =>
      booking.status !== 'cancelled' &&
      ((account && accountId === account.id) || (email && booking.guestEmail === email)),
  );
}

function refusal(
  stays: Stays,
  promotion: Promotion,
  hotelId: string,
  nights: number,
  customer: Customer,
): string | undefined {
  const { bookingEndAt, hotelIds, minStayNights, firstBookingOnly, code } = promotion;
  const earlier = bookingsOf(stays, customer);
  // Compared as text, which follows the order of time only while bookingEndAt has the same UTC
  // form that toISOString gives.
  if (bookingEndAt && bookingEndAt < stays.world.now().toISOString()) return 'This coupon has expired.';
  if (hotelIds && !hotelIds.includes(hotelId)) return 'This coupon is not valid at this hotel.';
  if (nights < minStayNights) return `This coupon needs a stay of ${minStayNights} nights or more.`;
  if (firstBookingOnly && earlier.length > 0) return 'This coupon is for your first booking only.';
  if (code && earlier.some(({ couponCode }) => couponCode === code))
    return 'You have already used this coupon.';
  return undefined;
}

/** The stay's price with the deal that applies by itself and the coupon, which must be a good one. */
export function discountedPrice(
  stays: Stays,
  offer: Offer,
  stay: Stay,
  customer: Customer = {},
  couponCode?: string,
): { price: StayPrice; deal?: Promotion; coupon?: Promotion } {
  const nights = nightsOf(stay.checkInDate, stay.checkOutDate).length;
  const refused = (promotion: Promotion) => refusal(stays, promotion, offer.hotel.id, nights, customer);
  // The first good deal in list order wins, even if a later one would save more.
  const deal = stays.promotions.find((one) => one.kind === 'DEAL' && !refused(one));
  if (!couponCode) return { price: priceStay(offer, stay, deal), deal };

  const coupon = stays.promotions.find(
    (one) => one.kind === 'COUPON' && one.code === couponCode.trim().toUpperCase(),
  );
  if (!coupon) throw new Failure(400, 'We do not know this coupon code.');
  const reason = refused(coupon);
  if (reason) throw new Failure(400, reason);
  // Measured with the deal but without the coupon, so the coupon's own saving cannot push a
  // booking below its minimum.
  if (priceStay(offer, stay, deal).subtotal < coupon.minBookingAmount) {
    throw new Failure(400, `This coupon needs a booking of ₹${coupon.minBookingAmount} or more before tax.`);
  }
  return { price: priceStay(offer, stay, deal, coupon), deal, coupon };
}

export function promotionRoutes(stays: Stays): Hono {
  const routes = new Hono();

  routes.get('/promotions', (c) => {
    const stay = readStay(stays.world, c.req.query());
    const nights = nightsOf(stay.checkInDate, stay.checkOutDate).length;
    const account = stays.world.maybeSignedIn(c);
    const customer = { account, email: account?.email };
    const hotelId = c.req.query('hotelId') ?? '';
    return ok(
      c,
      stays.promotions.filter((promotion) => !refusal(stays, promotion, hotelId, nights, customer)),
    );
  });

  // Looks at the code and the end date alone, not at hotel, nights or customer, so a coupon listed
  // here can still be refused when a stay is priced.
  routes.get('/hotels/promotions', (c) => {
    const now = stays.world.now().toISOString();
    return ok(
      c,
      stays.promotions.filter(({ code, bookingEndAt }) => code && (!bookingEndAt || bookingEndAt > now)),
    );
  });

  return routes;
}
