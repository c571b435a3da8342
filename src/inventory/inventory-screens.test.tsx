import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/api/query-client';
import type { CalendarDay } from '@/core/domain/hotels/hotel';
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import { addDaysToDateString } from '@/core/format/dates';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { alert, answer, press, ready, type } from '@/core/testing/user';
import { sampleAccounts } from '../../platform/accounts/sample-accounts';
import { hotelRecords } from '../../platform/hotels/hotels';
import type { Platform } from '../../platform/platform';
import { sampleId } from '../../platform/sample-id';

const HAVELI = sampleId('hotel', 2);
const COURTYARD_ROOM = sampleId('room', 20);
/** Priced in dollars. */
const FORT_HOUSE = sampleId('hotel', 14);
const RAMPART_ROOM = sampleId('room', 140);

const tomorrow = addDaysToDateString(null, 1);
const nextDay = addDaysToDateString(null, 2);

const present = (label: string) => waitFor(() => screen.getByLabelText(label));
const value = (label: string): unknown => screen.getByLabelText(label).props.value;

async function night(
  platform: Platform,
  hotelId: string,
  roomId: string,
  date: string,
): Promise<CalendarDay> {
  const query = `hotelId=${hotelId}&roomId=${roomId}&startDate=${date}&endDate=${date}`;
  return (await platform.act('admin', `GET /inventory/hotel-calendar?${query}`)).data.rooms[0].dailyMatrix[0];
}

/** Gives the haveli a second room category. */
async function addTower(platform: Platform): Promise<string> {
  const { data } = await platform.act('hotelier', 'POST /rooms', {
    hotelId: HAVELI,
    roomType: 'Tower Suite',
    roomCode: 'TWR',
    maxOccupancy: 2,
    maxAdults: 2,
    totalRooms: 1,
    basePrice: 9000,
    currency: 'INR',
  });
  return data.id;
}

test('a price means the currency that it was typed in, and what is typed during a save stays', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  await seen('Category Availability');
  await press('Calendar', 'tab');
  const price = `Price on ${tomorrow}`;
  await present(price);
  await press('🇺🇸 USD ($)');
  await type(price, '50');
  await press('🇮🇳 INR (₹)');
  expect(value(price)).toBe('4175.00');

  platform.fault({ method: 'PUT', delay: 200 });
  await press(`Save ${tomorrow}`);
  await type(price, '5000');
  expect(await answer('Saved')).toBe(`${tomorrow} inventory updated.`);
  expect(await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).toMatchObject({ price: 4175 });
  await ready(`Save ${tomorrow}`);
  expect(value(price)).toBe('5000');
  // One's own change is no colleague's.
  await press(`Save ${tomorrow}`);
  await answer('Saved');
  expect(await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).toMatchObject({ price: 5000 });

  // What was typed for one hotel is not kept for the next.
  await type(price, '1');
  await press('Dune & Lantern Camp');
  await present(price);
  await press('Rathore Haveli');
  await waitFor(() => expect(value(price)).toBe('5000.00'));
});

test.each([
  [
    'hotelier',
    { price: `Price on ${tomorrow}`, rooms: `Total rooms on ${tomorrow}`, save: `Save ${tomorrow}` },
  ],
  [
    'admin',
    {
      price: `Price of Courtyard Room on ${tomorrow}`,
      rooms: `Rooms of Courtyard Room on ${tomorrow}`,
      save: `Save Courtyard Room ${tomorrow}`,
    },
  ],
] as const)('the %s saves no night that a colleague has changed since it was typed in', async (as, names) => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as });
  await press(/^Calendar/, 'tab');
  await type(names.price, '6,100');
  await type(names.rooms, '9');
  const nights = { hotelId: HAVELI, roomId: COURTYARD_ROOM, startDate: tomorrow, endDate: nextDay };
  const change = { totalRooms: 11, maintenanceRooms: 2, priceOverride: 19000 };
  await platform.act('hotelier', 'PUT /inventory/bulk-update', { ...nights, ...change });
  // What the calendar reads by itself changes nothing about what was typed over.
  await act(() => queryClient.invalidateQueries());
  thinkAWhile();
  await press(names.save);
  expect(await answer('Save Failed')).toContain(
    `${tomorrow} has been changed meanwhile. It now has: price ₹19,000.00, 11 rooms.`,
  );
  expect(await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).toMatchObject({
    price: 19000,
    totalRooms: 11,
  });

  await press(names.save);
  await answer('Saved');
  expect(await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).toMatchObject({
    price: 6100,
    totalRooms: 9,
    maintenanceRooms: 2,
  });
});

