import type { OrderLineInput } from '../../src/core/domain/operations/food';
import type { OrderChannel } from '../../src/ops/core/records/orders';
import type { TicketAction } from '../../src/ops/core/service/closed-values';
import { stayStatus, type BookedStay } from '../bookings/stays';
import { businessDate } from '../hotels/business-day';
import { hotelRecords } from '../hotels/hotels';
import { settingsOf } from '../hotels/settings';
import { Failure, withId } from '../http';
import type { World } from '../world';
import { foodRecords, tellKitchenWatchers } from './food';
import { fulfilmentOf, type OrderLineRecord, type OrderRecord, type OutletRecord } from './food-types';
import { newLine, newOrder, writeTickets } from './new-order';
import { assignmentOf, pendingClaim } from './order-state';

export function orderWithId(world: World, hotelId: string, orderId: string): OrderRecord {
  return withId(
    foodRecords(world).orders.filter((order) => order.hotelId === hotelId),
    orderId,
    'Order',
  );
}

/** The dishes at today's prices; refuses what isn't on the menu, is sold out, or lacks a choice. */
export function readLines(
  world: World,
  outlet: OutletRecord,
  wanted: readonly OrderLineInput[],
): OrderLineRecord[] {
  if (!outlet.isActive) throw new Failure(409, `${outlet.name} takes no orders at the moment.`);
  if (wanted.length === 0) throw new Failure(400, 'Choose at least one dish.');
  const { dishes, categories } = foodRecords(world);
  return wanted.map(({ menuItemId, quantity, modifierOptionIds, notes }) => {
    const dish = dishes.find((one) => one.id === menuItemId && one.outletId === outlet.id);
    const category = categories.find(({ id }) => id === dish?.categoryId);
    if (!dish || category?.isActive === false) throw new Failure(409, 'A dish is no longer on the menu.');
    if (!dish.isAvailable) throw new Failure(409, `${dish.name} is sold out.`);
    if (!Number.isInteger(quantity) || quantity < 1 || quantity > 100) {
      throw new Failure(400, `How many of ${dish.name}?`);
    }
    const options = dish.modifierGroups.flatMap((group) => {
      const chosen = group.options.filter(({ id }) => modifierOptionIds.includes(id));
      if (chosen.length < group.minSelect || chosen.length > group.maxSelect) {
        throw new Failure(400, `${dish.name}: check your choice of ${group.name}.`);
      }
      return chosen;
    });
    if (options.length !== modifierOptionIds.length) {
      throw new Failure(409, `An option of ${dish.name} is no longer on the menu.`);
    }
    return newLine(world.id(), outlet, dish, { quantity, optionIds: modifierOptionIds, notes });
  });
}

interface NewOrder extends Partial<
  Pick<
    OrderRecord,
    'guestName' | 'covers' | 'notes' | 'tableNumber' | 'customerId' | 'parentOrderId' | 'payFirst'
  >
> {
  channel: OrderChannel;
  source: OrderRecord['source'];
  lines: readonly OrderLineInput[];
  /** For a delivery to a room: its guest must be in house. */
  guest?: BookedStay;
}

/** Saves the order. Nothing is cooked before `fire`. */
export function placeOrder(
  world: World,
  outlet: OutletRecord,
  { lines, guest, ...given }: NewOrder,
): OrderRecord {
  const { orders } = foodRecords(world);
  if (given.channel === 'room_service') {
    if (!outlet.deliversToRooms) throw new Failure(409, `${outlet.name} does not deliver to rooms.`);
    if (!guest || stayStatus(guest) !== 'checked_in') throw new Failure(409, 'Nobody is checked in there.');
  }
  const order = newOrder(outlet, {
    id: world.id(),
    orderNumber: String(1001 + orders.length),
    businessDate: businessDate(world, outlet.hotelId),
    createdAt: world.now().toISOString(),
    currency: withId(hotelRecords(world).hotels, outlet.hotelId, 'Hotel').currency,
    guestName: guest?.reservation.booking.guestName ?? null,
    stayId: guest?.stay.id ?? null,
    roomUnitId: guest?.stay.roomUnitId ?? null,
    ...given,
    lines: readLines(world, outlet, lines),
  });
  orders.push(order);
  return order;
}

export function checkOpen(order: OrderRecord): void {
  if (order.cancelled) throw new Failure(409, `Order ${order.orderNumber} was cancelled.`);
  if (order.settled) throw new Failure(409, `Order ${order.orderNumber} is settled already.`);
}

