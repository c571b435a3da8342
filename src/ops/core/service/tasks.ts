import { api } from '@/core/api/api-client';
import { listOf, pageOf, recordOf } from '@/core/api/replies';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { MY_TASK_ACTIONS, TASK_ACTIONS, type MyTaskAction, type TaskAction } from './closed-values';
import { checkListed } from './frame';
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

/** What staff are asked to do, by guests or colleagues. */
export const taskOperations = {
  async tasks(propertyId: string, filter: TaskFilter): Promise<OpsPage<OpsTask>> {
    const params = {
      status: filter.statuses.join(','),
      limit: filter.limit ?? 100,
      mine: filter.mine ? 'true' : undefined,
    };
    const { data } = await api.get<OpsPage<OpsTask>>(opsUrl(propertyId, '/tasks'), { params });
    return pageOf(data, params, 100, {});
  },

  async taskAction(propertyId: string, taskId: string, action: TaskAction, notes?: string): Promise<unknown> {
    checkListed(TASK_ACTIONS, action, 'Invalid task action');
    const body = action === 'complete' && notes ? { notes } : {};
    return (await api.post<unknown>(opsUrl(propertyId, `/tasks/${pathId(taskId)}/${action}`), body)).data;
  },

  async taskAlerts(propertyId: string): Promise<TaskAlerts> {
    const { data } = await api.get<TaskAlerts | null>(opsUrl(propertyId, '/tasks/alerts'));
    return recordOf(data ?? { tasks: [] }, taskAlertsGaps);
  },

  async taskAssignees(propertyId: string): Promise<TaskAssignee[]> {
    return listOf((await api.get<TaskAssignee[]>(opsUrl(propertyId, '/tasks/assignees'))).data, {});
  },

  /** Without a user the task is taken off whoever had it. */
  async assignOpsTask(propertyId: string, taskId: string, userId?: string | null): Promise<unknown> {
    const body = { assignedToUserId: userId ? pathId(userId) : null };
    return (await api.post<unknown>(opsUrl(propertyId, `/tasks/${pathId(taskId)}/assign`), body)).data;
  },

  async myTasks(propertyId: string): Promise<MyTasks> {
    const { data } = await api.get<MyTasks | null | undefined>(opsUrl(propertyId, '/me/tasks'));
    const nothing = { pending: [], done: [], counts: { pending: 0, inProgress: 0, done: 0 }, doneSince: '' };
    return recordOf(data ?? nothing, myTasksGaps);
  },

  async myTaskAction(propertyId: string, taskId: string, action: MyTaskAction, notes = ''): Promise<unknown> {
    checkListed(MY_TASK_ACTIONS, action, 'Unknown action');
    const text = notes.trim().slice(0, 2000);
    const body = action === 'complete' && text ? { notes: text } : {};
    return (await api.post<unknown>(opsUrl(propertyId, `/me/tasks/${pathId(taskId)}/${action}`), body)).data;
  },
};
