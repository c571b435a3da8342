/*
 * Answers the administrator's dashboard with totals worked out from the world's records on each
 * request, so nothing here needs updating when a hotel, account or booking changes.
 */
import { Hono } from 'hono';
import type { PlatformKpis } from '../../src/core/domain/bookings/reports-service';
import { bookingRecords } from '../bookings/bookings';
import { bookingStats } from '../bookings/stats-api';
import { hotelRecords } from '../hotels/hotels';
import { ok } from '../http';
import type { World } from '../world';
import { adminOnly } from './admin-only';

export function adminReportRoutes(world: World): Hono {
  const routes = new Hono();
  routes.get('/reports/admin/dashboard', adminOnly(world), (c) => {
    const { hotels } = hotelRecords(world);
    // Hotels in a third status count towards totalHotels alone, so active and pending need not add
    // up to it.
    const count = (status: string) => hotels.filter((hotel) => hotel.status === status).length;
    const { totalBookings, totalRevenue } = bookingStats(bookingRecords(world).reservations);
    return ok(c, {
      totalHotels: hotels.length,
      activeHotels: count('active'),
      pendingApprovals: count('pending_approval'),
      totalUsers: world.accounts.all().length,
      totalBookings,
      totalRevenue,
    } satisfies PlatformKpis);
  });
  return routes;
}
