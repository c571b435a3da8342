import type { FnbTask, GuestBoardOrder } from '../../core/records/guest-orders';
import { isTaskDone, type BoardAction } from './guest-board-rules';
import { actionTitle, contactText, isCarriedOut, orderTimer, receiptText } from './guest-order-card-rules';

const now = Date.parse('2026-01-11T12:00:00Z');
const order = {
  lane: 'kitchen',
  guestStatus: 'preparing',
  createdAt: '2026-01-11T11:40:00Z',
  promisedAt: '2026-01-11T12:05:00Z',
  timing: { deliverySeconds: 1500 },
} as GuestBoardOrder;

test.each<[text: string, changes: Partial<GuestBoardOrder>]>([
  ['due in 5 min', {}],
  ['3 min late', { promisedAt: '2026-01-11T11:57:00Z' }],
  ['20 min ago', { promisedAt: null }],
  ['20 min ago', { promisedAt: '2026-01-11T11:57:00Z', guestStatus: 'placed' }],
])('an order shows "%s"', (text, changes) => {
  expect(orderTimer({ ...order, ...changes }, now)).toEqual({ text, isLate: text.endsWith('late') });
});

test('a ticket’s button names its station only beside another ticket', () => {
  const tickets = ['kitchen', null].map((station, index) => ({ id: `t${index}`, status: 'new', station }));
  const titles = (of: typeof tickets) =>
    of.map(({ id, station }) => actionTitle({ kind: 'start', ticketId: id, station }, { tickets: of }));
  expect(titles(tickets)).toEqual(['Start preparing · kitchen', 'Start preparing']);
  expect(titles(tickets.slice(0, 1))).toEqual(['Start preparing']);
});

test.each<[text: string, confirmation: GuestBoardOrder['confirmation']]>([
  ['Received by customer · delivery time 25 min', { status: 'confirmed', note: null, resolution: null }],
  ['Customer reported a problem: “Cold”', { status: 'disputed', note: 'Cold', resolution: null }],
  [
    'Resolved by manager · Customer unavailable',
    { status: 'resolved', note: 'Cold', resolution: 'customer_unavailable' },
  ],
])('a delivery reads "%s"', (text, confirmation) => {
  expect(receiptText({ ...order, confirmation })).toBe(text);
});

const claim = { id: 'c1', amount: 500, utr: '4123' };
const unpaid = { settlement: 'unpaid', pendingClaim: null } as const;
const ticket = (status: string) => ({ tickets: [{ id: 't1', status, station: null }] });
const held = { staffUserId: 'ravi', staffName: 'Ravi', status: 'assigned' };

test.each<[BoardAction, done: Partial<GuestBoardOrder>, other: Partial<GuestBoardOrder>]>([
  [{ kind: 'accept' }, { guestStatus: 'preparing' }, { guestStatus: 'rejected' }],
  [{ kind: 'reject' }, { guestStatus: 'rejected' }, { guestStatus: 'accepted' }],
  [{ kind: 'approve_payment', claimId: 'c1' }, { ...unpaid, settlement: 'paid' }, unpaid],
  [{ kind: 'approve_payment', claimId: 'c1' }, { ...unpaid, settlement: 'paid' }, { pendingClaim: claim }],
  [{ kind: 'reject_payment', claimId: 'c1' }, unpaid, { ...unpaid, settlement: 'paid' }],
  [{ kind: 'start', ticketId: 't1', station: null }, ticket('ready'), ticket('cancelled')],
  [{ kind: 'ready', ticketId: 't1', station: null }, ticket('bumped'), ticket('preparing')],
  [{ kind: 'dispatch' }, { guestStatus: 'delivered' }, { guestStatus: 'cancelled' }],
  [{ kind: 'assign' }, { assignment: held }, { assignment: { ...held, staffUserId: 'anita' } }],
])('%j is done by its own outcome, and by no other change', (action, done, other) => {
  expect(isCarriedOut({ ...order, ...ticket('new'), ...done }, action, 'ravi')).toBe(true);
  expect(isCarriedOut({ ...order, ...ticket('new'), ...other }, action, 'ravi')).toBe(false);
});

test.each<[FnbTask['actions'][number], FnbTask['status'], FnbTask['order']['guestStatus'], boolean]>([
  ['accept', 'accepted', 'preparing', true],
  ['accept', 'reassigned', 'preparing', false],
  ['decline', 'declined', 'preparing', true],
  ['decline', 'cancelled', 'cancelled', false],
  ['pick_up', 'accepted', 'out_for_delivery', true],
  ['deliver', 'completed', 'delivered', true],
  ['deliver', 'reassigned', 'delivered', false],
])('"%s" on a task that is %s, its order %s', (action, status, guestStatus, done) => {
  expect(isTaskDone({ status, order: { guestStatus } } as FnbTask, action)).toBe(done);
});

test('a guest without a name or a place can still be called', () => {
  const unknown = { name: null, roomNumber: null, tableNumber: null, mobile: '98200', callUri: null };
  expect(contactText(unknown)).toBe('Guest · 98200');
});
