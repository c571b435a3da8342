import { amountOf, givenAmount, paiseOf } from '@/core/domain/amount';
import type { Booking, CancellationTerms, GuestDetail } from '@/core/domain/bookings/booking';
import type { BookingStatus } from '@/core/domain/enums';
import { isFound, personName } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import { ownTerms, termsTitle } from '../audit-rules';

export const STATUS_TABS = [
  { value: 'all', label: 'All' },
  { value: 'confirmed', label: 'Confirmed' },
  { value: 'pending', label: 'Pending' },
  { value: 'cancelled', label: 'Cancelled' },
  { value: 'completed', label: 'Completed' },
] as const satisfies { value: BookingStatus | 'all'; label: string }[];
export type StatusTab = (typeof STATUS_TABS)[number]['value'];

export const hotelOf = ({ hotel, hotelName }: Booking) => hotel.name || hotelName;
export const roomOf = ({ room, roomType }: Booking) => room.roomType || roomType || 'Standard Room';
export const totalOf = ({ totalAmount, grandTotal }: Booking) => totalAmount ?? grandTotal;

export const matchingBookings = (bookings: Booking[], search: string) =>
  bookings.filter((booking) => {
    const { bookingReference, guestFirstName, guestLastName, guestName, guestEmail, guestDetails } = booking;
    const others = guestDetails.flatMap(({ firstName, lastName, email }) => [firstName, lastName, email]);
    const own = [bookingReference, guestFirstName, guestLastName, guestName, guestEmail, hotelOf(booking)];
    return isFound(search, [...own, ...others]);
  });

type Guest = Pick<GuestDetail, 'firstName' | 'lastName' | 'email' | 'phone'>;

/** Everybody on the booking, or at least whoever made it. */
export function guestsOf(booking: Booking): Guest[] {
  const { guestDetails, guestFirstName, guestLastName, guestName, guestEmail, guestPhone } = booking;
  if (guestDetails.length > 0) return guestDetails;
  const firstName = guestFirstName || (!guestLastName && guestName) || 'Guest';
  return [{ firstName, lastName: guestLastName, email: guestEmail, phone: guestPhone }];
}

/** With the telephone number of the lead guest, not that of whoever booked. */
export function guestLine(booking: Booking): string {
  const [lead] = guestsOf(booking);
  return `${lead ? personName(lead) : 'Guest'} (${booking.guestDetails[0]?.phone || 'No phone'})`;
}

/** What is still to be paid; null when nobody knows what the stay costs. */
export function balanceOf(booking: Booking): number | null {
  if (booking.status === 'cancelled') return 0;
  const total = givenAmount(totalOf(booking));
  if (total === null) return null;
  return Math.max(0, paiseOf(total - amountOf(booking.amountPaid))) / 100;
}

/** On the single booking, where only a confirmed one needs no second look. */
export function detailTone(status: Booking['status']): Tone {
  if (status === 'confirmed') return 'success';
  return status === 'cancelled' ? 'danger' : 'warning';
}

/** What the guest agreed to when booking. */
export function bookingTerms({ metadata, effectivePolicy }: Booking): { title: string; text: string } {
  const terms: CancellationTerms =
    metadata.effectivePolicy ?? effectivePolicy ?? ownTerms(metadata, 'Standard policy applies.');
  return {
    title: termsTitle(terms),
    text: terms.cancellationDescription || 'Standard hotel cancellation terms applied.',
  };
}
