/*
 * Routes for a signed-in person's own profile, attendance and time off at one property. Account
 * and property come from the request's context, never from the body, which confines reads and
 * writes to the sender's own records. Clock actions and new requests need a member record; an
 * owner without one is refused. Successful changes are audited after they are made.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { AttendanceHistory, TimeOffRequest } from '../../src/ops/core/records/attendance';
import type { StaffProfile } from '../../src/ops/core/records/staff';
import type { AttendanceAction } from '../../src/ops/core/service/closed-values';
import { addDays, hotelDate } from '../dates';
import { body, Failure, ID, ok, read, text, withId } from '../http';
import type { World } from '../world';
import { attendanceRecords, clock, dayOf, minutesOf, shiftsOf, timeOffOf, wireShift } from './attendance';
import type { TimeOffRecord } from './attendance-types';
import { audit } from './audit-log';
import { identityOf, maskedAadhaar } from './identity';
import type { Member } from './member-types';
import type { OpsCall, OpsEnv } from './ops-routes';

/**
 * Each row becomes one POST route: the path, the action handed to clock, and the name of the audit
 * entry.
 */
const ACTIONS: [path: string, action: AttendanceAction, done: string][] = [
  ['check-in', 'check-in', 'attendance.checked_in'],
  ['check-out', 'check-out', 'attendance.checked_out'],
  ['breaks/start', 'start-break', 'attendance.break_started'],
  ['breaks/end', 'end-break', 'attendance.break_ended'],
];

const timeOffInput = z.object({
  type: z.enum(['rest', 'leave', 'sick']),
  startAt: z.iso.datetime(),
  endAt: z.iso.datetime(),
  reason: z.string().trim().min(3, 'Add a short reason.').max(500, 'Keep the reason under 500 characters.'),
});

/**
 * Milliseconds in a day, matching what Date.parse and getTime give.
 */
const DAY = 86_400_000;

/**
 * Takes off the hotel and account IDs and adds the length; canDecide is false because this view
 * never offers a decision on one's own request.
 */
function ownRequest({ hotelId: _, accountId: __, ...request }: TimeOffRecord): TimeOffRequest {
  return { ...request, durationMinutes: minutesOf(request), canDecide: false };
}

/** What staff see and do of their own: who they are, their hours and their time off. */
export function ownWorkRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  function ownMember(c: OpsCall): Member {
    const { member } = c.var.access;
    if (!member) throw new Failure(403, 'Owners take no attendance.');
    return member;
  }

  // Somebody with no member record still gets an answer, marked as not eligible.
  const ownDay = (c: OpsCall) =>
    ok(c, dayOf(world, c.var.property.id, c.var.account.id, c.var.access.member !== undefined));

  routes.get('/me/profile', (c) => {
    const { account, access } = c.var;
    // An owner has no staff record and so gets a success without a profile.
    if (!access.member) return ok(c);
    return ok(c, {
      firstName: account.firstName,
      lastName: account.lastName,
      role: access.role,
      jobTitle: access.member.jobTitle,
      staffCode: access.member.staffCode,
      loginId: account.loginId ?? null,
      aadhaarMasked: maskedAadhaar(identityOf(world, access.member.id)),
    } satisfies StaffProfile);
  });

  routes.get('/me/attendance/today', ownDay);

  for (const [path, action, done] of ACTIONS) {
    routes.post(`/me/attendance/${path}`, async (c) => {
      ownMember(c);
      // Cut to 200 characters, with empty text turned into null. clock stores it just for the
      // start of a break, while the audit entry keeps it for any of the actions.
      const reason = text((await body(c)).reason).slice(0, 200) || null;
      // Throws when the action doesn't fit the day, so a refused action leaves no audit entry.
      clock(world, c.var.property.id, c.var.account.id, action, reason);
      audit(c, done, reason ? { reason } : {});
      return ownDay(c);
    });
  }

  routes.get('/me/attendance', (c) => {
    const today = hotelDate(world.now());
    // Both ends count, so the default from six days ago to today covers seven dates. The dates are
    // compared as text and need the same format as workDate.
    const { from = addDays(today, -6), to = today } = c.req.query();
    const shifts = shiftsOf(world, c.var.property.id, c.var.account.id)
      .filter(({ workDate }) => workDate >= from && workDate <= to)
      .map((shift) => wireShift(world, shift));
    // A shift without a check-out has null worked seconds and adds zero, though its finished
    // breaks still count.
    const total = (of: 'workedSeconds' | 'breakSeconds') =>
      shifts.reduce((sum, shift) => sum + (shift[of] ?? 0), 0);
    return ok(c, {
      totals: {
        daysPresent: shifts.length,
        workedSeconds: total('workedSeconds'),
        breakSeconds: total('breakSeconds'),
      },
      shifts,
    } satisfies AttendanceHistory);
  });

  routes.get('/me/time-off', (c) =>
    ok(c, timeOffOf(world, c.var.property.id, c.var.account.id).map(ownRequest)),
  );

  routes.post('/me/time-off', async (c) => {
    ownMember(c);
    const request = read(timeOffInput, await body(c));
    const now = world.now().getTime();
    const [start, end] = [Date.parse(request.startAt), Date.parse(request.endAt)];
    // The bounds themselves are allowed: a rest of exactly 24 hours passes, as does a request of
    // exactly 31 days.
    if (end <= start) throw new Failure(400, 'The end must be after the start.');
    if (end - start > 31 * DAY) throw new Failure(400, 'A request can cover at most 31 days.');
    if (request.type === 'rest' && end - start > DAY) throw new Failure(400, 'Rest time is up to 24 hours.');
    // The start may lie up to 7 days back, so sick leave can be entered afterwards.
    if (start < now - 7 * DAY) throw new Failure(400, 'Requests can go back at most 7 days.');
    if (start > now + 180 * DAY) throw new Failure(400, 'Requests can be made at most 180 days ahead.');
    const added: TimeOffRecord = {
      ...request,
      id: world.id(),
      hotelId: c.var.property.id,
      accountId: c.var.account.id,
      status: 'pending',
      decisionNote: null,
    };
    attendanceRecords(world).timeOff.push(added);
    audit(c, 'time_off.requested', { type: request.type, startAt: request.startAt, endAt: request.endAt });
    return ok(c, ownRequest(added), 201);
  });

  routes.post(`/me/time-off/${ID}/cancel`, (c) => {
    const own = timeOffOf(world, c.var.property.id, c.var.account.id);
    // Looks among the sender's own requests, so a colleague's ID finds nothing. What it finds is
    // the stored record, which is why setting the status below is enough.
    const request = withId(own, c.req.param('id'), 'Request');
    const hasBegun = request.startAt <= world.now().toISOString();
    // A pending request can be withdrawn at any time, an approved one only before it starts. With
    // any other status, an already cancelled one included, the answer is 409.
    if (request.status !== 'pending' && (request.status !== 'approved' || hasBegun)) {
      throw new Failure(409, 'This request can no longer be withdrawn.');
    }
    request.status = 'cancelled';
    audit(c, 'time_off.cancelled');
    return ok(c, ownRequest(request));
  });

  return routes;
}
