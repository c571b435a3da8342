import { listOf, recordOf } from '@/core/api/replies';
import { pathId } from '@/core/domain/uuid';
import { housekeepingGaps, type HousekeepingBoard } from '../records/housekeeping';
import { rackGaps, type Rack } from '../records/rack';
import {
  roomBlockGaps,
  type HousekeepingStatus,
  type NewRoomBlock,
  type NewRoomUnits,
  type RoomBlock,
  type RoomCategorySummary,
  type RoomUnit,
  type RoomUnitChange,
} from '../records/room';
import { checkDates, checkListed, opsApi } from './frame';

const roomPath = (unitId: string, rest = '') => `/rooms/${pathId(unitId)}${rest}`;

/** The physical rooms, and how clean they are. */
export const roomOperations = {
  async rack(propertyId: string, from: string, to: string): Promise<Rack> {
    checkDates('Invalid date range', from, to);
    const data = await opsApi.get<Rack>(propertyId, '/rooms/rack', { from, to });
    return recordOf(data, rackGaps);
  },

  async roomCategories(propertyId: string): Promise<RoomCategorySummary[]> {
    return listOf(await opsApi.get<RoomCategorySummary[]>(propertyId, '/rooms/categories'), {});
  },

  async roomUnits(propertyId: string, includeInactive = true): Promise<RoomUnit[]> {
    const params = includeInactive ? { includeInactive: 'true' } : undefined;
    return listOf(await opsApi.get<RoomUnit[]>(propertyId, '/rooms', params), {});
  },

  async createRoomUnits(propertyId: string, body: NewRoomUnits): Promise<RoomUnit[]> {
    pathId(body.roomId);
    return listOf(await opsApi.post<RoomUnit[]>(propertyId, '/rooms', body), {});
  },

  async updateRoomUnit(propertyId: string, unitId: string, body: RoomUnitChange): Promise<unknown> {
    return opsApi.patch(propertyId, roomPath(unitId), body);
  },

  async setServiceStatus(
    propertyId: string,
    unitId: string,
    status: 'in_service' | 'out_of_service',
  ): Promise<void> {
    checkListed(['in_service', 'out_of_service'], status, 'Invalid service status');
    await opsApi.put(propertyId, roomPath(unitId, '/service-status'), { status });
  },

  async activeBlocks(propertyId: string): Promise<RoomBlock[]> {
    const params = { status: 'active' };
    return listOf(await opsApi.get<RoomBlock[]>(propertyId, '/blocks', params), roomBlockGaps);
  },

  async createBlock(propertyId: string, unitId: string, block: NewRoomBlock): Promise<void> {
    checkDates('Invalid date range', block.startDate, block.endDate);
    await opsApi.post(propertyId, roomPath(unitId, '/blocks'), block);
  },

  async releaseBlock(propertyId: string, blockId: string): Promise<void> {
    await opsApi.post(propertyId, `/blocks/${pathId(blockId)}/release`);
  },

  async housekeepingBoard(propertyId: string): Promise<HousekeepingBoard> {
    const data = await opsApi.get<HousekeepingBoard>(propertyId, '/housekeeping/board');
    return recordOf(data, housekeepingGaps);
  },

  async setHousekeepingStatus(
    propertyId: string,
    unitId: string,
    status: HousekeepingStatus,
    note?: string,
  ): Promise<unknown> {
    const body = { status, note: note || undefined };
    return opsApi.put(propertyId, roomPath(unitId, '/housekeeping-status'), body);
  },
};
