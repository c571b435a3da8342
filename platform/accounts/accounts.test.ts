import { createPlatform, type Platform } from '../platform';
import { SAMPLE_PASSWORD, sampleAccounts } from './sample-accounts';

const START = Date.parse('2026-03-02T09:00:00Z');
const MINUTE = 60_000;

let time: number;
let platform: Platform;

beforeEach(() => {
  time = START;
  platform = createPlatform({ now: () => new Date(time) });
});

interface Reply {
  status: number;
  message?: string;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each test knows what it asked for
  data: any;
}

async function call(
  line: string,
  { body, token, headers }: { body?: object; token?: string; headers?: Record<string, string> } = {},
): Promise<Reply> {
  const [method, path] = line.split(' ');
  const reply = await platform.fetch(
    new Request(`http://platform.test/api/v1${path}`, {
      method,
      headers: { ...(token && { authorization: `Bearer ${token}` }), ...headers },
      body: body && JSON.stringify(body),
    }),
  );
  return { status: reply.status, ...(await reply.json()) };
}

const signIn = (email: string, password = SAMPLE_PASSWORD) =>
  call('POST /auth/login', { body: { email, password } });
const me = (token: string) => call('GET /auth/me', { token });
const lastMessage = () => platform.outbox.at(-1);

test.each([
  ['an e-mail address in capitals', 'ANANYA.IYER@mail.example', 'guest'],
  ['a mobile number', '9829077310', 'guest'],
  ['a mobile number with its country code', '919829077310', 'guest'],
  ['a staff login ID', 'rathore.kavita', 'staff'],
])('signs in by %s', async (_, identifier, role) => {
  const { data } = await signIn(identifier);
  expect(data).toMatchObject({ requiresOtp: false, user: { role }, sessionId: expect.any(String) });
  expect((await me(data.accessToken)).data.role).toBe(role);
  expect((await signIn(identifier, 'Talvor@2027')).status).toBe(401);
});

test('an account without an address or number is not found by an empty identifier', async () => {
  await call('POST /auth/guest/register', {
    body: { firstName: 'Ravi', lastName: 'Nair', phoneNumber: '9000000001', password: SAMPLE_PASSWORD },
  });
  expect((await signIn('')).status).toBe(401);
});

describe('a two-step sign-in', () => {
  const { id, email } = sampleAccounts.twoStepGuest;
  const verify = (code = lastMessage()?.code) =>
    call('POST /auth/login/verify-otp', { body: { userId: id, code } });
  const resend = () => call('POST /auth/resend-otp', { body: { userId: id, purpose: 'login_2fa' } });
  const wrong = () => (lastMessage()?.code === '000000' ? '111111' : '000000');

  test('needs the code, which works once', async () => {
    expect((await signIn(email)).data).toEqual({ requiresOtp: true, user: { id } });
    expect((await verify(wrong())).status).toBe(401);
    expect((await verify()).data.user.id).toBe(id);
    expect((await verify()).status).toBe(401);
  });

  test('refuses a late code, a replaced one, and any after five wrong tries', async () => {
    await signIn(email);
    time += 11 * MINUTE;
    const late = lastMessage()?.code;
    expect((await verify(late)).status).toBe(401);
    expect((await resend()).status).toBe(200);
    expect((await verify(late)).status).toBe(401);
    for (let tries = 0; tries < 4; tries++) await verify(wrong());
    expect((await verify()).status).toBe(401);
  });

  test('sends codes only to who gave the password, and only so many', async () => {
    expect((await resend()).status).toBe(400);
    await signIn(email);
    for (let sent = 1; sent < 5; sent++) expect((await resend()).status).toBe(200);
    expect((await resend()).status).toBe(429);
  });

  test('is not bypassed by the guest sign-in', async () => {
    const { phoneNumber } = sampleAccounts.twoStepGuest;
    const reply = await call('POST /auth/guest/login', { body: { phoneNumber, password: SAMPLE_PASSWORD } });
    expect(reply.status).toBe(403);
  });
});

test.each([
  ['code', '/auth/verify-email-otp'],
  ['token', '/auth/verify-email'],
] as const)('a new partner signs in after verifying by %s', async (kind, path) => {
  const body = {
    firstName: 'Imran',
    lastName: 'Qureshi',
    email: 'imran@quietstays.example',
    password: 'Quiet@2026',
    role: 'hotelier',
  };
  expect((await call('POST /auth/register', { body: { ...body, role: 'super_admin' } })).status).toBe(400);
  expect((await call('POST /auth/register', { body })).status).toBe(201);
  expect((await call('POST /auth/register', { body })).status).toBe(409);
  expect((await signIn(body.email, body.password)).status).toBe(403);
  const verify = () => call(`POST ${path}`, { body: { [kind]: lastMessage()?.[kind] } });
  expect((await verify()).status).toBe(200);
  expect((await verify()).status).toBe(400);
  expect((await signIn(body.email, body.password)).data.user).toMatchObject({
    role: 'hotelier',
    isEmailVerified: true,
  });
});

