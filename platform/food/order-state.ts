import type { FnbOrderStatus, GuestOrderStage, OrderSettlement } from '../../src/core/domain/operations/food';
import { sumOf, toPaise } from '../money';
import {
  fulfilmentOf,
  type AssignmentRecord,
  type ClaimRecord,
  type OrderLineRecord,
  type OrderRecord,
} from './food-types';

/** The kitchen has finished all that it was given. */
function isCooked({ tickets }: OrderRecord): boolean {
  const live = tickets.filter(({ status }) => status !== 'cancelled');
  return live.length > 0 && live.every(({ status }) => status === 'ready' || status === 'bumped');
}

export function orderStatus(order: OrderRecord): FnbOrderStatus {
  if (order.cancelled) return 'cancelled';
  if (order.servedAt) return 'served';
  if (order.dispatchedAt) return 'out_for_delivery';
  if (isCooked(order)) return 'ready';
  return order.tickets.some(({ status }) => status !== 'cancelled') ? 'in_kitchen' : 'open';
}

/** How far the order is, as its guest follows it. */
export function guestStage(order: OrderRecord): GuestOrderStage {
  if (order.cancelled) return order.cancelled.byRestaurant ? 'rejected' : 'cancelled';
  if (order.servedAt) return fulfilmentOf(order) === 'hotel_delivery' ? 'delivered' : 'served';
  if (order.dispatchedAt) return 'out_for_delivery';
  if (order.pickedUpAt) return 'picked_up';
  if (isCooked(order)) return 'ready';
  if (order.tickets.some(({ status }) => status !== 'new' && status !== 'cancelled')) return 'preparing';
  if (order.payFirst && order.settled) return 'payment_verified';
  return order.acceptedAt ? 'accepted' : 'placed';
}

export function settlementOf({ settled }: OrderRecord): OrderSettlement {
  if (!settled) return 'unpaid';
  return settled.method === 'room' ? 'room_posted' : 'paid';
}

export const lineNet = ({ unitPrice, quantity }: OrderLineRecord) => toPaise(unitPrice * quantity);

export function priceLines(
  lines: readonly OrderLineRecord[],
  serviceChargePercent: number,
): { subtotal: number; serviceCharge: number; taxAmount: number; total: number } {
  const live = lines.filter(({ status }) => status !== 'void');
  const subtotal = sumOf(live.map(lineNet));
  const serviceCharge = toPaise((subtotal * serviceChargePercent) / 100);
  const taxAmount = sumOf(
    live.map((line) => (lineNet(line) * (1 + serviceChargePercent / 100) * line.taxPercent) / 100),
  );
  return { subtotal, serviceCharge, taxAmount, total: toPaise(subtotal + serviceCharge + taxAmount) };
}

export const totalsOf = (order: OrderRecord) => priceLines(order.lines, order.serviceChargePercent);

/** Whoever has the order in hand, or has been asked to take it. */
export function assignmentOf({ assignments }: OrderRecord): AssignmentRecord | undefined {
  return assignments.find(({ status }) => status === 'assigned' || status === 'accepted');
}

export function pendingClaim({ claims }: OrderRecord): ClaimRecord | undefined {
  return claims.find(({ status }) => status === 'pending');
}