export function addLines(
  world: World,
  order: OrderRecord,
  lines: readonly OrderLineInput[],
): OrderLineRecord[] {
  checkOpen(order);
  const outlet = withId(foodRecords(world).outlets, order.outletId, 'Outlet');
  const added = readLines(world, outlet, lines);
  order.lines.push(...added);
  return added;
}

/** That the kitchen may get something of it. */
export function checkFiring(order: OrderRecord): void {
  if (order.cancelled) throw new Failure(409, `Order ${order.orderNumber} was cancelled.`);
  if (order.payFirst && !order.settled) throw new Failure(409, 'The guest pays this order first.');
}

/** Sends what was held back to the kitchen, one ticket for each station, or only what of it is in `from`. */
export function fire(world: World, order: OrderRecord, from: readonly OrderLineRecord[] = order.lines): void {
  checkFiring(order);
  if (!order.lines.some(({ status }) => status === 'pending')) {
    throw new Failure(409, 'Everything is with the kitchen already.');
  }
  const now = world.now();
  const lines = writeTickets(order, {
    from,
    now,
    newId: () => world.id(),
    firstNumber: foodRecords(world).orders.reduce((count, { tickets }) => count + tickets.length, 1),
    deliveryMinutes:
      fulfilmentOf(order) === 'hotel_delivery'
        ? settingsOf(world, order.hotelId).roomServiceDeliveryMinutes
        : 0,
  });
  order.acceptedAt ??= now.toISOString();
  // More food for a table that was served already: it is on its way again.
  order.pickedUpAt = order.dispatchedAt = order.servedAt = null;
  tellKitchenWatchers(world, { kind: 'fired', order, lines });
}

const TICKET_MOVES = {
  start: { from: 'new', to: 'preparing' },
  ready: { from: 'preparing', to: 'ready' },
  bump: { from: 'ready', to: 'bumped' },
  recall: { from: 'ready', to: 'preparing' },
} as const;

export function moveTicket(
  world: World,
  hotelId: string,
  ticketId: string,
  action: TicketAction,
): OrderRecord {
  const order = foodRecords(world).orders.find(
    (one) => one.hotelId === hotelId && one.tickets.some(({ id }) => id === ticketId),
  );
  const ticket = order?.tickets.find(({ id }) => id === ticketId);
  if (!order || !ticket) throw new Failure(404, 'Ticket not found.');
  const { from, to } = TICKET_MOVES[action];
  if (ticket.status !== from) throw new Failure(409, `This ticket is now ${ticket.status}.`);
  ticket.status = to;
  for (const line of order.lines) {
    if (ticket.lineIds.includes(line.id) && line.status !== 'void') {
      line.status = to === 'preparing' ? 'fired' : 'ready';
    }
  }
  return order;
}

const isWithKitchen = ({ status }: OrderLineRecord) => status === 'fired' || status === 'ready';

export function voidLine(world: World, order: OrderRecord, lineId: string, reason: string): void {
  checkOpen(order);
  const line = withId(order.lines, lineId, 'Dish');
  if (line.status === 'void') throw new Failure(409, `${line.name} is off the bill already.`);
  const lines = [line].filter(isWithKitchen);
  Object.assign(line, { status: 'void', voidReason: reason });
  const isVoid = (id: string) => order.lines.some((one) => one.id === id && one.status === 'void');
  for (const ticket of order.tickets) if (ticket.lineIds.every(isVoid)) ticket.status = 'cancelled';
  tellKitchenWatchers(world, { kind: 'returned', order, lines });
}

/** By the staff; `byRestaurant` when the restaurant refuses what a guest has ordered. */
export function cancelOrder(world: World, order: OrderRecord, reason: string, byRestaurant = false): void {
  checkOpen(order);
  const at = world.now().toISOString();
  order.cancelled = { at, reason, byRestaurant };
  for (const ticket of order.tickets) ticket.status = 'cancelled';
  const assignment = assignmentOf(order);
  if (assignment) assignment.status = 'cancelled';
  tellKitchenWatchers(world, { kind: 'returned', order, lines: order.lines.filter(isWithKitchen) });
}

/** The restaurant takes a guest's order that is paid later. */
export function acceptOrder(world: World, order: OrderRecord): void {
  if (order.acceptedAt || order.cancelled || pendingClaim(order)) {
    throw new Failure(409, `Order ${order.orderNumber} can no longer be accepted.`);
  }
  fire(world, order);
}