test('a reset token sets a new password once and signs every device out', async () => {
  const { email } = sampleAccounts.guest;
  const { accessToken } = (await signIn(email)).data;
  const unknown = await call('POST /auth/forgot-password', { body: { email: 'nobody@mail.example' } });
  expect(platform.outbox).toHaveLength(0);
  expect(await call('POST /auth/forgot-password', { body: { email } })).toEqual(unknown);
  const reset = (newPassword: string) =>
    call('POST /auth/reset-password', { body: { token: lastMessage()?.token, newPassword } });
  expect((await reset('tooweak1')).status).toBe(400);
  expect((await reset('Monsoon@26')).status).toBe(200);
  expect((await reset('Monsoon@27')).status).toBe(400);
  expect((await me(accessToken)).status).toBe(401);
  expect((await signIn(email, 'Monsoon@26')).status).toBe(200);
});

test('access tokens last 15 minutes, and each refresh token buys one new pair', async () => {
  const { user, accessToken, refreshToken } = (await signIn(sampleAccounts.agent.email)).data;
  time += 15 * MINUTE;
  expect((await me(accessToken)).status).toBe(401);
  const refresh = (userId: string) =>
    call('POST /auth/refresh', { headers: { 'x-user-id': userId, 'x-refresh-token': refreshToken } });
  expect((await refresh(sampleAccounts.guest.id)).status).toBe(401);
  const renewed = await refresh(user.id);
  expect((await me(renewed.data.accessToken)).status).toBe(200);
  expect((await refresh(user.id)).status).toBe(401);
});

test('signing a device out ends its tokens and its push notifications, and leaves other people alone', async () => {
  const { email, id } = sampleAccounts.guest;
  const phone = (await signIn(email)).data;
  const laptop = (await signIn(email)).data;
  const stranger = (await signIn(sampleAccounts.agent.email)).data;
  await call('POST /push/devices', {
    token: phone.accessToken,
    body: { token: 'phone', platform: 'android' },
  });
  expect(platform.world.sessions.pushTokens(id)).toEqual(['phone']);

  const revokePhone = (token: string) => call(`DELETE /auth/sessions/${phone.sessionId}`, { token });
  expect((await revokePhone(stranger.accessToken)).status).toBe(404);
  expect((await revokePhone(laptop.accessToken)).status).toBe(200);
  expect(platform.world.sessions.pushTokens(id)).toEqual([]);
  expect((await me(phone.accessToken)).status).toBe(401);

  const others = await call('DELETE /auth/sessions', {
    token: laptop.accessToken,
    headers: { 'x-session-id': laptop.sessionId },
  });
  expect(others.data).toEqual({ revoked: 2 });
  expect((await call('GET /auth/sessions', { token: laptop.accessToken })).data).toHaveLength(1);
  expect((await me(stranger.accessToken)).status).toBe(200);
});

test('people change their own profile alone, and never their role', async () => {
  const { accessToken, user } = (await signIn(sampleAccounts.agent.email)).data;
  const save = (id: string, body: object) => call(`PUT /users/${id}`, { token: accessToken, body });
  expect((await save(sampleAccounts.guest.id, { firstName: 'Mallory' })).status).toBe(403);
  expect((await save(user.id, { phoneNumber: '98290 77310' })).status).toBe(409);
  await save(user.id, { phoneNumber: '9820099999', role: 'super_admin', metadata: { gstin: '' } });
  expect((await me(accessToken)).data).toMatchObject({
    role: 'travel_agent',
    phoneNumber: '9820099999',
    phoneVerified: false,
    metadata: { gstin: '', defaultGstPercent: '18' },
  });
});

test('a wrong password on a signed-in path is no 401; the right one deletes the account', async () => {
  const { email } = sampleAccounts.newAgent;
  const { accessToken: token } = (await signIn(email)).data;
  const remove = (password: string) => call('POST /auth/account/delete', { token, body: { password } });
  expect((await remove('wrong')).status).toBe(400);
  expect((await remove(SAMPLE_PASSWORD)).status).toBe(200);
  expect((await me(token)).status).toBe(401);
  expect((await signIn(email)).status).toBe(401);
});

test('the inbox pages, counts and marks, and never holds a code', async () => {
  const { accessToken: token } = (await signIn(sampleAccounts.guest.email)).data;
  const first = (await call('GET /notifications?page=1&limit=20', { token })).data;
  const second = (await call('GET /notifications?page=2&limit=20', { token })).data;
  expect(first.data).toHaveLength(20);
  expect(second.data).toHaveLength(first.total - 20);
  const count = async () => (await call('GET /notifications/unread-count', { token })).data.count;
  const unread = await count();
  expect((await call('GET /notifications?unreadOnly=true', { token })).data.total).toBe(unread);
  await call(`PATCH /notifications/${first.data[0].id}/read`, { token });
  expect(await count()).toBe(unread - 1);
  expect((await call('PATCH /notifications/read-all', { token })).data).toEqual({ updated: unread - 1 });

  await call('POST /auth/forgot-password', { body: { email: sampleAccounts.guest.email } });
  const newest = (await call('GET /notifications', { token })).data.data[0];
  expect(newest).toMatchObject({ referenceType: 'password_reset', metadata: { read: false } });
  expect(JSON.stringify(newest)).not.toContain(lastMessage()?.token);
});
