/*
 * Gives managers a property's attendance for a day or a range of days, lets them correct shifts,
 * and decides requests for time off. The reading routes join staff, shifts, requests and tasks by
 * account id at each request, and `wireShift` turns a stored shift into the form that is sent. The
 * changing routes check everything first, then edit the stored record in place and write to the
 * audit log. Days are texts like `2026-03-10`, which sort correctly as they are; instants are
 * compared in milliseconds.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type {
  AttendanceBoard,
  AttendanceReport,
  AttendanceShift,
  ShiftStatus,
  StaffPerson,
  TimeOffRequest,
} from '../../src/ops/core/records/attendance';
import { addDays, hotelDate, hotelTime } from '../dates';
import { body, Failure, ID, ok, read, text, withId } from '../http';
import type { World } from '../world';
import { attendanceRecords, minutesOf, shiftsOf, timeOffOf, wireShift } from './attendance';
import type { TimeOffRecord } from './attendance-types';
import { audit } from './audit-log';
import { authorityIssue } from './authority';
import type { Member } from './member-types';
import { staffOf } from './members';
import { needs, type OpsCall, type OpsEnv } from './ops-routes';
import { tasksOf } from './tasks';

/**
 * Either time may be left out and then stays as it was. Null is not accepted, so a correction can
 * set or move a check-out but not remove it. The reason is trimmed before its length is checked.
 */
const correction = z.object({
  reason: z.string().trim().min(3, 'Give a reason; it is kept in the audit log.').max(500),
  checkInAt: z.iso.datetime().optional(),
  checkOutAt: z.iso.datetime().optional(),
});

/** Who is missing stands first. */
const BOARD_ORDER: ShiftStatus[] = [
  'missed_checkout',
  'absent',
  'on_break',
  'working',
  'checked_out',
  'on_leave',
];

const DAY = 86_400_000;

