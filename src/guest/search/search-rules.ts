import type { Stay } from './stay-rules';

export const STAR_CHOICES = [0, 3, 4, 5] as const;
type MinimumStars = (typeof STAR_CHOICES)[number];

export type HotelFilters = Stay & { text: string; minStars: MinimumStars };

/** What is left out here is not sent, and the whole record is the search's key in the cache. */
export function searchQuery({ text, minStars, checkIn, checkOut, adults, children, rooms }: HotelFilters) {
  const search = text.trim();
  return {
    ...(search ? { search } : {}),
    checkIn,
    checkOut,
    adults,
    children,
    rooms,
    ...(minStars > 0 ? { minStars } : {}),
  };
}
