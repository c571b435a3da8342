import type { NotificationChannel, Presentation, Subscription } from './notifications';

export type { NotificationChannel, Presentation, Subscription };

// The platform sends its notifications to phones only.

const NOTHING: Subscription = { remove: () => undefined };

export function presentNotifications(_rule: (data: unknown) => Presentation): void {}

export async function createChannel(_channel: NotificationChannel): Promise<void> {}

export async function notificationsAllowed(): Promise<boolean> {
  return false;
}

export async function askForNotifications(): Promise<boolean> {
  return false;
}

export async function fetchPushToken(): Promise<string> {
  throw new Error('A browser has no push token.');
}

export async function showNotification(_title: string, _body: string, _channelId: string): Promise<void> {}

export function onNotificationReceived(_listener: (data: unknown) => void): Subscription {
  return NOTHING;
}

export function onNotificationTapped(_listener: (data: unknown) => void): Subscription {
  return NOTHING;
}
