import { listOf, pageOf, recordOf } from '@/core/api/replies';
import { pathId } from '@/core/domain/uuid';
import type { OpsPage } from '../records/page';
import {
  myTasksGaps,
  taskAlertsGaps,
  type MyTasks,
  type OpsTask,
  type TaskAlerts,
  type TaskAssignee,
  type TaskFilter,
} from '../records/task';
import { MY_TASK_ACTIONS, TASK_ACTIONS, type MyTaskAction, type TaskAction } from './closed-values';
import { checkListed, opsApi } from './frame';

/** What staff are asked to do, by guests or colleagues. */
export const taskOperations = {
  async tasks(propertyId: string, filter: TaskFilter): Promise<OpsPage<OpsTask>> {
    const params = {
      status: filter.statuses.join(','),
      limit: filter.limit ?? 100,
      mine: filter.mine ? 'true' : undefined,
    };
    const data = await opsApi.get<OpsPage<OpsTask>>(propertyId, '/tasks', params);
    return pageOf(data, params, 100, {});
  },

  async taskAction(propertyId: string, taskId: string, action: TaskAction, notes?: string): Promise<unknown> {
    checkListed(TASK_ACTIONS, action, 'Invalid task action');
    const body = action === 'complete' && notes ? { notes } : {};
    return opsApi.post(propertyId, `/tasks/${pathId(taskId)}/${action}`, body);
  },

  async taskAlerts(propertyId: string): Promise<TaskAlerts> {
    const data = await opsApi.get<TaskAlerts | null>(propertyId, '/tasks/alerts');
    return recordOf(data ?? { tasks: [] }, taskAlertsGaps);
  },

  async taskAssignees(propertyId: string): Promise<TaskAssignee[]> {
    return listOf(await opsApi.get<TaskAssignee[]>(propertyId, '/tasks/assignees'), {});
  },

  /** Without a user the task is taken off whoever had it. */
  async assignOpsTask(propertyId: string, taskId: string, userId?: string | null): Promise<unknown> {
    const body = { assignedToUserId: userId ? pathId(userId) : null };
    return opsApi.post(propertyId, `/tasks/${pathId(taskId)}/assign`, body);
  },

  async myTasks(propertyId: string): Promise<MyTasks> {
    const data = await opsApi.get<MyTasks | null | undefined>(propertyId, '/me/tasks');
    const nothing = { pending: [], done: [], counts: { pending: 0, inProgress: 0, done: 0 }, doneSince: '' };
    return recordOf(data ?? nothing, myTasksGaps);
  },

  async myTaskAction(propertyId: string, taskId: string, action: MyTaskAction, notes = ''): Promise<unknown> {
    checkListed(MY_TASK_ACTIONS, action, 'Unknown action');
    const text = notes.trim().slice(0, 2000);
    const body = action === 'complete' && text ? { notes: text } : {};
    return opsApi.post(propertyId, `/me/tasks/${pathId(taskId)}/${action}`, body);
  },
};
