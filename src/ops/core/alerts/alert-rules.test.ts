import type { FnbTask, NewGuestOrder, OrderToAssign } from '../records/guest-orders';
import { assigneeChoices, assignQueue, waiterChoices } from './assign-rules';
import { freshAssignments, phoneLink, taskPlace, taskSteps } from './fnb-task-rules';
import {
  freshOrders,
  newOrderCaption,
  newOrderRoute,
  newOrdersText,
  nextSince,
  orderPlace,
} from './new-order-rules';

const ids = (items: { id: string }[]) => items.map(({ id }) => id).join(' ');

const task = (id: string, status: FnbTask['status'], order: Partial<FnbTask['order']> = {}) =>
  ({ id, status, order, actions: ['accept', 'pick_up', 'decline', 'serve'] }) as FnbTask;

const order = (id: string, more: Partial<NewGuestOrder> = {}): NewGuestOrder => ({
  id,
  orderNumber: id,
  status: 'open',
  roomNumber: null,
  tableNumber: null,
  outletName: null,
  total: 250,
  currency: 'INR',
  source: 'guest_qr',
  ...more,
});

test('a first reply alerts to every task that waits, later ones only to new ones', () => {
  const first = freshAssignments([task('a', 'assigned'), task('b', 'accepted'), task('c', 'assigned')]);
  expect(ids(first.fresh)).toBe('a c');
  const later = freshAssignments([task('c', 'assigned'), task('b', 'assigned')], first.seen);
  expect(ids(later.fresh)).toBe('b');
  expect([...later.seen]).toEqual(['a', 'c', 'b']);
});

test('a task names its place and steps, and only a telephone link is called', () => {
  expect(taskPlace(task('a', 'assigned', { fulfilment: 'hotel_delivery', roomNumber: '201' }))).toBe(
    'Room 201',
  );
  expect(taskPlace(task('a', 'assigned', { fulfilment: 'hotel_delivery', tableNumber: '4' }))).toBe('Room ?');
  expect(taskPlace(task('a', 'assigned', { fulfilment: 'dine_in' }))).toBe('Table ?');
  expect(taskSteps(task('a', 'accepted'))).toEqual(['pick_up', 'serve']);
  expect(phoneLink({ callUri: 'tel:+919811065505' })).toBe('tel:+919811065505');
  expect(phoneLink({ callUri: 'https://example.com' })).toBeNull();
});

test('orders of the first reply are no news, cancelled ones never', () => {
  const first = freshOrders([order('1'), order('2', { status: 'cancelled' })]);
  expect(first.fresh).toEqual([]);
  const cancelled = order('5', { status: 'cancelled' });
  const later = freshOrders([order('2'), order('3'), order('4'), cancelled], first.seen);
  expect(ids(later.fresh)).toBe('3 4');
  expect(freshOrders([order('5')], later.seen).fresh).toEqual([]);
  expect(newOrdersText(later.fresh)).toBe('2 new orders');
  expect(newOrdersText([order('6', { roomNumber: '12', tableNumber: '3' })])).toBe('#6 · Room 12');
});

test.each([
  ['2024-05-01T10:00:15.000Z', '2024-05-01T10:00:00.000Z'],
  ['2024-05-01T15:30:15+05:30', '2024-05-01T10:00:00.000Z'],
  ['soon', null],
  [undefined, null],
])('after a reply of %s, orders since %s are asked for', (time, since) =>
  expect(nextSince(time)).toBe(since),
);

const BOARD = '/(ops)/guest-orders';
const POS = '/(ops)/pos/[orderId]';
test.each([
  [{ source: 'guest_qr' }, BOARD, '₹250.00 · QR order: accept it or verify the UPI payment'],
  [{ source: 'guest_qr', guestTracked: false }, POS, '₹250.00 · Guest app: already sent to the kitchen'],
  [{ source: 'guest_portal' }, POS, '₹250.00 · Guest app: already sent to the kitchen'],
  [
    { source: 'guest_portal', guestTracked: true, outletName: 'Rooftop' },
    BOARD,
    'Rooftop · ₹250.00 · Stay link: verify the UPI payment',
  ],
])('an order with %j opens %s', (more, pathname, caption) => {
  expect(newOrderRoute(order('1', more)).pathname).toBe(pathname);
  expect(newOrderCaption(order('1', more))).toBe(caption);
});

test('waiting orders come before waiting tasks, without those that were put aside', () => {
  const toAssign: OrderToAssign[] = [
    order('1', { tableNumber: '4', source: 'guest_portal' }),
    order('2', { outletName: 'Rooftop' }),
    order('3'),
  ];
  const tasks = [
    { id: '1', title: 'Towels', roomNumber: '101', description: 'Two, please' },
    { id: '2', title: 'Water', source: 'guest' },
    { id: '3', title: 'Clean the pool' },
  ];
  const queue = assignQueue(toAssign, tasks, new Set(['order:3']));
  expect(queue.map(({ title, subtitle }) => [title, subtitle])).toEqual([
    ['Order #1 is in the kitchen', 'Table 4 · stay link · assign who serves or delivers it'],
    ['Order #2 is in the kitchen', 'Rooftop · assign who serves or delivers it'],
    ['Room 101: Towels', '“Two, please”'],
    ['Water', 'Asked by the guest'],
    ['Clean the pool', 'Assign housekeeping'],
  ]);
  expect(orderPlace(order('1'))).toBe('Outlet');
  expect(assignQueue([order('1')], [], new Set())[0]?.subtitle).toMatch(/^Guest order · /);
});

test('people are offered by name with what they have in hand, or with their role', () => {
  const waiters = [
    { userId: 'a', name: 'Ravi Rao', liveTasks: 2 },
    { userId: 'b', name: 'Anjali', liveTasks: 0 },
  ];
  expect(waiterChoices(waiters).map(({ label }) => label)).toEqual(['Ravi Rao · 2', 'Anjali']);
  const housekeeper = { userId: 'c', firstName: 'Sunita', lastName: null, role: 'housekeeping' } as const;
  expect(assigneeChoices([housekeeper])[0]?.label).toBe('Sunita · Housekeeping');
});
