export interface Notification {
  id: string;
  subject: string;
  body: string;
  type: 'email' | 'sms';
  referenceType: string;
  metadata: { read: boolean };
  createdAt: string;
}

/** What was sent to each account, newest first. */
export class Inboxes {
  private readonly byAccount = new Map<string, Notification[]>();

  of(accountId: string): Notification[] {
    return this.byAccount.get(accountId) ?? [];
  }

  add(accountId: string, notification: Notification): void {
    const inbox = [notification, ...this.of(accountId)];
    this.byAccount.set(
      accountId,
      inbox.sort((a, b) => b.createdAt.localeCompare(a.createdAt)),
    );
  }

  remove(accountId: string): void {
    this.byAccount.delete(accountId);
  }
}
