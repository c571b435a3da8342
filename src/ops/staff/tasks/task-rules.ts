import { lookUp } from '@/core/domain/look-up';
import { dayAndTime, label } from '@/core/format/display';
import { personName } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import type { OpsTask, TaskAssignee, TaskPriority, TaskStatus } from '../../core/records/task';
import type { MyTaskAction, TaskAction } from '../../core/service/closed-values';

const STATUS_TONE: Readonly<Record<TaskStatus, Tone>> = {
  open: 'info',
  in_progress: 'warning',
  done: 'success',
  verified: 'accent',
  cancelled: 'neutral',
};

const PRIORITY_TONE: Readonly<Partial<Record<TaskPriority, Tone>>> = { urgent: 'danger', high: 'warning' };

/** The statuses of a task with which the action has been done, by whomever. */
export const REACHED: Readonly<Record<TaskAction, readonly TaskStatus[]>> = {
  start: ['in_progress', 'done', 'verified'],
  complete: ['done', 'verified'],
  verify: ['verified'],
};

export const SAVED: Readonly<Record<TaskAction, string>> = {
  start: 'started',
  complete: 'done',
  verify: 'verified',
};

export function taskTitle({ roomNumber, title }: Pick<OpsTask, 'roomNumber' | 'title'>): string {
  return roomNumber ? `Room ${roomNumber} · ${title}` : title;
}

export interface TaskBadge {
  text: string;
  tone: Tone;
}

export function taskStatusBadge({ status }: Pick<OpsTask, 'status'>): TaskBadge {
  return { text: label(status), tone: lookUp(STATUS_TONE, status) ?? 'neutral' };
}

function priorityBadge({ priority }: Pick<OpsTask, 'priority'>): TaskBadge[] {
  if (!priority || priority === 'normal') return [];
  return [{ text: label(priority), tone: lookUp(PRIORITY_TONE, priority) ?? 'neutral' }];
}

function momentBadge(word: string, instant: string | null | undefined, tone: Tone): TaskBadge[] {
  return instant ? [{ text: `${word} ${dayAndTime(instant)}`, tone }] : [];
}

function assignmentBadge(task: OpsTask, userId: string | null | undefined): TaskBadge {
  const { assignedToUserId, assignedToName } = task;
  if (!assignedToUserId) return { text: 'Unassigned', tone: 'warning' };
  if (assignedToUserId === userId) return { text: 'Assigned to you', tone: 'success' };
  return { text: `Assigned to ${assignedToName || 'staff'}`, tone: 'info' };
}

/** On the board of all tasks, in two lines: what it is, and whose. */
export function boardBadges(task: OpsTask, userId: string | null | undefined): TaskBadge[][] {
  const isAsked = task.source === 'guest';
  return [
    [
      taskStatusBadge(task),
      // Would stand there twice.
      ...(isAsked && task.type === 'guest_request'
        ? []
        : [{ text: label(task.type), tone: 'neutral' } as const]),
      ...priorityBadge(task),
      ...(isAsked ? [{ text: 'Guest request', tone: 'accent' } as const] : []),
    ],
    [assignmentBadge(task, userId), ...momentBadge('Due', task.dueAt, 'neutral')],
  ];
}

/** Among the user's own tasks. */
export function ownBadges(task: OpsTask, isDone: boolean): TaskBadge[][] {
  const moment = isDone
    ? momentBadge('Done', task.completedAt, 'success')
    : momentBadge('Due', task.dueAt, 'neutral');
  return [[taskStatusBadge(task), ...priorityBadge(task), ...moment]];
}

/** Whoever was given a task may do it, whatever their rights. */
export const ownSteps = ({ status }: Pick<OpsTask, 'status'>): MyTaskAction[] =>
  status === 'open' ? ['start', 'complete'] : ['complete'];

export function assigneeLabel(person: TaskAssignee): string {
  return `${personName(person)} · ${label(person.role)}`;
}
