import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Alert } from 'react-native';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import type { Platform } from '../../../platform/platform';

const alert = jest.spyOn(Alert, 'alert').mockImplementation();
let platform: Platform;
beforeEach(() => {
  alert.mockClear();
  platform = startPlatform();
});

/** The last one: a sheet's stands behind the screen's. */
function button(name: string | RegExp) {
  const last = screen.getAllByRole('button', { name }).at(-1);
  if (!last) throw new Error(`No button ${name}`);
  return last;
}
const press = (name: string | RegExp) => fireEvent.press(button(name));
const ready = (name: string | RegExp) => waitFor(() => expect(button(name)).toBeEnabled());
const told = (title: string, message: RegExp) =>
  waitFor(() => expect(alert.mock.lastCall?.slice(0, 2)).toEqual([title, expect.stringMatching(message)]));

test('a booking is found, confirmed although the reply is lost, and cancelled, and the list agrees', async () => {
  platform.fault({ path: '/bookings', status: 403, message: 'Not now.' });
  await renderApp('/(admin)/bookings', { as: 'admin', platform });
  await seen('Could not load the bookings');
  expect(screen.queryByText('No Bookings Found')).toBeNull();
  press('Retry');
  await seen(/Elena Rossi/);
  fireEvent.press(screen.getByRole('tab', { name: 'Pending' }));
  fireEvent.changeText(screen.getByLabelText('Search bookings'), 'ELENA');
  await waitFor(() => expect(screen.getAllByText(/^Manage Reservation/)).toHaveLength(1));
  press(/Elena Rossi/);

  await ready('✓ Confirm Booking');
  platform.fault({ method: 'PATCH', path: '/bookings/*/confirm', lose: 'reply' });
  press('✓ Confirm Booking');
  expect(button('✕ Cancel Booking')).toBeDisabled();
  await told('Booking Confirmed', /^Reservation #TLV-\S+ is now confirmed\.$/);

  await ready('✕ Cancel Booking');
  press('✕ Cancel Booking');
  fireEvent.changeText(screen.getByLabelText('Reason'), ' Flood ');
  press('Cancel Booking');
  await told('Booking Cancelled', /has been cancelled\.$/);
  await waitFor(() =>
    expect(screen.queryByRole('button', { name: '✕ Cancel Booking' })).not.toBeOnTheScreen(),
  );
  expect(screen.queryByRole('button', { name: 'Record payment received' })).toBeNull();
  act(() => router.back());
  await seen('No reservations matched your search query.');
});

test('a search that saw only a part of the bookings says so', async () => {
  const reply = platform.fetch;
  platform.fetch = (request) => reply(new Request(request.url.replace('limit=100', 'limit=2'), request));
  await renderApp('/(admin)/bookings', { as: 'admin', platform });
  await waitFor(() => expect(screen.getAllByText(/^Manage Reservation/)).toHaveLength(2));
  fireEvent.changeText(screen.getByLabelText('Search bookings'), 'TLV-NOBODY');
  await seen(/^No reservations matched your search query\. Only 2 of \d+ were searched\.$/);
});

test('a quotation shows its own currency in the list and by itself', async () => {
  await renderApp('/(admin)/quotations', { as: 'admin', platform });
  await seen('Harish Rao (harish.rao@mail.example)');
  fireEvent.changeText(screen.getByLabelText('Search quotations'), 'harish');
  expect(screen.getByText(/^₹/)).toBeVisible();
  press(/Harish Rao/);
  await seen('Grand Client Quote Total');
  expect(screen.getByText('Subtotal (before GST)')).toBeVisible();
  expect(screen.getAllByText(/^₹/).length).toBeGreaterThan(1);
  expect(screen.queryByText(/\$/)).toBeNull();
});
