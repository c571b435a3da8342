import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';

jest.spyOn(Alert, 'alert').mockImplementation();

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
  const press = async (title: string) => {
    const button = () => screen.getByRole('button', { name: title });
    await waitFor(() => expect(button()).toBeEnabled());
    fireEvent.press(button());
  };
  await renderApp(`/(${who})/bookings/${who === 'guest' ? booking?.bookingReference : booking?.id}`, {
    as: who,
    platform,
  });
  await press(open);
  if (who === 'guest') await seen(/^Free cancellation: /);
  fireEvent.changeText(screen.getByLabelText(reason), 'Plans changed');
  await platform.act('admin', `POST /payments/bookings/${booking?.id}/offline-collection`, {
    amount: 50,
    method: 'cash',
    idempotencyKey: 'fd_colleague',
  });
  thinkAWhile();
  await press(confirm);
  await seen(/^Nothing was cancelled: .50\.00 has been paid meanwhile\./);
  expect(await status()).not.toBe('cancelled');
  await press(confirm);
  await waitFor(async () => expect(await status()).toBe('cancelled'));
});
