import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { queryClient } from '@/core/api/query-client';
import * as notifications from '@/core/device/notifications';
import { vibrate } from '@/core/device/vibration';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { button, press } from '@/core/testing/user';
import { sampleAccounts } from '../../../../platform/accounts/sample-accounts';
import { SAMPLE_QR_TOKENS } from '../../../../platform/food/guests/sample-qr-codes';
import { sampleId } from '../../../../platform/sample-id';
import { addTask } from '../../../../platform/staff/tasks';
import type { FnbTask, GuestBoardOrder, NewOrdersFeed } from '../records/guest-orders';

jest.mock('@/core/device/vibration', () => ({ vibrate: jest.fn() }));
jest.mock('@/core/device/notifications', () => ({
  ...jest.requireActual('@/core/device/notifications.web'),
  presentNotifications: jest.fn(),
  showNotification: jest.fn(),
  onNotificationReceived: jest.fn(() => ({ remove: jest.fn() })),
}));

const device = jest.mocked(notifications);
const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const { waiter, secondWaiter } = sampleAccounts;

beforeEach(() => {
  jest.mocked(vibrate).mockClear();
  device.showNotification.mockClear();
});

/** What the next tick does, until it is drawn. */
const poll = () =>
  act(async () => {
    await queryClient.refetchQueries({ queryKey: ['ops'], type: 'active' });
    await new Promise((resolve) => setTimeout(resolve, 20));
  });

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const ask = async (who: string, line: string, body?: object) => {
  const [method, path] = line.split(' ');
  return (await platform.act(who, `${method} ${HAVELI}${path}`, body)).data;
};

const waitingOrders = async (): Promise<NewOrdersFeed['toAssign']> =>
  (await ask('foodManager', 'GET /fnb/new-orders')).toAssign;

/** The manager gives the next order that waits to somebody; its number. */
async function giveNextTo({ id: staffUserId }: { id: string }): Promise<string> {
  const [order] = await waitingOrders();
  if (!order) throw new Error('No order waits');
  const requestKey = `on-another-phone-${order.id}`;
  await ask('foodManager', `POST /fnb/orders/${order.id}/assign`, { staffUserId, requestKey });
  return order.orderNumber;
}

/** A guest at table 7 orders and says that they have paid. */
async function orderAtTable(): Promise<string> {
  const table = `/fnb/qr/${SAMPLE_QR_TOKENS.table}`;
  const menu = (await platform.act('guest', `GET ${table}/menu`)).data;
  const dishes = menu.categories.flatMap(({ items }: { items: object[] }) => items);
  const dish = dishes.find(({ modifierGroups }: { modifierGroups?: object[] }) => !modifierGroups?.length);
  const { data } = await platform.act('guest', `POST ${table}/orders`, {
    fulfilment: 'dine_in',
    presenceConfirmed: true,
    idempotencyKey: `order-${(orders += 1)}`,
    items: [{ menuItemId: dish.id, quantity: 1, modifierOptionIds: [] }],
  });
  await platform.act('guest', `POST ${table}/orders/${data.id}/payment-claim`, {
    utr: `53491183${1000 + orders}`,
  });
  return data.orderNumber;
}
let orders = 0;

const TASK = 'A task has been assigned to you!';

test('a waiter accepts one task while the next arrives, and neither answer touches the other', async () => {
  const statusOf = async (number: string) =>
    (await ask('waiter', 'GET /me/fnb-tasks')).tasks.find(
      (task: FnbTask) => task.order.orderNumber === number,
    )?.status;
  const { tasks } = await ask('waiter', 'GET /me/fnb-tasks');
  const first = tasks.find(({ status }: FnbTask) => status === 'assigned').order.orderNumber;
  const card = (number: string) => new RegExp(`^Order #${number} · `);

  await renderApp('/(ops)', { as: 'waiter', platform });
  await seen(card(first));
  expect(button('Decline')).toBeDisabled();
  expect(vibrate).toHaveBeenCalledTimes(1);
  expect(device.showNotification.mock.calls[0]).toEqual([TASK, expect.stringMatching(card(first)), 'tasks']);

  platform.fault({ path: '*/accept', delay: 1500 });
  await press('Accept');
  const second = await giveNextTo(waiter);
  await poll();
  await seen(card(second));
  await waitFor(async () => expect(await statusOf(first)).toBe('accepted'));
  await poll();
  expect(screen.getByText(card(second))).toBeVisible();

  platform.fault({ path: '*/accept', status: 409, message: 'The kitchen is closed.' });
  await press('Accept');
  await seen('The kitchen is closed.');
  await press('Accept');
  await waitFor(() => expect(screen.queryByText(TASK)).not.toBeOnTheScreen());
  expect(await statusOf(second)).toBe('accepted');

  // Given to somebody else before it was answered.
  const third = await giveNextTo(waiter);
  await poll();
  await seen(card(third));
  const order = (await ask('foodManager', 'GET /fnb/guest-orders/board')).orders.find(
    ({ orderNumber }: { orderNumber: string }) => orderNumber === third,
  );
  const other = { staffUserId: secondWaiter.id, requestKey: 'to-the-other' };
  await ask('foodManager', `POST /fnb/orders/${order.id}/assign`, other);
  await poll();
  expect(screen.queryByText(TASK)).toBeNull();
});

