import type { MenuItem } from '@/core/domain/operations/food';
import { addGuestLine } from '../../guest-cart-rules';
import type { GuestOutletMenu, GuestPortalOrder } from '../stay-records';
import {
  addJoinsOrder,
  buildGuestOrder,
  etaText,
  guestOrderStatus,
  orderingBlock,
  paidOrderFields,
  paymentState,
  refusedOrderText,
} from './dining-rules';

const cafe: GuestOutletMenu = {
  id: 'cafe',
  name: 'Cafe',
  isOpen: true,
  openingTime: '',
  categories: [],
  uncategorized: [],
};
const tea: MenuItem = {
  id: 'tea',
  name: 'Tea',
  price: 40,
  isVeg: true,
  isAvailable: true,
  modifierGroups: [],
};
const cart = addGuestLine([], tea);

const order: GuestPortalOrder = {
  id: 'o1',
  orderNumber: 7,
  outletId: 'cafe',
  status: 'open',
  guestStatus: 'placed',
  payFirst: true,
  settlement: 'unpaid',
  upiAvailable: true,
  total: '42.00',
  currency: 'INR',
  items: [],
  assignedTo: '',
  rejectReason: '',
};
const claim = (status: 'pending' | 'approved' | 'rejected') => ({ ...order, payment: { status, utr: 'U1' } });

test('an outlet takes orders while it is open and takes UPI', () => {
  expect(orderingBlock(cafe)).toBeNull();
  expect(orderingBlock(null)).toBeNull();
  expect(orderingBlock({ ...cafe, isOpen: false, takesUpi: false })).toBe('Cafe is closed now.');
  expect(orderingBlock({ ...cafe, takesUpi: false })).toMatch(/can't take app orders yet/);
});

test('an order goes out whole or says what is missing', () => {
  const items = [{ menuItemId: 'tea', quantity: 1, modifierOptionIds: [] }];
  expect(buildGuestOrder(cafe, cart, ' ', 'k')).toEqual({
    ok: true,
    value: { outletId: 'cafe', items, idempotencyKey: 'k' },
  });
  expect(buildGuestOrder(cafe, cart, ` ${'x'.repeat(600)}`, 'k')).toMatchObject({
    value: { notes: 'x'.repeat(500) },
  });
  expect(buildGuestOrder(undefined, cart, '', 'k')).toMatchObject({ error: 'Choose a restaurant.' });
  expect(buildGuestOrder({ ...cafe, isOpen: false }, [], '', 'k')).toMatchObject({
    error: 'Cafe is closed now.',
  });
  expect(buildGuestOrder(cafe, [], '', 'k')).toMatchObject({ error: 'Add at least one dish.' });
});

test('an order paid first names the payment and what was asked for', () => {
  expect(paidOrderFields('ab-12 34', { total: '42.00' })).toEqual({
    ok: true,
    value: { utr: 'AB1234', expectedTotal: 42 },
  });
  expect(paidOrderFields(' ', null)).toMatchObject({ error: expect.stringContaining('to place the order') });
  expect(paidOrderFields('123', null)).toMatchObject({ error: expect.stringContaining('from your UPI app') });
  for (const quote of [null, { total: 0 }]) {
    expect(paidOrderFields('123456', quote)).toMatchObject({ error: expect.stringMatching(/^Please wait/) });
  }
});

test.each<[GuestPortalOrder, ReturnType<typeof paymentState>]>([
  [
    { ...claim('approved'), settlement: 'paid' },
    { kind: 'paid', byUpi: true },
  ],
  [
    { ...order, settlement: 'paid' },
    { kind: 'paid', byUpi: false },
  ],
  [{ ...claim('pending'), status: 'cancelled' }, { kind: 'none' }],
  [{ ...order, upiAvailable: false }, { kind: 'none' }],
  [{ ...order, total: '0.00' }, { kind: 'none' }],
  [claim('pending'), { kind: 'checking', utr: 'U1' }],
  [claim('rejected'), { kind: 'can_pay', rejectedReason: 'No reason given' }],
  [order, { kind: 'can_pay', rejectedReason: null }],
])('the payment of order %#', (state, expected) => {
  expect(paymentState(state)).toEqual(expected);
});

test('the guest follows their own stages only where they pay first', () => {
  expect(guestOrderStatus(order).label).toBe('Waiting for payment');
  expect(guestOrderStatus(claim('pending')).label).toBe('Payment being checked');
  expect(guestOrderStatus({ ...order, payFirst: false }).label).toBe('Received');
  expect(guestOrderStatus({ ...order, guestStatus: 'accepted', status: 'in_kitchen' }).label).toBe(
    'Being prepared',
  );
});

test('dishes join an order until somebody has claimed to have paid it', () => {
  expect([order, claim('rejected'), claim('pending')].map(addJoinsOrder)).toEqual([true, true, false]);
  expect(addJoinsOrder({ ...order, guestStatus: 'preparing' })).toBe(false);
});

test.each([
  [{ status: 'served', late: true }, null],
  [{ late: true, etaMinutes: 5 }, 'Running a little late. We’re on it.'],
  [{ etaMinutes: null }, null],
  [{ etaMinutes: 0 }, 'Any minute now'],
  [{ etaMinutes: 12 }, 'About 12 min'],
] as const)('%j arrives: %p', (state, text) => {
  expect(etaText({ ...order, ...state })).toBe(text);
});

test('"Nothing was charged" is not said to a guest who may have paid', () => {
  const refusal = { rejectReason: 'No fish today.' };
  expect(refusedOrderText(refusal)).toBe(
    'The restaurant said: No fish today. Nothing was charged. Call the front desk if you already paid.',
  );
  expect(refusedOrderText({ ...refusal, payment: claim('pending').payment })).toBe(
    'The restaurant said: No fish today. Call the front desk if you already paid.',
  );
  expect(refusedOrderText(claim('rejected'))).toMatch(/Nothing was charged/);
});
