/*
 * Turns a settled restaurant order into lines for the bill of a stay. An order charged to the room
 * gives a charge alone. A room delivery that the guest ordered and paid otherwise gives a charge
 * and a payment of the same total, and other orders give nothing.
 */
import type { NewLine } from '../desk/folios/folio-lines';
import { percentOf } from '../money';
import type { OrderRecord } from './food-types';
import { totalsOf } from './order-state';

function chargeLine(order: OrderRecord): NewLine {
  // The total includes the tax, so the rate is taken on the rest: 5 in 105 is 5 on 100.
  const { total, taxAmount } = totalsOf(order);
  return {
    kind: 'charge',
    category: 'food',
    description: `Restaurant order ${order.orderNumber}`,
    amount: total,
    taxAmount,
    taxPercent: percentOf(taxAmount, total - taxAmount),
    ref: order.id,
  };
}

export function paymentLine(order: OrderRecord, paymentMethod: string): NewLine {
  return {
    kind: 'payment',
    category: 'food',
    description: `Paid for restaurant order ${order.orderNumber}`,
    amount: totalsOf(order).total,
    paymentMethod,
    ref: order.id,
  };
}

/** What a settled order puts on the bill of the guest's room. Guests also see there what they ordered and paid. */
export function roomBillLines(order: OrderRecord): NewLine[] {
  const { settled, stayId, source, channel } = order;
  if (!settled || !stayId) return [];
  if (settled.method === 'room') return [chargeLine(order)];
  return source !== 'pos' && channel === 'room_service'
    ? [chargeLine(order), paymentLine(order, settled.method)]
    : [];
}
