import { memoryStore } from '@/core/testing/memory-secure-store';
import {
  authStorage,
  bookingAccessStorage,
  bookingTokenKey,
  guestStayStorage,
  opsPropertyStorage,
  propertyStorageKey,
  qrCartStorage,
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
