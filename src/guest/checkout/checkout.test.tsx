import { focusManager } from '@tanstack/react-query';
import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { act, fireEvent, screen, waitFor } from 'expo-router/testing-library';
import { BackHandler } from 'react-native';
import { CONFIG } from '@/core/api/config';
import { queryClient } from '@/core/api/query-client';
import { setCheckoutCallbacks, startWebCheckout } from '@/core/device/payment-gateway';
import { bookingAccessStorage } from '@/core/session/storage';
import { INTERRUPTIONS, interruptPayment, ONCE } from '@/core/testing/interrupted-payment';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { minutesPass, renderApp, reopenApp, seen } from '@/core/testing/render-app';
import { alert, answer, press, type } from '@/core/testing/user';
import { sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { sampleHotels } from '../../../platform/hotels/sample-hotels';
import { sampleId } from '../../../platform/sample-id';

const CORAL_HOUSE = sampleId('hotel', 6);
const plan = sampleHotels().plans.find(
  ({ hotelId, name }) => hotelId === CORAL_HOUSE && name === 'Bed & Breakfast',
);

const checkout = (params: Record<string, string> = {}) =>
  `/booking?${new URLSearchParams({
    hotelId: CORAL_HOUSE,
    roomId: plan?.roomId ?? '',
    ratePlanId: plan?.id ?? '',
    checkInDate: '2028-03-05',
    checkOutDate: '2028-03-08',
    ...params,
  })}`;

const DEAL = {
  title: 'On the house',
  kind: 'AUTO',
  discountType: 'FIXED_AMOUNT',
  discountValue: 999_999,
  scope: 'PLATFORM',
};

type Json = Record<string, unknown>;

/** A platform whose requests can be read, and whose replies can be changed on their way. */
function watchedPlatform(change: (path: string, data: Json, body: Json) => Json = (_, data) => data) {
  const platform = startPlatform();
  const sent: { path: string; body: Json }[] = [];
  const answer = platform.fetch;
  platform.fetch = async (request) => {
    const path = new URL(request.url).pathname.replace('/api/v1', '');
    const body: Json = request.method === 'POST' ? await request.clone().json() : {};
    if (request.method === 'POST') sent.push({ path, body });
    const reply = await answer(request);
    if (!reply.ok) return reply;
    const { data, ...rest }: { data: Json } = await reply.json();
    return Response.json({ ...rest, data: change(path, data, body) }, { status: reply.status });
  };
  const bodies = (path: string) => sent.filter((one) => one.path === path).map(({ body }) => body);
  return { platform, bodies };
}

/** The guest pays at the gateway as soon as it opens. */
function payAtOnce() {
  jest.mocked(startWebCheckout).mockImplementation(async ({ orderId }) => {
    const { onFinished } = jest.mocked(setCheckoutCallbacks).mock.lastCall?.[0] ?? {};
    await platformPost('/payments/cashfree/simulate', { orderId, outcome: 'paid' });
    onFinished?.();
  });
}

let platformPost: (path: string, body: Json) => Promise<unknown>;

async function openCheckout(watched = watchedPlatform(), params?: Record<string, string>) {
  platformPost = (path, body) =>
    watched.platform.fetch(
      new Request(`${CONFIG.API_URL}${path}`, { method: 'POST', body: JSON.stringify(body) }),
    );
  await renderApp(checkout(params), { as: 'guest', platform: watched.platform });
  await seen('Room Inventory Reserved');
  await seen('Pay full amount now');
  return watched;
}

const pathname = () => store.getRouteInfo().pathname;

beforeEach(() => jest.mocked(startWebCheckout).mockReset());

test('a signed-out visitor signs in first and comes back to the same stay', async () => {
  const { bodies, platform } = watchedPlatform();
  await renderApp(checkout({ numChildren: '1', childAges: '' }), { platform });
  await waitFor(() => expect(pathname()).toBe('/login'));
  expect(store.getRouteInfo().params.returnTo).toBe(`/(guest)${checkout({ numChildren: '1' })}`);
  expect(bodies('/inventory/lock')).toEqual([]);
});

test('without a rate plan nothing is held or priced', async () => {
  const { platform, bodies } = watchedPlatform();
  await renderApp(checkout({ ratePlanId: '' }), { as: 'guest', platform });
  await seen('Rate Plan Required');
  expect([...bodies('/inventory/lock'), ...bodies('/bookings/calculate')]).toEqual([]);
});

test('a stay paid at the hotel is booked once, however often the button is pressed', async () => {
  const { bodies, platform } = await openCheckout();
  queryClient.setQueryData(['bookings', 'my-bookings', 'someone'], []);
  fireEvent.press(screen.getByText('Pay at hotel'));
  const button = screen.getByLabelText('Confirm booking · Pay at hotel');
  act(() => {
    fireEvent.press(button);
    fireEvent.press(button);
  });
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));

  expect(bodies('/bookings')).toHaveLength(1);
  expect(bodies('/inventory/lock')).toEqual([
    expect.objectContaining({ numRooms: 1, holdDurationMinutes: 15 }),
  ]);
  expect(bodies('/inventory/release-lock')).toEqual([]);
  expect(startWebCheckout).not.toHaveBeenCalled();
  const { params } = store.getRouteInfo();
  expect(params).toMatchObject({ hotelName: 'Coral House', paymentStatus: 'not_required' });
  expect(await bookingAccessStorage.get(String(params.bookingReference))).toBe(params.accessToken);
  expect(queryClient.getQueryState(['bookings', 'my-bookings', 'someone'])?.isInvalidated).toBe(true);
  expect(platform.outbox.filter(({ about }) => about === 'booking')).toHaveLength(1);
});

