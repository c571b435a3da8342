import { amountOf, givenAmount } from '@/core/domain/amount';
import type { Booking, BookingPaymentStatus } from '@/core/domain/bookings/booking';
import type { BookingAccessProof, PaymentType } from '@/core/domain/bookings/payments-service';

/** "not_required" is a stay paid at the hotel, for which no payment is run; "nothing_due" one that costs nothing. */
export type PaymentOutcome = 'paid' | 'deposit_paid' | 'pending' | 'not_required' | 'nothing_due';

/** "unknown" where the platform could not tell: money may have moved. */
export type PaymentFinding = PaymentOutcome | 'unknown';

export type NextPayment = NonNullable<BookingPaymentStatus['nextPayment']>;

/** Only what there is: an empty member would be checked, and refused. */
export function accessProof(accessToken?: string | null, guestEmail?: string | null): BookingAccessProof {
  return { ...(accessToken && { accessToken }), ...(guestEmail && { guestEmail }) };
}

/** What a payment state in the platform's words amounts to; anything unknown counts as not paid. */
export function outcomeOfState(state: string | null | undefined): 'paid' | 'deposit_paid' | 'pending' {
  switch (state?.toUpperCase()) {
    case 'PAID':
      return 'paid';
    case 'PARTIALLY_PAID':
      return 'deposit_paid';
    default:
      return 'pending';
  }
}

export const isPaid = (outcome: PaymentFinding) => outcome === 'paid' || outcome === 'deposit_paid';

/** An offer can cover the whole price. */
export const costsNothing = ({ totalAmount }: Pick<BookingPaymentStatus, 'totalAmount'>) =>
  givenAmount(totalAmount) === 0;

/** A cancelled booking waits for no payment either, but a bank transfer for it can still be on its way. */
export const owesNothing = (
  booking: Pick<Booking, 'status' | 'metadata' | 'totalAmount' | 'paymentStatus'>,
  payment: Pick<BookingPaymentStatus, 'totalAmount' | 'paymentStatus'> = booking,
) =>
  costsNothing(payment) ||
  (booking.status === 'cancelled' && payment.paymentStatus === 'pending' && !booking.metadata.utrNumber);

/** What the platform says has been paid goes before what the app last heard: a payment may have arrived since. */
export function currentOutcome(
  lastKnown: PaymentOutcome,
  payment: BookingPaymentStatus | undefined,
): PaymentOutcome {
  // The platform calls a free stay paid.
  if (payment && costsNothing(payment)) return 'nothing_due';
  const paid = outcomeOfState(payment?.paymentStatus);
  if (paid !== 'pending') return paid;
  if (lastKnown !== 'pending') return lastKnown;
  if (payment?.nextPayment?.stage !== 'balance') return 'pending';
  return amountOf(payment.amountPaid) > 0 ? 'deposit_paid' : 'not_required';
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
