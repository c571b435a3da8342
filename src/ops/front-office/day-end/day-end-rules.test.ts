import type { NightAuditPreview } from '../../core/records/business-day';
import { closeQuestion, dayInWords, dayState, lagNotice, orderLine } from './night-audit-rules';
import { revenueBars } from './report-rules';

const day: NightAuditPreview = {
  businessDate: '2026-01-11',
  calendarDate: '2026-01-12',
  canClose: true,
  inHouse: 9,
  pendingArrivals: [],
  overdueDepartures: [],
  fnb: { unsettledOrders: [], openShifts: [], folioMismatches: [], pendingUpiPayments: [] },
};
const open: NightAuditPreview = {
  ...day,
  pendingArrivals: [{ id: '1', arrivalDate: '2026-01-11' }],
  fnb: { ...day.fnb, openShifts: [{}] },
};

test('the day is named before it is closed', () => {
  expect(dayInWords('2026-01-11')).toBe('Sun, 11 January 2026');
  expect(closeQuestion(day)).toMatchObject({
    title: 'Close 11 Jan?',
    message: 'Room charges are posted and the business date moves on. This cannot be undone.',
  });
  expect(closeQuestion(open).message).toMatch(
    /^2 warning\(s\):\n• 1 arrival\(s\) not checked in\n• 1 cashier till\(s\) still open\n\nRoom charges/,
  );

  const today = { ...open, calendarDate: '2026-01-11' };
  expect(closeQuestion(today)).toMatchObject({
    title: '11 Jan is still today',
    message: expect.stringMatching(/dated tomorrow\.\n\nClose today early anyway\?$/),
    confirmLabel: 'Close today early',
  });
  const automatic = { enabled: true, time: '03:00', timezone: 'Asia/Kolkata' };
  expect(closeQuestion({ ...today, automatic }).message).toContain(
    'tomorrow. The automatic night audit closes it at 03:00.\n\n',
  );
});

test('how the day stands', () => {
  expect(dayState(day)).toMatchObject({ title: 'Ready to close', message: '9 guest stay(s) in house.' });
  expect(dayState(open)).toMatchObject({ title: '2 thing(s) to check before closing', tone: 'warning' });
  expect(dayState({ ...open, canClose: false })).toMatchObject({
    title: '11 Jan cannot be closed yet',
    message: 'It can be closed from that day on (today is 12 Jan).',
  });
  expect(lagNotice(day)).toBeNull();
  expect(lagNotice({ ...day, daysBehind: 1 })).toMatchObject({
    title: 'Business date is 1 day behind',
    message: expect.stringMatching(/^Each run closes one day\. Run it 1 time to reach 12 Jan;/),
  });
  expect(lagNotice({ ...day, daysBehind: 3 })?.title).toBe('Business date is 3 days behind');
});

test('where an unsettled order was served', () => {
  const order = { id: '1', orderNumber: 118, total: '1260.00', status: 'in_kitchen' };
  expect(orderLine({ ...order, roomNumber: '204', tableNumber: '7' })).toBe(
    '118 · Room 204 · ₹1,260.00 · In Kitchen',
  );
  expect(orderLine({ ...order, tableNumber: '7' })).toContain('Table 7');
  expect(orderLine(order)).toContain('Walk-in');
});

test.each([
  [[], []],
  [
    ['200', 50, -30],
    [100, 25, 0],
  ],
  [
    [0, -10],
    [0, 0],
  ],
])('the bars of %j', (revenues, bars) => {
  expect(revenueBars(revenues.map((totalRevenue) => ({ totalRevenue })))).toEqual(bars);
});
