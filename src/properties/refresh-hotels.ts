import type { QueryKey } from '@tanstack/react-query';
import { queryClient } from '@/core/api/query-client';

/** Whatever lists or holds hotels begins with one of these. */
const HOTEL_KEYS: QueryKey[] = [
  ['hotels'],
  ['hotelier', 'properties'],
  ['hotelier', 'property'],
  ['hotelier', 'property-edit'],
  ['hotelier', 'my-hotels'],
  ['hotelier', 'payment-hotels'],
  ['hotelier', 'hotels', 'selection'],
  ['admin', 'hotels'],
  ['admin', 'hotel'],
  ['admin', 'hotel-edit'],
  ['admin', 'all-hotels'],
  ['admin', 'all-hotels-inv'],
  ['admin', 'pending-hotels'],
  ['admin', 'payment-hotels'],
  ['admin', 'promotions-hotels'],
  ['payment-settings'],
];

/** To be called after every change of a hotel. Done when what is on screen has been read again. */
export async function refreshHotels(): Promise<void> {
  await Promise.all(HOTEL_KEYS.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
}
