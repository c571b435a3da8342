/*
 * Serves the staff side of a property's task list over HTTP: listing, alerts, assignment, and the
 * steps from open to verified. Handlers find the task among the current property's records, change
 * that record in place, write an audit entry and answer with the form made by wire. Start,
 * complete and verify all pass through act, so the rules on status sit in one place, while each
 * route decides who may ask. The /me routes name no permission and go by who the task is assigned
 * to.
 */
import { Hono } from 'hono';
import type { MyTasks, OpsTask, TaskAlerts, TaskAssignee } from '../../src/ops/core/records/task';
import { roomUnitRecords } from '../hotels/room-units';
import { body, Failure, ID, ok, text, withId } from '../http';
import type { World } from '../world';
import { audit } from './audit-log';
import { staffOf } from './members';
import { needs, type OpsCall, type OpsEnv } from './ops-routes';
import { permissionsOf } from './permissions';
import { tasksOf, type TaskRecord } from './tasks';

const DAY = 86_400_000;
/**
 * The position in this list is the sort rank: urgent is 0 and low is 3. A priority missing from it
 * would rank as -1 and come before urgent, so a new priority must be added here too.
 */
const PRIORITIES = ['urgent', 'high', 'normal', 'low'];

/** The most pressing first, then the oldest. */
const inOrder = (one: TaskRecord, other: TaskRecord) =>
  PRIORITIES.indexOf(one.priority) - PRIORITIES.indexOf(other.priority) ||
  one.createdAt.localeCompare(other.createdAt);

/**
 * Done, verified and cancelled tasks fall outside, which is what stops them from being reassigned.
 */
const isOpen = ({ status }: TaskRecord) => status === 'open' || status === 'in_progress';

