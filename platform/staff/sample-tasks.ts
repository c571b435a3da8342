/*
 * Lists housekeeping, maintenance and guest tasks in short form and expands them into full records
 * for one hotel. `TASKS` holds times as hours before or after the start and people as account
 * keys; `sampleTasks` turns these into instants and ids and works out source and completion. The
 * guest requests at the end come from a compact table, mapped into the same short form.
 */
import { sampleAccounts, type SampleAccount } from '../accounts/sample-accounts';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { TaskRecord } from './task-types';

/**
 * Whatever is left out here gets its default in `sampleTasks`: open, normal priority, no text.
 */
interface Sample extends Partial<
  Pick<TaskRecord, 'description' | 'status' | 'priority' | 'completionNotes'>
> {
  title: string;
  type: TaskRecord['type'];
  /** The number of the room, and for a guest's request that of the stay. */
  room?: number;
  /**
   * Decides the source too: a task with a stay counts as asked for by the guest, one without as
   * created by staff.
   */
  stay?: number;
  /**
   * Left out, the task belongs to nobody.
   */
  to?: SampleAccount;
  /**
   * Also sets when a finished task was completed: halfway between its creation and the start.
   */
  hoursAgo: number;
  /**
   * Counted from the start, not from the creation: a task made 3 hours ago and due in 2 had five
   * hours in all.
   */
  dueInHours?: number;
}

/**
 * In milliseconds.
 */
const HOUR = 3_600_000;

/** Everything that can't wait has been given to somebody, so that nobody is asked at the start. */
const TASKS: Sample[] = [
  {
    title: 'Clean for a late arrival',
    type: 'housekeeping',
    room: 104,
    to: 'housekeeper',
    priority: 'high',
    hoursAgo: 3,
    dueInHours: 2,
  },
  {
    title: 'Clean after check-out',
    type: 'housekeeping',
    room: 114,
    to: 'housekeeper',
    status: 'in_progress',
    hoursAgo: 2,
  },
  {
    title: 'Clean for a family group',
    type: 'housekeeping',
    room: 110,
    to: 'housekeepingSupervisor',
    hoursAgo: 2,
    dueInHours: 3,
  },
  {
    title: 'Leaking shower',
    description: 'Water runs into the corridor. The plumber comes at eleven.',
    type: 'maintenance',
    room: 108,
    to: 'technician',
    status: 'in_progress',
    hoursAgo: 50,
  },
  {
    title: 'Smoke detector beeps',
    type: 'maintenance',
    room: 206,
    to: 'technician',
    priority: 'urgent',
    hoursAgo: 1,
  },
  {
    title: 'Polish the brass lamps in the inner courtyard',
    type: 'other',
    priority: 'low',
    hoursAgo: 26,
    dueInHours: 120,
  },
  {
    title: 'Turn-down service',
    type: 'housekeeping',
    room: 201,
    to: 'housekeeper',
    status: 'done',
    hoursAgo: 14,
    completionNotes: 'The guest asked for a second blanket and has one.',
  },
  {
    title: 'Bedside lamp flickers',
    type: 'maintenance',
    room: 202,
    to: 'technician',
    status: 'done',
    hoursAgo: 20,
    completionNotes: 'New bulb and switch.',
  },
  {
    title: 'Clean and inspect',
    type: 'housekeeping',
    room: 204,
    to: 'housekeeper',
    status: 'verified',
    hoursAgo: 22,
  },
  {
    title: 'Move the daybed to the terrace',
    type: 'other',
    room: 205,
    to: 'housekeepingSupervisor',
    status: 'cancelled',
    hoursAgo: 30,
  },
  {
    title: 'Late check-out',
    description: 'Our train leaves at four. May we keep the room until two?',
    type: 'guest_request',
    room: 203,
    stay: 60,
    to: 'housekeepingSupervisor',
    hoursAgo: 2,
  },
  ...(
    [
      ['Extra towels', 'Four, please. The children have been in the pool.', 'open', 'high'],
      ['Cot for a child', null, 'in_progress', 'high'],
      ['Drinking water', 'Six bottles', 'open', 'normal'],
      ['Air conditioner', 'It stays at 18 whatever we press.', 'open', 'urgent'],
      ['Extra pillows', null, 'open', 'normal'],
      ['Iron and board', null, 'open', 'normal'],
      ['Laundry pick-up', 'Two bags, by tomorrow evening if you can', 'in_progress', 'normal'],
      ['Room cleaning', 'After eleven, please', 'open', 'normal'],
      ['Board games', 'Anything for a nine-year-old', 'open', 'low'],
      ['Tea and coffee', null, 'open', 'low'],
      ['Toothbrush kit', null, 'done', 'normal'],
    ] as const
  ).map(([title, description, status, priority], index): Sample => ({
    title,
    description,
    status,
    priority,
    type: 'guest_request',
    room: 301,
    stay: 59,
    to: title === 'Air conditioner' ? 'technician' : 'housekeeper',
    hoursAgo: 1 + index / 2,
  })),
];

/**
 * Ids follow the position in `TASKS`, so a task put in the middle renumbers those after it.
 */
export function sampleTasks({ startedAt }: World): TaskRecord[] {
  // Takes signed hours: negative for the past, positive for a due time.
  const at = (hours: number) => new Date(startedAt.getTime() + hours * HOUR).toISOString();
  // The short-form fields are taken out by name, so that the spread of `task` below carries only
  // fields of the record.
  return TASKS.map(({ room, stay, to, hoursAgo, dueInHours, ...task }, index) => {
    // A cancelled task isn't finished and gets no completion time.
    const isFinished = task.status === 'done' || task.status === 'verified';
    // Whoever a finished task was given to is also recorded as having completed it.
    const account = to ? sampleAccounts[to].id : null;
    // The defaults come before `...task`, so a task's own values replace them; ids and times come
    // after it. The turn-down service, created 14 hours ago and done, was completed 7 hours ago. A
    // due time is compared with undefined, so 0 hours would still count as one, whereas a room or
    // stay of 0 would count as none.
    return {
      status: 'open',
      priority: 'normal',
      description: null,
      completionNotes: null,
      ...task,
      id: sampleId('task', index + 1),
      hotelId: sampleId('hotel', 2),
      source: stay ? 'guest' : 'staff',
      roomUnitId: room ? sampleId('room unit', room) : null,
      stayId: stay ? sampleId('stay', stay) : null,
      assignedTo: account,
      createdAt: at(-hoursAgo),
      dueAt: dueInHours === undefined ? null : at(dueInHours),
      completedAt: isFinished ? at(-hoursAgo / 2) : null,
      completedBy: isFinished ? account : null,
    };
  });
}
