import { inHouse } from '../bookings/stays';
import { foliosOf, folioTotals } from '../desk/folios/folios';
import { sumOf } from '../money';
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';
import { foodRecords } from './food';
import type { OrderRecord } from './food-types';
import { assignmentOf, guestStage, orderStatus, settlementOf, totalsOf } from './order-state';
import { acceptOrder, addLines, cancelOrder, fire, moveTicket, placeOrder, voidLine } from './orders';
import { approveClaim, claimPayment, openTill, rejectClaim, settle, startTill, takingsOf } from './payments';
import { answerAssignment, assign, carry } from './serving';

const haveli = sampleId('hotel', 2);

let platform: Platform;

beforeEach(() => {
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

function outlet(name: string) {
  const found = foodRecords(platform.world).outlets.find((one) => one.name === name);
  if (!found) throw new Error(`There is no ${name}.`);
  return found;
}

function dish(name: string, outletName = 'Courtyard Restaurant', quantity = 1) {
  const found = foodRecords(platform.world).dishes.find(
    (one) => one.name === name && one.outletId === outlet(outletName).id,
  );
  const required = found?.modifierGroups.filter(({ minSelect }) => minSelect > 0) ?? [];
  const modifierOptionIds = required.flatMap(({ options }) => options.slice(0, 1).map(({ id }) => id));
  return { menuItemId: found?.id ?? '', quantity, modifierOptionIds };
}

function tableOrder(...names: string[]): OrderRecord {
  return placeOrder(platform.world, outlet('Courtyard Restaurant'), {
    channel: 'dine_in',
    source: 'pos',
    tableNumber: '4',
    lines: names.map((name) => dish(name)),
  });
}

function cook(order: OrderRecord): void {
  for (const ticket of order.tickets.filter(({ status }) => status === 'new')) {
    moveTicket(platform.world, haveli, ticket.id, 'start');
    moveTicket(platform.world, haveli, ticket.id, 'ready');
  }
}

test('a waiter’s order: held, cooked at two stations, served, and paid into the till', () => {
  const { world } = platform;
  const order = tableOrder('Paneer Butter Masala', 'Sweet Lassi');
  expect(orderStatus(order)).toBe('open');
  expect(() => settle(world, order, { method: 'cash' })).toThrow('held back');

  fire(world, order);
  expect(order.tickets.map(({ station }) => station)).toEqual(['kitchen', 'bar']);
  expect(orderStatus(order)).toBe('in_kitchen');
  expect(() => fire(world, order)).toThrow('already');
  const [first] = order.tickets;
  expect(() => moveTicket(world, haveli, first?.id ?? '', 'bump')).toThrow('now new');
  cook(order);
  expect(orderStatus(order)).toBe('ready');

  // Something more, while the rest is on the table.
  carry(world, order, 'serve');
  addLines(world, order, [dish('Masala Chai')]);
  fire(world, order);
  expect(orderStatus(order)).toBe('in_kitchen');
  cook(order);
  carry(world, order, 'serve');

  // 520 with 5% service, and 5% tax on both.
  expect(totalsOf(order)).toEqual({ subtotal: 520, serviceCharge: 26, taxAmount: 27.3, total: 573.3 });
  const till = openTill(world, order.outletId);
  if (!till) throw new Error('The till is closed.');
  const { cash: before = 0, card } = takingsOf(world, till);
  expect(() => startTill(world, order.outletId, 0)).toThrow('open already');
  settle(world, order, { method: 'cash' });
  expect(takingsOf(world, till)).toMatchObject({ cash: sumOf([before, 573.3]), card });
  expect(() => settle(world, order, { method: 'card' })).toThrow('settled already');
  expect(() => addLines(world, order, [dish('Masala Chai')])).toThrow('settled already');
  till.closedAt = '2026-03-02T18:00:00Z';
  expect(openTill(world, order.outletId)).toBeUndefined();
});

test('what is taken off leaves the kitchen and the bill', () => {
  const order = tableOrder('Butter Naan', 'Sweet Lassi');
  fire(platform.world, order);
  voidLine(platform.world, order, order.lines[1]?.id ?? '', 'Changed her mind');
  expect(order.tickets.map(({ status }) => status)).toEqual(['new', 'cancelled']);
  expect(totalsOf(order).subtotal).toBe(60);
  cancelOrder(platform.world, order, 'Guest left');
  expect([orderStatus(order), guestStage(order)]).toEqual(['cancelled', 'cancelled']);
  expect(() => carry(platform.world, order, 'serve')).toThrow('cancelled');
});

test('a guest’s room delivery: accepted, declined by one waiter, brought by another, on the bill', () => {
  const { world } = platform;
  const [guest] = inHouse(world, haveli);
  const order = placeOrder(world, outlet('Room Service'), {
    channel: 'room_service',
    source: 'guest_qr',
    customerId: 'ananya',
    guest,
    lines: [dish('Rajasthani Thali', 'Room Service')],
  });
  expect(guestStage(order)).toBe('placed');
  acceptOrder(world, order);
  expect(guestStage(order)).toBe('accepted');
  // 20 minutes in the kitchen and 10 on the way.
  expect(order.promisedAt).toBe('2026-03-02T09:30:00.000Z');

  assign(world, order, 'deepak');
  answerAssignment(world, order, 'deepak', { accept: false, reason: 'Busy' });
  expect(assignmentOf(order)).toBeUndefined();
  assign(world, order, 'anjali');
  expect(() => answerAssignment(world, order, 'deepak', { accept: true })).toThrow('somebody else');
  answerAssignment(world, order, 'anjali', { accept: true });
  cook(order);
  carry(world, order, 'pick-up');
  carry(world, order, 'dispatch');
  expect(guestStage(order)).toBe('out_for_delivery');

  const [folio] = foliosOf(world, guest?.stay.id ?? '');
  const balance = () => (folio ? Number(folioTotals(folio).balance) : NaN);
  const before = balance();
  carry(world, order, 'serve');
  expect([guestStage(order), order.receipt?.status]).toEqual(['delivered', 'awaiting']);
  expect(settlementOf(order)).toBe('room_posted');
  expect(balance()).toBeCloseTo(before + totalsOf(order).total);
  // It can still be paid on its own.
  settle(world, order, { method: 'upi' });
  expect(settlementOf(order)).toBe('paid');
  expect(balance()).toBeCloseTo(before);

  if (guest) guest.stay.status = 'checked_out';
  const late = tableOrder('Masala Chai');
  fire(world, late);
  expect(() => settle(world, late, { method: 'room', guest })).toThrow('Nobody');
});

test('a guest who pays first: the kitchen starts when the money was found, once', () => {
  const { world } = platform;
  const order = tableOrder('Butter Naan');
  Object.assign(order, { source: 'guest_qr', payFirst: true });
  const { total } = totalsOf(order);
  const claim = (utr: string, amount = total) => claimPayment(world, order, { utr, amount });

  expect(() => acceptOrder(world, order)).toThrow('pays this order first');
  expect(() => claim('UTR001', total - 1)).toThrow('has changed');
  const wrong = claim('UTR001');
  expect(() => claim('UTR002')).toThrow('already being checked');
  rejectClaim(world, wrong, 'No such credit');
  expect(() => claim('UTR001')).toThrow('already been used');
  const right = claim('UTR002');
  approveClaim(world, order, right);
  expect(() => approveClaim(world, order, right)).toThrow('approved already');
  expect([guestStage(order), settlementOf(order), order.tickets.length]).toEqual([
    'payment_verified',
    'paid',
    1,
  ]);
});

test.each([
  ['a sold-out dish', () => [dish('Mutton Biryani')], 'sold out'],
  ['a hidden category', () => [dish('Ghevar')], 'no longer on the menu'],
  ['another outlet’s dish', () => [dish('Butter Naan', 'Room Service')], 'no longer on the menu'],
  ['a missing choice', () => [{ ...dish('Paneer Butter Masala'), modifierOptionIds: [] }], 'Spice level'],
  ['no dish at all', () => [], 'at least one'],
])('%s can’t be ordered', (_, lines, reason) => {
  const order = { channel: 'dine_in', source: 'pos', lines: lines() } as const;
  expect(() => placeOrder(platform.world, outlet('Courtyard Restaurant'), order)).toThrow(reason);
});
