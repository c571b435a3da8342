import path from 'node:path';
import { fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { CONFIG } from '@/core/api/config';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, routesLoaded, seen } from '@/core/testing/render-app';

test('a signed-out user lands on the guest home, and no other screen is loaded for it', async () => {
  await renderApp('/');
  expect(screen.getByText('TALVOR HOTELS')).toBeVisible();
  await seen('Find Your Sanctuary');
  expect(router.canGoBack()).toBe(false);
  expect(routesLoaded().filter((file) => !file.endsWith('/_layout.tsx'))).toEqual(['./(guest)/index.tsx']);
  // The router loads the layouts of all areas now: nothing else of those areas may come with them.
  const sources = Object.keys(require.cache).map((file) => path.relative('src', file));
  expect(sources).toContain(path.normalize('guest/search/hotel-card.tsx'));
  expect(
    sources.filter((file) =>
      /^(admin|agent|inventory|ops|properties|reservations|links.(order|quote|stay))\b/.test(file),
    ),
  ).toEqual([]);
});

test('no area opens until the stored session is known', async () => {
  const platform = startPlatform();
  const session = lateAnswer(platform, { path: '/auth/me' });
  await renderApp('/', { as: 'guest', platform });
  await session.asked();
  expect(screen.queryByText('Find Your Sanctuary')).toBeNull();
  await session.comes();
  await seen('Sign Out');
});

test('an unknown path says so and leads back to the area of the user', async () => {
  await renderApp('/no/such/screen', { as: 'guest' });
  await seen('This screen does not exist.');
  fireEvent.press(screen.getByText('Return to home'));
  await seen('Find Your Sanctuary');
});

test.each([
  ['guest', 'Find Your Sanctuary'],
  ['hotelier', 'Hotelier Portal'],
  ['agent', 'Agent Workspace'],
  ['staff', /^Business date \d/],
  ['admin', 'Super Admin'],
] as const)('the %s lands in their own area, with nothing to go back to', async (as, home) => {
  await renderApp('/', { as });
  await seen(home);
  expect(router.canGoBack()).toBe(false);
});

test('an app built without its platform says so', async () => {
  const web = jest.replaceProperty(CONFIG as { WEB_URL: string }, 'WEB_URL', '');
  jest.spyOn(console, 'error').mockImplementation();
  await renderApp('/');
  expect(screen.getByText(/EXPO_PUBLIC_PLATFORM_URL is not set/)).toBeVisible();
  web.restore();
  fireEvent.press(screen.getByText('Try again'));
  await seen('Find Your Sanctuary');
});
