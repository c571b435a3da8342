import { waitFor } from '@testing-library/react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { press, type } from '@/core/testing/user';

test.each([
  ['guest', 'Cancel Reservation', /^Reason/, 'Confirm Cancel'],
  ['agent', 'Cancel This Booking', /^Reason/, 'Confirm Cancel'],
  ['hotelier', 'Cancel Booking', 'Reason', 'Confirm Cancellation'],
  ['admin', '✕ Cancel Booking', 'Reason', 'Cancel Booking'],
] as const)('the %s looks at a payment that came in meanwhile first', async (who, open, reason, confirm) => {
  const platform = startPlatform();
  const [booking]: Booking[] = (await platform.act(who, 'GET /bookings?status=pending')).data.data;
  const status = async () =>
    (await platform.act('admin', `GET /bookings/${booking?.id}`)).data.status as Booking['status'];
  await renderApp(`/(${who})/bookings/${who === 'guest' ? booking?.bookingReference : booking?.id}`, {
    as: who,
    platform,
  });
  await press(open);
  if (who === 'guest') await seen(/^Free cancellation up to /);
  await type(reason, 'Plans changed');
  await platform.act('admin', `POST /payments/bookings/${booking?.id}/offline-collection`, {
    amount: 50,
    method: 'cash',
    idempotencyKey: 'fd_colleague',
  });
  thinkAWhile();
  await press(confirm);
  await seen(/^Nothing was cancelled: .50\.00 has been paid meanwhile\./);
  if (who === 'hotelier' || who === 'admin') await seen(/50\.00 has been paid for this booking\.$/);
  expect(await status()).not.toBe('cancelled');
  await press(confirm);
  await waitFor(async () => expect(await status()).toBe('cancelled'));
});
