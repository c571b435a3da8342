import type { Booking, OfferedPaymentOption } from '../../src/core/domain/bookings/booking';
import type { Held } from '../hotels/hotel-types';

/** One room of a booking. Its dates, category and guest are the booking's; "cancelled" and "no_show" are too. */
export interface Stay {
  id: string;
  /** The room's place in the booking, from 1. */
  roomIndex: number;
  status: 'reserved' | 'checked_in' | 'checked_out';
  adults: number;
  children: number;
  /** The numbered room, once one is assigned. */
  roomUnitId: string | null;
  checkedInAt: string | null;
  checkedOutAt: string | null;
  /** When the guest asked for express check-out. */
  checkoutRequestedAt: string | null;
  /** The profile of who stays in this room; null for the booking's own guest. */
  guestId: string | null;
}

/** A booking with what the platform keeps to itself. */
export interface Reservation {
  booking: Held<
    Booking,
    | 'bookingReference'
    | 'status'
    | 'checkInDate'
    | 'checkOutDate'
    | 'numRooms'
    | 'guestEmail'
    | 'guestName'
    | 'hotelName'
    | 'roomType'
    | 'currency'
    | 'createdAt'
    | 'metadata'
  > & { totalAmount: number; amountPaid: number };
  hotelId: string;
  roomId: string;
  /** One for each room. */
  stays: Stay[];
  /** Who booked while signed in. */
  accountId?: string;
  /** Proof for whoever booked without signing in. Only the reply to the booking itself carries it. */
  accessToken: string;
  /** The offers that it was priced with. */
  promotionIds?: string[];
  cancelled?: { at: string; reason: string };
  paymentOption: OfferedPaymentOption;
  deposit: number;
}

/** Rooms kept for somebody who is still filling in the booking. */
export interface Hold {
  id: string;
  token: string;
  accountId?: string;
  roomId: string;
  checkInDate: string;
  checkOutDate: string;
  numRooms: number;
  expiresAt: string;
}

/** One order at the payment gateway. */
export interface PaymentOrder {
  id: string;
  sessionId: string;
  bookingId: string;
  stage: 'full_payment' | 'advance' | 'balance';
  amount: number;
  status: 'open' | 'paid' | 'failed';
  /** The account of who went to pay, if they were signed in. */
  payerId?: string;
}
