import { Hono, type Context, type MiddlewareHandler } from 'hono';
import type { Permission } from '../../src/core/domain/operations/ops-permissions';
import type { Account } from '../accounts/accounts';
import { chargeNightsSlept } from '../desk/folios/folios';
import type { HotelRecord } from '../hotels/hotel-types';
import { hotelRecords } from '../hotels/hotels';
import { Failure } from '../http';
import type { World } from '../world';
import type { Access } from './member-types';
import { accessOf } from './members';

/** What every handler below "/ops/properties/:propertyId" finds in `c.var`. */
export interface OpsEnv {
  Variables: { world: World; account: Account; property: HotelRecord; access: Access };
}
/** A request from somebody who works at the property. */
export type OpsCall = Context<OpsEnv>;

/** Routes below a property's path, such as "/front-desk/dashboard". Only its own people get past the door. */
export function opsRoutes(world: World, ...areas: ((world: World) => Hono<OpsEnv>)[]): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  routes.use('/ops/properties/:propertyId/*', async (c, next) => {
    const account = world.signedIn(c);
    const propertyId = c.req.param('propertyId').toLowerCase();
    const property = hotelRecords(world).hotels.find(({ id }) => id === propertyId);
    if (!property) throw new Failure(404, 'Property not found.');
    const access = accessOf(world, account, property.id);
    if (!access) throw new Failure(403, 'You have no access to this property.');
    c.set('world', world);
    c.set('account', account);
    c.set('property', property);
    c.set('access', access);
    chargeNightsSlept(world, property.id);
    await next();
  });
  for (const area of areas) routes.route('/ops/properties/:propertyId', area(world));
  return routes;
}

/** Lets a request pass whose sender holds at least one of these permissions at the property. */
export function needs(...codes: [Permission, ...Permission[]]): MiddlewareHandler<OpsEnv> {
  return async (c, next) => {
    if (!codes.some((code) => c.var.access.permissions.includes(code))) {
      throw new Failure(403, 'Your role does not allow this. Ask your manager if you need it.');
    }
    await next();
  };
}
