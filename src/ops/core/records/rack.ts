import type { Gaps } from '@/core/api/replies';
import type { HousekeepingStatus, ServiceStatus } from './room';
import type { StayStatus } from './stay';

/** The rooms by night. */
export interface Rack {
  /** "YYYY-MM-DD" each, in order. */
  dates: string[];
  units: RackUnit[];
}

export const rackGaps: Gaps<Rack> = { dates: [], units: [{ nights: [{}] }] };

export interface RackUnit {
  id: string;
  number: string;
  categoryName: string;
  /** A room without a type can't be sold. */
  roomId?: string | null;
  serviceStatus: ServiceStatus;
  housekeepingStatus: HousekeepingStatus;
  /** Only the nights on which something lies on the room. */
  nights: RackNight[];
}

export interface RackNight {
  date: string;
  /** The block that puts the room out of order. */
  blockId?: string | null;
  stay?: RackStay | null;
}

export interface RackStay {
  id: string;
  status: StayStatus;
  guestName?: string | null;
  arrivalDate: string;
  departureDate: string;
}
