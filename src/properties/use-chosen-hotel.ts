import { useState } from 'react';
import type { Hotel } from '@/core/domain/hotels/hotel';

/** The first hotel until another is chosen. What is chosen stays, whatever later lists begin with. */
export function useChosenHotel(hotels: readonly Hotel[] | undefined, initial?: string) {
  const [hotelId, choose] = useState(initial || null);
  const first = hotels?.[0];
  if (!hotelId && first) choose(first.id);
  return { hotelId, hotel: hotels?.find(({ id }) => id === hotelId), choose };
}
