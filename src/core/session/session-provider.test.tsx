import { act, renderHook, waitFor } from '@testing-library/react-native';
import axios, { AxiosError, type AxiosResponse } from 'axios';
import { memoryStore } from '@/core/testing/memory-secure-store';

jest.mock('@/core/push/push', () => ({ unregisterPush: jest.fn() }));

type Reply = { status: number; data?: unknown };

let sent: { path: string; body: unknown }[] = [];
let server: Record<string, Reply | (() => Promise<Reply>)> = {};

axios.defaults.adapter = async (request) => {
  const path = (request.url ?? '').replace('http://platform.test/api/v1', '');
  sent.push({ path, body: request.data && JSON.parse(request.data) });
  const reply = server[path];
  if (!reply) throw new AxiosError('Network Error', 'ERR_NETWORK', request);
  const { status, data } = typeof reply === 'function' ? await reply() : reply;
  const response: AxiosResponse = { status, data: { data }, statusText: '', headers: {}, config: request };
  if (status >= 400) throw new AxiosError(`Status ${status}`, undefined, request, null, response);
  return response;
};

// The API client takes the transport as it stands when it is made.
const { AuthProvider, useAuth } =
  jest.requireActual<typeof import('./session-provider')>('./session-provider');
const { queryClient } =
  jest.requireActual<typeof import('@/core/api/query-client')>('@/core/api/query-client');

const ada = { id: 'ada', role: 'guest', firstName: 'Ada' };
const ben = { id: 'ben', role: 'staff', firstName: 'Ben' };
const signedIn = (user: object) => ({
  status: 200,
  data: { user, accessToken: 'access', refreshToken: 'refresh', sessionId: 'session' },
});

function storeSession(userId: string) {
  memoryStore.items
    .set('talvor_access_token', 'stored')
    .set('talvor_refresh_token', 'stored')
    .set('talvor_user_id', userId);
}

async function start() {
  const { result } = renderHook(useAuth, { wrapper: AuthProvider });
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  return result;
}

async function startAs(user: { id: string }) {
  storeSession(user.id);
  server['/auth/me'] = { status: 200, data: user };
  const auth = await start();
  expect(auth.current.user).toMatchObject(user);
  queryClient.setQueryData(['bookings'], user.id);
  return auth;
}

const cached = () => queryClient.getQueryData(['bookings']);

beforeEach(() => {
  sent = [];
  server = {};
  memoryStore.failing = false;
  memoryStore.items.clear();
});

afterEach(() => queryClient.clear());

it('starts signed out without a stored session, and asks nobody', async () => {
  const auth = await start();
  expect(auth.current).toMatchObject({ user: null, isAuthenticated: false, role: null });
  expect(sent).toEqual([]);
});

it('starts signed out when the stored session is refused, and deletes it', async () => {
  storeSession('ada');
  server = { '/auth/me': { status: 401 }, '/auth/refresh': { status: 401 } };
  expect((await start()).current.isAuthenticated).toBe(false);
  expect(memoryStore.items.size).toBe(0);
});

it('signs in with a second step, after a wrong code too', async () => {
  const auth = await start();
  await expect(auth.current.verifyOtp('1')).rejects.toThrow('No pending OTP verification session found.');
  await expect(auth.current.resendOtp()).rejects.toThrow('No pending user session to resend OTP.');
  expect(sent).toEqual([]);

  server['/auth/login'] = { status: 200, data: { requiresOtp: true, user: { id: 'ben' } } };
  const outcome = await act(() => auth.current.login({ email: '9876543210', password: 'secret' }));
  expect(outcome).toEqual({ requiresOtp: true, userId: 'ben' });
  expect(auth.current).toMatchObject({ isAuthenticated: false, isLoading: false, pendingOtpUserId: 'ben' });
  expect(memoryStore.items.size).toBe(0);

  server['/auth/resend-otp'] = { status: 200 };
  await act(() => auth.current.resendOtp());
  expect(sent.at(-1)?.body).toEqual({ userId: 'ben', purpose: 'login_2fa', email: '9876543210' });

  server['/auth/login/verify-otp'] = { status: 401 };
  await act(() => expect(auth.current.verifyOtp('1')).rejects.toMatchObject({ response: { status: 401 } }));
  expect(auth.current).toMatchObject({ isLoading: false, pendingOtpEmail: '9876543210' });

  server['/auth/login/verify-otp'] = signedIn(ben);
  await act(() => auth.current.verifyOtp('2'));
  expect(auth.current).toMatchObject({
    user: ben,
    role: 'staff',
    pendingOtpUserId: null,
    pendingOtpEmail: null,
  });
  expect(memoryStore.items.get('talvor_user_id')).toBe('ben');
});

it('keeps a sign-in that waits for its code when a request without a session is refused', async () => {
  const auth = await start();
  server['/auth/login'] = { status: 200, data: { requiresOtp: true, user: { id: 'ben' } } };
  await act(() => auth.current.login({ email: 'ben@talvor.test', password: 'secret' }));
  server['/auth/me'] = { status: 401 };
  await act(() => auth.current.refreshProfile());
  expect(auth.current.pendingOtpUserId).toBe('ben');
});

