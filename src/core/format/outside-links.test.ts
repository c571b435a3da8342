/*
 * Pins which links are passed on and which become null.
 */
import { phoneLink, safeHttpsUrl, safeUpiLink } from './outside-links';

// The blank in "The Haveli" alone refuses the third row. In the fifth, the UPI address stands
// inside another link, and the pattern must match from the first character. A phone number needs
// five digits in a row once other characters are dropped.
test.each([
  [safeUpiLink, 'upi://pay?pa=haveli@okhdfc&am=450.00', 'upi://pay?pa=haveli@okhdfc&am=450.00'],
  [safeUpiLink, 'UPI://pay?pa=a@b', 'UPI://pay?pa=a@b'],
  [safeUpiLink, 'upi://pay?pa=a@b&pn=The Haveli', null],
  [safeUpiLink, 'upi://mandate?pa=a@b', null],
  [safeUpiLink, 'https://evil.example/?upi://pay?pa=a@b', null],
  [safeHttpsUrl, ' https://reviews.example/haveli ', 'https://reviews.example/haveli'],
  [safeHttpsUrl, 'http://reviews.example', null],
  [safeHttpsUrl, 'javascript:alert(1)//https://a.example', null],
  [safeHttpsUrl, null, null],
  [phoneLink, '+91 98765 43210', 'tel:+919876543210'],
  [phoneLink, 'Desk: 12-34-56', 'tel:123456'],
  [phoneLink, '1234', null],
  [phoneLink, undefined, null],
])('%p takes %p as %p', (check, text, link) => {
  expect(check(text)).toBe(link);
});
