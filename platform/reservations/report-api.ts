/*
 * Reports a hotel's revenue and occupancy for a period. Both start from the standing bookings,
 * which leaves out pending, cancelled and no-show ones, but they count differently: revenue takes
 * a stay whole on its day of arrival, while occupancy takes only the nights that fall within the
 * period.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { HotelPerformance, RevenueReport } from '../../src/core/domain/bookings/reports-service';
import { bookingRecords } from '../bookings/bookings';
import { addDays, nightsOf } from '../dates';
import { managedHotel, visibleHotels } from '../hotels/hotel-access';
import { hotelRecords } from '../hotels/hotels';
import { Failure, ok, read } from '../http';
import { sumOf } from '../money';
import type { World } from '../world';

/**
 * ISO dates sort as text in the order of time, so plain comparison works here and below. A period
 * of one day is allowed.
 */
const period = z
  .object({ startDate: z.iso.date(), endDate: z.iso.date() })
  .refine(({ startDate, endDate }) => startDate <= endDate, 'The end date cannot be before the start date.');

export function reportRoutes(world: World): Hono {
  const routes = new Hono();

  /** Stays that take place, also those that are still to come. */
  const standing = (hotelIds: string[]) =>
    bookingRecords(world).reservations.filter(
      ({ hotelId, booking }) =>
        hotelIds.includes(hotelId) && ['confirmed', 'modified', 'completed'].includes(booking.status),
    );

  /** Each stay counts on the day of its arrival. */
  routes.get('/reports/revenue', (c) => {
    const account = world.signedIn(c);
    const { startDate, endDate } = read(period, c.req.query());
    const hotelId = c.req.query('hotelId');
    if (account.role !== 'hotelier' && account.role !== 'super_admin') {
      throw new Failure(403, 'Only hoteliers have reports.');
    }
    // A named hotel must be one that the sender manages; without a name, all hotels visible to the
    // account are added up.
    const hotelIds = hotelId
      ? [managedHotel(world, c, hotelId).id]
      : visibleHotels(world, account).map(({ id }) => id);
    const stays = standing(hotelIds).filter(
      ({ booking }) => booking.checkInDate >= startDate && booking.checkInDate <= endDate,
    );
    return ok(c, {
      totalRevenue: sumOf(stays.map(({ booking }) => booking.totalAmount)),
      totalBookings: stays.length,
    } satisfies RevenueReport);
  });

  routes.get('/reports/hotel/:hotelId/performance', (c) => {
    const hotel = managedHotel(world, c, c.req.param('hotelId'));
    const { startDate, endDate } = read(period, c.req.query());
    // A stay's last date is the day of departure, so the period's end moves to the day after for
    // its last night to count.
    const afterLast = addDays(endDate, 1);
    // Each stay is cut to the period. For 1 to 10 June, a stay from the 8th to the 12th in two
    // rooms counts the nights of the 8th, 9th and 10th, which makes six room nights.
    const sold = standing([hotel.id]).reduce((sum, { booking }) => {
      const from = booking.checkInDate > startDate ? booking.checkInDate : startDate;
      const to = booking.checkOutDate < afterLast ? booking.checkOutDate : afterLast;
      return sum + nightsOf(from, to).length * booking.numRooms;
    }, 0);
    const rooms = hotelRecords(world)
      .rooms.filter(({ hotelId, status }) => hotelId === hotel.id && status === 'active')
      .reduce((sum, { totalRooms }) => sum + totalRooms, 0);
    // The room nights on offer assume that today's active rooms were there for the whole period.
    const nights = rooms * nightsOf(startDate, afterLast).length;
    // Rounded to one decimal: 25 of 60 room nights give 417 / 10 = 41.7. A hotel without active
    // rooms reports 0 instead of dividing by zero.
    return ok(c, {
      occupancyRate: nights > 0 ? Math.round((sold / nights) * 1000) / 10 : 0,
    } satisfies HotelPerformance);
  });

  return routes;
}
