/*
 * Turns order records into what staff see: the cards of the board, the entries of the new-order
 * feed and the tasks of servers. Lane, stage, settlement and totals are worked out from the order
 * at each call and not stored, so a view is right just for the moment it was built. The views
 * share small helpers for names, contacts, dishes and times, and only read the records.
 */
import type {
  FnbTask,
  GuestBoardOrder,
  GuestContact,
  NewGuestOrder,
  OrderToAssign,
} from '../../../src/ops/core/records/guest-orders';
import { bookingRecords } from '../../bookings/bookings';
import type { World } from '../../world';
import { foodRecords } from '../food';
import { fulfilmentOf, type AssignmentRecord, type OrderRecord } from '../food-types';
import { assignmentOf, guestStage, orderStatus, pendingClaim, settlementOf, totalsOf } from '../order-state';
import { roomNumberOf } from '../order-views';
import { nextStep } from '../serving';

/**
 * Null when either end is missing, so a span that is still running has no length yet.
 */
const secondsBetween = (from: string | null, to: string | null) =>
  from && to ? Math.round((Date.parse(to) - Date.parse(from)) / 1000) : null;

/** From the order to the guest's table or door. */
export function servingTimes(order: OrderRecord) {
  // Counts from the creation of the order, so waiting for payment or acceptance is included.
  // Created at 12:00:00 and served at 12:25:30 gives 1530, in one of the two fields by the kind of
  // fulfilment; the other stays null. Before serving both are null.
  const seconds = secondsBetween(order.createdAt, order.servedAt);
  const isDelivery = fulfilmentOf(order) === 'hotel_delivery';
  return { deliverySeconds: isDelivery ? seconds : null, serviceSeconds: isDelivery ? null : seconds };
}

function nameOf(world: World, accountId: string): string | null {
  const account = world.accounts.get(accountId);
  return account ? `${account.firstName} ${account.lastName}` : null;
}

function contactOf(world: World, order: OrderRecord): GuestContact {
  // The order knows the id of its stay but not the booking, so the reservations are searched for
  // the one that holds it.
  const stay = bookingRecords(world).reservations.find(({ stays }) =>
    stays.some(({ id }) => id === order.stayId),
  );
  const account = order.customerId ? world.accounts.get(order.customerId) : undefined;
  // The number of the guest's own account comes first and the booking's is the fallback. An empty
  // number counts as none, and callUri is then null as well.
  const mobile = account?.phoneNumber || stay?.booking.guestPhone || null;
  return {
    name: order.guestName,
    roomNumber: roomNumberOf(world, order),
    tableNumber: order.tableNumber,
    mobile,
    callUri: mobile && `tel:${mobile}`,
  };
}

/**
 * Stages that are not listed here fall to 'done' in laneOf. A new stage that still needs work must
 * be added, or its orders land among the finished ones.
 */
const LANES: Partial<Record<ReturnType<typeof guestStage>, string>> = {
  placed: 'new',
  payment_verified: 'kitchen',
  accepted: 'kitchen',
  preparing: 'kitchen',
  ready: 'service',
  picked_up: 'service',
  out_for_delivery: 'service',
};

const isUnconfirmed = ({ receipt }: OrderRecord) =>
  receipt?.status === 'awaiting' || receipt?.status === 'disputed';

/**
 * The receipt is tested first, because a delivered order would otherwise count as done while its
 * handover is still awaited or disputed.
 */
export const laneOf = (order: OrderRecord) =>
  isUnconfirmed(order) ? 'confirmation' : (LANES[guestStage(order)] ?? 'done');

const dishes = ({ lines }: OrderRecord) =>
  lines
    .filter(({ status }) => status !== 'void')
    .map(({ id, quantity, name, options, notes }) => ({ id, quantity, name, modifiers: options, notes }));

