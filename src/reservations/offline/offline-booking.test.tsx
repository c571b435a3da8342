import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { queryClient } from '@/core/api/query-client';
import type { Booking } from '@/core/domain/bookings/booking';
import { addDays, istToday } from '@/core/domain/bookings/offline-booking';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { button, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../../platform/platform';
import { sampleId } from '../../../platform/sample-id';

const NAME = /^Record booking/;

async function enterGuest(phone: string) {
  await type('First name *', 'Zoya');
  await type('Phone *', phone);
}

const bookingsOf = async (platform: Platform, phone: string): Promise<Booking[]> => {
  const { data } = await platform.act('hotelier', 'GET /bookings?search=Zoya&limit=100');
  return data.data.filter(({ guestPhone }: Booking) => guestPhone === phone);
};

test('a booking whose reply is lost is recorded once, and stays as it was sent until that is known', async () => {
  const { platform } = await renderApp('/bookings/create', { as: 'hotelier' });
  await press('Dune & Lantern Camp');
  await enterGuest('98765 11111');
  await ready(NAME);
  platform.fault({ method: 'POST', path: '/bookings/offline', lose: 'reply' });
  fireEvent.press(button(NAME));
  expect(screen.getByLabelText('First name *')).toHaveProp('editable', false);
  fireEvent.press(button('Back'));
  await seen(/may have been done/);

  // Leaving and coming back makes no new attempt of it.
  act(() => router.replace('/(hotelier)'));
  await seen('Hotelier Portal');
  act(() => router.push('/(hotelier)/bookings/create'));
  await waitFor(() => expect(screen.getByLabelText('First name *')).toHaveProp('value', 'Zoya'));
  expect(screen.getByLabelText('First name *')).toHaveProp('editable', false);
  await press(NAME);
  await seen(/^Booking .* recorded$/);
  expect(await bookingsOf(platform, '98765 11111')).toHaveLength(1);

  await press('Record another');
  await waitFor(() => expect(screen.getByLabelText('First name *')).toHaveProp('value', ''));
  expect(button('Dune & Lantern Camp')).toBeSelected();
});

test('only a price of the stay as it stands can be recorded', async () => {
  const { platform } = await renderApp('/bookings/create', { as: 'hotelier' });
  await enterGuest('98765 22222');
  await ready(NAME);
  // The answer to this stay comes after the answer to the next one.
  const quote = lateAnswer(platform, { path: '/bookings/offline/quote' });
  fireEvent.changeText(screen.getByLabelText('Rooms'), '2');
  expect(button(NAME)).toBeDisabled();
  await quote.asked();
  fireEvent.press(screen.getByRole('radio', { name: 'Royal Chamber' }));
  fireEvent.changeText(screen.getByLabelText('Rooms'), '1');
  await ready(NAME);
  const [shown] = [button(NAME).props.accessibilityLabel ?? button(NAME).props['aria-label']];
  await quote.comes();
  expect(button(shown)).toBeEnabled();
  await press(NAME);
  await seen(/^Booking .* recorded$/);
  const [booking] = await bookingsOf(platform, '98765 22222');
  expect(booking).toMatchObject({ roomType: 'Royal Chamber', numRooms: 1 });
  expect(shown).toContain(Number(booking?.totalAmount).toLocaleString('en-IN'));
});

test.each([
  ['hotelier', '/bookings/create'],
  ['staff', '/front-desk/new'],
] as const)('the %s records no booking at a price that has changed since it was shown', async (as, path) => {
  const { platform } = await renderApp(path, { as });
  await enterGuest('98765 44444');
  await ready(NAME);
  thinkAWhile();
  const tonight = istToday();
  await platform.act('admin', 'PUT /inventory/bulk-update', {
    hotelId: sampleId('hotel', 2),
    roomId: sampleId('room', 20),
    startDate: tonight,
    endDate: addDays(tonight, 1),
    priceOverride: 10_000,
  });
  await press(NAME);
  await seen(/^Nothing was recorded: the total is now ₹11,800\.00, no longer ₹/);
  expect(await bookingsOf(platform, '98765 44444')).toHaveLength(0);

  await press('Record booking · ₹11,800.00');
  await waitFor(() => expect(screen.queryByRole('button', { name: NAME })).not.toBeOnTheScreen());
  expect(await bookingsOf(platform, '98765 44444')).toMatchObject([{ totalAmount: 11_800 }]);
});

test('without a connection nobody is told that there are no properties, rooms or prices', async () => {
  const platform = startPlatform();
  platform.fault({ path: '/hotels', status: 403, message: 'Not now.' });
  platform.fault({ path: '/rooms/hotel/*', status: 403, message: 'Not now.' });
  platform.fault({ path: '/bookings/offline/quote', lose: 'request' });
  await renderApp('/bookings/create', { as: 'hotelier', platform });
  await seen('Could not load your properties');
  expect(screen.queryByText(/no active property/)).toBeNull();
  await press('Retry');
  await seen('Could not load the room categories');
  expect(screen.queryByText(/No active room categories/)).toBeNull();
  await press('Retry');
  await seen(/^Network error/);
  await press('Try again');
  await seen('Balance at property');
});

test('the front desk goes on from a new reservation to its stay', async () => {
  await renderApp('/front-desk/new', { as: 'staff' });
  await enterGuest('98765 33333');
  fireEvent.press(screen.getByRole('radio', { name: 'Tomorrow' }));
  await press(NAME);
  await seen(/^Confirmed · arrival/);
  expect(button('Room 1: open stay')).toBeVisible();
});

test('an untouched form that was left open overnight is for today’s guest; one that was begun keeps its dates', async () => {
  await renderApp('/front-desk/new', { as: 'staff' });
  await waitFor(() => screen.getByLabelText('First name *'));
  const checkIn = () => screen.getByLabelText('Check-in date').props.value;
  const first = checkIn();
  const now = Date.now();
  const clock = jest.spyOn(Date, 'now');
  const nextDay = (days: number) => {
    clock.mockReturnValue(now + days * 86_400_000);
    return act(() => queryClient.refetchQueries({ type: 'active' }));
  };
  await nextDay(1);
  expect(checkIn()).toBe(addDays(first, 1));
  expect(screen.getByLabelText('Check-out')).toHaveProp('value', addDays(first, 2));
  await type('First name *', 'Zoya');
  await nextDay(2);
  expect(checkIn()).toBe(addDays(first, 1));
  clock.mockRestore();
});
