const DAY = 86_400_000;

/** The sample hotels are all in India: their clocks stand 5½ hours before UTC. */
const CLOCK = '+05:30';

/** The calendar day at the hotels. */
export function hotelDate(instant: Date): string {
  return new Date(instant.getTime() + 5.5 * 3_600_000).toISOString().slice(0, 10);
}

export function hotelTime(date: string, time: string): Date {
  return new Date(`${date}T${time}:00${CLOCK}`);
}

export function addDays(date: string, days: number): string {
  return new Date(Date.parse(date) + days * DAY).toISOString().slice(0, 10);
}

export function nightsOf(checkIn: string, checkOut: string): string[] {
  const count = Math.max(0, Math.round((Date.parse(checkOut) - Date.parse(checkIn)) / DAY));
  return Array.from({ length: count }, (_, index) => addDays(checkIn, index));
}

/** 0 is Sunday. */
export function weekday(date: string): number {
  return new Date(date).getUTCDay();
}
