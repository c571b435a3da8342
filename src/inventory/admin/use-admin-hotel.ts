import { refreshHotelPricingEverywhere } from '@/core/api/live-prices';
import { queryClient } from '@/core/api/query-client';
import type { Hotel, RoomCategory } from '@/core/domain/hotels/hotel';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { useChosenHotel } from '@/properties/use-chosen-hotel';

/** The hotel that the administrator works on. */
export interface AdminHotel {
  /** Empty while none is chosen. */
  id: string;
  /** Missing for one beyond the listed hotels. */
  record: Hotel | undefined;
  rooms: Reading<RoomCategory[]>;
  /** To be called after every write. */
  refresh: () => Promise<void>;
}

/** The first hotels of the platform, and the chosen one. */
export function useAdminHotel(initialId: string | undefined) {
  const hotels = useCurrentQuery({
    queryKey: ['admin', 'all-hotels-inv'],
    queryFn: async () => (await hotelsService.findAll({ limit: 100 })).data,
  });
  const { hotelId, hotel: record, choose } = useChosenHotel(hotels.data, initialId);
  const id = hotelId ?? '';
  const rooms = useCurrentQuery({
    queryKey: ['admin', 'rooms', id],
    queryFn: () => roomsService.findByHotel(id),
    enabled: id !== '',
  });
  const refresh = () =>
    refreshHotelPricingEverywhere(
      queryClient,
      id,
      rooms.data?.map((room) => room.id),
    );
  const hotel: AdminHotel = { id, record, rooms, refresh };
  return { hotels, hotel, choose };
}
