/*
 * Checks the limits of a date range, the list of its dates and the shift of its end when the start
 * moves.
 */
import {
  defaultMatrixRange,
  matrixRangeDates,
  matrixRangeError,
  withMatrixStart,
} from './matrix-range-rules';

// 2028 is a leap year, so the first row spans exactly the 366 days allowed and the second one
// more.
test.each([
  ['2028-01-01', '2029-01-01', null],
  ['2028-01-01', '2029-01-02', 'Pick at most 366 days at a time.'],
  ['2025-03-10', '2025-03-10', null],
  ['2025-03-10', '2025-03-09', 'End date must be on or after the start date.'],
  ['2025-02-29', 'soon', 'Pick a valid start and end date.'],
  ['2025-3-01', '2025-03-05', 'Pick a valid start and end date.'],
])('from %s to %s: %p', (start, end, error) => {
  expect(matrixRangeError(start, end)).toBe(error);
  // The list is empty exactly when there is an error.
  expect(matrixRangeDates(start, end).length === 0).toBe(error !== null);
});

test('a new range shows 14 dates, also over the change to summer time', () => {
  expect(defaultMatrixRange('2025-12-25')).toEqual({ startDate: '2025-12-25', endDate: '2026-01-07' });
  const { startDate, endDate } = defaultMatrixRange('2025-03-01');
  expect(matrixRangeDates(startDate, endDate)).toHaveLength(14);
  expect(matrixRangeDates('2025-02-27', '2025-03-02')).toEqual([
    '2025-02-27',
    '2025-02-28',
    '2025-03-01',
    '2025-03-02',
  ]);
});

test.each([
  ['2025-03-05', '2025-03-10'],
  ['2025-03-10', '2025-03-10'],
  ['2025-03-20', '2025-03-29'],
])('a start on %s ends the range on %s', (startDate, endDate) => {
  // This range spans 9 days, so a start on the 20th, past its end, gives the 29th.
  const range = { startDate: '2025-03-01', endDate: '2025-03-10' };
  expect(withMatrixStart(range, startDate)).toEqual({ startDate, endDate });
});