export function taskRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  // One matching code is enough. Handlers use it after needs to tell apart callers whom the route
  // admits alike.
  const may = (c: OpsCall, ...codes: OpsCall['var']['access']['permissions']) =>
    codes.some((code) => c.var.access.permissions.includes(code));

  // Turns the ids in a record into what a reader can use: the room unit becomes its number and the
  // assignee a full name. Either is null when nothing matches, so a task outlives its room or
  // account. The hotel, the stay and who completed the task are not sent.
  function wire(task: TaskRecord): OpsTask {
    const person = task.assignedTo ? world.accounts.get(task.assignedTo) : undefined;
    return {
      id: task.id,
      title: task.title,
      description: task.description,
      roomNumber: roomUnitRecords(world).units.find(({ id }) => id === task.roomUnitId)?.number ?? null,
      type: task.type,
      status: task.status,
      priority: task.priority,
      source: task.source,
      assignedToUserId: task.assignedTo,
      assignedToName: person ? `${person.firstName} ${person.lastName}`.trim() : null,
      dueAt: task.dueAt,
      completedAt: task.completedAt,
      completionNotes: task.completionNotes,
    };
  }

  /** Whoever can do tasks: active people only. */
  function assignees(hotelId: string): TaskAssignee[] {
    return staffOf(world, hotelId)
      .filter((member) => member.status === 'active' && permissionsOf(member).includes('tasks.work'))
      .flatMap(({ accountId, role }) => {
        // A member whose account is not found yields an empty array, which flatMap drops from the
        // list.
        const account = world.accounts.get(accountId);
        return account
          ? [{ userId: accountId, firstName: account.firstName, lastName: account.lastName, role }]
          : [];
      });
  }

  // Searches only the current property's tasks, so the id of another hotel's task finds nothing
  // here.
  const taskOf = (c: OpsCall) => withId(tasksOf(world, c.var.property.id), c.req.param('id') ?? '', 'Task');

  // The status is checked before anything is written, so a refused action leaves both the task and
  // the audit log as they were. Callers must settle permission and ownership first, because
  // nothing here looks at them.
  function act(c: OpsCall, task: TaskRecord, action: string, notes: string): void {
    // Lists the statuses each action may start from. Completing accepts open as well, so a task
    // can be finished without being started. Starting one that is in_progress fails with "This
    // task is in progress already."
    const from = { start: ['open'], complete: ['open', 'in_progress'], verify: ['done'] }[action];
    if (!from?.includes(task.status)) {
      throw new Failure(409, `This task is ${task.status.replace('_', ' ')} already.`);
    }
    if (action === 'start') {
      task.status = 'in_progress';
      // Whoever begins what nobody has taken has taken it.
      task.assignedTo ??= c.var.account.id;
    } else if (action === 'complete') {
      task.status = 'done';
      task.completedAt = world.now().toISOString();
      // This may differ from assignedTo, since a manager can complete somebody else's task.
      task.completedBy = c.var.account.id;
      task.completionNotes = notes || null;
    } else {
      task.status = 'verified';
    }
    const done = { start: 'started', complete: 'completed', verify: 'verified' }[action];
    audit(c, `task.${done}`, { taskId: task.id, title: task.title });
  }

  routes.get('/tasks', needs('tasks.view', 'tasks.work', 'tasks.manage'), (c) => {
    const { status = '', mine, limit = '100' } = c.req.query();
    const wanted = status.split(',').filter(Boolean);
    // Callers who hold only tasks.work see their own tasks whatever they send as mine; for the
    // others it is a choice.
    const onlyOwn = mine === 'true' || !may(c, 'tasks.view', 'tasks.manage');
    const found = tasksOf(world, c.var.property.id)
      .filter((task) => wanted.length === 0 || wanted.includes(task.status))
      .filter(({ assignedTo }) => !onlyOwn || assignedTo === c.var.account.id)
      .sort(inOrder);
    // The total is taken before the cut, so a client can tell that more exist. A limit that is 0
    // or not a number falls back to 100.
    return ok(c, { data: found.slice(0, Number(limit) || 100).map(wire), total: found.length });
  });

  // What is due in some days can wait: the question stands above whatever its reader is doing.
  routes.get('/tasks/alerts', needs('tasks.manage'), (c) => {
    // Both sides are compared as text, which follows time only while dueAt has the same ISO form.
    // At 10:00 on the 1st, a task due at 09:00 on the 2nd is included and one due at 11:00 is not.
    // Tasks without a due time are included at once.
    const soon = new Date(world.now().getTime() + DAY).toISOString();
    const tasks = tasksOf(world, c.var.property.id)
      .filter(({ status, assignedTo, dueAt }) => status === 'open' && !assignedTo && (!dueAt || dueAt < soon))
      .sort(inOrder);
    return ok(c, {
      tasks: tasks.map(wire),
      ring: tasks.some(({ source }) => source === 'guest'),
    } satisfies TaskAlerts);
  });

  routes.get('/tasks/assignees', needs('tasks.manage'), (c) => ok(c, assignees(c.var.property.id)));

  routes.post(`/tasks/${ID}/assign`, needs('tasks.manage'), async (c) => {
    const { assignedToUserId } = await body(c);
    // Nothing awaits from here on, so no other request can change the task between the checks and
    // the write.
    const task = taskOf(c);
    if (!isOpen(task)) throw new Failure(409, 'This task is finished already.');
    // Looking the person up among today's assignees refuses anyone who has become inactive or lost
    // tasks.work since the client loaded its list.
    const person = assignees(c.var.property.id).find(({ userId }) => userId === assignedToUserId);
    if (assignedToUserId && !person) throw new Failure(409, 'This person can’t take tasks here any more.');
    // An empty or absent id gets past the check above without a person, and so takes the task away
    // from whoever had it.
    task.assignedTo = person?.userId ?? null;
    audit(c, 'task.assigned', {
      taskId: task.id,
      title: task.title,
      to: person ? `${person.firstName} ${person.lastName}` : null,
    });
    return ok(c, wire(task));
  });

  for (const action of ['start', 'complete']) {
    routes.post(`/tasks/${ID}/${action}`, needs('tasks.work', 'tasks.manage'), async (c) => {
      const { notes } = await body(c);
      const task = taskOf(c);
      // A caller with neither tasks.view nor tasks.manage must already be the assignee. Taking
      // over an unassigned task by starting it is thus left to those who hold one of the two.
      if (!may(c, 'tasks.view', 'tasks.manage') && task.assignedTo !== c.var.account.id) {
        throw new Failure(403, 'This task was given to somebody else.');
      }
      act(c, task, action, text(notes));
      return ok(c, wire(task));
    });

    routes.post(`/me/tasks/${ID}/${action}`, async (c) => {
      const { notes } = await body(c);
      const task = taskOf(c);
      // Stricter than the route above: even a manager must be the assignee here.
      if (task.assignedTo !== c.var.account.id) {
        throw new Failure(409, 'This task was given to somebody else.');
      }
      act(c, task, action, text(notes));
      return ok(c, wire(task));
    });
  }

  routes.post(`/tasks/${ID}/verify`, needs('tasks.manage', 'housekeeping.update'), (c) => {
    const task = taskOf(c);
    act(c, task, 'verify', '');
    return ok(c, wire(task));
  });

  routes.get('/me/tasks', (c) => {
    const doneSince = new Date(world.now().getTime() - 30 * DAY).toISOString();
    const own = tasksOf(world, c.var.property.id)
      .filter(({ assignedTo }) => assignedTo === c.var.account.id)
      .sort(inOrder);
    const pending = own.filter(isOpen);
    // Verified tasks stay in this list, as they keep their completedAt. The second sort replaces
    // the order by priority with the latest completion first.
    const done = own
      .filter(({ status, completedAt }) => status !== 'cancelled' && completedAt && completedAt >= doneSince)
      .sort((one, other) => (other.completedAt ?? '').localeCompare(one.completedAt ?? ''));
    return ok(c, {
      pending: pending.map(wire),
      done: done.map(wire),
      counts: {
        pending: pending.length,
        inProgress: pending.filter(({ status }) => status === 'in_progress').length,
        done: done.length,
      },
      doneSince,
    } satisfies MyTasks);
  });

  return routes;
}
