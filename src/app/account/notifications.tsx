import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';
import type { InboxNotification } from '@/core/domain/notifications-service';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePager } from '@/core/query/use-pager';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { LoadError } from '@/core/ui/screen/load-error';
import { Loading } from '@/core/ui/screen/loading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { Pager } from '@/core/ui/screen/pager';
import { useSingleTask } from '@/core/write/use-single-task';
import { isRead, NOTIFICATIONS_PER_PAGE } from '@/signin/account/account-rules';
import { NotificationCard } from '@/signin/account/notification-card';
import {
  markAllRead,
  markRead,
  notificationPageQuery,
  refreshNotifications,
  unreadCountQuery,
  type InboxFilter,
} from '@/signin/account/notification-queries';
import { RequireSignIn } from '@/signin/require-sign-in';

const FILTERS = [
  { value: 'all', label: 'All' },
  { value: 'unread', label: 'Unread' },
] as const;

export default function NotificationsScreen() {
  return (
    <RequireSignIn>
      <Inbox />
    </RequireSignIn>
  );
}

function Inbox() {
  const [filter, setFilter] = useState<InboxFilter>('all');
  const [page, setPage] = useState(1);
  const [expandedId, setExpandedId] = useState<string | null>(null);
  const scroll = useRef<ScrollView>(null);
  const pull = usePull(refreshNotifications);
  const markingAll = useSingleTask();

  const { data: unread } = useCurrentQuery(unreadCountQuery);
  const list = useCurrentQuery({
    ...notificationPageQuery(filter, page),
    // The page before stays until the next one is there; the other tab's messages would be wrong here.
    placeholderData: (previous, query) => (query?.queryKey[2] === filter ? previous : undefined),
  });
  const notifications = list.data?.data ?? [];
  const isSettled = !list.isPlaceholderData && !list.isFetching;
  const pager = usePager(page, setPage, isSettled ? list.data?.total : undefined, NOTIFICATIONS_PER_PAGE);

  useEffect(() => scroll.current?.scrollTo({ y: 0, animated: false }), [page]);

  function open(notification: InboxNotification) {
    setExpandedId(notification.id === expandedId ? null : notification.id);
    if (!isRead(notification)) void markRead(notification.id);
  }

  return (
    <OpsScreen
      title="Notifications"
      subtitle={unread === undefined ? undefined : unread > 0 ? `${unread} unread` : 'All caught up'}
      rightAction={
        !!unread && (
          <Button
            title="Mark all read"
            variant="secondary"
            size="sm"
            onPress={() => markingAll.run(markAllRead)}
            loading={markingAll.isRunning}
          />
        )
      }
      {...pull}
      scrollRef={scroll}
    >
      <Segmented
        options={FILTERS}
        value={filter}
        onChange={(next) => {
          setFilter(next);
          setPage(1);
        }}
      />
      {list.isError && (
        <LoadError title="Could not load notifications" error={list.error} onRetry={list.refetch} />
      )}
      {list.data && notifications.length === 0 && page === 1 && !list.isPlaceholderData && (
        <Notice title={filter === 'all' ? 'No notifications yet' : 'No unread notifications'} />
      )}
      {(list.isPending || (notifications.length === 0 && !list.isError && page > 1)) && <Loading />}
      <View aria-busy={list.isPlaceholderData} style={list.isPlaceholderData && styles.leaving}>
        {notifications.map((notification) => (
          <NotificationCard
            key={notification.id}
            notification={notification}
            expanded={notification.id === expandedId}
            onPress={() => open(notification)}
          />
        ))}
      </View>
      {pager && <Pager {...pager} />}
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  leaving: { opacity: 0.5 },
});
