import { memberOf } from '@/core/domain/look-up';
import { memoryStore } from '@/core/testing/memory-secure-store';
import {
  authStorage,
  bookingAccessStorage,
  bookingTokenKey,
  guestStayStorage,
  opsPropertyStorage,
  propertyStorageKey,
  qrCartStorage,
  roomOrderStorage,
  unfinishedStorage,
} from './storage';

beforeEach(() => {
  memoryStore.items.clear();
  memoryStore.failing = false;
});

const session = { accessToken: 'a1', refreshToken: 'r1', sessionId: 's1', userId: 'u1' };

it('stores a session and deletes all of it', async () => {
  await authStorage.saveAuthData(session);
  await authStorage.saveAuthData({ accessToken: 'a2', refreshToken: 'r2', userId: 'u1' });
  expect(Object.fromEntries(memoryStore.items)).toEqual({
    talvor_access_token: 'a2',
    talvor_refresh_token: 'r2',
    talvor_session_id: 's1',
    talvor_user_id: 'u1',
  });

  memoryStore.items.set('talvor_user_data', 'left by an older version');
  await authStorage.clearAuthData();
  expect(memoryStore.items.size).toBe(0);
});

it('changes tokens only while the named refresh token is the stored one', async () => {
  await authStorage.saveAuthData(session);
  expect(await authStorage.updateTokens({ accessToken: 'x', refreshToken: 'x' }, 'r0')).toBe(false);
  expect(await authStorage.clearAuthData('r0')).toBe(false);
  expect(await authStorage.getRefreshToken()).toBe('r1');

  // A sign-out that started first is over before the new tokens are checked.
  const signOut = authStorage.clearAuthData();
  expect(await authStorage.updateTokens({ accessToken: 'a2', refreshToken: 'r2' }, 'r1')).toBe(false);
  await signOut;
  expect(memoryStore.items.size).toBe(0);
});

it('passes on failures of the session store, and works again after them', async () => {
  memoryStore.failing = true;
  await expect(authStorage.getAccessToken()).rejects.toThrow();
  await expect(authStorage.saveAuthData(session)).rejects.toThrow();
  await expect(authStorage.clearAuthData()).rejects.toThrow();
  memoryStore.failing = false;
  await authStorage.saveAuthData(session);
  expect(await authStorage.getAccessToken()).toBe('a1');
});

it('builds keys that the phone accepts', () => {
  expect(bookingTokenKey('TB.1/2 3_é-4')).toBe('talvor_booking_TB.123_-4');
  expect(propertyStorageKey('u.1/2 3_é-4')).toBe('talvor_ops_property_u123_-4');
});

it('never fails for what can be done without', async () => {
  await bookingAccessStorage.save('TB1', 'token');
  await bookingAccessStorage.save('TB1', '');
  expect(await bookingAccessStorage.get('TB1')).toBe('token');
  await opsPropertyStorage.save('u1', 'p1');
  expect(await opsPropertyStorage.get('u1')).toBe('p1');
  expect(await guestStayStorage.save('stay')).toBe(true);

  memoryStore.failing = true;
  expect(await bookingAccessStorage.get('TB1')).toBeNull();
  await bookingAccessStorage.save('TB1', 'other');
  expect(await opsPropertyStorage.get('u1')).toBeNull();
  await opsPropertyStorage.clear('u1');
  expect(await guestStayStorage.get()).toBeNull();
  expect(await guestStayStorage.save('other')).toBe(false);
  await guestStayStorage.clear();
  expect(await qrCartStorage.get('order')).toBeNull();
  expect(await qrCartStorage.save('order', {})).toBe(false);
  await qrCartStorage.clear('order');
});

it('keeps one cart for an order link, up to the size that the phone takes', async () => {
  const order = '0123456789abcdef01234567';
  const longest = 'x'.repeat(1798);
  expect(await qrCartStorage.save(`${order}aaaa`, longest)).toBe(true);
  expect(await qrCartStorage.save(`${order}aaaa`, `${longest}x`)).toBe(false);
  expect(await qrCartStorage.get(`${order}bbbb`)).toBe(longest);

  memoryStore.items.set(`talvor_qr_cart_${order}`, '{broken');
  expect(await qrCartStorage.get(order)).toBeNull();
});

