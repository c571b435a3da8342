import { Hono, type Context } from 'hono';
import { z } from 'zod';
import type { OfferedPaymentOption } from '../../src/core/domain/booking';
import { hotelDate, hotelTime } from '../dates';
import { holdFor } from './holds';
import { body, Failure, ok, text } from '../http';
import { discountedPrice, type Customer } from '../hotels/promotions';
import { effectivePolicy, paymentPolicy, stayPricing, toPaise, type StayPrice } from '../hotels/stay-price';
import {
  offerOf,
  partyFits,
  read,
  readStay,
  restrictions,
  withId,
  type Offer,
  type Reservation,
  type Stay,
  type Stays,
} from '../hotels/stays';

const required = z.string().trim().min(1);
const optional = z.string().trim().optional();

const bookingRequest = z.object({
  ratePlanId: required,
  roomId: required,
  guestFirstName: required,
  guestLastName: required,
  guestEmail: z.string().trim().toLowerCase().pipe(z.email('Please enter a valid e-mail address.')),
  guestPhone: required,
  specialRequests: optional,
  paymentOption: z.enum(['full_prepayment', 'partial_deposit', 'pay_at_hotel']),
  holdId: optional,
  holdToken: optional,
  idempotencyKey: optional,
  companyName: optional,
  gstin: optional,
  couponCode: optional,
});

const paging = z.object({
  page: z.coerce.number().int().min(1).default(1),
  limit: z.coerce.number().int().min(1).max(100).default(20),
});

type Guest = Pick<
  z.output<typeof bookingRequest>,
  | 'guestFirstName'
  | 'guestLastName'
  | 'guestEmail'
  | 'guestPhone'
  | 'specialRequests'
  | 'companyName'
  | 'gstin'
>;

export function newReservation(
  id: string,
  now: Date,
  offer: Offer,
  stay: Stay,
  price: StayPrice,
  paymentOption: OfferedPaymentOption,
  guest: Guest,
): Omit<Reservation, 'accessToken'> {
  const { hotel, room, plan } = offer;
  const { companyName, gstin, ...person } = guest;
  const confirmed = paymentOption === 'pay_at_hotel';
  return {
    booking: {
      id,
      bookingReference: `TLV-${Number.parseInt(id.slice(-12), 16).toString(36).slice(-6).padStart(6, '0').toUpperCase()}`,
      status: confirmed ? 'confirmed' : 'pending',
      paymentStatus: 'pending',
      bookingSource: 'direct',
      createdAt: now.toISOString(),
      confirmedAt: confirmed ? now.toISOString() : null,
      checkInDate: stay.checkInDate,
      checkOutDate: stay.checkOutDate,
      nightsCount: price.nights.length,
      numRooms: stay.numRooms,
      numAdults: stay.numAdults,
      numChildren: stay.children.length,
      mealPlan: plan.mealPlan,
      ...person,
      guestName: `${guest.guestFirstName} ${guest.guestLastName}`,
      hotel: {
        name: hotel.name,
        addressLine1: hotel.addressLine1,
        city: hotel.city,
        state: hotel.state,
        country: hotel.country,
        postalCode: hotel.postalCode,
        phone: hotel.phoneNumber,
        email: hotel.email,
      },
      hotelName: hotel.name,
      room: { roomType: room.roomType },
      roomType: room.roomType,
      ratePlanName: plan.name,
      currency: hotel.currency,
      totalRoomAmount: price.roomPrice,
      subtotal: price.subtotal,
      discountAmount: price.dealDiscount + price.couponDiscount,
      taxAmount: price.taxAmount,
      grandTotal: price.total,
      totalAmount: price.total,
      amountPaid: 0,
      metadata: { effectivePolicy: effectivePolicy(offer), companyName, gstin },
    },
    hotelId: hotel.id,
    roomId: room.id,
    paymentOption,
    deposit: Number(paymentPolicy(offer, price.total).options?.partial_deposit?.dueNow ?? 0),
  };
}

/** The booking, for whoever made it or can name its token or e-mail address. Others learn nothing of it. */
export function provenReservation(
  { world }: Stays,
  c: Context,
  reservation: Reservation | undefined,
  proof: Record<string, unknown>,
): Reservation {
  const account = world.maybeSignedIn(c);
  const proven =
    reservation &&
    ((account && account.id === reservation.accountId) ||
      proof.accessToken === reservation.accessToken ||
      text(proof.guestEmail).toLowerCase() === reservation.booking.guestEmail);
  if (!proven) throw new Failure(404, 'We found no such booking. Please check the reference and the e-mail.');
  return reservation;
}

/** What the guest gets back by the terms that were in force when the stay was booked. */
function refundOf({ booking }: Reservation, checkInTime: string, now: Date): number {
  const { cancellationHours, refundPercent } = booking.metadata.effectivePolicy ?? {};
  const hoursLeft = (hotelTime(booking.checkInDate, checkInTime).getTime() - now.getTime()) / 3_600_000;
  const percent = hoursLeft >= (cancellationHours ?? 0) ? (refundPercent ?? 0) : 0;
  return toPaise((booking.amountPaid * percent) / 100);
}