test('when the reply is lost, pressing again neither books nor charges twice, and nothing is said of another booking', async () => {
  payAtOnce();
  // Nor on a phone whose clock is ahead, or in a train's next station.
  minutesPass(20);
  const { bodies, platform } = await openCheckout();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press('Pay & book');
  await seen(/Network error/);
  await press('Pay & book');
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));

  expect(alert).not.toHaveBeenCalled();
  const [first, second] = bodies('/bookings');
  expect(second).toEqual(first);
  expect(store.getRouteInfo().params).toMatchObject({ paymentStatus: 'paid', paymentType: 'full' });
  expect(platform.outbox.filter(({ about }) => about === 'booking')).toHaveLength(1);
  expect(platform.outbox.filter(({ about }) => about === 'payment')).toHaveLength(1);
});

test('on a bad line nobody who was never asked to pay hears of a payment that may have been made', async () => {
  payAtOnce();
  const { platform } = await openCheckout();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press('Pay & book');
  await seen(/Network error/);
  platform.fault({ path: '/payments/bookings/*', lose: 'request' });
  await press('Pay & book');
  await seen('Payment successful');
  expect(alert).not.toHaveBeenCalled();
});

test('a booking that waits for its payment is not called payable at the hotel, however often the guest chose anew', async () => {
  const { platform } = await openCheckout();
  for (const [choice, button, lose] of [
    ['Pay at hotel', 'Confirm booking · Pay at hotel', 'request'],
    ['Pay full amount now', 'Pay & book', 'reply'],
  ] as const) {
    fireEvent.press(screen.getByText(choice));
    platform.fault({ method: 'POST', path: '/bookings', lose });
    await press(button);
    await seen(/Network error/);
  }
  fireEvent.press(screen.getByText('Pay at hotel'));
  await press('Confirm booking · Pay at hotel');
  await seen('Payment not completed');
});

test.each([
  ['Pay & book', 'Pay at hotel', 'Confirm booking · Pay at hotel', 'pending'],
  ['Confirm booking · Pay at hotel', 'Pay full amount now', 'Pay & book', 'not_required'],
])(
  'when the reply to "%s" is lost and the guest then chooses "%s", the booking is shown as it is',
  async (firstButton, otherChoice, secondButton, paymentStatus) => {
    const { platform } = await openCheckout();
    if (paymentStatus === 'not_required') fireEvent.press(screen.getByText('Pay at hotel'));
    platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
    await press(firstButton);
    await seen(/Network error/);
    fireEvent.press(screen.getByText(otherChoice));
    await press(secondButton);
    await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
    expect(store.getRouteInfo().params).toMatchObject({ paymentStatus });
    expect(startWebCheckout).not.toHaveBeenCalled();
  },
);

