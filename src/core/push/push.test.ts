import { api } from '@/core/api/api-client';
import * as notifications from '@/core/device/notifications';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { alertNow, registerForPush, setInAppOrderAlert, unregisterPush } from './push';

jest.mock('@/core/api/api-client', () => ({ api: { post: jest.fn(), delete: jest.fn() } }));
jest.mock('@/core/device/notifications', () => ({
  presentNotifications: jest.fn(),
  createChannel: jest.fn().mockRejectedValue(new Error('no channels')),
  notificationsAllowed: jest.fn(),
  askForNotifications: jest.fn(),
  fetchPushToken: jest.fn(),
  showNotification: jest.fn(),
}));

const device = jest.mocked(notifications);
const post = jest.mocked(api.post);
const remove = jest.mocked(api.delete);
const token = 'ExponentPushToken[abcdefghij]';
const body = { token, platform: 'android' };

// The first test sees the module before anything has set it up.
test('a local alert first sets up how notifications show', async () => {
  device.showNotification.mockRejectedValueOnce(new Error('refused'));
  await alertNow('New order confirmed', '#12 · Room 4');
  expect(device.createChannel.mock.calls.map(([channel]) => channel.id)).toEqual([
    'tasks',
    'orders',
    'default',
    'silent',
  ]);
  expect(device.showNotification).toHaveBeenCalledWith('New order confirmed', '#12 · Room 4', 'tasks');

  await alertNow('Again', '', 'orders');
  expect(device.presentNotifications).toHaveBeenCalledTimes(1);

  const rule = device.presentNotifications.mock.calls[0]?.[0];
  const order = { type: 'fnb_new_order' };
  expect(rule?.(order)).toEqual({ banner: true, sound: true });
  expect(rule?.(undefined)).toEqual({ banner: true, sound: true });
  expect(rule?.({ silent: true })).toEqual({ banner: true, sound: false });
  setInAppOrderAlert(true);
  expect(rule?.(order)).toEqual({ banner: false, sound: false });
  expect(rule?.({ type: 'guest_request' })).toEqual({ banner: true, sound: true });
});

describe('registration', () => {
  beforeEach(() => {
    memoryStore.items.clear();
    post.mockReset().mockResolvedValue({ data: null });
    remove.mockReset().mockResolvedValue({ data: null });
    device.notificationsAllowed.mockReset().mockResolvedValue(true);
    device.askForNotifications.mockReset().mockResolvedValue(false);
    device.fetchPushToken.mockReset().mockResolvedValue(token);
  });

  test('lasts from sign-in until the platform accepts the end of it', async () => {
    expect(await registerForPush()).toBe(token);
    expect(post).toHaveBeenCalledWith('/push/devices', body);

    remove.mockRejectedValueOnce(new Error('offline'));
    await unregisterPush(api);
    await unregisterPush(api);
    await unregisterPush(api);
    expect(remove.mock.calls).toEqual([
      ['/push/devices', { data: body }],
      ['/push/devices', { data: body }],
    ]);
  });

  test('ends also when the user signs out while it is under way', async () => {
    let accept = (_reply: { data: null }) => {};
    post.mockReturnValue(new Promise((resolve) => (accept = resolve)));
    const registering = registerForPush();
    while (post.mock.calls.length === 0) await Promise.resolve();
    const leaving = unregisterPush(api);
    accept({ data: null });
    await Promise.all([registering, leaving]);
    expect(remove).toHaveBeenCalledWith('/push/devices', { data: body });
    expect(memoryStore.items.size).toBe(0);
  });

  test.each([
    ['permission is refused', () => device.notificationsAllowed.mockResolvedValue(false), 0],
    ['the token has another form', () => device.fetchPushToken.mockResolvedValue('fcm:abc'), 0],
    ['the platform refuses', () => post.mockRejectedValue(new Error('500')), 1],
  ])('stores nothing when %s', async (_case, arrange, requests) => {
    arrange();
    expect(await registerForPush()).toBeNull();
    expect(post).toHaveBeenCalledTimes(requests);
    expect(memoryStore.items.size).toBe(0);
  });
});
