import assert from 'node:assert/strict';
import { test } from 'node:test';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { addDays } from '../platform/dates';
import { sampleId } from '../platform/sample-id';
import type { RoomAvailability } from '../src/core/domain/hotels/inventory';
import type { OpsContext } from '../src/ops/core/records/property';
import type { Rack } from '../src/ops/core/records/rack';
import type { AvailableRoom } from '../src/ops/core/records/stay';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const HOTEL = sampleId('hotel', 2);
const HAVELI = `/ops/properties/${HOTEL}`;
const unitId = (number: number) => sampleId('room unit', number);

async function as(who: keyof typeof sampleAccounts) {
  const { email } = sampleAccounts[who];
  const { accessToken } = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
  return (method: string, path: string, body?: unknown) =>
    platform.api(method, `${HAVELI}${path}`, body, accessToken);
}

test('one of two rooms chosen on the rack is sold meanwhile; the guest gets the other and checks in', async () => {
  const page = await openApp('/rack', { as: 'staff' });
  const desk = await as('staff');
  const { businessDate }: OpsContext = await desk('GET', '/context');
  const tomorrow = addDays(businessDate, 1);
  // A later night is out of sight at first, and stays in sight once it is chosen.
  const later = addDays(businessDate, 6);
  await press(page, `Room 107 available ${later}, tap to book`);
  await see(page, 'Room 107 · Courtyard Room');
  const chosen = await page.getByRole('button', { name: `Room 107 chosen ${later}` }).boundingBox();
  assert.ok(chosen && chosen.x + chosen.width <= 390);
  await press(page, 'Clear');

  await press(page, `Room 107 available ${businessDate}, tap to book`);
  await press(page, `Room 107 available ${tomorrow}, tap to book`);
  await press(page, '+ Add room');
  await press(page, `Room 114 available ${tomorrow}, tap to book`);
  await see(page, 'Rooms 107, 114 · Courtyard Room');

  const stay = { hotelId: HOTEL, checkInDate: tomorrow, checkOutDate: addDays(tomorrow, 1) };
  const guest = { source: 'phone', guestFirstName: 'Ruksana', guestPhone: '9820011223' };
  await desk('POST', '/front-desk/reservations', {
    ...stay,
    ...guest,
    roomId: sampleId('room', 20),
    numRooms: 1,
    numAdults: 2,
    numChildren: 0,
    roomUnitIds: [unitId(114)],
    idempotencyKey: 'sold-by-a-colleague',
  });
  await press(page, 'Book');
  await see(page, 'Not available');
  await press(page, 'OK');
  await see(page, 'Room 107 · Courtyard Room');

  await press(page, 'Book');
  await see(page, 'Book from the rack');
  await page.getByLabel('First name *').fill('Bhavna');
  await page.getByLabel('Phone *').fill('98200 44556');
  await press(page, /^Record booking · /);
  await press(page, 'Room 107: check in now');
  await press(page, 'Check in');
  await page.getByLabel('ID number').fill('4410 2231 9087');
  await press(page, 'Check in');
  await see(page, /checked in$/);
  await press(page, 'OK');
  await press(page, 'Back');
  await press(page, 'Back to the room rack');
  await see(page, /^Tap a green night to book that room/);
  await page.getByRole('button', { name: `Bhavna ${businessDate} → ${addDays(tomorrow, 1)}` }).waitFor();
});

test('a room is cleaned, breaks, leaves every list, and comes back', async () => {
  const floor = await openApp('/housekeeping', { as: 'housekeeper' });
  // The browser may repeat a request by itself.
  const path = `${HAVELI}/rooms/${unitId(110)}/housekeeping-status`;
  await platform.fault({ method: 'PUT', path, lose: 'request', times: 9 });
  await press(floor, 'Mark clean, room 110');
  await press(floor, 'Mark clean, room 203');
  await see(floor, /Saved · Room 203: Clean/);
  await see(floor, /^Room 110: /);
  await platform.clearFaults();
  await press(floor, 'Mark clean, room 110');
  await see(floor, /Saved · Room 110: Clean/);
  await floor.getByText(/^Room 110: /).waitFor({ state: 'hidden' });

  const desk = await as('staff');
  const { businessDate }: OpsContext = await desk('GET', '/context');
  const nextDay = addDays(businessDate, 1);
  /** What a guest can still book for tomorrow, what the desk can assign, and what the rack says. */
  async function room115() {
    const query = `hotelId=${HOTEL}&checkIn=${nextDay}&checkOut=${addDays(nextDay, 1)}`;
    const offers: RoomAvailability[] = await platform.api('GET', `/inventory/availability?${query}`);
    const free: AvailableRoom[] = await desk(
      'GET',
      `/front-desk/stays/${sampleId('stay', 62)}/available-rooms`,
    );
    const { units }: Rack = await desk('GET', `/rooms/rack?from=${nextDay}&to=${addDays(nextDay, 1)}`);
    const nights = units.find(({ id }) => id === unitId(115))?.nights;
    return {
      forGuests: Number(offers.find(({ roomId }) => roomId === sampleId('room', 20))?.availableRooms),
      forTheDesk: free.some(({ id }) => id === unitId(115)),
      onTheRack: nights?.length === 0,
    };
  }
  const before = await room115();
  assert.deepEqual([before.forTheDesk, before.onTheRack], [true, true]);

  const office = await openApp('/', { as: 'manager' });
  await press(office, 'Open Rathore Haveli');
  await press(office, /^Rooms setup/);
  await press(office, 'Take room 115 out of order');
  await office.getByLabel('Until (exclusive)').fill(addDays(nextDay, 1));
  await office.getByLabel('Reason', { exact: true }).fill('Broken window');
  await press(office, 'Take out of order');
  await see(office, 'Room 115 is out of order');
  await press(office, 'OK');
  assert.deepEqual(await room115(), {
    forGuests: before.forGuests - 1,
    forTheDesk: false,
    onTheRack: false,
  });

  await press(office, 'Release room 115');
  await press(office, 'Release');
  await office.getByText(/: Broken window$/).waitFor({ state: 'hidden' });
  assert.deepEqual(await room115(), before);
});
