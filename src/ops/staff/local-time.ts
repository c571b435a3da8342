import { twoDigits } from '@/core/format/calendar';
import { toLocalDateString } from '@/core/format/dates';

// Staff type times as their own clock shows them; the server keeps instants.

/** The instant in milliseconds, or null when no such minute exists. */
export function parseLocalDateTime(dateText: string, timeText: string): number | null {
  const date = /^(\d{4})-(\d{2})-(\d{2})$/.exec(dateText.trim());
  const time = /^(\d{1,2}):(\d{2})$/.exec(timeText.trim());
  if (!date || !time) return null;
  const [hour, minute] = [Number(time[1]), Number(time[2])];
  if (hour > 23 || minute > 59) return null;
  const point = new Date(Number(date[1]), Number(date[2]) - 1, Number(date[3]), hour, minute);
  // A day beyond its month would roll over.
  return toLocalDateString(point) === date[0] ? point.getTime() : null;
}

export function localParts(instant: number): { date: string; time: string } {
  const point = new Date(instant);
  return {
    date: toLocalDateString(point),
    time: `${twoDigits(point.getHours())}:${twoDigits(point.getMinutes())}`,
  };
}
