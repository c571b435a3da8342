import { amountOf } from '@/core/domain/amount';
import type { Fulfilment, GuestOrderStage, ReceiptStatus } from '@/core/domain/operations/food';
import type { Tone } from '@/core/ui/tones';
import type { GuestFoodOrder, QrOrder } from '../order-records';

type MaybeStage = GuestOrderStage | null | undefined;
type MaybeFulfilment = Fulfilment | null | undefined;

type QrPaymentState =
  { kind: 'room_bill' | 'paid' | 'closed' | 'checking' } | { kind: 'can_pay'; rejectedReason: string | null };

export function qrPaymentState(
  order: Pick<QrOrder, 'fulfilment' | 'status' | 'settlement' | 'total' | 'paymentClaim'>,
): QrPaymentState {
  const isCancelled = order.status === 'cancelled';
  if (order.fulfilment === 'hotel_delivery') return { kind: isCancelled ? 'closed' : 'room_bill' };
  if (order.settlement === 'paid') return { kind: 'paid' };
  if (isCancelled || amountOf(order.total) <= 0) return { kind: 'closed' };
  const claim = order.paymentClaim;
  if (claim?.status === 'pending') return { kind: 'checking' };
  const isRejected = claim?.status === 'rejected';
  return { kind: 'can_pay', rejectedReason: isRejected ? claim.rejectReason || 'No reason given' : null };
}

const STEP_LABEL: Record<GuestOrderStage, string> = {
  placed: 'Order placed',
  payment_verified: 'Payment confirmed',
  accepted: 'Accepted by the restaurant',
  preparing: 'Preparing',
  ready: 'Ready',
  served: 'Served',
  picked_up: 'Picked up for delivery',
  out_for_delivery: 'On the way to your room',
  delivered: 'Delivered',
  rejected: 'Not accepted',
  cancelled: 'Cancelled',
};

/** Nothing for a stage that this app doesn't know. */
export function stepLabel(stage: GuestOrderStage, fulfilment: MaybeFulfilment): string | undefined {
  if (stage === 'ready' && fulfilment === 'dine_in') return 'Ready, coming to your table';
  return STEP_LABEL[stage];
}

const STEP_TONE: Record<GuestOrderStage, Tone> = {
  placed: 'warning',
  payment_verified: 'info',
  accepted: 'info',
  preparing: 'warning',
  ready: 'accent',
  served: 'success',
  picked_up: 'accent',
  out_for_delivery: 'accent',
  delivered: 'success',
  rejected: 'danger',
  cancelled: 'danger',
};

interface StatusLabel {
  label: string;
  tone: Tone;
}

const RECEIPT_STATUS: Record<ReceiptStatus, StatusLabel> = {
  awaiting: { label: 'Awaiting your confirmation', tone: 'warning' },
  confirmed: { label: 'Received', tone: 'success' },
  disputed: { label: 'Problem reported', tone: 'danger' },
  resolved: { label: 'Closed by the hotel', tone: 'neutral' },
};

export function qrOrderStatus(
  order: Pick<QrOrder, 'guestStatus' | 'status' | 'fulfilment' | 'confirmation' | 'paymentClaim'>,
): StatusLabel {
  const stage = order.guestStatus ?? (order.status === 'cancelled' ? 'cancelled' : 'placed');
  const fulfilment = order.fulfilment ?? 'dine_in';
  if (stage === 'delivered' && order.confirmation) {
    return RECEIPT_STATUS[order.confirmation.status] ?? RECEIPT_STATUS.confirmed;
  }
  if (stage === 'placed') {
    if (fulfilment === 'hotel_delivery') return { label: 'Waiting for the restaurant', tone: 'info' };
    const isChecked = order.paymentClaim?.status === 'pending';
    return { label: isChecked ? 'Payment being checked' : 'Waiting for payment', tone: 'warning' };
  }
  return { label: stepLabel(stage, fulfilment) ?? stage, tone: STEP_TONE[stage] ?? 'danger' };
}

const ENDS: string[] = ['served', 'delivered', 'rejected', 'cancelled'];

