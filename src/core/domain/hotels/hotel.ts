import type { Gaps } from '../../api/replies';
import type { Amount } from '../amount';
import { taxInfoGaps, type TaxInfo } from '../bookings/booking';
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
  description: string;
  starRating?: number | null;
  status?: HotelStatus | null;
  addressLine1: string;
  addressLine2: string;
  city: string;
  state: string;
  country: string;
  postalCode: string;
  /** The address in one line. */
  address: string;
  phoneNumber: string;
  /** `phone` and `contactPhone`, `contactEmail`: other names that some replies use. */
  phone: string;
  contactPhone: string;
  email: string;
  contactEmail: string;
  website: string;
  checkInTime?: string | null;
  checkOutTime?: string | null;
  amenities: string[];
  policies: HotelPolicy[];
  coverImageUrl: string;
  imageUrls: string[];
  currency?: string | null;
  taxInfo: TaxInfo;
  payAtHotelEnabled?: boolean | null;
  partialDepositEnabled?: boolean | null;
  advancePaymentPercent?: number | null;
  commissionRate?: number | null;
  ownerId?: string | null;
  paymentPolicyLockedByAdmin?: boolean | null;
  customRoomCategories: RoomCategoryDraft[];
}

export const hotelGaps: Gaps<Hotel> = {
  description: '',
  addressLine1: '',
  addressLine2: '',
  city: '',
  state: '',
  country: '',
  postalCode: '',
  address: '',
  phoneNumber: '',
  phone: '',
  contactPhone: '',
  email: '',
  contactEmail: '',
  website: '',
  amenities: [],
  policies: [{ type: '', description: '' }],
  coverImageUrl: '',
  imageUrls: [],
  taxInfo: taxInfoGaps,
  customRoomCategories: [{ name: '', code: '' }],
};

/** A hotel in search and featured lists, which name some members differently from `Hotel`. */
export interface HotelSearchResult {
  id: string;
  name: string;
  city: string;
  country: string;
  stars?: number | null;
  starRating?: number | null;
  amenities: string[];
  image: string;
  coverImageUrl: string;
  imageUrls: string[];
  /** Lowest nightly price. */
  price?: Amount | null;
  startingPrice?: Amount | null;
  currency?: string | null;
}

export const hotelSearchGaps: Gaps<HotelSearchResult> = {
  name: '',
  city: '',
  country: '',
  amenities: [],
  image: '',
  coverImageUrl: '',
  imageUrls: [],
};

export interface Destination {
  city: string;
  country: string;
  image: string;
  imageUrl: string;
  hotelCount?: number | null;
  /** Lowest nightly price. */
  startingPriceAmount?: Amount | null;
  currency?: string | null;
}

export const destinationGaps: Gaps<Destination> = { country: '', image: '', imageUrl: '' };

export interface LandingOffer {
  id: string;
  code: string;
  title: string;
  description: string;
}

export const landingOfferGaps: Gaps<LandingOffer> = { code: '', title: '', description: '' };

export interface RoomCategory {
  id: string;
  hotelId?: string | null;
  roomType: string;
  roomCode: string;
  description: string;
  maxOccupancy?: number | null;
  maxAdults?: number | null;
  maxChildren?: number | null;
  /** Children are admitted unless this is false. */
  childrenAllowed?: boolean | null;
  bedType: string;
  totalRooms?: number | null;
  basePrice?: Amount | null;
  currency?: string | null;
  extraBedAvailable?: boolean | null;
  extraBedPrice?: Amount | null;
  /** Nightly default charges; null means not set, 0 means free. */
  extraAdultCharge?: Amount | null;
  childWithBedCharge?: Amount | null;
  childNoBedCharge?: Amount | null;
  status?: RoomStatus | null;
  imageUrls: string[];
  amenities: string[];
  roomSize?: number | null;
  roomSizeUnit: string;
}

export const roomCategoryGaps: Gaps<RoomCategory> = {
  roomType: '',
  roomCode: '',
  description: '',
  bedType: '',
  imageUrls: [],
  amenities: [],
  roomSizeUnit: '',
};

export interface HotelOccupancyDefaults {
  /** Adults that a room price covers when the room has no rate plan. */
  defaultIncludedAdults: number;
}

export interface RatePlan {
  id: string;
  hotelId?: string | null;
  /** Empty for a plan of every room category. */
  roomId?: string | null;
  name: string;
  description: string;
  code: string;
  mealPlan?: MealPlan | null;
  cancellationPolicy?: CancellationPolicy | null;
  /** Days before check-in up to which cancelling is free. */
  cancellationDays?: number | null;
  minNights?: number | null;
  maxNights?: number | null;
  basePrice?: Amount | null;
  /** The nightly price to show. */
  pricePerNight?: Amount | null;
  currency?: string | null;
  isActive?: boolean | null;
  /** The room category's default plan. */
  isDefault?: boolean | null;
  /** Adults included in the price. */
  baseOccupancy?: number | null;
  includedChildren?: number | null;
  /** Nightly charges; null falls back to the room category's. */
  extraAdultCharge?: Amount | null;
  childWithBedCharge?: Amount | null;
  /** For a child without a bed: the room category's `childNoBedCharge`. */
  extraChildCharge?: Amount | null;
}

export const ratePlanGaps: Gaps<RatePlan> = { description: '', code: '' };

interface OccupancyRate {
  /** Null when not set. */
  rate?: Amount | null;
  /** Set for this very date. */
  overridden?: boolean | null;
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
  dayOfWeek?: string | null;
  dayNumber?: number | null;
  isWeekend?: boolean | null;
  status?: 'AVAILABLE' | 'FEW_LEFT' | 'SOLD_OUT' | 'CLOSED' | null;
  availableRooms?: number | null;
  price?: Amount | null;
  planPrices: {
    ratePlanId: string;
    mealPlan?: string | null;
    price?: Amount | null;
    source?: string | null;
  }[];
}

export interface CalendarMatrixRoom {
  id?: string | null;
  roomId?: string | null;
  roomType: string;
  currency?: string | null;
  totalRooms?: number | null;
  maxAdults?: number | null;
  maxOccupancy?: number | null;
  basePrice?: Amount | null;
  referencePlan?: {
    id?: string | null;
    name?: string | null;
    code?: string | null;
    basePrice?: Amount | null;
    baseOccupancy?: number | null;
  } | null;
  ratePlans: { id: string; name: string; mealPlan?: string | null; basePrice?: Amount | null }[];
  dailyMatrix: CalendarMatrixDay[];
}

/** The calendar as the platform sends it, by which the agent's availability view is drawn. */
export interface CalendarMatrix {
  hotel: { id?: string; name: string; city: string; country: string; currency?: string | null };
  startDate?: string | null;
  endDate?: string | null;
  dates: unknown[];
  rooms: CalendarMatrixRoom[];
  summary?: unknown;
}

export const calendarMatrixGaps: Gaps<CalendarMatrix> = {
  hotel: { name: '', city: '', country: '' },
  dates: [],
  rooms: [{ roomType: '', ratePlans: [{ name: '' }], dailyMatrix: [{ planPrices: [{}] }] }],
};
