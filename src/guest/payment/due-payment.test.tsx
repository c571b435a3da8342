/*
 * Runs the app against a test platform and checks that an existing booking is paid only after it
 * has been read again. The first test makes that reading fail, the second cancels the booking
 * while the pay button is still on screen. Alerts and the web checkout are mocked, so the tests
 * can see what the guest is told and whether a checkout began.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { startWebCheckout } from '@/core/device/payment-gateway';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import type { Platform } from '../../../platform/platform';
import { sampleId } from '../../../platform/sample-id';

const REFERENCE = 'TLV-6D8J3H';
const guestEmail = 'ananya.iyer@mail.example';
const CONFIRMATION = `/booking/confirmation?${new URLSearchParams({
  bookingReference: REFERENCE,
  paymentStatus: 'pending',
  bookingId: sampleId('booking', 4),
  guestEmail,
  paymentType: 'full',
})}`;
/**
 * Needs an amount after the words, so a label such as "Pay at hotel" without a ₹ doesn't match.
 */
const PAY = /^(Pay|Complete payment) .*₹/;

let platform: Platform;
const alert = jest.spyOn(Alert, 'alert').mockImplementation();
beforeEach(() => {
  alert.mockClear();
  jest.mocked(startWebCheckout).mockReset();
  platform = startPlatform();
});

const told = () => alert.mock.calls.map(([title]) => title);
const cancel = () =>
  platform.act('guest', `POST /bookings/reference/${REFERENCE}/cancel`, {
    reason: 'Plans changed',
    guestEmail,
  });

test.each([`/bookings/${REFERENCE}`, CONFIRMATION])(
  'a booking that can’t be read is not paid from %s, as it may be cancelled',
  async (address) => {
    await renderApp(address, { as: 'guest', platform });
    await seen(PAY);
    // Set only once the button is there, so the screen opens normally and the reading made on the
    // press is what fails.
    platform.fault({ path: '/bookings/reference/*', status: 403, times: 9 });
    fireEvent.press(screen.getByText(PAY));
    await waitFor(() => expect(told()).toEqual(['Payment not started']));
    expect(startWebCheckout).not.toHaveBeenCalled();

    platform.clearFaults();
    // The second press has to wait for this, as fireEvent does nothing on a disabled button.
    await waitFor(() => expect(screen.getByLabelText(PAY)).toBeEnabled());
    fireEvent.press(screen.getByText(PAY));
    await waitFor(() => expect(startWebCheckout).toHaveBeenCalled());
  },
);

test('a confirmation never calls a room reserved that the hotel has given up', async () => {
  await renderApp(CONFIRMATION, { platform });
  await seen(PAY);
  await cancel();
  fireEvent.press(screen.getByText(PAY));
  await seen('Booking cancelled');
  await waitFor(() => expect(told()).toEqual(['This booking was cancelled']));

  // Opened afresh, the same address still says pending, yet the screen must show the cancellation.
  screen.unmount();
  await renderApp(CONFIRMATION, { platform });
  await seen('Booking cancelled');
  expect(screen.queryByText(/Your room is reserved/)).toBeNull();
});
