import type { HotelSearchParams } from '@/core/domain/hotels/hotels-service';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';

export interface StaySearch {
  text: string;
  /** As typed. */
  checkIn: string;
  checkOut: string;
  adults: number;
  children: number;
  rooms: number;
  /** 0 for all. */
  minStars: number;
}

export const STARS = [0, 3, 4, 5].map((stars) => ({
  value: String(stars),
  label: stars === 0 ? 'All' : `${stars}★+`,
}));

export const newSearch = (): StaySearch => ({
  text: '',
  checkIn: getDefaultCheckInDate(),
  checkOut: getDefaultCheckOutDate(),
  adults: 2,
  children: 0,
  rooms: 1,
  minStars: 0,
});

export function searchParams({ text, minStars, ...stay }: StaySearch): HotelSearchParams {
  const search = text.trim();
  return { ...(search && { search }), ...stay, ...(minStars > 0 && { minStars }) };
}

export const stayParams = (hotelId: string, { checkIn, checkOut, rooms, adults, children }: StaySearch) => ({
  hotelId,
  checkIn,
  checkOut,
  numRooms: String(rooms),
  adults: String(adults),
  children: String(children),
});
