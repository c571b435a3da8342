import type { Gaps } from '@/core/api/replies';

export type HousekeepingStatus = 'clean' | 'dirty' | 'inspected';

/** "out_of_order" comes and goes with a block; users switch between the other two. */
export type ServiceStatus = 'in_service' | 'out_of_service' | 'out_of_order';

/** A room type with its counts. */
export interface RoomCategorySummary {
  id: string;
  name: string;
  /** How many rooms of the type have a number. */
  roomUnits?: number | null;
  /** How many rooms of the type are on sale. */
  inventoryRooms?: number | null;
}

/** A physical room with its number. */
export interface RoomUnit {
  id: string;
  number: string;
  /** Its room type. */
  roomId: string;
  floor?: string | null;
  wing?: string | null;
  notes?: string | null;
  isActive: boolean;
  housekeepingStatus: HousekeepingStatus;
  serviceStatus: ServiceStatus;
}

export interface NewRoomUnits {
  roomId: string;
  /** Numbers and ranges as typed, such as "101-110, 12A": the server expands them. */
  number: string;
  floor?: string;
  wing?: string;
}

export type RoomUnitChange = Pick<RoomUnit, 'roomId' | 'number' | 'isActive'> &
  Record<'floor' | 'wing' | 'notes', string>;

/** Nights on which a room is out of order. */
export interface RoomBlock {
  id: string;
  roomUnitId: string;
  /** "YYYY-MM-DD", as is `endDate`, the first night after the block. */
  startDate: string;
  endDate: string;
  reason: string;
}

export const roomBlockGaps: Gaps<RoomBlock> = { reason: '' };

export interface NewRoomBlock extends Omit<RoomBlock, 'id' | 'roomUnitId'> {
  createMaintenanceTask: boolean;
}
