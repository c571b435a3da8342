import type { Amount } from '../amount';
import type { TaxInfo } from '../bookings/booking';
import type { CancellationPolicy, HotelStatus, MealPlan, RoomStatus } from '../enums';

export interface HotelPolicy {
  type: string;
  description: string;
}

/** A room category as typed on the property form, kept with the property. */
export interface RoomCategoryDraft {
  name: string;
  code: string;
  totalRooms: Amount;
  basePrice: Amount;
  currency?: string;
  description?: string;
  baseOccupancy?: Amount;
  maxAdults?: Amount;
  /** 0 leaves the number to the platform. */
  maxChildren?: Amount;
  maxOccupancy?: Amount;
  defaultBedType?: string;
  extraBedAllowed?: boolean;
  /** Children are admitted unless this is false. */
  childrenAllowed?: boolean;
}

export interface Hotel {
  id: string;
  name: string;
  description?: string;
  starRating?: number;
  status?: HotelStatus;
  addressLine1?: string;
  addressLine2?: string;
  city?: string;
  state?: string;
  country?: string;
  postalCode?: string;
  /** The address in one line. */
  address?: string;
  phoneNumber?: string;
  /** `phone` and `contactPhone`, `contactEmail`: other names that some replies use. */
  phone?: string;
  contactPhone?: string;
  email?: string;
  contactEmail?: string;
  website?: string;
  checkInTime?: string;
  checkOutTime?: string;
  amenities?: string[];
  policies?: HotelPolicy[];
  coverImageUrl?: string | null;
  imageUrls?: string[];
  currency?: string;
  taxInfo?: TaxInfo;
  payAtHotelEnabled?: boolean;
  partialDepositEnabled?: boolean;
  advancePaymentPercent?: number;
  commissionRate?: number;
  ownerId?: string | null;
  paymentPolicyLockedByAdmin?: boolean;
  customRoomCategories?: RoomCategoryDraft[];
}

/** A hotel in search and featured lists, which name some members differently from `Hotel`. */
export interface HotelSearchResult {
  id: string;
  name?: string;
  city?: string;
  country?: string;
  stars?: number | null;
  starRating?: number;
  amenities?: string[];
  image?: string | null;
  coverImageUrl?: string | null;
  imageUrls?: string[];
  /** Lowest nightly price. */
  price?: Amount | null;
  startingPrice?: Amount | null;
  currency?: string;
}

export interface Destination {
  city: string;
  country?: string;
  image?: string | null;
  imageUrl?: string | null;
  hotelCount?: number;
  /** Lowest nightly price. */
  startingPriceAmount?: Amount | null;
  currency?: string;
}

export interface LandingOffer {
  id: string;
  code?: string;
  title?: string;
  description?: string;
}

export interface RoomCategory {
  id: string;
  hotelId?: string;
  roomType: string;
  roomCode?: string;
  description?: string;
  maxOccupancy?: number;
  maxAdults?: number;
  maxChildren?: number;
  /** Children are admitted unless this is false. */
  childrenAllowed?: boolean;
  bedType?: string;
  totalRooms?: number;
  basePrice?: Amount;
  currency?: string;
  extraBedAvailable?: boolean;
  extraBedPrice?: Amount | null;
  /** Nightly default charges; null means not set, 0 means free. */
  extraAdultCharge?: Amount | null;
  childWithBedCharge?: Amount | null;
  childNoBedCharge?: Amount | null;
  status?: RoomStatus;
  imageUrls?: string[];
  amenities?: string[];
  roomSize?: number;
  roomSizeUnit?: string;
}

export interface HotelOccupancyDefaults {
  /** Adults that a room price covers when the room has no rate plan. */
  defaultIncludedAdults: number;
}

export interface RatePlan {
  id: string;
  hotelId?: string;
  /** Empty for a plan of every room category. */
  roomId?: string | null;
  name: string;
  description?: string;
  code?: string | null;
  mealPlan?: MealPlan;
  cancellationPolicy?: CancellationPolicy;
  /** Days before check-in up to which cancelling is free. */
  cancellationDays?: number | null;
  minNights?: number | null;
  maxNights?: number | null;
  basePrice?: Amount;
  /** The nightly price to show. */
  pricePerNight?: Amount;
  currency?: string;
  isActive?: boolean;
  /** The room category's default plan. */
  isDefault?: boolean;
  /** Adults included in the price. */
  baseOccupancy?: number | null;
  includedChildren?: number | null;
  /** Nightly charges; null falls back to the room category's. */
  extraAdultCharge?: Amount | null;
  childWithBedCharge?: Amount | null;
  /** For a child without a bed: the room category's `childNoBedCharge`. */
  extraChildCharge?: Amount | null;
}

interface OccupancyRate {
  /** Null when not set. */
  rate?: Amount | null;
  /** Set for this very date. */
  overridden?: boolean;
}

export type OccupancyRateKey = 'extraAdult' | 'childWithBed' | 'childNoBed';
export type OccupancyRates = Partial<Record<OccupancyRateKey, OccupancyRate>>;

export interface PlanPrice {
  ratePlanId: string;
  mealPlan: string;
  price: number;
  /** "plan_date" marks a price set for this very date. */
  source?: string;
}

/** One night of one room category. */
export interface CalendarDay {
  date: string;
  availableRooms: number;
  totalRooms: number;
  bookedRooms: number;
  maintenanceRooms: number;
  price: number;
  isStopSell: boolean;
  isClosed: boolean;
  isClosedToArrival: boolean;
  isClosedToDeparture: boolean;
  /** Set when the date has a price of its own. */
  priceOverridden?: unknown;
  occupancyRates?: OccupancyRates;
  planPrices?: PlanPrice[];
}

export interface CalendarReferencePlan {
  id: string;
  name: string;
  code: string | null;
  basePrice: number;
  baseOccupancy: number;
}

export interface CalendarRatePlan {
  id: string;
  name: string;
  mealPlan: string;
  basePrice: number;
}

export interface CalendarRoom {
  roomId: string;
  roomType: string;
  basePrice: number;
  /** The plan whose price the calendar shows as the room's. */
  referencePlan: CalendarReferencePlan | null;
  ratePlans?: CalendarRatePlan[];
  currency: string;
  dates: CalendarDay[];
  /** The same list as `dates`. */
  days: CalendarDay[];
}

export interface CalendarMatrixDay {
  date: string;
  dayOfWeek?: string;
  dayNumber?: number;
  isWeekend?: boolean;
  status?: 'AVAILABLE' | 'FEW_LEFT' | 'SOLD_OUT' | 'CLOSED';
  availableRooms?: number;
  price?: Amount;
  planPrices?: { ratePlanId: string; mealPlan?: string; price?: Amount | null; source?: string }[];
}

export interface CalendarMatrixRoom {
  id?: string;
  roomId?: string;
  roomType?: string;
  currency?: string;
  totalRooms?: number;
  maxAdults?: number;
  maxOccupancy?: number;
  basePrice?: Amount;
  referencePlan?: {
    id?: string;
    name?: string;
    code?: string | null;
    basePrice?: Amount;
    baseOccupancy?: number;
  } | null;
  ratePlans?: { id: string; name?: string; mealPlan?: string; basePrice?: Amount }[];
  dailyMatrix?: CalendarMatrixDay[];
}

/** The calendar as the platform sends it, by which the agent's availability view is drawn. */
export interface CalendarMatrix {
  hotel: { id?: string; name?: string; city?: string; country?: string; currency?: string };
  startDate?: string;
  endDate?: string;
  dates?: unknown[];
  rooms: CalendarMatrixRoom[];
  summary?: unknown;
}