function cancel(stays: Stays, reservation: Reservation): void {
  const { booking, hotelId } = reservation;
  if (booking.status === 'cancelled') return;
  const now = stays.world.now();
  const { checkInTime } = withId(stays.hotels, hotelId, 'Hotel');
  const begun = hotelTime(booking.checkInDate, checkInTime) <= now;
  if (begun || (booking.status !== 'confirmed' && booking.status !== 'pending')) {
    throw new Failure(409, 'This stay has begun or is over. Please speak to the hotel.');
  }
  const refund = refundOf(reservation, checkInTime, now);
  booking.status = 'cancelled';
  if (refund > 0) {
    booking.paymentStatus = refund === booking.amountPaid ? 'refunded' : 'partially_refunded';
  }
  stays.world.send({
    to: booking.guestEmail,
    about: 'cancellation',
    subject: `Booking cancelled: ${booking.hotelName}`,
    text: `Your booking ${booking.bookingReference} was cancelled.${refund > 0 ? ` Your refund of ₹${refund.toLocaleString('en-IN')} reaches you in 5 to 7 working days.` : ''}`,
  });
}

export function bookingsRoutes(stays: Stays): Hono {
  const { world, reservations } = stays;
  const routes = new Hono();

  world.beforeDeletion.push((account) => {
    const today = hotelDate(world.now());
    const upcoming = reservations.some(
      ({ accountId, booking }) =>
        accountId === account.id &&
        (booking.status === 'confirmed' || booking.status === 'pending') &&
        booking.checkOutDate >= today,
    );
    if (upcoming) throw new Failure(409, 'You have upcoming bookings. Cancel or complete them first.');
  });

  const byReference = (reference: string) =>
    reservations.find(({ booking }) => booking.bookingReference === reference.trim().toUpperCase());

  routes.post('/bookings/calculate', async (c) => {
    const input = await body(c);
    const offer = offerOf(stays, text(input.ratePlanId));
    const stay = readStay(world, input);
    if (!partyFits(offer.room, stay)) {
      throw new Failure(400, `${stay.numRooms} × ${offer.room.roomType} does not fit your party.`);
    }
    const account = world.maybeSignedIn(c);
    const customer: Customer = { account, email: account?.email };
    const { price, deal, coupon } = discountedPrice(stays, offer, stay, customer, text(input.couponCode));
    return ok(c, stayPricing(offer, stay, price, deal, coupon));
  });

  routes.post('/bookings', async (c) => {
    const input = await body(c);
    const request = read(bookingRequest, input);
    const account = world.maybeSignedIn(c);
    const reply = ({ booking, accessToken }: Reservation) =>
      ok(c, { ...booking, metadata: { ...booking.metadata, accessToken } }, 201);

    const { idempotencyKey, guestEmail, couponCode } = request;
    const earlier = reservations.find(
      (one) =>
        idempotencyKey &&
        one.idempotencyKey === idempotencyKey &&
        (account ? one.accountId === account.id : one.booking.guestEmail === guestEmail && !one.accountId),
    );
    if (earlier) return reply(earlier);

    const offer = offerOf(stays, request.ratePlanId);
    const stay = readStay(world, input);
    const customer: Customer = { account, email: guestEmail };
    const { price, coupon } = discountedPrice(stays, offer, stay, customer, couponCode);
    if (!paymentPolicy(offer, price.total).availableOptions?.includes(request.paymentOption)) {
      throw new Failure(400, 'This rate cannot be paid that way.');
    }
    const wanted = { ...stay, roomId: offer.room.id };
    const hold = request.holdId ? holdFor(stays, request.holdId, request.holdToken, wanted) : undefined;
    const otherHolds = stays.holds.filter((one) => one !== hold);
    const [reason] = restrictions({ ...stays, holds: otherHolds }, offer, stay);
    if (reason) throw new Failure(409, `${reason}.`);

    const reservation: Reservation = {
      ...newReservation(world.id(), world.now(), offer, stay, price, request.paymentOption, request),
      accessToken: world.id(),
      accountId: account?.id,
      idempotencyKey,
      couponCode: coupon?.code,
    };
    reservations.push(reservation);
    if (hold) stays.holds.splice(stays.holds.indexOf(hold), 1);
    const { bookingReference, hotelName } = reservation.booking;
    world.send({
      to: guestEmail,
      about: 'booking',
      subject: `Booking ${bookingReference} received`,
      text: `We have your booking ${bookingReference} at ${hotelName}, from ${stay.checkInDate} to ${stay.checkOutDate}.`,
    });
    return reply(reservation);
  });

  routes.get('/bookings', (c) => {
    const account = world.signedIn(c);
    const { page, limit } = read(paging, c.req.query());
    const own = reservations
      .filter(({ accountId }) => accountId === account.id)
      .map(({ booking }) => booking)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
    return ok(c, {
      data: own.slice((page - 1) * limit, page * limit),
      total: own.length,
      page,
      limit,
      totalPages: Math.ceil(own.length / limit),
    });
  });

  routes.get('/bookings/reference/:reference', (c) => {
    const reservation = byReference(c.req.param('reference'));
    return ok(c, provenReservation(stays, c, reservation, c.req.query()).booking);
  });

  routes.post('/bookings/reference/:reference/cancel', async (c) => {
    const input = await body(c);
    const reservation = provenReservation(stays, c, byReference(c.req.param('reference')), input);
    if (!text(input.reason)) throw new Failure(400, 'Please tell us why you are cancelling.');
    cancel(stays, reservation);
    return ok(c, reservation.booking);
  });

  return routes;
}
