import { lookUp } from '@/core/domain/look-up';
import { roleLabel } from '@/core/domain/operations/ops-permissions';
import { dayAndTime, timeOfDay, timeOrDay } from '@/core/format/display';
import { counted, factLine, personName, unbroken } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import { formatDuration, formatMinutes, liveShiftSeconds, SHIFT_STATUS } from '../../core/attendance-rules';
import type {
  AttendanceBoard,
  AttendanceReport,
  AttendanceShift,
  ShiftBreak,
  StaffPerson,
  TimeOffRequest,
} from '../../core/records/attendance';
import { timeOffLabel } from '../time-off-rules';

type BoardRow = AttendanceBoard['staff'][number];
type ReportRow = AttendanceReport['staff'][number];

export function staffName(person: Pick<StaffPerson, 'firstName' | 'lastName'> | null | undefined): string {
  return person ? personName(person) : 'Former staff';
}

export function personCaption(person: StaffPerson | null | undefined): string {
  return person ? [person.staffCode, roleLabel(person.role)].filter(Boolean).join(' · ') : '';
}

export function shiftBadge(status: string): { text: string; tone: Tone } {
  const { label, tone } = lookUp(SHIFT_STATUS, status) ?? SHIFT_STATUS.absent;
  return { text: label, tone };
}

/** Says which leave, where it is known. */
export function boardBadge({ status, timeOff }: Pick<BoardRow, 'status' | 'timeOff'>) {
  const badge = shiftBadge(status);
  const [first] = timeOff;
  return status === 'on_leave' && first ? { ...badge, text: timeOffLabel(first.type) } : badge;
}

/** `now` is the server's. Nobody knows how long somebody worked who did not check out. */
export function boardTimes(
  { shift, status }: Pick<BoardRow, 'shift' | 'status'>,
  now: number,
): string | null {
  if (!shift) return null;
  const { worked, breaks } = liveShiftSeconds(shift, now);
  return factLine(
    `In ${timeOrDay(shift.checkInAt, now)}`,
    shift.checkOutAt && `Out ${timeOfDay(shift.checkOutAt)}`,
    `Breaks ${formatDuration(breaks)} (${shift.breakCount ?? 0})`,
    status !== 'missed_checkout' && `Worked ${formatDuration(worked)}`,
  );
}

export function shiftTimes(shift: AttendanceShift): string {
  return factLine(
    `In ${timeOfDay(shift.checkInAt)}`,
    `Out ${timeOfDay(shift.checkOutAt)}`,
    `Breaks ${formatDuration(shift.breakSeconds)} (${shift.breakCount ?? 0})`,
    shift.checkOutAt && `Worked ${formatDuration(shift.workedSeconds)}`,
    shift.corrected && 'corrected',
  );
}

export function breakTimes({ reason, startedAt, endedAt, durationSeconds }: ShiftBreak): string {
  const span = `${reason || 'Break'} ${timeOfDay(startedAt)}–${endedAt ? timeOfDay(endedAt) : 'now'}`;
  return endedAt ? `${span} · ${formatDuration(durationSeconds)}` : span;
}

export function timeOffSpan({ startAt, endAt }: Pick<TimeOffRequest, 'startAt' | 'endAt'>): string {
  return [startAt, endAt].map((instant) => unbroken(dayAndTime(instant))).join(' → ');
}

export function timeOffTimes(request: TimeOffRequest): string {
  const kind = factLine(timeOffLabel(request.type), formatMinutes(request.durationMinutes));
  return `${kind}\u00a0· ${timeOffSpan(request)}`;
}

export function reportLine(row: ReportRow): string {
  return factLine(
    counted(row.daysPresent, 'day'),
    `avg ${formatDuration(row.averageWorkedSeconds)}/day`,
    `breaks ${formatDuration(row.breakSeconds)} (${row.breakCount ?? 0})`,
    counted(row.tasksCompleted, 'task'),
    !!row.approvedTimeOffMinutes && `rest/leave ${formatMinutes(row.approvedTimeOffMinutes)}`,
  );
}
