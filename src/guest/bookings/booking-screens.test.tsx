import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { act, fireEvent, screen, waitFor } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import {
  setCheckoutCallbacks,
  startWebCheckout,
  type CheckoutCallbacks,
} from '@/core/device/payment-gateway';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import type { Fault } from '../../../platform/faults';
import type { Platform } from '../../../platform/platform';
import { sampleId } from '../../../platform/sample-id';

const DUE = 'TLV-6D8J3H';
const DEPOSIT = 'TLV-3F9X8B';
const GUEST_EMAIL = 'ananya.iyer@mail.example';
const ORDER = 'POST /payments/cashfree/create-order';

/** The button rests while a payment that was just tried is read again. */
async function openCancelling() {
  const button = await screen.findByRole('button', { name: 'Cancel Reservation' });
  await waitFor(() => expect(button).toBeEnabled());
  fireEvent.press(button);
}

let platform: Platform;
let asked: string[];
let callbacks: CheckoutCallbacks | null = null;
const alert = jest.spyOn(Alert, 'alert');
const openCheckout = jest.mocked(startWebCheckout);

beforeEach(() => {
  platform = startPlatform();
  asked = [];
  const answer = platform.fetch;
  platform.fetch = (request) => {
    const { pathname, search } = new URL(request.url);
    asked.push(`${request.method} ${pathname.replace('/api/v1', '')}${search}`);
    return answer(request);
  };
  alert.mockReset();
  openCheckout.mockReset();
  jest.mocked(setCheckoutCallbacks).mockImplementation((given) => {
    callbacks = given;
  });
});

const orders = () => asked.filter((request) => request === ORDER).length;
const alertTitles = () => alert.mock.calls.map(([title]) => title);

async function settleAtGateway(outcome: 'paid' | 'failed') {
  const orderId = openCheckout.mock.lastCall?.[0].orderId;
  const reply = await platform.fetch(
    new Request('http://platform.test/api/v1/payments/cashfree/simulate', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ orderId, outcome }),
    }),
  );
  expect(reply.ok).toBe(true);
}

async function checkoutOpens(times = 1) {
  await waitFor(() => expect(openCheckout).toHaveBeenCalledTimes(times));
}

/** The reading before a cancellation succeeds. */
function failReadingOnceCancelled(fault: Pick<Fault, 'status' | 'times'>) {
  const answer = platform.fetch;
  platform.fetch = (request) => {
    if (request.url.endsWith('/cancel')) {
      platform.fault({ method: 'GET', path: '/bookings/reference/*', ...fault });
    }
    return answer(request);
  };
}

const leaveCheckout = () => act(async () => callbacks?.onFailed());

/** As the checkout opens it for the sample booking that is still to be paid. */
const confirmation = (params: Record<string, string> = {}) =>
  `/booking/confirmation?${new URLSearchParams({
    bookingReference: DUE,
    hotelName: '100%41 Hotel',
    totalAmount: '99',
    currency: 'INR',
    paymentStatus: 'pending',
    bookingId: sampleId('booking', 4),
    guestEmail: GUEST_EMAIL,
    paymentType: 'full',
    ...params,
  })}`;

