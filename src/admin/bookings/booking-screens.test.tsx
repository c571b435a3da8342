import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, button, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../../platform/platform';

let platform: Platform;
beforeEach(() => {
  platform = startPlatform();
});

test('a booking is found, confirmed although the reply is lost, and cancelled, and the list agrees', async () => {
  platform.fault({ path: '/bookings', status: 403, message: 'Not now.' });
  await renderApp('/(admin)/bookings', { as: 'admin', platform });
  await seen('Could not load the bookings');
  expect(screen.queryByText('No Bookings Found')).toBeNull();
  await press('Retry');
  await seen(/Elena Rossi/);
  fireEvent.press(screen.getByRole('tab', { name: 'Pending' }));
  fireEvent.changeText(screen.getByLabelText('Search bookings'), 'ELENA');
  await waitFor(() => expect(screen.getAllByText(/^Manage Reservation/).length).toBe(1));
  await press(/Elena Rossi/);

  await ready('✓ Confirm Booking');
  platform.fault({ method: 'PATCH', path: '/bookings/*/confirm', lose: 'reply' });
  await press('✓ Confirm Booking');
  expect(button('✕ Cancel Booking')).toBeDisabled();
  expect(await answer('Booking Confirmed')).toMatch(/^Reservation #TLV-\S+ is now confirmed\.$/);

  await press('✕ Cancel Booking');
  await type('Reason', ' Flood ');
  await press('Cancel Booking');
  expect(await answer('Booking Cancelled')).toMatch(/has been cancelled\.$/);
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
  await waitFor(() => expect(screen.getAllByText(/^Manage Reservation/).length).toBe(2));
  fireEvent.changeText(screen.getByLabelText('Search bookings'), 'TLV-NOBODY');
  await seen('No reservations matched your search query.');
  expect(screen.getByText(/^Only 2 of \d+ bookings are listed and searched\.$/)).toBeVisible();
});

test('a quotation shows its own currency in the list and by itself', async () => {
  await renderApp('/(admin)/quotations', { as: 'admin', platform });
  await seen('Harish Rao (harish.rao@mail.example)');
  fireEvent.changeText(screen.getByLabelText('Search quotations'), 'harish');
  expect(screen.getByText(/^₹/)).toBeVisible();
  await press(/Harish Rao/);
  await seen('Grand Client Quote Total');
  expect(screen.getByText('Wholesale Room Rate')).toBeVisible();
  expect(screen.getByText('Subtotal (before GST)')).toBeVisible();
  expect(screen.getAllByText(/^₹/).length).toBeGreaterThan(1);
  expect(screen.queryByText(/\$/)).toBeNull();
});
