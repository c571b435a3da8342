/*
 * Lets an administrator read and change the markup and minimum margin for public prices,
 * platform-wide and per hotel. The routes share one admin check and one pricing record, so a
 * change shows in the next read. Input is parsed before anything is written.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { hotelRecords } from '../hotels/hotels';
import { effectivePricing, pricingRecords } from '../hotels/selling-price';
import { body, ID, ok, read, withId } from '../http';
import type { World } from '../world';
import { adminOnly } from './admin-only';

const markup = z.number().min(0).max(100, 'The markup can be 100% at most.');
const margin = z.number().min(0).max(60, 'The minimum margin can be 60% at most.');
const platformInput = z.object({ publicMarkupPercent: markup, publicMinMarginPercent: margin });
const overrideInput = z.object({
  hotelIds: z.array(z.string()).min(1, 'Choose at least one hotel.'),
  publicMarkupPercent: markup.nullable(),
  publicMinMarginPercent: margin.nullable(),
});

/** What guests pay on top of the hotels' rates. */
export function pricingRoutes(world: World): Hono {
  const routes = new Hono();
  const admin = adminOnly(world);

  routes.get('/pricing-settings', admin, (c) => {
    const { platform, overrides } = pricingRecords(world);
    // Shown for a hotel without an override, so override is an object in each row and hasOverride
    // tells the cases apart.
    const none = { publicMarkupPercent: null, publicMinMarginPercent: null };
    return ok(c, {
      platform,
      hotels: hotelRecords(world).hotels.map(({ id, name, city, state }) => ({
        hotelId: id,
        hotelName: name,
        city,
        state,
        hasOverride: overrides.has(id),
        override: overrides.get(id) ?? none,
        effective: effectivePricing(world, id),
      })),
    });
  });

  routes.put('/pricing-settings/platform', admin, async (c) => {
    Object.assign(pricingRecords(world).platform, read(platformInput, await body(c)));
    return ok(c);
  });

  routes.put('/pricing-settings/hotels', admin, async (c) => {
    const { hotelIds, ...values } = read(overrideInput, await body(c));
    const { overrides } = pricingRecords(world);
    // Resolves the whole list before the loop writes, so an id that fails here leaves no override
    // half applied.
    const hotels = hotelIds.map((id) => withId(hotelRecords(world).hotels, id, 'Hotel'));
    // Two nulls remove the override. A body with markup 10 and margin null is still stored, as a
    // copy per hotel, so later edits to one don't reach another.
    const isEmpty = Object.values(values).every((value) => value === null);
    for (const { id } of hotels) {
      if (isEmpty) overrides.delete(id);
      else overrides.set(id, { ...values });
    }
    return ok(c);
  });

  routes.delete(`/pricing-settings/hotels/${ID}`, admin, (c) => {
    pricingRecords(world).overrides.delete(c.req.param('id'));
    return ok(c);
  });

  return routes;
}
