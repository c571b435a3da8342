import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type { Booking } from '@/core/domain/bookings/booking';
import type { BookingStatus } from '@/core/domain/enums';
import type { HousekeepingStatus } from './room';
import type { TaskPriority, TaskStatus } from './task';

export type StayStatus = 'reserved' | 'checked_in' | 'checked_out' | 'cancelled' | 'no_show';

/** The lists of stays on the front-desk board. */
export const DESK_LISTS = ['arrivals', 'in-house', 'departures'] as const;
export type DeskList = (typeof DESK_LISTS)[number];

/** One room of one booking, as the front desk works on it. */
export interface Stay {
  id: string;
  bookingId: string;
  status: StayStatus;
  guestName?: string | null;
  /** The booked room type. */
  categoryName: string;
  /** "YYYY-MM-DD" in the property's calendar, as is `departureDate`. */
  arrivalDate: string;
  departureDate: string;
  adults?: number | null;
  children?: number | null;
  /** The room's place in the booking, from 1. */
  roomIndex?: number | null;
  /** The assigned physical room. Lists leave its id out. */
  roomUnitId?: string | null;
  room?: StayRoom | null;
  booking?: StayBooking | null;
  folios: StayFolio[];
  /** Warnings that the server raises about the stay. */
  alerts: string[];
  /** When the guest asked for express check-out. */
  checkoutRequestedAt?: string | null;
  /** Only in lists. */
  openGuestRequests?: number | null;
  /** Only in the single stay, as is `guestProfile`. */
  guestRequests: GuestRequest[];
  guestProfile?: StayGuest | null;
}

export const stayGaps: Gaps<Stay> = { folios: [{}], alerts: [], guestRequests: [{}] };

export interface StayRoom {
  number: string;
  housekeepingStatus: HousekeepingStatus;
}

export interface StayBooking {
  reference: string;
  status: BookingStatus;
  /** The booking is confirmed, or its guest pays at the hotel. */
  checkInAllowed: boolean;
  numRooms?: number | null;
  /** The channel that the booking came from. */
  source: string;
  paymentStatus: NonNullable<Booking['paymentStatus']>;
  /** A travel agent made the booking. */
  isAgentBooking: boolean;
  specialRequests?: string | null;
  /** Of every amount of the stay. */
  currency: string;
  guestPhone?: string | null;
  guestEmail?: string | null;
  /** What is still due on the booking. Only in lists. */
  bookingBalance?: Amount | null;
}

/** The stay's share of a folio. */
export interface StayFolio {
  id: string;
  folioNumber: string;
  /** "guest"; any other is the bill of a company or an agent. */
  type: string;
  /** "open" while it can be paid on. */
  status: string;
  /** Above zero while money is owed. */
  balance: Amount;
}

/** What a guest asked for through the stay link. */
export interface GuestRequest {
  id: string;
  title: string;
  status: TaskStatus;
  priority: TaskPriority;
  message?: string | null;
  createdAt: string;
  completedAt?: string | null;
}

export type IdType = 'aadhaar' | 'passport' | 'driving_licence' | 'voter_id' | 'pan' | 'other';

export interface StayGuest {
  firstName: string;
  lastName?: string | null;
  isVip: boolean;
  phone?: string | null;
  email?: string | null;
  nationality?: string | null;
  idType?: IdType | null;
  idNumber?: string | null;
  /** A Form C must be filed for this foreign guest. */
  requiresFormC: boolean;
}

/** A free physical room that the server offers for a stay. */
export interface AvailableRoom extends StayRoom {
  id: string;
  isUpgrade: boolean;
}

export interface DeskDashboard {
  arrivals: { total?: number | null; pending?: number | null };
  departures: { total?: number | null };
  inHouse?: number | null;
  occupancyPercent?: number | null;
  openTasks?: number | null;
  rooms: {
    total?: number | null;
    occupied?: number | null;
    vacant?: number | null;
    dirty?: number | null;
    inspected?: number | null;
    /** Out of order. */
    blocked?: number | null;
  };
}

export const deskDashboardGaps: Gaps<DeskDashboard> = { arrivals: {}, departures: {}, rooms: {} };
