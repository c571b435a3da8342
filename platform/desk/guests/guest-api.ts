/*
 * Lets staff list, open and change the guest profiles of the property they work in. Reads pair a
 * guest with their stays and hand both to `guestProfile`, which masks the identity number for
 * callers without `guests.pii`. Changes are written straight into the shared guest record, so that
 * later reads see them at once.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { GuestDetail } from '../../../src/ops/core/records/guest';
import { staysOf, stayStatus, type BookedStay } from '../../bookings/stays';
import { body, ID, ok, pageOf, read, withId } from '../../http';
import { audit } from '../../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../../staff/ops-routes';
import type { World } from '../../world';
import type { GuestRecord } from './guest-types';
import { fullName, guestOfStay, guestProfile, guestsOf } from './guests';

/**
 * Blank text and null both end up as null, so either clears the field. Through `.partial()` below,
 * a key that is left out stays out, and its old value survives.
 */
const optional = z
  .string()
  .trim()
  .max(2000)
  .nullable()
  .transform((value) => value || null);

const patch = z
  .object({
    firstName: z.string().trim().min(1, 'First name is required.').max(100),
    lastName: optional,
    email: optional,
    phone: optional,
    nationality: optional,
    company: optional,
    gstin: optional,
    preferences: optional,
    notes: optional,
    isVip: z.boolean(),
    isBlacklisted: z.boolean(),
    marketingConsent: z.boolean(),
  })
  .partial();

export function guestRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  // The record object itself is the key. A lookup works only with the objects that `guestsOf`
  // hands out, not with copies of them.
  function staysByGuest(hotelId: string): Map<GuestRecord, BookedStay[]> {
    const found = new Map<GuestRecord, BookedStay[]>();
    for (const one of staysOf(world, hotelId)) {
      const guest = guestOfStay(world, one);
      found.set(guest, [...(found.get(guest) ?? []), one]);
    }
    return found;
  }
  const mayReadId = (c: OpsCall) => c.var.access.permissions.includes('guests.pii');
  const guestOf = (c: OpsCall) =>
    withId(guestsOf(world, c.var.property.id), c.req.param('id') ?? '', 'Guest');

  // The latest arrival comes first. The dates are compared as text, which needs the year-month-day
  // form.
  function detail(c: OpsCall): GuestDetail {
    const guest = guestOf(c);
    const stays = staysByGuest(guest.hotelId).get(guest) ?? [];
    return {
      profile: guestProfile(guest, stays, mayReadId(c)),
      stays: stays
        .map((one) => ({
          id: one.stay.id,
          arrivalDate: one.reservation.booking.checkInDate,
          departureDate: one.reservation.booking.checkOutDate,
          status: stayStatus(one),
        }))
        .sort((one, other) => other.arrivalDate.localeCompare(one.arrivalDate)),
    };
  }

  routes.get('/guests', needs('guests.view'), (c) => {
    // Without a query this is an empty text, which every name contains, so the whole list is
    // shown. A missing e-mail address or phone never matches.
    const wanted = (c.req.query('q') ?? '').trim().toLowerCase();
    const found = guestsOf(world, c.var.property.id)
      .filter((guest) =>
        [fullName(guest), guest.email, guest.phone].some((value) => value?.toLowerCase().includes(wanted)),
      )
      .sort((one, other) => fullName(one).localeCompare(fullName(other)));
    const page = pageOf(c, found, { usual: 30 });
    const stays = staysByGuest(c.var.property.id);
    return ok(c, {
      ...page,
      data: page.data.map((guest) => guestProfile(guest, stays.get(guest) ?? [], mayReadId(c))),
    });
  });

  routes.get(`/guests/${ID}`, needs('guests.view'), (c) => ok(c, detail(c)));

  routes.patch(`/guests/${ID}`, needs('guests.manage'), async (c) => {
    const changes = read(patch, await body(c));
    const guest = guestOf(c);
    // The entry in the audit log comes after this step and therefore carries the new name.
    Object.assign(guest, changes);
    audit(c, 'guest.updated', { guestId: guest.id, name: fullName(guest) });
    return ok(c, detail(c).profile);
  });

  return routes;
}
