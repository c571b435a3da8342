import { AxiosError } from 'axios';
import {
  removeCheckoutCallbacks,
  setCheckoutCallbacks,
  startWebCheckout,
  type CheckoutCallbacks,
} from '@/core/device/payment-gateway';
import type { BookingPaymentStatus } from '@/core/domain/bookings/booking';
import { paymentsService, type PaymentVerification } from '@/core/domain/bookings/payments-service';
import { refusal } from '@/core/testing/render-screens';
import { paymentSoFar, runCashfreePayment, type CashfreePayment } from './cashfree-payment';

let payment: CashfreePayment;
const order = { orderId: 'o1', paymentSessionId: 's1', environment: 'sandbox' };
const paid = { success: true, paymentStatus: 'PAID' };

const createOrder = jest.spyOn(paymentsService, 'createCashfreeOrder');
const verify = jest.spyOn(paymentsService, 'verifyCashfreePayment');
const openCheckout = jest.mocked(startWebCheckout);
let callbacks: CheckoutCallbacks | null = null;

const lost = new AxiosError('Network Error', 'ERR_NETWORK');

let bookings = 0;
beforeEach(() => {
  payment = {
    bookingId: `b${++bookings}`,
    paymentType: 'full',
    proof: { accessToken: '', guestEmail: 'a@b.c' },
  };
  jest.useFakeTimers();
  jest.clearAllMocks();
  createOrder.mockResolvedValue(order);
  verify.mockResolvedValue(paid);
  openCheckout.mockReset();
  jest.mocked(setCheckoutCallbacks).mockImplementation((given) => {
    callbacks = given;
  });
  jest.mocked(removeCheckoutCallbacks).mockImplementation(() => {
    callbacks = null;
  });
});
afterEach(() => jest.useRealTimers());

const finish = () => callbacks?.onFinished();
const fail = () => callbacks?.onFailed();

test.each<[PaymentVerification, string]>([
  [{ success: true, paymentStatus: 'PAID' }, 'paid'],
  [{ success: true, status: 'paid' }, 'paid'],
  [{ success: true, paymentStatus: 'PARTIALLY_PAID' }, 'deposit_paid'],
  [{ success: true, paymentStatus: 'ACTIVE', status: 'PAID' }, 'pending'],
  [{ success: true }, 'pending'],
  [{ success: false, paymentStatus: 'PAID' }, 'pending'],
])('the verification %j alone decides: %s', async (reply, outcome) => {
  verify.mockResolvedValue(reply);
  for (const end of [finish, fail]) {
    openCheckout.mockImplementation(end);
    expect(await runCashfreePayment(payment)).toBe(outcome);
    expect(callbacks).toBeNull();
  }
  expect(verify).toHaveBeenLastCalledWith('o1', payment.bookingId, { guestEmail: 'a@b.c' });
});

test('a refused order opens no checkout and verifies nothing', async () => {
  createOrder.mockRejectedValueOnce(new Error('409'));
  expect(await runCashfreePayment(payment)).toBe('pending');
  expect(openCheckout).not.toHaveBeenCalled();
  expect(verify).not.toHaveBeenCalled();
  expect(callbacks).toBeNull();
});

test('a checkout that cannot start is verified at once, and a lost verification tells nothing', async () => {
  openCheckout.mockImplementation(() => {
    throw new Error('incomplete');
  });
  expect(await runCashfreePayment(payment)).toBe('paid');
  verify.mockRejectedValueOnce(new Error('Network Error'));
  expect(await runCashfreePayment(payment)).toBe('unknown');
});

test('an order that was not confirmed is asked about before the guest can pay again', async () => {
  openCheckout.mockImplementation(finish);
  verify.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  expect(await runCashfreePayment(payment)).toBe('unknown');
  expect(await runCashfreePayment(payment)).toBe('unknown');
  expect(await runCashfreePayment(payment)).toBe('paid');
  expect(openCheckout).toHaveBeenCalledTimes(1);

  verify.mockResolvedValueOnce({ success: false }).mockRejectedValueOnce(refusal('No such order.', 404));
  for (const outcome of ['pending', 'paid']) expect(await runCashfreePayment(payment)).toBe(outcome);
  expect(openCheckout).toHaveBeenCalledTimes(3);

  // Neither says anything about the order.
  verify.mockResolvedValueOnce({ success: false }).mockRejectedValueOnce(refusal('Sign in.', 401));
  verify.mockRejectedValueOnce(new TypeError('A reply without data'));
  for (const outcome of ['pending', 'unknown', 'unknown'])
    expect(await runCashfreePayment(payment)).toBe(outcome);
  expect(openCheckout).toHaveBeenCalledTimes(4);
});

