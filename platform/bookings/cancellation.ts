import { hotelTime } from '../dates';
import { hotelRecords } from '../hotels/hotels';
import { Failure, withId } from '../http';
import { inWords, toPaise } from '../money';
import type { World } from '../world';
import type { Reservation } from './booking-types';

/** What the guest gets back by the terms that were in force when the stay was booked. */
function refundOf({ booking }: Reservation, arrival: Date, now: Date): number {
  const { cancellationHours, refundPercent } = booking.metadata.effectivePolicy ?? {};
  const hoursLeft = (arrival.getTime() - now.getTime()) / 3_600_000;
  const percent = hoursLeft >= (cancellationHours ?? 0) ? (refundPercent ?? 0) : 0;
  return toPaise((booking.amountPaid * percent) / 100);
}

function arrivalOf(world: World, { booking, hotelId }: Reservation): Date {
  const { checkInTime } = withId(hotelRecords(world).hotels, hotelId, 'Hotel');
  return hotelTime(booking.checkInDate, checkInTime);
}

function cancel(world: World, reservation: Reservation, reason: string): void {
  const { booking } = reservation;
  const now = world.now();
  const refund = refundOf(reservation, arrivalOf(world, reservation), now);
  booking.status = 'cancelled';
  reservation.cancelled = { at: now.toISOString(), reason };
  if (refund > 0) {
    booking.paymentStatus = refund === booking.amountPaid ? 'refunded' : 'partially_refunded';
  }
  if (!booking.guestEmail) return;
  world.send({
    to: booking.guestEmail,
    about: 'cancellation',
    subject: `Booking cancelled: ${booking.hotelName}`,
    text: `Your booking ${booking.bookingReference} was cancelled.${refund > 0 ? ` Your refund of ${inWords(refund, booking.currency)} reaches you in 5 to 7 working days.` : ''}`,
  });
}

const hasArrived = ({ stays }: Reservation) => stays.some(({ status }) => status !== 'reserved');

/** A guest can cancel until the stay begins. Asked again, it stays cancelled. */
export function cancelByGuest(world: World, reservation: Reservation, reason: string): void {
  const { status } = reservation.booking;
  if (status === 'cancelled') return;
  const begun = hasArrived(reservation) || arrivalOf(world, reservation) <= world.now();
  if (begun || (status !== 'confirmed' && status !== 'pending')) {
    throw new Failure(409, 'This stay has begun or is over. Please speak to the hotel.');
  }
  cancel(world, reservation, reason);
}

/** The hotel can cancel as long as nobody has checked in. */
export function cancelByHotel(world: World, reservation: Reservation, reason: string): void {
  const { status } = reservation.booking;
  if (status === 'cancelled') return;
  if (status === 'completed' || hasArrived(reservation)) {
    throw new Failure(409, 'The guests have been here already, so this booking can’t be cancelled.');
  }
  cancel(world, reservation, reason);
}
