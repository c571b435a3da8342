/*
 * Checks the way from a checkout path through the sign-in and back. One test builds paths and
 * reads them back, a table lists which return targets are accepted, and the last covers which
 * roles may use one.
 */
import { UserRole } from '@/core/domain/enums';
import { afterLoginTarget, bookingCheckoutPath, safeBookingReturn } from './return-to';

const CHECKOUT = '/(guest)/booking';

test('a checkout path keeps every given value whole and is accepted back', () => {
  // These values hold characters that would split or end a query if they were not encoded.
  const params = { hotelId: 'a b&c=d/e', note: 'https://x?y#z%2F+é', numRooms: 2 };
  const path = bookingCheckoutPath({ ...params, roomId: '', ratePlanId: undefined, couponCode: null });

  expect(path).toMatch(/^\/\(guest\)\/booking\?hotelId=a%20b%26c%3Dd%2Fe&/);
  expect(Object.fromEntries(new URLSearchParams(path.split('?')[1]))).toEqual({ ...params, numRooms: '2' });
  // Accepted although the note contains a double slash, because encoding turns each slash into %2F
  // and the check looks for the raw pair.
  expect(safeBookingReturn(path)).toBe(path);
  // With no values left there is no question mark either.
  expect(bookingCheckoutPath({ hotelId: '', roomId: undefined })).toBe(CHECKOUT);
});

test.each([
  [CHECKOUT, CHECKOUT],
  [`${CHECKOUT}?hotelId=1`, `${CHECKOUT}?hotelId=1`],
  [[CHECKOUT, 'https://evil.test'], CHECKOUT],
  [['https://evil.test', CHECKOUT], undefined],
  [`${CHECKOUT}s`, undefined],
  [`${CHECKOUT}/../../(admin)`, undefined],
  [`${CHECKOUT}#x`, undefined],
  [` ${CHECKOUT}`, undefined],
  ['/(GUEST)/booking', undefined],
  ['/booking', undefined],
  ['/(agent)', undefined],
  [`//evil.test${CHECKOUT}`, undefined],
  [`https://evil.test${CHECKOUT}`, undefined],
  ['javascript:alert(1)', undefined],
  [`${CHECKOUT}?next=//evil.test`, undefined],
  [`${CHECKOUT}?next=https://evil.test`, undefined],
  [encodeURIComponent(CHECKOUT), undefined],
  ['', undefined],
  [[], undefined],
  [undefined, undefined],
])('the return target %j is taken as %j', (param, accepted) => {
  // Of an array the first entry alone decides, so the same two targets pass or fail by their
  // order.
  expect(safeBookingReturn(param)).toBe(accepted);
});

test('only a guest, or a user without a role, returns to the checkout', () => {
  const landing = (role?: UserRole) => afterLoginTarget(role, CHECKOUT);
  expect([landing(UserRole.GUEST), landing(undefined)]).toEqual([CHECKOUT, CHECKOUT]);
  const others = [UserRole.HOTELIER, UserRole.TRAVEL_AGENT, UserRole.STAFF, UserRole.SUPER_ADMIN];
  // Everyone else lands on the entry route even though a return target was given.
  expect(others.map(landing)).toEqual(['/', '/', '/', '/']);
  expect(afterLoginTarget(UserRole.GUEST, undefined)).toBe('/');
});
