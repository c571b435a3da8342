/*
 * Holds the rules for a property's bookings apart from any screen: how a status looks, which
 * filters exist, what a list request carries and how a party reads.
 */
import { BookingStatus } from '@/core/domain/enums';
import { counted } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';

export const BOOKING_STATUS: Readonly<Record<BookingStatus, { label: string; tone: Tone }>> = {
  pending: { label: 'Pending', tone: 'warning' },
  confirmed: { label: 'Confirmed', tone: 'success' },
  modified: { label: 'Modified', tone: 'info' },
  completed: { label: 'Completed', tone: 'neutral' },
  cancelled: { label: 'Cancelled', tone: 'danger' },
  no_show: { label: 'No show', tone: 'warning' },
};

/** The empty text stands for all bookings. */
export const BOOKING_STATUS_FILTERS = [
  '',
  BookingStatus.PENDING,
  BookingStatus.CONFIRMED,
  BookingStatus.MODIFIED,
  BookingStatus.COMPLETED,
  BookingStatus.CANCELLED,
  BookingStatus.NO_SHOW,
] as const;
export type BookingStatusFilter = (typeof BOOKING_STATUS_FILTERS)[number];

export interface BookingListOptions {
  page?: number;
  limit?: number;
  status?: BookingStatusFilter;
  search?: string;
}

export function bookingListParams({ page, limit, status, search = '' }: BookingListOptions) {
  // Trimmed before it is cut, so blanks in front don't use up the 60 characters: a blank and 70
  // letters leave 60 letters.
  const term = search.trim().slice(0, 60);
  // A page of 2.9 becomes 2, and -3 or none becomes 1. A limit of 0 counts as missing and gives
  // 20.
  return {
    page: Math.max(1, Math.floor(page || 1)),
    limit: limit || 20,
    ...(status && { status }),
    ...(term && { search: term }),
  };
}

export function partyLabel(adults?: number | null, children?: number | null): string {
  const party = counted(adults, 'adult');
  return children ? `${party} · ${counted(children, 'child', 'children')}` : party;
}
