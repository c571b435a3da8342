/*
 * Lets signed-in accounts list, read and cancel bookings, and lets a hotel's people confirm and
 * close them. Each route for a single booking goes through bookingOf, which finds the booking and
 * refuses strangers; routes for the hotel alone add managedBooking on top. The changes are made on
 * the stored reservation itself, after the checks have passed. What is sent back depends on the
 * reader: managers of the hotel get forHotel, everybody else gets forGuest.
 */
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import type { Account } from '../accounts/accounts';
import type { Reservation } from '../bookings/booking-types';
import { bookingRecords, forGuest } from '../bookings/bookings';
import { cancelByGuest, cancelByHotel } from '../bookings/cancellation';
import { hotelDate } from '../dates';
import { guestOfBooking } from '../desk/guests/guests';
import { paidOn, paymentStatusOf } from '../desk/stay-view';
import { manages } from '../hotels/hotel-access';
import { hotelRecords } from '../hotels/hotels';
import { body, Failure, ID, ok, pageOf, read, text } from '../http';
import type { World } from '../world';

/** The booking as the hotel sees it: with what is known of the guest, and what was paid at the desk. */
function forHotel(world: World, reservation: Reservation): Reservation['booking'] {
  const { booking } = reservation;
  const { firstName, lastName, email, phone, nationality, idType, idNumber } = guestOfBooking(
    world,
    reservation,
  );
  // An identity number is passed on only when it is that of a passport; for other kinds of
  // document the field stays empty.
  const lead = {
    firstName,
    lastName: lastName ?? '',
    email: email ?? '',
    phone: phone ?? '',
    nationality: nationality ?? '',
    passportNumber: idType === 'passport' ? (idNumber ?? '') : '',
  };
  // A copy is sent, so the stored booking keeps its own fields. Guest details on the booking win
  // over the lead guest built above, while the amount paid and the payment status are worked out
  // anew and replace the stored ones.
  return {
    ...booking,
    guestDetails: booking.guestDetails ?? [lead],
    amountPaid: paidOn(world, reservation),
    paymentStatus: paymentStatusOf(world, reservation),
  };
}