test('an answer to what is somebody else’s by now is refused in sight, until that has been read', async () => {
  const number = await giveNextTo(secondWaiter);
  await renderApp('/(ops)', { as: 'secondWaiter', platform });
  const card = new RegExp(`^Order #${number} · `);
  await seen(card);
  const { orders: board } = await ask('foodManager', 'GET /fnb/guest-orders/board');
  const order = board.find(({ orderNumber }: { orderNumber: string }) => orderNumber === number);
  const other = { staffUserId: waiter.id, requestKey: 'to-the-other' };
  await ask('foodManager', `POST /fnb/orders/${order.id}/assign`, other);

  await press('Accept');
  await seen(/^This task was given to somebody else/);
  await poll();
  await poll();
  expect(screen.getByText(card)).toBeVisible();
  expect(screen.queryByText('Accept')).toBeNull();
  await press('OK');
  await waitFor(() => expect(screen.queryByText(card)).not.toBeOnTheScreen());
});

test('new orders ring one by one, and a push is held back only while the app hears of them itself', async () => {
  await orderAtTable();
  await renderApp('/(ops)', { as: 'foodManager', platform });
  await seen(/is in the kitchen$/);
  await press('Later');
  await press('Later');
  const NEW = '🔔 New order confirmed';
  expect(screen.queryByText(NEW)).toBeNull();

  const [one, two] = [await orderAtTable(), await orderAtTable()];
  const [received] = device.onNotificationReceived.mock.calls.at(-1) ?? [];
  act(() => received?.({ type: 'fnb_new_order' }));
  await seen(`#${one} · Table 7`);
  expect(screen.getByText('+1 more new order(s)')).toBeVisible();
  expect(device.showNotification).toHaveBeenCalledWith('New order confirmed', '2 new orders', 'tasks');
  expect(vibrate).toHaveBeenCalledTimes(1);

  await waitFor(() => expect(screen.queryByText(/is in the kitchen$/)).not.toBeOnTheScreen());
  await press('Later');
  expect(button('Later')).toBeDisabled();
  fireEvent.press(button('Later'));
  expect(screen.getByText(`#${two} · Table 7`)).toBeVisible();

  const isHeard = () => device.presentNotifications.mock.calls[0]?.[0]({ type: 'fnb_new_order' }).sound;
  expect(isHeard()).toBe(false);
  platform.fault({ path: '*/fnb/new-orders', lose: 'request' });
  await poll();
  expect(isHeard()).toBe(true);
  const missed = await orderAtTable();
  await poll();
  await press('Later');
  await seen(`#${missed} · Table 7`);
  await press('Later');
  expect(screen.queryByText(NEW)).toBeNull();
});

test('after a lost reply the same assignment is repeated, and a declined order comes back', async () => {
  const keys: string[] = [];
  const answer = platform.fetch;
  platform.fetch = async (request) => {
    if (request.url.endsWith('/assign')) keys.push((await request.clone().json()).requestKey);
    return answer(request);
  };
  const [order, next] = await waitingOrders();
  const title = (one = order) => `Order #${one?.orderNumber} is in the kitchen`;

  platform.fault({ path: '*/assignable-staff', status: 503, times: 3 });
  await renderApp('/(ops)', { as: 'foodManager', platform });
  await seen(title());
  await seen('Could not load the staff');
  await press('Retry');
  await seen(/^Anjali Solanki/);
  expect(button('Assign')).toBeDisabled();

  await press(/^Anjali Solanki/);
  platform.fault({ path: '*/assign', lose: 'request' });
  await press('Assign');
  await seen(/^Network error/);
  await press('Assign');
  await seen(title(next));
  expect(keys).toHaveLength(2);
  expect(keys[0]).toBe(keys[1]);
  expect(keys[0]).toMatch(new RegExp(`^assign-.*-${secondWaiter.id.slice(0, 8)}$`));

  await press('Later');
  await waitFor(() => expect(screen.queryByText(/is in the kitchen$/)).not.toBeOnTheScreen());
  const { tasks } = await ask('secondWaiter', 'GET /me/fnb-tasks');
  const given = tasks.find((task: FnbTask) => task.order.orderNumber === order?.orderNumber);
  await ask('secondWaiter', `POST /me/fnb-tasks/${given.id}/decline`);
  await poll();
  await seen(title());
});

