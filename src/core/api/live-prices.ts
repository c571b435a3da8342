import type { QueryClient, QueryKey } from '@tanstack/react-query';

/** For every query of prices or availability: never fresh, and fetched again when the app comes back. */
export const LIVE_PRICE_QUERY = { staleTime: 0, refetchOnWindowFocus: true } as const;

const LIVE_PRICE_PREFIXES = [
  ['hotels'],
  ['agent', 'hotels'],
  ['agent-calendar-matrix'],
  ['admin', 'inventory'],
  ['rate-plan-calculate'],
  ['offline-booking', 'quote'],
];

export const hotelierInventoryKeys = {
  calendar: (hotelId: string, roomId: string, startDate: string, endDate: string) =>
    ['hotelier', 'hotel-calendar', hotelId, roomId, startDate, endDate] as const,
  availability: (hotelId: string, checkIn: string, checkOut: string, numRooms: number | string) =>
    ['hotelier', 'inventory-avail', hotelId, checkIn, checkOut, numRooms] as const,
};

export function showsHotelPricing(
  queryKey: QueryKey,
  hotelId: string,
  roomIds: readonly string[] = [],
): boolean {
  const ids = new Set<unknown>([hotelId, ...roomIds].filter(Boolean));
  const namesIt = queryKey.some(
    (part) =>
      ids.has(part) ||
      (typeof part === 'object' && part !== null && Object.values(part).some((value) => ids.has(value))),
  );
  return (
    namesIt ||
    LIVE_PRICE_PREFIXES.some((prefix) => prefix.every((element, position) => queryKey[position] === element))
  );
}

/** To be called after every change of a hotel's rooms, rates or inventory. */
export async function refreshHotelPricingEverywhere(
  cache: QueryClient,
  hotelId: string | null | undefined,
  roomIds: readonly string[] = [],
): Promise<void> {
  if (!hotelId) return;
  await cache.invalidateQueries({
    predicate: (query) => showsHotelPricing(query.queryKey, hotelId, roomIds),
  });
}

export const refreshHotelierInventory = refreshHotelPricingEverywhere;
