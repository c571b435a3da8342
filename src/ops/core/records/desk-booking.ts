import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type { Booking } from '@/core/domain/bookings/booking';
import type { BookingStatus, MealPlan, PaymentOption } from '@/core/domain/enums';
import type { Stay, StayRoom } from './stay';

/** A booking in the list of all that the property has received. */
export interface DeskBookingEntry {
  id: string;
  reference: string;
  /** The lead guest. */
  guestName?: string | null;
  status: BookingStatus;
  /** The channel that the booking came from. */
  source: string;
  roomType?: string | null;
  numRooms?: number | null;
  /** "YYYY-MM-DD", as is `checkOutDate`. */
  checkInDate: string;
  checkOutDate: string;
  nights?: number | null;
  adults?: number | null;
  children?: number | null;
  /** Still due. Null for the booking of an agent, who settles it. */
  balance?: Amount | null;
  currency?: string | null;
  createdAt: string;
}

export const bookingEntryGaps: Gaps<DeskBookingEntry> = { reference: '' };

export interface DeskBooking extends DeskBookingEntry {
  isAgentBooking: boolean;
  mealPlan?: MealPlan | null;
  /** Who pays for the room. */
  billing?: DeskBookingBilling | null;
  confirmedAt?: string | null;
  cancelledAt?: string | null;
  cancellationReason?: string | null;
  specialRequests?: string | null;
  paymentOption: PaymentOption;
  paymentStatus: NonNullable<Booking['paymentStatus']>;
  totalAmount: Amount;
  amountPaid: Amount;
  /** The lead guest first. */
  guests: DeskBookingGuest[];
  stays: DeskBookingStay[];
}

export interface DeskBookingBilling {
  /** "guest" or another kind of payer. */
  billTo: string;
  partyName?: string | null;
  /** How the payer settles. */
  arrangement: string;
}

export interface DeskBookingGuest {
  firstName?: string | null;
  lastName?: string | null;
  phone?: string | null;
  email?: string | null;
}

interface DeskBookingStay extends Pick<
  Stay,
  'id' | 'roomIndex' | 'categoryName' | 'arrivalDate' | 'departureDate' | 'status'
> {
  room?: Pick<StayRoom, 'number'> | null;
}

export const deskBookingGaps: Gaps<DeskBooking> = { ...bookingEntryGaps, guests: [{}], stays: [{}] };
