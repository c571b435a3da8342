/*
 * Renders the app with a trial screen in each of four areas and checks who gets to see it. Users
 * who are not admitted must land on their own start, or on the sign-in when nobody is signed in.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Text } from 'react-native';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';

/**
 * Counts renders, so that even a screen drawn for a moment and then replaced is noticed.
 */
const opened = jest.fn();
function Trial() {
  opened();
  return <Text>Inside</Text>;
}
const screens = {
  './(admin)/trial.tsx': Trial,
  './(agent)/trial.tsx': Trial,
  './(hotelier)/trial.tsx': Trial,
  './(ops)/trial.tsx': Trial,
};

// The counter is shared by all tests here, and the administrator's visits do render the trial
// screen.
beforeEach(() => opened.mockClear());

test.each([
  ['guest', '/(admin)/trial', 'Find Your Sanctuary'],
  ['guest', '/(ops)/trial', 'Find Your Sanctuary'],
  ['hotelier', '/(admin)/trial', 'Hotelier Portal'],
  ['hotelier', '/(agent)/trial', 'Hotelier Portal'],
  ['agent', '/(hotelier)/trial', 'Agent Workspace'],
  ['admin', '/(ops)/trial', 'Super Admin'],
  [undefined, '/(agent)/trial', 'Forgot Password?'],
] as const)('%s is led away from %s, of which nothing is drawn', async (as, path, lands) => {
  await renderApp('/account/profile', { as, screens });
  act(() => router.push(path));
  await seen(lands);
  expect(opened).not.toHaveBeenCalled();
  // The profile screen was open before the push, so this shows that the history was cleared and
  // going back cannot reach the refused address.
  expect(router.canGoBack()).toBe(false);
});

test.each(['/(admin)/trial', '/(agent)/trial', '/(hotelier)/trial'])(
  'the administrator enters %s',
  async (path) => {
    await renderApp(path, { as: 'admin', screens });
    await seen('Inside');
  },
);

test('signing out of an area ends at the sign-in, also without a network', async () => {
  const platform = startPlatform();
  await renderApp('/', { as: 'agent', platform });
  await seen('Agent Workspace');
  // Set only once the workspace is drawn, so that the fault meets the sign-out and not the start
  // of the app.
  platform.fault({ lose: 'request' });
  fireEvent.press(screen.getByText('Sign Out'));
  await seen('Forgot Password?');
  expect(router.canGoBack()).toBe(false);
});