test('a booking that the platform was too busy to take is not called made, and can be paid another way', async () => {
  const { platform } = await openCheckout();
  fireEvent.press(screen.getByText('Pay at hotel'));
  platform.fault({ method: 'POST', path: '/bookings', status: 429, message: 'Too many attempts.' });
  await press('Confirm booking · Pay at hotel');
  await seen('⚠️ Too many attempts.');
  payAtOnce();
  fireEvent.press(screen.getByText('Pay full amount now'));
  await press('Pay & book');
  await waitFor(() => expect(store.getRouteInfo().params).toMatchObject({ paymentStatus: 'paid' }));
});

test.each([0, 2])(
  'a guest who leaves after a lost reply and comes back %i hours later gets the same booking, unless it was cancelled',
  async (hours) => {
    const { bodies, platform } = await openCheckout();
    const references: unknown[] = [];
    const bookAgain = async () => {
      fireEvent.press(screen.getByText('Pay at hotel'));
      await press('Confirm booking · Pay at hotel');
      await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
      references.push(store.getRouteInfo().params.bookingReference);
    };
    const comeBack = async () => {
      act(() => router.replace('/search'));
      act(() => router.push(checkout()));
      await seen('Room Inventory Reserved');
      await seen('Pay full amount now');
    };
    const loseReply = async () => {
      fireEvent.press(screen.getByText('Pay at hotel'));
      platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
      await press('Confirm booking · Pay at hotel');
      await seen(/Network error/);
      await comeBack();
    };
    await loseReply();
    // Also after hours without a connection.
    minutesPass(hours * 60);
    if (hours > 0) await press('Re-lock Room Inventory');
    await bookAgain();
    expect(platform.outbox.filter(({ about }) => about === 'booking')).toHaveLength(1);
    // Whoever has found it in the meantime may have wanted another, for friends, and would learn it at the hotel.
    expect(await answer('This stay is booked once')).toMatch(/If you want another one, book once more/);

    // Whoever has seen the booking and books the stay once more wants a second one.
    await comeBack();
    await loseReply();
    const lost = platform.outbox.findLast(({ about }) => about === 'booking')?.text ?? '';
    const [reference] = /TLV-\w+/.exec(lost) ?? [];
    await act(() =>
      platformPost(`/bookings/reference/${reference}/cancel`, {
        reason: 'Plans changed',
        guestEmail: sampleAccounts.guest.email,
      }),
    );
    fireEvent.press(screen.getByText('Pay at hotel'));
    await press('Confirm booking · Pay at hotel');
    await seen(/was cancelled/);
    await bookAgain();
    expect(new Set([...references, reference]).size).toBe(3);
    expect(bodies('/bookings')).toHaveLength(5);
  },
);

test.each(INTERRUPTIONS)(
  'a guest whose phone ends the app %s books and pays once',
  async (...interruption) => {
    const { platform } = await openCheckout();
    const { reached, outcome } = interruptPayment(platform, interruption);
    await press('Pay & book');
    await act(() => reached);
    await reopenApp(checkout());
    await seen('Pay full amount now');
    await press('Pay & book');
    await waitFor(() => expect(store.getRouteInfo().params).toMatchObject({ paymentStatus: 'paid' }));
    expect(outcome()).toEqual(ONCE);
  },
);

test.each(INTERRUPTIONS.slice(2, -1))(
  'a guest whose phone ends the app %s can pay from the booking, once',
  async (...interruption) => {
    const { platform } = await openCheckout();
    const { reached, outcome } = interruptPayment(platform, interruption);
    await press('Pay & book');
    await act(() => reached);
    const [reference] = /TLV-\w+/.exec(platform.outbox[0]?.text ?? '') ?? [];
    await reopenApp(`/bookings/${reference}`);
    const pay = await waitFor(() => screen.getByLabelText(/^Pay .+ online$/));
    await waitFor(() => expect(pay).toBeEnabled());
    fireEvent.press(pay);
    await answer('Payment received');
    expect(outcome()).toEqual(ONCE);
  },
);

test('a stay booked again after its payment was finished elsewhere is the earlier one, and then another', async () => {
  const { platform } = await openCheckout();
  const { reached } = interruptPayment(platform, ['', 'the UPI app', 'after']);
  await press('Pay & book');
  await act(() => reached);
  const bookings = () => platform.outbox.filter(({ about }) => about === 'booking');
  const [reference] = /TLV-\w+/.exec(bookings()[0]?.text ?? '') ?? [];
  await reopenApp(`/bookings/${reference}`);
  await press(/^Pay .+ online$/);
  await answer('Payment received');

  for (const made of [1, 2]) {
    act(() => router.push(checkout()));
    await press('Pay & book');
    if (made === 1) await answer('This stay is booked once');
    await seen('Payment successful');
    expect(bookings()).toHaveLength(made);
  }
  expect(alert.mock.calls.map(([title]) => title)).toEqual(['Payment received', 'This stay is booked once']);
});

