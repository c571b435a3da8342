import { notifyManager, QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act } from '@testing-library/react-native';
import { AxiosError, type AxiosResponse } from 'axios';
import { Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import type { ReactElement } from 'react';
import { AuthContext, type AuthContextValue } from '@/core/session/session-provider';

notifyManager.setNotifyFunction((notify) => act(notify));

type Screen = () => ReactElement;

const session = { user: { id: 'kavita' } } as AuthContextValue;

/** Small screens of a test's own in a real stack, the first in front, with a signed-in user. */
export function renderScreens(first: Screen, others: Record<string, Screen> = {}) {
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false, staleTime: 300_000 } } });
  const Layout = () => (
    <AuthContext value={session}>
      <QueryClientProvider client={cache}>
        <Stack screenOptions={{ headerShown: false }} />
      </QueryClientProvider>
    </AuthContext>
  );
  renderRouter({ _layout: Layout, index: first, ...others }, { initialUrl: '/' });
  return cache;
}

/** Lets so much time pass, and what arrives in it be drawn. */
export const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms + 1));

export const lostReply = () => new AxiosError('Network Error', 'ERR_NETWORK');

export function refusal(message: string, status = 409) {
  const response = { status, data: { message } } as AxiosResponse;
  return new AxiosError('Request failed', 'ERR_BAD_REQUEST', undefined, null, response);
}
