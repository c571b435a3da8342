import { restartWhenChangedElsewhere } from '@/core/device/browser-page';
import { deleteDrafts } from '@/core/device/drafts';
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
const UNFINISHED = 'talvor_unfinished';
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

/** Each character takes one byte, and any of them can stand at the end of a part. */
const asciiJson = (value: unknown): string =>
  JSON.stringify(value).replace(
    /[^ -~]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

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
      await forgetUnfinishedOf((owner) => owner !== userId);
      deleteDrafts(userId);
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
      await forgetUnfinishedOf(() => true);
      deleteDrafts();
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

type Target = readonly (string | number)[];
/**
 * What has been sent for a user, or a payment that was begun, for as long as nobody knows what became of it. The first
 * member is empty where it belongs to no user.
 */
type StoredUnfinished = [userId: string, target: Target, value: object, until: number];

/** To be raised when what is stored changes its shape: an app can't read what an older one has left. */
const UNFINISHED_VERSION = 1;

function isUnfinished(entry: unknown): entry is StoredUnfinished {
  if (!Array.isArray(entry)) return false;
  const [userId, target, value, until]: unknown[] = entry;
  const isWhole = typeof userId === 'string' && Array.isArray(target) && typeof value === 'object' && !!value;
  return isWhole && Number(until) > Date.now();
}

async function readUnfinished(): Promise<StoredUnfinished[]> {
  try {
    const [version, ...list]: unknown[] = JSON.parse((await readQuietly(UNFINISHED)) ?? '[]');
    return version === UNFINISHED_VERSION ? list.filter(isUnfinished) : [];
  } catch {
    return [];
  }
}

async function writeUnfinished(list: StoredUnfinished[]): Promise<void> {
  const text = asciiJson([UNFINISHED_VERSION, ...list]);
  if (text.length > LONGEST_VALUE) return writeUnfinished(shortened(list));
  await succeeds(list.length > 0 ? setSecureItem(UNFINISHED, text) : deleteSecureItem(UNFINISHED));
}

/** By one, the oldest first: payments, then what a user would otherwise send twice. */
function shortened(list: StoredUnfinished[]): StoredUnfinished[] {
  const oldest = list.findLast(([userId]) => !userId) ?? list.at(-1);
  return list.filter((entry) => entry !== oldest);
}

async function forgetUnfinishedOf(isGone: (userId: string) => boolean): Promise<void> {
  // Written in any case: what is too old is not read, but still there.
  await writeUnfinished((await readUnfinished()).filter(([userId]) => !userId || !isGone(userId)));
}

/** The phone may end the app while the user is in a bank's or a UPI app. */
export const unfinishedStorage = {
  /** The newest first. */
  all: () => inTurn(readUnfinished),
  /** Without a value it is forgotten. */
  put: (userId: string, target: Target, value?: object, until = 0): Promise<void> =>
    inTurn(async () => {
      // Whoever has signed out meanwhile leaves nothing.
      if (value && userId && (await readQuietly(USER_ID)) !== userId) return;
      const others = (await readUnfinished()).filter(
        ([owner, other]) => owner !== userId || String(other) !== String(target),
      );
      await writeUnfinished(value ? [[userId, target, value, until], ...others] : others);
    }),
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

/** Names the stay and the values that hold its order, which can be too long for one. */
const ROOM_ORDER = 'talvor_room_order';

async function readRoomOrder(): Promise<{ stayToken?: string; parts: string[] }> {
  const [stayToken, ...parts] = (await readQuietly(ROOM_ORDER))?.split(' ') ?? [];
  return { stayToken, parts };
}

interface RoomOrder {
  stayToken: string;
  order: unknown;
}

/** Null is none; undefined is written already. */
let nextRoomOrder: RoomOrder | null | undefined;

/** Whoever types faster than the phone writes gets only the newest written. */
function writeRoomOrder(next: RoomOrder | null): Promise<void> {
  nextRoomOrder = next;
  return inTurn(async () => {
    const newest = nextRoomOrder;
    nextRoomOrder = undefined;
    if (newest === undefined) return;
    const before = await readRoomOrder();
    if (newest === null) {
      if (before.stayToken === undefined) return;
      await succeeds(allDone([ROOM_ORDER, ...before.parts].map(deleteSecureItem)));
      return;
    }
    // The app can end at any moment: what was stored holds until all of the new is there.
    const series = before.parts[0] === `${ROOM_ORDER}_a0` ? 'b' : 'a';
    const texts = asciiJson(newest.order).match(new RegExp(`.{1,${LONGEST_VALUE}}`, 'g')) ?? [];
    const parts = texts.map((text, index) => ({ key: `${ROOM_ORDER}_${series}${index}`, text }));
    const store = async () => {
      await allDone(parts.map(({ key, text }) => setSecureItem(key, text)));
      await setSecureItem(ROOM_ORDER, [newest.stayToken, ...parts.map(({ key }) => key)].join(' '));
    };
    if (await succeeds(store())) await succeeds(allDone(before.parts.map(deleteSecureItem)));
  });
}

/** The order to the room that is under way in the open stay. The dining tab checks what it reads back. */
export const roomOrderStorage = {
  get: (stayToken: string): Promise<unknown> =>
    inTurn(async () => {
      const stored = await readRoomOrder();
      if (stored.stayToken !== stayToken) return null;
      const texts = await Promise.all(stored.parts.map(readQuietly));
      try {
        return JSON.parse(texts.join(''));
      } catch {
        return null;
      }
    }),
  save: (stayToken: string, order: unknown) => writeRoomOrder({ stayToken, order }),
  clear: () => writeRoomOrder(null),
};
