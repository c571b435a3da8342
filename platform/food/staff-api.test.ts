import { addDays } from '../dates';
import { foliosOf } from '../desk/folios/folios';
import { businessDate } from '../hotels/business-day';
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';
import { foodRecords } from './food';

const haveli = sampleId('hotel', 2);
const courtyard = sampleId('outlet', 1);
const NOW = new Date('2026-03-02T09:00:00Z');

let platform: Platform;
let now: Date;

beforeEach(() => {
  now = NOW;
  platform = createPlatform({ now: () => now });
});

/** What somebody of the hotel's staff gets back; a refusal is its status and its words. */
async function ask(who: string, line: string, body?: object) {
  const [method, path] = line.split(' ');
  const answer = await platform.act(who, `${method} /ops/properties/${haveli}${path}`, body);
  return answer.status < 300 ? answer.data : `${answer.status} ${answer.message}`;
}

async function dishes(...names: string[]) {
  const menu = await ask('waiter', `GET /fnb/outlets/${courtyard}/menu`);
  const all = [...menu.categories.flatMap(({ items }: { items: object[] }) => items), ...menu.uncategorized];
  return names.map((name) => ({
    menuItemId: all.find((dish) => dish.name === name).id,
    quantity: 1,
    modifierOptionIds: [],
  }));
}

const tableOrder = async (key: string, ...names: string[]) => ({
  outletId: courtyard,
  channel: 'dine_in',
  tableNumber: '17',
  items: await dishes(...names),
  fire: true,
  idempotencyKey: key,
});

const openTickets = async () => (await ask('cook', `GET /fnb/kds?outletId=${courtyard}`)).tickets;

test('an order goes once from the waiter through both stations to the till and the report', async () => {
  const body = await tableOrder('pos-1', 'Dal Makhani', 'Sweet Lassi');
  const { order } = await ask('waiter', 'POST /fnb/orders', body);
  expect((await ask('waiter', 'POST /fnb/orders', body)).order.id).toBe(order.id);

  const own = (await openTickets()).filter(
    ({ orderLabel }: { orderLabel: string }) => orderLabel === 'Table 17',
  );
  expect(own).toHaveLength(2);
  for (const { id } of own) {
    expect(await ask('cook', `POST /fnb/kds/tickets/${id}/start`)).toBeNull();
    expect(await ask('cook', `POST /fnb/kds/tickets/${id}/start`)).toBe('409 This ticket is now preparing.');
    await ask('cook', `POST /fnb/kds/tickets/${id}/ready`);
  }
  await ask('waiter', `POST /fnb/orders/${order.id}/serve`);
  expect((await openTickets()).some(({ id }: { id: string }) => id === own[0].id)).toBe(false);

  const till = () => ask('waiter', `GET /fnb/outlets/${courtyard}/shifts/current`);
  const before = await till();
  const settle = { method: 'cash', idempotencyKey: 'settle-1' };
  const paid = await ask('waiter', `POST /fnb/orders/${order.id}/settle`, settle);
  expect(paid).toMatchObject({ alreadySettled: false, order: { settlement: 'paid', status: 'served' } });
  // The reply was lost, or a colleague is late: no second payment.
  expect(await ask('waiter', `POST /fnb/orders/${order.id}/settle`, settle)).toEqual(paid);
  const late = { method: 'card', reference: 'SLIP 1', idempotencyKey: 'settle-2' };
  expect(await ask('foodManager', `POST /fnb/orders/${order.id}/settle`, late)).toMatchObject({
    alreadySettled: true,
    order: { paymentMethod: 'cash' },
  });
  expect((await till()).cashTaken).toBeCloseTo(before.cashTaken + paid.order.total);
  expect(await ask('waiter', `POST /fnb/orders/${order.id}/items`, { items: body.items, fire: true })).toBe(
    `409 Order ${order.orderNumber} is settled already.`,
  );

  const report = await ask('accountant', 'GET /fnb/reports/day');
  expect(report.totals.tenders.cash).toBeCloseTo(
    (await till()).cashTaken + report.checks.cashOutsideShifts[0].total,
  );
});

test('what is added and sent leaves the courses that are held', async () => {
  const body = await tableOrder('pos-2', 'Dal Makhani');
  const { order } = await ask('waiter', 'POST /fnb/orders', { ...body, fire: false });
  const more = { items: await dishes('Sweet Lassi'), fire: true };
  const { items } = await ask('waiter', `POST /fnb/orders/${order.id}/items`, more);
  expect(items.map(({ status }: { status: string }) => status)).toEqual(['pending', 'fired']);
});

test('what can’t go to the kitchen yet isn’t added either', async () => {
  const order = foodRecords(platform.world).orders.find(
    ({ payFirst, settled, cancelled }) => payFirst && !settled && !cancelled,
  );
  const more = { items: await dishes('Sweet Lassi'), fire: true };
  const before = order?.lines.length;
  expect(await ask('waiter', `POST /fnb/orders/${order?.id}/items`, more)).toBe(
    '409 The guest pays this order first.',
  );
  expect(order?.lines).toHaveLength(Number(before));
});

