import assert from 'node:assert/strict';
import { test } from 'node:test';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { sampleId } from '../platform/sample-id';
import type { HousekeepingBoard } from '../src/ops/core/records/housekeeping';
import type { FnbOrder } from '../src/ops/core/records/orders';
import type { Stay } from '../src/ops/core/records/stay';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

async function as(who: keyof typeof sampleAccounts) {
  const { email } = sampleAccounts[who];
  const { accessToken } = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
  return (method: string, path: string, body?: unknown) =>
    platform.api(method, `${HAVELI}${path}`, body, accessToken);
}

/** Loses every reply to such a request until `clearFaults`: the browser may repeat it by itself. */
const loseReplies = (path: string) => platform.fault({ method: 'POST', path, lose: 'reply', times: 9 });

test('a guest waits for a clean room, is checked in once, dines, pays once and leaves', async () => {
  const page = await openApp('/front-desk', { as: 'staff' });
  await press(page, /^Tanvi Deshpande/);
  await press(page, 'Check in');
  await see(page, 'This room is marked dirty');
  await page.getByLabel('Last name').fill('Deshpande-Rao');
  await page.getByLabel('ID number').fill('5520 9914 3071');

  const housekeeper = await as('housekeeper');
  await housekeeper('PUT', `/rooms/${sampleId('room unit', 104)}/housekeeping-status`, { status: 'clean' });
  // The screen finds out by itself.
  await page.getByText('This room is marked dirty').waitFor({ state: 'hidden', timeout: 20_000 });
  assert.equal(await page.getByLabel('Last name').inputValue(), 'Deshpande-Rao');
  await loseReplies('*/check-in');
  await press(page, 'Check in');
  await see(page, 'Tanvi Deshpande checked in');
  await platform.clearFaults();
  await press(page, 'OK');
  await see(page, 'Checked In');

  // Dinner is signed to the room while the clerk has the stay open.
  const restaurant = await as('foodManager');
  const [outlet] = await restaurant('GET', '/fnb/outlets');
  const orders: FnbOrder[] = await restaurant('GET', `/fnb/orders?scope=active&outletId=${outlet.id}`);
  const dinner = orders.find(({ settlement, status }) => settlement === 'unpaid' && status === 'served');
  assert.ok(dinner);
  await restaurant('POST', `/fnb/orders/${dinner.id}/settle`, {
    method: 'room',
    roomUnitId: sampleId('room unit', 104),
    idempotencyKey: 'signed-at-the-table',
  });
  await press(page, 'Check out');
  await see(page, /^Guest owes ₹/);

  await press(page, 'Take payment');
  const owed = await page.getByLabel('Amount').inputValue();
  await page.getByRole('radio', { name: 'UPI' }).click();
  await page.getByLabel(/^Reference/).fill('534911830077');
  await loseReplies('*/payments');
  await press(page, 'Record payment');
  await press(page, 'Record');
  await see(page, /It may have been done all the same/);
  await platform.clearFaults();
  await press(page, 'Take payment');
  await page.getByLabel('Amount').waitFor({ state: 'hidden' });
  await press(page, 'Take payment');
  assert.equal(await page.getByLabel('Amount').inputValue(), owed);
  await press(page, 'Record payment');
  await see(page, 'Payment recorded');
  await press(page, 'OK');

  await press(page, 'Check out');
  await see(page, 'Guest folios are settled.');
  await press(page, 'Check out');
  await see(page, /room 104\. The room is marked dirty/);
  await press(page, 'Check out');
  await see(page, /checked out$/);
  await press(page, 'OK');
  await see(page, /^Arrivals \(/);

  const desk = await as('staff');
  const { folios = [] }: Stay = await desk('GET', `/front-desk/stays/${sampleId('stay', 61)}`);
  const { lines } = await desk('GET', `/folios/${folios[0]?.id}`);
  const payments = lines.filter(({ kind }: { kind: string }) => kind === 'payment');
  assert.deepEqual(
    payments.map(({ amount }: { amount: number }) => amount),
    [Number(owed)],
  );
  const { rooms }: HousekeepingBoard = await housekeeper('GET', '/housekeeping/board');
  const room = rooms.find(({ number }) => number === '104');
  assert.deepEqual([room?.housekeepingStatus, room?.occupancy], ['dirty', 'vacant']);
});

test('a family arrives room by room: one waits, one changes rooms, one needs the supervisor', async () => {
  const page = await openApp('/front-desk', { as: 'staff' });
  await press(page, /^Booking .*, 3 rooms/);
  await page.getByRole('checkbox', { name: /^Room 2, / }).click();
  await page.getByRole('radio', { name: /^Select room 107, / }).click();
  await press(page, 'Assign selected room');
  await see(page, /Room 3 · 107/);

  // A better room turns up: changed where the stay itself is.
  await page.getByLabel('Open room 3 details').click();
  await press(page, 'Change room');
  await page.getByRole('radio', { name: /^Room 115, / }).click();
  await press(page, 'Assign');
  await see(page, 'Room assigned');
  await press(page, 'OK');
  await press(page, 'Back');
  await see(page, /Room 3 · 115/);

  await press(page, /^Check in 1 selected/);
  await see(page, /^1 room\(s\) will be processed/);
  await press(page, 'Check in');
  await see(page, '1 successful');
  await page.getByRole('checkbox', { name: /^Room 2, / }).click();
  await press(page, /^Check in 1 selected/);
  await press(page, 'Check in');
  await see(page, /^Failed: Room 110 is dirty/);

  const supervisor = await openApp('/front-desk', { as: 'deskSupervisor' });
  await press(supervisor, /^Booking .*, 3 rooms/);
  await supervisor.getByLabel('Supervisor override for dirty room 110').click();
  await press(supervisor, /^Check in 1 selected/);
  await press(supervisor, 'Check in');
  await see(supervisor, 'Successfully checked in');

  const desk = await as('staff');
  const rooms = await Promise.all(
    [66, 6601, 6602].map(async (stay) => {
      const { status, room }: Stay = await desk('GET', `/front-desk/stays/${sampleId('stay', stay)}`);
      return `${room?.number} ${status}`;
    }),
  );
  assert.deepEqual(rooms, ['109 checked_in', '110 checked_in', '115 checked_in']);
});
