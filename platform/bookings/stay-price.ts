import type { PaymentPolicy, StayPricing } from '../../src/core/domain/bookings/booking';
import { nightsOf } from '../dates';
import type { Offer } from '../hotels/hotel-types';
import { nightRate } from '../hotels/nights';
import { effectivePolicy } from '../hotels/policies';
import { roomGstPercent, sumOf, toPaise } from '../money';
import type { World } from '../world';
import { discounts, wholeParts } from './promotions/discounts';
import type { PromotionRecord } from './promotions/promotion-types';
import type { StayRequest } from './stay-request';

/** The hotel's own rate of tax, or the one that goes by the price. */
export const taxPercent = ({ hotel }: Offer, roomNight: number) =>
  hotel.taxInfo?.taxPercent ?? roomGstPercent(roomNight);

/** Guests beyond those whom the room's price covers. */
function extraGuests({ plan }: Offer, stay: StayRequest) {
  // Children up to 7 share their parents' bed unless asked otherwise. Only those can be included in the price.
  const withBed = stay.children.filter(({ age, ownBed }) => ownBed ?? age > 7).length;
  return {
    adults: Math.max(0, stay.numAdults - plan.baseOccupancy * stay.numRooms),
    withBed,
    sharing: Math.max(0, stay.children.length - withBed - (plan.includedChildren ?? 0) * stay.numRooms),
  };
}

/** A hotel that has set no price for extra guests takes none. */
export function chargesAreSet(world: World, offer: Offer, stay: StayRequest): boolean {
  const extra = extraGuests(offer, stay);
  return nightsOf(stay.checkInDate, stay.checkOutDate).every((date) => {
    const rate = nightRate(world, offer, date);
    return (
      (extra.adults === 0 || rate.extraAdult !== null) &&
      (extra.withBed === 0 || rate.childWithBed !== null) &&
      (extra.sharing === 0 || rate.childNoBed !== null)
    );
  });
}

/**
 * The one place where a stay gets its price, for every screen, booking and payment. `factor` is what the buyer pays on
 * the hotel's rate.
 */
export function priceStay(
  world: World,
  offer: Offer,
  stay: StayRequest,
  deal?: PromotionRecord,
  coupon?: PromotionRecord,
  factor = 1,
) {
  const sold = (rate: number, count: number) => toPaise(rate * factor) * count;
  const extra = extraGuests(offer, stay);
  const fullNights = nightsOf(stay.checkInDate, stay.checkOutDate).map((date) => {
    const rate = nightRate(world, offer, date);
    const base = sold(rate.base, stay.numRooms);
    const festive = sold(rate.festive, stay.numRooms);
    const weekend = sold(rate.weekend, stay.numRooms);
    const adults = sold(rate.extraAdult ?? 0, extra.adults);
    const children = sold(rate.childWithBed ?? 0, extra.withBed) + sold(rate.childNoBed ?? 0, extra.sharing);
    const price = sumOf([base, festive, weekend, adults, children]);
    return { date, base, festive, weekend, adults, children, price };
  });
  const dealParts = wholeParts(discounts(deal, fullNights));
  const nights = fullNights.map((night, index) => {
    const discount = dealParts[index] ?? 0;
    const rules = [
      night.festive && 'Festive season',
      night.weekend && 'Weekend rate',
      discount && deal?.title,
    ].filter(Boolean);
    const price = toPaise(night.price - discount);
    return { ...night, rule: rules.join(' · ') || 'Standard rate', discount, price };
  });

  const beforeCoupon = sumOf(nights.map(({ price }) => price));
  const couponParts = discounts(coupon, nights);
  const couponDiscount = sumOf(couponParts);
  const taxed = nights.map(({ price }, index) => {
    const paid = price - (couponParts[index] ?? 0);
    return { paid, percent: taxPercent(offer, paid / stay.numRooms) };
  });
  const taxAmount = sumOf(taxed.map(({ paid, percent }) => (paid * percent) / 100));
  const subtotal = toPaise(beforeCoupon - couponDiscount);
  const base = sumOf(nights.map((night) => night.base));
  const festive = sumOf(nights.map((night) => night.festive));
  const weekend = sumOf(nights.map((night) => night.weekend));
  return {
    nights,
    base,
    festive,
    weekend,
    roomPrice: sumOf([base, festive, weekend]),
    extraAdultCharges: sumOf(nights.map(({ adults }) => adults)),
    extraChildCharges: sumOf(nights.map(({ children }) => children)),
    dealDiscount: sumOf(nights.map(({ discount }) => discount)),
    couponDiscount,
    subtotal,
    taxed,
    taxAmount,
    total: toPaise(subtotal + taxAmount),
  };
}

export type StayPrice = ReturnType<typeof priceStay>;

export function paymentPolicy(world: World, offer: Offer, stay: StayRequest, total: number): PaymentPolicy {
  const { hotel } = offer;
  // A price that is never refunded has to be paid before the stay.
  const flexible = effectivePolicy(world, offer, stay).cancellationPolicy !== 'non_refundable';
  const deposit = toPaise((total * hotel.advancePaymentPercent) / 100);
  return {
    availableOptions: [
      'full_prepayment',
      ...(flexible && hotel.partialDepositEnabled ? (['partial_deposit'] as const) : []),
      ...(flexible && hotel.payAtHotelEnabled ? (['pay_at_hotel'] as const) : []),
    ],
    defaultOption: 'full_prepayment',
    advancePaymentPercent: hotel.advancePaymentPercent,
    options: {
      full_prepayment: { dueNow: total },
      partial_deposit: { dueNow: deposit, remainingBalance: toPaise(total - deposit) },
      pay_at_hotel: { remainingBalance: total },
    },
  };
}

export function stayPricing(
  world: World,
  offer: Offer,
  stay: StayRequest,
  { price, deal, coupon }: { price: StayPrice; deal?: PromotionRecord; coupon?: PromotionRecord },
): StayPricing {
  return {
    currency: offer.room.currency,
    roomType: offer.room.roomType,
    numRooms: stay.numRooms,
    nightsCount: price.nights.length,
    roomPrice: price.roomPrice,
    extraAdultCharges: price.extraAdultCharges,
    extraChildCharges: price.extraChildCharges,
    taxAmount: price.taxAmount,
    autoDiscountAmount: price.dealDiscount,
    autoPromotion: deal ? { title: deal.title } : null,
    couponDiscountAmount: price.couponDiscount,
    appliedPromotions: coupon ? { code: coupon.code } : null,
    discountAmount: toPaise(price.dealDiscount + price.couponDiscount),
    grandTotal: price.total,
    finalTotal: price.total,
    mealPlan: offer.plan.mealPlan,
    paymentPolicy: paymentPolicy(world, offer, stay, price.total),
    effectivePolicy: effectivePolicy(world, offer, stay),
  };
}
