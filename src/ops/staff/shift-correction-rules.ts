/*
 * Turns a recorded shift into form text, and the typed text back into a correction that holds only
 * the times that changed. `correctionForm` fills the form, `buildCorrection` checks it and builds
 * the body, and `hasTimesOf` later holds a shift against the same form. Recorded and typed times
 * are compared by the minute.
 */
import { refused, type BuildResult } from '@/core/domain/build-result';
import { instantOf } from '@/core/format/calendar';
import type { AttendanceShift, ShiftCorrection } from '../core/records/attendance';
import { localParts, parseLocalDateTime } from './local-time';

/** As typed: dates "YYYY-MM-DD", times "HH:MM". A blank `outTime` leaves the check-out as it is. */
export interface CorrectionForm {
  inDate: string;
  inTime: string;
  outDate: string;
  outTime: string;
  reason: string;
}

type Times = Pick<AttendanceShift, 'checkInAt' | 'checkOutAt'>;

/**
 * Null for a missing instant as well as for one that can't be read.
 */
const partsOf = (instant: string | null) => {
  const time = instantOf(instant ?? '');
  return time === null ? null : localParts(time);
};

export function correctionForm(shift: Times): CorrectionForm {
  const from = partsOf(shift.checkInAt) ?? { date: '', time: '' };
  // An open shift gets the check-in's date as a proposal but a blank time. The time alone decides
  // whether there is a check-out, so the proposed date changes nothing by itself.
  const to = partsOf(shift.checkOutAt) ?? { date: from.date, time: '' };
  return { inDate: from.date, inTime: from.time, outDate: to.date, outTime: to.time, reason: '' };
}

/** Typed times have no seconds. */
function sameMinute(recorded: string | null, typed: number): boolean {
  const time = instantOf(recorded ?? '');
  // Recorded 09:30:42 and typed 09:30 fall in the same minute, so an untouched time isn't sent and
  // keeps its seconds.
  return time !== null && Math.floor(time / 60_000) === Math.floor(typed / 60_000);
}

export function buildCorrection(
  shift: Times,
  form: CorrectionForm,
  now = Date.now(),
): BuildResult<ShiftCorrection> {
  const checkIn = parseLocalDateTime(form.inDate, form.inTime);
  if (checkIn === null) return refused('Enter the check-in as YYYY-MM-DD and HH:MM.', 'inTime');
  const hasCheckOut = form.outTime.trim() !== '';
  const checkOut = hasCheckOut ? parseLocalDateTime(form.outDate, form.outTime) : null;
  // `checkOut` is null both when left blank and when unreadable; only the second is an error.
  if (hasCheckOut && checkOut === null)
    return refused('Enter the check-out as YYYY-MM-DD and HH:MM.', 'outTime');

  // One minute of leeway: at 10:00:30 a typed 10:01 passes and 10:02 is refused.
  const latest = now + 60_000;
  if (checkIn > latest) return refused('Check-in cannot be in the future.');
  if (checkOut !== null) {
    if (checkOut > latest) return refused('Check-out cannot be in the future.');
    if (checkOut <= checkIn) return refused('Check-out must be after check-in.');
    // Exactly 24 hours still passes, as only a longer difference is refused.
    if (checkOut - checkIn > 86_400_000) return refused('A shift cannot be longer than 24 hours.');
  }
  const reason = form.reason.trim();
  if (reason.length < 3) return refused('Give a reason; it is kept in the audit log.', 'reason');

  // A reason over 500 characters is cut, not refused.
  const correction: ShiftCorrection = { reason: reason.slice(0, 500) };
  if (!sameMinute(shift.checkInAt, checkIn)) correction.checkInAt = new Date(checkIn).toISOString();
  if (checkOut !== null && !sameMinute(shift.checkOutAt, checkOut)) {
    correction.checkOutAt = new Date(checkOut).toISOString();
  }
  // A reason alone is no correction.
  if (!correction.checkInAt && !correction.checkOutAt) {
    return refused('Change the check-in or check-out time.');
  }
  return { ok: true, value: correction };
}

/** Whether the shift has the form's times by now, so that an attempt without an answer was carried out. */
export function hasTimesOf(shift: Times, { inDate, inTime, outDate, outTime }: CorrectionForm): boolean {
  const checkIn = parseLocalDateTime(inDate, inTime);
  const checkOut = parseLocalDateTime(outDate, outTime);
  return (
    checkIn !== null &&
    sameMinute(shift.checkInAt, checkIn) &&
    (outTime.trim() === '' || (checkOut !== null && sameMinute(shift.checkOutAt, checkOut)))
  );
}