export function boardOrder(world: World, order: OrderRecord): GuestBoardOrder {
  // The current assignment and the newest entry are looked up separately, as a declined task still
  // has to be reported. Once somebody else is asked, the newest entry is no longer the declined
  // one and lastDeclined goes back to null.
  const claim = pendingClaim(order);
  const assignment = assignmentOf(order);
  const last = order.assignments.at(-1);
  // The waitingSeconds run only while an assignment is unanswered: assigned 90 seconds ago gives
  // 90, and accepting it turns the value to null. Without an assignment there is no nextTaskStep,
  // since nobody could take it.
  return {
    id: order.id,
    orderNumber: order.orderNumber,
    lane: laneOf(order),
    guestStatus: guestStage(order),
    fulfilment: fulfilmentOf(order),
    payFirst: order.payFirst,
    settlement: settlementOf(order),
    source: order.source,
    total: totalsOf(order).total,
    currency: order.currency,
    roomNumber: roomNumberOf(world, order),
    tableNumber: order.tableNumber,
    guestName: order.guestName,
    createdAt: order.createdAt,
    promisedAt: order.promisedAt,
    notes: order.notes,
    items: dishes(order),
    tickets: order.tickets.map(({ id, status, station }) => ({ id, status, station })),
    pendingClaim: claim ? { id: claim.id, amount: claim.amount, utr: claim.utr } : null,
    assignment: assignment
      ? {
          staffUserId: assignment.staffId,
          staffName: nameOf(world, assignment.staffId),
          status: assignment.status,
          waitingSeconds:
            assignment.status === 'assigned'
              ? secondsBetween(assignment.assignedAt, world.now().toISOString())
              : null,
        }
      : null,
    lastDeclined:
      last?.status === 'declined'
        ? { staffName: nameOf(world, last.staffId), declineReason: last.declineReason }
        : null,
    nextTaskStep: assignment ? nextStep(order) : null,
    customer: contactOf(world, order),
    confirmation: order.receipt && {
      status: order.receipt.status,
      note: order.receipt.note,
      resolution: order.receipt.resolution,
    },
    timing: { deliverySeconds: servingTimes(order).deliverySeconds },
  };
}

const outletName = (world: World, { outletId }: OrderRecord) =>
  foodRecords(world).outlets.find(({ id }) => id === outletId)?.name ?? null;

export function taskView(world: World, order: OrderRecord, task: AssignmentRecord): FnbTask {
  // An accepted task offers at most one action, the order's next step. An assigned one offers
  // accept and decline, and a task in any other state offers nothing.
  const step = task.status === 'accepted' ? nextStep(order) : null;
  // Timing appears once the task is completed. Its taskSeconds start at the assignment, while the
  // serving times beside them start at the order, so the two differ by the time before somebody
  // was asked.
  return {
    id: task.id,
    status: task.status,
    actions: task.status === 'assigned' ? ['accept', 'decline'] : step ? [step] : [],
    order: {
      orderNumber: order.orderNumber,
      fulfilment: fulfilmentOf(order),
      roomNumber: roomNumberOf(world, order),
      tableNumber: order.tableNumber,
      outletName: outletName(world, order),
      total: totalsOf(order).total,
      currency: order.currency,
      guestStatus: guestStage(order),
      items: dishes(order),
      notes: order.notes,
      confirmation: order.receipt && { status: order.receipt.status },
      timing:
        task.status === 'completed'
          ? { ...servingTimes(order), taskSeconds: secondsBetween(task.assignedAt, task.completedAt) }
          : null,
    },
    // Whoever handed the order on has no more business with the guest.
    customer: task.status === 'assigned' || task.status === 'accepted' ? contactOf(world, order) : null,
  };
}

export function orderToAssign(world: World, order: OrderRecord): OrderToAssign {
  return {
    id: order.id,
    orderNumber: order.orderNumber,
    roomNumber: roomNumberOf(world, order),
    tableNumber: order.tableNumber,
    outletName: outletName(world, order),
    source: order.source,
  };
}

/**
 * Builds on orderToAssign, so a field added there shows up in the feed of new orders too.
 */
export const newGuestOrder = (world: World, order: OrderRecord): NewGuestOrder => ({
  ...orderToAssign(world, order),
  status: orderStatus(order),
  total: totalsOf(order).total,
  currency: order.currency,
  guestTracked: true,
});
