import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useKeyboardOpen } from '@/core/device/keyboard';
import { vibrate } from '@/core/device/vibration';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { asShown } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { useLiveQuery } from '@/core/query/use-current-query';
import { newKey } from '@/core/write/idempotency-key';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../ops-provider';
import { opsService } from '../ops-service';
import { useRefreshProperty } from '../use-refresh-property';
import { AssignCard } from './assign-card';
import { assignQueue, type AssignItem } from './assign-rules';
import { useNewOrders } from './use-new-orders';
import { useOpenScreen } from './use-open-screen';
import { useReplies } from './use-replies';

/**
 * Lets a manager hand out waiting work from wherever they are. Stands below the screen and not over it, so that nothing
 * there is out of reach. Belongs to one property.
 */
export function AssignAlert() {
  const openScreen = useOpenScreen();
  const isTyping = useKeyboardOpen();
  const [putAside, setPutAside] = useState<readonly string[]>([]);
  const [tried, setTried] = useState<readonly AssignItem[]>([]);
  const orders = useOrdersToAssign();
  const tasks = useTasksToAssign();
  const writeTo = ({ kind, id }: AssignItem) => (kind === 'order' ? orders : tasks).writeTo(id);

  // Leaves at once, before the lists have caught up. Should it be listed again, it was declined or taken away.
  const isGiven = (item: AssignItem) => {
    const { isBusy, isSending, failure } = writeTo(item);
    return isBusy && !isSending && !failure;
  };
  const dismissed = [...putAside, ...tried.filter(isGiven).map(({ key }) => key)];
  const queue = assignQueue(orders.listed, tasks.listed, new Set(dismissed));
  // What could not be given stays until that has been read, also when somebody else has given it by now.
  const first = tried.find((item) => writeTo(item).failure) ?? queue[0];
  const isWaiting = queue.some(({ key }) => key === first?.key);
  const isResting = useJustChanged([first?.key, isWaiting, isTyping]);
  // The last card stays while taps rest: the second of two quick ones would else hit the screen's own button, which
  // moves into its place.
  const [last, setLast] = useState(first);
  if (first && first.key !== last?.key) setLast(first);
  const item = first ?? (isResting ? last : undefined);
  if (!item) return null;

  function assign(staffId: string) {
    if (!item) return;
    setTried((others) => [...others.filter(({ key }) => key !== item.key), item]);
    (item.kind === 'order' ? orders : tasks).assign(item.id, staffId);
  }

  return (
    <View style={isTyping ? styles.hidden : styles.place}>
      <AssignCard
        key={item.key}
        item={item}
        others={queue.filter(({ key }) => key !== item.key).length}
        write={writeTo(item)}
        isGone={!!first && !isWaiting}
        isResting={isResting}
        onLater={() => {
          writeTo(item).refuse(null);
          if (isWaiting) setPutAside((keys) => [...keys, item.key]);
        }}
        onOpen={() =>
          openScreen(
            item.kind === 'order'
              ? { pathname: '/(ops)/guest-orders', params: { orderId: item.id } }
              : { pathname: '/(ops)/tasks', params: { tab: 'open' } },
          )
        }
        onAssign={assign}
      />
    </View>
  );
}

function useOrdersToAssign() {
  const { propertyId, can } = useOpenProperty();
  const mayDispatch = can(PERMS.FNB_DISPATCH);
  const query = useNewOrders();
  const feed = useReplies(query);
  const send = (id: string, staffId: string, key: string) =>
    opsService.assignTask(propertyId, id, staffId, `${key}-${staffId.slice(0, 8)}`);
  return {
    listed: mayDispatch && feed ? feed.toAssign : [],
    ...useAssignment(query, ({ toAssign }) => toAssign, send),
  };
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
    const ids = tasks.map(({ id }) => id);
    const before = seen.current;
    seen.current = new Set([...(before ?? []), ...ids]);
    if (before && ring && ids.some((id) => !before.has(id))) vibrate([0, 300]);
  });
  const send = (id: string, staffId: string) => opsService.assignOpsTask(propertyId, id, staffId);
  return {
    listed: mayManage && alerts ? alerts.tasks : [],
    ...useAssignment(query, ({ tasks }) => tasks, send),
  };
}

function useAssignment<Data>(
  query: Reading<Data>,
  waitingIn: (data: Data) => readonly { id: string }[],
  send: (id: string, staffId: string, key: string) => Promise<unknown>,
) {
  const writeTo = useRecordWrites(query, useRefreshProperty());
  return {
    writeTo,
    /** Takes nothing away from whoever has been given it since the list was read. */
    assign(id: string, staffId: string) {
      const write = writeTo(id);
      const key = write.key ?? newKey('assign');
      write.run(() => send(id, staffId, key), {
        key,
        check: asShown(query, (now) =>
          waitingIn(now).some((waiting) => waiting.id === id)
            ? null
            : 'This no longer waits for anybody: it was given to somebody, or is done.',
        ),
      });
    },
  };
}

const styles = StyleSheet.create({
  place: { paddingTop: 4, paddingHorizontal: 12, paddingBottom: 12 },
  hidden: { display: 'none' },
});
