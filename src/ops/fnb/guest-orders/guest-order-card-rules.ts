import type { OpsScope } from '@/core/domain/operations/ops-permissions';
import { minutesSince, minutesUntil } from '@/core/format/display';
import type { GuestBoardOrder, GuestContact } from '../../core/records/guest-orders';
import {
  ACTION_LABEL,
  boardActions,
  boardTab,
  claimMismatch,
  CONFIRMATION_LABEL,
  durationText,
  hasTaken,
  RESOLUTION_LABEL,
  type BoardAction,
} from './guest-board-rules';

type Scope = OpsScope | null | undefined;

/** A payment of another amount than the bill can only be refused. */
export const cardActions = (order: GuestBoardOrder, scope: Scope): BoardAction[] =>
  boardActions(order, scope).filter(({ kind }) => kind !== 'approve_payment' || !claimMismatch(order));

/** Tells an order's actions apart. */
export function actionKey(action: BoardAction): string {
  const target = 'ticketId' in action ? action.ticketId : 'claimId' in action ? action.claimId : '';
  return `${action.kind} ${target}`;
}

/** What is left to do has changed: the action was carried out, or a colleague has done the opposite. */
export function isOffered(
  orders: readonly GuestBoardOrder[],
  orderId: string,
  action: BoardAction,
  scope: Scope,
) {
  const order = orders.find(({ id }) => id === orderId);
  return !!order && cardActions(order, scope).some((one) => actionKey(one) === actionKey(action));
}

/** Whether the order shows just what the action was to bring about. `choice` is the person or the resolution. */
export function isCarriedOut(order: GuestBoardOrder, action: BoardAction, choice?: string): boolean {
  const { guestStatus, settlement, pendingClaim, tickets, assignment, confirmation } = order;
  const ticketStatus = (ticketId: string) => tickets.find(({ id }) => id === ticketId)?.status ?? '';
  switch (action.kind) {
    case 'assign':
      return assignment?.staffUserId === choice;
    case 'resolve':
      return confirmation?.status === 'resolved' && confirmation.resolution === choice;
    case 'reject':
      return guestStatus === 'rejected';
    case 'approve_payment':
      return settlement === 'paid' && pendingClaim?.id !== action.claimId;
    case 'reject_payment':
      return settlement === 'unpaid' && pendingClaim?.id !== action.claimId;
    case 'start':
      return ['preparing', 'ready', 'bumped'].includes(ticketStatus(action.ticketId));
    case 'ready':
      return ['ready', 'bumped'].includes(ticketStatus(action.ticketId));
    default:
      return hasTaken(action.kind, order);
  }
}

export function actionTitle(action: BoardAction, { tickets }: Pick<GuestBoardOrder, 'tickets'>): string {
  const station = 'station' in action && tickets.length > 1 && action.station;
  return ACTION_LABEL[action.kind] + (station ? ` · ${station}` : '');
}

/** How the kitchen keeps its promise, and before and after it the order's age. */
export function orderTimer(order: GuestBoardOrder, now: number): { text: string; isLate: boolean } {
  const isCooking = ['accepted', 'preparing', 'ready'].includes(boardTab(order));
  const due = isCooking ? minutesUntil(order.promisedAt, now) : null;
  if (due === null) return { text: `${minutesSince(order.createdAt, now)} min ago`, isLate: false };
  return due < 0 ? { text: `${-due} min late`, isLate: true } : { text: `due in ${due} min`, isLate: false };
}

export function channelText({ fulfilment, source }: Pick<GuestBoardOrder, 'fulfilment' | 'source'>): string {
  if (fulfilment !== 'hotel_delivery') return 'Dine-in';
  return source === 'guest_portal' ? 'Room · stay link' : 'Room delivery';
}

export function contactText({ name, roomNumber, tableNumber, mobile }: GuestContact): string {
  const place = roomNumber ? `Room ${roomNumber}` : tableNumber && `Table ${tableNumber}`;
  return [name || 'Guest', place, mobile].filter(Boolean).join(' · ');
}

export function receiptText({ confirmation, timing }: GuestBoardOrder): string | null {
  if (!confirmation) return null;
  const { status, note, resolution } = confirmation;
  const text = CONFIRMATION_LABEL[status];
  if (status === 'confirmed') return `${text} · delivery time ${durationText(timing?.deliverySeconds)}`;
  if (status === 'disputed' && note) return `${text}: “${note}”`;
  return status === 'resolved' && resolution ? `${text} · ${RESOLUTION_LABEL[resolution]}` : text;
}

/** What is asked for before the guest is told no. */
export const REFUSALS = {
  reject: {
    title: 'Reject this order',
    confirmLabel: 'Reject order',
    initial: 'Sorry, we can’t take this order right now',
  },
  reject_payment: {
    title: 'Payment not found',
    confirmLabel: 'Reject payment',
    initial: 'We could not find this payment in our account',
  },
} as const;

export const refusalIssue = (text: string) =>
  text.trim().length < 3 ? 'Give a reason (at least 3 characters).' : null;
