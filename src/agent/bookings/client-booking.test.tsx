import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { startWebCheckout } from '@/core/device/payment-gateway';
import type { Booking } from '@/core/domain/bookings/booking';
import { INTERRUPTIONS, interruptPayment, ONCE } from '@/core/testing/interrupted-payment';
import { startPlatform } from '@/core/testing/platform';
import { minutesPass, renderApp, reopenApp, seen } from '@/core/testing/render-app';
import { answer, button, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../../platform/platform';

let platform: Platform;
beforeEach(() => {
  jest.mocked(startWebCheckout).mockReset();
  platform = startPlatform();
});

const bookings = async (): Promise<Booking[]> =>
  (await platform.act('agent', 'GET /bookings?limit=100')).data.data;
const clientBookings = async () =>
  (await bookings()).filter(({ guestEmail }) => guestEmail?.endsWith('@client.example'));

async function openForm(query = '') {
  await renderApp(`/(agent)/bookings/create${query}`, { as: 'agent', platform });
  await ready(/^Confirm booking · /);
}

async function nameClient(firstName = 'Asha') {
  await type('First name *', firstName);
  await type('Last name *', 'Menon');
  await type('Email *', `${firstName}@client.example`);
  await type('Mobile *', '+91 98765 43210');
}

test('nothing can be booked until the price of just that stay is there', async () => {
  await openForm();
  await nameClient();
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));

  platform.fault({ path: '/rooms/hotel/*', delay: 500 });
  await press('Rathore Haveli');
  expect(button(/^Confirm/)).toBeDisabled();
  await waitFor(() => expect(screen.queryByRole('radio', { name: 'Heritage Room' })).not.toBeOnTheScreen());
  fireEvent.press(button(/^Confirm/));
  await ready(/^Confirm/);
  await type('Adults', '99');
  expect(button(/^Confirm/)).toBeDisabled();
  fireEvent(screen.getByLabelText('Adults'), 'blur');
  expect(screen.getByLabelText('Adults')).toHaveProp('value', '40');
  await type('Adults', '1');

  await ready(/^Confirm/);
  fireEvent.press(button(/^Confirm/));
  fireEvent.press(button(/^Confirm/));
  expect(await answer('Booking created', 'View booking')).toMatch(
    /^Reference TLV-\w+\. Guest pays at the hotel/,
  );
  expect(await clientBookings()).toMatchObject([{ hotel: { name: 'Rathore Haveli' }, numAdults: 1 }]);
  await seen(/^Cancel This Booking/);
});

test('a changed form never pays for the booking whose reply was lost, and may then book another', async () => {
  await openForm();
  await nameClient();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press(/^Confirm/);
  await answer('Booking failed');
  await seen('Your last attempt got no answer');

  await type('Adults', '1');
  await nameClient('Usha');
  await press(/^Confirm/);
  await answer('An earlier attempt went through', 'Back to the form');
  expect(startWebCheckout).not.toHaveBeenCalled();
  expect(await clientBookings()).toMatchObject([{ guestFirstName: 'Asha', numAdults: 2 }]);

  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  expect((await clientBookings()).map(({ guestFirstName }) => guestFirstName).sort()).toEqual([
    'Asha',
    'Usha',
  ]);
});

test('the last room, whose reply was lost, can be confirmed again although it is sold out by now', async () => {
  await openForm();
  await nameClient();
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  platform.fault({ path: '/bookings/calculate', status: 409, message: 'Sold out', times: 9 });
  await press(/^Confirm/);
  await answer('Booking failed');
  await seen('Your last attempt got no answer');
  // The price of the same stay is not asked for again.
  await act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  platform.fault({ method: 'POST', path: '/bookings', status: 429 });
  await press(/^Confirm/);
  expect(await answer('Booking failed')).not.toMatch(/may have been booked/);
  await act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  expect(await clientBookings()).toHaveLength(1);
});

