import { isAxiosError } from 'axios';
import { amountOf, type Amount } from '@/core/domain/amount';
import type { Booking, BookingPaymentStatus } from '@/core/domain/booking';
import { apiError, apiStatus } from '@/core/format/api-error';
import { formatCurrency } from '@/core/format/currency';
import { codeFailure } from '@/signin/failure-text';
import { outcomeOfState, type NextPayment, type PaymentOutcome } from './payment-rules';

export function statusVariant(status: Booking['status']): string {
  switch (status) {
    case 'confirmed':
      return 'success';
    case 'cancelled':
      return 'danger';
    case 'completed':
      return 'info';
    default:
      return 'warning';
  }
}

export function spaced(code: string | undefined): string {
  return (code ?? '').replaceAll('_', ' ');
}

export function canCancel({ status }: Booking): boolean {
  return status === 'confirmed' || status === 'pending';
}

export function partyLine({ numAdults = 0, numChildren = 0, numRooms = 0 }: Booking): string {
  const children = numChildren > 0 ? `, ${numChildren} Child(ren)` : '';
  return `${numAdults} Adult(s)${children} • ${numRooms} Room(s)`;
}

export function guestName({ guestFirstName, guestLastName }: Booking): string {
  return [guestFirstName, guestLastName].filter(Boolean).join(' ');
}

/** What can be paid online now; a cancelled booking takes no more money. */
export function duePayment(booking: Booking, payment: BookingPaymentStatus): NextPayment | null {
  return (booking.status !== 'cancelled' && payment.nextPayment) || null;
}

/** The money side of a booking in a few words, while its stay can still take place. */
export function moneyLine(
  booking: Booking,
  payment: BookingPaymentStatus,
): { text: string; tone: 'success' | 'warning' } | null {
  if (!canCancel(booking)) return null;
  const balance = amountOf(payment.remainingBalance);
  if (balance > 0) return { text: `${formatCurrency(balance, payment.currency)} to pay`, tone: 'warning' };
  return outcomeOfState(payment.paymentStatus) === 'paid' ? { text: 'Fully paid', tone: 'success' } : null;
}

/** The platform's own words; without a reply, what is wrong with the connection and not with the booking. */
export function bookingFailure(failure: unknown, fallback: string): string {
  return apiStatus(failure) === null ? apiError(failure, fallback) : codeFailure(failure, fallback);
}

/** There is no such booking for this guest. A lost connection or a failing server does not say that. */
export function isUnknownBooking(failure: unknown): boolean {
  const status = apiStatus(failure);
  return status === null ? !isAxiosError(failure) : status < 500 && status !== 429;
}

interface OutcomeTexts {
  header: string;
  title: string;
  subtitle: string;
}

export const OUTCOME_TEXTS: Record<PaymentOutcome, OutcomeTexts> = {
  paid: {
    header: 'Booking Confirmed',
    title: 'Payment successful',
    subtitle: 'Your payment has been verified and your booking is confirmed.',
  },
  deposit_paid: {
    header: 'Booking Confirmed',
    title: 'Deposit received',
    subtitle: 'Your deposit has been verified. The remaining balance is payable at the hotel.',
  },
  not_required: {
    header: 'Booking Received',
    title: 'Booking received',
    subtitle:
      'Nothing to pay now. Pay at the hotel during check-in. You can track the status in My Bookings.',
  },
  pending: {
    header: 'Payment Pending',
    title: 'Payment not completed',
    subtitle:
      'Your room is reserved but payment is not confirmed yet. Complete the payment to confirm your booking.',
  },
};

export function readOutcome(text: string): PaymentOutcome {
  switch (text) {
    case '':
      return 'not_required';
    case 'paid':
    case 'deposit_paid':
    case 'not_required':
      return text;
    default:
      return 'pending';
  }
}

/** A payment that was not confirmed in time may have arrived since; the platform's state tells. */
export function currentOutcome(
  lastKnown: PaymentOutcome,
  payment: BookingPaymentStatus | undefined,
): PaymentOutcome {
  return lastKnown === 'pending' ? outcomeOfState(payment?.paymentStatus) : lastKnown;
}

export function balanceRow(
  outcome: PaymentOutcome,
  remainingBalance: Amount | undefined,
): { label: string; isOpen: boolean } {
  const isOpen = amountOf(remainingBalance) > 0;
  return { label: isOpen && outcome !== 'pending' ? 'Due at the property' : 'Balance due', isOpen };
}
