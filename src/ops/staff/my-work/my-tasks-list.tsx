import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { LoadedList } from '@/core/query/loaded-list';
import { useLiveQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { WriteNotice } from '@/core/write/write-notice';
import { LastSaved } from '../../core/last-saved';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { MyTaskAction } from '../../core/service/closed-values';
import { TaskCard } from '../tasks/task-card';
import { ownBadges, ownSteps } from '../tasks/task-rules';
import { useTaskWork } from '../tasks/use-task-work';
import type { WorkFrame } from './work-frame';

/** Belongs to the screen and not to the tab, which can be left while something is sent. */
export function useMyTasks(isShown: boolean) {
  const { propertyId, keyFor } = useOpenProperty();
  const [list, setList] = useState<'pending' | 'done'>('pending');
  const tasks = useLiveQuery(
    {
      queryKey: keyFor('me', 'tasks'),
      queryFn: () => opsService.myTasks(propertyId),
      enabled: isShown,
    },
    30,
  );
  const shown = tasks.data?.[list] ?? [];
  const work = useTaskWork(tasks, shown, {
    act: (id, action, notes) => opsService.myTaskAction(propertyId, id, action as MyTaskAction, notes),
    async read() {
      const { pending, done } = await opsService.myTasks(propertyId);
      return [...pending, ...done];
    },
  });
  return { tasks, list, setList, shown, work };
}

interface MyTasksListProps extends ReturnType<typeof useMyTasks> {
  frame: WorkFrame;
}

export function MyTasksList({ frame, tasks, list, setList, shown, work }: MyTasksListProps) {
  const { head, ...screen } = frame;
  const counts = tasks.data?.counts;
  const isDone = list === 'done';
  return (
    <LoadedList
      query={tasks}
      failed="Could not load your tasks"
      {...screen}
      footer={!!work.lastSaved && <LastSaved>{work.lastSaved}</LastSaved>}
      head={
        <>
          {head}
          <Segmented
            options={[
              { value: 'pending', label: `Pending · ${counts?.pending ?? 0}` },
              { value: 'done', label: `Done · ${counts?.done ?? 0}` },
            ]}
            value={list}
            onChange={setList}
          />
        </>
      }
      items={shown}
      keyOf={({ id }) => id}
      empty={
        isDone ? (
          <Notice title="Nothing finished in the last 30 days" />
        ) : (
          <Notice title="No pending tasks" message="Tasks your manager gives you appear here." />
        )
      }
      renderItem={(task) => (
        <TaskCard task={task} badges={ownBadges(task, isDone)}>
          {!isDone && (
            <>
              <WriteNotice write={{ ...work.writeTo(task.id), failure: null }} />
              {work.stepsOf(task, ownSteps(task), () => ({
                onFailed: (failure) => showAlert('Not updated', failure),
              }))}
            </>
          )}
        </TaskCard>
      )}
    />
  );
}
