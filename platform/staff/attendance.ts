/*
 * Keeps shifts and time off per world and answers questions about them for one hotel, or one
 * account there. Reads go through filtered, sorted lists that still hold the stored objects, so a
 * change made to a listed record reaches the store. Stored shifts carry times alone: wireShift
 * trims the breaks, then works out status and seconds on each call. clock is the writer for shifts
 * here, and it enforces the order of a day: check in, start and end breaks, check out.
 */
import type { AttendanceDay, AttendanceShift, ShiftStatus } from '../../src/ops/core/records/attendance';
import type { AttendanceAction } from '../../src/ops/core/service/closed-values';
import { hotelDate } from '../dates';
import { Failure } from '../http';
import { records, type World } from '../world';
import type { ShiftRecord, TimeOffRecord } from './attendance-types';
import { sampleShifts, sampleTimeOff } from './sample-attendance';

/**
 * clock and the time-off routes push to these arrays and edit their items in place, so repeated
 * calls for one world must get the same arrays back.
 */
export const attendanceRecords = records((world) => ({
  shifts: sampleShifts(world),
  timeOff: sampleTimeOff(world),
}));

/** Newest first. */
export function shiftsOf(world: World, hotelId: string, accountId?: string): ShiftRecord[] {
  // filter builds a new array, so sorting does not reorder the store. Leaving out the account
  // gives the whole hotel's shifts.
  return attendanceRecords(world)
    .shifts.filter((shift) => shift.hotelId === hotelId && (!accountId || shift.accountId === accountId))
    .sort((one, other) => other.checkInAt.localeCompare(one.checkInAt));
}

/**
 * Latest start first. The records are the stored ones, which cancelling a request relies on.
 */
export function timeOffOf(world: World, hotelId: string, accountId?: string): TimeOffRecord[] {
  return attendanceRecords(world)
    .timeOff.filter(
      (request) => request.hotelId === hotelId && (!accountId || request.accountId === accountId),
    )
    .sort((one, other) => other.startAt.localeCompare(one.startAt));
}

/**
 * Rounds to the nearest minute, so 90 seconds count as 2. Unlike secondsBetween, it gives a
 * negative number when the end comes first.
 */
export const minutesOf = ({ startAt, endAt }: Pick<TimeOffRecord, 'startAt' | 'endAt'>) =>
  Math.round((Date.parse(endAt) - Date.parse(startAt)) / 60_000);

const secondsBetween = (from: string, to: string) =>
  Math.max(0, Math.round((Date.parse(to) - Date.parse(from)) / 1000));

/** A corrected shift keeps the part of each break that lies within it. */
function breaksWithin({ checkInAt, checkOutAt, breaks }: ShiftRecord) {
  // Times are compared as text, which works while all of them are ISO strings in one format. In a
  // shift from 09:00 to 17:00, a break from 08:50 to 09:10 becomes 09:00 to 09:10, and one from
  // 17:05 to 17:20 is dropped because its end moves to 17:00, before its start. A break still open
  // at check-out ends there. The stored breaks stay as they were, since each is copied first.
  return breaks
    .map((one) => ({
      ...one,
      startedAt: one.startedAt < checkInAt ? checkInAt : one.startedAt,
      endedAt: checkOutAt && (!one.endedAt || one.endedAt > checkOutAt) ? checkOutAt : one.endedAt,
    }))
    .filter(({ startedAt, endedAt }) => !endedAt || endedAt > startedAt);
}

export function wireShift(world: World, shift: ShiftRecord): AttendanceShift {
  const { id, accountId, workDate, checkInAt, checkOutAt, correctedAt } = shift;
  const breaks = breaksWithin(shift).map((one) => ({
    ...one,
    durationSeconds: one.endedAt ? secondsBetween(one.startedAt, one.endedAt) : null,
  }));
  // An open break has no duration yet and adds nothing to the sum.
  const breakSeconds = breaks.reduce((sum, { durationSeconds }) => sum + (durationSeconds ?? 0), 0);
  const openBreak = breaks.find(({ endedAt }) => !endedAt);
  // The work date is fixed at check-in, so a shift left open turns into a missed check-out as soon
  // as the hotel's date moves on.
  const isMissed = !checkOutAt && workDate < hotelDate(world.now());
  const open: ShiftStatus = openBreak ? 'on_break' : 'working';
  // Check-out outranks a missed check-out, which outranks break or working. From 09:00 to 17:00 is
  // 28,800 seconds; with a break of 1,800, 27,000 are worked. Overlapping breaks could add up to
  // more than the shift, hence the floor of zero.
  return {
    id,
    userId: accountId,
    workDate,
    status: checkOutAt ? 'checked_out' : isMissed ? 'missed_checkout' : open,
    checkInAt,
    checkOutAt,
    breakSeconds,
    breakCount: breaks.length,
    workedSeconds: checkOutAt ? Math.max(0, secondsBetween(checkInAt, checkOutAt) - breakSeconds) : null,
    corrected: correctedAt !== null,
    openBreak: openBreak ? { startedAt: openBreak.startedAt, reason: openBreak.reason } : null,
    breaks,
  };
}

/**
 * clock allows one check-in per work date; if there were more, the latest would be found.
 */
const shiftOn = (world: World, hotelId: string, accountId: string, date: string) =>
  shiftsOf(world, hotelId, accountId).find(({ workDate }) => workDate === date);

/** Owners take no attendance. */
export function dayOf(world: World, hotelId: string, accountId: string, eligible: boolean): AttendanceDay {
  // One work date serves both lookups, so today's open shift is never counted among the missed
  // ones.
  const workDate = hotelDate(world.now());
  const shift = shiftOn(world, hotelId, accountId, workDate);
  return {
    eligible,
    workDate,
    serverTime: world.now().toISOString(),
    missedCheckouts: shiftsOf(world, hotelId, accountId).filter(
      (one) => !one.checkOutAt && one.workDate < workDate,
    ).length,
    shift: shift ? wireShift(world, shift) : null,
  };
}

/**
 * Throws before it changes anything, so a refused action leaves the shift untouched. It looks at
 * today's shift alone: one left open on an earlier date cannot be closed here.
 */
export function clock(
  world: World,
  hotelId: string,
  accountId: string,
  action: AttendanceAction,
  reason: string | null,
): void {
  const now = world.now().toISOString();
  const workDate = hotelDate(world.now());
  const shift = shiftOn(world, hotelId, accountId, workDate);
  if (action === 'check-in') {
    if (shift) throw new Failure(409, 'You are marked present for today already.');
    attendanceRecords(world).shifts.push({
      id: world.id(),
      hotelId,
      accountId,
      workDate,
      checkInAt: now,
      checkOutAt: null,
      breaks: [],
      correctedAt: null,
    });
    return;
  }
  if (!shift) throw new Failure(409, 'Mark yourself present first.');
  if (shift.checkOutAt) throw new Failure(409, 'You have checked out for today.');
  const open = shift.breaks.find(({ endedAt }) => !endedAt);
  if (action === 'start-break') {
    if (open) throw new Failure(409, 'You are on a break already.');
    shift.breaks.push({ id: world.id(), reason, startedAt: now, endedAt: null });
    return;
  }
  if (action === 'end-break' && !open) throw new Failure(409, 'Your break has ended already.');
  // Ends the break for end-break, and for check-out too, so that break and shift close at the same
  // instant and no break outlives its shift.
  if (open) open.endedAt = now;
  if (action === 'check-out') shift.checkOutAt = now;
}
