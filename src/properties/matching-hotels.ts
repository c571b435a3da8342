import type { Hotel } from '@/core/domain/hotels/hotel';
import { isFound } from '@/core/format/words';

/** Those whose name or city holds the typed text. */
export function matchingHotels(hotels: readonly Hotel[], search: string): readonly Hotel[] {
  return hotels.filter(({ name, city }) => isFound(search.trim(), [`${name} ${city}`]));
}
