import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { openUrl } from '@/core/device/links';
import { vibrate } from '@/core/device/vibration';
import { alertNow } from '@/core/push/push';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites, type RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { useOps } from '../ops-provider';
import { opsService } from '../ops-service';
import type { FnbTask, FnbTaskAnswer, GuestContact } from '../records/guest-orders';
import { AlertCard, AlertModal } from './alert-modal';
import { freshAssignments, phoneLink, taskPlace } from './fnb-task-rules';
import { useMyFnbTasks } from './use-my-fnb-tasks';
import { useOpenScreen } from './use-open-screen';
import { useReplies } from './use-replies';

const TITLE = 'A task has been assigned to you!';

const ANSWERED = { accept: 'accepted', decline: 'declined' } as const;

/** Tells the user at once that they are to serve or deliver an order, and takes their answer. */
export function FnbTaskAlert() {
  const { propertyId } = useOps();
  const openScreen = useOpenScreen();
  const tasks = useMyFnbTasks();
  const writeTo = useRecordWrites(tasks);
  const seen = useRef<ReadonlySet<string>>(null);
  const [shownId, setShownId] = useState<string | null>(null);
  const [answered, setAnswered] = useState<readonly FnbTask[]>([]);

  const reply = useReplies(tasks, (latest) => {
    const { fresh, seen: all } = freshAssignments(latest.tasks, seen.current);
    seen.current = all;
    const [first] = fresh;
    if (first) {
      setShownId(first.id);
      vibrate([0, 400, 200, 400]);
      void alertNow(TITLE, `Order #${first.order.orderNumber} · ${taskPlace(first)}`);
    } else if (!latest.tasks.some(({ id, status }) => id === shownId && status === 'assigned')) {
      setShownId(null);
    }
  });

  // Another property's reply doesn't list it, and so closes the card too.
  const waiting = reply?.tasks.filter(({ status }) => status === 'assigned') ?? [];
  // An answer that failed stays until it has been read, also when the task is somebody else's by now.
  const failed = answered.find(({ id }) => writeTo(id).failure);
  const task = failed ?? waiting.find(({ id }) => id === shownId);
  const isWaiting = waiting.some(({ id }) => id === task?.id);
  const isResting = useJustChanged([task?.id, isWaiting]);
  const hide = (id: string) => setShownId((current) => (current === id ? null : current));

  function close({ id }: FnbTask) {
    writeTo(id).refuse(null);
    hide(id);
  }

  function answer(given: FnbTaskAnswer, to: FnbTask) {
    if (!propertyId) return;
    const { id } = to;
    setAnswered((others) => [...others.filter((other) => other.id !== id), to]);
    writeTo(id).run(() => opsService.answerFnbTask(propertyId, id, given), {
      isDone: ({ tasks: now }) => now.some((one) => one.id === id && one.status === ANSWERED[given]),
      onDone: () => hide(id),
    });
  }

  const write = task && writeTo(task.id);
  return (
    <AlertModal
      isOpen={!!task || isResting}
      onClose={() => {
        if (task && !isResting && !write?.isSending) close(task);
      }}
    >
      {task && write && (
        <TaskCard
          task={task}
          write={write}
          isWaiting={isWaiting}
          isResting={isResting}
          onAnswer={(given) => answer(given, task)}
          onClose={() => close(task)}
          onOpenTasks={() => {
            close(task);
            openScreen({ pathname: '/(ops)/fnb-tasks' });
          }}
        />
      )}
    </AlertModal>
  );
}

interface TaskCardProps {
  task: FnbTask;
  write: RecordWrite<unknown>;
  /** For the user's answer. */
  isWaiting: boolean;
  isResting: boolean;
  onAnswer: (answer: FnbTaskAnswer) => void;
  onClose: () => void;
  onOpenTasks: () => void;
}

function TaskCard({ task, write, isWaiting, isResting, onAnswer, onClose, onOpenTasks }: TaskCardProps) {
  const { order, customer } = task;
  const service = order.fulfilment === 'hotel_delivery' ? 'Room delivery' : 'Table service';
  const answerButton = { disabled: isResting || write.isBusy, loading: write.isSending, size: 'lg' } as const;
  return (
    <AlertCard
      title={TITLE}
      actions={
        <>
          <WriteNotice write={write} />
          <View style={styles.answers}>
            {isWaiting ? (
              <>
                <Button
                  {...answerButton}
                  title="Decline"
                  variant="outline"
                  onPress={() => onAnswer('decline')}
                  style={styles.decline}
                />
                <Button
                  {...answerButton}
                  title="Accept"
                  variant="accent"
                  onPress={() => onAnswer('accept')}
                  style={styles.accept}
                />
              </>
            ) : (
              <Button title="OK" size="lg" disabled={isResting} onPress={onClose} style={styles.accept} />
            )}
          </View>
          <Button
            title="Open my tasks"
            variant="secondary"
            size="sm"
            disabled={isResting || write.isSending}
            onPress={onOpenTasks}
          />
        </>
      }
    >
      <Text style={styles.service}>{service}</Text>
      <Text style={styles.place}>{`Order #${order.orderNumber} · ${taskPlace(task)}`}</Text>
      {customer && <Customer customer={customer} isResting={isResting} />}
      <View style={styles.items}>
        {order.items.map(({ quantity, name }, line) => (
          <Text key={line} style={opsStyles.line}>{`${quantity} × ${name}`}</Text>
        ))}
      </View>
    </AlertCard>
  );
}

function Customer({ customer, isResting }: { customer: GuestContact; isResting: boolean }) {
  const { name, roomNumber, tableNumber, mobile } = customer;
  const place = roomNumber ? `Room ${roomNumber}` : tableNumber ? `Table ${tableNumber}` : '';
  const link = phoneLink(customer);
  return (
    <View style={styles.customer}>
      <View style={styles.contact}>
        <Text style={opsStyles.title}>{name || 'Guest'}</Text>
        <Text style={opsStyles.caption}>{place + (mobile ? ` · ${mobile}` : '')}</Text>
      </View>
      {link && (
        <Button
          title="Call customer"
          variant="secondary"
          size="sm"
          disabled={isResting}
          onPress={() => void openUrl(link)}
        />
      )}
    </View>
  );
}

const { colors, spacing, borderRadius } = THEME;

const styles = StyleSheet.create({
  service: { fontSize: 15, color: colors.textSecondary },
  place: { fontSize: 22, lineHeight: 30, fontWeight: '700', color: colors.text },
  customer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.sm,
    marginTop: 12,
    padding: 12,
    borderRadius: borderRadius.md,
    backgroundColor: colors.surfaceSubtle,
  },
  contact: { flexGrow: 1, flexShrink: 1 },
  items: { marginTop: 6, marginBottom: spacing.sm },
  // Far apart: they are pressed with a tray in the other hand.
  answers: { flexDirection: 'row', gap: spacing.xl, marginTop: spacing.sm, marginBottom: 12 },
  decline: { flexGrow: 1 },
  accept: { flexGrow: 2 },
});