it('forgets the bookings of a user who signs out, or whom somebody else replaces', async () => {
  const kept = () =>
    Promise.all(['TB1', 'TB2', 'TB3'].map((reference) => bookingAccessStorage.get(reference)));
  await bookingAccessStorage.save('TB1', 'nobody');
  await authStorage.saveAuthData(session);
  await bookingAccessStorage.save('TB2', 'u1');
  await bookingAccessStorage.save('TB3', 'u1');

  // The session has only expired.
  await authStorage.clearAuthData();
  await authStorage.saveAuthData(session);
  expect(await kept()).toEqual(['nobody', 'u1', 'u1']);
  await authStorage.clearAuthData();
  await authStorage.saveAuthData({ ...session, userId: 'u2' });
  expect(await kept()).toEqual(['nobody', null, null]);

  await bookingAccessStorage.save('TB3', 'u2');
  await authStorage.takeAuthData();
  expect(await kept()).toEqual(['nobody', null, null]);
});

describe('the order under way in a stay', () => {
  const long = { notes: 'é'.repeat(900) };
  const keys = () => [...memoryStore.items.keys()];

  it('takes as many values as it needs, and leaves none behind', async () => {
    await roomOrderStorage.save('stay', long);
    expect(keys().length).toBeGreaterThan(3);
    expect(await roomOrderStorage.get('stay')).toEqual(long);
    expect(await roomOrderStorage.get('other')).toBeNull();
    await roomOrderStorage.save('stay', { notes: '' });
    expect(keys()).toHaveLength(2);
    await roomOrderStorage.clear();
    expect(keys()).toEqual([]);
  });

  it('is the newest one, however fast the changes come', async () => {
    await Promise.all([
      roomOrderStorage.save('stay', 1),
      roomOrderStorage.clear(),
      roomOrderStorage.save('stay', 2),
    ]);
    expect(await roomOrderStorage.get('stay')).toBe(2);
    await Promise.all([roomOrderStorage.save('stay', 3), roomOrderStorage.clear()]);
    expect(keys()).toEqual([]);
  });

  it('is still the one before when the app ends while the next is written', async () => {
    await roomOrderStorage.save('stay', long);
    const before = [...memoryStore.items];
    await roomOrderStorage.save('stay', { notes: 'è'.repeat(900) });
    // All of the next is there but the value that names it.
    for (const [key, text] of before) memoryStore.items.set(key, text);
    expect(await roomOrderStorage.get('stay')).toEqual(long);
  });
});

describe('what is unfinished', () => {
  const HOUR = 3_600_000;
  const inAnHour = () => Date.now() + HOUR;
  const keys = async () => (await unfinishedStorage.all()).map(([, , value]) => memberOf(value, 'key'));
  const put = (userId: string, key: string) =>
    unfinishedStorage.put(userId, ['target of', key], { key }, inAnHour());

  it('belongs to a user until they sign out or another signs in; payments stay', async () => {
    await authStorage.saveAuthData(session);
    await put('', 'payment');
    await put('u1', 'booking');
    // The session has only expired.
    await authStorage.clearAuthData();
    await authStorage.saveAuthData(session);
    expect(await keys()).toEqual(['booking', 'payment']);

    await authStorage.clearAuthData();
    await authStorage.saveAuthData({ ...session, userId: 'u2' });
    expect(await keys()).toEqual(['payment']);
    await put('u2', 'other booking');
    await authStorage.takeAuthData();
    // A late reply to what was under way.
    await put('u2', 'other booking');
    expect(await keys()).toEqual(['payment']);
  });

  it('fits into one value: the oldest payments go, and no key of a user', async () => {
    await authStorage.saveAuthData(session);
    for (let order = 1; order <= 30; order++) await put('', `payment ${order}`);
    await put('u1', 'booking');
    for (let order = 31; order <= 60; order++) await put('', `payment ${order}`);

    expect(memoryStore.items.get('talvor_unfinished')?.length).toBeLessThanOrEqual(1800);
    const kept = await keys();
    expect(kept.slice(0, 10)).toEqual(Array.from({ length: 10 }, (_, index) => `payment ${60 - index}`));
    expect(kept).toContain('booking');
  });

  it.each([
    ['damaged', '{broken'],
    ['no list', '{"a":1}'],
    ['nothing', 'null'],
    ['of another version', '[0,["",["t"],{"key":"k"},9e15]]'],
    ['of another shape', '[1,7,null,["",["t"],"k",9e15],["",["t"],{"key":"k"}],["",null,{"key":"k"},9e15]]'],
    ['too old', '[1,["",["t"],{"key":"k"},1]]'],
  ])('is dropped where it is %s', async (_, text) => {
    memoryStore.items.set('talvor_unfinished', text);
    expect(await keys()).toEqual([]);
    await put('', 'payment');
    expect(await keys()).toEqual(['payment']);
  });
});
