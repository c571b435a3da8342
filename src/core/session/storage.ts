import { restartWhenChangedElsewhere } from '@/core/device/browser-page';
import { deleteSecureItem, getSecureItem, setSecureItem } from '@/core/device/secure-store';
import { workInTurn } from '@/core/write/in-turn';

export interface AuthData {
  accessToken: string;
  refreshToken: string;
  sessionId?: string | null;
  userId: string;
}

const ACCESS_TOKEN = 'talvor_access_token';
const REFRESH_TOKEN = 'talvor_refresh_token';
const SESSION_ID = 'talvor_session_id';
const USER_ID = 'talvor_user_id';
const USER_DATA = 'talvor_user_data';
/** Whose booking tokens are kept, and for which references: the phone's storage can't be searched. */
const USER_BOOKINGS = 'talvor_user_bookings';
const GUEST_STAY_TOKEN = 'talvor_guest_stay_token';

// The phone's secure storage takes about 2 KB for one value.
const LONGEST_VALUE = 1800;

export function bookingTokenKey(reference: string): string {
  return `talvor_booking_${String(reference).replace(/[^A-Za-z0-9._-]/g, '')}`;
}

export function propertyStorageKey(userId: string): string {
  return `talvor_ops_property_${String(userId).replace(/[^A-Za-z0-9_-]/g, '')}`;
}

export function qrCartKey(token: string): string {
  return `talvor_qr_cart_${token.slice(0, 24)}`;
}

let sessionsEnded = 0;

/** Changes of the stored session never overlap, so a check before a write still holds when it is written. */
const inTurn = workInTurn();

/** Waits for all of them, also when one fails: none may still be writing when the next change starts. */
async function allDone(writes: Promise<void>[]): Promise<void> {
  // Not `Promise.allSettled`, which not every version of the phone's engine has.
  const failures: unknown[] = [];
  await Promise.all(writes.map((write) => write.catch((failure: unknown) => failures.push(failure))));
  if (failures.length > 0) throw failures[0];
}

async function isReplaced(refreshToken: string | null | undefined): Promise<boolean> {
  return refreshToken !== undefined && (await getSecureItem(REFRESH_TOKEN)) !== refreshToken;
}

async function deleteAuthData(): Promise<void> {
  try {
    await allDone([ACCESS_TOKEN, REFRESH_TOKEN, SESSION_ID, USER_ID, USER_DATA].map(deleteSecureItem));
  } finally {
    sessionsEnded += 1;
  }
}

export const authStorage = {
  getAccessToken: () => getSecureItem(ACCESS_TOKEN),
  getRefreshToken: () => getSecureItem(REFRESH_TOKEN),
  getSessionId: () => getSecureItem(SESSION_ID),
  getUserId: () => getSecureItem(USER_ID),

  /**
   * A number that stays the same for as long as one stored session lasts. What was asked for under another
   * number belongs to an earlier session.
   */
  currentSession: () => sessionsEnded,

  saveAuthData({ accessToken, refreshToken, sessionId, userId }: AuthData): Promise<void> {
    return inTurn(async () => {
      await forgetBookingsOf((owner) => owner !== userId);
      try {
        await allDone([
          setSecureItem(ACCESS_TOKEN, accessToken),
          setSecureItem(REFRESH_TOKEN, refreshToken),
          setSecureItem(USER_ID, userId),
          ...(sessionId ? [setSecureItem(SESSION_ID, sessionId)] : []),
        ]);
      } finally {
        sessionsEnded += 1;
      }
    });
  },

  /** With `replacing`, only while that refresh token is still the stored one. Tells whether they were stored. */
  updateTokens(tokens: Pick<AuthData, 'accessToken' | 'refreshToken'>, replacing?: string): Promise<boolean> {
    return inTurn(async () => {
      if (await isReplaced(replacing)) return false;
      await allDone([
        setSecureItem(ACCESS_TOKEN, tokens.accessToken),
        setSecureItem(REFRESH_TOKEN, tokens.refreshToken),
      ]);
      return true;
    });
  },

  /** In a browser, another tab can sign somebody else in. */
  restartWhenReplacedElsewhere: () => restartWhenChangedElsewhere(USER_ID),

  /** For signing out: deletes the stored session and gives what it was, also when deleting fails; null when there was none. */
  takeAuthData(): Promise<AuthData | null> {
    return inTurn(async () => {
      const [accessToken, refreshToken, sessionId, userId] = await Promise.all(
        [ACCESS_TOKEN, REFRESH_TOKEN, SESSION_ID, USER_ID].map(readQuietly),
      );
      await deleteAuthData().catch(() => undefined);
      await forgetBookingsOf(() => true);
      return accessToken && refreshToken && userId ? { accessToken, refreshToken, sessionId, userId } : null;
    });
  },

  /** With `refreshToken`, only while that one is still stored. Tells whether the session was deleted. */
  clearAuthData(refreshToken?: string | null): Promise<boolean> {
    return inTurn(async () => {
      if (await isReplaced(refreshToken)) return false;
      await deleteAuthData();
      return true;
    });
  },
};

