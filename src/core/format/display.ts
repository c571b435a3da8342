import { instantOf, MONTHS, twoDigits, utcDateText, utcMidnight } from './calendar';
import { moneyText } from './money-text';

// How the operations screens and the guest links show values.

type Text = string | null | undefined;

export function label(value: Text): string {
  if (!value) return '—';
  return value
    .replaceAll('_', ' ')
    .replace(/[A-Za-z0-9]+/g, (word) => word.charAt(0).toUpperCase() + word.slice(1));
}

export function money(amount: number | string | null | undefined, currency?: Text): string {
  const number = Number(amount);
  const value = Number.isFinite(number) ? number : 0;
  const code = currency || 'INR';
  try {
    return moneyText('en-IN', value, code, { maximumFractionDigits: 2 });
  } catch {
    return `${code} ${value.toFixed(2)}`;
  }
}

export function shortDate(text: Text): string {
  return dayOf(text).shown;
}

/** Day, month and year of one and the same date: "05 Oct 2026". */
export function dateWithYear(text: Text): string {
  const { shown, year } = dayOf(text);
  return year ? `${shown} ${year}` : shown;
}

/** An instant counts as the day that the phone's calendar has then. Without a year the text could not be read. */
function dayOf(text: Text): { shown: string; year?: string } {
  if (!text) return { shown: '—' };
  const written = /^(\d{4})-(\d{2})-(\d{2})$/.exec(text);
  if (written) {
    const [, year, month = '', day = ''] = written;
    return { shown: `${day} ${MONTHS[Number(month) - 1] ?? month}`, year };
  }
  const instant = instantOf(text);
  if (instant === null) return { shown: text };
  const date = new Date(instant);
  return {
    shown: `${twoDigits(date.getDate())} ${MONTHS[date.getMonth()]}`,
    year: String(date.getFullYear()),
  };
}

export function timeOfDay(text: Text): string {
  if (!text) return '—';
  const instant = instantOf(text);
  if (instant === null) return text;
  const date = new Date(instant);
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

/** "12 Jan 14:05" */
export const dayAndTime = (text: Text): string => `${shortDate(text)} ${timeOfDay(text)}`;

/** "14:05", but "12 Jan 14:05" from another day on. `now` in milliseconds. */
export const timeOrDay = (text: Text, now: number = Date.now()): string =>
  shortDate(text) === shortDate(new Date(now).toISOString()) ? timeOfDay(text) : dayAndTime(text);

/** Throws for anything but a real calendar date: a wrong business date must not travel on. */
export function addDaysIso(date: string, days: number): string {
  const midnight = utcMidnight(date);
  if (midnight === null) throw new RangeError(`Not a calendar date: ${date}`);
  return utcDateText(midnight + days * 86_400_000);
}

export function minutesSince(stamp: Text, now: number = Date.now()): number {
  const instant = instantOf(stamp ?? '');
  return instant === null ? 0 : Math.max(0, Math.floor((now - instant) / 60_000));
}

export function minutesUntil(stamp: Text, now: number = Date.now()): number | null {
  const instant = instantOf(stamp ?? '');
  // Adding 0 turns the -0 of "20 seconds ago" into 0.
  return instant === null ? null : Math.round((instant - now) / 60_000) + 0;
}

interface FolioBalance {
  type?: string | null;
  balance?: number | string | null;
}

/** Added up in paise, so that 0.1 and 0.2 owe 0.3. */
export function guestBalance(folios: readonly FolioBalance[] | null | undefined): number {
  const paise = (folios ?? [])
    .filter((folio) => folio.type === 'guest')
    .reduce((sum, folio) => sum + (Math.round(Number(folio.balance) * 100) || 0), 0);
  return paise / 100;
}

export function isForeignNational(countryCode: Text): boolean {
  const code = (countryCode ?? '').trim().toUpperCase();
  return code !== '' && code !== 'IN';
}