test('what follows from a price that the user has just saved is not told as a colleague’s change', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  await press('Calendar', 'tab');
  const price = `Price on ${tomorrow}`;
  await type(price, '5000');
  platform.fault({ method: 'PUT', delay: 200 });
  await press(`Save ${tomorrow}`);
  await type(price, '5500');
  platform.fault({ path: '/inventory/hotel-calendar', delay: 300, times: 2 });
  await answer('Saved');

  await type(`Bed & Breakfast price on ${tomorrow}`, '6600');
  await ready(`Save ${tomorrow}`);
  thinkAWhile();
  await press(`Save ${tomorrow}`);
  await answer('Saved');
  expect(await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).toMatchObject({ price: 5500 });
});

test('the next night, typed while the calendar is read again after a save, goes over no colleague’s price', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  await press('Calendar', 'tab');
  await type(`Price on ${tomorrow}`, '5000');
  await platform.act('hotelier', 'PUT /inventory/bulk-update', {
    hotelId: HAVELI,
    roomId: COURTYARD_ROOM,
    startDate: nextDay,
    endDate: addDaysToDateString(nextDay, 2),
    priceOverride: 19000,
  });
  platform.fault({ path: '/inventory/hotel-calendar', delay: 1500, times: 2 });
  await press(`Save ${tomorrow}`);
  await answer('Saved');
  await type(`Price on ${nextDay}`, '6000');
  await waitFor(() => expect(value(`Price on ${addDaysToDateString(nextDay, 1)}`)).toBe('19000.00'));
  thinkAWhile();
  await press(`Save ${nextDay}`);
  expect(await answer('Save Failed')).toContain(`${nextDay} has been changed meanwhile`);
});

test('the calendar opens again at once, but not with the prices from before a bulk edit', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  const price = `Price on ${tomorrow}`;
  await press('Calendar', 'tab');
  await type(price, '5000');
  await press('Bulk Edit', 'tab');
  platform.fault({ path: '/inventory/hotel-calendar', delay: 3000 });
  await press('Calendar', 'tab');
  expect(value(price)).toBe('5000');
  // Nor does it leave the screen after a save, though it has still to be read.
  platform.fault({ path: '/inventory/hotel-calendar', delay: 500, times: 2 });
  await press(`Save ${tomorrow}`);
  await answer('Saved');
  expect(Number(value(price))).toBe(5000);
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));

  await press('Bulk Edit', 'tab');
  await type('Price Override (INR)', '6000');
  await press('Apply Bulk Inventory Update');
  await answer('Bulk Update Complete');
  platform.fault({ path: '/inventory/hotel-calendar', delay: 500 });
  await press('Calendar', 'tab');
  expect(screen.queryByLabelText(price)).toBeNull();
  await present(price);
});

test('hotels that can’t be read are not said to have no rooms', async () => {
  const platform = startPlatform();
  platform.fault({ path: '/hotels/my-hotels', status: 403, message: 'Not now.' });
  await renderApp('/inventory', { as: 'hotelier', platform });
  await seen('Could not load the properties');
  expect(screen.queryByText(/^No available rooms found/)).toBeNull();
  await press('Retry');
  await seen('Courtyard Room');
});

test('a night whose own price was taken back is saved, also when the reply is lost', async () => {
  const platform = startPlatform();
  const nights = { hotelId: HAVELI, roomId: COURTYARD_ROOM, startDate: tomorrow, endDate: nextDay };
  const plain = (await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).price;
  await platform.act('hotelier', 'PUT /inventory/bulk-update', { ...nights, priceOverride: 7777 });
  await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier', platform });
  await seen('Category Availability');
  await press('Calendar', 'tab');
  const price = `Price on ${tomorrow}`;
  await present(price);
  expect(value(price)).toBe('7777.00');
  await type(price, '');
  platform.fault({ method: 'PUT', lose: 'reply' });
  await press(`Save ${tomorrow}`);
  await answer('Saved');
  await waitFor(() => expect(value(price)).toBe(plain.toFixed(2)));
});

