import { queryOptions } from '@tanstack/react-query';
import { queryClient } from '@/core/api/query-client';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { offersService } from './offers-service';

export const offersQuery = queryOptions({
  queryKey: ['admin', 'promotions'],
  queryFn: () => offersService.findAll(),
});

/** The hotels that offers can be for: a hotelier's own, or nearly all there are. */
export const offerHotelsQuery = (hotelierId: string | null) =>
  queryOptions({
    queryKey: ['admin', 'promotions-hotels', hotelierId ?? 'all'],
    queryFn: async () =>
      hotelierId ? hotelsService.getMyHotels() : (await hotelsService.findAll({ limit: 500 })).data,
  });

/** To be called after every change of an offer. */
export const refreshOffers = () => queryClient.invalidateQueries({ queryKey: offersQuery.queryKey });
