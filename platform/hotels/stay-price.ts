/*
 * Turns an offer and a stay into a price, then into the pricing and payment terms shown to a
 * guest. `priceStay` works night by night: surcharges, extra people, deal, then coupon, then tax
 * on what is left. Its result goes to `stayPricing`, which adds the payment options and the
 * cancellation policy.
 */
import type { EffectivePolicy, PaymentPolicy, StayPricing } from '../../src/core/domain/booking';
import { nightsOf, weekday } from '../dates';
import type { Promotion } from './promotions';
import type { Offer, Stay } from './stays';

export function toPaise(amount: number): number {
  return Math.round(amount * 100) / 100;
}

const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);

/** India's tax on a hotel room goes by what the room really costs that night. */
function gstPercent(roomNight: number): number {
  // The rate applies to the whole amount, not to the part above the limit: 7500 is taxed at 5%,
  // 7501 at 18%.
  return roomNight <= 7500 ? 5 : 18;
}

/** The one place where a stay gets its price, for every screen, booking and payment. */
export function priceStay({ hotel, room, plan }: Offer, stay: Stay, deal?: Promotion, coupon?: Promotion) {
  // Five adults in two rooms with a base occupancy of 2 make one extra. A smaller party gets no
  // credit.
  const extraAdults = Math.max(0, stay.numAdults - plan.baseOccupancy * stay.numRooms);
  const adultCharge = extraAdults * Number(plan.extraAdultCharge ?? room.extraAdultCharge);
  // Children up to 7 share their parents' bed unless asked otherwise. Only those can be included in the price.
  const withBed = stay.children.filter(({ age, ownBed }) => ownBed ?? age > 7).length;
  // For one room with one included child, ages 4, 6 and 9 without bed wishes give one child with a
  // bed and 3 - 1 - 1 = 1 sharing at a charge.
  const sharing = Math.max(0, stay.children.length - withBed - (plan.includedChildren ?? 0) * stay.numRooms);
  const childCharge =
    withBed * Number(plan.childWithBedCharge ?? room.childWithBedCharge) +
    sharing * Number(plan.extraChildCharge ?? room.childNoBedCharge);

  const nights = nightsOf(stay.checkInDate, stay.checkOutDate).map((date) => {
    // Rounded for one room before multiplying, so every room costs the same: 15% of 4995 is 749,
    // and three rooms add 2247, not 2248.
    const share = (percent: number) => Math.round((plan.basePrice * percent) / 100) * stay.numRooms;
    // Compares month and day as text. The season runs over the new year, from 24 December to the
    // night of 1 January, hence "or" and not "and".
    const festive = date.slice(5) >= '12-24' || date.slice(5) <= '01-01' ? hotel.festivePercent : 0;
    const weekend = weekday(date) >= 5 ? hotel.weekendPercent : 0;
    const base = plan.basePrice * stay.numRooms;
    // Both surcharges are taken from the base price and don't compound: 5000 with 20% and 10%
    // gives 6500.
    const full = base + share(festive) + share(weekend) + adultCharge + childCharge;
    const discount = deal ? Math.round((full * deal.percent) / 100) : 0;
    const rules = [festive && 'Festive season', weekend && 'Weekend rate', deal?.title].filter(Boolean);
    return {
      date,
      rule: rules.join(' · ') || 'Standard rate',
      base,
      festive: share(festive),
      weekend: share(weekend),
      discount,
      price: full - discount,
    };
  });

  const beforeCoupon = sum(nights.map(({ price }) => price));
  const couponDiscount = coupon
    ? Math.min(coupon.maxDiscount, Math.round((beforeCoupon * coupon.percent) / 100))
    : 0;
  // Spreads the coupon over the nights in proportion to their price, so that the tax rate is
  // chosen by the discounted room night. Two nights at 8000 less a coupon of 1600 leave 7200 each,
  // taxed at 5% instead of 18%.
  const paidShare = 1 - couponDiscount / beforeCoupon;
  const taxAmount = toPaise(
    sum(
      nights.map(({ price }) => (price * paidShare * gstPercent((price * paidShare) / stay.numRooms)) / 100),
    ),
  );
  const subtotal = beforeCoupon - couponDiscount;
  const base = sum(nights.map((night) => night.base));
  const festive = sum(nights.map((night) => night.festive));
  const weekend = sum(nights.map((night) => night.weekend));
  // `roomPrice` is before any discount; adding the extra charges and subtracting both discounts
  // gives `subtotal`.
  return {
    nights,
    base,
    festive,
    weekend,
    roomPrice: base + festive + weekend,
    extraAdultCharges: adultCharge * nights.length,
    extraChildCharges: childCharge * nights.length,
    dealDiscount: sum(nights.map(({ discount }) => discount)),
    couponDiscount,
    subtotal,
    taxAmount,
    total: toPaise(subtotal + taxAmount),
  };
}

export type StayPrice = ReturnType<typeof priceStay>;

export function effectivePolicy({ plan }: Offer): EffectivePolicy {
  return {
    source: 'rate_plan',
    cancellationPolicy: plan.cancellationPolicy,
    cancellationHours: plan.cancellationDays * 24,
    refundPercent: plan.refundPercent,
    minStayNights: plan.minNights ?? 1,
    closedToArrival: false,
    closedToDeparture: false,
  };
}

/**
 * `options` has amounts for all three ways to pay, so check `availableOptions` for what is really
 * offered. The balance is the total minus the rounded deposit, so the two parts add up: 30% of
 * 10000 is 3000 now and 7000 later.
 */
export function paymentPolicy({ hotel, plan }: Offer, total: number): PaymentPolicy {
  // A price that is never refunded has to be paid before the stay.
  const flexible = plan.cancellationPolicy !== 'non_refundable';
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

/**
 * Pass the same deal and coupon that `priceStay` got, or the names won't match the discounts.
 */
export function stayPricing(
  offer: Offer,
  stay: Stay,
  price: StayPrice,
  deal?: Promotion,
  coupon?: Promotion,
): StayPricing {
  return {
    currency: offer.hotel.currency,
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
    discountAmount: price.dealDiscount + price.couponDiscount,
    grandTotal: price.total,
    finalTotal: price.total,
    mealPlan: offer.plan.mealPlan,
    paymentPolicy: paymentPolicy(offer, price.total),
    effectivePolicy: effectivePolicy(offer),
  };
}