test.each([
  ['hotelier', 'Bulk Edit', 'Price Override (USD)', 'Price Override (INR)', 'Total Room Count'],
  [
    'admin',
    'Bulk Rates',
    'Price Override (room currency / night)',
    'Price Override (room currency / night)',
    'Physical Capacity Override',
  ],
] as const)(
  'a price typed in dollars by the %s is not applied in rupees',
  async (as, tab, dollars, rupees, rooms) => {
    await renderApp(`/inventory?hotelId=${FORT_HOUSE}`, { as });
    await press(tab, 'tab');
    await type(dollars, '5000');
    await type(rooms, '7');
    await press('Rathore Haveli');
    await seen('Courtyard Room');
    await waitFor(() => expect(value(rupees)).toBe(''));
    expect(value(rooms)).toBe('7');
  },
);

test.each([
  [
    'hotelier',
    'Bulk Edit',
    'Stop Sell (Close Category)',
    'Apply Bulk Inventory Update',
    'Bulk Update Complete',
  ],
  ['admin', 'Bulk Rates', 'Close Inventory for Date Range', 'Apply Bulk Updates', 'Success'],
] as const)(
  'the button of the %s tells that dates still close after an update that closed others',
  async (as, tab, closes, apply, done) => {
    await renderApp(`/inventory?hotelId=${HAVELI}`, { as });
    await press(tab, 'tab');
    await present(closes);
    expect(screen.queryByText('Closes these dates for sale')).toBeNull();
    fireEvent(screen.getByLabelText(closes), 'valueChange', true);
    await press(apply);
    await answer(done);
    await seen('Closes these dates for sale');
  },
);

test('prices typed in bulk are not applied in a currency that a colleague has just given the rooms', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  await seen('Category Availability');
  await press('Bulk Edit', 'tab');
  await present('Price Override (INR)');
  await press('Apply Bulk Inventory Update');
  await answer('Nothing to Change');
  await type('Price Override (INR)', '5000');
  await type('Total Room Count', '7');
  await platform.act('hotelier', `PUT /rooms/${COURTYARD_ROOM}`, { currency: 'USD' });
  thinkAWhile();
  await press('Apply Bulk Inventory Update');
  await seen('Nothing was changed: Courtyard Room is now priced in USD. Enter its prices again.');
  expect(value('Price Override (USD)')).toBe('');
  await press('Apply Bulk Inventory Update');
  await answer('Bulk Update Complete');
  expect(await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).toMatchObject({
    totalRooms: 7,
    priceOverridden: false,
  });
});

test('a price typed for rooms that are gone is not applied to others', async () => {
  const platform = startPlatform();
  const towerId = await addTower(platform);
  await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier', platform });
  await seen('Category Availability');
  await press('Bulk Edit', 'tab');
  await seen('Tower Suite');
  await press('Tower Suite');
  await type('Price Override (INR)', '12000');
  expect(await platform.act('hotelier', `DELETE /rooms/${towerId}`)).toMatchObject({ status: 200 });
  await act(() => queryClient.invalidateQueries());
  await waitFor(() => expect(screen.queryByText('Tower Suite')).not.toBeOnTheScreen());
  await press('Apply Bulk Inventory Update');
  expect(await answer('Error')).toBe('Please select a hotel and room category.');
});

