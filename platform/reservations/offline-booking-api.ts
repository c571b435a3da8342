/*
 * Offers quoting and recording of offline bookings twice: for owners, who name their hotel in the
 * request, and for the front desk, whose property comes from the request's context. Both rely on
 * quoteOffline and recordOffline for prices and checks. The front desk goes further and puts the
 * chosen numbered rooms on the new stays, and it takes the bookings back when one of these cannot
 * be assigned.
 */
import { Hono } from 'hono';
import type { Sent } from '../../src/core/api/replies';
import type { OfflineResult } from '../../src/core/domain/bookings/offline-booking';
import { bookingRecords } from '../bookings/bookings';
import { assignRoom, checkRoomIsFree } from '../desk/stay-actions';
import { unitOf } from '../desk/stay-view';
import { managedHotel } from '../hotels/hotel-access';
import type { HotelRecord } from '../hotels/hotel-types';
import { body, ok, text } from '../http';
import { once } from '../once';
import { audit } from '../staff/audit-log';
import { needs, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { chosenRooms, quoteOffline, recordOffline } from './offline-bookings';

/** Bookings that the owner records for one of their hotels. */
export function offlineBookingRoutes(world: World): Hono {
  const routes = new Hono();

  routes.post('/bookings/offline/quote', async (c) => {
    const input = await body(c);
    return ok(c, quoteOffline(world, managedHotel(world, c, input.hotelId), input));
  });

  routes.post('/bookings/offline', async (c) => {
    const input = await body(c);
    const hotel = managedHotel(world, c, input.hotelId);
    const key = text(input.idempotencyKey);
    // The key counts within the hotel, and the front desk uses the same scope. A key sent there
    // and here for one hotel therefore stands for one booking.
    const result = once(world, ['offline', hotel.id], key, () => recordOffline(world, hotel, input).result);
    return ok(c, result, 201);
  });

  return routes;
}

/** The same at the front desk, which may have chosen the numbered rooms already. */
export function opsReservationRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  routes.post('/front-desk/reservations/quote', needs('frontdesk.operate'), async (c) => {
    const input = await body(c);
    const { property } = c.var;
    const quote = quoteOffline(world, property, input);
    // The dates of the request hold for the rooms of all lines, just as quoteOffline prices each
    // line for them.
    for (const unitId of chosenRooms(input)) {
      checkRoomIsFree(world, property.id, unitId, {
        from: text(input.checkInDate),
        to: text(input.checkOutDate),
      });
    }
    return ok(c, quote);
  });

  function record(property: HotelRecord, input: Record<string, unknown>): Sent<OfflineResult> {
    const { reservations, unitIds, result } = recordOffline(world, property, input, 'front_desk');
    try {
      reservations.forEach((reservation, line) => {
        // Reservations and lists of units come in the same order, one for each line. Units beyond
        // the number of stays are passed over, and stays beyond the number of units remain without
        // a room.
        unitIds[line]?.forEach((unitId, index) => {
          const stay = reservation.stays[index];
          if (stay) assignRoom(world, { reservation, stay }, unitId, false);
        });
      });
    } catch (failure) {
      // A chosen room is gone: then there is no booking either.
      const all = bookingRecords(world).reservations;
      // By now recordOffline has added the bookings to the stored list, so each is removed from
      // that same array before the failure goes on to the sender.
      for (const reservation of reservations) all.splice(all.indexOf(reservation), 1);
      throw failure;
    }
    return {
      ...result,
      stays: reservations.flatMap(({ booking, stays }) =>
        stays.map(({ id, roomIndex, roomUnitId }) => ({
          id,
          bookingId: booking.id,
          roomNumber: unitOf(world, roomUnitId)?.number ?? null,
          roomIndex,
          arrivalDate: booking.checkInDate,
        })),
      ),
    };
  }

  routes.post('/front-desk/reservations', needs('frontdesk.operate'), async (c) => {
    const input = await body(c);
    const { property } = c.var;
    // The audit entry is written inside once and after record, so neither a repeated request nor a
    // failed one leaves an entry.
    const result = once(world, ['offline', property.id], text(input.idempotencyKey), () => {
      const made = record(property, input);
      audit(c, 'booking.recorded', { reference: made.booking?.bookingReference });
      return made;
    });
    return ok(c, result, 201);
  });

  return routes;
}
