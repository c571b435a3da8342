import { Hono } from 'hono';
import type { DeskBooking, DeskBookingEntry } from '../../src/ops/core/records/desk-booking';
import type { Reservation } from '../bookings/booking-types';
import { bookingRecords } from '../bookings/bookings';
import { stayStatus } from '../bookings/stays';
import { Failure, ID, ok, pageOf } from '../http';
import { needs, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { isAgentBooking, roomPayer } from './folios/billing';
import { guestOfStay } from './guests/guests';
import { dueOn, paidOn, paymentStatusOf, unitOf } from './stay-view';

function entry(world: World, reservation: Reservation): DeskBookingEntry {
  const { booking } = reservation;
  return {
    id: booking.id,
    reference: booking.bookingReference,
    guestName: booking.guestName,
    status: booking.status,
    source: booking.bookingSource ?? 'direct',
    roomType: booking.roomType,
    numRooms: booking.numRooms,
    checkInDate: booking.checkInDate,
    checkOutDate: booking.checkOutDate,
    nights: booking.nightsCount ?? 0,
    adults: booking.numAdults ?? 0,
    children: booking.numChildren ?? 0,
    balance: isAgentBooking(reservation) ? null : owedOn(world, reservation),
    currency: booking.currency,
    createdAt: booking.createdAt,
  };
}

/** Nothing more is due from who doesn't come. */
function owedOn(world: World, reservation: Reservation): number {
  const { status } = reservation.booking;
  return status === 'cancelled' || status === 'no_show' ? 0 : dueOn(world, reservation);
}

function detail(world: World, reservation: Reservation): DeskBooking {
  const { booking, cancelled, stays } = reservation;
  const payer = roomPayer(reservation);
  const lead = {
    firstName: booking.guestFirstName,
    lastName: booking.guestLastName,
    phone: booking.guestPhone || null,
    email: booking.guestEmail || null,
  };
  const others = stays
    .filter(({ guestId }) => guestId)
    .map((stay) => guestOfStay(world, { reservation, stay }))
    .filter(({ firstName, lastName }) => firstName !== lead.firstName || (lastName ?? '') !== lead.lastName);
  return {
    ...entry(world, reservation),
    isAgentBooking: isAgentBooking(reservation),
    mealPlan: booking.mealPlan,
    billing: {
      billTo: payer.type,
      partyName: payer.type === 'guest' ? null : payer.name,
      arrangement: payer.type === 'guest' ? reservation.paymentOption : 'bill_to_account',
    },
    confirmedAt: booking.confirmedAt,
    cancelledAt: cancelled?.at,
    cancellationReason: cancelled?.reason,
    specialRequests: booking.specialRequests,
    paymentOption: reservation.paymentOption,
    paymentStatus: paymentStatusOf(world, reservation),
    totalAmount: booking.totalAmount,
    amountPaid: paidOn(world, reservation),
    guests: [
      lead,
      ...others.map(({ firstName, lastName, phone, email }) => ({ firstName, lastName, phone, email })),
    ],
    stays:
      booking.status === 'cancelled' || booking.status === 'no_show'
        ? []
        : stays.map((stay) => {
            const unit = unitOf(world, stay.roomUnitId);
            return {
              id: stay.id,
              roomIndex: stay.roomIndex,
              categoryName: booking.roomType,
              arrivalDate: booking.checkInDate,
              departureDate: booking.checkOutDate,
              status: stayStatus({ reservation, stay }),
              room: unit ? { number: unit.number } : null,
            };
          }),
  };
}

/** Every booking of the property, wherever it came from. */
export function deskBookingRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const bookingsOf = (hotelId: string) =>
    bookingRecords(world).reservations.filter((reservation) => reservation.hotelId === hotelId);

  routes.get('/front-desk/bookings', needs('frontdesk.view'), (c) => {
    const { status, search = '' } = c.req.query();
    const wanted = search.trim().toLowerCase();
    const found = bookingsOf(c.var.property.id)
      .filter(({ booking }) => !status || booking.status === status)
      .filter(({ booking: { bookingReference, guestName, guestPhone, guestEmail } }) =>
        [bookingReference, guestName, guestPhone, guestEmail].some((value) =>
          value?.toLowerCase().includes(wanted),
        ),
      )
      .sort((one, other) => other.booking.createdAt.localeCompare(one.booking.createdAt));
    const page = pageOf(c, found);
    return ok(c, { ...page, data: page.data.map((reservation) => entry(world, reservation)) });
  });

  routes.get(`/front-desk/bookings/${ID}`, needs('frontdesk.view'), (c) => {
    const found = bookingsOf(c.var.property.id).find(({ booking }) => booking.id === c.req.param('id'));
    if (!found) throw new Failure(404, 'Booking not found.');
    return ok(c, detail(world, found));
  });

  return routes;
}