test.each([
  ['hotelier', 'Policies', '+ Add Rule', 'Room category', 'Create rule', 'Saved'],
  ['admin', 'Policy Rules', '+ Add Policy Rule', 'ROOM', 'Save Rule', 'Success'],
] as const)(
  'a new rule of the %s is for the room shown as chosen, whatever a colleague adds meanwhile',
  async (as, tab, add, scope, save, done) => {
    const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as });
    await seen('Rathore Haveli');
    await press(tab, 'tab');
    await press(add);
    await press(scope);
    await waitFor(() => screen.getAllByText('Courtyard Room'));
    const { rooms } = hotelRecords(platform.world);
    const courtyard = rooms.find(({ id }) => id === COURTYARD_ROOM);
    if (courtyard) rooms.unshift({ ...courtyard, id: sampleId('room', 999), roomType: 'Attic' });
    await act(() => queryClient.invalidateQueries());
    await waitFor(() => screen.getAllByText('Attic'));
    await press(save);
    await answer(done);
    const rules = await platform.act('hotelier', `GET /inventory/policy-rules?hotelId=${HAVELI}`);
    expect(rules.data.at(-1)).toMatchObject({ roomId: COURTYARD_ROOM });
  },
);

test('a new rule whose reply and re-reading are lost is there once', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  await press('Policies', 'tab');
  await ready('+ Add Rule');
  const count = async () =>
    (await platform.act('hotelier', `GET /inventory/policy-rules?hotelId=${HAVELI}`)).data.length;
  const before = await count();
  await press('+ Add Rule');
  await type('Min nights', '2');
  platform.fault({ method: 'POST', path: '/inventory/policy-rules', lose: 'reply' });
  platform.fault({ path: '/inventory/policy-rules', status: 403, message: 'Not now.' });
  await press('Create rule');
  await seen(/may have been done/);
  await press('Retry');
  await answer('Saved');
  expect(await count()).toBe(before + 1);
});

test('a night is closed once, whatever became of the reply', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  await seen('Category Availability');
  await press('Calendar', 'tab');
  await present(`Price on ${tomorrow}`);
  platform.fault({ method: 'PUT', lose: 'reply' });
  await press(`${tomorrow} is open. Close it`);
  expect(await answer('Saved')).toBe(`${tomorrow} is now closed.`);
  await press(`${tomorrow} is closed. Open it`);
  await answer('Saved');
  expect(await night(platform, HAVELI, COURTYARD_ROOM, tomorrow)).toMatchObject({ isClosed: false });
});

test('neither a failed question nor half a date is answered with "sold out"', async () => {
  const platform = startPlatform();
  platform.fault({ path: '/inventory/availability', status: 403, message: 'Not now.' });
  await renderApp('/inventory', { as: 'smallHotelier', platform });
  await seen('Could not check the availability');
  expect(screen.queryByText(/No available rooms/)).toBeNull();
  await press('Retry');
  await seen('Balcony Room');
  await type('Check-In Date', '2026-1');
  await seen('Enter the dates as YYYY-MM-DD.');
});

