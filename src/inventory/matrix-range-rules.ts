import { areDates, utcDateText, utcMidnight } from '@/core/format/calendar';
import { addDaysToDateString } from '@/core/format/dates';

// The dates that the calendar shows at a time, both ends included.

interface MatrixRange {
  startDate: string;
  endDate: string;
}

const DAY_MS = 86_400_000;

/** From the first date to the last, which makes one date more. */
export const MATRIX_MAX_DAYS = 366;
export const MATRIX_DEFAULT_NIGHTS = 14;

export function defaultMatrixRange(startDate: string): MatrixRange {
  return { startDate, endDate: addDaysToDateString(startDate, MATRIX_DEFAULT_NIGHTS - 1) };
}

/** Negative when the second date is earlier. */
export function matrixSpanDays(from: string, to: string): number {
  return Math.round(((utcMidnight(to) ?? NaN) - (utcMidnight(from) ?? NaN)) / DAY_MS);
}

export function matrixRangeError(startDate: string, endDate: string): string | null {
  if (!areDates(startDate, endDate)) return 'Pick a valid start and end date.';
  if (endDate < startDate) return 'End date must be on or after the start date.';
  const isTooLong = matrixSpanDays(startDate, endDate) > MATRIX_MAX_DAYS;
  return isTooLong ? `Pick at most ${MATRIX_MAX_DAYS} days at a time.` : null;
}

export function matrixRangeDates(startDate: string, endDate: string): string[] {
  const start = utcMidnight(startDate);
  if (start === null || matrixRangeError(startDate, endDate)) return [];
  const count = matrixSpanDays(startDate, endDate) + 1;
  return Array.from({ length: count }, (_, index) => utcDateText(start + index * DAY_MS));
}

/** A start after the end moves the whole range. */
export function withMatrixStart({ startDate, endDate }: MatrixRange, newStart: string): MatrixRange {
  if (newStart <= endDate) return { startDate: newStart, endDate };
  const span = Math.max(0, matrixSpanDays(startDate, endDate));
  return { startDate: newStart, endDate: addDaysToDateString(newStart, span) };
}