test('a guest who has paid is told so, although the price has moved since and they now choose another way', async () => {
  const { platform } = await openCheckout();
  const { reached, outcome } = interruptPayment(platform, ['', 'the UPI app', 'after']);
  await press('Pay & book');
  await act(() => reached);
  await platform.act('admin', 'POST /promotions', { ...DEAL, discountValue: 3000 });
  await reopenApp(checkout());
  await seen('Pay full amount now');
  fireEvent.press(screen.getByText('Pay at hotel'));
  await press('Confirm booking · Pay at hotel');
  await answer('This stay is booked once');
  await answer('The price has changed');
  await seen('Payment successful');
  expect(outcome()).toEqual(ONCE);
});

test('a payment that can’t be checked is not called missing', async () => {
  const { platform } = await openCheckout();
  payAtOnce();
  platform.fault({ path: '/payments/cashfree/verify', lose: 'request' });
  platform.fault({ path: '/payments/bookings/*', lose: 'request', times: 9 });
  await press('Pay & book');
  expect(await answer('Payment not confirmed')).toMatch(/do not pay twice/);
});

test('an offer that covers the whole price leaves nothing to pay, here or at the hotel', async () => {
  const { platform, bodies } = watchedPlatform();
  await platform.act('admin', 'POST /promotions', DEAL);
  await renderApp(checkout(), { as: 'guest', platform });
  await seen('Nothing to pay');
  await press('Confirm booking');
  await seen(/^Nothing is due for this stay/);
  expect(screen.queryByText(/at the hotel|^Complete payment/)).toBeNull();
  // One that waits for a payment would never be confirmed.
  expect(bodies('/bookings')[0]).toMatchObject({ paymentOption: 'pay_at_hotel' });
  expect(bodies('/payments/cashfree/create-order')).toEqual([]);
  await press('Manage & Track Booking');
  await seen('nothing due');
  expect(screen.queryByText(/^Pay .+ online/)).toBeNull();
});

test('a booking that was paid while the guest was in another app is known until they have seen it', async () => {
  const { platform, bodies } = await openCheckout();
  payAtOnce();
  focusManager.setFocused(false);
  await press('Pay & book');
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
  await reopenApp(checkout());
  focusManager.setFocused(true);
  await press('Pay & book');
  await seen('Payment successful');
  expect(bodies('/payments/cashfree/create-order')).toHaveLength(1);
  const bookings = () => platform.outbox.filter(({ about }) => about === 'booking');
  expect(bookings()).toHaveLength(1);

  // Whoever comes back to the app in time has seen it, and may want a second one.
  const bookAgain = async () => {
    act(() => router.replace('/search'));
    act(() => router.push(checkout()));
    await press('Pay & book');
    await seen('Payment successful');
  };
  focusManager.setFocused(false);
  await bookAgain();
  focusManager.setFocused(true);
  await bookAgain();
  expect(bookings()).toHaveLength(3);
});

test('a hold that runs out after a lost reply is taken anew, and the stay booked once', async () => {
  const { platform } = await openCheckout();
  fireEvent.press(screen.getByText('Pay at hotel'));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press('Confirm booking · Pay at hotel');
  await seen(/Network error/);
  minutesPass(20);
  await press('Re-lock Room Inventory');
  await press('Confirm booking · Pay at hotel');
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
  expect(platform.outbox.filter(({ about }) => about === 'booking')).toHaveLength(1);
});

test('a guest whose request never arrived, and who comes back when the hold has run out, books at the first press', async () => {
  const { platform } = await openCheckout();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'request' });
  await press('Pay & book');
  await seen(/Network error/);
  minutesPass(60);
  await reopenApp(checkout());
  payAtOnce();
  await press('Pay & book');
  await seen('Payment successful');
  expect(platform.outbox.filter(({ about }) => about === 'booking')).toHaveLength(1);
});

test('a guest whose lost attempt took the last room is sent to their bookings', async () => {
  const { platform } = await openCheckout();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press('Pay & book');
  await seen(/Network error/);
  platform.fault({ path: '/inventory/lock', status: 409, message: 'Just sold out.' });
  await reopenApp(checkout());
  await seen(/may have booked this stay. Please look in My Bookings/);
  expect(screen.queryByText(/pick another room/)).not.toBeOnTheScreen();
});

