/*
 * Pins how amounts read as text and how they convert. An empty text counts as 0, while null and
 * unreadable text give a dash.
 */
import { convertCurrency, formatConvertedCurrency, formatCurrency } from './currency';

// An unlisted code is shown in dollars, yet KRW still drops the decimals: 1500 gives "$1,500".
test.each([
  [1234.5, 'inr', '₹1,234.50'],
  [1234.5, 'JPY', '¥1,235'],
  ['99.999', undefined, '$100.00'],
  ['', 'USD', '$0.00'],
  [-0.001, 'USD', '$0.00'],
  [-5, 'USD', '-$5.00'],
  [1500, 'XYZ', '$1,500.00'],
  [1500, 'krw', '$1,500'],
  [null, 'USD', '—'],
  ['soon', 'USD', '—'],
  [NaN, 'USD', '—'],
])('%p in %p shows as %s', (amount, code, text) => {
  expect(formatCurrency(amount, code)).toBe(text);
});

test('converts by way of the US dollar, unrounded', () => {
  expect(convertCurrency(835, 'INR', 'usd')).toBe(10);
  expect(convertCurrency(10, 'XYZ', 'INR')).toBe(835);
  expect(convertCurrency(10, 'USD', 'EUR')).toBe(10 * 0.92);
  expect(convertCurrency(800, 'INR', 'inr')).toBe(800);
  // 1000 / 83.5 * 155 is 1856.28…, rounded only when shown.
  expect(formatConvertedCurrency(1000, 'INR', 'JPY')).toBe('¥1,856');
  expect(formatConvertedCurrency(undefined, 'INR', 'JPY')).toBe('—');
});
