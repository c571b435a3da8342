import { roleLabel } from '@/core/domain/operations/ops-permissions';
import { personName } from '@/core/format/words';
import type { AssignableStaff, OrderToAssign } from '../records/guest-orders';
import type { TaskAlerts, TaskAssignee } from '../records/task';
import { orderPlace } from './new-order-rules';

type WaitingTask = TaskAlerts['tasks'][number];

/** Work that waits for somebody to be given it. */
export interface AssignItem {
  /** Tells orders from tasks too. */
  key: string;
  kind: 'order' | 'task';
  id: string;
  title: string;
  subtitle: string;
}

function orderItem(order: OrderToAssign): AssignItem {
  const link = order.source === 'guest_portal' ? ' · stay link' : '';
  return {
    key: `order:${order.id}`,
    kind: 'order',
    id: order.id,
    title: `Order #${order.orderNumber} is in the kitchen`,
    subtitle: `${orderPlace(order, 'Guest order')}${link} · assign who serves or delivers it`,
  };
}

function taskItem(task: WaitingTask): AssignItem {
  const { id, roomNumber, title, description, source } = task;
  const asked = source === 'guest' ? 'Asked by the guest' : 'Assign housekeeping';
  return {
    key: `task:${id}`,
    kind: 'task',
    id,
    title: roomNumber ? `Room ${roomNumber}: ${title}` : title,
    subtitle: description ? `“${description}”` : asked,
  };
}

export function assignQueue(
  orders: readonly OrderToAssign[],
  tasks: readonly WaitingTask[],
  dismissed: ReadonlySet<string>,
): AssignItem[] {
  return [...orders.map(orderItem), ...tasks.map(taskItem)].filter(({ key }) => !dismissed.has(key));
}

interface StaffChoice {
  userId: string;
  label: string;
}

export const waiterChoices = (staff: readonly AssignableStaff[]): StaffChoice[] =>
  staff.map(({ userId, name, liveTasks }) => ({
    userId,
    label: liveTasks ? `${name} · ${liveTasks}` : name,
  }));

export const assigneeChoices = (staff: readonly TaskAssignee[]): StaffChoice[] =>
  staff.map((person) => ({
    userId: person.userId,
    label: `${personName(person)} · ${roleLabel(person.role)}`,
  }));
