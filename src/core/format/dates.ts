/*
 * Reads, shifts and prints the dates of a stay. Text goes in and text comes out: day arithmetic
 * passes through a local Date, while nights and display pass through instants in milliseconds.
 * Display functions give a dash for an empty text and return an unreadable one unchanged.
 */
import { instantOf, MONTHS, twoDigits, utcMidnight } from './calendar';

// Stay dates of the phone's own calendar. Operations dates (display.ts) and offline bookings count differently.

type Text = string | null | undefined;

export function toLocalDateString(point: Date): string {
  const year = String(point.getFullYear()).padStart(4, '0');
  return `${year}-${twoDigits(point.getMonth() + 1)}-${twoDigits(point.getDate())}`;
}

/** Local midnight of the day the text begins with; a day beyond its month rolls over. */
export function parseLocalDate(text: Text): Date | null {
  const match = /^(\d{4})-(\d{2})-(\d{2})/.exec(text ?? '');
  return match ? new Date(Number(match[1]), Number(match[2]) - 1, Number(match[3])) : null;
}

/** Counts from today when the text names no day. */
export function addDaysToDateString(text: Text, days: number): string {
  const date = parseLocalDate(text) ?? new Date();
  // setDate carries over month and year ends and counts calendar days, so a day of 23 or 25 hours
  // does not shift the result.
  date.setDate(date.getDate() + days);
  return toLocalDateString(date);
}

export function getDefaultCheckInDate(): string {
  return addDaysToDateString(null, 1);
}

/**
 * Three days from today, which is two nights after the default check-in.
 */
export function getDefaultCheckOutDate(): string {
  return addDaysToDateString(null, 3);
}

/**
 * A started day counts as a whole night, and the result is at least 1, also for equal, reversed or
 * unreadable dates.
 */
export function calculateNights(checkIn: Text, checkOut: Text): number {
  const from = instantOf(checkIn ?? '');
  const to = instantOf(checkOut ?? '');
  if (from === null || to === null) return 1;
  return Math.max(1, Math.ceil((to - from) / 86_400_000));
}

const dayText = (year: number, month: number, day: number) => `${MONTHS[month]} ${day}, ${year}`;

export function formatDate(text: Text): string {
  if (!text) return '—';
  // A bare date is read back in UTC, as it was made. Local getters would show the day before
  // anywhere west of Greenwich.
  const day = utcMidnight(text);
  if (day !== null) {
    const date = new Date(day);
    return dayText(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate());
  }
  const instant = instantOf(text);
  if (instant === null) return text;
  const date = new Date(instant);
  return dayText(date.getFullYear(), date.getMonth(), date.getDate());
}

export function formatDateTime(text: Text): string {
  if (!text) return '—';
  const instant = instantOf(text);
  if (instant === null) return text;
  const date = new Date(instant);
  const hours = date.getHours();
  // Hours 0 and 12 both leave 0 after % 12 and become 12: 00:05 is "12:05 AM", 12:00 is "12:00
  // PM".
  const time = `${twoDigits(hours % 12 || 12)}:${twoDigits(date.getMinutes())} ${hours < 12 ? 'AM' : 'PM'}`;
  return `${dayText(date.getFullYear(), date.getMonth(), date.getDate())}, ${time}`;
}
