import { onlineManager, QueryClientProvider, useMutation, useQuery } from '@tanstack/react-query';
import { act, render, screen } from '@testing-library/react-native';
import { AxiosError, type AxiosResponse } from 'axios';
import { useEffect } from 'react';
import { AppState, Text, type AppStateStatus } from 'react-native';
import { LIVE_PRICE_QUERY } from './live-prices';
import { clearServerData, queryClient } from './query-client';

const reportAppState = jest.mocked(AppState.addEventListener).mock.calls[0]?.[1] as (
  state: AppStateStatus,
) => void;

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

function Shown({ name, load, live }: { name: string; load: () => Promise<string>; live?: boolean }) {
  const query = useQuery({ queryKey: [name], queryFn: load, ...(live && LIVE_PRICE_QUERY) });
  return <Text>{`${name}: ${query.data ?? query.status}`}</Text>;
}

function Change({ send }: { send: () => Promise<string> }) {
  const { mutate, data, status } = useMutation({ mutationFn: send });
  useEffect(() => mutate(), [mutate]);
  return <Text>{`change: ${data ?? status}`}</Text>;
}

const show = (children: React.ReactNode) =>
  render(<QueryClientProvider client={queryClient}>{children}</QueryClientProvider>);

function failure(status?: number) {
  const response = status ? ({ status } as AxiosResponse) : undefined;
  return new AxiosError('failed', undefined, undefined, undefined, response);
}

it.each([
  [401, 1],
  [403, 1],
  [404, 1],
  [500, 3],
  [undefined, 3],
])(
  'after a failure with status %s, a query is tried %d times in all and a change once',
  async (status, times) => {
    const load = jest.fn().mockRejectedValue(failure(status));
    const send = jest.fn().mockRejectedValue(failure(status));
    show([<Shown key="query" name="query" load={load} />, <Change key="change" send={send} />]);
    await pass(60_000);
    expect(screen.getByText('query: error')).toBeTruthy();
    expect(load).toHaveBeenCalledTimes(times);
    expect(send).toHaveBeenCalledTimes(1);
  },
);

it('fails without a connection, and sends nothing later', async () => {
  onlineManager.setOnline(false);
  const send = jest.fn().mockRejectedValue(failure());
  show(<Change send={send} />);
  await pass();
  expect(screen.getByText('change: error')).toBeTruthy();
  onlineManager.setOnline(true);
  await pass(60_000);
  expect(send).toHaveBeenCalledTimes(1);
});

it('fetches shown prices again when the app comes back, and nothing else', async () => {
  const prices = jest.fn().mockResolvedValue('100');
  const profile = jest.fn().mockResolvedValue('Ada');
  show([
    <Shown key="prices" name="prices" load={prices} live />,
    <Shown key="profile" name="profile" load={profile} />,
  ]);
  await pass();

  reportAppState('background');
  await pass();
  expect(prices).toHaveBeenCalledTimes(1);
  reportAppState('active');
  await pass();
  expect(prices).toHaveBeenCalledTimes(2);
  expect(profile).toHaveBeenCalledTimes(1);
});

it('also hears that the app is back while no screen is drawn', () => {
  const { remove } = jest.mocked(AppState.addEventListener).mock.results[0]?.value as { remove: () => void };
  show(<Text>Home</Text>).unmount();
  expect(remove).not.toHaveBeenCalled();
});

it('forgets the data of a user without leaving a screen waiting', async () => {
  let user = 'Ada';
  const load = () => Promise.resolve(user);
  const answers: ((name: string) => void)[] = [];
  const loadSlowly = () => new Promise<string>((resolve) => answers.push(resolve));
  queryClient.setQueryData(['not shown'], 'Ada');
  show([
    <Shown key="1" name="loaded" load={load} />,
    <Shown key="2" name="under way" load={loadSlowly} />,
    <Change key="3" send={() => new Promise((resolve) => setTimeout(() => resolve('done'), 100))} />,
  ]);
  await pass();
  expect(screen.getByText('loaded: Ada')).toBeTruthy();

  user = 'Ben';
  act(clearServerData);
  answers[0]?.('Ada');
  await pass(1);
  expect(screen.queryByText(/Ada/)).toBeNull();
  expect(screen.getByText('loaded: Ben')).toBeTruthy();
  expect(screen.getByText('under way: pending')).toBeTruthy();
  answers[1]?.('Ben');
  await pass(200);
  expect(screen.getByText('under way: Ben')).toBeTruthy();
  expect(screen.getByText('change: done')).toBeTruthy();
  expect(queryClient.getQueryData(['not shown'])).toBeUndefined();
});
