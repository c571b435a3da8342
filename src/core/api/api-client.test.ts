/*
 * Tests the API client from request to reply without a network: an axios adapter records each
 * request in sent and lets the current answer function reply. Tokens lie in an in-memory store and
 * the browser's locks are set by hand, so a renewal can be played with one tab or with several.
 * Before each test all of this is reset and ada is signed in; the test then swaps the answer, the
 * locks or the session, and checks what was sent and what is stored.
 */
import axios, { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios';
import { authStorage } from '@/core/session/storage';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { workInTurn } from '@/core/write/in-turn';
import { apiError, isUnanswered } from './api-error';

// The web variant takes the module's place, as the tests below play browser tabs.
jest.mock('@/core/device/browser-page', () => jest.requireActual('@/core/device/browser-page.web'));

interface Answer {
  status: number;
  data?: unknown;
}

type Sent = InternalAxiosRequestConfig;

let sent: Sent[];
let answer: (request: Sent) => Answer | Promise<Answer>;

axios.defaults.adapter = async (request) => {
  // A copy with headers of its own: should the same request object be sent again with another
  // token, the first record still shows what went out then.
  sent.push({ ...request, headers: request.headers.concat() });
  const { status, data } = await answer(request);
  const response: AxiosResponse = { status, data, statusText: '', headers: {}, config: request };
  // Status 0 plays a lost connection: its error carries no response, while one from 400 up does.
  if (status === 0) throw new AxiosError('Network Error', 'ERR_NETWORK', request);
  if (status >= 400) throw new AxiosError(`Status ${status}`, 'ERR_BAD_REQUEST', request, null, response);
  return response;
};

// The client takes the transport as it stands when it is made.
const { api, ApiClient, registerAuthFailureHandler } =
  jest.requireActual<typeof import('./api-client')>('./api-client');

const onAuthFailure = jest.fn();
/**
 * A refresh goes out under its full address, other requests under their bare path, so the url
 * tells them apart.
 */
const isRefresh = (request: Sent) => request.url === 'http://platform.test/api/v1/auth/refresh';
const refreshes = () => sent.filter(isRefresh);
const bearer = (request: Sent | undefined) => request?.headers.get('Authorization');
const signIn = (name: string) =>
  authStorage.saveAuthData({ accessToken: `${name}-old`, refreshToken: `${name}-refresh`, userId: name });

/** The browser's locks; without them, there is only this tab. */
function setLocks(request?: (name: string, work: () => Promise<void>) => Promise<void>) {
  // Without configurable, the next call could not define the property again and would throw.
  Object.defineProperty(globalThis, 'navigator', {
    value: { locks: request && { request } },
    configurable: true,
  });
}

/** A server that accepts only the access token "new" and answers a refresh as given. */
function expired(
  refresh: Answer = { status: 200, data: { data: { accessToken: 'new', refreshToken: 'next' } } },
) {
  // By default ada-old gets a 401, the refresh hands out "new", and the repeated request succeeds.
  // Its data is its own url, which shows whether each caller got the right reply.
  return (request: Sent): Answer => {
    if (isRefresh(request)) return refresh;
    return bearer(request) === 'Bearer new' ? { status: 200, data: { data: request.url } } : { status: 401 };
  };
}

beforeEach(async () => {
  sent = [];
  setLocks();
  answer = () => ({ status: 200, data: { data: 'ok' } });
  memoryStore.failing = false;
  memoryStore.items.clear();
  onAuthFailure.mockReset();
  registerAuthFailureHandler(onAuthFailure);
  // Comes last: the store has to be empty and working before the tokens go in.
  await signIn('ada');
});

it('sends the stored token, unless the request brings its own', async () => {
  expect(await api.get('/hotels', { params: { page: 2 } })).toEqual({ data: 'ok' });
  await api.get('/hotels', { headers: { Authorization: 'Bearer own' } });
  // The next request must carry ben-old, so the token has to be looked up at each sending.
  await signIn('ben');
  await api.post('/bookings', { nights: 2 });
  expect(sent.map(bearer)).toEqual(['Bearer ada-old', 'Bearer own', 'Bearer ben-old']);
  expect(sent[0]).toMatchObject({
    baseURL: 'http://platform.test/api/v1',
    timeout: 30000,
    params: { page: 2 },
  });
  expect(sent[2]?.data).toBe('{"nights":2}');
});

it('sends an upload as a form', async () => {
  const form = new FormData();
  form.append('file', 'content');
  answer = expired();
  await api.post('/upload', form);
  // Two uploads: the one refused with 401 and its repeat after the refresh. Both must still carry
  // the form and not a text made from it.
  expect(sent.filter((request) => request.url === '/upload').map((request) => request.data)).toEqual([
    form,
    form,
  ]);
});

it('refreshes once for all requests that wait, and repeats them in order', async () => {
  answer = expired();
  const replies = await Promise.all(['/a', '/b', '/c'].map((path) => api.post(path, { path })));

  expect(replies).toEqual([{ data: '/a' }, { data: '/b' }, { data: '/c' }]);
  // All three are refused with the old token, one refresh follows, then /b and /c are repeated in
  // their order and /a comes last.
  expect(sent.map((request) => request.url)).toEqual([
    ...['/a', '/b', '/c'],
    'http://platform.test/api/v1/auth/refresh',
    ...['/b', '/c', '/a'],
  ]);
  // The body was turned into JSON for the first sending; the repeat must send the same text, not
  // encode it once more.
  expect(sent.at(-1)?.data).toBe('{"path":"/a"}');
  const [refresh] = refreshes();
  expect(refresh?.timeout).toBe(30000);
  expect(refresh?.headers).toMatchObject({ 'x-user-id': 'ada', 'x-refresh-token': 'ada-refresh' });
  // The refresh names the user and the refresh token in headers of their own, and the expired
  // access token must not go along.
  expect(bearer(refresh)).toBeUndefined();
  expect(await authStorage.getRefreshToken()).toBe('next');
});

it.each([
  ['cut short', '{"data":{"id":"b1"', undefined, true],
  ['the sign-in page of a Wi-Fi', '<html>Welcome</html>', undefined, true],
  ['empty', '', undefined, false],
  ['text, as asked for', 'a,b', 'text' as const, false],
])('takes a success that is %s for what it is', async (_, data, responseType, isLost) => {
  answer = () => ({ status: 200, data });
  // Null stands for a request that succeeded, so the same expectation serves all four rows.
  const failure = await api.get('/bookings', { responseType }).then(
    () => null,
    (reason: unknown) => reason,
  );
  expect(isUnanswered(failure)).toBe(isLost);
  if (isLost) expect(apiError(failure)).toBe('Network error. Check your connection and try again.');
});

it('tells a time-out from a lost connection, which the phone doesn’t', async () => {
  const clock = jest.spyOn(Date, 'now');
  answer = () => ({ status: 0 });
  expect(await api.get('/a').catch(apiError)).toMatch('Network error');
  let now = 0;
  // Each look at the clock moves it on by 30 seconds, so the start and end of the request lie at
  // least the time limit of 30000 ms apart, though the failure itself is the same.
  clock.mockImplementation(() => (now += 30_000));
  expect(await api.get('/a').catch(apiError)).toMatch('took too long');
  clock.mockRestore();
});

it('gives up when the repeated request is refused too', async () => {
  answer = (request) => (isRefresh(request) ? expired()(request) : { status: 401 });
  await expect(api.get('/a')).rejects.toMatchObject({ response: { status: 401 } });
  // One refresh and no second round. The renewal itself worked, so the later 401 must not end the
  // session.
  expect(refreshes()).toHaveLength(1);
  expect(onAuthFailure).not.toHaveBeenCalled();
});

it.each(['/auth/login', '/auth/login/verify-otp', '/auth/guest/login'])(
  'leaves a 401 to %s alone',
  async (path) => {
    answer = () => ({ status: 401, data: { message: 'Wrong password' } });
    await expect(api.post(path)).rejects.toMatchObject({ response: { data: { message: 'Wrong password' } } });
    // A single request means that neither a refresh nor a repeat was tried: here a 401 speaks of
    // the password, not of an expired token.
    expect(sent).toHaveLength(1);
  },
);

it.each<[string, Answer | 'no refresh token' | 'no storage', boolean]>([
  ['there is no refresh token', 'no refresh token', true],
  ['the refresh is refused', { status: 401 }, true],
  ['the refresh is refused and the storage cannot delete', 'no storage', true],
  ['the server cannot be reached', { status: 0 }, false],
  ['the refresh fails', { status: 500 }, false],
  ['the reply holds no tokens', { status: 200, data: { data: {} } }, false],
])('fails every waiting request when %s', async (_, refresh, ends) => {
  if (refresh === 'no refresh token') memoryStore.items.delete('talvor_refresh_token');
  answer = (request) => {
    // The store fails only from the refresh on: the tokens can still be read before, and it is the
    // deleting that goes wrong.
    if (isRefresh(request) && refresh === 'no storage') memoryStore.failing = true;
    return expired(typeof refresh === 'string' ? { status: 401 } : refresh)(request);
  };
  const results = await Promise.allSettled([api.get('/a'), api.get('/b'), api.get('/c')]);

  expect(results.map((result) => result.status)).toEqual(['rejected', 'rejected', 'rejected']);
  // Without an answer to the renewal, the session may well go on.
  expect(results.map((result) => result.status === 'rejected' && isUnanswered(result.reason))).toEqual(
    Array(3).fill(!ends),
  );
  if (ends)
    expect(results[1]).toMatchObject({ reason: { response: { status: 401 }, config: { url: '/b' } } });
  expect(refreshes()).toHaveLength(refresh === 'no refresh token' ? 0 : 1);
  expect(onAuthFailure).toHaveBeenCalledTimes(ends ? 1 : 0);
  // Signing in stores three items: access token, refresh token and user id. An ended session
  // leaves none of them, a renewal without a usable answer leaves all three.
  if (refresh !== 'no storage') expect(memoryStore.items.size).toBe(ends ? 0 : 3);

  memoryStore.failing = false;
  // A failed renewal must leave nothing behind in the client: after a new sign-in, the next
  // request has to refresh and succeed again.
  await signIn('ada');
  answer = expired();
  expect(await api.get('/later')).toEqual({ data: '/later' });
});

it.each([
  ['new tokens', { status: 200, data: { data: { accessToken: 'new', refreshToken: 'next' } } }],
  ['a refusal', { status: 401 }],
])('keeps %s for an earlier session away from the present one', async (_, refresh) => {
  answer = async (request) => {
    if (isRefresh(request)) {
      // The session changes hands while ada's refresh is under way, so its answer arrives when ben
      // is signed in. New tokens must not overwrite his, and a refusal must not sign him out.
      await authStorage.clearAuthData();
      await signIn('ben');
    }
    return expired(refresh)(request);
  };
  await expect(api.post('/bookings')).rejects.toMatchObject({ response: { status: 401 } });
  expect(await authStorage.getAccessToken()).toBe('ben-old');
  expect(onAuthFailure).not.toHaveBeenCalled();
});

it('does not repeat a request for somebody who signed in after it was sent', async () => {
  answer = async (request) => {
    // Ben signs in before ada's 401 arrives. A repeat would make her booking in his name, so the
    // request has to fail instead.
    if (sent.length === 1) await signIn('ben');
    return expired()(request);
  };
  await expect(api.post('/bookings')).rejects.toMatchObject({ response: { status: 401 } });
  expect(sent).toHaveLength(1);
});

it('renews a session once for two tabs', async () => {
  const inTurn = workInTurn();
  setLocks((_, work) => inTurn(work));
  // Only the first refresh is accepted. The tab that waits for the lock must therefore find the
  // new token in the shared storage; a refresh of its own would get a 401.
  answer = (request) => expired(refreshes().length > 1 ? { status: 401 } : undefined)(request);
  const tabs = [new ApiClient(), new ApiClient()];
  const replies = await Promise.all(tabs.flatMap((tab) => [tab.get('/a'), tab.get('/b')]));

  expect(replies).toEqual([{ data: '/a' }, { data: '/b' }, { data: '/a' }, { data: '/b' }]);
  expect(refreshes()).toHaveLength(1);
  expect(onAuthFailure).not.toHaveBeenCalled();
});

it.each([
  ['signed out', () => authStorage.clearAuthData(), null],
  ['signed somebody else in', () => signIn('ben'), 'ben-old'],
])('sends nothing more when another tab has %s meanwhile', async (_, change, accessToken) => {
  // The change falls between the 401 and the granting of the lock, so what was read before the
  // wait no longer holds when the work begins.
  setLocks(async (_name, work) => {
    await change();
    return work();
  });
  answer = expired();
  await expect(api.post('/bookings')).rejects.toMatchObject({ response: { status: 401 } });
  expect(sent).toHaveLength(1);
  expect(await authStorage.getAccessToken()).toBe(accessToken);
});

it('does not wait for ever for a tab that sleeps', async () => {
  jest.useFakeTimers();
  // This lock is never granted. Once the clock has moved on by 30 seconds the client must renew
  // without it, or the reply would never come.
  setLocks(() => new Promise(() => {}));
  answer = expired();
  const reply = api.get('/a');
  await jest.advanceTimersByTimeAsync(30_000);
  jest.useRealTimers();
  expect(await reply).toEqual({ data: '/a' });
});