test('a guest who comes back after a lost reply and first mistypes something books once', async () => {
  const { platform } = await openCheckout();
  const confirm = () => press('Confirm booking · Pay at hotel');
  fireEvent.press(screen.getByText('Pay at hotel'));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await confirm();
  await seen(/Network error/);
  minutesPass(20);
  await reopenApp(checkout());
  await seen('Pay full amount now');
  fireEvent.press(screen.getByText('Pay at hotel'));
  // Checked before the platform looks whether it knows the attempt.
  platform.fault({ method: 'POST', path: '/bookings', status: 400, message: 'Not an address.' });
  await confirm();
  await seen(/Not an address/);
  await confirm();
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
  expect(platform.outbox.filter(({ about }) => about === 'booking')).toHaveLength(1);
});

test('a guest whose phone ends the app once they have paid, and who tries again in the evening, pays once', async () => {
  const { platform } = await openCheckout();
  const { reached, outcome } = interruptPayment(platform, ['', 'the UPI app', 'after']);
  await press('Pay & book');
  await act(() => reached);
  minutesPass(3 * 60);
  await reopenApp(checkout());
  await seen('Pay full amount now');
  await press('Pay & book');
  await answer('This stay is booked once');
  await seen('Payment successful');
  expect(outcome()).toEqual(ONCE);
});

test('whoever books for somebody else after a lost reply sees whom that booking is for before they pay', async () => {
  const { platform } = await openCheckout();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press('Pay & book');
  await seen(/Network error/);
  await reopenApp(checkout());
  await seen('Pay full amount now');
  await type(/^First name/i, 'Lakshmi');
  await press('Pay & book');
  expect(await answer('This stay is booked once')).toMatch(/for Ananya Iyer/);
  await seen('Payment not completed');
  expect(startWebCheckout).not.toHaveBeenCalled();
});

test('whoever books the same stay days after a lost reply gets another one', async () => {
  const { platform } = await openCheckout();
  fireEvent.press(screen.getByText('Pay at hotel'));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press('Confirm booking · Pay at hotel');
  await seen(/Network error/);
  act(() => router.replace('/search'));
  minutesPass(2 * 24 * 60);
  act(() => router.push(checkout()));
  await seen('Pay full amount now');
  fireEvent.press(screen.getByText('Pay at hotel'));
  await press('Confirm booking · Pay at hotel');
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
  expect(platform.outbox.filter(({ about }) => about === 'booking')).toHaveLength(2);
});

test('a session that ends while the guest pays takes neither the payment nor the booking away', async () => {
  const { platform } = await openCheckout();
  payAtOnce();
  platform.fault({ method: 'POST', path: '/payments/cashfree/verify', status: 401 });
  platform.fault({ method: 'POST', path: '/auth/refresh', status: 401 });
  await press('Pay & book');
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
  await seen('Payment successful');
  expect(memoryStore.items.has('talvor_access_token')).toBe(false);
});

test('a refused booking tells why, keeps the form and can be sent again', async () => {
  const { bodies, platform } = await openCheckout();
  await type('Mobile Number *', '');
  await press('Pay & book');
  await seen(/Please fill in all required/);
  expect(bodies('/bookings')).toEqual([]);

  await type('Mobile Number *', '9876543210');
  platform.fault({ method: 'POST', path: '/bookings', status: 409, message: 'Sold out.' });
  await press('Pay & book');
  await seen('⚠️ Sold out.');
  expect(screen.getByLabelText('Mobile Number *')).toHaveProp('value', '9876543210');

  act(() => router.replace('/search'));
  await waitFor(() => expect(bodies('/inventory/release-lock')).toHaveLength(1));
});

test('a hold that another phone of the guest gave back is taken again before the next try', async () => {
  const holds: Json[] = [];
  const { bodies } = await openCheckout(
    watchedPlatform((path, data) => {
      if (path === '/inventory/lock') holds.push(data);
      return data;
    }),
  );
  fireEvent.press(screen.getByText('Pay at hotel'));
  await act(() => platformPost('/inventory/release-lock', holds[0] ?? {}));
  await press('Confirm booking · Pay at hotel');
  await seen(/Your hold on the room has expired/);
  await waitFor(() => expect(holds).toHaveLength(2));
  await seen('Room Inventory Reserved');
  await press('Confirm booking · Pay at hotel');
  await waitFor(() => expect(pathname()).toMatch(/confirmation$/));
  expect(bodies('/bookings').map(({ holdId }) => holdId)).toEqual(holds.map(({ holdId }) => holdId));
});

