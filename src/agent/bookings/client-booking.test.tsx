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
  expect(screen.getByText(/\d+ hours before check-in/)).toBeVisible();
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

test('a booking paid by bank transfer is verified by its number', async () => {
  await openForm();
  await nameClient();
  await press('Bank transfer (UTR)', 'radio');
  await type(/^UTR/, 'hdfc-1234 5678');
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  await seen('A bank transfer is being verified.');
  const [booking] = await clientBookings();
  screen.unmount();
  await renderApp(`/(admin)/bookings/${booking?.id}`, { as: 'admin', platform });
  await seen('HDFC12345678');
});

test('another client than that of a lost reply is booked as well, once the agent has been asked', async () => {
  await openForm();
  await nameClient();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press(/^Confirm/);
  await answer('Booking failed');
  await seen('Your last attempt got no answer');

  await nameClient('Usha');
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  await press(/^Confirm/);
  expect(await answer('Book this as well?', 'Cancel')).toMatch(/for Asha Menon, was not finished/);
  expect(await clientBookings()).toHaveLength(1);

  platform.fault({ method: 'POST', path: '/bookings', status: 409, message: 'Not now.' });
  await press(/^Confirm/);
  await answer('Book this as well?', 'Book');
  expect(await answer('Booking failed')).toBe('Not now.');
  await press(/^Confirm/);
  await answer('Book this as well?', 'Book');
  await answer('Booking created', 'View booking');
  expect(startWebCheckout).not.toHaveBeenCalled();
  expect((await clientBookings()).map(({ guestFirstName }) => guestFirstName).sort()).toEqual([
    'Asha',
    'Usha',
  ]);
});

test('a client without an answer is booked once, although another was tried in between', async () => {
  await openForm();
  const confirm = async (client: string) => {
    await nameClient(client);
    fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
    await press(/^Confirm/);
  };
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply', times: 2 });
  for (const client of ['Asha', 'Usha']) {
    await confirm(client);
    if (client === 'Usha') await answer('Book this as well?', 'Book');
    await answer('Booking failed');
    // A phone that is low on memory does it each time.
    await reopenApp('/(agent)/bookings/create');
    await ready(/^Confirm/);
  }
  for (const client of ['Asha', 'Usha']) {
    await confirm(client);
    expect(await answer('Booking created', 'Back to the form')).toMatch(/this same booking/);
  }
  expect(await clientBookings()).toHaveLength(2);
});

test('an agent who got no answer for the last room is led to the bookings', async () => {
  await openForm();
  await nameClient();
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  platform.fault({ path: '/bookings/calculate', status: 409, message: 'Sold out', times: 9 });
  await press(/^Confirm/);
  await answer('Booking failed');
  await seen('Sold out');
  await seen('It may have booked all the same. Look in your bookings.');
  expect(button(/^Confirm/)).toBeDisabled();
});

test('a booking that was found after a lost reply, and cancelled, can be made anew', async () => {
  await openForm();
  await nameClient();
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press(/^Confirm/);
  await answer('Booking failed');
  const [found] = await clientBookings();
  await platform.act('agent', `PATCH /bookings/${found?.id}/cancel`, { reason: 'Other dates' });
  await press(/^Confirm/);
  expect(await answer('Booking failed')).toMatch(/was cancelled/);
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  expect((await clientBookings()).filter(({ status }) => status !== 'cancelled')).toHaveLength(1);
});

test('an agent who leaves after a lost reply and comes back books once', async () => {
  await openForm();
  await nameClient();
  fireEvent.press(screen.getByRole('radio', { name: 'Guest pays at hotel' }));
  platform.fault({ method: 'POST', path: '/bookings', lose: 'reply' });
  await press(/^Confirm/);
  await answer('Booking failed');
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

test.each(INTERRUPTIONS)(
  'an agent whose phone ends the app %s books and pays once',
  async (...interruption) => {
    await openForm();
    await nameClient();
    const { reached, outcome } = interruptPayment(platform, interruption);
    await press(/^Confirm/);
    await act(() => reached);
    // Whoever has paid and put the phone away tries again in the evening.
    minutesPass(3 * 60);
    await reopenApp('/(agent)/bookings/create');
    await ready(/^Confirm/);
    expect(screen.getByText('Your last attempt got no answer')).toBeVisible();
    await nameClient();
    await press(/^Confirm/);
    expect(await answer('Booking created', 'View booking')).toMatch(/Payment received/);
    expect(outcome()).toEqual(ONCE);
  },
);

test('a booking made again after it was paid is the earlier one, and then another', async () => {
  await openForm();
  await nameClient();
  // Paid in the UPI app, while the phone ends this one.
  const { reached } = interruptPayment(platform, ['', 'the UPI app', 'after']);
  await press(/^Confirm/);
  await act(() => reached);
  await reopenApp('/(agent)/bookings/create');
  await ready(/^Confirm/);
  await nameClient();
  await press(/^Confirm/);
  expect(await answer('Booking created', 'Back to the form')).toMatch(/Payment received.* this same booking/);
  expect(await clientBookings()).toHaveLength(1);
  await press(/^Confirm/);
  await answer('Booking created', 'View booking');
  expect(await clientBookings()).toHaveLength(2);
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
  await waitFor(() => expect(screen.getAllByText('nothing due').length).toBe(2));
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
