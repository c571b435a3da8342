import { queryOptions } from '@tanstack/react-query';
import { LIVE_PRICE_QUERY } from '@/core/api/live-prices';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { ratePlansService } from '@/core/domain/hotels/rate-plans-service';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { PUBLIC_QUERY } from '@/core/query/public-reading';

export function hotelQuery(id: string) {
  return queryOptions({
    queryKey: ['hotel', id],
    queryFn: () => hotelsService.findOne(id),
    enabled: id !== '',
    ...LIVE_PRICE_QUERY,
    ...PUBLIC_QUERY,
  });
}

export function hotelRoomsQuery(id: string) {
  return queryOptions({
    queryKey: ['rooms', id],
    queryFn: () => roomsService.findByHotel(id),
    enabled: id !== '',
    ...LIVE_PRICE_QUERY,
    ...PUBLIC_QUERY,
  });
}

export function hotelRatePlansQuery(id: string) {
  return queryOptions({
    queryKey: ['rate-plans', id],
    queryFn: () => ratePlansService.findByHotel(id),
    enabled: id !== '',
    ...LIVE_PRICE_QUERY,
    ...PUBLIC_QUERY,
  });
}

export function roomQuery(id: string) {
  return queryOptions({
    queryKey: ['room', id],
    queryFn: () => roomsService.findOne(id),
    enabled: id !== '',
    ...LIVE_PRICE_QUERY,
    ...PUBLIC_QUERY,
  });
}
