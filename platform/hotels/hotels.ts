import { Hono } from 'hono';
import { z } from 'zod';
import type { Destination, HotelSearchResult } from '../../src/core/domain/hotel';
import { ok } from '../http';
import { picture } from './pictures';
import { discountedPrice } from './promotions';
import { toPaise } from './stay-price';
import {
  freeRooms,
  offerOf,
  read,
  readStay,
  restrictions,
  usualStay,
  withId,
  type HotelRecord,
  type Stay,
  type Stays,
} from './stays';

const filters = z.object({
  search: z.string().default(''),
  minStars: z.coerce.number().default(0),
  maxPrice: z.coerce.number().default(Infinity),
});

/** The hotels where the stay can be booked, each with its lowest nightly price. */
function search(stays: Stays, stay: Stay): { hotel: HotelRecord; price: number }[] {
  return stays.hotels.flatMap((hotel) => {
    const prices = stays.plans
      .filter((plan) => plan.hotelId === hotel.id && plan.isActive)
      .filter((plan) => restrictions(stays, offerOf(stays, plan.id), stay).length === 0)
      .map((plan) => plan.basePrice);
    return hotel.status === 'active' && prices.length > 0 ? [{ hotel, price: Math.min(...prices) }] : [];
  });
}

function searchResult({ hotel, price }: { hotel: HotelRecord; price: number }): HotelSearchResult {
  const { id, name, city, country, starRating, amenities, coverImageUrl, currency } = hotel;
  return { id, name, city, country, stars: starRating, amenities, image: coverImageUrl, price, currency };
}

export function hotelRoutes(stays: Stays): Hono {
  const { world, hotels, rooms, plans } = stays;
  const routes = new Hono();

  routes.get('/hotels/search', (c) => {
    const { checkIn, checkOut, rooms: numRooms, adults, children, ...query } = c.req.query();
    const { search: text, minStars, maxPrice } = read(filters, query);
    const stay = checkIn
      ? readStay(world, {
          checkInDate: checkIn,
          checkOutDate: checkOut,
          numRooms,
          numAdults: adults,
          numChildren: children,
        })
      : usualStay(world);
    const words = text.toLowerCase().split(/[\s,]+/);
    const found = search(stays, stay).filter(({ hotel, price }) => {
      const place = `${hotel.name} ${hotel.city} ${hotel.state} ${hotel.country}`.toLowerCase();
      return words.every((word) => place.includes(word)) && hotel.starRating >= minStars && price <= maxPrice;
    });
    return ok(c, {
      data: found.map(searchResult),
      total: found.length,
      page: 1,
      limit: Math.max(20, found.length),
      totalPages: 1,
    });
  });

  routes.get('/hotels/featured', (c) =>
    ok(
      c,
      search(stays, usualStay(world))
        .filter(({ hotel }) => hotel.featured)
        .map(searchResult),
    ),
  );

  routes.get('/hotels/destinations', (c) => {
    const found = search(stays, usualStay(world));
    const destinations = [...new Set(found.map(({ hotel }) => hotel.city))].map((city): Destination => {
      const there = found.filter(({ hotel }) => hotel.city === city);
      return {
        city,
        country: there[0]?.hotel.country,
        image: there.find(({ hotel }) => hotel.coverImageUrl)?.hotel.coverImageUrl,
        hotelCount: there.length,
        startingPriceAmount: Math.min(...there.map(({ price }) => price)),
        currency: there[0]?.hotel.currency,
      };
    });
    return ok(c, destinations);
  });

  routes.get('/hotels/:id', (c) => ok(c, withId(hotels, c.req.param('id'), 'Hotel')));

  routes.get('/rooms/hotel/:hotelId', (c) =>
    ok(
      c,
      rooms.filter(({ hotelId }) => hotelId === c.req.param('hotelId')),
    ),
  );

  routes.get('/rooms/:id', (c) => ok(c, withId(rooms, c.req.param('id'), 'Room')));

  routes.get('/rate-plans/hotel/:hotelId', (c) =>
    ok(
      c,
      plans.filter(({ hotelId }) => hotelId === c.req.param('hotelId')),
    ),
  );

  routes.get('/rate-plans/:id/calculate', (c) => {
    const { adults, children, ...query } = c.req.query();
    const offer = offerOf(stays, c.req.param('id'));
    const stay = readStay(world, { ...query, numAdults: adults, numChildren: children });
    const { price } = discountedPrice(stays, offer, stay);
    const restrictionReasons = restrictions(stays, offer, stay);
    return ok(c, {
      isAvailable: restrictionReasons.length === 0,
      restrictionReasons,
      nightsCount: price.nights.length,
      baseRoomRateTotal: price.base,
      // The sheet has no line for a deal of its own, so the deal counts among the changes for the dates.
      seasonalAdjustmentsTotal: price.festive - price.dealDiscount,
      weekendAdjustmentsTotal: price.weekend,
      occupancySurchargesTotal: price.extraAdultCharges + price.extraChildCharges,
      subtotal: price.subtotal,
      taxPercent: Math.round((price.taxAmount / price.subtotal) * 1000) / 10,
      taxAmount: price.taxAmount,
      totalAmount: price.total,
      averageNightlyRate: toPaise(price.subtotal / price.nights.length),
      currency: offer.hotel.currency,
      breakdown: price.nights.map((night) => ({
        date: night.date,
        dayOfWeek: new Date(night.date).toLocaleDateString('en', { weekday: 'long', timeZone: 'UTC' }),
        appliedRule: night.rule,
        effectiveNightlyPrice: night.price,
      })),
    });
  });

  routes.get('/inventory/availability', (c) => {
    const { hotelId, checkIn, checkOut, numRooms } = c.req.query();
    const stay = readStay(world, { checkInDate: checkIn, checkOutDate: checkOut, numRooms });
    return ok(
      c,
      rooms
        .filter((room) => room.hotelId === hotelId)
        .map((room) => {
          const free = freeRooms(stays, room, stay);
          return {
            roomId: room.id,
            roomType: room.roomType,
            available: free >= stay.numRooms,
            availableRooms: free,
            pricePerNight: room.basePrice,
            numRooms: stay.numRooms,
          };
        }),
    );
  });

  routes.get('/pictures/:name/:file{[0-9]{1,4}\\.svg}', (c) => {
    const drawing = picture(c.req.param('name'), Number.parseInt(c.req.param('file'), 10));
    if (!drawing) return c.notFound();
    return c.body(drawing, 200, {
      'content-type': 'image/svg+xml',
      'cache-control': 'public, max-age=86400',
    });
  });

  return routes;
}
