import { auditWarnings, otherDay, summarizeDays } from './business-day-rules';
import type { DailyReportRow } from './records/business-day';

const day = (row: Partial<DailyReportRow>): DailyReportRow => ({
  businessDate: '2025-03-01',
  totalRevenue: 0,
  occupiedRooms: 0,
  occupancyPercent: 0,
  revenueByCategory: {},
  paymentsByMethod: {},
  ...row,
});

test('days are added up whatever form their amounts have', () => {
  const rows = [
    day({
      totalRevenue: '12000.50',
      occupiedRooms: 4,
      occupancyPercent: '50',
      revenueByCategory: { room: '10000', fnb: 2000 },
      paymentsByMethod: { cash: '100' },
    }),
    day({
      totalRevenue: 'n/a',
      occupancyPercent: 100,
      revenueByCategory: { fnb: 500 },
      paymentsByMethod: { upi: 7, cash: 1 },
    }),
    day({}),
  ];
  expect(summarizeDays(rows)).toEqual({
    revenue: 12000.5,
    roomNights: 4,
    roomRevenue: 10000,
    adr: 2500,
    occupancy: 50,
    byCategory: { room: 10000, fnb: 2500 },
    byMethod: { cash: 101, upi: 7 },
  });
});

test('no days', () => {
  const none = { revenue: 0, roomNights: 0, roomRevenue: 0, adr: 0, occupancy: 0 };
  expect(summarizeDays([])).toEqual({ ...none, byCategory: {}, byMethod: {} });
});

test('what is still open before a day is closed', () => {
  const arrival = { id: 'a', arrivalDate: '2025-03-01' };
  const departure = { id: 'd', departureDate: '2025-03-01' };
  const desk = { pendingArrivals: [arrival], overdueDepartures: [departure, departure] };
  const order = { id: 'o', orderNumber: '1', total: 5, status: 'served' };
  const fnb = { unsettledOrders: [order], openShifts: [1], folioMismatches: [], pendingUpiPayments: [1, 2] };
  const settled = { unsettledOrders: [], openShifts: [], folioMismatches: [], pendingUpiPayments: [] };
  expect(auditWarnings({ ...desk, fnb: settled })).toEqual([
    '1 arrival(s) not checked in',
    '2 overdue departure(s)',
  ]);
  expect(auditWarnings({ pendingArrivals: [], overdueDepartures: [], fnb })).toEqual([
    '1 unsettled restaurant order(s)',
    '1 cashier till(s) still open',
    '2 UPI payment(s) waiting for verification',
  ]);
});

test('a business day is named while it isn’t today', () => {
  const businessDate = '2025-03-10';
  const days = ['2025-03-10', '2025-03-11', null].map((calendarDate) =>
    otherDay({ businessDate, calendarDate }),
  );
  expect(days).toEqual([null, 'on 10 Mar', null]);
});
