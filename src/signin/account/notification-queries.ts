import { queryOptions } from '@tanstack/react-query';
import { queryClient } from '@/core/api/query-client';
import { notificationsService, type NotificationPage } from '@/core/domain/notifications-service';
import { NOTIFICATIONS_PER_PAGE } from './account-rules';

export type InboxFilter = 'all' | 'unread';

export const unreadCountQuery = queryOptions({
  queryKey: ['notifications', 'unread-count'],
  queryFn: () => notificationsService.unreadCount(),
});

export function notificationPageQuery(filter: InboxFilter, page: number) {
  return queryOptions({
    queryKey: ['notifications', 'list', filter, page],
    queryFn: () => notificationsService.list(page, filter === 'unread', NOTIFICATIONS_PER_PAGE),
  });
}

export function refreshNotifications(): Promise<void> {
  return queryClient.invalidateQueries({ queryKey: ['notifications'] });
}

function showAsRead(id: string, read: boolean): void {
  queryClient.setQueriesData<NotificationPage>(
    { queryKey: ['notifications', 'list'] },
    (page) =>
      page && {
        ...page,
        data: page.data.map((one) => (one.id === id ? { ...one, metadata: { ...one.metadata, read } } : one)),
      },
  );
}

/** Shown at once and taken back when the server could not be told; nobody is bothered with that. */
export async function markRead(id: string): Promise<void> {
  showAsRead(id, true);
  try {
    await notificationsService.markRead(id);
  } catch {
    // Until it is read again: the reply may be all that was lost.
    showAsRead(id, false);
  }
  await refreshNotifications();
}

export async function markAllRead(): Promise<void> {
  await notificationsService.markAllRead().catch(() => undefined);
  await refreshNotifications();
}
