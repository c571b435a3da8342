import { queryOptions, skipToken } from '@tanstack/react-query';
import { refreshHotelPricingEverywhere } from '@/core/api/live-prices';
import { queryClient } from '@/core/api/query-client';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { myPropertiesQuery } from '../property-queries';

/** The administrator and hoteliers have room screens of their own. */
export type RoomsArea = 'admin' | 'hotelier';

/** The hotels whose rooms can be looked at. */
export const roomHotelsQuery = (area: RoomsArea) =>
  area === 'admin'
    ? queryOptions({
        queryKey: ['admin', 'all-hotels'],
        queryFn: async () => (await hotelsService.findAll({ limit: 100 })).data,
      })
    : myPropertiesQuery;

export const roomListQuery = (area: RoomsArea, hotelId: string | null | undefined) =>
  queryOptions({
    queryKey: [area, 'rooms', hotelId],
    queryFn: hotelId ? () => roomsService.findByHotel(hotelId) : skipToken,
  });

export const roomQuery = (id: string | undefined) =>
  queryOptions({
    queryKey: ['hotelier', 'room', id],
    queryFn: id ? () => roomsService.findOne(id) : skipToken,
  });

/** To be called after every change of a room category. Whatever shows it has its id or the hotel's in its key. */
export const refreshRooms = (hotelId: string | undefined, roomId?: string) =>
  refreshHotelPricingEverywhere(queryClient, hotelId, roomId ? [roomId] : []);