test('an edited rule loses what was emptied, and a tested policy answers its own question only', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${FORT_HOUSE}`, { as: 'hotelier' });
  await press('Policies', 'tab');
  await seen('Configured Date Rules (4)');
  const rules = async (): Promise<PolicyRule[]> =>
    (await platform.act('hotelier', `GET /inventory/policy-rules?hotelId=${FORT_HOUSE}`)).data;
  const [festival] = await rules();
  await press(`Edit ${festival?.startDate} → ${festival?.endDate}`);
  await type('Min nights', '');
  const change = { maxStayNights: 9 };
  await platform.act('hotelier', `PUT /inventory/policy-rules/${festival?.id}`, change);
  await press('Save changes');
  expect(await answer('Saved')).toBe('Date policy rule updated.');
  expect((await rules())[0]).toMatchObject({
    ...change,
    minStayNights: null,
    cancellationPolicy: 'non_refundable',
  });

  await press('🔍 Resolve Effective Policy');
  await answer('Incomplete Fields');
  await press('Rampart Room');
  await press('🔍 Resolve Effective Policy');
  await seen('Effective Policy Result');
  await press('Ocean Suite');
  expect(screen.queryByText('Effective Policy Result')).toBeNull();
});

test('the bulk edit of a hotelier without a hotel says what is missing', async () => {
  await renderApp('/inventory', { as: 'newHotelier' });
  await press('Bulk Edit', 'tab');
  await press('Apply Bulk Inventory Update');
  expect(await answer('Error')).toBe('Please select a hotel and room category.');
});

test('staff who may only look see the calendar and change nothing', async () => {
  const platform = startPlatform();
  const { data: staff } = await platform.act('manager', `GET /ops/properties/${HAVELI}/staff`);
  const kavita = staff.find(({ userId }: { userId: string }) => userId === sampleAccounts.staff.id);
  await platform.act('manager', `PATCH /ops/properties/${HAVELI}/staff/${kavita.memberId}`, {
    revokes: ['inventory.manage'],
  });
  await renderApp('/inventory', { as: 'staff', platform });
  await seen('View only');
  expect(screen.queryByRole('tab', { name: 'Bulk Edit' })).toBeNull();
  await press('Calendar', 'tab');
  await present(`Price on ${nextDay}`);
  expect(screen.getByLabelText(`Price on ${nextDay}`)).toHaveProp('editable', false);
  expect(screen.queryByText('SAVE')).toBeNull();
  expect(screen.getByRole('button', { name: `${nextDay} is open. Close it` })).toBeDisabled();
  await press('Policies', 'tab');
  await seen('Date Policy Rules');
  expect(screen.queryByText('+ Add Rule')).toBeNull();
});

test('the administrator prices a room in its own currency, and widens a rule to the whole hotel', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${FORT_HOUSE}`, { as: 'admin' });
  const price = `Price of Rampart Room on ${tomorrow}`;
  await type(price, '8350');
  await press('Rampart Room');
  await waitFor(() => expect(value(price)).toBe('100.00'));
  await press(`Save Rampart Room ${tomorrow}`);
  await answer('Saved');
  expect(await night(platform, FORT_HOUSE, RAMPART_ROOM, tomorrow)).toMatchObject({ price: 100 });

  await press('Policy Rules', 'tab');
  await seen('Date Policy Rules (4)');
  const card = screen.getAllByText(/^ROOM RULE/)[0];
  const dates = String(card?.props.children).split('· ')[1];
  await press(`Edit ${dates}`);
  await seen('Rule Scope');
  await press('HOTEL');
  const rules = async (): Promise<PolicyRule[]> =>
    (await platform.act('admin', `GET /inventory/policy-rules?hotelId=${FORT_HOUSE}`)).data;
  const edited = (await rules()).find(({ startDate, endDate }) => dates === `${startDate} → ${endDate}`);
  await platform.act('admin', `PUT /inventory/policy-rules/${edited?.id}`, { minStayNights: 4 });
  await press('Save Rule');
  await answer('Success');
  await waitFor(() => expect(screen.queryByText(/^ROOM RULE/)).not.toBeOnTheScreen());
  expect((await rules()).find(({ id }) => id === edited?.id)).toMatchObject({
    roomId: null,
    minStayNights: 4,
  });
});

test('a rule that is still there is not told as deleted because another hotel is looked at', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${FORT_HOUSE}`, { as: 'hotelier' });
  await press('Policies', 'tab');
  await seen('Configured Date Rules (4)');
  const lost = lateAnswer(platform, { method: 'DELETE', lose: 'request' });
  fireEvent.press(screen.getAllByRole('button', { name: /^Delete / })[0] ?? screen.root);
  await answer('Delete Rule', 'Delete');
  await press('Rathore Haveli');
  await waitFor(() => expect(screen.queryByText('Configured Date Rules (4)')).not.toBeOnTheScreen());
  await lost.comes();
  expect(alert).toHaveBeenCalledTimes(1);
});

test('what failed for one hotel is not offered again for the next', async () => {
  const { platform } = await renderApp(`/inventory?hotelId=${HAVELI}`, { as: 'hotelier' });
  await press('Bulk Edit', 'tab');
  await type('Price Override (INR)', '5000');
  const lost = lateAnswer(platform, { method: 'PUT', lose: 'request' });
  await press('Apply Bulk Inventory Update');
  await press('Dune & Lantern Camp');
  await lost.comes();
  expect(screen.queryByText(/^Network error/)).toBeNull();
  await press('Rathore Haveli');
  await seen(/^Network error/);
});
