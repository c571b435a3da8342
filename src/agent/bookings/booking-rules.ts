import type { Booking, GuestDetail } from '@/core/domain/bookings/booking';
import { BookingStatus } from '@/core/domain/enums';
import { isFound, personName } from '@/core/format/words';

export const BOOKING_STATUS_CHIPS = [
  { value: 'all', label: 'All' },
  { value: BookingStatus.CONFIRMED, label: 'Confirmed' },
  { value: BookingStatus.PENDING, label: 'Pending' },
  { value: BookingStatus.CANCELLED, label: 'Cancelled' },
  { value: BookingStatus.COMPLETED, label: 'Completed' },
] as const;
export type StatusChip = (typeof BOOKING_STATUS_CHIPS)[number]['value'];

export function clientName({ guestDetails, guestFirstName, guestLastName }: Booking): string {
  const [lead] = guestDetails;
  return lead ? personName(lead) : `${guestFirstName || 'Client'} ${guestLastName || ''}`.trim();
}

export function guestsOf(
  booking: Booking,
): Pick<GuestDetail, 'firstName' | 'lastName' | 'email' | 'phone'>[] {
  const { guestDetails, guestFirstName, guestLastName, guestEmail, guestPhone } = booking;
  if (guestDetails.length > 0) return guestDetails;
  return [
    { firstName: guestFirstName || 'Client', lastName: guestLastName, email: guestEmail, phone: guestPhone },
  ];
}

/** The bookings in which the text occurs just as typed, blanks included. */
export function matchingBookings(bookings: Booking[], typed: string): Booking[] {
  return bookings.filter(({ bookingReference, hotel, guestDetails, ...booking }) =>
    isFound(typed, [
      bookingReference,
      hotel.name,
      booking.guestFirstName,
      booking.guestLastName,
      booking.guestEmail,
      ...guestDetails.flatMap(({ firstName, lastName, email }) => [firstName, lastName, email]),
    ]),
  );
}

/** Nothing is confirmed to a client that still waits for its payment. */
const SHARED_TITLES: Partial<Record<BookingStatus, string>> = {
  confirmed: 'Booking Confirmation',
  cancelled: 'Booking Cancelled',
};

/** For the client. */
export function confirmationText(booking: Booking): string {
  return [
    `Talvor Razedo ${SHARED_TITLES[booking.status] ?? 'Booking'}`,
    `Reference: ${booking.bookingReference}`,
    `Hotel: ${booking.hotel.name}`,
    `Dates: ${booking.checkInDate} to ${booking.checkOutDate}`,
    `Guest: ${booking.guestFirstName} ${booking.guestLastName}`,
  ].join('\n');
}
