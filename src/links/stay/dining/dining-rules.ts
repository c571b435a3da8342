import { amountOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { lookUp } from '@/core/domain/look-up';
import type { GuestOrderStage } from '@/core/domain/operations/food';
import type { Tone } from '@/core/ui/tones';
import {
  cartItemsPayload,
  closedNote,
  MAX_GUEST_LINES,
  TOO_MANY_DISHES,
  type GuestCart,
} from '../../guest-cart-rules';
import { asSentence, normalizeUtr, utrIssue } from '../../upi-claim-rules';
import type { CartQuote, GuestOutletMenu, GuestPortalOrder, GuestPortalOrderInput } from '../stay-records';

/** What an order needs to know of the outlet it goes to. */
export type OrderingOutlet = Pick<GuestOutletMenu, 'id' | 'name' | 'isOpen' | 'openingTime' | 'takesUpi'>;

/** Why nothing can be ordered from an outlet now. */
export function orderingBlock(outlet: Omit<OrderingOutlet, 'id'> | null | undefined): string | null {
  if (outlet?.isOpen && outlet.takesUpi === false) {
    return `${outlet.name} can't take app orders yet. Please call the front desk to order.`;
  }
  return closedNote(outlet);
}

export function buildGuestOrder(
  outlet: OrderingOutlet | null | undefined,
  cart: GuestCart,
  notes: string,
  idempotencyKey: string,
): BuildResult<GuestPortalOrderInput> {
  if (!outlet) return refused('Choose a restaurant.');
  const block = orderingBlock(outlet);
  if (block) return refused(block);
  if (cart.length === 0) return refused('Add at least one dish.');
  if (cart.length > MAX_GUEST_LINES) return refused(TOO_MANY_DISHES);
  const note = notes.trim().slice(0, 500);
  const items = cartItemsPayload(cart);
  return { ok: true, value: { outletId: outlet.id, items, idempotencyKey, ...(note && { notes: note }) } };
}

/** What an order carries that was paid before it is placed. */
export function paidOrderFields(
  utr: string,
  quote: Pick<CartQuote, 'total'> | null | undefined,
): BuildResult<{ utr: string; expectedTotal: number }> {
  if (!utr.trim())
    return refused('Enter the UTR / transaction ID of your UPI payment to place the order.', 'utr');
  const issue = utrIssue(utr);
  if (issue) return refused(issue, 'utr');
  const expectedTotal = amountOf(quote?.total);
  if (expectedTotal <= 0) return refused('Please wait while we work out the total.');
  return { ok: true, value: { utr: normalizeUtr(utr), expectedTotal } };
}

interface StatusLabel {
  label: string;
  tone: Tone;
}

export const ORDER_STATUS: Record<string, StatusLabel> = {
  open: { label: 'Received', tone: 'info' },
  in_kitchen: { label: 'Being prepared', tone: 'warning' },
  ready: { label: 'Ready, leaving the kitchen', tone: 'accent' },
  out_for_delivery: { label: 'On its way', tone: 'accent' },
  served: { label: 'Delivered', tone: 'success' },
  cancelled: { label: 'Cancelled', tone: 'danger' },
};

/** For orders that are paid before the kitchen starts. */
export const GUEST_ORDER_STATUS: Partial<Record<GuestOrderStage, StatusLabel>> = {
  placed: { label: 'Waiting for payment', tone: 'warning' },
  payment_verified: { label: 'Payment confirmed', tone: 'info' },
  preparing: { label: 'Being prepared', tone: 'warning' },
  ready: { label: 'Ready, leaving the kitchen', tone: 'accent' },
  picked_up: { label: 'Picked up', tone: 'accent' },
  out_for_delivery: { label: 'On its way', tone: 'accent' },
  delivered: { label: 'Delivered', tone: 'success' },
  rejected: { label: 'Not accepted', tone: 'danger' },
  cancelled: { label: 'Cancelled', tone: 'danger' },
};

export function orderStatus(status: string): StatusLabel {
  return lookUp(ORDER_STATUS, status) ?? { label: status, tone: 'neutral' };
}

export function guestOrderStatus(
  order: Pick<GuestPortalOrder, 'payFirst' | 'guestStatus' | 'status' | 'payment'>,
): StatusLabel {
  // Whoever has paid must not read that the hotel waits for it.
  if (order.payFirst && order.guestStatus === 'placed' && order.payment?.status === 'pending') {
    return { label: 'Payment being checked', tone: 'warning' };
  }
  const followed = order.payFirst && order.guestStatus && GUEST_ORDER_STATUS[order.guestStatus];
  return followed || orderStatus(order.status);
}

/** Dishes added now are paid with the order; later they make an order of their own. */
export function addJoinsOrder(
  order: Pick<GuestPortalOrder, 'guestStatus' | 'settlement' | 'payment'>,
): boolean {
  return order.guestStatus === 'placed' && order.settlement !== 'paid' && order.payment?.status !== 'pending';
}

export function isActiveOrder({ status }: Pick<GuestPortalOrder, 'status'>): boolean {
  return status !== 'served' && status !== 'cancelled';
}

export function etaText(order: Pick<GuestPortalOrder, 'status' | 'late' | 'etaMinutes'>): string | null {
  if (!isActiveOrder(order)) return null;
  if (order.late) return 'Running a little late. We’re on it.';
  if (order.etaMinutes == null) return null;
  return order.etaMinutes <= 1 ? 'Any minute now' : `About ${order.etaMinutes} min`;
}

type PaymentState =
  | { kind: 'paid'; byUpi: boolean }
  /** Nothing to pay here. */
  | { kind: 'none' }
  | { kind: 'checking'; utr: string }
  | { kind: 'can_pay'; rejectedReason: string | null };

export function paymentState(
  order: Pick<GuestPortalOrder, 'settlement' | 'status' | 'upiAvailable' | 'total' | 'payment'>,
): PaymentState {
  const { payment } = order;
  if (order.settlement === 'paid') return { kind: 'paid', byUpi: payment?.status === 'approved' };
  if (order.status === 'cancelled' || !order.upiAvailable || amountOf(order.total) <= 0) {
    return { kind: 'none' };
  }
  if (payment?.status === 'pending') return { kind: 'checking', utr: payment.utr };
  const isRejected = payment?.status === 'rejected';
  return { kind: 'can_pay', rejectedReason: isRejected ? payment.rejectReason || 'No reason given' : null };
}

/** What a guest reads on an order to be paid first that the restaurant refused. */
export function refusedOrderText(order: Pick<GuestPortalOrder, 'rejectReason' | 'payment'>): string {
  const reason = order.rejectReason
    ? `The restaurant said: ${asSentence(order.rejectReason)}`
    : 'The restaurant couldn’t take this order.';
  const mayHavePaid = order.payment && order.payment.status !== 'rejected';
  return `${reason}${mayHavePaid ? '' : ' Nothing was charged.'} Call the front desk if you already paid.`;
}