test('an order is still asked about after days', async () => {
  openCheckout.mockImplementation(finish);
  verify.mockRejectedValueOnce(lost);
  await runCashfreePayment(payment);
  jest.setSystemTime(Date.now() + 2 * 24 * 60 * 60_000);
  verify.mockRejectedValueOnce(lost);
  expect(await runCashfreePayment(payment)).toBe('unknown');
  expect(openCheckout).toHaveBeenCalledTimes(1);
});

test.each<[string, PaymentVerification | Error, BookingPaymentStatus | Error, string]>([
  ['its order is verified', paid, lost, 'paid'],
  ['the platform has heard of it elsewhere', lost, { paymentStatus: 'partially_paid' }, 'deposit_paid'],
  ['it has not arrived', { success: false }, { paymentStatus: 'pending' }, 'pending'],
  ['only its order knows, and can’t be asked', lost, { paymentStatus: 'pending' }, 'unknown'],
  ['its order has not arrived, and nothing else can be asked', { success: false }, lost, 'pending'],
  ['nothing can be asked', lost, lost, 'unknown'],
  [
    'it is for the hotel to take',
    { success: false },
    { nextPayment: { amount: 9, stage: 'balance' } },
    'not_required',
  ],
  ['the stay costs nothing', { success: false }, { totalAmount: '0.00' }, 'nothing_due'],
])('of a payment, it is known that %s', async (_, verification, state, outcome) => {
  openCheckout.mockImplementation(finish);
  verify.mockResolvedValueOnce({ success: false });
  await runCashfreePayment(payment);
  const answer = <Reply,>(reply: Reply | Error) =>
    reply instanceof Error ? Promise.reject(reply) : Promise.resolve(reply);
  verify.mockReturnValueOnce(answer(verification));
  jest.spyOn(paymentsService, 'getBookingPaymentStatus').mockImplementation(() => answer(state));
  expect(await paymentSoFar(payment.bookingId, payment.proof)).toBe(outcome);
  expect(openCheckout).toHaveBeenCalledTimes(1);
});

test('a payment that was never begun here is not called unknown', async () => {
  jest.spyOn(paymentsService, 'getBookingPaymentStatus').mockRejectedValueOnce(lost);
  expect(await paymentSoFar(payment.bookingId, payment.proof)).toBe('pending');
});

test.each([
  ['PRODUCTION', 'production'],
  ['sandbox', 'sandbox'],
  ['', 'sandbox'],
  [undefined, 'sandbox'],
])('the order’s environment %s opens the %s checkout', async (environment, opened) => {
  createOrder.mockResolvedValue({ ...order, environment });
  openCheckout.mockImplementation(finish);
  await runCashfreePayment(payment);
  expect(openCheckout).toHaveBeenCalledWith({ paymentSessionId: 's1', orderId: 'o1', environment: opened });
});

test('after two silent minutes the platform is asked, once', async () => {
  const run = runCashfreePayment(payment);
  await jest.advanceTimersByTimeAsync(119_999);
  expect(verify).not.toHaveBeenCalled();
  const late = callbacks;
  await jest.advanceTimersByTimeAsync(1);
  expect(await run).toBe('paid');
  late?.onFinished();
  late?.onFailed();
  await jest.runAllTimersAsync();
  expect(verify).toHaveBeenCalledTimes(1);
});

test('a booking has one run at a time', async () => {
  const first = runCashfreePayment(payment);
  const second = runCashfreePayment({ ...payment, paymentType: 'balance' });
  await jest.advanceTimersByTimeAsync(60_000);
  finish();
  expect(await Promise.all([first, second])).toEqual(['paid', 'paid']);
  expect(createOrder).toHaveBeenCalledTimes(1);
});
