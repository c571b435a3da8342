import {
  act,
  fireEvent,
  screen,
  waitFor,
  waitForElementToBeRemoved,
  within,
} from '@testing-library/react-native';
import { router } from 'expo-router';
import type { Booking } from '@/core/domain/bookings/booking';
import { faultAfterChange, startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { answer, button, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../platform/platform';

let platform: Platform;
beforeEach(() => {
  platform = startPlatform();
});

const bookings = async (query: string): Promise<Booking[]> =>
  (await platform.act('hotelier', `GET /bookings?${query}`)).data.data;

/** A confirmed stay that nobody has paid for yet. */
async function unpaidBooking(): Promise<Booking> {
  const [booking] = await bookings('status=pending&search=elena');
  if (!booking) throw new Error('The sample has no pending booking');
  await platform.act('hotelier', `PATCH /bookings/${booking.id}/confirm`);
  return booking;
}
const paidFor = async ({ id }: Booking) =>
  (await platform.act('hotelier', `GET /bookings/${id}`)).data.amountPaid;

test('a part payment whose reply is lost is recorded once, also from a dialog opened anew', async () => {
  const booking = await unpaidBooking();
  await renderApp(`/bookings/${booking.id}`, { as: 'hotelier', platform });
  await seen('Balance Due');
  await press('Record payment received');
  await waitFor(() => screen.getByLabelText(/^Amount received/));
  await type('Amount received (USD)', '100');
  fireEvent.press(screen.getByRole('radio', { name: 'Card' }));
  await press('Record payment');
  await seen('Enter the card slip, UPI or bank reference for non-cash payments.');
  await type('Reference', 'SLIP 7');

  platform.fault({ method: 'POST', path: '/payments/*', lose: 'reply', delay: 1000 });
  await press('Record payment');
  await waitFor(() => expect(button('Cancel')).toBeDisabled());
  fireEvent.press(button('Close'));
  expect(screen.getByLabelText('Reference')).toBeVisible();
  await press('Cancel');
  expect(await paidFor(booking)).toBe(100);

  await press('Record payment received');
  await waitFor(() => expect(screen.getByLabelText(/^Amount received/)).toHaveProp('value', '100'));
  expect(screen.getByLabelText('Reference')).toHaveProp('editable', false);
  await press('Record payment');
  expect(await answer('Already recorded')).toBe('Balance now $484.10.');
  expect(await paidFor(booking)).toBe(100);

  // What comes next is a payment of its own.
  await press('Record payment received');
  await waitFor(() => expect(screen.getByLabelText(/^Amount received/)).toHaveProp('value', '484.10'));
  await press('Record payment');
  expect(await answer('Payment recorded')).toBe('Balance now $0.00.');
  await waitFor(() =>
    expect(screen.queryByRole('button', { name: 'Record payment received' })).not.toBeOnTheScreen(),
  );
});

test.each([
  [
    'is not called due',
    1,
    async () => {
      await press('Mark Completed');
      await answer('Updated');
    },
  ],
  [
    'is no news to whoever cancels then',
    // Also where the sheet reads in vain as it opens.
    2,
    async () => {
      await press('Cancel Booking');
      await type('Reason', 'Paid for the wrong guest');
      await press('Confirm Cancellation');
      await answer('Cancelled');
    },
  ],
])('money that has just been recorded %s, however slow the next reading is', async (_, times, goOn) => {
  const booking = await unpaidBooking();
  await renderApp(`/bookings/${booking.id}`, { as: 'hotelier', platform });
  await press('Record payment received');
  await waitFor(() => screen.getByLabelText(/^Amount received/));
  faultAfterChange(platform, { path: `/bookings/${booking.id}`, delay: 4000, times });
  await press('Record payment');
  await answer('Payment recorded');
  await goOn();
});

test('money that a colleague has recorded is not recorded again', async () => {
  const booking = await unpaidBooking();
  await renderApp(`/bookings/${booking.id}`, { as: 'hotelier', platform });
  await seen('Balance Due');
  await press('Record payment received');
  await waitFor(() => screen.getByLabelText(/^Amount received/));
  await type('Amount received (USD)', '100');
  await platform.act('hotelier', `POST /payments/bookings/${booking.id}/offline-collection`, {
    amount: 100,
    method: 'cash',
    idempotencyKey: 'fd_colleague',
  });
  await press('Record payment');
  await seen(/^Nothing was recorded: .* now \$484\.10\.$/);
  expect(await paidFor(booking)).toBe(100);

  await press('Record payment');
  expect(await answer('Payment recorded')).toBe('Balance now $384.10.');
});

test('a refusal leaves with the next action, and a confirmation whose reply is lost counts', async () => {
  const [booking] = await bookings('status=pending&search=elena');
  await renderApp('/', { as: 'hotelier', platform });
  await seen('Elena Rossi');
  const pending = () => Number(/\d+/.exec(screen.getByLabelText(/^Pending Action/).props['aria-label'])?.[0]);
  const before = (await bookings('status=pending')).length;
  await waitFor(() => expect(pending()).toBe(before));
  const elena = screen.getByText('Elena Rossi');
  // A hasty second tap doesn't open it twice.
  fireEvent.press(elena);
  fireEvent.press(elena);
  await seen('Guest Information');

  platform.fault({ method: 'PATCH', status: 409, message: 'Not yet.' });
  await press('Confirm Booking');
  await seen('Not yet.');
  platform.fault({ method: 'PATCH', lose: 'reply' });
  await press('Confirm Booking');
  await answer('Confirmed');
  await ready('Mark Completed');
  expect(screen.queryByText('Not yet.')).toBeNull();

  await press('Mark Completed');
  expect(await answer('Balance still due', 'Complete anyway')).toMatch('$584.10');
  await answer('Updated');
  expect((await bookings('status=completed&search=elena'))[0]?.id).toBe(booking?.id);
  act(() => router.back());
  await waitFor(() => expect(pending()).toBe(before - 1));
});

test('a stay is completed only with the balance that the user was asked about', async () => {
  const booking = await unpaidBooking();
  await renderApp(`/bookings/${booking.id}`, { as: 'hotelier', platform });
  await press('Mark Completed');
  await platform.act('hotelier', `POST /payments/bookings/${booking.id}/offline-collection`, {
    amount: 84.1,
    method: 'cash',
    idempotencyKey: 'fd_colleague',
  });
  thinkAWhile();
  await answer('Balance still due', 'Complete anyway');
  await seen(/^The balance due is now \$500\.00/);
  expect(await bookings('status=completed&search=elena')).toHaveLength(0);

  await press('Mark Completed');
  expect(await answer('Balance still due', 'Complete anyway')).toMatch('$500.00');
  await answer('Updated');
});

test('a booking is cancelled with a reason, which a closed dialog keeps', async () => {
  const booking = await unpaidBooking();
  await renderApp(`/bookings/${booking.id}`, { as: 'hotelier', platform });
  await press('Cancel Booking');
  await press('Confirm Cancellation');
  await answer('Required');
  await type('Reason', ' Flight missed ');
  await press('Dismiss');
  await press('Cancel Booking');
  expect(screen.getByLabelText('Reason')).toHaveProp('value', ' Flight missed ');
  await press('Confirm Cancellation');
  await answer('Cancelled');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Cancel Booking' })).not.toBeOnTheScreen());
  expect(screen.queryByRole('button', { name: 'Record payment received' })).toBeNull();
});

test('the list stands still while somebody types, and never calls a lost connection empty', async () => {
  await renderApp('/bookings', { as: 'hotelier', platform });
  await seen('👤 Elena Rossi');
  expect(screen.getByText(/^At most 50 bookings are listed/)).toBeVisible();
  platform.fault({ path: '/bookings', delay: 300 });
  await type('Search reservations', 'elena r');
  expect(screen.getByText('👤 Ananya Iyer')).toBeVisible();
  await waitForElementToBeRemoved(() => screen.queryByText('👤 Ananya Iyer'));
  expect(screen.getByText('👤 Elena Rossi')).toBeVisible();

  await type('Search reservations', 'nobody');
  await seen('No Reservations Found');
  platform.fault({ path: '/bookings', delay: 300 });
  await type('Search reservations', 'elena');
  expect(screen.queryByText('No Reservations Found')).toBeNull();
  await seen('👤 Elena Rossi');

  platform.fault({ path: '/bookings', status: 403, message: 'Not now.' });
  fireEvent.press(screen.getByRole('tab', { name: 'CANCELLED' }));
  await seen('Could not load the reservations');
  expect(screen.queryByText('No Reservations Found')).toBeNull();
  await press('Retry');
  await seen('No Reservations Found');
});

test('guests have their pages, and their stays open from there', async () => {
  await renderApp('/guests', { as: 'hotelier', platform });
  await seen(/^Page 1 of/);
  await press('Next');
  await seen(/^Page 2 of/);
  await type('Search guests', 'elena');
  await waitFor(() => expect(screen.queryByText(/^Page/)).not.toBeOnTheScreen());
  await press('Elena Rossi');
  await seen('Booking history');
  fireEvent.press(screen.getByText(/^TLV-/));
  await seen('Guest Information');
});

test('a report speaks the hotel’s currency, and is not zero when it could not be read', async () => {
  platform.fault({ path: '/reports/revenue', status: 403, message: 'Not now.' });
  await renderApp('/reports', { as: 'hotelier', platform });
  await seen('Could not load the report');
  expect(screen.queryByText('Total Revenue')).toBeNull();
  await press('Retry');
  const revenue = () => screen.getByLabelText(/^Total Revenue/);
  await waitFor(() => expect(within(revenue()).getByText(/^₹[1-9]/)).toBeVisible());
  await press('Rathore Fort House');
  await waitFor(() => expect(within(revenue()).getByText(/^\$[1-9]/)).toBeVisible());
});
