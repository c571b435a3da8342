import { Hono } from 'hono';
import { z } from 'zod';
import type { InHouseRoom, KitchenQueue, SettleResult } from '../../src/ops/core/records/orders';
import { inHouse, type BookedStay } from '../bookings/stays';
import { businessDate } from '../hotels/business-day';
import { roomUnitRecords } from '../hotels/room-units';
import { body, Failure, ID, ok, read, withId } from '../http';
import { once } from '../once';
import { audit } from '../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { foodRecords, outletsOf } from './food';
import { orderLines, requestKey } from './order-lines';
import { orderStatus, settlementOf } from './order-state';
import { listedOrder, orderDetail, orderView, ticketView } from './order-views';
import {
  addLines,
  cancelOrder,
  checkFiring,
  fire,
  moveTicket,
  orderWithId,
  placeOrder,
  voidLine,
} from './orders';
import { settle } from './payments';
import { carry } from './serving';

const posOrder = z.object({
  outletId: z.string(),
  channel: z.enum(['dine_in', 'room_service', 'takeaway']),
  items: orderLines,
  fire: z.boolean(),
  idempotencyKey: requestKey,
  notes: z.string().max(1000).optional(),
  tableNumber: z.string().max(20).optional(),
  covers: z.number().int().min(1).max(200).optional(),
  roomUnitId: z.string().optional(),
  guestName: z.string().max(200).optional(),
});

const settlement = z.object({
  method: z.enum(['room', 'cash', 'card', 'upi', 'bank_transfer']),
  roomUnitId: z.string().optional(),
  reference: z.string().max(100).optional(),
  idempotencyKey: requestKey,
});

export const givenReason = z.object({
  reason: z.string().trim().min(1, 'Say why.').max(500, 'Keep the reason shorter.'),
});

