import type { Hotel } from '@/core/domain/hotel';

/** Those whose name or city holds the typed text. */
export function matchingHotels(hotels: readonly Hotel[], search: string): readonly Hotel[] {
  const wanted = search.trim().toLowerCase();
  return hotels.filter(({ name, city }) => `${name} ${city ?? ''}`.toLowerCase().includes(wanted));
}
