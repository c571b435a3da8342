import { queryOptions } from '@tanstack/react-query';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import type { HotelTab } from './moderation-rules';

export const hotelListQuery = (tab: HotelTab, search: string) =>
  queryOptions({
    queryKey: ['admin', 'hotels', tab, search],
    queryFn: async () => {
      const status = tab === 'all' ? undefined : tab;
      const list = await hotelsService.findAll({ status, search: search.trim() || undefined, limit: 50 });
      return list.data;
    },
    // While somebody types, the list stands still until the next one is there. That one was empty says nothing of the next.
    placeholderData: (shown: Hotel[] | undefined, query) =>
      query?.queryKey[2] === tab && shown?.length ? shown : undefined,
  });

export const moderatedHotelQuery = (id: string) =>
  queryOptions({ queryKey: ['admin', 'hotel', id], queryFn: () => hotelsService.findOne(id) });
