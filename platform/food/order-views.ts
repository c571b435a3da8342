import type { FnbOrder, FnbOrderDetail, FnbOrderItem, KdsTicket } from '../../src/ops/core/records/orders';
import { roomUnitRecords } from '../hotels/room-units';
import type { World } from '../world';
import { fulfilmentOf, type OrderLineRecord, type OrderRecord, type TicketRecord } from './food-types';
import { lineNet, orderStatus, settlementOf, totalsOf } from './order-state';

export function roomNumberOf(world: World, { roomUnitId }: Pick<OrderRecord, 'roomUnitId'>): string | null {
  return roomUnitRecords(world).units.find(({ id }) => id === roomUnitId)?.number ?? null;
}

const itemView = (line: OrderLineRecord): FnbOrderItem => ({
  id: line.id,
  name: line.name,
  quantity: line.quantity,
  lineNet: lineNet(line),
  status: line.status,
  modifiers: line.options.map((option) => ({ option })),
  notes: line.notes,
  voidReason: line.voidReason,
});

export function orderView(world: World, order: OrderRecord): FnbOrder {
  const settlement = settlementOf(order);
  return {
    id: order.id,
    orderNumber: order.orderNumber,
    outletId: order.outletId,
    channel: order.channel,
    status: orderStatus(order),
    settlement,
    paymentMethod: order.settled?.method ?? null,
    source: order.source,
    createdAt: order.createdAt,
    promisedAt: order.promisedAt,
    guestName: order.guestName,
    covers: order.covers,
    notes: order.notes,
    currency: order.currency,
    ...totalsOf(order),
    roomUnitId: order.roomUnitId,
    roomNumber: roomNumberOf(world, order),
    tableNumber: order.tableNumber,
  };
}

export const listedOrder = (world: World, order: OrderRecord): FnbOrder => ({
  ...orderView(world, order),
  items: order.lines.map(itemView),
});

export function ticketView(world: World, order: OrderRecord, ticket: TicketRecord): KdsTicket {
  const place =
    order.channel === 'room_service'
      ? `Room ${roomNumberOf(world, order) ?? '?'}`
      : order.channel === 'dine_in'
        ? `Table ${order.tableNumber ?? '?'}`
        : order.guestName || 'Takeaway';
  return {
    id: ticket.id,
    kotNumber: ticket.kotNumber,
    orderLabel: place,
    status: ticket.status,
    channel: order.channel,
    station: ticket.station,
    guestTracked: order.source !== 'pos',
    fulfilment: fulfilmentOf(order),
    orderNotes: order.notes,
    dueAt: ticket.dueAt,
    createdAt: ticket.createdAt,
    items: order.lines
      .filter(({ id }) => ticket.lineIds.includes(id))
      .map((line) => ({
        orderItemId: line.id,
        quantity: line.quantity,
        name: line.name,
        void: line.status === 'void',
        modifiers: line.options,
        notes: line.notes,
      })),
  };
}

export const orderDetail = (world: World, order: OrderRecord): FnbOrderDetail => ({
  order: orderView(world, order),
  items: order.lines.map(itemView),
  tickets: order.tickets.map((ticket) => ticketView(world, order, ticket)),
});
