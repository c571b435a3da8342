/*
 * Checks stay dates against a phone set to New York time, where the UTC day and the local day
 * differ every evening. The expected texts hold in that time zone only.
 */
import {
  addDaysToDateString,
  calculateNights,
  formatDate,
  formatDateTime,
  getDefaultCheckInDate,
  getDefaultCheckOutDate,
  parseLocalDate,
} from './dates';

afterEach(() => jest.useRealTimers());

test('the default stay starts tomorrow on the phone, though UTC is a day ahead', () => {
  // 03:00 UTC on the 31st is 22:00 on the 30th in New York, so today is the 30th and tomorrow the
  // 31st.
  jest.useFakeTimers({ now: new Date('2028-12-31T03:00:00Z') });
  expect(addDaysToDateString('', 0)).toBe('2028-12-30');
  expect(getDefaultCheckInDate()).toBe('2028-12-31');
  expect(getDefaultCheckOutDate()).toBe('2029-01-02');
});

test('a date is read as written, at local midnight', () => {
  expect(parseLocalDate('2028-03-05T23:30:00Z')).toEqual(new Date(2028, 2, 5));
  expect(parseLocalDate('2028-02-30')).toEqual(new Date(2028, 2, 1));
  expect(parseLocalDate('2028-3-5')).toBeNull();
});

// Clocks change on 12 March and 5 November 2028. Adding 24 hours to midnight of 5 November would
// end at 23:00 on the same day.
test('daylight saving shifts no day', () => {
  expect(addDaysToDateString('2028-03-11', 1)).toBe('2028-03-12');
  expect(addDaysToDateString('2028-03-13', -1)).toBe('2028-03-12');
  expect(addDaysToDateString('2028-11-05', 1)).toBe('2028-11-06');
});

// Noon on the 5th to 13:00 on the 7th is 49 hours, which rounds up to 3 nights.
test.each([
  ['2028-03-05', '2028-03-08', 3],
  ['2028-03-05', '2028-03-05', 1],
  ['2028-03-05', '2028-03-01', 1],
  ['2028-03-05T12:00:00Z', '2028-03-07T13:00:00Z', 3],
  ['2028-03-05', 'later', 1],
])('from %s to %s are %i nights', (checkIn, checkOut, nights) => {
  expect(calculateNights(checkIn, checkOut)).toBe(nights);
});

test.each([
  ['2028-03-05', 'Mar 5, 2028', 'Mar 4, 2028, 07:00 PM'],
  ['2028-03-05T02:30:00Z', 'Mar 4, 2028', 'Mar 4, 2028, 09:30 PM'],
  ['2028-03-05T05:05:00.123456+00:00', 'Mar 5, 2028', 'Mar 5, 2028, 12:05 AM'],
  ['2028-03-05 12:00', 'Mar 5, 2028', 'Mar 5, 2028, 12:00 PM'],
  // Browsers would read a date out of this one.
  ['Room 12', 'Room 12', 'Room 12'],
  ['2028-02-30', '2028-02-30', '2028-02-30'],
  [null, '—', '—'],
])('%s shows as %s and %s', (text, date, dateTime) => {
  expect(formatDate(text)).toBe(date);
  expect(formatDateTime(text)).toBe(dateTime);
});
