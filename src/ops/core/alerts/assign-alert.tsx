import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { listOf } from '@/core/api/lists';
import { useKeyboardOpen } from '@/core/device/keyboard';
import { vibrate } from '@/core/device/vibration';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { actionError } from '@/core/format/api-error';
import { useLiveQuery } from '@/core/query/use-current-query';
import { useSubmission } from '@/core/ui/use-submission';
import { sendWithKey } from '@/core/write/send-with-key';
import { useRest } from '@/core/write/use-rest';
import { useOpenProperty } from '../ops-provider';
import { opsService } from '../ops-service';
import { AssignCard } from './assign-card';
import { assignQueue, type AssignItem } from './assign-rules';
import { useNewOrders } from './use-new-orders';
import { useOpenScreen } from './use-open-screen';
import { useReplies } from './use-replies';

const NOTHING: ReadonlySet<string> = new Set();

/**
 * Lets a manager hand out waiting work from wherever they are. Stands below the screen and not over it, so that nothing
 * there is out of reach. Belongs to one property.
 */
export function AssignAlert() {
  const openScreen = useOpenScreen();
  const isTyping = useKeyboardOpen();
  const [putAside, setPutAside] = useState<readonly string[]>([]);
  const orders = useOrdersToAssign();
  const tasks = useTasksToAssign();
  const { given, assign, assignment } = useAssignment(assignQueue(orders, tasks, NOTHING));

  const queue = assignQueue(orders, tasks, new Set([...putAside, ...given]));
  const [first] = queue;
  const isResting = useRest([first?.key, isTyping]);
  // The last card stays while taps rest: the second of two quick ones would else hit the screen's own button, which
  // moves into its place.
  const [last, setLast] = useState(first);
  if (first && first.key !== last?.key) setLast(first);
  const item = first ?? (isResting ? last : undefined);
  if (!item) return null;

  return (
    <View style={isTyping ? styles.hidden : styles.place}>
      <AssignCard
        key={item.key}
        item={item}
        others={Math.max(0, queue.length - 1)}
        isResting={isResting}
        isSending={assignment.busy}
        error={assignment.error}
        onLater={() => setPutAside((keys) => [...keys, item.key])}
        onOpen={() =>
          openScreen({ pathname: item.kind === 'order' ? '/(ops)/guest-orders' : '/(ops)/tasks' })
        }
        onAssign={(staffId) => assign(item, staffId)}
      />
    </View>
  );
}

function useOrdersToAssign() {
  const mayDispatch = useOpenProperty().can(PERMS.FNB_DISPATCH);
  const feed = useReplies(useNewOrders());
  return mayDispatch ? listOf(feed?.toAssign) : [];
}

function useTasksToAssign() {
  const { propertyId, can, keyFor } = useOpenProperty();
  const mayManage = can(PERMS.TASKS_MANAGE);
  const seen = useRef<ReadonlySet<string>>(null);
  const query = useLiveQuery(
    {
      queryKey: keyFor('tasks', 'alerts'),
      queryFn: () => opsService.taskAlerts(propertyId),
      enabled: mayManage,
    },
    10,
  );
  const alerts = useReplies(query, ({ tasks, ring }) => {
    const ids = listOf(tasks).map(({ id }) => id);
    const before = seen.current;
    seen.current = new Set([...(before ?? []), ...ids]);
    if (before && ring && ids.some((id) => !before.has(id))) vibrate([0, 300]);
  });
  return mayManage ? listOf(alerts?.tasks) : [];
}

function useAssignment(listed: readonly AssignItem[]) {
  const { propertyId, userId, keyFor } = useOpenProperty();
  const queryClient = useQueryClient();
  const assignment = useSubmission();

  // What was given to somebody leaves the card at once, before the lists have caught up. Once they have, it is forgotten:
  // should it be listed again, it was declined or taken away, and waits for somebody else.
  const [given, setGiven] = useState<readonly string[]>([]);
  const late = given.filter((key) => listed.some((item) => item.key === key));
  if (late.length < given.length) setGiven(late);

  const send = ({ kind, id }: AssignItem, staffId: string) =>
    kind === 'task'
      ? opsService.assignOpsTask(propertyId, id, staffId)
      : sendWithKey(userId ?? '', ['order', id, 'assign', staffId], 'assign', (key) =>
          opsService.assignTask(propertyId, id, staffId, `${key}-${staffId.slice(0, 8)}`),
        );

  function assign(item: AssignItem, staffId: string) {
    assignment.submit(
      async () => {
        try {
          await send(item, staffId);
          setGiven((keys) => [...keys, item.key]);
        } finally {
          // Also after a failure: it may have been done all the same, or by somebody else.
          void queryClient.invalidateQueries({ queryKey: keyFor() });
        }
      },
      (failure) => actionError(failure),
    );
  }

  return { given: late, assign, assignment };
}

const styles = StyleSheet.create({
  place: { paddingTop: 4, paddingHorizontal: 12, paddingBottom: 24 },
  hidden: { display: 'none' },
});
