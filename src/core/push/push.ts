import { api, type ApiClient } from '@/core/api/api-client';
import {
  askForNotifications,
  createChannel,
  fetchPushToken,
  notificationsAllowed,
  presentNotifications,
  showNotification,
  type NotificationChannel,
} from '@/core/device/notifications';
import { deleteSecureItem, getSecureItem, setSecureItem } from '@/core/device/secure-store';
import { isPushToken, pushData } from './push-route';

export { onNotificationReceived, onNotificationTapped } from '@/core/device/notifications';

const TOKEN_KEY = 'push_device_token';
const DEVICES = '/push/devices';

const CHANNELS: NotificationChannel[] = [
  {
    id: 'tasks',
    name: 'Staff tasks',
    importance: 'max',
    sound: 'default',
    vibration: { on: true, pattern: [0, 400, 200, 400] },
  },
  { id: 'orders', name: 'Order updates', importance: 'high', sound: 'default' },
  { id: 'default', name: 'General', importance: 'default' },
  {
    id: 'silent',
    name: 'Guest alerts (silent)',
    importance: 'high',
    sound: null,
    vibration: { on: false, pattern: [0] },
  },
];

let configured = false;
let inAppOrderAlert = false;

export function configurePush(): void {
  if (configured) return;
  configured = true;
  presentNotifications((received) => {
    const { type, silent } = pushData(received);
    const heldBack = inAppOrderAlert && type === 'fnb_new_order';
    return { banner: !heldBack, sound: !heldBack && !silent };
  });
  for (const channel of CHANNELS) createChannel(channel).catch(() => undefined);
}

/** While the app's own new-order alert rings, the same news pushed by the platform neither shows nor sounds. */
export function setInAppOrderAlert(on: boolean): void {
  inAppOrderAlert = on;
}

let registration: Promise<void> = Promise.resolve();

async function register(token: string): Promise<void> {
  await api.post(DEVICES, { token, platform: 'android' });
  await setSecureItem(TOKEN_KEY, token);
}

/** Registers this phone for the signed-in user; null when it can't be reached by notifications. */
export async function registerForPush(): Promise<string | null> {
  try {
    configurePush();
    if (!(await notificationsAllowed()) && !(await askForNotifications())) return null;
    const token = await fetchPushToken();
    if (!isPushToken(token)) return null;
    registration = register(token);
    await registration;
    return token;
  } catch {
    return null;
  }
}

/**
 * Sends through the client of the session that ends. Never fails: a token that the platform didn't give up stays stored
 * for the next sign-out.
 */
export async function unregisterPush(client: Pick<ApiClient, 'delete'>): Promise<void> {
  try {
    // A sign-out right after the sign-in must not leave the phone registered.
    await registration.catch(() => undefined);
    const token = await getSecureItem(TOKEN_KEY);
    if (!token) return;
    await client.delete(DEVICES, { data: { token, platform: 'android' } });
    await deleteSecureItem(TOKEN_KEY);
  } catch {
    // Sign-out goes on.
  }
}

/** Raises a notification of the app's own at once. Never fails. */
export async function alertNow(title: string, body: string, channelId = 'tasks'): Promise<void> {
  try {
    configurePush();
    await showNotification(title, body, channelId);
  } catch {
    // The alert on screen stands without it.
  }
}
