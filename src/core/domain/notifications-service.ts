import { api } from '../api/api-client';
import { pageOf, type Gaps } from '../api/replies';

export interface InboxNotification {
  id: string;
  subject: string;
  /** HTML or plain text. */
  body: string;
  type?: 'email' | 'sms' | null;
  /** What the message is about. */
  referenceType?: string | null;
  metadata: { read?: boolean | null };
  createdAt?: string | null;
}

const notificationGaps: Gaps<InboxNotification> = { subject: '', body: '', metadata: {} };

export interface NotificationPage {
  data: InboxNotification[];
  /** Over all pages. */
  total: number;
}

function countOf(value: unknown): number {
  return typeof value === 'number' && !Number.isNaN(value) ? value : 0;
}

export const notificationsService = {
  async list(page = 1, unreadOnly = false, limit = 20): Promise<NotificationPage> {
    const params = { page, limit, ...(unreadOnly && { unreadOnly: 'true' }) };
    const reply = await api.get<NotificationPage>('/notifications', { params });
    return pageOf(reply.data, params, limit, notificationGaps);
  },

  async unreadCount(): Promise<number> {
    const reply = await api.get<{ count?: unknown } | undefined>('/notifications/unread-count');
    return countOf(reply.data?.count);
  },

  async markRead(id: string): Promise<void> {
    if (!/^[0-9a-f-]{36}$/i.test(id)) throw new Error('Invalid notification');
    await api.patch(`/notifications/${id}/read`);
  },

  async markAllRead(): Promise<number> {
    const reply = await api.patch<{ updated?: unknown } | undefined>('/notifications/read-all');
    return countOf(reply.data?.updated);
  },
};
