import { placeLabel } from '../../core/alerts/fnb-task-rules';
import type { GuestBoardOrder } from '../../core/records/guest-orders';
import {
  assignmentText,
  boardActions,
  boardTab,
  claimMismatch,
  durationText,
  needsAttentionKeys,
  paymentBadge,
  tabCounts,
} from './guest-board-rules';

const placed: GuestBoardOrder = {
  id: 'o1',
  orderNumber: 7,
  lane: 'new',
  guestStatus: 'placed',
  fulfilment: 'dine_in',
  payFirst: null,
  settlement: 'unpaid',
  source: 'guest_qr',
  total: '500.00',
  currency: 'INR',
  roomNumber: null,
  tableNumber: '4',
  guestName: 'Asha',
  createdAt: '2026-01-11T12:00:00Z',
  promisedAt: null,
  notes: null,
  items: [],
  tickets: [
    { id: 't1', status: 'new', station: 'kitchen' },
    { id: 't2', status: 'preparing', station: 'bar' },
    { id: 't3', status: 'ready', station: null },
  ],
  pendingClaim: null,
  assignment: null,
  lastDeclined: null,
  nextTaskStep: null,
  customer: null,
  confirmation: null,
  timing: null,
};
const claim = { id: 'c1', amount: 500, utr: '4123' };
const toRoom = { fulfilment: 'hotel_delivery', roomNumber: '101' } as const;
const held = { staffUserId: 'u1', staffName: 'Ravi', status: 'accepted' };

test.each([
  ['confirmation', 'preparing', 'awaiting'],
  ['kitchen', 'payment_verified', 'accepted'],
  ['kitchen', 'out_for_delivery', 'ready'],
  ['kitchen', 'rejected', 'completed'],
  ['kitchen', 'reviewed', 'completed'],
  ['service', null, 'ready'],
  ['done', null, 'completed'],
  ['kitchen', undefined, 'accepted'],
  ['elsewhere', null, 'new'],
])('an order in lane %s at stage %s is under "%s"', (lane, guestStatus, tab) => {
  expect(boardTab({ lane, guestStatus: guestStatus as GuestBoardOrder['guestStatus'] })).toBe(tab);
});

test('every tab has a count', () => {
  expect(tabCounts([placed, placed, { lane: 'service' }])).toEqual({
    new: 2,
    accepted: 0,
    preparing: 0,
    ready: 1,
    awaiting: 0,
    completed: 0,
  });
});

test.each<[Partial<GuestBoardOrder>, string]>([
  [{}, 'Awaiting guest payment'],
  [{ pendingClaim: claim }, 'Payment pending check'],
  [{ settlement: 'paid', pendingClaim: claim }, 'Payment verified'],
  [{ guestStatus: 'cancelled' }, 'Not paid'],
  [toRoom, 'Room bill'],
  [{ payFirst: false, settlement: 'room_posted' }, 'On room bill'],
  [{ payFirst: true, settlement: 'room_posted' }, 'On room bill'],
  [{ ...toRoom, payFirst: true }, 'Awaiting guest payment'],
])('how an order with %j is paid', (changed, text) => {
  expect(paymentBadge({ ...placed, ...changed }).text).toBe(text);
});

test.each<[Partial<GuestBoardOrder>, string, string[]]>([
  [{}, 'fnb.pos', ['reject']],
  [toRoom, 'fnb.pos', ['accept', 'reject']],
  [{ pendingClaim: claim }, 'fnb.pos', []],
  [{ pendingClaim: claim }, 'fnb.settle', ['approve_payment c1', 'reject_payment c1']],
  [{ guestStatus: 'accepted' }, 'fnb.kds', ['start t1', 'ready t2']],
  [{ guestStatus: 'accepted', assignment: held }, 'fnb.kds fnb.dispatch', ['assign', 'start t1', 'ready t2']],
  [{ guestStatus: 'ready' }, 'fnb.pos', ['serve']],
  [{ guestStatus: 'ready', ...toRoom }, 'fnb.pos fnb.dispatch', ['assign', 'dispatch']],
  [{ guestStatus: 'out_for_delivery' }, 'fnb.pos', ['deliver']],
  [{ guestStatus: 'ready', assignment: held, nextTaskStep: 'pick_up' }, 'fnb.pos', []],
  [
    { guestStatus: 'ready', assignment: held, nextTaskStep: 'pick_up' },
    'fnb.pos fnb.dispatch',
    ['assign', 'pick_up'],
  ],
  [{ guestStatus: 'ready', assignment: held }, 'fnb.pos fnb.dispatch', ['assign']],
  [{ guestStatus: 'served' }, 'fnb.pos fnb.dispatch', []],
  [{ guestStatus: 'ready', lane: 'confirmation' }, 'fnb.pos', []],
  [{ guestStatus: 'ready', lane: 'confirmation' }, 'fnb.pos fnb.dispatch', ['resolve']],
])('for an order with %j, %s offers %j', (changed, permissions, expected) => {
  const order = { ...placed, ...changed };
  const actions = boardActions(order, { role: 'fnb_staff', permissions: permissions.split(' ') });
  const target = (action: (typeof actions)[number]) =>
    'claimId' in action ? ` ${action.claimId}` : 'ticketId' in action ? ` ${action.ticketId}` : '';
  expect(actions.map((action) => action.kind + target(action))).toEqual(expected);
  expect(boardActions(order, null)).toEqual([]);
});

const waiting = (waitingSeconds?: number) => ({
  ...held,
  staffName: null,
  status: 'assigned',
  waitingSeconds,
});

test.each<[Partial<GuestBoardOrder>, string | undefined]>([
  [{}, undefined],
  [{ lastDeclined: { staffName: 'Ravi', declineReason: 'On a break' } }, 'Declined by Ravi: On a break'],
  [{ lastDeclined: { staffName: null, declineReason: null } }, 'Declined by staff'],
  [{ assignment: held, lastDeclined: { staffName: 'Anu', declineReason: null } }, 'Ravi · accepted'],
  [{ assignment: waiting() }, 'Staff · waiting for answer'],
  [{ assignment: waiting(119) }, 'Staff · waiting for answer'],
  [{ assignment: waiting(120) }, 'Staff · no answer for 2 min: reassign'],
])('who has the order, with %j', (changed, text) => {
  expect(assignmentText({ ...placed, ...changed })?.text).toBe(text);
});

test('a claim must match the bill to the paisa', () => {
  const total = (amount: string) => claimMismatch({ ...placed, total: amount, pendingClaim: claim });
  expect([total('500.00'), total('500.01'), claimMismatch(placed)]).toEqual([false, true, false]);
});

test('an order asks for attention when it comes, and again when its guest has paid', () => {
  const orders = [placed, { ...placed, pendingClaim: claim }, { ...placed, guestStatus: 'ready' as const }];
  expect(needsAttentionKeys(orders)).toEqual(['o1:new', 'o1:payment']);
});

test('durations and places', () => {
  expect([59, 3599, 3600, 7505.9, -1, NaN, null].map(durationText)).toEqual([
    '0 min',
    '59 min',
    '1 h 00 min',
    '2 h 05 min',
    '—',
    '—',
    '—',
  ]);
  expect([placed, { ...placed, ...toRoom }, { ...placed, tableNumber: null }].map(placeLabel)).toEqual([
    'Table 4',
    'Room 101',
    'Table ?',
  ]);
});
