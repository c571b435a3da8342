import type { BookingPaymentStatus } from '@/core/domain/bookings/booking';
import type { PaymentType } from '@/core/domain/bookings/payments-service';
import { bookingOf } from '@/core/testing/records';
import { duePaymentType, owesNothing } from './payment-rules';

test.each<[string, BookingPaymentStatus, PaymentType | undefined]>([
  ['the whole price', { nextPayment: { amount: 9, stage: 'full_payment' } }, 'full'],
  ['the deposit', { nextPayment: { amount: 9, stage: 'advance' } }, 'advance'],
  ['the rest', { nextPayment: { amount: 9, stage: 'balance' } }, 'balance'],
  ['nothing', { nextPayment: null }, undefined],
  ['what the guest chose, while nothing is known', { paymentStatus: 'pending' }, 'full'],
  ['nothing, once paid', { paymentStatus: 'paid' }, undefined],
  ['nothing, once the deposit is paid', { paymentStatus: 'partially_paid' }, undefined],
])('due is %s', (_, state, due) => {
  expect(duePaymentType(state, 'full')).toBe(due);
});

test('a cancelled booking waits for nothing but a bank transfer that was sent', () => {
  const unpaid = { status: 'cancelled', paymentStatus: 'pending', totalAmount: 9 } as const;
  expect(owesNothing(bookingOf(unpaid))).toBe(true);
  expect(owesNothing(bookingOf({ ...unpaid, metadata: { utrNumber: 'HDFC1' } }))).toBe(false);
});
