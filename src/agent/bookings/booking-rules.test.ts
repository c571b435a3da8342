import { bookingOf } from '@/core/testing/records';
import { confirmationText, matchingBookings } from './booking-rules';

const booking = bookingOf({
  id: 'b1',
  bookingReference: 'TLV-28ID8X',
  hotel: { name: 'Deccan Gate' },
  guestDetails: [{ firstName: 'Sunil', lastName: 'Bhosale', email: 'sunil@mail.example' }],
  roomType: 'Executive Room',
});

test.each([
  ['', true],
  ['  ', true],
  ['28id', true],
  ['BHOS', true],
  ['deccan g', true],
  ['sunil ', false],
  ['executive', false],
])('the filter "%s"', (typed, isFound) => {
  expect(matchingBookings([booking], typed)).toEqual(isFound ? [booking] : []);
});

test('the text for the client has a line for what is missing', () => {
  expect(confirmationText(booking).split('\n').slice(-1)).toEqual(['Guest:  ']);
});

test.each([
  ['confirmed', 'Talvor Razedo Booking Confirmation'],
  ['pending', 'Talvor Razedo Booking'],
  ['cancelled', 'Talvor Razedo Booking Cancelled'],
] as const)('the client reads of a booking that is %s: %s', (status, title) => {
  expect(confirmationText(bookingOf({ ...booking, status })).split('\n')[0]).toBe(title);
});