async function readQuietly(key: string): Promise<string | null> {
  try {
    return await getSecureItem(key);
  } catch {
    return null;
  }
}

async function succeeds(change: Promise<void>): Promise<boolean> {
  try {
    await change;
    return true;
  } catch {
    return false;
  }
}

interface UserBookings {
  userId: string;
  references: string[];
}

async function readUserBookings(): Promise<UserBookings | null> {
  const [userId, ...references] = (await readQuietly(USER_BOOKINGS))?.split(' ') ?? [];
  return userId ? { userId, references } : null;
}

/** Signed in, users get to their bookings by their account. Whoever has the phone next must not. */
async function forgetBookingsOf(isGone: (userId: string) => boolean): Promise<void> {
  const bookings = await readUserBookings();
  if (!bookings || !isGone(bookings.userId)) return;
  const keys = [...bookings.references.map(bookingTokenKey), USER_BOOKINGS];
  await succeeds(allDone(keys.map(deleteSecureItem)));
}

export const bookingAccessStorage = {
  /** Opens the booking without an account; those of a signed-in user until they sign out. */
  save(reference: string, token: string): Promise<void> {
    return inTurn(async () => {
      if (!reference || !token) return;
      const userId = await readQuietly(USER_ID);
      if (userId) {
        const { references = [] } = (await readUserBookings()) ?? {};
        const list = [userId, ...references.filter((one) => one !== reference), reference].join(' ');
        // Without a place in the list it would stay for good.
        if (list.length > LONGEST_VALUE || !(await succeeds(setSecureItem(USER_BOOKINGS, list)))) return;
      }
      await succeeds(setSecureItem(bookingTokenKey(reference), token));
    });
  },
  async get(reference: string): Promise<string | null> {
    return reference ? readQuietly(bookingTokenKey(reference)) : null;
  },
};

export const opsPropertyStorage = {
  async get(userId: string): Promise<string | null> {
    return userId ? readQuietly(propertyStorageKey(userId)) : null;
  },
  async save(userId: string, propertyId: string): Promise<void> {
    if (userId && propertyId) await succeeds(setSecureItem(propertyStorageKey(userId), propertyId));
  },
  async clear(userId: string): Promise<void> {
    if (userId) await succeeds(deleteSecureItem(propertyStorageKey(userId)));
  },
};

/** The stay that was opened or left last is the one that counts, however slow the storage is. */
export const guestStayStorage = {
  get: () => inTurn(() => readQuietly(GUEST_STAY_TOKEN)),
  save: (token: string) => inTurn(() => succeeds(setSecureItem(GUEST_STAY_TOKEN, token))),
  async clear(): Promise<void> {
    await inTurn(() => succeeds(deleteSecureItem(GUEST_STAY_TOKEN)));
  },
};

/** The cart is the ordering screen's own; it checks what it reads back. The last one saved or cleared is the one kept. */
export const qrCartStorage = {
  async get(orderToken: string): Promise<unknown> {
    const text = await inTurn(() => readQuietly(qrCartKey(orderToken)));
    if (text === null) return null;
    try {
      return JSON.parse(text);
    } catch {
      return null;
    }
  },
  async save(orderToken: string, cart: unknown): Promise<boolean> {
    const text = JSON.stringify(cart);
    return text.length <= LONGEST_VALUE && inTurn(() => succeeds(setSecureItem(qrCartKey(orderToken), text)));
  },
  async clear(orderToken: string): Promise<void> {
    await inTurn(() => succeeds(deleteSecureItem(qrCartKey(orderToken))));
  },
};
