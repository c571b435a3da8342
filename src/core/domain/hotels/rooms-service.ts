import { api } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { listOf, recordOf } from '../../api/replies';
import { roomCategoryGaps, type HotelOccupancyDefaults, type RoomCategory } from './hotel';

/** A room category as its form sends it: `hotelId` when it is created, `status` when it is changed. */
export type RoomCategoryPayload = Pick<RoomCategory, 'roomType'> &
  Partial<
    Pick<
      RoomCategory,
      | 'hotelId'
      | 'roomCode'
      | 'description'
      | 'maxOccupancy'
      | 'maxAdults'
      | 'maxChildren'
      | 'bedType'
      | 'totalRooms'
      | 'basePrice'
      | 'currency'
      | 'extraBedAvailable'
      | 'childrenAllowed'
      | 'extraBedPrice'
      | 'extraAdultCharge'
      | 'childWithBedCharge'
      | 'childNoBedCharge'
      | 'status'
    >
  >;

export const roomsService = {
  async findByHotel(hotelId: string): Promise<RoomCategory[]> {
    return listOf(
      (await api.get<RoomCategory[]>(`/rooms/hotel/${pathSegment(hotelId)}`)).data,
      roomCategoryGaps,
    );
  },

  async occupancyDefaults(hotelId: string): Promise<HotelOccupancyDefaults> {
    const path = `/pricing-settings/hotels/${pathSegment(hotelId)}/occupancy`;
    return recordOf((await api.get<HotelOccupancyDefaults>(path)).data, {});
  },

  async findOne(id: string): Promise<RoomCategory> {
    return recordOf((await api.get<RoomCategory>(`/rooms/${pathSegment(id)}`)).data, roomCategoryGaps);
  },

  async calculatePrice(id: string, checkIn: string, checkOut: string, ratePlanId?: string): Promise<unknown> {
    const params = { checkIn, checkOut, ratePlanId };
    return (await api.get<unknown>(`/rooms/${pathSegment(id)}/calculate`, { params })).data;
  },

  async create(room: RoomCategoryPayload): Promise<unknown> {
    return (await api.post<unknown>('/rooms', room)).data;
  },

  async update(id: string, room: RoomCategoryPayload): Promise<RoomCategory | null> {
    const { data } = await api.put<RoomCategory | null>(`/rooms/${pathSegment(id)}`, room);
    return data ? recordOf(data, roomCategoryGaps) : null;
  },

  async delete(id: string): Promise<unknown> {
    return (await api.delete<unknown>(`/rooms/${pathSegment(id)}`)).data;
  },
};
