import { actionError, apiStatus } from '@/core/api/api-error';
import { amountOf, type Amount } from '@/core/domain/amount';
import type { Booking, BookingPaymentStatus } from '@/core/domain/bookings/booking';
import { personName, unbroken } from '@/core/format/words';
import { isPaid, type PaymentOutcome } from '@/core/payment/payment-rules';
import type { Tone } from '@/core/ui/tones';
import { codeFailure } from '@/signin/failure-text';

export function statusTone(status: Booking['status']): Tone {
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

export function canCancel({ status }: Booking): boolean {
  return status === 'confirmed' || status === 'pending';
}

export function partyLine({ numAdults, numChildren, numRooms }: Booking): string {
  const children = numChildren ? `, ${numChildren} Child(ren)` : '';
  return `${numAdults ?? 0} Adult(s)${children} ${unbroken(`• ${numRooms ?? 0} Room(s)`)}`;
}

export function guestName({ guestFirstName, guestLastName }: Booking): string {
  return personName({ firstName: guestFirstName, lastName: guestLastName });
}

/** The platform's own words; when it could not be asked, what is wrong with that and not with the booking. */
export function bookingFailure(failure: unknown, fallback: string): string {
  const status = apiStatus(failure);
  return status === null || status >= 500 ? actionError(failure, fallback) : codeFailure(failure, fallback);
}

interface ResultTexts {
  header: string;
  mark: '✓' | '!';
  title: string;
  subtitle: string;
}

export const RESULT_TEXTS: Record<PaymentOutcome | 'cancelled', ResultTexts> = {
  paid: {
    header: 'Booking Confirmed',
    mark: '✓',
    title: 'Payment successful',
    subtitle: 'Your payment has been verified and your booking is confirmed.',
  },
  deposit_paid: {
    header: 'Booking Confirmed',
    mark: '✓',
    title: 'Deposit received',
    subtitle: 'Your deposit has been verified. The remaining balance is payable at the hotel.',
  },
  not_required: {
    header: 'Booking Received',
    mark: '✓',
    title: 'Booking received',
    subtitle:
      'Nothing to pay now. Pay at the hotel during check-in. You can track the status in My Bookings.',
  },
  nothing_due: {
    header: 'Booking Received',
    mark: '✓',
    title: 'Booking received',
    subtitle: 'Nothing is due for this stay. You can track the status in My Bookings.',
  },
  pending: {
    header: 'Payment Pending',
    mark: '!',
    title: 'Payment not completed',
    subtitle:
      'Your room is reserved but payment is not confirmed yet. Complete the payment to confirm your booking.',
  },
  cancelled: {
    header: 'Booking Cancelled',
    mark: '!',
    title: 'Booking cancelled',
    subtitle: 'This booking has been cancelled. You can see its details in My Bookings.',
  },
};

export const NOT_CONFIRMED = {
  title: 'Payment not confirmed',
  message:
    'We could not confirm your payment. If money was deducted, it will reflect shortly in My Bookings — please do not pay twice.',
};

export function readOutcome(text: string): PaymentOutcome {
  switch (text) {
    case '':
      return 'not_required';
    case 'paid':
    case 'deposit_paid':
    case 'not_required':
    case 'nothing_due':
      return text;
    default:
      return 'pending';
  }
}

/** The figures were read before the payment that has been verified. */
export function deniesPayment({ amountPaid }: BookingPaymentStatus, outcome: PaymentOutcome): boolean {
  return isPaid(outcome) && amountOf(amountPaid) === 0;
}

export function balanceRow(
  outcome: PaymentOutcome,
  remainingBalance: Amount | null | undefined,
): { label: string; isOpen: boolean } {
  const isOpen = amountOf(remainingBalance) > 0;
  return { label: isOpen && outcome !== 'pending' ? 'Due at the property' : 'Balance due', isOpen };
}
