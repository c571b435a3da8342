/*
 * Pins the texts and figures that the operations screens show, in New York time. Missing values
 * give a dash, or 0 where a number is wanted, and unreadable dates come back as written. Only
 * addDaysIso throws.
 */
import {
  addDaysIso,
  dateWithYear,
  guestBalance,
  isForeignNational,
  label,
  minutesSince,
  minutesUntil,
  money,
  shortDate,
  timeOfDay,
  timeOrDay,
} from './display';

// Only the first letter of a word is raised; the rest stays, so "IN_HOUSE" keeps its capitals.
test('wire values become words', () => {
  const values = ['checked_in', 'no-show', 'IN_HOUSE', '', null];
  expect(values.map(label)).toEqual(['Checked In', 'No-Show', 'IN HOUSE', '—', '—']);
});

// The sum in the fifth row is a tiny negative number, which must not show as "-₹0.00". "RUPEE" is
// no well-formed currency code, so the plain fallback with the code in front is used.
test.each([
  [1234567.5, undefined, '₹12,34,567.50'],
  ['12.5', '', '₹12.50'],
  [null, 'INR', '₹0.00'],
  ['soon', 'INR', '₹0.00'],
  [0.1 + 0.2 - 0.3 - 1e-16, 'INR', '₹0.00'],
  [12.5, 'RUPEE', 'RUPEE 12.50'],
])('%p in %p shows as %s', (amount, currency, text) => {
  expect(money(amount, currency)).toBe(text);
});

// A bare date keeps its written day, but its time is that of UTC midnight, 19:00 in New York.
test.each([
  ['2028-12-31', '31 Dec', '19:00'],
  ['2028-03-05T05:05:00Z', '05 Mar', '00:05'],
  ['2028-03-05T02:30:00Z', '04 Mar', '21:30'],
  ['soon', 'soon', 'soon'],
  ['', '—', '—'],
])('%s shows as %s and %s', (text, date, time) => {
  expect(shortDate(text)).toBe(date);
  expect(timeOfDay(text)).toBe(time);
});

test.each([
  // 31 December in New York, where these tests run.
  ['2026-01-01T03:30:00Z', '31 Dec 2025'],
  ['2026-10-05', '05 Oct 2026'],
  ['soon', 'soon'],
  [null, '—'],
])('the year of %p is that of the day shown: %s', (text, shown) => {
  expect(dateWithYear(text)).toBe(shown);
});

// Midnight in New York is 05:00 UTC here, so the two moments lie on either side of a change of
// day.
test('a time of another day is told with it', () => {
  const placed = '2028-03-05T02:30:00Z';
  const asSeen = (now: string) => timeOrDay(placed, Date.parse(now));
  expect([asSeen('2028-03-05T04:59:00Z'), asSeen('2028-03-05T05:01:00Z')]).toEqual(['21:30', '04 Mar 21:30']);
});

test('days are added on the calendar, and what is no date fails', () => {
  expect(addDaysIso('2028-02-28', 1)).toBe('2028-02-29');
  expect(addDaysIso('2028-02-28', 2)).toBe('2028-03-01');
  expect(addDaysIso('2028-01-01', -1)).toBe('2027-12-31');
  for (const bad of ['', '2028-13-01', '2027-02-29']) expect(() => addDaysIso(bad, 1)).toThrow(RangeError);
});

// 119 seconds ago is one full minute, and a stamp still ahead gives 0. Looking ahead, halves round
// upwards: -2.5 becomes -2 and 2.5 becomes 3.
test('minutes are counted back from now, and ahead of it to the nearest', () => {
  const now = Date.parse('2028-03-05T12:00:00Z');
  const inSeconds = (seconds: number) => new Date(now + seconds * 1000).toISOString();
  expect([-119, 60].map((seconds) => minutesSince(inSeconds(seconds), now))).toEqual([1, 0]);
  expect([-150, -90, -20, 150].map((seconds) => minutesUntil(inSeconds(seconds), now))).toEqual([
    -2, -1, 0, 3,
  ]);
  expect([minutesSince('soon', now), minutesUntil('soon', now)]).toEqual([0, null]);
});

// 10 and 20 paise make 30, where 0.1 + 0.2 would give 0.30000000000000004. The company folio is
// left out, and a null balance adds nothing.
test('a guest owes what the guest folios add up to, to the paisa', () => {
  const folios = [
    { type: 'guest', balance: 0.1 },
    { type: 'guest', balance: '0.2' },
    { type: 'company', balance: 500 },
    { type: 'guest', balance: null },
  ];
  expect(guestBalance(folios)).toBe(0.3);
  expect(guestBalance(null)).toBe(0);
});

test('a guest is foreign only with a nationality other than Indian', () => {
  expect([' in ', 'us', '', null].map(isForeignNational)).toEqual([false, true, false, false]);
});
