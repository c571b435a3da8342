import { paiseOf } from '@/core/domain/amount';
import { lookUp } from '@/core/domain/look-up';
import type { GuestOrderStage, ReceiptStatus } from '@/core/domain/operations/food';
import { can, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import type { Tone } from '@/core/ui/tones';
import type { FnbTask, GuestBoardOrder } from '../../core/records/guest-orders';
import {
  FNB_TASK_STEPS,
  type ConfirmationResolution,
  type FnbTaskStep,
} from '../../core/service/closed-values';

export const GUEST_STATUS_LABEL: Readonly<Record<GuestOrderStage, string>> = {
  placed: 'New',
  payment_verified: 'Payment verified',
  accepted: 'Accepted',
  preparing: 'Preparing',
  ready: 'Ready',
  served: 'Served',
  picked_up: 'Picked up',
  out_for_delivery: 'Out for delivery',
  delivered: 'Delivered',
  rejected: 'Rejected',
  cancelled: 'Cancelled',
};

export const GUEST_BOARD_TABS = [
  { value: 'new', label: 'New' },
  { value: 'accepted', label: 'Accepted' },
  { value: 'preparing', label: 'Preparing' },
  { value: 'ready', label: 'Ready' },
  { value: 'awaiting', label: 'Awaiting guest' },
  { value: 'completed', label: 'Completed' },
] as const;
export type GuestBoardTab = (typeof GUEST_BOARD_TABS)[number]['value'];

export type BoardAction =
  | { kind: 'accept' | 'reject' | 'assign' | 'resolve' | FnbTaskStep }
  | { kind: 'approve_payment' | 'reject_payment'; claimId: string }
  | { kind: 'start' | 'ready'; ticketId: string; station: string | null };

export const ACTION_LABEL: Readonly<Record<BoardAction['kind'], string>> = {
  accept: 'Accept',
  reject: 'Reject',
  approve_payment: 'Payment found',
  reject_payment: 'Payment not found',
  start: 'Start preparing',
  ready: 'Mark ready',
  pick_up: 'Picked up',
  dispatch: 'Out for delivery',
  serve: 'Served at table',
  deliver: 'Delivered to room',
  assign: 'Assign staff',
  resolve: 'Resolve',
};

export const CONFIRMATION_LABEL: Readonly<Record<ReceiptStatus, string>> = {
  awaiting: 'Awaiting customer confirmation',
  confirmed: 'Received by customer',
  disputed: 'Customer reported a problem',
  resolved: 'Resolved by manager',
};

/** In the order in which they are offered. */
export const RESOLUTION_LABEL: Readonly<Record<ConfirmationResolution, string>> = {
  handover_verified: 'Handover verified by staff',
  customer_unavailable: 'Customer unavailable',
  not_received: 'Customer did not receive it',
};

/** The stages in which an order can be given to somebody. */
export const ASSIGNABLE: readonly GuestOrderStage[] = [
  'payment_verified',
  'accepted',
  'preparing',
  'ready',
  'picked_up',
  'out_for_delivery',
];

/** After this long without an answer, somebody else should take the order. */
export const UNACKNOWLEDGED_SECONDS = 120;

const TAB_OF_STAGE: Readonly<Record<GuestOrderStage, GuestBoardTab>> = {
  placed: 'new',
  payment_verified: 'accepted',
  accepted: 'accepted',
  preparing: 'preparing',
  ready: 'ready',
  picked_up: 'ready',
  out_for_delivery: 'ready',
  served: 'completed',
  delivered: 'completed',
  rejected: 'completed',
  cancelled: 'completed',
};

export function boardTab({
  lane,
  guestStatus,
}: Pick<GuestBoardOrder, 'lane' | 'guestStatus'>): GuestBoardTab {
  if (lane === 'confirmation') return 'awaiting';
  // A stage that this version doesn't know can only have come after the others.
  if (guestStatus) return lookUp(TAB_OF_STAGE, guestStatus) ?? 'completed';
  if (lane === 'done') return 'completed';
  if (lane === 'service') return 'ready';
  return lane === 'kitchen' ? 'accepted' : 'new';
}

export function tabCounts(orders: readonly Parameters<typeof boardTab>[0][]): Record<GuestBoardTab, number> {
  const counts = { new: 0, accepted: 0, preparing: 0, ready: 0, awaiting: 0, completed: 0 };
  for (const order of orders) counts[boardTab(order)] += 1;
  return counts;
}

export function paysFirst(order: Pick<GuestBoardOrder, 'payFirst' | 'fulfilment'>): boolean {
  return order.payFirst ?? order.fulfilment === 'dine_in';
}

/** On the way to the guest. */
const STAGES: readonly GuestOrderStage[] = [
  'placed',
  'payment_verified',
  'accepted',
  'preparing',
  'ready',
  'picked_up',
  'out_for_delivery',
  'served',
  'delivered',
];
const STAGE_AFTER = {
  accept: 'accepted',
  pick_up: 'picked_up',
  dispatch: 'out_for_delivery',
  serve: 'served',
  deliver: 'delivered',
} as const satisfies Partial<Record<BoardAction['kind'], GuestOrderStage>>;

/** Whether the order has come as far as the step takes it, or further. */
export const hasTaken = (
  step: keyof typeof STAGE_AFTER,
  { guestStatus }: Pick<GuestBoardOrder, 'guestStatus'>,
): boolean => !!guestStatus && STAGES.indexOf(guestStatus) >= STAGES.indexOf(STAGE_AFTER[step]);

/** Whether a task shows just what its button was to bring about, and by the user: not that somebody else has it now. */
export function isTaskDone({ status, order }: FnbTask, action: FnbTask['actions'][number]): boolean {
  if (action === 'decline') return status === 'declined';
  const isOwn = status === 'accepted' || status === 'completed';
  return isOwn && (action === 'accept' || hasTaken(action, order));
}

interface Badge {
  text: string;
  tone: Tone;
}

export function paymentBadge(order: GuestBoardOrder): Badge {
  const isPosted = order.settlement === 'room_posted';
  if (!paysFirst(order)) return { text: isPosted ? 'On room bill' : 'Room bill', tone: 'info' };
  if (order.settlement === 'paid') return { text: 'Payment verified', tone: 'success' };
  if (order.pendingClaim) return { text: 'Payment pending check', tone: 'warning' };
  if (isPosted) return { text: 'On room bill', tone: 'info' };
  const isOver = order.guestStatus === 'rejected' || order.guestStatus === 'cancelled';
  return { text: isOver ? 'Not paid' : 'Awaiting guest payment', tone: 'neutral' };
}

export function assignmentText({
  assignment,
  lastDeclined,
}: Pick<GuestBoardOrder, 'assignment' | 'lastDeclined'>): Badge | null {
  if (!assignment) {
    if (!lastDeclined) return null;
    const { staffName, declineReason } = lastDeclined;
    const reason = declineReason ? `: ${declineReason}` : '';
    return { text: `Declined by ${staffName || 'staff'}${reason}`, tone: 'danger' };
  }
  const name = assignment.staffName || 'Staff';
  if (assignment.status === 'accepted') return { text: `${name} · accepted`, tone: 'success' };
  const waiting = assignment.waitingSeconds ?? 0;
  if (waiting < UNACKNOWLEDGED_SECONDS) return { text: `${name} · waiting for answer`, tone: 'warning' };
  return { text: `${name} · no answer for ${Math.floor(waiting / 60)} min: reassign`, tone: 'danger' };
}

export function durationText(seconds: number | null | undefined): string {
  if (seconds == null || !Number.isFinite(seconds) || seconds < 0) return '—';
  const minutes = Math.floor(seconds / 60);
  if (minutes < 60) return `${minutes} min`;
  return `${Math.floor(minutes / 60)} h ${String(minutes % 60).padStart(2, '0')} min`;
}

/** The guest says that they paid another amount than the bill: such a payment can only be refused. */
export function claimMismatch({
  pendingClaim,
  total,
}: Pick<GuestBoardOrder, 'pendingClaim' | 'total'>): boolean {
  return !!pendingClaim && paiseOf(pendingClaim.amount) !== paiseOf(total);
}

/** With the holder of the order under way, nobody else may report its steps. */
const HOLDER_STAGES: readonly GuestOrderStage[] = ['ready', 'picked_up', 'out_for_delivery'];

function ticketActions(tickets: GuestBoardOrder['tickets']): BoardAction[] {
  return tickets.flatMap(({ id, status, station }): BoardAction[] => {
    if (status === 'new') return [{ kind: 'start', ticketId: id, station }];
    return status === 'preparing' ? [{ kind: 'ready', ticketId: id, station }] : [];
  });
}

function stageActions(order: GuestBoardOrder, scope: OpsScope | null | undefined): BoardAction[] {
  const maySell = can(scope, PERMS.FNB_POS);
  const { guestStatus, pendingClaim } = order;
  switch (guestStatus) {
    case 'placed':
      if (pendingClaim) {
        const claimId = pendingClaim.id;
        return can(scope, PERMS.FNB_SETTLE)
          ? [
              { kind: 'approve_payment', claimId },
              { kind: 'reject_payment', claimId },
            ]
          : [];
      }
      if (!maySell) return [];
      return paysFirst(order) ? [{ kind: 'reject' }] : [{ kind: 'accept' }, { kind: 'reject' }];
    case 'payment_verified':
    case 'accepted':
    case 'preparing':
      return can(scope, PERMS.FNB_KDS) ? ticketActions(order.tickets) : [];
    case 'ready':
    case 'picked_up':
      return maySell ? [{ kind: order.fulfilment === 'dine_in' ? 'serve' : 'dispatch' }] : [];
    case 'out_for_delivery':
      return maySell ? [{ kind: 'deliver' }] : [];
    default:
      return [];
  }
}

/** Offers to approve a payment also while `claimMismatch`: there the card must leave that button out. */
export function boardActions(order: GuestBoardOrder, scope: OpsScope | null | undefined): BoardAction[] {
  const mayDispatch = can(scope, PERMS.FNB_DISPATCH);
  if (order.lane === 'confirmation') return mayDispatch ? [{ kind: 'resolve' }] : [];
  const { guestStatus, assignment, nextTaskStep } = order;
  const assign: BoardAction[] =
    mayDispatch && guestStatus && ASSIGNABLE.includes(guestStatus) ? [{ kind: 'assign' }] : [];
  if (assignment && guestStatus && HOLDER_STAGES.includes(guestStatus)) {
    if (!mayDispatch || !nextTaskStep) return assign;
    return [...assign, { kind: FNB_TASK_STEPS.find((step) => step === nextTaskStep) ?? 'serve' }];
  }
  return [...assign, ...stageActions(order, scope)];
}

/** A new order gives one key, and another one once its guest says that they have paid. */
export function needsAttentionKeys(
  orders: readonly Pick<GuestBoardOrder, 'id' | 'guestStatus' | 'pendingClaim'>[],
): string[] {
  return orders
    .filter(({ guestStatus }) => guestStatus === 'placed')
    .map(({ id, pendingClaim }) => `${id}:${pendingClaim ? 'payment' : 'new'}`);
}
