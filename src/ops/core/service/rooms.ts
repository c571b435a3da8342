import { api } from '@/core/api/api-client';
import { listOf, recordOf } from '@/core/api/replies';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { checkDates, checkListed } from './frame';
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

const roomUrl = (propertyId: string, unitId: string, path = '') =>
  opsUrl(propertyId, `/rooms/${pathId(unitId)}${path}`);

/** The physical rooms, and how clean they are. */
export const roomOperations = {
  async rack(propertyId: string, from: string, to: string): Promise<Rack> {
    checkDates('Invalid date range', from, to);
    const { data } = await api.get<Rack>(opsUrl(propertyId, '/rooms/rack'), { params: { from, to } });
    return recordOf(data, rackGaps);
  },

  async roomCategories(propertyId: string): Promise<RoomCategorySummary[]> {
    return listOf((await api.get<RoomCategorySummary[]>(opsUrl(propertyId, '/rooms/categories'))).data, {});
  },

  async roomUnits(propertyId: string, includeInactive = true): Promise<RoomUnit[]> {
    const params = includeInactive ? { includeInactive: 'true' } : undefined;
    return listOf((await api.get<RoomUnit[]>(opsUrl(propertyId, '/rooms'), { params })).data, {});
  },

  async createRoomUnits(propertyId: string, body: NewRoomUnits): Promise<RoomUnit[]> {
    pathId(body.roomId);
    return listOf((await api.post<RoomUnit[]>(opsUrl(propertyId, '/rooms'), body)).data, {});
  },

  async updateRoomUnit(propertyId: string, unitId: string, body: RoomUnitChange): Promise<unknown> {
    return (await api.patch<unknown>(roomUrl(propertyId, unitId), body)).data;
  },

  async setServiceStatus(
    propertyId: string,
    unitId: string,
    status: 'in_service' | 'out_of_service',
  ): Promise<void> {
    checkListed(['in_service', 'out_of_service'], status, 'Invalid service status');
    await api.put(roomUrl(propertyId, unitId, '/service-status'), { status });
  },

  async activeBlocks(propertyId: string): Promise<RoomBlock[]> {
    const params = { status: 'active' };
    return listOf(
      (await api.get<RoomBlock[]>(opsUrl(propertyId, '/blocks'), { params })).data,
      roomBlockGaps,
    );
  },

  async createBlock(propertyId: string, unitId: string, block: NewRoomBlock): Promise<void> {
    checkDates('Invalid date range', block.startDate, block.endDate);
    await api.post(roomUrl(propertyId, unitId, '/blocks'), block);
  },

  async releaseBlock(propertyId: string, blockId: string): Promise<void> {
    await api.post(opsUrl(propertyId, `/blocks/${pathId(blockId)}/release`));
  },

  async housekeepingBoard(propertyId: string): Promise<HousekeepingBoard> {
    const { data } = await api.get<HousekeepingBoard>(opsUrl(propertyId, '/housekeeping/board'));
    return recordOf(data, housekeepingGaps);
  },

  async setHousekeepingStatus(
    propertyId: string,
    unitId: string,
    status: HousekeepingStatus,
    note?: string,
  ): Promise<unknown> {
    const body = { status, note: note || undefined };
    return (await api.put<unknown>(roomUrl(propertyId, unitId, '/housekeeping-status'), body)).data;
  },
};
