import { reportDates, reportFigures } from './report-rules';

test('a period ends on today’s date in universal time', () => {
  const earlyInIndia = new Date('2026-03-01T22:00:00Z');
  expect(reportDates('30', earlyInIndia)).toEqual({ startDate: '2026-01-30', endDate: '2026-03-01' });
});

test.each([
  [{}, {}, { revenue: 0, bookings: 0, averageRate: 0, occupancy: '0%' }],
  [{ totalRevenue: 1000 }, { occupancyRate: 72.5 }, { averageRate: 0, occupancy: '73%' }],
  [{ revenue: '900.00', bookingsCount: 2 }, { occupancy: 'n/a' }, { averageRate: 450, occupancy: 'n/a' }],
])('%j and %j are read as %j', (income, performance, figures) => {
  expect(reportFigures(income, performance)).toMatchObject(figures);
});