/** What waiters and cooks do with an order. */
export function orderRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const staff = needs('fnb.pos', 'fnb.settle', 'fnb.dispatch');

  const orderOf = (c: OpsCall) => orderWithId(world, c.var.property.id, c.req.param('id') ?? '');

  /** Who is in the room now; a waiter may have chosen it while its guest was leaving. */
  function guestIn(hotelId: string, roomUnitId: string | undefined): BookedStay {
    const guest = inHouse(world, hotelId).find(({ stay }) => stay.roomUnitId === roomUnitId);
    if (!roomUnitId || !guest) {
      throw new Failure(409, 'Nobody is staying in that room any more. Choose the room again.');
    }
    return guest;
  }

  routes.get('/fnb/rooms-in-house', staff, (c) =>
    ok(
      c,
      roomUnitRecords(world).units.flatMap(({ id, number }): InHouseRoom[] => {
        const guest = inHouse(world, c.var.property.id).find(({ stay }) => stay.roomUnitId === id);
        return guest
          ? [{ roomUnitId: id, roomNumber: number, guestName: guest.reservation.booking.guestName }]
          : [];
      }),
    ),
  );

  routes.get('/fnb/orders', staff, (c) => {
    const { outletId, scope = 'active' } = c.req.query();
    const day = businessDate(world, c.var.property.id);
    const isOver = new Set(['served', 'cancelled']);
    const found = foodRecords(world).orders.filter((order) => {
      if (order.hotelId !== c.var.property.id || (outletId && order.outletId !== outletId)) return false;
      if (scope === 'today') return order.businessDate === day;
      const isUnpaid = !order.cancelled && settlementOf(order) === 'unpaid';
      return isUnpaid || (scope === 'active' && !isOver.has(orderStatus(order)));
    });
    return ok(
      c,
      found.reverse().map((order) => listedOrder(world, order)),
    );
  });

  routes.get(`/fnb/orders/${ID}`, staff, (c) => ok(c, orderDetail(world, orderOf(c))));

  routes.post('/fnb/orders', needs('fnb.pos'), async (c) => {
    const { idempotencyKey, items, roomUnitId, outletId, ...given } = read(posOrder, await body(c));
    const { id: hotelId } = c.var.property;
    const order = once(world, [hotelId, 'food order'], idempotencyKey, () => {
      const guest = given.channel === 'room_service' ? guestIn(hotelId, roomUnitId) : undefined;
      if (given.channel === 'dine_in' && !given.tableNumber) throw new Failure(400, 'Enter a table number.');
      const outlet = withId(outletsOf(world, hotelId), outletId, 'Outlet');
      const { fire: isFired, ...details } = given;
      const placed = placeOrder(world, outlet, {
        ...details,
        ...(guest && { guestName: guest.reservation.booking.guestName }),
        source: 'pos',
        lines: items,
        guest,
      });
      if (isFired) fire(world, placed);
      audit(c, 'fnb.order_placed', { orderNumber: placed.orderNumber });
      return placed;
    });
    return ok(c, { order: orderView(world, order) }, 201);
  });

  routes.post(`/fnb/orders/${ID}/items`, needs('fnb.pos'), async (c) => {
    const order = orderOf(c);
    const { items, fire: isFired } = read(z.object({ items: orderLines, fire: z.boolean() }), await body(c));
    // What is refused adds nothing to the bill.
    if (isFired) checkFiring(order);
    const added = addLines(world, order, items);
    if (isFired) fire(world, order, added);
    audit(c, 'fnb.items_added', { orderNumber: order.orderNumber, dishes: items.length });
    return ok(c, orderDetail(world, order));
  });

  routes.post(`/fnb/orders/${ID}/fire`, needs('fnb.pos'), (c) => {
    const order = orderOf(c);
    fire(world, order);
    audit(c, 'fnb.order_fired', { orderNumber: order.orderNumber });
    return ok(c, orderDetail(world, order));
  });

  for (const step of ['pick-up', 'dispatch', 'serve'] as const) {
    routes.post(`/fnb/orders/${ID}/${step}`, needs('fnb.pos', 'fnb.dispatch'), (c) => {
      const order = orderOf(c);
      carry(world, order, step);
      audit(c, `fnb.order_${orderStatus(order)}`, { orderNumber: order.orderNumber });
      return ok(c, orderDetail(world, order));
    });
  }

  routes.post(`/fnb/orders/${ID}/items/:lineId/void`, needs('fnb.settle'), async (c) => {
    const order = orderOf(c);
    const { reason } = read(givenReason, await body(c));
    voidLine(world, order, c.req.param('lineId'), reason);
    audit(c, 'fnb.item_voided', { orderNumber: order.orderNumber, reason });
    return ok(c, orderDetail(world, order));
  });

  routes.post(`/fnb/orders/${ID}/cancel`, needs('fnb.settle'), async (c) => {
    const order = orderOf(c);
    const { reason } = read(givenReason, await body(c));
    cancelOrder(world, order, reason);
    audit(c, 'fnb.order_cancelled', { orderNumber: order.orderNumber, reason });
    return ok(c, orderDetail(world, order));
  });

  routes.post(`/fnb/orders/${ID}/settle`, needs('fnb.settle'), async (c) => {
    const order = orderOf(c);
    const { method, roomUnitId, reference, idempotencyKey } = read(settlement, await body(c));
    const alreadySettled = once(world, [order.id, 'settle'], idempotencyKey, () => {
      if (order.settled) return true;
      const guest = method === 'room' ? guestIn(order.hotelId, roomUnitId) : undefined;
      settle(world, order, { method, guest, reference });
      audit(c, 'fnb.order_settled', { orderNumber: order.orderNumber, method });
      return false;
    });
    return ok(c, { order: orderView(world, order), alreadySettled } satisfies SettleResult);
  });

  routes.get('/fnb/kds', needs('fnb.kds'), (c) => {
    const { outletId, station } = c.req.query();
    const outlet = withId(outletsOf(world, c.var.property.id), outletId ?? '', 'Outlet');
    const tickets = foodRecords(world)
      .orders.filter((order) => order.outletId === outlet.id)
      .flatMap((order) =>
        order.tickets
          .filter((ticket) => !station || ticket.station === station)
          .filter(({ status }) => status !== 'bumped' && status !== 'cancelled')
          .map((ticket) => ticketView(world, order, ticket)),
      );
    return ok(c, {
      serverTime: world.now().toISOString(),
      tickets: tickets.sort((one, other) => (one.dueAt ?? '').localeCompare(other.dueAt ?? '')),
    } satisfies KitchenQueue);
  });

  for (const action of ['start', 'ready', 'bump', 'recall'] as const) {
    routes.post(`/fnb/kds/tickets/${ID}/${action}`, needs('fnb.kds'), (c) => {
      const order = moveTicket(world, c.var.property.id, c.req.param('id'), action);
      audit(c, `fnb.ticket_${action}`, { orderNumber: order.orderNumber });
      return ok(c);
    });
  }

  return routes;
}
