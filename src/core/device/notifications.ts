import Constants from 'expo-constants';
import * as Notifications from 'expo-notifications';

export type Subscription = { remove: () => void };

export type Presentation = { banner: boolean; sound: boolean };

export type NotificationChannel = {
  id: string;
  name: string;
  importance: 'max' | 'high' | 'default';
  /** Absent: as the system has it; null: none. */
  sound?: 'default' | null;
  vibration?: { on: boolean; pattern: number[] };
};

const IMPORTANCE = {
  max: Notifications.AndroidImportance.MAX,
  high: Notifications.AndroidImportance.HIGH,
  default: Notifications.AndroidImportance.DEFAULT,
};

/** Decides how a notification shows that arrives while the app is open. It is always listed. */
export function presentNotifications(rule: (data: unknown) => Presentation): void {
  Notifications.setNotificationHandler({
    handleNotification: async (notification) => {
      const { banner, sound } = rule(notification.request.content.data);
      return {
        shouldShowBanner: banner,
        shouldShowList: true,
        shouldPlaySound: sound,
        shouldSetBadge: false,
      };
    },
  });
}

export async function createChannel(channel: NotificationChannel): Promise<void> {
  const { id, name, importance, sound, vibration } = channel;
  await Notifications.setNotificationChannelAsync(id, {
    name,
    importance: IMPORTANCE[importance],
    // The system's own sound has no name: one that is given must be among the app's files.
    ...(sound === null && { sound }),
    ...(vibration && { enableVibrate: vibration.on, vibrationPattern: vibration.pattern }),
  });
}

export async function notificationsAllowed(): Promise<boolean> {
  return (await Notifications.getPermissionsAsync()).granted;
}

export async function askForNotifications(): Promise<boolean> {
  return (await Notifications.requestPermissionsAsync()).granted;
}

export async function fetchPushToken(): Promise<string> {
  const projectId: unknown = Constants.expoConfig?.extra?.eas?.projectId ?? Constants.easConfig?.projectId;
  const options = typeof projectId === 'string' && projectId ? { projectId } : undefined;
  return (await Notifications.getExpoPushTokenAsync(options)).data;
}

export async function showNotification(title: string, body: string, channelId: string): Promise<void> {
  await Notifications.scheduleNotificationAsync({
    content: { title, body, sound: 'default' },
    trigger: { channelId },
  });
}

/** Tells the data of every notification that arrives while the app is open. */
export function onNotificationReceived(listener: (data: unknown) => void): Subscription {
  return Notifications.addNotificationReceivedListener(({ request }) => listener(request.content.data));
}

/** Tells the data of every notification that the user taps, the one that started the app included. */
export function onNotificationTapped(listener: (data: unknown) => void): Subscription {
  let launchId: string | null = null;

  const subscription = Notifications.addNotificationResponseReceivedListener(({ notification }) => {
    const { identifier, content } = notification.request;
    // The phone keeps the last tap for whoever subscribes later.
    Notifications.clearLastNotificationResponse();
    // The tap that started the app may be reported a second time, as an event that was still on its way.
    if (identifier === launchId) return;
    listener(content.data);
  });

  const launch = Notifications.getLastNotificationResponse();
  if (launch) {
    launchId = launch.notification.request.identifier;
    Notifications.clearLastNotificationResponse();
    listener(launch.notification.request.content.data);
  }
  return subscription;
}
