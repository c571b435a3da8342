import { instantOf, twoDigits } from '@/core/format/calendar';
import type { Tone } from '@/core/ui/tones';
import type { AttendanceDay, AttendanceShift, ShiftStatus } from './records/attendance';
import type { AttendanceAction } from './service/closed-values';

export const SHIFT_STATUS: Readonly<Record<ShiftStatus, { label: string; tone: Tone }>> = {
  working: { label: 'Working', tone: 'success' },
  on_break: { label: 'On break', tone: 'warning' },
  checked_out: { label: 'Checked out', tone: 'neutral' },
  missed_checkout: { label: 'Missed checkout', tone: 'danger' },
  on_leave: { label: 'On leave', tone: 'info' },
  absent: { label: 'Not marked', tone: 'neutral' },
};

export interface ShiftSeconds {
  worked: number;
  /** Of the break that is running. */
  onBreak: number;
  /** Of all breaks. */
  breaks: number;
}

type Times = Pick<
  AttendanceShift,
  'checkInAt' | 'checkOutAt' | 'workedSeconds' | 'breakSeconds' | 'openBreak'
>;

/** `now` is the server's: a phone with a wrong clock would show a wrong time worked. */
export function liveShiftSeconds(shift: Times | null | undefined, now: number): ShiftSeconds {
  if (!shift) return { worked: 0, onBreak: 0, breaks: 0 };
  const { openBreak } = shift;
  const breakSeconds = shift.breakSeconds ?? 0;
  if (shift.checkOutAt) return { worked: shift.workedSeconds ?? 0, onBreak: 0, breaks: breakSeconds };

  const secondsSince = (instant: string) => Math.max(0, (now - (instantOf(instant) ?? now)) / 1000);
  const onBreak = openBreak ? secondsSince(openBreak.startedAt) : 0;
  const breaks = breakSeconds + onBreak;
  return { worked: Math.max(0, secondsSince(shift.checkInAt) - breaks), onBreak, breaks };
}

/** What the staff member can do now. */
export function attendanceActions(
  day: Pick<AttendanceDay, 'eligible' | 'shift'> | null | undefined,
): AttendanceAction[] {
  if (!day?.eligible) return [];
  if (!day.shift) return ['check-in'];
  if (day.shift.checkOutAt || day.shift.status === 'missed_checkout') return [];
  return [day.shift.openBreak ? 'end-break' : 'start-break', 'check-out'];
}

/** Whether the day shows what the action was for. That it isn't offered any more can have other reasons. */
export function isMarked(action: AttendanceAction, { shift }: Pick<AttendanceDay, 'shift'>): boolean {
  if (!shift) return false;
  if (action === 'check-out') return !!shift.checkOutAt;
  if (action === 'check-in') return true;
  return !!shift.openBreak === (action === 'start-break');
}

/** "1h 05m". */
export function formatDuration(seconds: number | null | undefined): string {
  if (seconds == null || !Number.isFinite(seconds)) return '—';
  const minutes = Math.max(0, Math.floor(seconds / 60));
  const hours = Math.floor(minutes / 60);
  return hours > 0 ? `${hours}h ${twoDigits(minutes % 60)}m` : `${minutes}m`;
}

export const formatMinutes = (minutes: number | null | undefined): string =>
  formatDuration(minutes && minutes * 60);

/** "1:02:05". */
export function formatClock(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  return `${Math.floor(whole / 3600)}:${twoDigits(Math.floor(whole / 60) % 60)}:${twoDigits(whole % 60)}`;
}
