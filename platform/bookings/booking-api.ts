import { Hono } from 'hono';
import { bookingsRoutes } from './bookings';
import { holdRoutes } from './holds';
import { hotelRoutes } from '../hotels/hotels';
import { paymentRoutes } from './payments';
import { promotionRoutes } from '../hotels/promotions';
import { addSampleBookings } from './sample-bookings';
import { sampleHotels } from '../hotels/sample-hotels';
import { samplePromotions } from '../hotels/sample-promotions';
import type { Stays } from '../hotels/stays';
import type { World } from '../world';

/** Hotels, prices, holds, bookings and payments, with fresh sample data. */
export function bookingRoutes(world: World): Hono {
  const stays: Stays = {
    world,
    ...sampleHotels(),
    promotions: samplePromotions(world.now()),
    reservations: [],
    holds: [],
    orders: [],
  };
  addSampleBookings(stays);

  const routes = new Hono();
  // Promotions come first: "/hotels/promotions" is no hotel's id.
  for (const part of [promotionRoutes, hotelRoutes, holdRoutes, bookingsRoutes, paymentRoutes]) {
    routes.route('/', part(stays));
  }
  return routes;
}
