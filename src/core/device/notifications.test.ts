import * as Notifications from 'expo-notifications';
import { onNotificationTapped } from './notifications';

jest.mock('expo-constants', () => ({}));
jest.mock('expo-notifications', () => ({
  AndroidImportance: {},
  addNotificationResponseReceivedListener: jest.fn(),
  getLastNotificationResponse: jest.fn(),
  clearLastNotificationResponse: jest.fn(),
}));

const response = (identifier: string) => ({
  notification: { request: { identifier, content: { data: { identifier } } } },
});

test('the tap that started the app is told once, also when it arrives as an event too', () => {
  const { addNotificationResponseReceivedListener, getLastNotificationResponse } =
    jest.requireMock<Record<keyof typeof Notifications, jest.Mock>>('expo-notifications');
  getLastNotificationResponse.mockReturnValue(response('launch'));
  const told = jest.fn();
  onNotificationTapped(told);
  const [event] = addNotificationResponseReceivedListener.mock.calls[0];
  event(response('launch'));
  event(response('later'));
  expect(told.mock.calls).toEqual([[{ identifier: 'launch' }], [{ identifier: 'later' }]]);
  expect(Notifications.clearLastNotificationResponse).toHaveBeenCalled();
});
