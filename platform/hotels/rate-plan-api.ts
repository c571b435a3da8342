/*
 * Serves the rate plans of hotels: open lists of active plans, and a full list, additions, changes
 * and removals for whoever manages the hotel. Input is read through planInput, as a whole for a
 * new plan and in part for a change, and the result goes straight into the shared records of the
 * world. Before anything is written, managedHotel is called with the hotel concerned.
 */
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import { body, Failure, ID, ok, read, text, withId } from '../http';
import { toPaise } from '../money';
import type { World } from '../world';
import { managedHotel } from './hotel-access';
import type { PlanRecord } from './hotel-types';
import { hotelRecords } from './hotels';
import { pricedFor } from './selling-price';

const words = z.string().trim();
/**
 * Both null and a missing value pass, so sending null clears a charge and leaving it out of a
 * change keeps the old one.
 */
const charge = (name: string) => {
  const message = `${name} must be a number of 0 or more.`;
  return z.number(message).min(0, message).nullish();
};
const RATE = 'The nightly rate must be greater than zero.';
const ADULTS = 'Included adults must be a whole number of 1 or more.';
const CHILDREN = 'Included children must be a whole number of 0 or more.';

const planInput = z.object({
  name: words.min(1, 'Please enter a Rate Plan name.'),
  description: words.optional(),
  mealPlan: z.enum(['room_only', 'bed_and_breakfast', 'half_board', 'full_board', 'all_inclusive']),
  cancellationPolicy: z.enum(['free_cancellation', 'partial_refund', 'non_refundable']),
  basePrice: z.number(RATE).positive(RATE).transform(toPaise),
  isActive: z.boolean().optional(),
  baseOccupancy: z.number(ADULTS).int(ADULTS).min(1, ADULTS).optional(),
  includedChildren: z.number(CHILDREN).int(CHILDREN).min(0, CHILDREN).optional(),
  extraAdultCharge: charge('Extra adult charge'),
  childWithBedCharge: charge('Child with bed charge'),
  extraChildCharge: charge('Child no bed charge'),
});

/** What a guest gets back under each policy, unless a rule for the dates says otherwise. */
const TERMS = {
  free_cancellation: { refundPercent: 100, cancellationDays: 1 },
  partial_refund: { refundPercent: 50, cancellationDays: 3 },
  non_refundable: { refundPercent: 0, cancellationDays: 0 },
} as const;

export function ratePlanRoutes(world: World): Hono {
  const routes = new Hono();
  // Fetches the plans anew on each call, because deleting a room category in room-api.ts puts a
  // new array in place of the old one.
  const plansWhere = (wanted: (plan: PlanRecord) => boolean) => hotelRecords(world).plans.filter(wanted);

  routes.get('/rate-plans/hotel/:hotelId', (c) =>
    ok(
      c,
      pricedFor(
        world,
        world.maybeSignedIn(c),
        plansWhere(({ hotelId, isActive }) => hotelId === c.req.param('hotelId') && isActive !== false),
      ),
    ),
  );

  routes.get('/rate-plans/room/:roomId', (c) =>
    ok(
      c,
      plansWhere(({ roomId, isActive }) => roomId === c.req.param('roomId') && isActive !== false),
    ),
  );

  /** Those that rest too, for whoever may change them. */
  routes.get('/rate-plans/manage', (c) => {
    const hotel = managedHotel(world, c, c.req.query('hotelId'));
    return ok(
      c,
      plansWhere(({ hotelId }) => hotelId === hotel.id),
    );
  });

  // Hands the plan's own hotel to managedHotel, so a hotelId in the request has no say here.
  function managedPlan(c: Context): PlanRecord {
    const plan = withId(hotelRecords(world).plans, c.req.param('id') ?? '', 'Rate plan');
    managedHotel(world, c, plan.hotelId);
    return plan;
  }

  routes.post('/rate-plans', async (c) => {
    const input = await body(c);
    const hotel = managedHotel(world, c, input.hotelId);
    const room = withId(hotelRecords(world).rooms, text(input.roomId), 'Room category');
    if (room.hotelId !== hotel.id) throw new Failure(400, 'This room category belongs to another hotel.');
    const form = read(planInput, input);
    // Defaults stand before the form so that given values win. Terms, ids and currency stand after
    // it, and the currency is that of the room category.
    const plan: PlanRecord = {
      isActive: true,
      baseOccupancy: 2,
      includedChildren: 0,
      ...form,
      ...TERMS[form.cancellationPolicy],
      id: world.id(),
      hotelId: hotel.id,
      roomId: room.id,
      code: null,
      pricePerNight: form.basePrice,
      currency: room.currency,
    };
    hotelRecords(world).plans.push(plan);
    return ok(c, plan, 201);
  });

  routes.put(`/rate-plans/${ID}`, async (c) => {
    const plan = managedPlan(c);
    const changes = read(planInput.partial(), await body(c));
    // What the request leaves out falls back to the stored plan, which keeps pricePerNight equal
    // to basePrice. Going from free_cancellation to partial_refund brings 50 percent and 3 days.
    const { basePrice = plan.basePrice, cancellationPolicy = plan.cancellationPolicy } = changes;
    // A plan that keeps its policy also keeps its own deadline and refund.
    const terms = cancellationPolicy === plan.cancellationPolicy ? {} : TERMS[cancellationPolicy];
    return ok(c, Object.assign(plan, changes, terms, { pricePerNight: basePrice }));
  });

  routes.delete(`/rate-plans/${ID}`, (c) => {
    const plan = managedPlan(c);
    const { plans } = hotelRecords(world);
    // Finds the plan by identity, so it must be the stored object itself and not a copy.
    plans.splice(plans.indexOf(plan), 1);
    return ok(c);
  });

  return routes;
}
