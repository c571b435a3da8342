import { amountOf } from '../amount';
import type { Booking, OfferedPaymentOption, StayPricing } from './booking';
import type { PaymentType } from './payments-service';
import { termsSummary } from './terms-summary';

/** One key for all attempts of a visit, so that a repeated request can't book twice. */
export function newBookingKey(now: number, random: number, prefix = 'mob'): string {
  return `${prefix}_${now}_${random.toString(36).slice(2, 10).padEnd(8, '0')}`;
}

export function priceTotal(price: Pick<StayPricing, 'finalTotal' | 'grandTotal'>): number {
  return amountOf(price.finalTotal) || amountOf(price.grandTotal);
}

/** What is paid online right after booking; nothing when the guest pays at the hotel. */
export function paymentTypeOf(option: OfferedPaymentOption): PaymentType | null {
  if (option === 'pay_at_hotel') return null;
  return option === 'partial_deposit' ? 'advance' : 'full';
}

/** The price can have moved since it was shown, or an earlier attempt have made the booking on other terms. */
export function costsWhatWasShown(
  { totalAmount }: Pick<Booking, 'totalAmount'>,
  price: StayPricing,
): boolean {
  return totalAmount == null || Math.abs(amountOf(totalAmount) - priceTotal(price)) < 0.01;
}

/** The terms of the booking, where they aren't those that were shown. Only what both name can have changed. */
export function changedTerms(
  { metadata: { effectivePolicy: booked } }: Pick<Booking, 'metadata'>,
  { effectivePolicy: shown }: Pick<StayPricing, 'effectivePolicy'>,
): string | null {
  const names = ['cancellationPolicy', 'cancellationHours', 'refundPercent'] as const;
  const isNamed = (value: unknown) => value != null && value !== '';
  const isChanged = names.some((name) => {
    const [before, now] = [shown?.[name], booked?.[name]];
    // Numbers can come as texts.
    const isSame = before === now || Number(before) === Number(now);
    return isNamed(before) && isNamed(now) && !isSame;
  });
  const terms = isChanged && termsSummary({ effectivePolicy: booked });
  return terms ? `${terms.title}. ${terms.description}` : null;
}
