/*
 * Pins which typed texts count as numbers, as a whole or at their start, and which are refused
 * rather than cut short.
 */
import {
  leadingMoneyOf,
  leadingNumberOf,
  moneyOf,
  numberOf,
  separatorIssue,
  wholeNumber,
} from './number-text';

// The last row is above Number.MAX_SAFE_INTEGER, where digits would be lost.
test.each([
  ['1200', 1200],
  [' 7.5 ', 7.5],
  ['7.', 7],
  ['.5', 0.5],
  ['-3', -3],
  ['1,200', null],
  ['120 per night', null],
  ['1.500.00', null],
  ['1e3', null],
  ['', null],
  ['12345678901234567', null],
])('%p reads as %p', (text, number) => {
  expect(numberOf(text)).toBe(number);
});

test('a count has digits alone and keeps within its bounds', () => {
  expect([' 07 ', '1', '20'].map((text) => wholeNumber(text, 1, 20))).toEqual([7, 1, 20]);
  for (const text of ['', '0', '21', '2.5', '-3', '1e1', '1,2', '2 rooms']) {
    expect(wholeNumber(text, 1, 20)).toBeNull();
  }
  expect(wholeNumber('99999999999999999999')).toBeNull();
});

// "4500, net" is refused although no digit follows the comma, and "1e999" because it overflows to
// Infinity.
test.each([
  ['120 per night', 120],
  [' 12.5', 12.5],
  ['1.2.3', 1.2],
  ['-5', -5],
  ['4,500', null],
  ['4500, net', null],
  ['4 500', null],
  ['12.5,3', null],
  ['1e999', null],
  ['Infinity', null],
  ['net 120', null],
  ['', null],
])('%p begins with %p', (text, number) => {
  expect(leadingNumberOf(text)).toBe(number);
});

// Commas go only where they group digits: "249,50" ends in two digits and "0,500" starts with a
// zero, so both keep theirs and are refused.
test.each([
  ['28,784', 28784, 28784],
  [' 1,00,000.50 ', 100000.5, 100000.5],
  ['-1,200', -1200, -1200],
  ['4,500 per night', null, 4500],
  ['120 per night', null, 120],
  ['249,50', null, null],
  ['0,500', null, null],
  ['1,234,56', null, null],
  ['1,2345', null, null],
  ['4 500', null, null],
])('the amount %p is %p as a whole, and %p at its start', (text, whole, start) => {
  expect([moneyOf(text), leadingMoneyOf(text)]).toEqual([whole, start]);
  // The hint must appear exactly where no amount can be read at the start.
  expect(separatorIssue(text)).toEqual(start === null ? expect.stringContaining('without commas') : null);
});
