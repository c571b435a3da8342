/*
 * Pins how list options become request parameters and how a party is put into words. The options
 * cover missing, negative, fractional and overlong values; the parties cover singular, plural and
 * a missing number of children.
 */
import { bookingListParams, partyLabel, type BookingListOptions } from './property-bookings-rules';

test.each<[BookingListOptions, object]>([
  [{}, { page: 1, limit: 20 }],
  [
    { page: -3, limit: 0, status: '', search: '  ' },
    { page: 1, limit: 20 },
  ],
  [
    { page: 2.9, limit: 500, status: 'pending', search: ` ${'r'.repeat(70)}` },
    { page: 2, limit: 500, status: 'pending', search: 'r'.repeat(60) },
  ],
])('a page of bookings for %j', (options, params) => {
  expect(bookingListParams(options)).toEqual(params);
});

test('the party in words', () => {
  const parties = [partyLabel(1, 0), partyLabel(2, 1), partyLabel(3, 2), partyLabel(0)];
  expect(parties).toEqual(['1 adult', '2 adults · 1 child', '3 adults · 2 children', '0 adults']);
});
