import { focusManager } from '@tanstack/react-query';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { ExpoRoot } from 'expo-router';
import { storeRef } from 'expo-router/build/global-state/store';
import { getMockContext } from 'expo-router/testing-library';
import type { ComponentType } from 'react';
import { queryClient } from '@/core/api/query-client';
import { authService } from '@/core/session/auth-service';
import { authStorage } from '@/core/session/storage';
import { keptAttempts } from '@/core/write/kept-attempts';
import { SAMPLE_PASSWORD, sampleAccounts } from '../../../platform/accounts/sample-accounts';
import type { Platform } from '../../../platform/platform';
import { memoryStore } from './memory-secure-store';
import { startPlatform, withoutConnection } from './platform';

// Every route file is loaded when a test needs it, as the app does on a phone.
process.env.EXPO_ROUTER_IMPORT_MODE = 'sync';

// What the screens read would otherwise stay in memory, and the test run waiting, for half an hour.
afterEach(() => queryClient.clear());

// Tests don't wait between the attempts to read something, unless its query has a delay of its own.
const { queries } = queryClient.getDefaultOptions();
queryClient.setDefaultOptions({ queries: { ...queries, retryDelay: 0 } });

const routes = getMockContext('./src/app');
const loaded = new Set<string>();

function contextWith(screens: Record<string, ComponentType>) {
  const load = (file: string) => {
    if (file !== './+native-intent.ts') loaded.add(file);
    const screen = screens[file];
    return screen ? { default: screen } : routes(file);
  };
  return Object.assign(load, routes, { keys: () => [...routes.keys(), ...Object.keys(screens)] });
}

/** The route files that the router asked for since the app started. */
export const routesLoaded = () => [...loaded];

const realNow = Date.now;
afterEach(() => void (Date.now = realNow));

/** Sets the phone's clock on for the rest of the test. */
export function minutesPass(minutes: number): void {
  const now = Date.now;
  Date.now = () => now() + minutes * 60_000;
}

/** As while somebody thinks about a question, or fills in a form: what was read before is old then. */
export const thinkAWhile = () => minutesPass(5 / 60);

let context = contextWith({});

async function start(path: string) {
  queryClient.clear();
  act(() => keptAttempts.dropAll());
  loaded.clear();
  // The router reads a path relative to where it last was, also when that was in another test.
  storeRef.current = {} as typeof storeRef.current;
  render(<ExpoRoot context={context} location={path} />);
  // The stored session is restored before the test waits for anything.
  await act(async () => {});
}

interface AppOptions {
  /** The sample account that a session is stored for before the app starts. */
  as?: keyof typeof sampleAccounts;
  /** A platform made by the test, for instance with a clock of its own or with records added. */
  platform?: Platform;
  /** Screens of the test's own, by route file: './(ops)/trial.tsx'. */
  screens?: Record<string, ComponentType>;
}

/** Starts the whole app at a path: its real routes, session and API client, against the platform in this process. */
export async function renderApp(
  path = '/',
  { as, platform = startPlatform(), screens = {} }: AppOptions = {},
) {
  memoryStore.items.clear();
  context = contextWith(screens);
  if (as) {
    const result = await authService.login({ email: sampleAccounts[as].email, password: SAMPLE_PASSWORD });
    if (result.requiresOtp) throw new Error(`${as} signs in with a code; use another sample account`);
    await authStorage.saveAuthData({ ...result, userId: result.user.id });
  }
  await start(path);
  return { platform };
}

/**
 * As after the phone has ended the app, at whatever it was, and the user has opened it again: only its storage is left, and
 * the platform, which gets all that was sent and nothing more.
 */
export async function reopenApp(path = '/') {
  const stored = [...memoryStore.items];
  await withoutConnection(async () => {
    screen.unmount();
    // What the app was at comes to its end, which it never would on a phone: what it still stores is taken back.
    await new Promise((resolve) => setTimeout(resolve, 20));
  });
  focusManager['listeners'].clear();
  memoryStore.items.clear();
  for (const [key, value] of stored) memoryStore.items.set(key, value);
  await start(path);
}

/** Waits for a text, whatever is still loading meanwhile. */
export function seen(text: string | RegExp) {
  return waitFor(() => screen.getByText(text));
}
