/*
 * Answers two questions about access: which properties the signed-in account may work at, and what
 * role, permissions and dates apply at one of them. The first looks up the account itself and asks
 * `accessOf` for each hotel. The second relies on `property` and `access` having been put into the
 * request's context before its handler runs.
 */
import { Hono } from 'hono';
import type { OpsContext, OpsProperty } from '../../src/ops/core/records/property';
import { hotelDate, nightsOf } from '../dates';
import { businessDate } from '../hotels/business-day';
import { hotelRecords } from '../hotels/hotels';
import { ok } from '../http';
import type { World } from '../world';
import { accessOf } from './members';
import type { OpsEnv } from './ops-routes';

/** The properties that the signed-in user may work at. */
export function ownPropertiesRoutes(world: World): Hono {
  const routes = new Hono();
  routes.get('/ops/me/properties', (c) => {
    const account = world.signedIn(c);
    return ok(
      c,
      hotelRecords(world).hotels.flatMap(({ id, name, city }): OpsProperty[] => {
        // No access yields an empty list, which `flatMap` drops from the answer.
        const access = accessOf(world, account, id);
        return access
          ? [{ propertyId: id, name, city, role: access.role, organizationId: access.organization.id }]
          : [];
      }),
    );
  });
  return routes;
}

export function contextRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  routes.get('/context', (c) => {
    const { property, access } = c.var;
    // The open business day can lag behind the calendar: with 1 March open on 2 March, one night
    // lies between them and `businessDaysBehind` is 1.
    const open = businessDate(world, property.id);
    const today = hotelDate(world.now());
    return ok(c, {
      propertyId: property.id,
      role: access.role,
      permissions: access.permissions,
      businessDate: open,
      calendarDate: today,
      businessDaysBehind: nightsOf(open, today).length,
    } satisfies OpsContext);
  });
  return routes;
}
