import { isUuid } from '@/core/domain/uuid';
import { isSame } from '@/core/form/merge-edits';
import type { GroupCheckInRoom, RoomCheckInResult } from '../../core/records/check-in';
import type { Stay } from '../../core/records/stay';
import { buildRoomGuest, type RoomGuestForm } from '../desk/check-in-rules';
import { roomPlace } from '../desk/stay-rules';

const MOST_ROOMS = 50;

export interface GroupLink {
  bookingId: string;
  stayIds: string[];
}

/** Null for an address that names no group of rooms. */
export function parseGroupLink(bookingId = '', joinedIds = ''): GroupLink | null {
  const stayIds = joinedIds.split(',').filter(Boolean);
  const isGroup =
    stayIds.length > 1 && stayIds.length <= MOST_ROOMS && new Set(stayIds).size === stayIds.length;
  return isGroup && [bookingId, ...stayIds].every(isUuid) ? { bookingId, stayIds } : null;
}

/** What was entered for the rooms, by stay. */
export interface GroupEntries {
  /** Taken out by hand. All others that can arrive do. */
  staysOut: ReadonlySet<string>;
  /** The dirty rooms to be used all the same, by room: the guest may be given another one. */
  overrides: ReadonlySet<string>;
  guests: Readonly<Partial<Record<string, RoomGuestForm>>>;
  /** Rooms assigned here; of use only until the stay has been read again. */
  assigned: Readonly<Partial<Record<string, string>>>;
}

/** Builds on what is entered by then: two quick taps can come before the first is drawn. */
export type GroupChange = (now: GroupEntries) => Partial<GroupEntries>;

export const NOTHING_ENTERED: GroupEntries = {
  staysOut: new Set(),
  overrides: new Set(),
  guests: {},
  assigned: {},
};

export function toggled(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  const next = new Set(ids);
  if (!next.delete(id)) next.add(id);
  return next;
}

export const isArriving = ({ id, status }: Stay, { staysOut }: GroupEntries): boolean =>
  status === 'reserved' && !staysOut.has(id);

/** Guests named for rooms that aren't checked in yet: leaving would lose them. */
export const holdsGuests = (stays: readonly Stay[], { guests }: GroupEntries): boolean =>
  stays.some(({ id, status }) => {
    const guest = buildRoomGuest(guests[id]);
    return status === 'reserved' && (!guest.ok || !!guest.value);
  });

type GroupCheckIn =
  | { ok: true; rooms: GroupCheckInRoom[] }
  /** Title and text of what is missing. */
  | { ok: false; title: string; message: string };

/** The body for the stays that arrive now. */
export function buildGroupCheckIn(arriving: readonly Stay[], entries: GroupEntries): GroupCheckIn {
  // The stay's own room first: it may have been changed on the stay's screen since.
  const roomOf = ({ id, roomUnitId }: Stay) => roomUnitId || entries.assigned[id];

  const roomless = arriving.filter((stay) => !roomOf(stay)).map(({ roomIndex }) => roomIndex);
  if (roomless.length > 0) {
    return {
      ok: false,
      title: 'Room assignment required',
      message: `Assign a physical room to room(s) ${roomless.join(', ')} before check-in.`,
    };
  }

  const rooms: GroupCheckInRoom[] = [];
  for (const stay of arriving) {
    const guest = buildRoomGuest(entries.guests[stay.id]);
    if (!guest.ok) {
      return { ok: false, title: `${roomPlace(stay.roomIndex)}: guest details`, message: guest.error };
    }
    const roomUnitId = roomOf(stay) ?? '';
    rooms.push({
      stayId: stay.id,
      roomUnitId,
      ...(entries.overrides.has(roomUnitId) && { overrideDirtyRoom: true }),
      ...(guest.value && { guest: guest.value }),
    });
  }
  return { ok: true, rooms };
}

/** Why nothing is sent yet for a group in which a colleague has given guests other rooms than those `sent`. */
export function otherRooms(latest: readonly Stay[], sent: readonly GroupCheckInRoom[]): string | null {
  const moved = latest.filter(({ id, roomUnitId }) =>
    sent.some((room) => room.stayId === id && roomUnitId && roomUnitId !== room.roomUnitId),
  );
  if (moved.length === 0) return null;
  const now = moved.map(({ roomIndex, room }) => `${roomPlace(roomIndex)} has ${room?.number} now.`);
  return `Nothing was sent: rooms have been changed meanwhile. ${now.join(' ')}`;
}

/** What became of the rooms while the reply is missing: each that is found checked in by then counts in `resultsNow`. */
export const unansweredResults = (sent: readonly Stay[]): RoomCheckInResult[] =>
  sent.map(({ id, roomIndex }) => ({
    stayId: id,
    roomIndex,
    status: 'failed',
    error: 'Not checked in yet. Check it in again.',
  }));

/**
 * A room that failed may have been checked in since, there or by a colleague. Once it has been cleaned or the guest has
 * another one, it is no failure any more.
 */
export function resultsNow(
  results: readonly RoomCheckInResult[],
  sent: readonly Stay[],
  stays: readonly Stay[],
): RoomCheckInResult[] {
  return results.flatMap((one): RoomCheckInResult | [] => {
    if (one.status !== 'failed') return one;
    const stay = stays.find(({ id }) => id === one.stayId);
    if (stay?.status === 'checked_in') return { ...one, status: 'checked_in' };
    return isSame(sent.find(({ id }) => id === one.stayId)?.room, stay?.room) ? one : [];
  });
}
