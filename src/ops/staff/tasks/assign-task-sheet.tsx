/*
 * Lets the user pick a staff member for a task, in a sheet titled by whether the task already has
 * somebody. The sheet keeps only the chosen id and hands the person to `onAssign`. The write runs
 * in the caller, which passes its progress and failure back in and also has to close the sheet
 * after a success.
 */
import { useState } from 'react';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { FormError } from '@/core/ui/fields/form-error';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { Sheet } from '@/core/ui/screen/sheet';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../../core/ops-provider';
import { taskAssigneesQuery } from '../../core/ops-queries';
import type { OpsTask, TaskAssignee } from '../../core/records/task';
import { assigneeLabel, taskTitle } from './task-rules';

interface AssignTaskSheetProps {
  task: OpsTask;
  write: Pick<RecordWrite<unknown>, 'isBusy' | 'isSending' | 'failure'>;
  onAssign: (person: TaskAssignee) => void;
  onClose: () => void;
}

export function AssignTaskSheet({ task, write, onAssign, onClose }: AssignTaskSheetProps) {
  const staff = useCurrentQuery(taskAssigneesQuery(useOpenProperty()));
  const [chosenId, setChosenId] = useState<string | null>(null);
  // Follows `isSending`, while the chips and the button follow `isBusy`.
  useStayWhile(write.isSending);
  // The present assignee is left out, as choosing them again would change nothing. Before the data
  // arrives the list is empty.
  const others = staff.data?.filter(({ userId }) => userId !== task.assignedToUserId) ?? [];
  // Looked up on each render instead of being stored, so somebody who drops out of a refreshed
  // list is no longer chosen and "Assign" is disabled again.
  const chosen = others.find(({ userId }) => userId === chosenId);

  // The notice also appears when the only person loaded is the present assignee, since `others` is
  // counted after leaving them out.
  return (
    <Sheet
      visible
      title={task.assignedToUserId ? 'Reassign task' : 'Assign task'}
      subtitle={taskTitle(task)}
      onClose={onClose}
      footer={
        <Button
          title="Assign"
          variant="accent"
          size="lg"
          disabled={!chosen}
          loading={write.isBusy}
          onPress={() => chosen && onAssign(chosen)}
        />
      }
    >
      <Loaded query={staff} failed="Could not load the staff" afresh>
        {() =>
          others.length > 0 ? (
            <RadioChips
              label="Staff"
              isTitled
              options={others.map((person) => ({ value: person.userId, label: assigneeLabel(person) }))}
              value={chosenId}
              onChange={setChosenId}
              disabled={write.isBusy}
            />
          ) : (
            <Notice title="No other active staff" message="Add staff members under Staff to assign tasks." />
          )
        }
      </Loaded>
      <FormError>{write.failure}</FormError>
    </Sheet>
  );
}