test('nobody is charged another total than the one on the screen, and all are told of it', async () => {
  await openCheckout(
    watchedPlatform((path, data) => (path === '/bookings' ? { ...data, totalAmount: 99_999 } : data)),
  );
  await press('Pay & book');
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
  expect(startWebCheckout).not.toHaveBeenCalled();
  expect(store.getRouteInfo().params).toMatchObject({ paymentStatus: 'pending', totalAmount: '99999' });
  expect(alert).toHaveBeenCalledWith(
    'The price has changed',
    expect.stringContaining('₹99,999.00'),
    undefined,
  );
});

test.each([
  ['Pay & book', 'pending'],
  ['Confirm booking · Pay at hotel', 'not_required'],
])(
  'whoever presses "%s" is told of other cancellation terms, and charged for none',
  async (button, paymentStatus) => {
    const effectivePolicy = { cancellationPolicy: 'non_refundable' };
    await openCheckout(
      watchedPlatform((path, data) =>
        path === '/bookings' ? { ...data, metadata: { accessToken: 't', effectivePolicy } } : data,
      ),
    );
    if (paymentStatus === 'not_required') fireEvent.press(screen.getByText('Pay at hotel'));
    await press(button);
    await waitFor(() => expect(store.getRouteInfo().params).toMatchObject({ paymentStatus }));
    expect(startWebCheckout).not.toHaveBeenCalled();
    expect(alert).toHaveBeenLastCalledWith(
      'The cancellation terms have changed',
      'Your stay was booked on these terms: Non-refundable. This booking cannot be cancelled for a refund. If that doesn’t suit you, you can cancel it in My Bookings.',
      undefined,
    );
  },
);

test('while a booking is sent the guest stays and the hold is left alone', async () => {
  const endingSoon = watchedPlatform((path, data) =>
    path === '/inventory/lock' ? { ...data, expiresAt: new Date(Date.now() + 100_000).toISOString() } : data,
  );
  const { platform, bodies } = await openCheckout(endingSoon);
  const backPressed = jest.spyOn(BackHandler, 'addEventListener');
  const booking = lateAnswer(platform, { method: 'POST', path: '/bookings' });
  await press('Pay & book');
  await seen(/Please keep this page open/);

  await press('Back');
  expect(backPressed.mock.lastCall?.[1]({ type: 'hardwareBackPress', timeStamp: 0 })).toBe(true);
  expect(screen.getByLabelText('Extend Hold Time', { includeHiddenElements: true })).toBeDisabled();
  expect(pathname()).toBe('/booking');

  // The form goes away all the same, as by a browser's own back button.
  act(() => router.replace('/search'));
  await booking.comes();
  expect(bodies('/bookings')).toHaveLength(1);
  expect(bodies('/payments/cashfree/create-order')).toEqual([]);
  expect(bodies('/inventory/release-lock')).toEqual([]);
  expect(pathname()).toBe('/search');
});

test('a hold that arrives after the checkout has closed is given back', async () => {
  const { platform, bodies } = watchedPlatform();
  platform.fault({ path: '/inventory/lock', delay: 300 });
  await renderApp(checkout(), { as: 'guest', platform });
  await seen(/Securing temporary room hold/);
  act(() => router.replace('/search'));
  await waitFor(() => expect(bodies('/inventory/release-lock')).toHaveLength(1));
});

test('a hold runs out, is taken again, and a failed extension leaves it in place', async () => {
  let seconds = 2;
  const { platform, bodies } = await openCheckout(
    watchedPlatform((path, data) =>
      path === '/inventory/lock'
        ? { ...data, expiresAt: new Date(Date.now() + seconds * 1000).toISOString() }
        : data,
    ),
  );
  await seen('Inventory Lock Expired');
  expect(screen.getByLabelText('Hold Expired — Re-lock to Book')).toBeDisabled();
  seconds = 100;
  await press('Re-lock Room Inventory');
  await seen('Room Inventory Reserved');

  platform.fault({ path: '/inventory/lock', status: 409, message: 'Too many extensions.' });
  await press('Extend Hold Time');
  await seen('⚠️ Too many extensions.');
  expect(screen.getByText('Room Inventory Reserved')).toBeVisible();
  expect(bodies('/inventory/release-lock')).toEqual([]);
});

