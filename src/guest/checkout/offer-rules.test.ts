/*
 * Checks how a typed coupon code is cleaned, which offers can be picked as coupons and how an
 * offer's limits are worded.
 */
import { couponOffers, couponText, offerTerms } from './offer-rules';

test.each([
  ['summer_10', 'SUMMER_10'],
  ['a b.c', 'ABC'],
  ['ten-10%é', 'TEN-10'],
])('%j is typed as %s', (typed, text) => {
  expect(couponText(typed)).toBe(text);
});

test('only coupons with a code can be picked', () => {
  const coupon = { id: '1', kind: 'COUPON', code: 'UNWIND12' };
  // Each of these fails one half of the filter: the first has the wrong kind, the second has no
  // code.
  const others = [
    { id: '2', kind: 'DEAL', code: 'X' },
    { id: '3', kind: 'COUPON', code: '' },
  ];
  expect(couponOffers([...others, coupon])).toEqual([coupon]);
});

test('the terms name what limits the offer', () => {
  // One night and an amount of '0.00' limit nobody, so neither is named.
  const free = { id: '1', minStayNights: 1, minBookingAmount: '0.00', firstBookingOnly: false };
  expect(offerTerms(free, 'INR')).toBe('');
  const limited = { id: '2', minStayNights: 2, minBookingAmount: 6000, firstBookingOnly: true };
  expect(offerTerms({ ...limited, bookingEndAt: '2028-03-05' }, 'INR')).toBe(
    'Min ₹6,000.00 · 2+ nights · First booking only · Book by Mar 5, 2028',
  );
});
