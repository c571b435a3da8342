import { hotelOf } from '@/core/testing/records';
import { addressLine } from './property-rules';

test.each([
  ['194101', 'Fort Road, Leh, Ladakh 194101, India'],
  ['', 'Fort Road, Leh, Ladakh, India'],
])('an address with the postal code "%s"', (postalCode, line) => {
  const hotel = { addressLine1: 'Fort Road', city: 'Leh', state: 'Ladakh', country: 'India', postalCode };
  expect(addressLine(hotelOf(hotel))).toBe(line);
});