describe('a booking', () => {
  test('is paid once, however often the button is pressed, and then read again', async () => {
    await renderApp(`/bookings/${DUE}`, { as: 'guest', platform });
    await seen('Complete your payment online to confirm the booking.');
    const button = screen.getByText(/^Pay .+ online$/);
    fireEvent.press(button);
    fireEvent.press(button);
    await checkoutOpens();
    await settleAtGateway('paid');
    await leaveCheckout();
    await waitFor(() => expect(alertTitles()).toEqual(['Payment received']));
    await seen('paid');
    await seen('confirmed');
    expect(screen.queryByText(/^Pay .+ online$/)).toBeNull();
    expect(orders()).toBe(1);
  });

  test('that the hotel has confirmed is not said to wait for its payment', async () => {
    await platform.act('admin', `PATCH /bookings/${sampleId('booking', 4)}/confirm`);
    await renderApp(`/bookings/${DUE}`, { as: 'guest', platform });
    await seen(/^Pay .+ online$/);
    expect(screen.queryByText(/to confirm the booking/)).toBeNull();
  });

  test('that was paid after the app gave up waiting is not paid again', async () => {
    await renderApp(`/bookings/${DUE}`, { as: 'guest', platform });
    await seen(/^Pay .+ online$/);
    fireEvent.press(screen.getByText(/^Pay .+ online$/));
    await checkoutOpens();
    await leaveCheckout();
    await waitFor(() => expect(alertTitles()).toEqual(['Payment not confirmed']));
    await seen(/^Pay .+ online$/);

    await settleAtGateway('paid');
    fireEvent.press(screen.getByText(/^Pay .+ online$/));
    await waitFor(() => expect(alertTitles()).toContain('Nothing to pay now'));
    await seen('paid');
    expect(orders()).toBe(1);
  });

  test('takes no payment of another amount than the button shows, nor one that cannot be checked', async () => {
    await renderApp(`/bookings/${DEPOSIT}`, { as: 'guest', platform });
    await seen('Pay the balance now online, or at the property by cash, card or UPI.');
    platform.fault({ path: '/payments/bookings/*', lose: 'request' });
    fireEvent.press(screen.getByText(/^Pay .+ online$/));
    await waitFor(() => expect(alertTitles()).toEqual(['Payment not started']));
    await seen(/^Pay .+ online$/);

    const answer = platform.fetch;
    platform.fetch = async (request) =>
      request.url.includes('/payments/bookings/')
        ? Response.json({
            data: {
              amountPaid: 1,
              remainingBalance: 50,
              currency: 'INR',
              nextPayment: { amount: 50, stage: 'balance' },
            },
          })
        : answer(request);
    fireEvent.press(screen.getByText(/^Pay .+ online$/));
    await waitFor(() => expect(alertTitles()).toContain('The amount due has changed'));
    await seen('Pay ₹50.00 online');
    expect(orders()).toBe(0);
  });

  test.each([`/bookings/${DUE}`, confirmation()])(
    'cancelled on another device is not paid from %s, though its price is still called due',
    async (address) => {
      const answer = platform.fetch;
      let due: unknown;
      platform.fetch = async (request) => {
        const reply = await answer(request);
        if (!reply.ok || !request.url.includes('/payments/bookings/')) return reply;
        const { data } = await reply.json();
        due ??= data.nextPayment;
        return Response.json({ data: { ...data, nextPayment: due } });
      };
      await renderApp(address, { as: 'guest', platform });
      const button = await seen(/^(Pay|Complete payment) .*₹/);
      await platform.act('guest', `POST /bookings/reference/${DUE}/cancel`, {
        reason: 'Plans changed',
        guestEmail: GUEST_EMAIL,
      });
      fireEvent.press(button);
      await waitFor(() => expect(alertTitles()).toEqual(['This booking was cancelled']));
      await waitFor(() => expect(screen.queryByText(/^(Pay|Complete payment) .*₹/)).not.toBeOnTheScreen());
      expect(orders()).toBe(0);
    },
  );

  test('is cancelled with a reason, also when the reply is lost', async () => {
    await renderApp(`/bookings/${DUE}?guestEmail=${GUEST_EMAIL}`, { platform });
    await seen('Cancel Reservation');
    expect(asked).toContain(`GET /bookings/reference/${DUE}?guestEmail=${encodeURIComponent(GUEST_EMAIL)}`);
    fireEvent.press(screen.getByText('Cancel Reservation'));
    await seen('Confirm Cancel');

    fireEvent.changeText(screen.getByLabelText('Reason for Cancellation *'), '  ');
    fireEvent.press(screen.getByText('Confirm Cancel'));
    await seen('Please provide a reason for cancellation.');
    const email = screen.getByLabelText('Guest Email (for verification)');
    fireEvent.changeText(email, '');
    expect(email).toHaveProp('value', GUEST_EMAIL);

    platform.fault({ path: '/bookings/reference/*/cancel', lose: 'reply' });
    fireEvent.changeText(screen.getByLabelText('Reason for Cancellation *'), 'Plans changed');
    const confirm = screen.getByText('Confirm Cancel');
    fireEvent.press(confirm);
    fireEvent.press(confirm);
    await seen('cancelled');
    expect(screen.queryByText('Confirm Cancel')).toBeNull();
    expect(screen.queryByText('Balance due')).toBeNull();
    expect(screen.queryByText(/^Pay .+ online$/)).toBeNull();
    expect(asked.filter((request) => request.endsWith('/cancel'))).toHaveLength(1);
    await waitFor(() => expect(alertTitles()).toEqual(['Reservation Cancelled']));
  });

  test('can be read again when neither its cancellation nor the reading after it was answered', async () => {
    await renderApp(`/bookings/${DUE}?guestEmail=${GUEST_EMAIL}`, { platform });
    await openCancelling();
    fireEvent.changeText(screen.getByLabelText('Reason for Cancellation *'), 'Plans changed');
    platform.fault({ path: '/bookings/reference/*/cancel', lose: 'reply' });
    failReadingOnceCancelled({ status: 403 });
    fireEvent.press(screen.getByText('Confirm Cancel'));
    await seen(/may have been done all the same/);
    fireEvent.press(await seen('Retry'));
    await waitFor(() => expect(alertTitles()).toEqual(['Reservation Cancelled']));
    expect(screen.queryByText('Confirm Cancel')).toBeNull();
  });

  test('that was cancelled is shown so, also when it cannot be read again', async () => {
    await renderApp(`/bookings/${DUE}?guestEmail=${GUEST_EMAIL}`, { platform });
    await openCancelling();
    fireEvent.changeText(screen.getByLabelText('Reason for Cancellation *'), 'Plans changed');
    failReadingOnceCancelled({ status: 404, times: 9 });
    fireEvent.press(screen.getByText('Confirm Cancel'));
    await seen('cancelled');
    expect(alertTitles()).toEqual(['Reservation Cancelled']);
    expect(screen.queryByText('Cancel Reservation')).toBeNull();
  });

  test('is called missing only when the platform says so', async () => {
    await renderApp('/bookings/NOPE', { platform });
    await seen('Reservation Not Found');
    fireEvent.press(screen.getByText('Return to Bookings'));
    await seen('Sign in to view saved bookings');
  });

  test('that is shown to nobody without its email address is looked up where that can be given', async () => {
    await renderApp('/', { platform });
    fireEvent.changeText(screen.getByLabelText('Booking reference'), DUE);
    fireEvent.press(screen.getByText('Track'));
    await seen(/with the guest’s email address/);
    fireEvent.press(screen.getByText('Return to Bookings'));
    await seen('Find Any Booking');
  });
});

