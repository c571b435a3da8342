/*
 * Answers the front desk's requests: the dashboard, the day's lists, search, a single stay, and
 * the steps from assigning a room to check-out. Each route names the permission it needs and looks
 * only within the property of the request. The rules for a step are left to the stay actions,
 * which throw when they refuse. A step that succeeds is written to the audit log, and the reply is
 * read afresh from the world, so it shows the new state.
 */
import { Hono } from 'hono';
import type { GroupCheckInResult, RoomCheckInResult } from '../../src/ops/core/records/check-in';
import { arrivals, departures, inHouse, staysOf, stayStatus, stayWithId } from '../bookings/stays';
import { body, Failure, ID, ok, text } from '../http';
import { audit } from '../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { deskDashboard } from './dashboard';
import { fullName, guestOfStay } from './guests/guests';
import { assignRoom, availableRooms, checkIn, checkOut } from './stay-actions';
import { detailedStay, listedStay, unitOf } from './stay-view';

const FOUND_AT_MOST = 50;

/**
 * Passed on to the stay actions instead of guarding a route: staff may call the same routes, but
 * can't override what the actions reserve for supervisors.
 */
const isSupervisor = (c: OpsCall) => c.var.access.permissions.includes('frontdesk.override');
const mayReadId = (c: OpsCall) => c.var.access.permissions.includes('guests.pii');

/** Stays whose booking reference, guest, phone or e-mail address holds the text, the latest first. */
function search(world: World, hotelId: string, term: string) {
  const wanted = term.trim().toLowerCase();
  // Only a term made up of phone characters is compared with phone numbers: "98110 65" becomes
  // "9811065", while "room 12" gives no digits and is sought in the texts alone.
  const digits = /^[+\d\s()-]+$/.test(wanted) ? wanted.replace(/\D/g, '') : '';
  if (wanted.length < 2) return [];
  return staysOf(world, hotelId)
    .filter((one) => {
      const { bookingReference, guestName, guestEmail, guestPhone } = one.reservation.booking;
      // Both names are searched, because the guest of a stay can be someone other than the person
      // on the booking.
      const texts = [bookingReference, guestName, guestEmail, fullName(guestOfStay(world, one))];
      return (
        texts.some((value) => value.toLowerCase().includes(wanted)) ||
        (digits.length > 1 && (guestPhone ?? '').replace(/\D/g, '').includes(digits))
      );
    })
    .sort((one, other) =>
      other.reservation.booking.checkInDate.localeCompare(one.reservation.booking.checkInDate),
    )
    .slice(0, FOUND_AT_MOST);
}

export function frontDeskRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const stayOf = (c: OpsCall) => stayWithId(world, c.var.property.id, c.req.param('id') ?? '');
  const reply = (c: OpsCall) => ok(c, detailedStay(world, stayOf(c), mayReadId(c)));
  // Looks the stay up again at the time of the call, so after a step it gives the room the stay
  // has now.
  const roomNumber = (c: OpsCall) => unitOf(world, stayOf(c).stay.roomUnitId)?.number;

  routes.get('/front-desk/dashboard', needs('frontdesk.view'), (c) =>
    ok(c, deskDashboard(world, c.var.property.id)),
  );

  // The keys are the last part of each path, so renaming one changes the address of its list.
  const lists = { arrivals, 'in-house': inHouse, departures };
  for (const [name, list] of Object.entries(lists)) {
    routes.get(`/front-desk/${name}`, needs('frontdesk.view'), (c) =>
      ok(
        c,
        list(world, c.var.property.id)
          .map((one) => listedStay(world, one))
          .sort((one, other) => (one.guestName ?? '').localeCompare(other.guestName ?? '')),
      ),
    );
  }

  routes.get('/front-desk/search', needs('frontdesk.view'), (c) =>
    ok(
      c,
      search(world, c.var.property.id, c.req.query('q') ?? '').map((one) => listedStay(world, one)),
    ),
  );

  routes.get(`/front-desk/stays/${ID}`, needs('frontdesk.view'), reply);

  routes.get(`/front-desk/stays/${ID}/available-rooms`, needs('frontdesk.view'), (c) =>
    ok(c, availableRooms(world, stayOf(c))),
  );

  routes.post(`/front-desk/stays/${ID}/assign`, needs('frontdesk.operate'), async (c) => {
    const { roomUnitId } = await body(c);
    assignRoom(world, stayOf(c), text(roomUnitId), isSupervisor(c));
    // Written after the step, so a refused one leaves no entry.
    audit(c, 'stay.room_assigned', { stayId: c.req.param('id'), room: roomNumber(c) });
    return reply(c);
  });

  routes.post(`/front-desk/stays/${ID}/check-in`, needs('frontdesk.operate'), async (c) => {
    const input = await body(c);
    checkIn(world, stayOf(c), input, isSupervisor(c));
    audit(c, 'stay.checked_in', {
      stayId: c.req.param('id'),
      room: roomNumber(c),
      ...(text(input.notes) && { notes: text(input.notes) }),
    });
    return reply(c);
  });

  routes.post(`/front-desk/stays/${ID}/check-out`, needs('frontdesk.operate'), async (c) => {
    const input = await body(c);
    checkOut(world, stayOf(c), input);
    audit(c, 'stay.checked_out', {
      stayId: c.req.param('id'),
      room: roomNumber(c),
      ...(text(input.reason) && { reason: text(input.reason) }),
    });
    return reply(c);
  });

  routes.post(`/front-desk/bookings/${ID}/group-check-in`, needs('frontdesk.operate'), async (c) => {
    const { rooms } = await body(c);
    // An empty list is refused too, instead of being answered with a summary of zeros.
    if (!Array.isArray(rooms) || rooms.length === 0) throw new Failure(400, 'Choose the rooms to check in.');
    const results = rooms.map((room: { stayId?: unknown }): RoomCheckInResult => {
      const one = stayWithId(world, c.var.property.id, text(room.stayId));
      // A stay of another booking ends the whole request, unlike a refused check-in, which marks
      // just its own room as failed.
      if (one.reservation.booking.id !== c.req.param('id')) throw new Failure(404, 'Stay not found.');
      const { id: stayId, roomIndex } = one.stay;
      // A room that is in already counts as a success, so the same list can be sent again after
      // the failed rooms are put right.
      if (stayStatus(one) === 'checked_in') {
        return { stayId, roomIndex, status: 'checked_in', alreadyCheckedIn: true };
      }
      try {
        checkIn(world, one, room, isSupervisor(c));
      } catch (error) {
        // Only refusals become a result for the room; any other error still fails the request.
        if (!(error instanceof Failure)) throw error;
        return { stayId, roomIndex, status: 'failed', error: error.message };
      }
      audit(c, 'stay.checked_in', { stayId, room: unitOf(world, one.stay.roomUnitId)?.number });
      return { stayId, roomIndex, status: 'checked_in', alreadyCheckedIn: false };
    });
    // Rooms that were in before count as checked in: three rooms with one refused and one already
    // in give 2 and 1.
    const failed = results.filter(({ status }) => status === 'failed').length;
    return ok(c, {
      summary: { checkedIn: results.length - failed, failed },
      results,
    } satisfies GroupCheckInResult);
  });

  return routes;
}
