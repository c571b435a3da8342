/*
 * Holds the tasks of all hotels in one list per world, hands out those of one hotel and adds new
 * ones.
 */
import { records, type World } from '../world';
import { sampleTasks } from './sample-tasks';
import type { TaskRecord } from './task-types';

export type { TaskRecord } from './task-types';

const taskRecords = records((world) => ({ tasks: sampleTasks(world) }));

/**
 * The array is new but its records are the stored ones: callers may sort it freely, and what they
 * change on a task stays changed.
 */
export function tasksOf(world: World, hotelId: string): TaskRecord[] {
  return taskRecords(world).tasks.filter((task) => task.hotelId === hotelId);
}

export function addTask(
  world: World,
  task: Pick<TaskRecord, 'hotelId' | 'title' | 'type' | 'source'> & Partial<TaskRecord>,
): TaskRecord {
  // The defaults come before the spread, so whatever the caller passes, even an id or a status,
  // wins over them.
  const added: TaskRecord = {
    id: world.id(),
    status: 'open',
    priority: 'normal',
    description: null,
    roomUnitId: null,
    stayId: null,
    assignedTo: null,
    createdAt: world.now().toISOString(),
    dueAt: null,
    completedAt: null,
    completedBy: null,
    completionNotes: null,
    ...task,
  };
  taskRecords(world).tasks.push(added);
  return added;
}
