import { amountOf } from '@/core/domain/amount';
import type { BookingPaymentStatus } from '@/core/domain/bookings/booking';
import type { BookingAccessProof, PaymentType } from '@/core/domain/bookings/payments-service';

/** "not_required" is a stay paid at the hotel, for which no payment is run. */
export type PaymentOutcome = 'paid' | 'deposit_paid' | 'pending' | 'not_required';

export type NextPayment = NonNullable<BookingPaymentStatus['nextPayment']>;

/** Only what there is: an empty member would be checked, and refused. */
export function accessProof(accessToken?: string | null, guestEmail?: string | null): BookingAccessProof {
  return { ...(accessToken && { accessToken }), ...(guestEmail && { guestEmail }) };
}

/** What a payment state in the platform's words amounts to; anything unknown counts as not paid. */
export function outcomeOfState(state: string | null | undefined): Exclude<PaymentOutcome, 'not_required'> {
  switch (state?.toUpperCase()) {
    case 'PAID':
      return 'paid';
    case 'PARTIALLY_PAID':
      return 'deposit_paid';
    default:
      return 'pending';
  }
}

/** Nothing when nothing is due. The default is for a state that leaves out what is due next, and names no payment. */
export function duePaymentType(
  { nextPayment, paymentStatus }: BookingPaymentStatus,
  defaultType?: PaymentType,
): PaymentType | undefined {
  if (nextPayment === null) return undefined;
  if (!nextPayment) return outcomeOfState(paymentStatus) === 'pending' ? defaultType : undefined;
  switch (nextPayment.stage) {
    case 'full_payment':
      return 'full';
    case 'advance':
      return 'advance';
    default:
      return 'balance';
  }
}

export function isSamePayment(one: NextPayment, other: NextPayment): boolean {
  return one.stage === other.stage && amountOf(one.amount) === amountOf(other.amount);
}
