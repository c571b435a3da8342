import type { Reservation } from '../../bookings/booking-types';

/** A travel agent on the platform made the booking, and settles the room unless something is to be paid at the hotel. */
export const isAgentBooking = ({ booking }: Reservation): boolean => Boolean(booking.travelAgent);

/** Who pays for the room. Everything else is on the guest's own bill. */
export function roomPayer(reservation: Reservation): {
  type: 'guest' | 'company' | 'agent';
  name: string;
} {
  const { booking, paymentOption } = reservation;
  if (booking.travelAgent && paymentOption === 'full_prepayment') {
    return { type: 'agent', name: booking.travelAgent.companyName ?? 'Travel agent' };
  }
  const company = booking.metadata.companyName || booking.metadata.offline?.sourceDetail;
  return booking.bookingSource === 'corporate' && company
    ? { type: 'company', name: company }
    : { type: 'guest', name: booking.guestName };
}