test('a declined order comes back though the reading after its assignment has failed', async () => {
  const [order] = await waitingOrders();
  const title = `Order #${order?.orderNumber} is in the kitchen`;
  await renderApp('/(ops)', { as: 'foodManager', platform });
  await press(/^Anjali Solanki/);
  const answer = platform.fetch;
  platform.fetch = async (request) => {
    const reply = await answer(request);
    if (request.url.endsWith('/assign')) platform.fault({ path: '*/fnb/new-orders', status: 500, times: 50 });
    return reply;
  };
  platform.fault({ path: '*/assign', delay: 100 });
  await press('Assign');
  await waitFor(() => expect(screen.queryByText(title)).not.toBeOnTheScreen());
  const { tasks } = await ask('secondWaiter', 'GET /me/fnb-tasks');
  const given = tasks.find((task: FnbTask) => task.order.orderNumber === order?.orderNumber);
  await ask('secondWaiter', `POST /me/fnb-tasks/${given.id}/decline`);
  await poll();
  expect(screen.queryByText(title)).toBeNull();
  platform.clearFaults();
  await poll();
  await seen(title);
});

test('the board of guest orders turns to the order that is opened, whichever its tab', async () => {
  const [order] = await waitingOrders();
  await renderApp('/(ops)/guest-orders', { as: 'foodManager', platform });
  for (const another of [/^Completed/, /^New/, 'Tea Pavilion']) {
    await press(another, 'tab');
    await press('Open');
    await seen(new RegExp(`#${order?.orderNumber}$`));
  }
  await press('Courtyard Restaurant', 'tab');
  await poll();
  // Told by a push, before the board has read itself again.
  const placed = await orderAtTable();
  const [received] = device.onNotificationReceived.mock.calls.at(-1) ?? [];
  act(() => received?.({ type: 'fnb_new_order' }));
  await press('Open order');
  await seen(`Table 7 · #${placed}`);
  expect(button('Courtyard Restaurant', 'tab')).toBeSelected();

  // It goes on while the board is out of sight.
  act(() => router.replace('/(ops)'));
  const { orders } = await ask('foodManager', 'GET /fnb/guest-orders/board');
  const { id, pendingClaim } = orders.find(({ orderNumber }: GuestBoardOrder) => orderNumber === placed);
  await ask('foodManager', `POST /fnb/upi-payments/${pendingClaim.id}/approve`);
  act(() => router.push({ pathname: '/(ops)/guest-orders', params: { orderId: id } }));
  await waitFor(() => expect(button(/^Accepted/, 'tab')).toBeSelected());
});

test('an order that a colleague has given out meanwhile is not taken from its waiter', async () => {
  const [order] = await waitingOrders();
  await renderApp('/(ops)', { as: 'foodManager', platform });
  await press(/^Anjali Solanki/);
  await giveNextTo(waiter);
  await press('Assign');
  await seen(/^This no longer waits for anybody/);
  await poll();
  expect(screen.getByText(`Order #${order?.orderNumber} is in the kitchen`)).toBeVisible();
  expect(screen.queryByText('Assign')).toBeNull();
  await press('OK');
  await waitFor(() => expect(screen.queryByText(/^This no longer waits/)).not.toBeOnTheScreen());
  const { tasks } = await ask('waiter', 'GET /me/fnb-tasks');
  const given = tasks.find((task: FnbTask) => task.order.orderNumber === order?.orderNumber);
  expect(given.status).toBe('assigned');
});

test('a guest’s request is felt when it arrives, given out, and shown again when it is taken back', async () => {
  const ask101 = (title: string) =>
    addTask(platform.world, { hotelId: sampleId('hotel', 2), title, type: 'guest_request', source: 'guest' });
  const early = ask101('Extra towels');
  await renderApp('/(ops)', { as: 'staff', platform });
  await seen('Extra towels');
  expect(vibrate).not.toHaveBeenCalled();

  ask101('Drinking water');
  await poll();
  await seen('+1 more waiting');
  expect(vibrate).toHaveBeenCalledWith([0, 300]);

  await press(new RegExp(`^${sampleAccounts.housekeeper.firstName} .* · Housekeeping$`));
  await press('Assign');
  await seen('Drinking water');
  expect(early.assignedTo).toBe(sampleAccounts.housekeeper.id);
  await poll();
  await ask('manager', `POST /tasks/${early.id}/assign`, { assignedToUserId: null });
  await poll();
  await seen('Extra towels');
  await press('Open');
  await waitFor(() => expect(button('All open', 'tab')).toBeSelected());
  await press('My tasks', 'tab');
  await press('Open');
  await waitFor(() => expect(button('All open', 'tab')).toBeSelected());
});
