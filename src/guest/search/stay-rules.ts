import type { RouteTexts } from '@/core/navigation/use-route-texts';

/** The dates and the party that a guest looks at, from the search to the checkout. */
export type Stay = {
  checkIn: string;
  checkOut: string;
  adults: number;
  children: number;
  rooms: number;
};

/** A route carries texts only: what is missing or unusable takes the default stay's value. */
export function stayFromParams(params: RouteTexts, defaults: Stay): Stay {
  const text = (name: 'checkIn' | 'checkOut') => params[name] || defaults[name];
  const count = (name: 'adults' | 'children' | 'rooms') => Number(params[name]) || defaults[name];
  return {
    checkIn: text('checkIn'),
    checkOut: text('checkOut'),
    adults: count('adults'),
    children: count('children'),
    rooms: count('rooms'),
  };
}

export function stayToParams(stay: Stay) {
  return {
    checkIn: stay.checkIn,
    checkOut: stay.checkOut,
    adults: String(stay.adults),
    children: String(stay.children),
    rooms: String(stay.rooms),
  };
}

export function stayLine({ checkIn, checkOut, adults, children, rooms }: Stay): string {
  const kids = children > 0 ? `, ${children} Kid(s)` : '';
  return `${checkIn} to ${checkOut} • ${adults} Adult(s)${kids} • ${rooms} Room(s)`;
}

/** The checkout's own parameter names, in the order in which its address carries them. */
export function checkoutParams(hotelId: string, roomId: string, ratePlanId: string, stay: Stay) {
  return {
    hotelId,
    roomId,
    ratePlanId,
    checkInDate: stay.checkIn,
    checkOutDate: stay.checkOut,
    numAdults: String(stay.adults),
    numChildren: String(stay.children),
    numRooms: String(stay.rooms),
  };
}