test('a guest whose phone is hours ahead can book all the same', async () => {
  await openCheckout(
    watchedPlatform((path, data) =>
      path === '/inventory/lock'
        ? { ...data, expiresAt: new Date(Date.now() - 7_200_000).toISOString() }
        : data,
    ),
  );
  fireEvent.press(screen.getByText('Pay at hotel'));
  await press('Confirm booking · Pay at hotel');
  await waitFor(() => expect(pathname()).toBe('/booking/confirmation'));
});

test('an extension that brings another hold gives the old one back', async () => {
  let holds = 0;
  const { bodies } = await openCheckout(
    watchedPlatform((path, data) =>
      path === '/inventory/lock'
        ? { holdId: `H${++holds}`, holdToken: 't', expiresAt: new Date(Date.now() + 100_000).toISOString() }
        : data,
    ),
  );
  await press('Extend Hold Time');
  await seen(/H2/);
  await waitFor(() => expect(bodies('/inventory/release-lock')).toEqual([{ holdId: 'H1', holdToken: 't' }]));
});

test('a room that is gone can be asked for again', async () => {
  const { platform } = watchedPlatform();
  platform.fault({ path: '/inventory/lock', status: 409, message: 'Just sold out.' });
  await renderApp(checkout(), { as: 'guest', platform });
  await seen('Just sold out. Try again, or go back and pick another room or dates.');
  await press('Try again');
  await seen('Room Inventory Reserved');
});

test('only the newest price counts, and a failed one leaves the last', async () => {
  const prices = watchedPlatform((path, data, body) =>
    path === '/bookings/calculate' ? { ...data, finalTotal: 1000 + Number(String(body.childAges)) } : data,
  );
  const { platform, bodies } = await openCheckout(prices, { numChildren: '1' });
  const price = lateAnswer(platform, { path: '/bookings/calculate' });
  await press('Child 1: age 6', 'radio');
  expect(screen.getByLabelText('Pay & book')).toBeDisabled();
  await press('Child 1: age 7', 'radio');
  await waitFor(() => expect(screen.getAllByText('₹1,007.00')).not.toHaveLength(0));
  await price.comes();
  expect(screen.queryByText('₹1,006.00')).toBeNull();

  platform.fault({ path: '/bookings/calculate', status: 400, message: 'No such age.' });
  await press('Child 1: age 8', 'radio');
  await seen('⚠️ No such age.');
  expect(screen.getAllByText('₹1,007.00')).not.toHaveLength(0);
  expect(screen.getByLabelText('Pay & book')).toBeEnabled();
  expect(bodies('/bookings/calculate')).toHaveLength(4);
});

test('a valid GSTIN and a coupon are priced, and the booking carries both', async () => {
  const { bodies } = await openCheckout();
  const gstin = screen.getByLabelText('GSTIN / Tax ID');
  fireEvent.changeText(gstin, '27abcde1234f1z');
  fireEvent.changeText(gstin, '27abcde1234f1z5');
  await type('Coupon code', 'NOSUCH');
  await press('Apply');
  await seen('We do not know this coupon code.');
  await press('Apply UNWIND12');
  await seen(/Coupon applied/);
  await waitFor(() => expect(screen.getByLabelText('Pay & book')).toBeEnabled());
  expect(bodies('/bookings/calculate').map((body) => [body.gstin, body.couponCode])).toEqual([
    [undefined, undefined],
    ['27ABCDE1234F1Z5', undefined],
    ['27ABCDE1234F1Z5', 'NOSUCH'],
    ['27ABCDE1234F1Z5', 'UNWIND12'],
    ['27ABCDE1234F1Z5', 'UNWIND12'],
  ]);

  fireEvent.press(screen.getByText('Pay 20% now'));
  await press('Pay deposit & book');
  await waitFor(() => expect(bodies('/payments/cashfree/create-order')).toHaveLength(1));
  expect(bodies('/payments/cashfree/create-order')[0]).toMatchObject({ paymentType: 'advance' });
  expect(bodies('/bookings')[0]).toMatchObject({ gstin: '27abcde1234f1z5', couponCode: 'UNWIND12' });
});
