import type { Gaps } from '@/core/api/replies';
import type { IdType } from './stay';

/** The guest of one room; left out, the room is checked in under the booking's guest. */
export interface RoomGuest {
  firstName: string;
  lastName: string;
  phone: string | null;
  /** Two capital letters. */
  nationality: string | null;
  /** Only together with `idNumber`. */
  idType?: IdType;
  idNumber?: string;
}

export interface CheckInPayload {
  roomUnitId?: string;
  adults: number;
  children: number;
  notes?: string;
  overrideDirtyRoom?: true;
  guest: RoomGuest & { email: string | null; visaNumber?: string };
}

/** Empty when the guest owes nothing. */
export type CheckOutPayload = Record<string, never> | { allowBalance: true; reason: string };

export interface GroupCheckInRoom {
  stayId: string;
  roomUnitId?: string;
  overrideDirtyRoom?: true;
  guest?: RoomGuest;
}

export interface GroupCheckInResult {
  summary: { checkedIn?: number | null; failed?: number | null };
  results: RoomCheckInResult[];
}

export const groupCheckInGaps: Gaps<GroupCheckInResult> = { summary: {}, results: [{}] };

export interface RoomCheckInResult {
  stayId: string;
  roomIndex?: number | null;
  status: 'checked_in' | 'failed';
  error?: string | null;
  /** Before this request. */
  alreadyCheckedIn?: boolean;
}
