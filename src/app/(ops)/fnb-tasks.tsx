import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { openUrl } from '@/core/device/links';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { heading } from '@/core/ui/screen/heading';
import { OpsList } from '@/core/ui/screen/ops-list';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { ReasonSheet } from '@/core/ui/screen/reason-sheet';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { WriteNotice } from '@/core/write/write-notice';
import { isLiveTask, TASK_STEP_LABEL, taskSteps } from '@/ops/core/alerts/fnb-task-rules';
import { useMyFnbTasks } from '@/ops/core/alerts/use-my-fnb-tasks';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import type { FnbTask, FnbTaskAnswer } from '@/ops/core/records/guest-orders';
import { useRefreshProperty } from '@/ops/core/use-refresh-property';
import { isTaskDone } from '@/ops/fnb/guest-orders/guest-board-rules';
import { LiveTaskCard, PastTaskCard } from '@/ops/fnb/tasks/task-card';
import { useOrderWrites } from '@/ops/fnb/use-order-writes';

const FAILED = 'Could not load your tasks';

export default function FnbTasksScreen() {
  return (
    <OpsGate screen="fnb-tasks">
      <Tasks />
    </OpsGate>
  );
}

function Tasks() {
  const { propertyId } = useOpenProperty();
  const tasks = useMyFnbTasks();
  // A delivery can put the order on the room's bill.
  const { writeTo, run, failures } = useOrderWrites(tasks, useRefreshProperty());
  const [declined, setDeclined] = useState<FnbTask | null>(null);
  const [callFailed, setCallFailed] = useState(false);

  const all = tasks.data?.tasks ?? [];
  const live = all.filter(isLiveTask);
  const past = all.filter((task) => !isLiveTask(task));
  const isResting = useJustChanged(live.map(({ id, actions }) => [id, actions]));
  const declining = declined && writeTo(declined.id);
  useStayWhile(!!declining?.isSending);

  function send({ id, order }: FnbTask, action: FnbTask['actions'][number], request: () => Promise<unknown>) {
    run({ id, name: `Order #${order.orderNumber}` }, request, {
      isDone: (latest) => latest.tasks.some((task) => task.id === id && isTaskDone(task, action)),
      isOpen: (latest) => latest.tasks.some((task) => task.id === id && task.actions.includes(action)),
      onDone: () => setDeclined((current) => (current?.id === id ? null : current)),
    });
  }

  const answer = (task: FnbTask, given: FnbTaskAnswer, reason?: string) =>
    send(task, given, () => opsService.answerFnbTask(propertyId, task.id, given, reason));

  function askWhy(task: FnbTask) {
    writeTo(task.id).refuse(null);
    setDeclined(task);
  }

  async function call(link: string) {
    setCallFailed(!(await openUrl(link)));
  }

  function renderLive(task: FnbTask) {
    const write = writeTo(task.id);
    const steps = taskSteps(task);
    const button = {
      size: 'lg',
      loading: write.isRunning(),
      disabled: isResting || write.isOutdated,
      textStyle: styles.buttonText,
    } as const;
    return (
      <LiveTaskCard task={task} onCall={(link) => void call(link)}>
        <WriteNotice write={{ ...write, failure: null }} />
        {task.status === 'accepted' && steps.length === 0 && (
          <Text style={styles.waiting}>Waiting for the kitchen to mark it ready.</Text>
        )}
        {task.actions.length > 0 && (
          <View style={styles.buttons}>
            {task.actions.includes('decline') && (
              <Button
                {...button}
                title="Decline"
                variant="outline"
                onPress={() => askWhy(task)}
                style={styles.decline}
              />
            )}
            {task.actions.includes('accept') && (
              <Button
                {...button}
                title="Accept"
                variant="accent"
                onPress={() => answer(task, 'accept')}
                style={styles.main}
              />
            )}
            {steps.map((step) => (
              <Button
                {...button}
                key={step}
                title={TASK_STEP_LABEL[step]}
                variant="accent"
                onPress={() => send(task, step, () => opsService.fnbTaskStep(propertyId, task.id, step))}
                style={styles.main}
              />
            ))}
          </View>
        )}
      </LiveTaskCard>
    );
  }

  return (
    <>
      <OpsList
        title="My F&B tasks"
        subtitle="Deliveries and table service"
        notice={
          <>
            {refreshFailure(tasks, FAILED)}
            {failures}
            {callFailed && (
              <Notice
                tone="danger"
                title="Could not start the call on this phone."
                actionLabel="OK"
                onAction={() => setCallFailed(false)}
              />
            )}
          </>
        }
        {...usePull(tasks.refetch)}
        head={
          live.length === 0 && (
            <Loaded query={tasks} failed={FAILED} quiet>
              {() =>
                !tasks.isError && (
                  <Notice
                    title="No live tasks"
                    message="When your F&B manager assigns you an order, it pops up with a sound."
                  />
                )
              }
            </Loaded>
          )
        }
        items={[...live, ...past]}
        keyOf={({ id }) => id}
        renderItem={(task) =>
          isLiveTask(task) ? (
            renderLive(task)
          ) : (
            <>
              {task === past[0] && (
                <Text {...heading(2)} style={styles.past}>
                  Last 7 days
                </Text>
              )}
              <PastTaskCard task={task} />
            </>
          )
        }
      />
      {declined && (
        <ReasonSheet
          visible
          title="Decline this task"
          message="Your manager sees this and assigns someone else."
          confirmLabel="Decline"
          validate={() => null}
          busy={declining?.isBusy}
          failure={declining?.failure}
          onConfirm={(reason) => answer(declined, 'decline', reason)}
          onClose={() => setDeclined(null)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  waiting: { ...opsStyles.line, marginTop: 0, color: THEME.colors.textSecondary },
  // Far apart: they are pressed with a tray in the other hand.
  buttons: { flexDirection: 'row', gap: THEME.spacing.xl },
  decline: { flexGrow: 1 },
  main: { flexGrow: 2 },
  buttonText: { fontSize: 17, lineHeight: 22 },
  past: { ...THEME.typography.h3, marginTop: THEME.spacing.md, marginBottom: THEME.spacing.sm },
});
