import type { Gaps } from '@/core/api/replies';
import type { HousekeepingStatus } from './room';
import type { OpsTask } from './task';

/** "blocked" is out of order. */
export type Occupancy = 'occupied' | 'vacant' | 'blocked';

export interface HousekeepingRoom {
  id: string;
  number: string;
  categoryName: string;
  floor?: string | null;
  housekeepingStatus: HousekeepingStatus;
  occupancy: Occupancy;
  /** While a guest is in house. */
  currentStay?: { departureDate: string } | null;
  /** A guest arrives in the room today. */
  arrivalToday: boolean;
  tasks: Pick<OpsTask, 'status' | 'title'>[];
}

export interface HousekeepingBoard {
  rooms: HousekeepingRoom[];
  /** How many rooms are in each state. */
  summary: Partial<Record<HousekeepingStatus | Occupancy, number>>;
}

export const housekeepingGaps: Gaps<HousekeepingBoard> = { rooms: [{ tasks: [{}] }], summary: {} };
