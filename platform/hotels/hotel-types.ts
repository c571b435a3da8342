import type { Sent } from '../../src/core/api/replies';
import type { Hotel, RatePlan, RoomCategory } from '../../src/core/domain/hotels/hotel';

/** A record that the app reads, with the members that the platform always has. */
export type Held<Wire extends { id: string }, Always extends keyof Wire> = Omit<Sent<Wire>, Always | 'id'> & {
  [Key in Always | 'id']-?: Sent<NonNullable<Wire[Key]>>;
};

export interface HotelRecord extends Held<
  Hotel,
  | 'name'
  | 'status'
  | 'city'
  | 'state'
  | 'country'
  | 'starRating'
  | 'checkInTime'
  | 'imageUrls'
  | 'amenities'
  | 'currency'
> {
  featured: boolean;
  advancePaymentPercent: number;
  /** What a night from Friday to Sunday costs more, or less, in percent. */
  weekendPercent: number;
  /** Between Christmas and the new year. */
  festivePercent: number;
}

export interface RoomRecord extends Held<
  RoomCategory,
  'roomType' | 'hotelId' | 'maxOccupancy' | 'maxAdults' | 'maxChildren' | 'totalRooms' | 'currency' | 'status'
> {
  basePrice: number;
}

export interface PlanRecord extends Held<
  RatePlan,
  'name' | 'hotelId' | 'roomId' | 'mealPlan' | 'cancellationPolicy' | 'cancellationDays' | 'baseOccupancy'
> {
  basePrice: number;
  refundPercent: number;
}

/** A plan with the room category and the hotel it is sold for. */
export interface Offer {
  hotel: HotelRecord;
  room: RoomRecord;
  plan: PlanRecord;
}

/** What a hotel has set for one night of one room category. Whatever is missing follows the category and its plans. */
export interface NightSetting {
  totalRooms?: number;
  /** Out of order, as typed in the calendar. Blocked rooms with a number stand with the rooms. */
  maintenanceRooms?: number;
  isClosed?: boolean;
  minStayNights?: number;
  /** Of the reference plan. The other plans keep their usual difference to it. */
  price?: number;
  /** Prices of their own for other plans, by their ids. */
  planPrices?: Record<string, number>;
  extraAdultRate?: number;
  childWithBedRate?: number;
  childNoBedRate?: number;
}