test('one till is open for each outlet, and its variance comes from what was sold', async () => {
  const { id, expectedCash } = await ask('waiter', `GET /fnb/outlets/${courtyard}/shifts/current`);
  const open = () => ask('waiter', `POST /fnb/outlets/${courtyard}/shifts`, { openingFloat: 1500 });
  expect(await open()).toBe('409 This till is open already.');
  const count = { countedCash: expectedCash - 20 };
  expect(await ask('waiter', `POST /fnb/shifts/${id}/close`, count)).toMatchObject({
    status: 'closed',
    variance: -20,
  });
  expect(await ask('waiter', `POST /fnb/shifts/${id}/close`, count)).toContain('409');
  expect(await ask('waiter', `GET /fnb/outlets/${courtyard}/shifts/current`)).toBeNull();
  expect(await open()).toMatchObject({ status: 'open', cashTaken: 0, expectedCash: 1500 });

  const yesterday = addDays(businessDate(platform.world, haveli), -2);
  expect(await ask('accountant', `GET /fnb/shifts?date=${yesterday}`)).toMatchObject([{ variance: -20 }]);
});

test('a room’s charge stands on its bill, and a report tells when it no longer does', async () => {
  const [room] = await ask('waiter', 'GET /fnb/rooms-in-house');
  const { order } = await ask('waiter', 'POST /fnb/orders', await tableOrder('pos-2', 'Dal Makhani'));
  const settle = (roomUnitId: string) =>
    ask('waiter', `POST /fnb/orders/${order.id}/settle`, {
      method: 'room',
      roomUnitId,
      idempotencyKey: roomUnitId,
    });
  expect(await settle(sampleId('room unit', 107))).toContain('409 Nobody is staying in that room');
  expect(await settle(room.roomUnitId)).toMatchObject({ order: { settlement: 'room_posted' } });

  const { checks } = await ask('accountant', 'GET /fnb/reports/day');
  expect(checks.folioMismatches).toEqual([]);
  const lines = foliosOf(platform.world, foodRecords(platform.world).orders.at(-1)?.stayId ?? '')[0]?.lines;
  expect(lines?.at(-1)).toMatchObject({ category: 'food', amount: order.total, taxPercent: 5 });
});

test('only what nobody has paid stands as unsettled in the night audit, and on the stay that leaves', async () => {
  const { order } = await ask('waiter', 'POST /fnb/orders', {
    ...(await tableOrder('pos-4', 'Dal Makhani')),
    channel: 'room_service',
    roomUnitId: sampleId('room unit', 102),
  });
  const unsettled = async () =>
    (await ask('hotelier', 'GET /night-audit')).fnb.unsettledOrders.map(({ id }: { id: string }) => id);
  const { id, stayId } = foodRecords(platform.world).orders.at(-1) ?? {};
  const alerts = async () => (await ask('staff', `GET /front-desk/stays/${stayId}`)).alerts;
  expect(id).toBe(order.id);
  expect(await unsettled()).toContain(order.id);
  expect(await alerts()).toEqual([`Food order ${order.orderNumber} not paid yet: ₹${order.total}`]);

  const cash = { method: 'cash', idempotencyKey: 'settle-4' };
  expect(await ask('waiter', `POST /fnb/orders/${order.id}/settle`, cash)).toMatchObject({
    order: { status: 'in_kitchen' },
  });
  expect(await unsettled()).not.toContain(order.id);
  expect(await alerts()).toEqual([]);
});

test('a guest’s payment is booked once, and never when it doesn’t fit', async () => {
  const claims: { id: string; amount: number; order: { total: number; status: string } }[] = await ask(
    'waiter',
    'GET /fnb/upi-payments?status=pending',
  );
  const fits = ({ amount, order }: (typeof claims)[0]) =>
    order.status !== 'cancelled' && amount === order.total;
  const good = claims.find(fits);
  const [differing, cancelled] = [true, false].map((isOpen) =>
    claims.find((claim) => !fits(claim) && (claim.order.status !== 'cancelled') === isOpen),
  );
  const approve = (claim?: { id: string }) => ask('waiter', `POST /fnb/upi-payments/${claim?.id}/approve`);
  expect(await approve(differing)).toContain('409 The guest paid another amount');
  expect(await approve(cancelled)).toMatch(/409 Order \d+ was cancelled/);
  const upi = async () => (await ask('accountant', 'GET /fnb/reports/day')).totals.tenders.upi;
  const before = await upi();
  expect(await approve(good)).toMatchObject({ status: 'approved', order: { settlement: 'paid' } });
  expect(await approve(good)).toMatchObject({ status: 'approved' });
  expect(await upi()).toBeCloseTo(before + (good?.amount ?? NaN));
});