/** For Asha Menon, who pays at the hotel: it is made, but the agent gets no answer. */
async function loseBooking() {
  await openForm();
  await nameClient();
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press(/^Confirm/);
  await answer('Booking failed');
}

test('an agent who leaves after a lost reply and comes back books once', async () => {
  await loseBooking();
  act(() => router.replace('/(agent)/reports'));
  await seen('Booking Breakdown');
  act(() => router.push('/(agent)/bookings/create'));
  await seen('Your last attempt got no answer');
  await ready(/^Confirm/);
  await nameClient();
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  expect(await clientBookings()).toHaveLength(1);
});

test.each([
  ['Asha', /was for this same booking\. If you want another one/, ['Asha']],
  ['Usha', /earlier booking for Asha Menon, .* was made: reference TLV-/, ['Asha', 'Usha']],
])(
  'hours after a lost reply to a booking for Asha, an agent who books for %s is told what there is',
  async (client, told, booked) => {
    await loseBooking();
    minutesPass(3 * 60);
    await reopenApp('/(agent)/bookings/create');
    await ready(/^Confirm/);
    await nameClient(client);
    fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
    await press(/^Confirm/);
    expect(await answer('Booking created', 'View booking')).toMatch(told);
    expect((await clientBookings()).map(({ guestFirstName }) => guestFirstName).sort()).toEqual(booked);
  },
);

test('hours after a request that never arrived, the client is booked and pays as the agent has chosen now', async () => {
  platform = startPlatform({ now: () => new Date(Date.now()) });
  await openForm();
  await nameClient();
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'request' });
  await press(/^Confirm/);
  await answer('Booking failed');
  minutesPass(3 * 60);
  await reopenApp('/(agent)/bookings/create');
  await ready(/^Confirm/);
  await nameClient();
  jest.mocked(startWebCheckout).mockImplementation(() => {
    throw new Error('closed');
  });
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  expect(startWebCheckout).toHaveBeenCalledTimes(1);
});

test.each([3, 30])(
  'with the form still open %i hours after a lost reply, the next client never gets the booking of the last',
  async (hours) => {
    await loseBooking();
    minutesPass(hours * 60);
    await nameClient('Usha');
    platform.fault({ method: 'POST', path: '/bookings', status: 409, message: 'Not now.' });
    await press(/^Confirm/);
    expect(await answer('Booking failed')).toBe('Not now.');
    await press(/^Confirm/);
    await answer('Booking created', 'View booking');
    expect((await clientBookings()).map(({ guestFirstName }) => guestFirstName).sort()).toEqual([
      'Asha',
      'Usha',
    ]);
  },
);

test('hours after a lost reply, the next client is booked once, and the last is told of, though that reply is lost too', async () => {
  await loseBooking();
  minutesPass(3 * 60);
  await nameClient('Usha');
  // The platform gives the booking of the last client first.
  platform.fault({ method: 'POST', path: '/bookings', delay: 1 });
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press(/^Confirm/);
  expect(await answer('Booking failed')).toMatch(
    /It may have been .*\n\nYour earlier booking for Asha Menon/,
  );
  await press(/^Confirm/);
  expect(await answer('Booking created', 'View booking')).not.toMatch(/another/);
  expect((await clientBookings()).map(({ guestFirstName }) => guestFirstName).sort()).toEqual([
    'Asha',
    'Usha',
  ]);
});

test.each(INTERRUPTIONS)(
  'an agent whose phone ends the app %s books and pays once',
  async (...interruption) => {
    await openForm();
    await nameClient();
    const { reached, outcome } = interruptPayment(platform, interruption);
    await press(/^Confirm/);
    await act(() => reached);
    await reopenApp('/(agent)/bookings/create');
    await ready(/^Confirm/);
    expect(screen.getByText('Your last attempt got no answer')).toBeVisible();
    await nameClient();
    await press(/^Confirm/);
    expect(await answer(/^(Booking created|You had made this booking already)$/, 'View booking')).toMatch(
      /Payment received|Its payment has arrived/,
    );
    expect(outcome()).toEqual(ONCE);
  },
);

