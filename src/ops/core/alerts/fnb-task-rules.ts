import type { FnbTask, FnbTaskStatus, GuestContact } from '../records/guest-orders';
import { FNB_TASK_STEPS, type FnbTaskStep } from '../service/closed-values';

export const TASK_STATUS_LABEL: Readonly<Record<FnbTaskStatus, string>> = {
  assigned: 'New: accept or decline',
  accepted: 'Accepted',
  declined: 'Declined',
  reassigned: 'Given to someone else',
  completed: 'Completed',
  cancelled: 'Order cancelled',
};

export const TASK_STEP_LABEL: Readonly<Record<FnbTaskStep, string>> = {
  pick_up: 'Picked up',
  dispatch: 'Out for delivery',
  deliver: 'Delivered',
  serve: 'Served',
};

/** Waits for the user's answer, or is in their hands. */
export const isLiveTask = ({ status }: Pick<FnbTask, 'status'>) =>
  status === 'assigned' || status === 'accepted';

/** Where a guest's order goes. */
export function placeLabel(
  order: Pick<FnbTask['order'], 'fulfilment' | 'roomNumber' | 'tableNumber'>,
): string {
  return order.fulfilment === 'hotel_delivery'
    ? `Room ${order.roomNumber || '?'}`
    : `Table ${order.tableNumber || '?'}`;
}

export const taskPlace = ({ order }: Pick<FnbTask, 'order'>): string => placeLabel(order);

const isStep = (action: string): action is FnbTaskStep =>
  (FNB_TASK_STEPS as readonly string[]).includes(action);

export const taskSteps = ({ actions }: Pick<FnbTask, 'actions'>): FnbTaskStep[] => actions.filter(isStep);

type Seen = ReadonlySet<string>;

/** The tasks to alert to; before anything has been seen, all that wait for an answer. */
export function freshAssignments(tasks: readonly FnbTask[], seen?: Seen | null) {
  const assigned = tasks.filter(({ status }) => status === 'assigned');
  return {
    fresh: assigned.filter(({ id }) => !seen?.has(id)),
    seen: new Set([...(seen ?? []), ...assigned.map(({ id }) => id)]) as Seen,
  };
}

/** How to ring a guest up; whatever else the server may have sent in its place is not opened. */
export function phoneLink(customer: Pick<GuestContact, 'callUri'> | null | undefined): string | null {
  const uri = customer?.callUri;
  return uri && /^tel:/i.test(uri) ? uri : null;
}
