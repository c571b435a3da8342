import { Hono } from 'hono';
import type { BookingStats } from '../../src/core/domain/bookings/bookings-service';
import { managedHotel, visibleHotels } from '../hotels/hotel-access';
import { ok } from '../http';
import { inDollars, sumOf } from '../money';
import type { World } from '../world';
import type { Reservation } from './booking-types';
import { bookingRecords } from './bookings';

/** What bookings were really worth. */
const isEarned = ({ booking }: Reservation) =>
  booking.status === 'confirmed' || booking.status === 'completed';

/** Bookings counted by their state. Sales over several currencies only add up in one of them: dollars. */
export function bookingStats(reservations: Reservation[]): BookingStats {
  const count = (status: string) => reservations.filter(({ booking }) => booking.status === status).length;
  return {
    totalBookings: reservations.length,
    confirmedBookings: count('confirmed'),
    pendingBookings: count('pending'),
    cancelledBookings: count('cancelled'),
    totalRevenue: sumOf(
      reservations.filter(isEarned).map(({ booking }) => inDollars(booking.totalAmount, booking.currency)),
    ),
  };
}

export function bookingStatsRoutes(world: World): Hono {
  const routes = new Hono();

  /** Of the sender's own bookings, or those at the hotels that they run. */
  routes.get('/bookings/stats', (c) => {
    const account = world.signedIn(c);
    const { hotelId } = c.req.query();
    const runsHotels = account.role === 'hotelier' || account.role === 'super_admin';
    const hotels = hotelId ? [managedHotel(world, c, hotelId)] : visibleHotels(world, account);
    const ids = hotels.map(({ id }) => id);
    const own = bookingRecords(world).reservations.filter((reservation) =>
      hotelId || runsHotels ? ids.includes(reservation.hotelId) : reservation.accountId === account.id,
    );
    return ok(c, bookingStats(own));
  });

  return routes;
}
