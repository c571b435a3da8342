import { useState } from 'react';
import type { Reading } from '@/core/query/reading';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites, type WriteOptions } from '@/core/write/use-record-writes';
import type { OpsTask, TaskStatus } from '../../core/records/task';
import type { TaskAction } from '../../core/service/closed-values';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { REACHED, SAVED, taskTitle } from './task-rules';
import { TaskSteps, type NotesDraft } from './task-steps';

interface TaskWorkOptions {
  act: (taskId: string, action: TaskAction, notes?: string) => Promise<unknown>;
  /** Tasks with these statuses as they are now, to see whether a change without an answer was made. */
  read: (statuses: readonly TaskStatus[]) => Promise<readonly OpsTask[]>;
}

type Options = Pick<WriteOptions<unknown, unknown>, 'question' | 'failed' | 'onDone' | 'onFailed'>;

const NO_NOTES: NotesDraft = { isOpen: false, text: '' };

/** What is done with the tasks of a list, which they leave with it. Drafts and failures outlast the cards. */
export function useTaskWork<Data>(
  query: Reading<Data>,
  shown: readonly OpsTask[],
  { act, read }: TaskWorkOptions,
) {
  const writeTo = useRecordWrites(query, useRefreshProperty());
  const [drafts, setDrafts] = useState<Partial<Record<string, NotesDraft>>>({});
  const [tried, setTried] = useState<readonly OpsTask[]>([]);
  const [lastSaved, setLastSaved] = useState<string | null>(null);
  const isResting = useJustChanged(
    shown.map(({ id, status }) => [id, status, !!drafts[id]?.isOpen, !!writeTo(id).failure]),
  );

  const keepDraft = (id: string, draft?: NotesDraft) => setDrafts((all) => ({ ...all, [id]: draft }));

  function run(
    task: OpsTask,
    change: {
      send: () => Promise<unknown>;
      statuses: readonly TaskStatus[];
      isDone?: (now: OpsTask) => boolean;
    },
    saved: string,
    options: Options,
  ) {
    const { statuses, isDone = () => true } = change;
    setTried((others) => [task, ...others.filter(({ id }) => id !== task.id)]);
    writeTo(task.id).run(change.send, {
      ...options,
      // The list shown can't tell: a task that is done has left it, like one given to somebody else.
      isDoneElsewhere: async () =>
        (await read(statuses)).some(
          (one) => one.id === task.id && statuses.includes(one.status) && isDone(one),
        ),
      onDone() {
        setLastSaved(`${taskTitle(task)}: ${saved}`);
        options.onDone?.();
      },
    });
  }

  function stepsOf(
    task: OpsTask,
    actions: readonly TaskAction[],
    optionsOf: (action: TaskAction) => Options,
  ) {
    const write = writeTo(task.id);
    return (
      <TaskSteps
        task={task}
        actions={actions}
        isSending={write.isRunning()}
        disabled={isResting || write.isBusy}
        draft={drafts[task.id] ?? NO_NOTES}
        onDraft={(draft) => keepDraft(task.id, draft)}
        onAction={(action, notes) =>
          run(task, { send: () => act(task.id, action, notes), statuses: REACHED[action] }, SAVED[action], {
            ...optionsOf(action),
            onDone: () => keepDraft(task.id),
          })
        }
      />
    );
  }

  return {
    writeTo,
    run,
    stepsOf,
    isResting,
    lastSaved,
    /** Tasks that could not be changed and are no longer listed, so that no card can say so. */
    lost: tried.filter(({ id }) => writeTo(id).failure && !shown.some((task) => task.id === id)),
  };
}
