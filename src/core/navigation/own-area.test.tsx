import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as ExpoLinking from 'expo-linking';
import { ExpoRoot, router, useRoute } from 'expo-router';
import { getMockContext } from 'expo-router/testing-library';
import { Linking, Text } from 'react-native';
import { AuthProvider, useAuth } from '@/core/session/session-provider';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, routesLoaded, seen } from '@/core/testing/render-app';
import { Header } from '@/core/ui/screen/header';
import { OwnArea } from './own-area';
import { ScreenStack } from './screen-stack';

const listeners = new Set<(event: { url: string }) => void>();
beforeEach(() => {
  listeners.clear();
  jest.spyOn(ExpoLinking, 'addEventListener').mockImplementation((_, listener) => {
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) } as never;
  });
});

/** The phone hands a link to the open app. */
const arriveBy = (url: string) => act(async () => listeners.forEach((listener) => listener({ url })));

/** A screen that shows what it was opened with. Its text signs out. */
function trial(name: string) {
  return function Trial() {
    const { logout, isLoading } = useAuth();
    const { params = {} } = useRoute();
    if (isLoading) return null;
    return (
      <>
        <Header title="Trial" showBack />
        <Text onPress={logout}>{`${name} ${JSON.stringify(params)}`}</Text>
      </>
    );
  };
}

const screens = {
  './account/trial.tsx': trial('account'),
  './(admin)/trials/[id].tsx': trial('admin'),
  './(agent)/trial.tsx': trial('agent'),
  './(agent)/trials/new.tsx': trial('agent, new'),
  './(guest)/trial.tsx': trial('guest'),
  './(guest)/trials/[ref].tsx': trial('guest'),
};

const areasLoaded = () => {
  const files = routesLoaded().filter((file) => !file.endsWith('/_layout.tsx'));
  return [...new Set(files.flatMap((file) => /\((?!auth)\w+\)/.exec(file) ?? []))];
};

test.each([
  [undefined, '/trial?city=Goa', 'guest {"city":"Goa"}', '(guest)'],
  [undefined, '/trials/7', 'guest {"ref":"7"}', '(guest)'],
  ['guest', '/trial?city=Goa', 'guest {"city":"Goa"}', '(guest)'],
  ['guest', '/trials/new', 'guest {"ref":"new"}', '(guest)'],
  ['agent', '/trial?q=a%20%26%20b', 'agent {"q":"a & b"}', '(agent)'],
  ['admin', '/trials/7?tab=notes', 'admin {"id":"7","tab":"notes"}', '(admin)'],
  ['admin', '/(agent)/trial', 'agent {}', '(agent)'],
  ['admin', '/trial', 'Super Admin', '(admin)'],
  ['agent', '/trials/7', 'Agent Workspace', '(agent)'],
] as const)('%s opens %s', async (as, address, lands, area) => {
  await renderApp(address, { as, screens });
  await seen(lands);
  expect(areasLoaded()).toEqual([area]);
  expect(router.canGoBack()).toBe(false);
});

test('signed out, an address that only other areas have leads to the sign-in', async () => {
  await renderApp('/trials/new', { screens: { './(agent)/trials/new.tsx': trial('agent') } });
  await seen('Forgot Password?');
  expect(areasLoaded()).toEqual([]);
});

test.each([
  ['agent', '/trial', 'Agent Workspace'],
  ['staff', '/properties', /^Business date \d/],
  ['admin', '/account/profile', 'Super Admin'],
] as const)('back from an address that the %s opened leads to their home', async (as, address, home) => {
  await renderApp(address, { as, screens });
  fireEvent.press(await screen.findByRole('button', { name: 'Back' }));
  await seen(home);
  expect(router.canGoBack()).toBe(false);
});

test('a link that arrives later opens in the own area', async () => {
  await renderApp('/account/trial', { as: 'guest', screens });
  await seen('account {}');
  await arriveBy('/trial?city=Goa');
  await seen('guest {"city":"Goa"}');
  expect(router.canGoBack()).toBe(true);
});

test.each([
  ['/', ['/trial?city=Goa'], 'guest {"city":"Goa"}'],
  ['/', ['/trial', '/account/trial?tab=1'], 'account {"tab":"1"}'],
  ['/trial', ['/stay/invalid-link'], 'This link is not valid'],
  ['/account/trial', ['/account/trial', '/trial?city=Goa'], 'guest {"city":"Goa"}'],
])('while the session is read at %s, the last of the links %j is kept', async (address, links, lands) => {
  const platform = startPlatform();
  const session = lateAnswer(platform, { path: '/auth/me' });
  await renderApp(address, { as: 'guest', platform, screens });
  for (const link of links) await arriveBy(link);
  await session.comes();
  expect(screen.getByText(lands)).toBeVisible();
});

test('a link that starts the app on a phone opens in the own area', async () => {
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue('/trial?city=Goa');
  startPlatform();
  const root = () => (
    <AuthProvider>
      <OwnArea>
        <ScreenStack />
      </OwnArea>
    </AuthProvider>
  );
  const context = getMockContext({
    _layout: root,
    '(agent)/_layout': ScreenStack,
    '(agent)/trial': trial('agent'),
    '(guest)/_layout': ScreenStack,
    '(guest)/trial': trial('guest'),
  });
  render(<ExpoRoot context={context} />);
  await seen('guest {"city":"Goa"}');
  expect(screen.queryByText(/^agent/)).toBeNull();
});

test('a session that ends on an opened address leads to the sign-in, not to the same address of a guest', async () => {
  await renderApp('/trial', { as: 'agent', screens });
  await seen('agent {}');
  fireEvent.press(screen.getByText('agent {}'));
  await seen('Forgot Password?');
  expect(router.canGoBack()).toBe(false);
});
