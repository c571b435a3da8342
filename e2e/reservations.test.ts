import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { sampleId } from '../platform/sample-id';
import type { Booking } from '../src/core/domain/bookings/booking';
import type { RoomAvailability } from '../src/core/domain/hotels/inventory';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const HAVELI = sampleId('hotel', 2);

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();
const choose = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).last().click();

async function as(who: keyof typeof sampleAccounts) {
  const { email } = sampleAccounts[who];
  const { accessToken } = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
  return (method: string, path: string, body?: unknown) => platform.api(method, path, body, accessToken);
}

async function freeRooms(checkIn: string, checkOut: string, roomType: string): Promise<RoomAvailability> {
  const rooms: RoomAvailability[] = await platform.api(
    'GET',
    `/inventory/availability?hotelId=${HAVELI}&checkIn=${checkIn}&checkOut=${checkOut}`,
  );
  const room = rooms.find((one) => one.roomType === roomType);
  assert.ok(room);
  return room;
}

test('a walk-in group whose reply is lost is recorded once, with its agreed price and its rooms', async () => {
  const page = await openApp('/bookings/create', { as: 'hotelier' });
  await page.getByLabel('First name *').fill('Zubin');
  await page.getByLabel('Phone *').fill('+91 98200 11223');
  await choose(page, 'Tomorrow');
  const checkIn = await page.getByLabel('Check-in date').inputValue();
  const checkOut = await page.getByLabel('Check-out').inputValue();
  const before = await freeRooms(checkIn, checkOut, 'Courtyard Room');

  await choose(page, 'Agreed room price');
  await page.getByLabel('Room / night').fill('3150');
  await page.getByRole('switch', { name: 'Agreed prices include GST' }).click();
  await press(page, '+ Add another room category');
  await choose(page, 'Royal Chamber');
  await page.getByLabel('Amount collected', { exact: true }).first().fill('5000');
  await page.getByText(/^Agreed: ₹3,150.00\/room per night incl. GST/).waitFor();

  // The browser may repeat a request by itself.
  await platform.fault({ method: 'POST', path: '/bookings/offline', lose: 'reply', times: 9 });
  await press(page, /^Record booking/);
  await page.getByText(/It may have been done all the same/).waitFor();
  await platform.clearFaults();
  await press(page, /^Record booking/);
  await page.getByText(/^2 linked bookings recorded/).waitFor();

  const hotelier = await as('hotelier');
  const { data }: { data: Booking[] } = await hotelier('GET', '/bookings?search=zubin');
  assert.equal(data.length, 2);
  assert.equal(data.find(({ roomType }) => roomType === 'Courtyard Room')?.totalAmount, 3150);
  assert.equal(
    data.reduce((sum, { amountPaid }) => sum + Number(amountPaid), 0),
    5000,
  );
  const after = await freeRooms(checkIn, checkOut, 'Courtyard Room');
  assert.equal(after.availableRooms, Number(before.availableRooms) - 1);

  await press(page, /Royal Chamber/);
  await page.getByText('Zubin').first().waitFor();
});

test('the last rooms go to a guest online while the phone booking is typed, which then takes others', async () => {
  const page = await openApp('/bookings/create', { as: 'hotelier' });
  await choose(page, 'Phone');
  await choose(page, 'Tomorrow');
  await choose(page, 'Family Suite');
  await page.getByLabel('First name *').fill('Yamini');
  await page.getByLabel('Phone *').fill('9820033445');
  const checkInDate = await page.getByLabel('Check-in date').inputValue();
  const checkOutDate = await page.getByLabel('Check-out').inputValue();
  await page.getByRole('button', { name: /^Record booking · / }).waitFor();

  const { roomId, availableRooms } = await freeRooms(checkInDate, checkOutDate, 'Family Suite');
  const guest = await as('guest');
  await guest('POST', '/bookings', {
    hotelId: HAVELI,
    roomId,
    checkInDate,
    checkOutDate,
    numRooms: availableRooms,
    numAdults: availableRooms,
    guestFirstName: 'Ananya',
    guestLastName: 'Iyer',
    guestEmail: sampleAccounts.guest.email,
    guestPhone: '9820055667',
    paymentOption: 'pay_at_hotel',
  });

  await press(page, /^Record booking/);
  await page.getByText('Family Suite is sold out for these dates.').first().waitFor();
  assert.equal(await page.getByLabel('First name *').inputValue(), 'Yamini');
  await choose(page, 'Royal Chamber');
  await press(page, /^Record booking · /);
  await page.getByText(/^Booking .* recorded$/).waitFor();
  await press(page, 'View booking');
  await page.getByText('Yamini').first().waitFor();
});