it.each([
  ['the same user by login', 'login', ada, 'ada'],
  ['another user by login', 'login', ben, undefined],
  ['another user by code', 'verifyOtp', ben, undefined],
  ['another user by guest sign-in', 'guestLogin', ben, undefined],
] as const)('signing in %s keeps only data of that user', async (_, way, next, data) => {
  const auth = await startAs(ada);
  const credentials = { email: 'a', phoneNumber: 'a', password: 'secret' };
  server['/auth/guest/login'] = server['/auth/login/verify-otp'] = signedIn(next);
  server['/auth/login'] =
    way === 'verifyOtp' ? { status: 200, data: { requiresOtp: true, user: next } } : signedIn(next);

  await act(async () => void (await auth.current[way === 'guestLogin' ? way : 'login'](credentials)));
  if (way === 'verifyOtp') await act(() => auth.current.verifyOtp('1'));
  expect(auth.current.user).toMatchObject(next);
  expect(cached()).toBe(data);
});

it.each([
  ['the server cannot be reached', false],
  ['the storage fails too', true],
])('signs out although %s', async (_, storageFails) => {
  const auth = await startAs(ada);
  server = {};
  memoryStore.failing = storageFails;
  await act(() => auth.current.logout());
  expect(auth.current).toMatchObject({ user: null, isLoading: false });
  expect(cached()).toBeUndefined();
  if (!storageFails) expect(memoryStore.items.size).toBe(0);
});

it('signs out once, however often it is asked to', async () => {
  const auth = await startAs(ada);
  sent = [];
  await act(() => Promise.all([auth.current.logout(), auth.current.logout()]));
  expect(auth.current.user).toBeNull();
  // A second one under way could end the session of whoever signs in next.
  expect(sent.map(({ path }) => path)).toEqual(['/auth/logout']);
});

it('signs out when the session can no longer be refreshed', async () => {
  const auth = await startAs(ada);
  server = { '/auth/me': { status: 401 }, '/auth/refresh': { status: 401 } };
  await act(() => auth.current.refreshProfile());
  expect(auth.current.user).toBeNull();
  expect(cached()).toBeUndefined();
});

it.each([
  ['a sign-out', null],
  ['another sign-in', ben],
])('ignores a profile that arrives after %s', async (_, next) => {
  const auth = await startAs(ada);
  let arrive = (_reply: Reply) => {};
  server = {
    '/auth/me': () => new Promise((resolve) => (arrive = resolve)),
    '/auth/login': signedIn(ben),
  };
  const reload = auth.current.refreshProfile();
  await waitFor(() => expect(sent.at(-1)?.path).toBe('/auth/me'));
  if (next) await act(() => auth.current.login({ email: 'ben', password: 'secret' }));
  else await act(() => auth.current.logout());

  await act(async () => {
    arrive({ status: 200, data: ada });
    await reload;
  });
  expect(auth.current.user?.id).toBe(next?.id);
});

it.each(['and signs in', 'and is still signing in'])(
  'a sign-in that was given up changes nothing for who comes next %s',
  async (state) => {
    const auth = await start();
    const login = async (email: string) => {
      let outcome: Promise<unknown> = Promise.resolve();
      await act(async () => {
        outcome = auth.current
          .login({ email, password: 'secret' })
          .catch((failure: Error) => failure.message);
      });
      return { outcome };
    };
    let answerAda = (_reply: Reply) => {};
    server['/auth/login'] = () => new Promise((resolve) => (answerAda = resolve));
    server['/auth/logout'] = { status: 200 };
    const late = await login('ada');
    await waitFor(() => expect(sent).toHaveLength(1));
    act(() => auth.current.giveUpSignIn());
    expect(auth.current.isLoading).toBe(false);

    let answerBen = () => {};
    server['/auth/login'] = () => new Promise((resolve) => (answerBen = () => resolve(signedIn(ben))));
    const next = await login('ben');
    await waitFor(() => expect(sent).toHaveLength(2));
    const enter = () =>
      act(async () => {
        answerBen();
        await next.outcome;
      });
    if (state === 'and signs in') await enter();
    await act(async () => {
      answerAda(signedIn(ada));
      expect(await late.outcome).toBe('This sign-in was given up.');
    });
    if (state !== 'and signs in') await enter();
    expect(auth.current.user).toMatchObject(ben);
    expect(memoryStore.items.get('talvor_user_id')).toBe('ben');
    await waitFor(() => expect(sent.at(-1)?.path).toBe('/auth/logout'));
  },
);

it('a late reply signs out only the user who asked', async () => {
  const auth = await startAs(ada);
  server = { '/auth/login': signedIn(ben) };
  let reply = () => {};
  const change = auth.current.logoutAfter(() => new Promise<void>((resolve) => (reply = resolve)));
  await act(() => auth.current.logout());
  await act(async () => void (await auth.current.login({ email: 'ben', password: 'secret' })));
  reply();
  expect(await change).toBe(false);
  expect(auth.current.user).toMatchObject(ben);

  await act(async () => void (await auth.current.logoutAfter(async () => {})));
  expect(auth.current.user).toBeNull();
});
