/*
 * Describes the cached request for a hotel's promotions during one stay.
 */
import { queryOptions } from '@tanstack/react-query';
import { api } from '@/core/api/api-client';
import { listOf } from '@/core/api/replies';
import { offerGaps, type PublicOffer } from './offer-rules';

/**
 * Nothing is asked until the hotel and both dates are known. All three are in the key, so another
 * date gets its own entry, which counts as fresh for one minute.
 */
export function publicOffersQuery(hotelId: string, checkInDate: string, checkOutDate: string) {
  return queryOptions({
    queryKey: ['public-offers', hotelId, checkInDate, checkOutDate],
    queryFn: async () => {
      const params = { hotelId, checkInDate, checkOutDate };
      return listOf((await api.get<PublicOffer[]>('/promotions', { params })).data, offerGaps);
    },
    enabled: !!hotelId && !!checkInDate && !!checkOutDate,
    staleTime: 60_000,
  });
}