export function isLiveQrOrder(order: Pick<QrOrder, 'guestStatus' | 'status'>): boolean {
  return !ENDS.includes(order.guestStatus ?? order.status);
}

export function awaitingReceipt(order: Pick<QrOrder, 'guestStatus' | 'confirmation'>): boolean {
  return order.guestStatus === 'delivered' && order.confirmation?.canConfirm === true;
}

export function qrEtaText(order: Pick<QrOrder, 'etaMinutes' | 'guestStatus' | 'late'>): string | null {
  if (order.etaMinutes == null || !order.guestStatus) return null;
  if (order.late) return 'Running a little late';
  return order.etaMinutes <= 1 ? 'Any minute now' : `About ${order.etaMinutes} min`;
}

export function deliveryTimeText(seconds: number | null | undefined): string | null {
  if (seconds == null || !Number.isFinite(seconds) || seconds < 0) return null;
  const minutes = Math.max(1, Math.round(seconds / 60));
  if (minutes < 60) return `Delivered in ${minutes} min`;
  return `Delivered in ${Math.floor(minutes / 60)} h ${String(minutes % 60).padStart(2, '0')} min`;
}

/** How long a finished order took to reach its guest. */
export function servedInText({
  deliverySeconds,
  serviceSeconds,
}: Pick<GuestFoodOrder, 'deliverySeconds' | 'serviceSeconds'>): string | null {
  const delivered = deliveryTimeText(deliverySeconds);
  if (delivered || serviceSeconds == null) return delivered;
  return `Served in ${Math.max(1, Math.round(serviceSeconds / 60))} min`;
}

/** As guests read a clock: "7:05 pm". */
export function clockText(instant: string | null | undefined): string | null {
  const date = new Date(instant ?? NaN);
  if (Number.isNaN(date.getTime())) return null;
  const hours = date.getHours();
  return `${hours % 12 || 12}:${String(date.getMinutes()).padStart(2, '0')} ${hours < 12 ? 'am' : 'pm'}`;
}

export interface StatusAlert {
  title: string;
  message: string;
}

const STATUS_ALERTS: Partial<Record<GuestOrderStage, StatusAlert>> = {
  payment_verified: { title: 'Payment confirmed', message: 'Your order has gone to the kitchen.' },
  accepted: {
    title: 'Order accepted',
    message: 'The restaurant has accepted your order. It will be added to your room bill.',
  },
  preparing: { title: 'Preparing your food', message: 'The kitchen has started on your order.' },
  ready: { title: 'Your food is ready', message: 'It will be sent to your room shortly.' },
  picked_up: { title: 'Picked up', message: 'A staff member has collected your order for delivery.' },
  out_for_delivery: { title: 'On the way', message: 'Your order is on its way to your room.' },
  served: { title: 'Enjoy your meal', message: 'Your order has been served.' },
  delivered: {
    title: 'Your order has been delivered',
    message: 'Please tap "Order received" to confirm you have it.',
  },
  rejected: {
    title: 'Order not accepted',
    message: 'The restaurant could not take this order. Please ask the staff.',
  },
  cancelled: { title: 'Order cancelled', message: 'This order was cancelled. Please ask the staff.' },
};

/** In their order. */
const STAGES = Object.keys(STEP_LABEL);

/**
 * What the guest is told when an order moves on. Its first sight is no move, and neither is an earlier stage: the list and
 * the order's own page are read apart, and either can be the older one.
 */
export function statusAlert(
  furthest: MaybeStage,
  next: MaybeStage,
  fulfilment: MaybeFulfilment,
): StatusAlert | null {
  if (!furthest || !next || !isFurther(furthest, next)) return null;
  const alert = STATUS_ALERTS[next] ?? null;
  if (alert && next === 'ready' && fulfilment === 'dine_in') {
    return { ...alert, message: 'It is on its way to your table.' };
  }
  return alert;
}

export function isFurther(before: MaybeStage, next: MaybeStage): boolean {
  return STAGES.indexOf(next ?? '') > STAGES.indexOf(before ?? '');
}
