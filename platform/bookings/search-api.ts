import { Hono } from 'hono';
import { z } from 'zod';
import type { Sent } from '../../src/core/api/replies';
import type { Destination, HotelSearchResult } from '../../src/core/domain/hotels/hotel';
import type { Account } from '../accounts/accounts';
import { nightsOf } from '../dates';
import type { HotelRecord } from '../hotels/hotel-types';
import { hotelRecords, offerOf } from '../hotels/hotels';
import { nightPrice, nightRate } from '../hotels/nights';
import { priceFactor } from '../hotels/selling-price';
import { ok, read } from '../http';
import { toPaise } from '../money';
import type { World } from '../world';
import { restrictions } from './availability';
import { discountedPrice } from './promotions/promotions';
import { readStay, usualStay, type StayRequest } from './stay-request';

const filters = z.object({
  search: z.string().default(''),
  minStars: z.coerce.number().default(0),
  maxPrice: z.coerce.number().default(Infinity),
});

/** The hotels where the stay can be booked, each with its lowest nightly price. */
function search(
  world: World,
  stay: StayRequest,
  buyer: Account | undefined,
): { hotel: HotelRecord; price: number; currency: string }[] {
  const { hotels, plans } = hotelRecords(world);
  const nights = nightsOf(stay.checkInDate, stay.checkOutDate);
  return hotels.flatMap((hotel) => {
    if (hotel.status !== 'active') return [];
    const offers = plans
      .filter((plan) => plan.hotelId === hotel.id && plan.isActive)
      .map((plan) => offerOf(world, plan.id))
      .filter((offer) => restrictions(world, offer, stay).length === 0);
    // Prices in two currencies can't be compared: the hotel's own goes first.
    const currency = offers.some(({ room }) => room.currency === hotel.currency)
      ? hotel.currency
      : offers[0]?.room.currency;
    const prices = offers
      .filter(({ room }) => room.currency === currency)
      .flatMap((offer) =>
        // Agents get the one price that their calendar shows; guests' prices start without the weekend's extra.
        nights.map((date) =>
          buyer?.role === 'travel_agent'
            ? nightPrice(world, offer, date)
            : toPaise(nightRate(world, offer, date).base * priceFactor(world, hotel.id, buyer)),
        ),
      );
    return currency ? [{ hotel, price: Math.min(...prices), currency }] : [];
  });
}

function searchResult({
  hotel,
  price,
  currency,
}: ReturnType<typeof search>[number]): Sent<HotelSearchResult> {
  const { id, name, city, country, starRating, amenities, coverImageUrl } = hotel;
  return { id, name, city, country, stars: starRating, amenities, image: coverImageUrl, price, currency };
}

export function searchRoutes(world: World): Hono {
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
    const found = search(world, stay, world.maybeSignedIn(c)).filter(({ hotel, price }) => {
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
      search(world, usualStay(world), world.maybeSignedIn(c))
        .filter(({ hotel }) => hotel.featured)
        .map(searchResult),
    ),
  );

  routes.get('/hotels/destinations', (c) => {
    const found = search(world, usualStay(world), world.maybeSignedIn(c));
    const destinations = [...new Set(found.map(({ hotel }) => hotel.city))].map((city): Sent<Destination> => {
      const there = found.filter(({ hotel }) => hotel.city === city);
      return {
        city,
        country: there[0]?.hotel.country,
        image: there.find(({ hotel }) => hotel.coverImageUrl)?.hotel.coverImageUrl,
        hotelCount: there.length,
        startingPriceAmount: Math.min(...there.map(({ price }) => price)),
        currency: there[0]?.currency,
      };
    });
    return ok(c, destinations);
  });

  routes.get('/rate-plans/:id/calculate', (c) => {
    const { adults, children, ...query } = c.req.query();
    const offer = offerOf(world, c.req.param('id'));
    const stay = readStay(world, { ...query, numAdults: adults, numChildren: children });
    const { price } = discountedPrice(world, offer, stay, { account: world.maybeSignedIn(c) });
    const restrictionReasons = restrictions(world, offer, stay);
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
      currency: offer.room.currency,
      breakdown: price.nights.map((night) => ({
        date: night.date,
        dayOfWeek: new Date(night.date).toLocaleDateString('en', { weekday: 'long', timeZone: 'UTC' }),
        appliedRule: night.rule,
        effectiveNightlyPrice: night.price,
      })),
    });
  });

  return routes;
}
