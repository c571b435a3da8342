import type { Gaps } from '@/core/api/replies';
import type { StaffRole } from '@/core/domain/operations/ops-permissions';

export type TaskStatus = 'open' | 'in_progress' | 'done' | 'verified' | 'cancelled';
export type TaskPriority = 'urgent' | 'high' | 'normal' | 'low';

/** Cleaning, maintenance, or something that a guest asked for. */
export interface OpsTask {
  id: string;
  title: string;
  description?: string | null;
  roomNumber?: string | null;
  type?: string | null;
  status: TaskStatus;
  priority: TaskPriority;
  /** "guest" when a guest asked for it. */
  source?: string | null;
  assignedToUserId?: string | null;
  assignedToName?: string | null;
  dueAt?: string | null;
  completedAt?: string | null;
  completionNotes?: string | null;
}

export interface TaskFilter {
  statuses: readonly TaskStatus[];
  /** Only those given to the signed-in user. */
  mine?: boolean;
  limit?: number | null;
}

/** The tasks that nobody has taken. */
export interface TaskAlerts {
  tasks: Pick<OpsTask, 'id' | 'roomNumber' | 'title' | 'description' | 'source'>[];
  /** New ones should be felt. */
  ring?: boolean;
}

export const taskAlertsGaps: Gaps<TaskAlerts> = { tasks: [{}] };

/** Somebody who can be given a task. */
export interface TaskAssignee {
  userId: string;
  firstName: string;
  lastName?: string | null;
  role: StaffRole;
}

/** The signed-in user's own tasks. */
export interface MyTasks {
  pending: OpsTask[];
  /** The recently finished ones. */
  done: OpsTask[];
  counts: { pending?: number; inProgress?: number; done?: number };
  doneSince: string;
}

export const myTasksGaps: Gaps<MyTasks> = { pending: [{}], done: [{}], counts: {} };
