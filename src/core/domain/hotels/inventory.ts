import type { Gaps } from '../../api/replies';
import type { Amount } from '../amount';
import type { CancellationPolicy } from '../enums';

/** One room category for a proposed stay. */
export interface RoomAvailability {
  roomId: string;
  roomType: string;
  /** The category can be sold for the whole stay. */
  available?: boolean | null;
  /** The lowest count of free rooms over the nights. */
  minAvailable?: number | null;
  availableRooms?: number | null;
  pricePerNight?: Amount | null;
  /** For the whole stay and all rooms asked for. */
  totalPrice?: Amount | null;
  numRooms?: number | null;
  totalPricePerRoom?: Amount | null;
}

export const roomAvailabilityGaps: Gaps<RoomAvailability> = { roomType: '' };

export interface InventoryHoldRequest {
  roomId: string;
  checkInDate: string;
  checkOutDate: string;
  numRooms: number;
  holdDurationMinutes: number;
}

export interface InventoryHold {
  holdId: string;
  holdToken: string;
  expiresAt: string;
}

/**
 * A change of one room category over a range of nights. An absent member leaves its value unchanged; null
 * returns the dates to the rate plan's own figure.
 */
export interface BulkInventoryUpdate {
  hotelId?: string;
  roomId: string;
  startDate: string;
  /** The day after the last night. */
  endDate: string;
  /** 0 is Sunday; absent means every day of the range. */
  daysOfWeek?: number[];
  totalRooms?: number;
  maintenanceRooms?: number;
  priceOverride?: number | null;
  extraAdultRateOverride?: number | null;
  childWithBedRateOverride?: number | null;
  childNoBedRateOverride?: number | null;
  planPrices?: { ratePlanId: string; price: number | null }[];
  isClosed?: boolean;
  minStayNights?: number;
}

/**
 * Cancellation terms and stay restrictions for a range of dates, both ends included: of a rate plan when
 * `ratePlanId` is set, else of a room category when `roomId` is, else of the whole hotel.
 */
export interface PolicyRule {
  id: string;
  hotelId?: string | null;
  roomId?: string | null;
  ratePlanId?: string | null;
  startDate: string;
  endDate: string;
  cancellationPolicy: CancellationPolicy;
  /** Hours before arrival; null sets no deadline. */
  cancellationHours?: number | null;
  refundPercent?: number | null;
  cancellationDescription?: string | null;
  minStayNights?: number | null;
  maxStayNights?: number | null;
  closedToArrival?: boolean | null;
  closedToDeparture?: boolean | null;
  minAdvanceBookingDays?: number | null;
  maxAdvanceBookingDays?: number | null;
  isActive?: boolean | null;
}

export type PolicyRulePayload = Omit<PolicyRule, 'id'>;

export interface EffectivePolicyParams {
  hotelId?: string;
  roomId: string;
  ratePlanId?: string;
  checkInDate: string;
  checkOutDate: string;
}
