// Dates and times are read and written by hand: the phone's engine, Node and browsers differ in what Date.parse
// accepts and in how they spell times.

export const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

export const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

const MONTH_NAMES = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

/** "March 2025" of a "YYYY-MM-DD" text. */
export const monthLabel = (date: string) =>
  `${MONTH_NAMES[Number(date.slice(5, 7)) - 1] ?? ''} ${date.slice(0, 4)}`;

/** "Sun" to "Sat"; empty for a text that is no date. */
export function weekday(date: string): string {
  const midnight = utcMidnight(date);
  return midnight === null ? '' : (WEEKDAYS[new Date(midnight).getUTCDay()] ?? '');
}

export const twoDigits = (value: number) => String(value).padStart(2, '0');

/** Midnight UTC of a "YYYY-MM-DD" text in milliseconds, or null when it names no day of the calendar. */
export function utcMidnight(date: string): number | null {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(date)) return null;
  const time = Date.parse(`${date}T00:00:00Z`);
  // Some engines roll 30 February over into March.
  return !Number.isNaN(time) && utcDateText(time) === date ? time : null;
}

/** Half a date is none, and neither is "05/10/2026", which is 10 May to some. */
export const areDates = (...texts: string[]) => texts.every((text) => utcMidnight(text) !== null);

export function utcDateText(time: number): string {
  return new Date(time).toISOString().slice(0, 10);
}

const DATE_TIME =
  /^(\d{4}-\d{2}-\d{2})[T ](\d{2}:\d{2})(:\d{2})?(?:\.(\d+))?(?:(Z)|([+-]\d{2}):?(\d{2})?)?$/i;

/**
 * An ISO-8601 text in milliseconds, or null when it is none. A date alone is midnight UTC, a date and time without an
 * offset is local.
 */
export function instantOf(text: string): number | null {
  const match = DATE_TIME.exec(text);
  if (!match) return utcMidnight(text);
  const [, date = '', minutes, seconds = ':00', fraction = '', utc, offsetHours, offsetMinutes = '00'] =
    match;
  if (utcMidnight(date) === null) return null;
  const zone = utc ? 'Z' : offsetHours ? `${offsetHours}:${offsetMinutes}` : '';
  const milliseconds = fraction.slice(0, 3).padEnd(3, '0');
  const time = Date.parse(`${date}T${minutes}${seconds}.${milliseconds}${zone}`);
  return Number.isNaN(time) ? null : time;
}
