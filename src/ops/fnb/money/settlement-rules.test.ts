import type { Tender } from '../../core/records/till';
import { buildSettle, parseAmount, tillVariance, upiLink, varianceText } from './settlement-rules';

const PATTERN = 'The reference may only contain letters, digits, spaces, / _ and -.';

test.each<[string, string, string, unknown]>([
  ['cheque', '', 'x', 'Choose how the bill is paid.'],
  ['room', '', '', 'Choose the guest’s room.'],
  ['room', 'r1', '!', { method: 'room', roomUnitId: 'r1', idempotencyKey: 'k' }],
  ['upi', '', ' ', 'Enter the UTR of the credit you saw in your bank or UPI app.'],
  ['card', '', '', 'Enter the card slip or bank reference.'],
  ['bank_transfer', '', '', 'Enter the card slip or bank reference.'],
  ['cash', 'r1', '', { method: 'cash', idempotencyKey: 'k' }],
  ['cash', '', 'ab', PATTERN],
  ['upi', '', ' AX 12/3 ', { method: 'upi', reference: 'AX 12/3', idempotencyKey: 'k' }],
  ['card', '', 'slip#1', PATTERN],
])('settling by %s (room %p, reference %p)', (method, room, reference, expected) => {
  const result = buildSettle(method as Tender, room, reference, 'k');
  expect(result.ok ? result.value : result.error).toEqual(expected);
});

test.each([
  ['1,00,000', 100000],
  ['1,00,000.50', 100000.5],
  ['249,50', null],
  ['1,8', null],
  [' 7 ', 7],
  ['0', 0],
  ['10000000', 10000000],
  ['10000000.01', null],
  ['12.345', null],
  ['-5', null],
  ['.5', null],
  ['', null],
])('the amount typed as %p', (text, amount) => {
  expect(parseAmount(text)).toBe(amount);
});

test('the till is compared in whole paise', () => {
  expect(tillVariance({ expectedCash: '1000.10' }, 1000.1)).toBe(0);
  expect(tillVariance({ expectedCash: null }, 20)).toBe(20);
  expect([0.004, -25.5, 3].map((variance) => varianceText(variance))).toEqual([
    'The till balances.',
    'Short by 25.50',
    'Over by 3.00',
  ]);
  expect(varianceText(-1, (amount) => `₹${amount}`)).toBe('Short by ₹1');
});

test('a UPI payment link', () => {
  expect(upiLink('a@ok', 'Sea & Sun', '120.5', 'Order 7')).toBe(
    'upi://pay?pa=a%40ok&pn=Sea%20%26%20Sun&am=120.50&cu=INR&tn=Order%207',
  );
  expect(upiLink('a@ok', 'S', 'free', '')).toContain('&am=0.00&');
});
