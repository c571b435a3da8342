import type { RoomBlock, RoomUnit } from '../../src/ops/core/records/room';
import { addDays, hotelDate } from '../dates';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';

/** A physical room with its number. Whether it is out of order follows from its blocks. */
export interface RoomUnitRecord extends Omit<RoomUnit, 'serviceStatus'> {
  hotelId: string;
  outOfService: boolean;
}

interface BlockRecord extends RoomBlock {
  releasedAt: string | null;
}

export const roomUnitRecords = records((world) => ({ units: sampleUnits(), blocks: sampleBlocks(world) }));

export function roomUnitsOf(world: World, hotelId: string): RoomUnitRecord[] {
  return roomUnitRecords(world).units.filter((unit) => unit.hotelId === hotelId);
}

/** The blocks of a room that have not been released. */
export function blocksOf(world: World, roomUnitId: string): BlockRecord[] {
  return roomUnitRecords(world).blocks.filter(
    (block) => block.roomUnitId === roomUnitId && !block.releasedAt,
  );
}

/** The block that keeps a room out of order on a night. */
export function blockOn(world: World, roomUnitId: string, date: string): BlockRecord | undefined {
  return blocksOn(world, date).find((block) => block.roomUnitId === roomUnitId);
}

function blocksOn(world: World, date: string): BlockRecord[] {
  return roomUnitRecords(world).blocks.filter(
    ({ startDate, endDate, releasedAt }) => !releasedAt && startDate <= date && endDate > date,
  );
}

/** How many rooms of a category are out of order on a night. */
export function blockedRooms(world: World, roomId: string, date: string): number {
  const { units } = roomUnitRecords(world);
  return blocksOn(world, date).filter(({ roomUnitId }) =>
    units.some((unit) => unit.id === roomUnitId && unit.roomId === roomId && unit.isActive),
  ).length;
}

/** Rathore Haveli numbers its rooms, all but the last family suite. The other hotels have not begun to. */
function sampleUnits(): RoomUnitRecord[] {
  const FLOORS = [
    { floor: 'Ground', wing: 'Courtyard', first: 101, rooms: 16 },
    { floor: 'First', wing: 'Royal', first: 201, rooms: 6 },
    { floor: 'Second', wing: 'Royal', first: 301, rooms: 3 },
  ];
  const dirty = [102, 104, 110, 114, 203];
  const inspected = [109, 112, 116, 204, 303];
  const units = FLOORS.flatMap(({ floor, wing, first, rooms }, category) =>
    Array.from({ length: rooms }, (_, index) => first + index).map((number): RoomUnitRecord => ({
      id: sampleId('room unit', number),
      hotelId: sampleId('hotel', 2),
      roomId: sampleId('room', 20 + category),
      number: String(number),
      floor,
      wing,
      notes: null,
      isActive: true,
      housekeepingStatus: dirty.includes(number)
        ? 'dirty'
        : inspected.includes(number)
          ? 'inspected'
          : 'clean',
      outOfService: number === 106,
    })),
  );
  const linenStore: RoomUnitRecord = {
    id: sampleId('room unit', 100),
    hotelId: sampleId('hotel', 2),
    roomId: sampleId('room', 20),
    number: '100',
    floor: 'Ground',
    wing: 'Courtyard',
    notes: 'Used as the linen store',
    isActive: false,
    housekeepingStatus: 'clean',
    outOfService: false,
  };
  return [...units, linenStore];
}

function sampleBlocks({ startedAt }: World): BlockRecord[] {
  const today = hotelDate(startedAt);
  const block = (number: number, from: number, to: number, reason: string): BlockRecord => ({
    id: sampleId('block', number),
    roomUnitId: sampleId('room unit', number),
    startDate: addDays(today, from),
    endDate: addDays(today, to),
    reason,
    releasedAt: null,
  });
  return [block(108, -2, 2, 'Leaking shower'), block(107, 7, 9, 'New curtains')];
}