test('a guest’s order is given out, declined, given to somebody else, and carried step by step', async () => {
  const feed = () => ask('foodManager', 'GET /fnb/new-orders');
  const { toAssign } = await feed();
  expect(toAssign).toHaveLength(2);
  const [{ id: orderId }] = toAssign;
  const staff = await ask('foodManager', 'GET /fnb/tasks/assignable-staff');
  const named = (name: string) => staff.find((one: { name: string }) => one.name.startsWith(name));
  const give = (name: string, requestKey: string) =>
    ask('foodManager', `POST /fnb/orders/${orderId}/assign`, { staffUserId: named(name).userId, requestKey });
  const newTask = async (who: string) =>
    (await ask(who, 'GET /me/fnb-tasks')).tasks.findLast(
      ({ status }: { status: string }) => status === 'assigned',
    );

  await give('Anjali', 'a');
  const { id: declined } = await newTask('secondWaiter');
  now = new Date(NOW.getTime() + 180_000);
  const board = await ask('foodManager', 'GET /fnb/guest-orders/board');
  const shown = board.orders.find(({ id }: { id: string }) => id === orderId);
  expect(shown.assignment).toMatchObject({ staffName: 'Anjali Solanki', waitingSeconds: 180 });
  await ask('secondWaiter', `POST /me/fnb-tasks/${declined}/decline`, { reason: 'On a break' });
  expect((await feed()).toAssign).toHaveLength(2);

  await give('Farhan', 'b');
  // The same request again, after its reply was lost.
  expect(await give('Farhan', 'b')).toMatchObject({
    assignment: { status: 'assigned' },
    lastDeclined: null,
  });
  const { id: taskId } = await newTask('foodManager');
  const task = (path: string, who = 'foodManager') => ask(who, `POST /me/fnb-tasks/${taskId}/${path}`);
  expect(await task('accept', 'waiter')).toBe('404 Task not found.');
  // Nothing to carry before the kitchen is done.
  expect(await task('accept')).toMatchObject({ status: 'accepted', actions: [] });
  expect(await task('steps/pick_up')).toContain('409');
  const { tickets } = await ask('foodManager', `GET /fnb/orders/${orderId}`);
  for (const { id, status } of tickets) {
    if (status === 'new') await ask('cook', `POST /fnb/kds/tickets/${id}/start`);
    await ask('cook', `POST /fnb/kds/tickets/${id}/ready`);
  }
  for (const step of ['pick_up', 'dispatch', 'deliver']) await task(`steps/${step}`);
  const { tasks } = await ask('foodManager', 'GET /me/fnb-tasks');
  expect(tasks).toMatchObject([{ status: 'completed', order: { guestStatus: 'delivered' } }]);
});

test('the menu: a sold-out dish leaves the sale, a new one joins it, and payments have a guard of their own', async () => {
  const [dish] = await dishes('Dal Makhani');
  const path = `/fnb/items/${dish?.menuItemId}`;
  expect(await ask('cook', `PATCH ${path}`, { isAvailable: false })).toMatchObject({ isAvailable: false });
  expect(await ask('cook', `PATCH ${path}`, { price: 1 })).toContain('403');
  expect(await ask('waiter', 'POST /fnb/orders', await tableOrder('pos-3', 'Dal Makhani'))).toBe(
    '409 Dal Makhani is sold out.',
  );

  const soup = {
    name: 'Rabodi Soup',
    price: 180,
    description: null,
    categoryId: null,
    isVeg: true,
    taxPercent: null,
    prepMinutes: null,
    station: 'tandoor',
    imageUrl: null,
    tags: ['new'],
    course: 'starter',
    pairedItemIds: [],
    modifierGroups: [{ name: 'Size', minSelect: 0, maxSelect: 1, options: [{ name: 'Large', price: 60 }] }],
  };
  const add = (station: string) =>
    ask('foodManager', `POST /fnb/outlets/${courtyard}/items`, { ...soup, station });
  expect(await add('tandoor')).toBe('400 Station must be one of: kitchen, bar.');
  const { id } = await add('kitchen');
  const photo = new FormData();
  photo.append('file', new Blob(['a photo'], { type: 'image/png' }), 'dish.png');
  const { imageUrl } = await ask('foodManager', `POST /fnb/items/${id}/image`, photo);
  const picture = await platform.fetch(new Request(`http://localhost${imageUrl}`));
  expect(await picture.text()).toBe('a photo');

  const upi = { upiId: 'haveli@okaxis', upiPayeeName: null };
  expect(await ask('foodManager', `PUT /fnb/outlets/${courtyard}/upi`, upi)).toContain('403');
  expect(await ask('hotelier', `PUT /fnb/outlets/${courtyard}/upi`, upi)).toMatchObject({
    ...upi,
    paymentDetailsUpdatedAt: NOW.toISOString(),
  });
});

test.each([
  ['cook', 'GET /fnb/orders'],
  ['secondWaiter', 'GET /fnb/shifts'],
  ['staff', `GET /fnb/kds?outletId=${courtyard}`],
  ['waiter', 'GET /fnb/tasks/assignable-staff'],
  ['housekeeper', 'GET /fnb/guest-orders/board'],
])('%s may not %s', async (who, line) => {
  expect(await ask(who, line)).toContain('403');
});
