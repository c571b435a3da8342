import { Hono } from 'hono';
import { z } from 'zod';
import { businessDate } from '../hotels/business-day';
import { body, Failure, ID, ok, read, withId } from '../http';
import { audit } from '../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { dayReport } from './day-report';
import { foodRecords, outletsOf } from './food';
import { givenReason } from './order-api';
import { approveClaim, openTill, rejectClaim, startTill } from './payments';
import { claimView, shiftView } from './till-views';

const cash = z.number().min(0).max(10_000_000);
const calendarDate = z.string().regex(/^\d{4}-\d{2}-\d{2}$/, 'This is no date.');

/** Tills, guests' UPI payments and the day's figures. */
export function tillRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const cashier = needs('fnb.settle');
  const reader = needs('fnb.settle', 'reports.view');

  const outletOf = (c: OpsCall) =>
    withId(outletsOf(world, c.var.property.id), c.req.param('id') ?? '', 'Outlet');
  const shiftsOf = (c: OpsCall) => {
    const own = outletsOf(world, c.var.property.id).map(({ id }) => id);
    return foodRecords(world).tillShifts.filter(({ outletId }) => own.includes(outletId));
  };

  routes.get(`/fnb/outlets/${ID}/shifts/current`, needs('fnb.settle', 'fnb.pos', 'reports.view'), (c) => {
    const shift = openTill(world, outletOf(c).id);
    return ok(c, shift ? shiftView(world, shift) : null);
  });

  routes.post(`/fnb/outlets/${ID}/shifts`, cashier, async (c) => {
    const outlet = outletOf(c);
    const { openingFloat } = read(z.object({ openingFloat: cash }), await body(c));
    const shift = startTill(world, outlet.id, openingFloat);
    audit(c, 'fnb.till_opened', { outlet: outlet.name, openingFloat });
    return ok(c, shiftView(world, shift), 201);
  });

  routes.post(`/fnb/shifts/${ID}/close`, cashier, async (c) => {
    const shift = withId(shiftsOf(c), c.req.param('id'), 'Till');
    const { countedCash, notes = null } = read(
      z.object({ countedCash: cash, notes: z.string().max(1000).optional() }),
      await body(c),
    );
    if (shift.closedAt) throw new Failure(409, 'This till is closed already.');
    Object.assign(shift, { countedCash, notes, closedAt: world.now().toISOString() });
    const closed = shiftView(world, shift);
    audit(c, 'fnb.till_closed', { countedCash, variance: closed.variance });
    return ok(c, closed);
  });

  routes.get('/fnb/shifts', reader, (c) => {
    const { outletId, date } = c.req.query();
    const found = shiftsOf(c)
      .filter((shift) => (!outletId || shift.outletId === outletId) && (!date || shift.businessDate === date))
      .sort((one, other) => other.openedAt.localeCompare(one.openedAt));
    return ok(
      c,
      (date ? found : found.slice(0, 50)).map((shift) => shiftView(world, shift)),
    );
  });

  routes.get('/fnb/reports/day', reader, (c) => {
    const today = businessDate(world, c.var.property.id);
    const date = read(calendarDate, c.req.query('date') ?? today);
    if (date > today) throw new Failure(400, 'This day has not begun yet.');
    return ok(c, dayReport(world, c.var.property.id, date));
  });

  const claimsOf = (c: OpsCall) =>
    foodRecords(world)
      .orders.filter(({ hotelId }) => hotelId === c.var.property.id)
      .flatMap((order) => order.claims.map((claim) => ({ id: claim.id, order, claim })));
  const claimOf = (c: OpsCall) => withId(claimsOf(c), c.req.param('id') ?? '', 'Payment');

  routes.get('/fnb/upi-payments', needs('fnb.settle', 'fnb.pos'), (c) => {
    const { status } = c.req.query();
    const found = claimsOf(c)
      .filter(({ claim }) => !status || claim.status === status)
      .sort((one, other) => other.claim.createdAt.localeCompare(one.claim.createdAt));
    return ok(
      c,
      found.map(({ order, claim }) => claimView(world, order, claim)),
    );
  });

  // However often it is approved, it is booked once; the reply tells what has become of it.
  routes.post(`/fnb/upi-payments/${ID}/approve`, cashier, (c) => {
    const { order, claim } = claimOf(c);
    if (claim.status === 'pending') {
      approveClaim(world, order, claim);
      audit(c, 'fnb.upi_payment_approved', { orderNumber: order.orderNumber, utr: claim.utr });
    }
    return ok(c, claimView(world, order, claim));
  });

  routes.post(`/fnb/upi-payments/${ID}/reject`, cashier, async (c) => {
    const { order, claim } = claimOf(c);
    const { reason } = read(givenReason, await body(c));
    rejectClaim(world, claim, reason);
    audit(c, 'fnb.upi_payment_rejected', { orderNumber: order.orderNumber, utr: claim.utr, reason });
    return ok(c, claimView(world, order, claim));
  });

  routes.get(`/fnb/upi-payments/${ID}/proof`, cashier, async (c) => {
    const { proof } = claimOf(c).claim;
    if (!proof) throw new Failure(404, 'The guest sent no screenshot.');
    return c.body(await proof.arrayBuffer(), 200, {
      'content-type': proof.type,
      'cache-control': 'private, no-store',
      'x-content-type-options': 'nosniff',
    });
  });

  return routes;
}
