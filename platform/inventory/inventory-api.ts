/*
 * Connects inventory requests to the functions that read and change nights and policy rules. One
 * set of routes finds the hotel from the request and checks who may manage it; the other serves
 * staff and takes the hotel from the property already set on the context. Both call the same
 * functions, so the checks on rooms, plans and dates are shared, and the staff routes also write
 * changes to the audit log.
 */
import { Hono, type Context } from 'hono';
import { managedHotel, manages } from '../hotels/hotel-access';
import type { HotelRecord } from '../hotels/hotel-types';
import { hotelRecords } from '../hotels/hotels';
import { policyRecords } from '../hotels/policies';
import { body, Failure, ID, ok, withId } from '../http';
import { audit } from '../staff/audit-log';
import { needs, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { updateNights } from './bulk-update';
import { hotelCalendar, roomAvailability } from './calendar';
import { changeRule, createRule, deleteRule, policyFor, rulesOf } from './policy-rules';

/** What hotels sell each night: for guests and agents to read, for owners to set. */
export function inventoryRoutes(world: World): Hono {
  const routes = new Hono();
  // Finds a hotel without asking who wants it; routes that are not public must check that
  // themselves.
  const anyHotel = (c: Context) => withId(hotelRecords(world).hotels, c.req.query('hotelId') ?? '', 'Hotel');
  // A rule's address does not name its hotel, so the rule is looked up among those of all hotels,
  // and then access to its hotel is checked.
  const ruleHotel = (c: Context): HotelRecord => {
    const rule = withId(policyRecords(world).rules, c.req.param('id') ?? '', 'Policy rule');
    return managedHotel(world, c, rule.hotelId);
  };

  routes.get('/inventory/availability', (c) => ok(c, roomAvailability(world, anyHotel(c), c.req.query())));

  routes.get('/inventory/hotel-calendar', (c) => {
    // Comes first, so that nobody gets an answer about a hotel before signing in.
    const account = world.signedIn(c);
    const hotel = anyHotel(c);
    const isOwner = manages(account, hotel);
    // Owners see their hotel whatever its status; agents see active hotels only, and other
    // accounts are refused.
    if (!isOwner && (account.role !== 'travel_agent' || hotel.status !== 'active')) {
      throw new Failure(403, 'This hotel is not one of yours.');
    }
    return ok(c, hotelCalendar(world, hotel, c.req.query(), isOwner));
  });

  routes.put('/inventory/bulk-update', async (c) => {
    // The hotel's id is in the body, so the body has to be read before access can be checked.
    const input = await body(c);
    return ok(c, { updated: updateNights(world, managedHotel(world, c, input.hotelId), input) });
  });

  routes.get('/inventory/policy-rules', (c) =>
    ok(c, rulesOf(world, managedHotel(world, c, c.req.query('hotelId')))),
  );

  routes.post('/inventory/policy-rules', async (c) => {
    const input = await body(c);
    return ok(c, createRule(world, managedHotel(world, c, input.hotelId), input), 201);
  });

  // Arguments are worked out from left to right: access is settled before the body is read.
  routes.put(`/inventory/policy-rules/${ID}`, async (c) =>
    ok(c, changeRule(world, ruleHotel(c), c.req.param('id'), await body(c))),
  );

  routes.delete(`/inventory/policy-rules/${ID}`, (c) => {
    // The hotel passed on is the rule's own, so the search inside deleteRule covers the right
    // list.
    deleteRule(world, ruleHotel(c), c.req.param('id'));
    return ok(c);
  });

  routes.get('/inventory/effective-policy', (c) =>
    ok(c, policyFor(world, managedHotel(world, c, c.req.query('hotelId')), c.req.query())),
  );

  return routes;
}

/** The same for the staff of one property. */
export function opsInventoryRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  // Reading routes share this guard, and those that change something use the next one.
  const view = needs('inventory.view', 'inventory.manage');
  const manage = needs('inventory.manage');

  routes.get('/inventory/rooms', view, (c) =>
    ok(
      c,
      hotelRecords(world).rooms.filter(({ hotelId }) => hotelId === c.var.property.id),
    ),
  );

  // Drops plans only when isActive is exactly false; one without the member stays in the list.
  routes.get('/inventory/rate-plans', view, (c) =>
    ok(
      c,
      hotelRecords(world).plans.filter(
        ({ hotelId, isActive }) => hotelId === c.var.property.id && isActive !== false,
      ),
    ),
  );

  routes.get('/inventory/availability', view, (c) =>
    ok(c, roomAvailability(world, c.var.property, c.req.query())),
  );

  // Staff get the owner's view: resting room categories are listed, and past nights keep their
  // real status.
  routes.get('/inventory/hotel-calendar', view, (c) =>
    ok(c, hotelCalendar(world, c.var.property, c.req.query(), true)),
  );

  routes.put('/inventory/bulk-update', manage, async (c) => {
    const input = await body(c);
    const updated = updateNights(world, c.var.property, input);
    // Written after the update has succeeded, so a refused one leaves no entry. By then roomId has
    // been checked as a room of this property.
    audit(c, 'inventory.updated', { roomId: input.roomId, nights: updated });
    return ok(c, { updated });
  });

  routes.get('/inventory/policy-rules', view, (c) => ok(c, rulesOf(world, c.var.property)));

  routes.post('/inventory/policy-rules', manage, async (c) => {
    const rule = createRule(world, c.var.property, await body(c));
    audit(c, 'inventory.rule_created', { ruleId: rule.id });
    return ok(c, rule, 201);
  });

  routes.put(`/inventory/policy-rules/${ID}`, manage, async (c) => {
    const rule = changeRule(world, c.var.property, c.req.param('id'), await body(c));
    audit(c, 'inventory.rule_changed', { ruleId: rule.id });
    return ok(c, rule);
  });

  routes.delete(`/inventory/policy-rules/${ID}`, manage, (c) => {
    deleteRule(world, c.var.property, c.req.param('id'));
    // The rule is gone by now, so its id comes from the path.
    audit(c, 'inventory.rule_deleted', { ruleId: c.req.param('id') });
    return ok(c);
  });

  routes.get('/inventory/effective-policy', view, (c) =>
    ok(c, policyFor(world, c.var.property, c.req.query())),
  );

  return routes;
}