/** Pays in the UPI app, while the phone ends this one, and opens the form again. */
async function payAndLoseTheApp() {
  await openForm();
  await nameClient();
  const { reached } = interruptPayment(platform, ['', 'the UPI app', 'after']);
  await press(/^Confirm/);
  await act(() => reached);
  await reopenApp('/(agent)/bookings/create');
  await ready(/^Confirm/);
}

test('where a payment can’t be checked, an agent is not told that there was none', async () => {
  await payAndLoseTheApp();
  await nameClient('Usha');
  platform.fault({ path: '/payments/*', lose: 'request', times: 9 });
  await press(/^Confirm/);
  expect(await answer('An earlier attempt went through', 'Back to the form')).toMatch(/don’t pay twice/);
});

test('a booking made again after it was paid is called the earlier one, and then another', async () => {
  await payAndLoseTheApp();
  await nameClient();
  await press(/^Confirm/);
  await answer('You had made this booking already', 'Back to the form');
  expect(await clientBookings()).toHaveLength(1);
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  expect(await clientBookings()).toHaveLength(2);
});

test('after the app was ended, no client is booked, or paid for, in place of another', async () => {
  await openForm();
  await nameClient();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press(/^Confirm/);
  await answer('Booking failed');
  await reopenApp('/(agent)/bookings/create');
  await ready(/^Confirm/);
  await nameClient('Usha');
  await press(/^Confirm/);
  await answer('An earlier attempt went through', 'Back to the form');
  expect(startWebCheckout).not.toHaveBeenCalled();
  expect(await clientBookings()).toMatchObject([{ guestFirstName: 'Asha' }]);
});

test('a booking is cancelled although the reply is lost, and the lists agree', async () => {
  const [booking] = (await bookings()).filter(({ status }) => status === 'pending');
  await renderApp('/(agent)', { as: 'agent', platform });
  await press('Agency Bookings');
  fireEvent.press(await waitFor(() => screen.getByRole('tab', { name: 'Pending' })));
  fireEvent.press(await waitFor(() => screen.getByText(`#${booking?.bookingReference}`)));
  await press('Cancel This Booking');
  await press('Confirm Cancel');
  await answer('Required');
  await type('Reason for Cancellation *', ' Flight missed ');
  platform.fault({ method: 'PATCH', lose: 'reply' });
  await press('Confirm Cancel');
  expect(await answer('Booking Cancelled')).toMatch(booking?.bookingReference ?? '');
  await waitFor(() =>
    expect(screen.queryByRole('button', { name: 'Cancel This Booking' })).not.toBeOnTheScreen(),
  );
  act(() => router.back());
  await waitFor(() => expect(screen.queryByText(`#${booking?.bookingReference}`)).not.toBeOnTheScreen());
});

test('a cancelled booking shows its refund in all places', async () => {
  const paid = (await bookings()).find(
    ({ status, paymentStatus }) => status === 'confirmed' && paymentStatus === 'paid',
  );
  await renderApp(`/(agent)/bookings/${paid?.id}`, { as: 'agent', platform });
  await waitFor(() => expect(screen.getAllByText(/^paid$/).length).toBe(2));
  await press('Cancel This Booking');
  await type('Reason for Cancellation *', 'Flight missed');
  await press('Confirm Cancel');
  await answer('Booking Cancelled');
  await waitFor(() => expect(screen.getAllByText(/^(partially.)?refunded$/).length).toBe(2));
});

test('a list that can’t be read is never called empty', async () => {
  platform.fault({ path: '/bookings', status: 403, message: 'Not now.' });
  await renderApp('/(agent)/bookings', { as: 'agent', platform });
  await seen('Could not load the bookings');
  expect(screen.queryByText('No Bookings Found')).toBeNull();
  await press('Retry');
  await seen(/^Showing 50 of/);
});