/** The managers' side of attendance: everybody's hours, corrections, and decisions on time off. */
export function attendanceRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const sees = needs('staff.manage', 'audit.view');
  const manages = needs('staff.manage');

  // Null means that the account no longer exists. The board and the report leave such a member
  // out, while shifts and requests are sent with `person` null.
  function personOf({ accountId, role, staffCode }: Member): StaffPerson | null {
    const account = world.accounts.get(accountId);
    return account ? { firstName: account.firstName, lastName: account.lastName, staffCode, role } : null;
  }

  function memberOf(hotelId: string, accountId: string): Member | undefined {
    return staffOf(world, hotelId).find((member) => member.accountId === accountId);
  }

  function shiftWithPerson(hotelId: string, shift: AttendanceShift): AttendanceShift {
    const member = memberOf(hotelId, shift.userId);
    return { ...shift, person: member ? personOf(member) : null };
  }

  /** The instants at which a range of days begins and ends at the hotel. */
  const bounds = (from: string, to: string) =>
    [hotelTime(from, '00:00').getTime(), hotelTime(addDays(to, 1), '00:00').getTime()] as const;

  // The minutes of a request that fall within the days from `from` to `to`, both included. Leave
  // from 10 March 10:00 to 12 March 10:00, hotel time, gives 1440 for 11 March and 600 for 12
  // March. Without an overlap the length is zero or negative, and the result is 0.
  function minutesWithin(request: TimeOffRecord, from: string, to: string): number {
    const [start, end] = bounds(from, to);
    const length = Math.min(end, Date.parse(request.endAt)) - Math.max(start, Date.parse(request.startAt));
    return Math.max(0, Math.round(length / 60_000));
  }

  routes.get('/attendance/board', sees, (c) => {
    const hotelId = c.var.property.id;
    const today = hotelDate(world.now());
    const { date = today } = c.req.query();
    const requests = timeOffOf(world, hotelId);
    const staff = staffOf(world, hotelId).flatMap((member): AttendanceBoard['staff'] => {
      const person = personOf(member);
      const shifts = shiftsOf(world, hotelId, member.accountId).filter(({ workDate }) => workDate <= date);
      // Whoever forgot to check out the last time stays marked until a manager corrects it or they come again.
      const [latest] = shifts;
      // Takes the first shift as the newest, so it depends on `shiftsOf` returning the newest
      // first. An open shift of 9 March still shows on 10 March; one that was checked out does
      // not, and the person counts as absent or on leave.
      const record = latest && (latest.workDate === date || !latest.checkOutAt) ? latest : undefined;
      const shift = record ? wireShift(world, record) : null;
      // A member who is no longer active is still listed while there is a shift to show.
      if (!person || (member.status !== 'active' && !shift)) return [];
      // Leave that ends at midnight as the day begins overlaps it by 0 minutes and doesn't count.
      const timeOff = requests.filter(
        (request) =>
          request.accountId === member.accountId &&
          request.status === 'approved' &&
          minutesWithin(request, date, date) > 0,
      );
      // A shift decides the status even on a day of approved leave. Leave matters only for
      // somebody without one.
      return [
        {
          ...person,
          userId: member.accountId,
          status: shift?.status ?? (timeOff.length > 0 ? 'on_leave' : 'absent'),
          shift,
          timeOff: timeOff.map(({ type }) => ({ type })),
        },
      ];
    });
    staff.sort((one, other) => BOARD_ORDER.indexOf(one.status) - BOARD_ORDER.indexOf(other.status));
    // Counted from the rows that are sent, so the summary always agrees with the list.
    const count = (status: ShiftStatus) => staff.filter((row) => row.status === status).length;
    return ok(c, {
      serverTime: world.now().toISOString(),
      summary: {
        working: count('working'),
        onBreak: count('on_break'),
        checkedOut: count('checked_out'),
        absent: count('absent'),
        missedCheckout: count('missed_checkout'),
        onLeave: count('on_leave'),
      },
      pendingRequests: requests.filter(({ status }) => status === 'pending').length,
      staff,
    } satisfies AttendanceBoard);
  });

  routes.get('/attendance/report', sees, (c) => {
    const hotelId = c.var.property.id;
    const today = hotelDate(world.now());
    // Seven days by default, today included.
    const { from = addDays(today, -6), to = today } = c.req.query();
    const [start, end] = bounds(from, to);
    const staff = staffOf(world, hotelId).flatMap((member): AttendanceReport['staff'] => {
      const person = personOf(member);
      // A shift belongs entirely to its `workDate`. One that runs past midnight isn't divided
      // between two days.
      const shifts = shiftsOf(world, hotelId, member.accountId)
        .filter(({ workDate }) => workDate >= from && workDate <= to)
        .map((shift) => wireShift(world, shift));
      if (!person || (member.status !== 'active' && shifts.length === 0)) return [];
      const requests = timeOffOf(world, hotelId, member.accountId);
      // An unfinished task has no time, `Date.parse` gives NaN for it, and both comparisons are
      // false. `end` is the midnight after the last day and is itself excluded.
      const tasks = tasksOf(world, hotelId).filter(
        ({ completedBy, completedAt }) =>
          completedBy === member.accountId &&
          Date.parse(completedAt ?? '') >= start &&
          Date.parse(completedAt ?? '') < end,
      );
      const sum = (of: 'workedSeconds' | 'breakSeconds' | 'breakCount') =>
        shifts.reduce((total, shift) => total + (shift[of] ?? 0), 0);
      const workedSeconds = sum('workedSeconds');
      const finished = shifts.filter(({ checkOutAt }) => checkOutAt).length;
      return [
        {
          ...person,
          userId: member.accountId,
          memberStatus: member.status,
          workedSeconds,
          daysPresent: shifts.length,
          averageWorkedSeconds: Math.round(workedSeconds / Math.max(1, finished)),
          breakSeconds: sum('breakSeconds'),
          breakCount: sum('breakCount'),
          tasksCompleted: tasks.length,
          approvedTimeOffMinutes: requests
            .filter(({ status }) => status === 'approved')
            .reduce((total, request) => total + minutesWithin(request, from, to), 0),
          inProgress: shifts.some(({ status }) => status === 'working' || status === 'on_break'),
          missedCheckouts: shifts.filter(({ status }) => status === 'missed_checkout').length,
          pendingTimeOffRequests: requests.filter(({ status }) => status === 'pending').length,
        },
      ];
    });
    staff.sort((one, other) => other.workedSeconds - one.workedSeconds);
    // Adds up the finished rows, so members left out of the list are missing from the totals as
    // well.
    const total = (of: 'workedSeconds' | 'breakSeconds' | 'breakCount' | 'daysPresent' | 'tasksCompleted') =>
      staff.reduce((sum, row) => sum + (row[of] ?? 0), 0);
    return ok(c, {
      totals: {
        workedSeconds: total('workedSeconds'),
        breakSeconds: total('breakSeconds'),
        breakCount: total('breakCount'),
        daysPresent: total('daysPresent'),
        tasksCompleted: total('tasksCompleted'),
      },
      staff,
    } satisfies AttendanceReport);
  });

  routes.get('/attendance/records', sees, (c) => {
    const hotelId = c.var.property.id;
    const today = hotelDate(world.now());
    // Fourteen days by default, today included. Without `userId` the shifts of the whole staff are
    // returned.
    const { from = addDays(today, -13), to = today, userId } = c.req.query();
    const shifts = shiftsOf(world, hotelId, userId)
      .filter(({ workDate }) => workDate >= from && workDate <= to)
      .map((shift) => shiftWithPerson(hotelId, wireShift(world, shift)));
    return ok(c, { shifts });
  });

  routes.patch(`/attendance/${ID}`, manages, async (c) => {
    const hotelId = c.var.property.id;
    // The id is looked up among this property's shifts only, so a manager cannot reach a shift of
    // another hotel by its id.
    const shift = withId(shiftsOf(world, hotelId), c.req.param('id'), 'Shift');
    if (shift.accountId === c.var.account.id) {
      throw new Failure(403, 'Nobody corrects their own shift. Ask another manager.');
    }
    // `reason` is taken out here so that `changes` holds nothing but times.
    const { reason, ...changes } = read(correction, await body(c));
    // The new times lie over the stored ones, so the checks below also judge a corrected time
    // against the one that stays. Moving only the check-in past the existing check-out is refused.
    const { checkInAt, checkOutAt } = { ...shift, ...changes };
    // Leaves a minute of room for a client whose clock runs slightly ahead.
    const latest = world.now().getTime() + 60_000;
    const [start, end] = [Date.parse(checkInAt), checkOutAt ? Date.parse(checkOutAt) : null];
    // A shift that is still open has no end; it counts as 0 here and skips the two checks that
    // follow.
    if (start > latest || (end ?? 0) > latest) throw new Failure(400, 'A shift cannot be in the future.');
    if (end !== null && end <= start) throw new Failure(400, 'Check-out must be after check-in.');
    // Exactly 24 hours is still allowed.
    if (end !== null && end - start > DAY) {
      throw new Failure(400, 'A shift cannot be longer than 24 hours.');
    }
    // Must come before the shift is changed: `before` is read from the same record, and afterwards
    // it would show the new times.
    audit(c, 'attendance.corrected', {
      userId: shift.accountId,
      reason,
      before: { checkInAt: shift.checkInAt, checkOutAt: shift.checkOutAt },
      after: { checkInAt, checkOutAt },
    });
    Object.assign(shift, { checkInAt, checkOutAt, correctedAt: world.now().toISOString() });
    return ok(c, shiftWithPerson(hotelId, wireShift(world, shift)));
  });

  // Says whether the caller stands high enough to decide for this person; null from
  // `authorityIssue` means that nothing speaks against it. If the person is no longer found among
  // the staff, the answer is false.
  function mayDecide(c: OpsCall, { accountId, hotelId }: TimeOffRecord): boolean {
    const member = memberOf(hotelId, accountId);
    return member !== undefined && authorityIssue(c.var.access, member) === null;
  }

  // Replaces the hotel and account ids with the person's details. `canDecide` is worked out for
  // the caller, so two managers can get different values for the same request, and it is false
  // once a decision is made.
  function wireRequest(c: OpsCall, record: TimeOffRecord): TimeOffRequest {
    const { hotelId, accountId, ...request } = record;
    const member = memberOf(hotelId, accountId);
    return {
      ...request,
      durationMinutes: minutesOf(request),
      canDecide: request.status === 'pending' && mayDecide(c, record),
      person: member ? personOf(member) : null,
    };
  }

  routes.get('/time-off', manages, (c) => {
    // Without a status the requests are returned whatever their state.
    const { status } = c.req.query();
    return ok(
      c,
      timeOffOf(world, c.var.property.id)
        .filter((request) => !status || request.status === status)
        .map((request) => wireRequest(c, request)),
    );
  });

  // Registers two routes that differ only in their last word and in the status they store.
  for (const [step, status] of [
    ['approve', 'approved'],
    ['reject', 'rejected'],
  ] as const) {
    routes.post(`/time-off/${ID}/${step}`, manages, async (c) => {
      const { timeOff } = attendanceRecords(world);
      const here = timeOff.filter(({ hotelId }) => hotelId === c.var.property.id);
      const request = withId(here, c.req.param('id'), 'Request');
      // Only a pending request can be decided, so a second decision gets a 409 and cannot overturn
      // the first or send another message.
      if (request.status !== 'pending') throw new Failure(409, `This request is ${request.status} already.`);
      if (!mayDecide(c, request)) throw new Failure(403, 'The owner decides this request.');
      // Longer notes are cut to 500 characters, not refused. Without a note the record holds null
      // and the audit entry has no `note`.
      const note = text((await body(c)).note).slice(0, 500);
      Object.assign(request, { status, decisionNote: note || null });
      audit(c, `time_off.${status}`, { userId: request.accountId, ...(note && { note }) });
      const account = world.accounts.get(request.accountId);
      // Goes to the e-mail address if the account has one, otherwise to the phone number.
      world.send({
        to: account?.email || (account?.phoneNumber ?? ''),
        about: 'time_off',
        subject: `Your time off was ${status === 'approved' ? 'approved' : 'declined'}`,
        text: `Your request from ${hotelDate(new Date(request.startAt))} was ${status === 'approved' ? 'approved' : 'declined'}.${note && ` Note: ${note}`}`,
      });
      return ok(c, wireRequest(c, request));
    });
  }

  return routes;
}
