import type { FnbDayReport, UpiClaim } from '../../core/records/till';
import { buildOutletUpi, outletTakesUpi } from './outlet-upi-rules';
import { busyOutlets, dayChecks, shiftSummary, tenderRows } from './takings-rules';
import { canSeeProof, claimActions, claimPlace, claimProblem } from './upi-claim-rules';

const rupees = (amount: number | string) => `₹${Number(amount).toFixed(2)}`;

test('takings by tender, known ones first, without those of nothing', () => {
  expect(tenderRows({ tenders: { voucher: 50, upi: '0.00', other: '5.5', cash: 100 } })).toEqual([
    { tender: 'cash', label: 'Cash', amount: 100 },
    { tender: 'voucher', label: 'Voucher', amount: 50 },
    { tender: 'other', label: 'Other', amount: 5.5 },
  ]);
  expect(tenderRows({ tenders: {} })).toEqual([]);
});

test.each([
  ['open', -5, 'Open', 'warning'],
  ['closed', '0.004', 'Balances', 'success'],
  ['closed', '-0.50', 'Short by ₹0.50', 'danger'],
  ['closed', 20, 'Over by ₹20.00', 'warning'],
] as const)('a till that is %s with a variance of %p', (status, variance, text, tone) => {
  expect(shiftSummary({ status, variance }, rupees)).toEqual({ open: status === 'open', text, tone });
});

const order = {
  orderNumber: '7',
  outletId: 'o1',
  roomNumber: null,
  tableNumber: null,
  status: 'in_kitchen',
  settlement: 'unpaid',
  total: '100.10',
  businessDate: '2026-01-11',
} as const;
const noChecks = {
  ok: true,
  folioMismatches: [],
  pendingUpiPayments: [],
  cashOutsideShifts: [],
  unsettledOrders: [],
};

test('the checks of a day name every order behind them', () => {
  const report = { businessDate: '2026-01-11', outlets: [{ outletId: 'o1', name: 'Rooftop' }] };
  expect(dayChecks({ ...report, checks: noChecks })).toEqual([]);

  const checks: FnbDayReport['checks'] = {
    ok: false,
    folioMismatches: [{ orderNumber: '5', settlement: 'room_posted', expected: '200', posted: 150 }],
    pendingUpiPayments: [{ amount: 80, utr: '4123' }],
    cashOutsideShifts: [
      { orderNumber: '6', outletId: 'o1', total: 0.1 },
      { orderNumber: '8', outletId: 'gone', total: '0.2' },
    ],
    unsettledOrders: [
      { ...order, roomNumber: '101', tableNumber: '4' },
      { ...order, tableNumber: '4', settlement: 'room_posted' },
      { ...order, businessDate: '2026-01-10' },
    ],
  };
  expect(dayChecks({ ...report, checks }, rupees).map(({ title, lines }) => [title, ...lines])).toEqual([
    ['Orders that don’t match their folio', '#5 (Room Posted): order ₹200.00, folio ₹150.00'],
    ['Guest UPI payments waiting to be checked', '₹80.00 · UTR 4123'],
    ['Cash taken with no till open (₹0.30)', '#6 Rooftop ₹0.10', '#8 Outlet ₹0.20'],
    [
      'Orders not served or not settled (up to this date)',
      '#7 · Rooftop · room 101 · In Kitchen · unpaid · ₹100.10',
      '#7 · Rooftop · table 4 · In Kitchen · Room Posted · ₹100.10',
      '#7 · Rooftop · takeaway · In Kitchen · unpaid · ₹100.10 · from 2026-01-10',
    ],
  ]);
});

test('an outlet with nothing but a cancelled order had business', () => {
  const outlets = [
    { orders: 0, cancelled: { count: 0 } },
    { orders: 0, cancelled: { count: 1 } },
    { orders: 2, cancelled: { count: 0 } },
  ] as FnbDayReport['outlets'];
  expect(busyOutlets({ outlets })).toEqual(outlets.slice(1));
});

const bill = {
  orderNumber: '7',
  status: 'served',
  settlement: 'unpaid',
  total: '500.00',
  roomNumber: '101',
  guestName: 'Asha',
} as const;
const cashier = { role: 'fnb_manager', permissions: ['fnb.settle'] };

test.each<[string, UpiClaim['order'], RegExp | null]>([
  ['on a bill of the same amount', bill, null],
  ['on a bill posted to the room', { ...bill, settlement: 'room_posted' }, null],
  ['without its order', null, /^The order for this payment no longer exists\./],
  [
    'on a cancelled, paid order',
    { ...bill, status: 'cancelled', settlement: 'paid' },
    /^Order 7 was cancelled\./,
  ],
  ['on a paid order', { ...bill, settlement: 'paid' }, /^Order 7 is already paid\./],
  [
    'on a bill that has grown',
    { ...bill, total: 520 },
    /^The bill is now 520\.00 but the guest paid 500\.00\./,
  ],
])('a claim %s', (_, claimed, problem) => {
  const claim = { status: 'pending', amount: 500, order: claimed } as const;
  expect(claimProblem(claim)).toEqual(problem && expect.stringMatching(problem));
  expect(claimActions(claim, cashier)).toEqual(problem ? ['reject'] : ['approve', 'reject']);
  expect(claimActions({ ...claim, status: 'approved' }, cashier)).toEqual([]);
  expect(claimActions(claim, { ...cashier, permissions: ['fnb.pos'] })).toEqual([]);
});

test('who sees a claim’s screenshot, and where its order is', () => {
  expect([canSeeProof({ hasProof: true }, cashier), canSeeProof({ hasProof: true }, null)]).toEqual([
    true,
    false,
  ]);
  const places = [bill, { ...bill, roomNumber: null }, { ...bill, roomNumber: null, guestName: null }, null];
  expect(places.map((at) => claimPlace({ order: at }))).toEqual([
    'Room 101 · Asha',
    'Asha',
    'Order 7',
    'Order removed',
  ]);
});

const WRONG_ID = 'Enter a UPI ID such as hotelname@okhdfcbank';

test.each([
  [' haveli.jaipur@okhdfcbank ', ' Rathore ', { upiId: 'haveli.jaipur@okhdfcbank', upiPayeeName: 'Rathore' }],
  [' ', '', { upiId: null, upiPayeeName: null }],
  ['haveli@ok1', '', WRONG_ID],
  ['a@ok', '', WRONG_ID],
  ['', 'x'.repeat(101), 'Keep the payee name under 100 characters.'],
])('UPI details %j and %j', (upiId, payee, expected) => {
  const result = buildOutletUpi(upiId, payee);
  expect(result.ok ? result.value : result.error).toEqual(expected);
});

test('an outlet takes UPI with either a picture or an ID', () => {
  const none = { paymentQrUrl: null, upiId: null };
  expect(
    [{ ...none, upiId: 'a@b' }, { ...none, paymentQrUrl: '/qr.png' }, none, null].map(outletTakesUpi),
  ).toEqual([true, true, false, false]);
});
