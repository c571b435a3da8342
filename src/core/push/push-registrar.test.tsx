import { act, screen } from '@testing-library/react-native';
import { Stack, useNavigation } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { allGoodbyesSaid, sayGoodbye } from '@/core/session/ended-session';
import { registerForPush } from './push';
import { PushRegistrar } from './push-registrar';

let mockUser: { id: string; name?: string } | null = null;
let mockTap: (data: unknown) => void = () => undefined;
let mockLaunchTap: unknown = null;

jest.mock('@/core/session/session-provider', () => ({ useAuth: () => ({ user: mockUser }) }));
jest.mock('./push', () => ({
  configurePush: jest.fn(),
  registerForPush: jest.fn().mockResolvedValue(null),
  onNotificationTapped: (listener: (data: unknown) => void) => {
    mockTap = listener;
    if (mockLaunchTap) listener(mockLaunchTap);
    return { remove: jest.fn() };
  },
}));

const request = { type: 'guest_request', taskId: '00000000-0000-4000-8000-000000000000' };

let leaveStart: () => void = () => undefined;

function StartScreen() {
  const navigation = useNavigation<{
    reset: (state: { index: number; routes: { name: string }[] }) => void;
  }>();
  useEffect(() => {
    leaveStart = () => navigation.reset({ index: 0, routes: [{ name: '(ops)' }] });
  }, [navigation]);
  return <Text>Splash</Text>;
}

function renderApp(initialUrl: string) {
  renderRouter(
    {
      _layout: () => (
        <>
          <PushRegistrar />
          <Stack />
        </>
      ),
      index: StartScreen,
      '(ops)/_layout': () => <Stack />,
      '(ops)/index': () => <Text>Dashboard</Text>,
      '(ops)/tasks': () => <Text>Tasks</Text>,
    },
    { initialUrl },
  );
}

beforeEach(() => {
  mockLaunchTap = null;
  mockUser = null;
});

test('the tap that started the app opens its screen once the start screen has sent the user on', () => {
  mockLaunchTap = request;
  renderApp('/');
  expect(screen.getByText('Splash')).toBeVisible();
  act(() => leaveStart());
  expect(screen.getByText('Tasks')).toBeVisible();
  // On top of the area's own first screen, and only once.
  expect(screen.getByText('Dashboard', { includeHiddenElements: true })).toBeTruthy();
  expect(screen.getAllByText('Tasks', { includeHiddenElements: true })).toHaveLength(1);
});

test('a later tap opens its screen at once, one that names none opens nothing', () => {
  renderApp('/(ops)');
  act(() => mockTap({ type: 'newsletter' }));
  expect(screen.getByText('Dashboard')).toBeVisible();
  act(() => mockTap(request));
  expect(screen.getByText('Tasks')).toBeVisible();
});

test('the phone is registered for a signed-in user once, and after the last user has been signed out', async () => {
  let reply = () => {};
  const session = { accessToken: 'a', refreshToken: 'r', userId: 'u' };
  sayGoodbye(session, () =>
    new Promise<void>((resolve) => (reply = resolve)).then(() => Promise.reject(new Error())),
  );
  mockUser = { id: 'a' };
  renderApp('/(ops)');
  await act(async () => {});
  expect(registerForPush).not.toHaveBeenCalled();
  reply();
  await act(allGoodbyesSaid);
  expect(registerForPush).toHaveBeenCalledTimes(1);

  // A reload of the profile.
  mockUser = { id: 'a', name: 'Asha' };
  act(() => mockTap(request));
  await act(async () => {});
  expect(registerForPush).toHaveBeenCalledTimes(1);
});