export function bookingManagementRoutes(world: World): Hono {
  const routes = new Hono();

  function managesHotelOf(account: Account, { hotelId }: Reservation): boolean {
    const hotel = hotelRecords(world).hotels.find(({ id }) => id === hotelId);
    // A booking whose hotel is no longer found can be managed by a super admin only.
    return hotel ? manages(account, hotel) : account.role === 'super_admin';
  }

  const isOwn = (account: Account, { accountId }: Reservation) => accountId === account.id;

  const shown = (account: Account, reservation: Reservation) =>
    managesHotelOf(account, reservation) ? forHotel(world, reservation) : forGuest(reservation);

  /** A hotel's people find the bookings of their hotels here, everybody else those that they made. */
  routes.get('/bookings', (c) => {
    const account = world.signedIn(c);
    const { status, search = '' } = c.req.query();
    // An empty search matches every booking, as each text includes the empty string.
    const wanted = search.trim().toLowerCase();
    // Someone who manages one hotel and has booked at another finds both kinds here. The newest
    // booking comes first, and since filter made a new array, sorting leaves the stored list in
    // its order.
    const found = bookingRecords(world)
      .reservations.filter(
        (reservation) => isOwn(account, reservation) || managesHotelOf(account, reservation),
      )
      .filter(({ booking }) => {
        const { bookingReference, guestName, guestEmail, guestPhone = '', hotelName } = booking;
        // The fields are joined with spaces into one text, so a search can also run across two
        // neighbours, such as reference and guest name. The status must match exactly.
        return (
          (!status || booking.status === status) &&
          `${bookingReference} ${guestName} ${guestEmail} ${guestPhone} ${hotelName}`
            .toLowerCase()
            .includes(wanted)
        );
      })
      .sort((one, other) => other.booking.createdAt.localeCompare(one.booking.createdAt));
    const page = pageOf(c, found, { most: 200 });
    // Only the bookings of the requested page are prepared, each by its own hotel, so one page can
    // hold both views.
    return ok(c, { ...page, data: page.data.map((reservation) => shown(account, reservation)) });
  });

  function bookingOf(c: Context): { account: Account; reservation: Reservation } {
    const account = world.signedIn(c);
    const reservation = bookingRecords(world).reservations.find(
      ({ booking }) => booking.id === c.req.param('id'),
    );
    if (!reservation) throw new Failure(404, 'Booking not found.');
    // Having made the booking or managing its hotel is enough; only those with neither are turned
    // away.
    if (!isOwn(account, reservation) && !managesHotelOf(account, reservation)) {
      throw new Failure(403, 'This booking belongs to somebody else.');
    }
    return { account, reservation };
  }

  /** A booking at one of the sender's hotels. */
  function managedBooking(c: Context): Reservation {
    const { account, reservation } = bookingOf(c);
    // Guests get past bookingOf with their own booking, so this second check keeps them from
    // confirming or closing it themselves.
    if (!managesHotelOf(account, reservation)) throw new Failure(403, 'Only the hotel can do that.');
    return reservation;
  }

  routes.get(`/bookings/${ID}`, (c) => {
    const { account, reservation } = bookingOf(c);
    return ok(c, shown(account, reservation));
  });

  routes.patch(`/bookings/${ID}/confirm`, (c) => {
    const reservation = managedBooking(c);
    const { booking } = reservation;
    // Only a pending booking can be confirmed, so a second request gets a 409 and the first
    // confirmedAt stays.
    if (booking.status !== 'pending') {
      throw new Failure(409, `This booking is ${booking.status.replace('_', ' ')} already.`);
    }
    booking.status = 'confirmed';
    booking.confirmedAt = world.now().toISOString();
    return ok(c, forHotel(world, reservation));
  });

  routes.patch(`/bookings/${ID}/status`, async (c) => {
    const reservation = managedBooking(c);
    const { booking, stays } = reservation;
    const { status } = read(
      z.object({ status: z.enum(['completed', 'no_show'], 'A booking can only be completed or a no-show.') }),
      await body(c),
    );
    if (booking.status !== 'confirmed' && booking.status !== 'modified') {
      throw new Failure(409, `This booking is ${booking.status.replace('_', ' ')}, not confirmed.`);
    }
    // Dates are compared as text, which works as long as both are written year first. On the day
    // of arrival itself the change is allowed.
    if (booking.checkInDate > hotelDate(world.now())) {
      throw new Failure(409, `This stay begins on ${booking.checkInDate} only.`);
    }
    // One stay still checked in blocks both outcomes, since completing would otherwise mark it as
    // checked out below without the front desk.
    if (stays.some((stay) => stay.status === 'checked_in')) {
      throw new Failure(409, 'The guests are in the house. Please check them out at the front desk.');
    }
    // A single stay that was checked out proves that somebody came, even if the other rooms were
    // never used.
    if (status === 'no_show' && stays.some((stay) => stay.status === 'checked_out')) {
      throw new Failure(409, 'The guests have been here, so this is no no-show.');
    }
    booking.status = status;
    // Completing closes each stay along with the booking. A no-show leaves the stays as they are.
    if (status === 'completed') for (const stay of stays) stay.status = 'checked_out';
    return ok(c, forHotel(world, reservation));
  });

  routes.patch(`/bookings/${ID}/cancel`, async (c) => {
    const { account, reservation } = bookingOf(c);
    const reason = text((await body(c)).reason);
    if (!reason) throw new Failure(400, 'Please enter a cancellation reason.');
    // Managing the hotel comes first: a manager who made the booking personally still cancels it
    // as the hotel.
    if (managesHotelOf(account, reservation)) cancelByHotel(world, reservation, reason);
    else cancelByGuest(world, reservation, reason);
    return ok(c, shown(account, reservation));
  });

  return routes;
}