describe('the confirmation', () => {
  test('completes the payment that is due and follows its outcome', async () => {
    await renderApp(confirmation(), { platform });
    await seen(/^Complete payment · ₹/);
    expect(screen.getByText('100%41 Hotel')).toBeVisible();
    fireEvent.press(screen.getByText(/^Complete payment · ₹/));
    await checkoutOpens();
    await settleAtGateway('failed');
    await leaveCheckout();
    await waitFor(() => expect(alertTitles()).toEqual(['Payment not confirmed']));
    expect(screen.getByText('Payment Pending')).toBeVisible();

    fireEvent.press(await seen(/^Complete payment · ₹/));
    await checkoutOpens(2);
    await settleAtGateway('paid');
    await leaveCheckout();
    await seen('Booking Confirmed');
    expect(screen.queryByText(/^Complete payment/)).toBeNull();
    expect(alertTitles()).toEqual(['Payment not confirmed']);
  });

  test('leads to a home from which nothing is left to go back to', async () => {
    await renderApp('/', { platform });
    act(() => router.push('/hotel/any'));
    act(() => router.push(confirmation()));
    fireEvent.press(await seen('Return to Home'));
    await seen('Find Your Sanctuary');
    expect(router.canGoBack()).toBe(false);
  });

  test('of a payment that arrived late opens no second order', async () => {
    await renderApp(confirmation(), { platform });
    fireEvent.press(await seen(/^Complete payment · ₹/));
    await checkoutOpens();
    await leaveCheckout();
    await waitFor(() => expect(alert).toHaveBeenCalled());
    await settleAtGateway('paid');
    fireEvent.press(await seen(/^Complete payment · ₹/));
    await seen('Payment successful');
    await waitFor(() => expect(alertTitles()).toContain('Nothing to pay now'));
    expect(orders()).toBe(1);
  });

  test('never charges the rest in place of a deposit that has arrived', async () => {
    platform.fault({ path: '/payments/bookings/*', lose: 'request' });
    await renderApp(
      confirmation({ bookingReference: DEPOSIT, bookingId: sampleId('booking', 2), paymentType: 'advance' }),
      { platform },
    );
    fireEvent.press(await seen('Complete payment'));
    await seen('Deposit received');
    await waitFor(() => expect(alertTitles()).toEqual(['Nothing to pay now']));
    expect(orders()).toBe(0);
  });

  test('shows no figures that deny a verified payment', async () => {
    await renderApp(confirmation(), { platform });
    fireEvent.press(await seen(/^Complete payment · ₹/));
    await checkoutOpens();
    await settleAtGateway('paid');
    platform.fault({ path: '/payments/bookings/*', lose: 'request', times: 9 });
    await leaveCheckout();
    await seen('Payment successful');
    expect(screen.queryByText('Paid')).toBeNull();
  });

  test('shares a payment under way with the booking’s own screen', async () => {
    await renderApp(confirmation(), { platform });
    fireEvent.press(await seen(/^Complete payment · ₹/));
    await checkoutOpens();
    fireEvent.press(screen.getByText('Manage & Track Booking'));
    await seen('Financial Breakdown');
    await waitFor(() => expect(screen.getByLabelText(/^Pay .+ online$/)).toBeDisabled());
    await settleAtGateway('paid');
    await leaveCheckout();
    await seen('paid');
    expect(orders()).toBe(1);
  });

  test.each([false, true])('of a booking that was cancelled meanwhile says so (paid: %s)', async (isPaid) => {
    await renderApp(confirmation(), { platform });
    fireEvent.press(await seen(/^Complete payment · ₹/));
    await checkoutOpens();
    if (isPaid) await settleAtGateway('paid');
    await leaveCheckout();
    await seen(isPaid ? 'Payment successful' : /^Complete payment · ₹/);
    fireEvent.press(screen.getByText('Manage & Track Booking'));
    await openCancelling();
    fireEvent.changeText(screen.getByLabelText('Reason for Cancellation *'), 'Plans changed');
    fireEvent.press(screen.getByText('Confirm Cancel'));
    await seen('cancelled');
    fireEvent.press(screen.getByLabelText('Back'));
    await seen('Booking Cancelled');
    expect(screen.queryByText(/^Complete payment/)).toBeNull();
  });

  test.each([
    [{ paymentStatus: '', bookingId: '' }, 'Booking Received', false],
    [{ paymentStatus: 'failed', bookingId: '' }, 'Payment Pending', false],
    [{ paymentStatus: 'failed', bookingId: 'unknown' }, 'Payment Pending', true],
  ])('opened with %j is headed "%s"', async (params, header, canPay) => {
    await renderApp(confirmation(params), { platform });
    await seen(header);
    expect(screen.getByText('₹99.00')).toBeVisible();
    expect(screen.queryByText('Complete payment') !== null).toBe(canPay);
  });
});

