/*
 * Lets the front desk see, issue and withdraw the links with which guests open their stay, for one
 * room or a whole booking. The link records decide which token is valid; the routes here add the
 * permission, the property's settings, the state of the stay and the audit entry. A token is given
 * out in the reply that issues it, while asking about a link later tells only whether it works,
 * when it ends and when it was last used.
 */
import { Hono } from 'hono';
import type {
  BookingGuestAccess,
  GuestAccess,
  IssuedGuestAccess,
} from '../../../src/ops/core/records/guest-access';
import { bookingRecords } from '../../bookings/bookings';
import { stayStatus, stayWithId, type BookedStay } from '../../bookings/stays';
import { hotelTime } from '../../dates';
import { settingsOf } from '../../hotels/settings';
import { Failure, ID, ok } from '../../http';
import { audit } from '../../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../../staff/ops-routes';
import type { World } from '../../world';
import { unitOf } from '../stay-view';
import { guestLinkRecords, issueLink, linkedStay, revokeLink } from './guest-links';
import { fullName, guestOfStay } from './guests';

const HOUR = 3_600_000;

/** The front desk hands each room's guest a link to their stay, and takes it back. */
export function guestAccessRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  /** Links live on the platform's own host, whatever it is called here. */
  const address = (c: OpsCall, token: string) => `https://${new URL(c.req.url).host}/stay/${token}`;
  const stayOf = (c: OpsCall) => stayWithId(world, c.var.property.id, c.req.param('id') ?? '');
  // A record for the stay isn't enough: its token must still lead to a stay, so a link that no
  // longer works counts as none.
  const linkOf = ({ stay }: BookedStay) =>
    guestLinkRecords(world).links.find(
      ({ stayId, token }) => stayId === stay.id && linkedStay(world, token) !== undefined,
    );
  const canHaveLink = (one: BookedStay) => ['reserved', 'checked_in'].includes(stayStatus(one));

  // Asked before issuing only. Looking at a link and taking it back also work while the guest app
  // is off.
  function checkIsOn(c: OpsCall): void {
    if (settingsOf(world, c.var.property.id).guestPortalEnabled) return;
    throw new Failure(409, 'The guest app is switched off in the property settings.');
  }

  routes.get(`/stays/${ID}/guest-access`, needs('frontdesk.view'), (c) => {
    const one = stayOf(c);
    const link = linkOf(one);
    if (!link) return ok(c, { active: false } satisfies GuestAccess);
    const { guestPortalPostCheckoutHours } = settingsOf(world, c.var.property.id);
    const { checkOutDate } = one.reservation.booking;
    // The actual departure counts once there is one; until then it is the booked date at the
    // property's check-out time, or 11:00 if it has none.
    const leaves = one.stay.checkedOutAt
      ? new Date(one.stay.checkedOutAt)
      : hotelTime(checkOutDate, c.var.property.checkOutTime ?? '11:00');
    // A guest due to leave on 5 March at 11:00, with 48 hours granted afterwards, keeps the link
    // until 7 March at 11:00.
    return ok(c, {
      active: true,
      expiresAt: new Date(leaves.getTime() + guestPortalPostCheckoutHours * HOUR).toISOString(),
      lastUsedAt: link.lastUsedAt,
    } satisfies GuestAccess);
  });

  routes.post(`/stays/${ID}/guest-access`, needs('frontdesk.operate'), (c) => {
    const one = stayOf(c);
    checkIsOn(c);
    if (!canHaveLink(one)) throw new Failure(409, 'Only guests who are coming or here can get a link.');
    // A new link ends the earlier one, so the guest must be given this address in its place.
    const { token } = issueLink(world, one);
    // The log names the stay and leaves out the token, which would open it.
    audit(c, 'guest_link.issued', { stayId: one.stay.id });
    return ok(c, { url: address(c, token) } satisfies IssuedGuestAccess, 201);
  });

  routes.delete(`/stays/${ID}/guest-access`, needs('frontdesk.operate'), (c) => {
    const { stay } = stayOf(c);
    revokeLink(world, stay.id);
    audit(c, 'guest_link.revoked', { stayId: stay.id });
    return ok(c);
  });

  routes.post(`/bookings/${ID}/guest-access`, needs('frontdesk.operate'), (c) => {
    // The property is compared as well, so a booking of another hotel is answered as not found.
    const reservation = bookingRecords(world).reservations.find(
      ({ booking, hotelId }) => hotelId === c.var.property.id && booking.id === c.req.param('id'),
    );
    if (!reservation) throw new Failure(404, 'Booking not found.');
    checkIsOn(c);
    const all = c.req.query('all') === 'true';
    const results = reservation.stays
      .map((stay) => ({ reservation, stay }))
      .filter(canHaveLink)
      .map((one) => {
        // A room whose link works keeps it and shows a null token, since issuing another would cut
        // off the guest who is using it. With all=true every room that may have a link gets a new
        // one.
        const { token } = all || !linkOf(one) ? issueLink(world, one) : { token: null };
        return {
          stayId: one.stay.id,
          roomIndex: one.stay.roomIndex,
          roomNumber: unitOf(world, one.stay.roomUnitId)?.number ?? null,
          guestName: fullName(guestOfStay(world, one)),
          token,
          url: token && address(c, token),
        };
      });
    const issued = results.filter(({ token }) => token).length;
    // One entry covers the whole booking, and there is none when no link was issued.
    if (issued > 0) audit(c, 'guest_link.issued', { bookingId: reservation.booking.id, rooms: issued });
    return ok(c, { issued, results } satisfies BookingGuestAccess);
  });

  return routes;
}
