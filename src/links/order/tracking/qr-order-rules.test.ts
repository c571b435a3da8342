import type { QrOrder } from '../order-records';
import {
  awaitingReceipt,
  deliveryTimeText,
  isLiveQrOrder,
  qrEtaText,
  qrOrderStatus,
  qrPaymentState,
  statusAlert,
} from './qr-order-rules';

const order: QrOrder = {
  id: 'o1',
  orderNumber: 7,
  status: 'open',
  guestStatus: 'placed',
  fulfilment: 'dine_in',
  settlement: 'unpaid',
  tableNumber: '7',
  roomNumber: '',
  items: [],
  serviceCharge: 0,
  taxAmount: '2.00',
  total: '42.00',
  currency: 'INR',
  timeline: { steps: [] },
};

test.each<[Partial<QrOrder>, ReturnType<typeof qrPaymentState>]>([
  [{ fulfilment: 'hotel_delivery', settlement: 'paid' }, { kind: 'room_bill' }],
  [{ fulfilment: 'hotel_delivery', status: 'cancelled' }, { kind: 'closed' }],
  [{ settlement: 'paid', status: 'cancelled' }, { kind: 'paid' }],
  [{ total: '0.00' }, { kind: 'closed' }],
  [{ paymentClaim: { status: 'pending' } }, { kind: 'checking' }],
  [{ paymentClaim: { status: 'rejected' } }, { kind: 'can_pay', rejectedReason: 'No reason given' }],
  [{ fulfilment: undefined }, { kind: 'can_pay', rejectedReason: null }],
])('the payment of an order with %j', (change, state) => {
  expect(qrPaymentState({ ...order, ...change })).toEqual(state);
});

test.each<[Partial<QrOrder>, string, string, boolean]>([
  [{ fulfilment: 'hotel_delivery' }, 'Waiting for the restaurant', 'info', true],
  [{ paymentClaim: { status: 'pending' } }, 'Payment being checked', 'warning', true],
  [{}, 'Waiting for payment', 'warning', true],
  [{ guestStatus: null, status: 'cancelled' }, 'Cancelled', 'danger', false],
  [{ guestStatus: null, status: 'served' }, 'Waiting for payment', 'warning', false],
  [{ guestStatus: 'ready', fulfilment: null }, 'Ready, coming to your table', 'accent', true],
  [{ guestStatus: 'ready', fulfilment: 'hotel_delivery' }, 'Ready', 'accent', true],
  [{ guestStatus: 'delivered' }, 'Delivered', 'success', false],
  [{ guestStatus: 'delivered', confirmation: { status: 'confirmed' } }, 'Received', 'success', false],
  [{ guestStatus: 'delivered', confirmation: { status: 'disputed' } }, 'Problem reported', 'danger', false],
])('an order with %j reads %s', (change, label, tone, isLive) => {
  expect(qrOrderStatus({ ...order, ...change })).toEqual({ label, tone });
  expect(isLiveQrOrder({ ...order, ...change })).toBe(isLive);
});

test('only a delivered order can be received', () => {
  const confirmation = { status: 'awaiting' as const, canConfirm: true };
  expect(awaitingReceipt({ guestStatus: 'delivered', confirmation })).toBe(true);
  expect(awaitingReceipt({ guestStatus: 'out_for_delivery', confirmation })).toBe(false);
  expect(awaitingReceipt({ guestStatus: 'delivered' })).toBe(false);
});

test('the time to wait and the time it took', () => {
  const eta = (change: Partial<QrOrder>) => qrEtaText({ ...order, ...change });
  expect(eta({})).toBeNull();
  expect(eta({ etaMinutes: 12 })).toBe('About 12 min');
  expect(eta({ etaMinutes: 0 })).toBe('Any minute now');
  expect(eta({ etaMinutes: 12, late: true })).toBe('Running a little late');
  expect([20, 3540, 3570, 7500, -1, null].map(deliveryTimeText)).toEqual([
    'Delivered in 1 min',
    'Delivered in 59 min',
    'Delivered in 1 h 00 min',
    'Delivered in 2 h 05 min',
    null,
    null,
  ]);
});

test('an order that moves on is announced once', () => {
  expect(statusAlert('preparing', 'ready', 'dine_in')?.message).toBe('It is on its way to your table.');
  expect(statusAlert('preparing', 'ready', 'hotel_delivery')?.message).toMatch(/sent to your room/);
  expect(statusAlert(null, 'ready', 'dine_in')).toBeNull();
  expect(statusAlert('ready', 'ready', 'dine_in')).toBeNull();
  // The list can still be older than the order's own page.
  expect(statusAlert('preparing', 'payment_verified', 'dine_in')).toBeNull();
});
