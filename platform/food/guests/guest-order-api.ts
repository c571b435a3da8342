/*
 * Gives staff their routes for guests' orders: a board and a feed of new orders to watch, then
 * accepting, rejecting, assigning and settling disputed handovers, and last the tasks of whoever
 * serves. A changing route looks up the order or task within the caller's property, lets a
 * function of orders or serving make the change, writes the audit entry and answers with a view
 * built afterwards. The order of these steps matters, because audit names and replies read the
 * state that the change has left behind.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type {
  AssignableStaff,
  FnbTask,
  GuestBoard,
  NewOrdersFeed,
} from '../../../src/ops/core/records/guest-orders';
import { body, Failure, ID, ok, read, text } from '../../http';
import { once } from '../../once';
import { audit } from '../../staff/audit-log';
import { staffOf } from '../../staff/members';
import { needs, type OpsCall, type OpsEnv } from '../../staff/ops-routes';
import { permissionsOf } from '../../staff/permissions';
import type { World } from '../../world';
import { foodRecords } from '../food';
import type { AssignmentRecord, OrderRecord } from '../food-types';
import { givenReason } from '../order-api';
import { requestKey } from '../order-lines';
import { assignmentOf, guestStage } from '../order-state';
import { acceptOrder, cancelOrder, orderWithId } from '../orders';
import { answerAssignment, assign, resolveReceipt, takeStep } from '../serving';
import { boardOrder, laneOf, newGuestOrder, orderToAssign, taskView } from './guest-order-views';

const DAY = 86_400_000;

/** A guest who pays first has not ordered before saying that they have paid. */
const confirmedAt = ({ payFirst, claims, createdAt }: OrderRecord) =>
  payFirst ? claims.at(-1)?.createdAt : createdAt;

