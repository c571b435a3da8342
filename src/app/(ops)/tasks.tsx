import { useRouter } from 'expo-router';
import { useState } from 'react';
import { actionError } from '@/core/api/api-error';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { LoadedList } from '@/core/query/loaded-list';
import { useLiveQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { WriteNotice } from '@/core/write/write-notice';
import { LastSaved } from '@/ops/core/last-saved';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import type { OpsTask, TaskAssignee, TaskStatus } from '@/ops/core/records/task';
import type { TaskAction } from '@/ops/core/service/closed-values';
import { taskButtons } from '@/ops/core/work-queue-rules';
import { AssignTaskSheet } from '@/ops/staff/tasks/assign-task-sheet';
import { TaskCard } from '@/ops/staff/tasks/task-card';
import { boardBadges, taskTitle } from '@/ops/staff/tasks/task-rules';
import { useTaskWork } from '@/ops/staff/tasks/use-task-work';

const NOT_UPDATED = 'The task was not updated';
const UNFINISHED: readonly TaskStatus[] = ['open', 'in_progress'];

const TABS = [
  { value: 'mine', label: 'My tasks' },
  { value: 'open', label: 'All open' },
  { value: 'done', label: 'Done (to verify)' },
] as const;

export default function TasksScreen() {
  return (
    <OpsGate screen="tasks">
      <Tasks />
    </OpsGate>
  );
}

function Tasks() {
  const router = useRouter();
  const { propertyId, property, userId, scope, can, canAny, keyFor } = useOpenProperty();
  const seesAll = canAny(PERMS.TASKS_VIEW, PERMS.TASKS_MANAGE);
  const tabs = TABS.filter(({ value }) => value !== 'open' || seesAll);
  // Whoever comes for a guest's request sees them all: nobody may have been given it yet.
  const chosen = useRouteTexts().tab;
  const tab = tabs.find(({ value }) => value === chosen)?.value ?? 'mine';
  /** As it was when the sheet opened, or as a refusal has told since. */
  const [assigning, setAssigning] = useState<OpsTask | null>(null);

  const tasks = useLiveQuery(
    {
      queryKey: keyFor('tasks', tab),
      queryFn: () =>
        opsService.tasks(propertyId, {
          statuses: tab === 'done' ? ['done'] : UNFINISHED,
          mine: tab === 'mine' || !seesAll,
        }),
    },
    30,
  );
  const shown = tasks.data?.data ?? [];
  /** One status at a time: a reply has its limit, and months of verified tasks would crowd out the others. */
  async function read(statuses: readonly TaskStatus[]) {
    const lists = statuses.map((status) =>
      opsService.tasks(propertyId, { statuses: [status], mine: !seesAll }),
    );
    return (await Promise.all(lists)).flatMap(({ data }) => data);
  }
  const work = useTaskWork(tasks, shown, {
    act: (id, action, notes) => opsService.taskAction(propertyId, id, action, notes),
    read,
  });

  const optionsOf = (task: OpsTask) => (action: TaskAction) => ({
    failed: (failure: unknown) => actionError(failure, NOT_UPDATED),
    question: action === 'verify' ? verifyQuestion(task) : null,
  });

  /** Takes it from nobody who isn't shown to have it. */
  async function give({ id, assignedToUserId }: OpsTask, person: TaskAssignee) {
    const now = (await read(UNFINISHED)).find((task) => task.id === id);
    if (now?.assignedToUserId && ![assignedToUserId, person.userId].includes(now.assignedToUserId)) {
      setAssigning((open) => open && now);
      throw new Error(`${now.assignedToName || 'Somebody else'} has been given this task meanwhile.`);
    }
    return opsService.assignOpsTask(propertyId, id, person.userId);
  }

  function assign(task: OpsTask, person: TaskAssignee) {
    work.run(
      task,
      {
        send: () => give(task, person),
        statuses: UNFINISHED,
        isDone: ({ assignedToUserId }) => assignedToUserId === person.userId,
      },
      `given to ${person.firstName}`,
      { onDone: () => setAssigning(null) },
    );
  }

  function openAssign(task: OpsTask) {
    work.writeTo(task.id).refuse(null);
    setAssigning(task);
  }

  return (
    <>
      <LoadedList
        query={tasks}
        failed="Could not load tasks"
        title="Tasks"
        subtitle={property.name}
        top={<Segmented options={tabs} value={tab} onChange={(next) => router.setParams({ tab: next })} />}
        notice={work.lost.map((task) => (
          <Notice
            key={task.id}
            tone="danger"
            title={taskTitle(task)}
            message={work.writeTo(task.id).failure}
            actionLabel="OK"
            onAction={() => work.writeTo(task.id).refuse(null)}
          />
        ))}
        footer={!!work.lastSaved && <LastSaved>{work.lastSaved}</LastSaved>}
        columnWidth={320}
        items={shown}
        listKey={tab}
        keyOf={({ id }) => id}
        empty={
          <Notice
            title="Nothing here"
            message={tab === 'mine' ? 'New tasks assigned to you appear here.' : null}
          />
        }
        renderItem={(task) => (
          <TaskCard
            task={task}
            badges={boardBadges(task, userId)}
            aside={
              can(PERMS.TASKS_MANAGE) &&
              UNFINISHED.includes(task.status) && (
                <Button
                  title={task.assignedToUserId ? 'Reassign' : 'Assign'}
                  accessibilityLabel={`${task.assignedToUserId ? 'Reassign' : 'Assign'}, ${taskTitle(task)}`}
                  variant="secondary"
                  size="sm"
                  disabled={work.isResting || work.writeTo(task.id).isBusy}
                  onPress={() => openAssign(task)}
                />
              )
            }
          >
            <WriteNotice write={work.writeTo(task.id)} />
            {work.stepsOf(task, taskButtons(task, scope), optionsOf(task))}
          </TaskCard>
        )}
      />
      {assigning && (
        <AssignTaskSheet
          task={assigning}
          write={work.writeTo(assigning.id)}
          onAssign={(person) => assign(assigning, person)}
          onClose={() => setAssigning(null)}
        />
      )}
    </>
  );
}

const verifyQuestion = ({ roomNumber, title }: OpsTask) => ({
  title: 'Verify task?',
  message: roomNumber ? `Room ${roomNumber} passed inspection.` : title,
  confirmLabel: 'Verify',
});