describe('the bookings', () => {
  test('list the guest’s own and find any other by its reference', async () => {
    await renderApp('/bookings', { as: 'guest', platform });
    await seen('Lakeside Manor');
    expect(asked).toContain('GET /bookings?limit=50');
    const find = jest.spyOn(bookingsService, 'findByReference');
    fireEvent.changeText(screen.getByLabelText('Reference code'), ' nope ');
    fireEvent.press(screen.getByText('Look Up Reservation'));
    await seen('We found no such booking. Please check the reference and the e-mail.');

    fireEvent.changeText(screen.getByLabelText('Reference code'), ` ${DUE.toLowerCase()} `);
    fireEvent.changeText(screen.getByLabelText('Guest email'), ` ${GUEST_EMAIL} `);
    fireEvent.press(screen.getByText('Look Up Reservation'));
    await seen('Financial Breakdown');
    expect(find.mock.calls.slice(0, 2)).toEqual([
      ['NOPE', undefined],
      [DUE, GUEST_EMAIL],
    ]);
    expect(store.getRouteInfo().params).toEqual({ ref: DUE, guestEmail: GUEST_EMAIL });
  });

  test('open once, however quickly they are pressed', async () => {
    await renderApp('/bookings', { as: 'guest', platform });
    const booking = await seen(`#${DUE}`);
    fireEvent.press(booking);
    fireEvent.press(booking);
    await seen('Financial Breakdown');
    fireEvent.press(screen.getByLabelText('Back'));
    await waitFor(() => expect(store.getRouteInfo().pathname).toBe('/bookings'));
  });

  test('that cannot be loaded are not called missing', async () => {
    platform.fault({ path: '/bookings', status: 403 });
    await renderApp('/bookings', { as: 'guest', platform });
    await seen('Your bookings could not be loaded');
    fireEvent.press(screen.getByText('Try again'));
    await seen('Lakeside Manor');

    platform.fault({ path: '/bookings', status: 403 });
    await act(() => queryClient.refetchQueries({ queryKey: ['bookings'] }));
    await seen('Could not refresh your bookings');
    expect(screen.getByText('Lakeside Manor')).toBeVisible();
  });
});
