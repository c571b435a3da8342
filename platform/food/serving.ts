import type { ConfirmationResolution, FnbTaskStep } from '../../src/ops/core/service/closed-values';
import { Failure } from '../http';
import type { World } from '../world';
import { fulfilmentOf, type OrderRecord } from './food-types';
import { assignmentOf, guestStage, orderStatus } from './order-state';
import { putOnRoomBill } from './payments';

/** Carries a cooked order on its way. "serve" is the last step, at a table or at the room's door. */
export function carry(world: World, order: OrderRecord, step: 'pick-up' | 'dispatch' | 'serve'): void {
  const status = orderStatus(order);
  const now = world.now().toISOString();
  const isDelivery = fulfilmentOf(order) === 'hotel_delivery';
  const fits = {
    'pick-up': status === 'ready' && isDelivery && !order.pickedUpAt,
    dispatch: status === 'ready' && isDelivery,
    serve: status === 'in_kitchen' || status === 'ready' || status === 'out_for_delivery',
  };
  if (!fits[step])
    throw new Failure(409, `Order ${order.orderNumber} is now ${status.replaceAll('_', ' ')}.`);
  // What has left the kitchen leaves its display too.
  for (const ticket of order.tickets) if (ticket.status !== 'cancelled') ticket.status = 'bumped';
  if (step === 'pick-up') order.pickedUpAt = now;
  if (step === 'dispatch') order.dispatchedAt = now;
  if (step !== 'serve') return;

  order.servedAt = now;
  const assignment = assignmentOf(order);
  if (assignment) Object.assign(assignment, { status: 'completed', completedAt: now });
  if (!isDelivery || order.source === 'pos') return;
  if (order.customerId) order.receipt = { status: 'awaiting', note: null, resolution: null, at: null };
  putOnRoomBill(world, order);
}

/** Gives the order to somebody else, or for the first time. */
export function assign(world: World, order: OrderRecord, staffId: string): void {
  if (order.cancelled || order.servedAt) throw new Failure(409, `Order ${order.orderNumber} is done.`);
  const earlier = assignmentOf(order);
  if (earlier) earlier.status = 'reassigned';
  order.assignments.push({
    id: world.id(),
    staffId,
    status: 'assigned',
    assignedAt: world.now().toISOString(),
    answeredAt: null,
    declineReason: null,
    completedAt: null,
  });
}

export function answerAssignment(
  world: World,
  order: OrderRecord,
  staffId: string,
  answer: { accept: boolean; reason?: string },
): void {
  const assignment = assignmentOf(order);
  if (assignment?.staffId !== staffId || assignment.status !== 'assigned') {
    throw new Failure(409, 'This task was given to somebody else or is answered already.');
  }
  assignment.status = answer.accept ? 'accepted' : 'declined';
  assignment.answeredAt = world.now().toISOString();
  assignment.declineReason = answer.accept ? null : (answer.reason ?? null);
}

/** What whoever has the order in hand does next; nothing before it is cooked. */
export function nextStep(order: OrderRecord): FnbTaskStep | null {
  const stage = guestStage(order);
  if (fulfilmentOf(order) === 'dine_in') return stage === 'ready' ? 'serve' : null;
  if (stage === 'ready') return 'pick_up';
  if (stage === 'picked_up') return 'dispatch';
  return stage === 'out_for_delivery' ? 'deliver' : null;
}

const CARRIED = { pick_up: 'pick-up', dispatch: 'dispatch', deliver: 'serve', serve: 'serve' } as const;

export function takeStep(world: World, order: OrderRecord, step: FnbTaskStep): void {
  if (nextStep(order) !== step) {
    const stage = guestStage(order).replaceAll('_', ' ');
    throw new Failure(409, `Order ${order.orderNumber} is now ${stage}.`);
  }
  carry(world, order, CARRIED[step]);
}

export function confirmReceipt(world: World, order: OrderRecord): void {
  const { receipt } = order;
  if (receipt?.status === 'confirmed') return;
  if (receipt?.status !== 'awaiting' && receipt?.status !== 'disputed') {
    throw new Failure(409, 'There is nothing to confirm on this order.');
  }
  Object.assign(receipt, { status: 'confirmed', at: world.now().toISOString() });
}

export function reportProblem(world: World, order: OrderRecord, note: string): void {
  if (order.receipt?.status !== 'awaiting') {
    throw new Failure(409, 'A problem can be reported until you confirm the order. Please call the hotel.');
  }
  Object.assign(order.receipt, { status: 'disputed', note, at: world.now().toISOString() });
}

export function resolveReceipt(world: World, order: OrderRecord, resolution: ConfirmationResolution): void {
  const { receipt } = order;
  if (receipt?.status !== 'awaiting' && receipt?.status !== 'disputed') {
    throw new Failure(409, 'The guest has confirmed this order, or it was resolved already.');
  }
  Object.assign(receipt, { status: 'resolved', resolution, at: world.now().toISOString() });
}