/** Guests' orders as the staff handle them, and the tasks of those who serve and deliver. */
export function guestOrderRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const board = needs('fnb.pos', 'fnb.settle', 'fnb.kds', 'fnb.dispatch');
  const dispatcher = needs('fnb.dispatch');

  const orderOf = (c: OpsCall) => orderWithId(world, c.var.property.id, c.req.param('id') ?? '');
  // A missing instant is never recent, which keeps orders that wait for a payment claim out of the
  // feed.
  const isSince = (instant: string | null | undefined, days: number) =>
    !!instant && Date.parse(instant) > world.now().getTime() - days * DAY;

  // Orders rung up by staff carry the source 'pos' and are left out; any other source counts as a
  // guest's order.
  const guestOrders = (hotelId: string) =>
    foodRecords(world).orders.filter((order) => order.hotelId === hotelId && order.source !== 'pos');

  routes.get('/fnb/guest-orders/board', board, (c) => {
    const { outletId } = c.req.query();
    // Unfinished orders stay on the board however old they are; finished ones leave it a day after
    // they were created, not a day after they were served.
    const orders = guestOrders(c.var.property.id).filter(
      (order) =>
        (!outletId || order.outletId === outletId) &&
        (laneOf(order) !== 'done' || isSince(order.createdAt, 1)),
    );
    // What is done stands last, the latest of it first.
    const [done, live] = [true, false].map((isDone) =>
      orders.filter((order) => (laneOf(order) === 'done') === isDone),
    );
    // The live orders keep the sequence of the records. Reversing happens on the filtered copy, so
    // the stored orders are not touched.
    return ok(c, {
      serverTime: world.now().toISOString(),
      orders: [...(live ?? []), ...(done ?? []).reverse()].map((order) => boardOrder(world, order)),
    } satisfies GuestBoard);
  });

  routes.get('/fnb/new-orders', board, (c) => {
    const { since = '' } = c.req.query();
    const orders = guestOrders(c.var.property.id);
    const fresh = orders.filter((order) => {
      // Freshness goes by the confirmation, not by the creation: an order created at 12:00 and
      // claimed as paid at 12:10 still shows up for a caller who asks with a since of 12:05.
      const confirmed = confirmedAt(order);
      // A missing or unreadable since becomes 0 and gives the whole last day. The comparison
      // includes the instant itself, so an order from exactly that moment is repeated rather than
      // missed.
      return isSince(confirmed, 1) && Date.parse(confirmed ?? '') >= (Date.parse(since) || 0);
    });
    // The bell rings for fresh orders still at 'placed' and so falls silent once they are handled.
    // The list toAssign ignores since: it holds all of the hotel's guest orders in the kitchen or
    // service lane that have no assignment, so they keep showing until somebody gets them.
    return ok(c, {
      serverTime: world.now().toISOString(),
      ring: fresh.some((order) => guestStage(order) === 'placed'),
      orders: fresh.map((order) => newGuestOrder(world, order)),
      toAssign: orders
        .filter((order) => !assignmentOf(order) && ['kitchen', 'service'].includes(laneOf(order)))
        .map((order) => orderToAssign(world, order)),
    } satisfies NewOrdersFeed);
  });

  routes.post(`/fnb/orders/${ID}/accept`, needs('fnb.pos'), (c) => {
    const order = orderOf(c);
    acceptOrder(world, order);
    // Written after acceptOrder has returned, so an acceptance that throws leaves no audit entry.
    audit(c, 'fnb.guest_order_accepted', { orderNumber: order.orderNumber });
    return ok(c, boardOrder(world, order));
  });

  routes.post(`/fnb/orders/${ID}/reject`, needs('fnb.pos'), async (c) => {
    const order = orderOf(c);
    const { reason } = read(givenReason, await body(c));
    // Rejecting is for guests' orders that nobody has taken on yet. Past 'placed', or for an order
    // from the till, the caller is sent to the ordinary cancellation.
    if (order.source === 'pos' || guestStage(order) !== 'placed') {
      throw new Failure(409, `Order ${order.orderNumber} can no longer be rejected. Cancel it instead.`);
    }
    cancelOrder(world, order, reason, true);
    audit(c, 'fnb.guest_order_rejected', { orderNumber: order.orderNumber, reason });
    return ok(c, boardOrder(world, order));
  });

  // Role and permission must both fit: an active waiter without 'fnb.pos' cannot be given orders.
  // The list of assignable staff and the check on assigning share this function, so they cannot
  // disagree about who qualifies.
  const waiters = (hotelId: string) =>
    staffOf(world, hotelId).filter(
      (member) =>
        member.status === 'active' &&
        (member.role === 'fnb_staff' || member.role === 'fnb_manager') &&
        permissionsOf(member).includes('fnb.pos'),
    );

  /** Everything that somebody was ever asked to serve or deliver here. */
  const tasksOf = (hotelId: string, accountId: string) =>
    foodRecords(world)
      .orders.filter((order) => order.hotelId === hotelId)
      .flatMap((order) =>
        order.assignments.filter(({ staffId }) => staffId === accountId).map((task) => ({ order, task })),
      );
  // A task is live until it is declined, completed or otherwise ended. The workload count, the
  // task list and ownTask rely on this one test.
  const isLive = ({ status }: AssignmentRecord) => status === 'assigned' || status === 'accepted';

  routes.get('/fnb/tasks/assignable-staff', dispatcher, (c) =>
    ok(
      c,
      waiters(c.var.property.id).flatMap(({ accountId }): AssignableStaff[] => {
        // A member whose account is gone has no name to show; the empty array makes flatMap leave
        // that person out.
        const account = world.accounts.get(accountId);
        if (!account) return [];
        const live = tasksOf(c.var.property.id, accountId).filter(({ task }) => isLive(task));
        return [
          { userId: accountId, name: `${account.firstName} ${account.lastName}`, liveTasks: live.length },
        ];
      }),
    ),
  );

  const assignment = z.object({
    staffUserId: z.string(),
    requestKey,
    reason: z.string().max(500).optional(),
  });
  routes.post(`/fnb/orders/${ID}/assign`, dispatcher, async (c) => {
    const order = orderOf(c);
    const { staffUserId, requestKey: key, reason } = read(assignment, await body(c));
    // The check, the assignment and the audit entry share one callback under the order and the
    // request key, so a repeat that once does not run again skips all three together. The reply is
    // built outside and shows the order as it stands.
    once(world, [order.id, 'assign'], key, () => {
      // The choice may come from a list loaded a while ago, so it is checked again against those
      // who can serve now.
      if (!waiters(order.hotelId).some(({ accountId }) => accountId === staffUserId)) {
        throw new Failure(409, 'This person no longer serves here. Choose somebody else.');
      }
      assign(world, order, staffUserId);
      audit(c, 'fnb.order_assigned', { orderNumber: order.orderNumber, staffUserId, reason });
    });
    return ok(c, boardOrder(world, order));
  });

  const resolution = z.object({
    resolution: z.enum(['handover_verified', 'customer_unavailable', 'not_received']),
    note: z.string().trim().min(5, 'Write what happened.').max(1000),
  });
  routes.post(`/fnb/orders/${ID}/confirmation/resolve`, dispatcher, async (c) => {
    const order = orderOf(c);
    // The note is kept in the audit entry alone; resolveReceipt gets just the outcome. Spaces are
    // trimmed before the minimum of 5 is tested, so blanks do not pass as an explanation.
    const given = read(resolution, await body(c));
    resolveReceipt(world, order, given.resolution);
    audit(c, 'fnb.delivery_resolved', { orderNumber: order.orderNumber, ...given });
    return ok(c, boardOrder(world, order));
  });

  routes.get('/me/fnb-tasks', (c) => {
    // Tasks are found by the caller's account, so people see just their own. Live tasks have no
    // age limit; ended ones show for 7 days from their assignment, the latest order first.
    const tasks = tasksOf(c.var.property.id, c.var.account.id);
    const live = tasks.filter(({ task }) => isLive(task));
    const past = tasks.filter(({ task }) => !isLive(task) && isSince(task.assignedAt, 7));
    return ok(c, {
      tasks: [...live, ...past.reverse()].map(({ order, task }) => taskView(world, order, task)),
    } satisfies { tasks: FnbTask[] });
  });

  // Finds the task that the id in the path names, among the caller's own. An id that belongs to
  // somebody else gives the same 404 as an unknown one, while the caller's own ended task gives a
  // 409 that explains why nothing can be done.
  function ownTask(c: OpsCall) {
    const found = tasksOf(c.var.property.id, c.var.account.id).find(
      ({ task }) => task.id === c.req.param('id'),
    );
    if (!found) throw new Failure(404, 'Task not found.');
    if (!isLive(found.task)) {
      throw new Failure(409, 'This task was given to somebody else or is over.');
    }
    return found;
  }

  for (const answer of ['accept', 'decline'] as const) {
    routes.post(`/me/fnb-tasks/${ID}/${answer}`, async (c) => {
      const { order, task } = ownTask(c);
      // A long reason is cut to 500 characters instead of being refused, and an empty one becomes
      // undefined.
      const reason = text((await body(c)).reason).slice(0, 500) || undefined;
      answerAssignment(world, order, task.staffId, { accept: answer === 'accept', reason });
      // The status is read after the answer was recorded, so the entry is named for the outcome.
      audit(c, `fnb.task_${task.status}`, { orderNumber: order.orderNumber, reason });
      return ok(c, taskView(world, order, task));
    });
  }

  for (const step of ['pick_up', 'dispatch', 'deliver', 'serve'] as const) {
    routes.post(`/me/fnb-tasks/${ID}/steps/${step}`, (c) => {
      const { order, task } = ownTask(c);
      // A live task may still be unanswered, so ownTask alone is not enough: the steps wait until
      // the person has agreed to do it.
      if (task.status !== 'accepted') throw new Failure(409, 'Accept this task first.');
      takeStep(world, order, step);
      // Named for the stage that the order has reached after takeStep, not for the step in the
      // path.
      audit(c, `fnb.order_${guestStage(order)}`, { orderNumber: order.orderNumber });
      return ok(c, taskView(world, order, task));
    });
  }

  return routes;
}
