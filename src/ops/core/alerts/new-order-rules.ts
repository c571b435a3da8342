import { money } from '@/core/format/display';
import type { NewGuestOrder } from '../records/guest-orders';

type Seen = ReadonlySet<string>;

/** The orders to alert to. Those of the first reply were there before the user came. */
export function freshOrders(orders: readonly NewGuestOrder[], seen?: Seen | null) {
  const all: Seen = new Set([...(seen ?? []), ...orders.map(({ id }) => id)]);
  if (!seen) return { fresh: [], seen: all };
  return { fresh: orders.filter(({ id, status }) => !seen.has(id) && status !== 'cancelled'), seen: all };
}

type Place = Pick<NewGuestOrder, 'roomNumber' | 'tableNumber' | 'outletName'>;

export function orderPlace({ roomNumber, tableNumber, outletName }: Place, unknown = 'Outlet'): string {
  if (roomNumber) return `Room ${roomNumber}`;
  if (tableNumber) return `Table ${tableNumber}`;
  return outletName || unknown;
}

const OVERLAP = 15_000;

/** From when on to ask next. The overlap catches what was being written while the last reply was put together. */
export function nextSince(serverTime: string | null | undefined): string | null {
  const time = Date.parse(serverTime ?? '');
  return Number.isNaN(time) ? null : new Date(time - OVERLAP).toISOString();
}

/** Waits for staff to accept it or to check its payment; any other order is with the kitchen already. */
const isGuestTracked = ({ guestTracked, source }: Pick<NewGuestOrder, 'guestTracked' | 'source'>) =>
  guestTracked ?? source === 'guest_qr';

export const newOrderRoute = (order: Pick<NewGuestOrder, 'id' | 'guestTracked' | 'source'>) => ({
  pathname: isGuestTracked(order) ? '/(ops)/guest-orders' : '/(ops)/pos/[orderId]',
  params: { orderId: order.id },
});

function nextStep(order: NewGuestOrder): string {
  if (!isGuestTracked(order)) return 'Guest app: already sent to the kitchen';
  return order.source === 'guest_portal'
    ? 'Stay link: verify the UPI payment'
    : 'QR order: accept it or verify the UPI payment';
}

export function newOrderCaption(order: NewGuestOrder): string {
  return [order.outletName, money(order.total, order.currency), nextStep(order)].filter(Boolean).join(' · ');
}

export function newOrdersText(fresh: readonly NewGuestOrder[]): string {
  const [first] = fresh;
  if (!first || fresh.length > 1) return `${fresh.length} new orders`;
  return `#${first.orderNumber} · ${orderPlace(first)}`;
}
