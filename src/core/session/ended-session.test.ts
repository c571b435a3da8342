import axios, { AxiosError } from 'axios';
import { memoryStore } from '@/core/testing/memory-secure-store';

let sent: string[] = [];
let answer: (path: string, token: string) => number | Promise<number>;

axios.defaults.adapter = async (config) => {
  const path = (config.url ?? '').replace('http://platform.test/api/v1', '');
  const token = String(config.headers.get('Authorization') ?? config.headers.get('x-refresh-token'));
  sent.push([path, token, config.headers.get('x-session-id')].filter(Boolean).join(' '));
  const status = await answer(path, token);
  const data = path === '/auth/refresh' ? { data: { accessToken: 'a2', refreshToken: 'r2' } } : {};
  const response = { status, data, statusText: '', headers: {}, config };
  if (status >= 400) throw new AxiosError('Refused', undefined, config, null, response);
  return response;
};

// The API client takes the transport as it stands when it is made.
const { api } = jest.requireActual<typeof import('@/core/api/api-client')>('@/core/api/api-client');
const { authService } = jest.requireActual<typeof import('./auth-service')>('./auth-service');
const { authStorage } = jest.requireActual<typeof import('./storage')>('./storage');
const { allGoodbyesSaid } = jest.requireActual<typeof import('./ended-session')>('./ended-session');

const leavePush = (client: typeof api) => client.delete('/push/devices').catch(() => undefined);
const onlyRenewed = (path: string, token: string) =>
  path === '/auth/refresh' || token.endsWith('a2') ? 200 : 401;

beforeEach(async () => {
  sent = [];
  memoryStore.items.clear();
  await authStorage.saveAuthData({ accessToken: 'a1', refreshToken: 'r1', sessionId: 's1', userId: 'ada' });
});

test('the phone forgets the session at once, and the server hears of it with the old tokens', async () => {
  let reply = (_status: number) => {};
  answer = (path) => (path === '/push/devices' ? new Promise((resolve) => (reply = resolve)) : 200);
  await authService.logout(leavePush);
  expect(memoryStore.items.size).toBe(0);

  await authStorage.saveAuthData({ accessToken: 'b1', refreshToken: 'b2', userId: 'ben' });
  while (sent.length === 0) await Promise.resolve();
  reply(200);
  await allGoodbyesSaid();
  expect(sent).toEqual(['/push/devices Bearer a1', '/auth/logout Bearer a1 s1']);
  expect(await authStorage.getAccessToken()).toBe('b1');
});

test('tokens that have run out are renewed for it, and never stored again', async () => {
  answer = onlyRenewed;
  await authService.logout(leavePush);
  await allGoodbyesSaid();
  expect(sent).toEqual([
    '/push/devices Bearer a1',
    '/auth/refresh r1',
    '/push/devices Bearer a2',
    '/auth/logout Bearer a2 s1',
  ]);
  expect(memoryStore.items.size).toBe(0);
});

test('a renewal that was under way is used, as the server takes a refresh token only once', async () => {
  let renew = () => {};
  answer = async (path, token) => {
    if (path === '/auth/refresh') await new Promise<void>((resolve) => (renew = resolve));
    return onlyRenewed(path, token);
  };
  const reading = api.get('/auth/me').catch(() => undefined);
  while (sent.length < 2) await Promise.resolve();
  await authService.logout(leavePush);
  renew();
  await Promise.all([reading, allGoodbyesSaid()]);
  expect(sent).toEqual([
    '/auth/me Bearer a1',
    '/auth/refresh r1',
    '/push/devices Bearer a2',
    '/auth/logout Bearer a2 s1',
  ]);
});

test('a server that cannot be reached holds nothing up', async () => {
  answer = () => Promise.reject(new AxiosError('Network Error', 'ERR_NETWORK'));
  await authService.logout(leavePush);
  await allGoodbyesSaid();
  expect(sent).toHaveLength(2);
  await authService.logout(leavePush);
  await allGoodbyesSaid();
  expect(sent).toHaveLength(2);
});
