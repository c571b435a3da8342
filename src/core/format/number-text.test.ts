import { leadingNumberOf, numberOf, wholeNumber } from './number-text';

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
