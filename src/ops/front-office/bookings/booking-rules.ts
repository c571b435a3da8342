import { lookUp } from '@/core/domain/look-up';
import { label } from '@/core/format/display';
import { personName } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import { BOOKING_STATUS } from '../../core/property-bookings-rules';
import type { DeskBookingBilling, DeskBookingEntry, DeskBookingGuest } from '../../core/records/desk-booking';

/** The server may know more statuses than the app. */
export const statusOf = (status: string): { label: string; tone: Tone } =>
  lookUp(BOOKING_STATUS, status) ?? { label: label(status), tone: 'neutral' };

/** "Deluxe × 2" */
export function roomsLabel(
  { roomType, numRooms }: Pick<DeskBookingEntry, 'roomType' | 'numRooms'>,
  unnamed: string,
): string {
  return `${roomType || unnamed}${numRooms && numRooms > 1 ? ` × ${numRooms}` : ''}`;
}

export function payerLabel({ billTo, partyName, arrangement }: DeskBookingBilling): string {
  return billTo === 'guest' ? 'Guest' : `${partyName || label(billTo)} (${label(arrangement)})`;
}

export const nameOf = (guest: DeskBookingGuest): string => personName(guest) || 'Guest';
