import type { Context } from 'hono';
import { Failure, text } from '../http';
import { records, type World } from '../world';
import type { Hold, PaymentOrder, Reservation } from './booking-types';
import { sampleBookings } from './sample-bookings';
import { fortHouseBookings } from './sample-fort-house';

/** Every booking, whoever made it and however, and what is on its way to become one. */
export const bookingRecords = records((world) => ({
  reservations: [...sampleBookings(world), ...fortHouseBookings(world)],
  holds: [] as Hold[],
  orders: [] as PaymentOrder[],
}));

/** The booking, for whoever made it or can name its token or e-mail address. Others learn nothing of it. */
export function provenReservation(
  world: World,
  c: Context,
  reservation: Reservation | undefined,
  proof: Record<string, unknown>,
): Reservation {
  const account = world.maybeSignedIn(c);
  const proven =
    reservation &&
    ((account && account.id === reservation.accountId) ||
      proof.accessToken === reservation.accessToken ||
      // A booking taken by phone may have no address at all, which proves nothing.
      (reservation.booking.guestEmail !== '' &&
        text(proof.guestEmail).toLowerCase() === reservation.booking.guestEmail));
  if (!proven) throw new Failure(404, 'We found no such booking. Please check the reference and the e-mail.');
  return reservation;
}

/** The booking without the notes that the hotel's people made for themselves. */
export function forGuest({ booking }: Reservation): Reservation['booking'] {
  return { ...booking, metadata: { ...booking.metadata, offline: undefined } };
}
