import { Hono } from 'hono';
import { z } from 'zod';
import type { Account } from '../accounts/accounts';
import { hotelDate } from '../dates';
import { offerFor } from '../hotels/hotels';
import { body, Failure, ok, read, text } from '../http';
import { once } from '../once';
import type { World } from '../world';
import { agencyOf, byAgency } from './agency';
import { partyFits, restrictions } from './availability';
import type { Reservation } from './booking-types';
import { bookingRecords, forGuest, provenReservation } from './bookings';
import { cancelByGuest } from './cancellation';
import { holdFor } from './holds';
import { newReservation } from './new-reservation';
import { discountedPrice, type Customer } from './promotions/promotions';
import { paymentPolicy, stayPricing } from './stay-price';
import { readStay } from './stay-request';

const required = z.string().trim().min(1);
const optional = z.string().trim().optional();

const bookingRequest = z.object({
  /** The room category's usual plan when left out. */
  ratePlanId: optional,
  roomId: required,
  guestFirstName: required,
  guestLastName: required,
  guestEmail: z.string().trim().toLowerCase().pipe(z.email('Please enter a valid e-mail address.')),
  guestPhone: required,
  specialRequests: optional,
  paymentOption: z.enum(['full_prepayment', 'partial_deposit', 'pay_at_hotel']),
  holdId: optional,
  holdToken: optional,
  companyName: optional,
  gstin: optional,
  couponCode: optional,
  guestDetails: z.array(z.record(z.string(), z.string())).optional(),
  paymentMethod: z.enum(['cashfree', 'bank_transfer', 'pay_at_hotel']).optional(),
  utrNumber: optional,
});

export function bookingRoutes(world: World): Hono {
  const routes = new Hono();

  world.beforeDeletion.push((account) => {
    const today = hotelDate(world.now());
    const upcoming = bookingRecords(world).reservations.some(
      ({ accountId, booking }) =>
        accountId === account.id &&
        (booking.status === 'confirmed' || booking.status === 'pending') &&
        booking.checkOutDate >= today,
    );
    if (upcoming) throw new Failure(409, 'You have upcoming bookings. Cancel or complete them first.');
  });

  const byReference = (reference: string) =>
    bookingRecords(world).reservations.find(
      ({ booking }) => booking.bookingReference === reference.trim().toUpperCase(),
    );

  routes.post('/bookings/calculate', async (c) => {
    const input = await body(c);
    const offer = offerFor(world, text(input.roomId), text(input.ratePlanId));
    const stay = readStay(world, input);
    if (!partyFits(world, offer, stay)) {
      throw new Failure(400, `${stay.numRooms} × ${offer.room.roomType} does not fit your party.`);
    }
    const account = world.maybeSignedIn(c);
    const customer: Customer = { account, email: account?.email, phone: account?.phoneNumber };
    const price = discountedPrice(world, offer, stay, customer, text(input.couponCode));
    const netRate = account?.role === 'travel_agent' ? { netRate: price.price.subtotal } : {};
    return ok(c, { ...stayPricing(world, offer, stay, price), ...netRate });
  });

  function book(input: Record<string, unknown>, account: Account | undefined): Reservation {
    const request = read(bookingRequest, input);
    const { guestEmail, couponCode, paymentOption } = request;
    const offer = offerFor(world, request.roomId, request.ratePlanId);
    const agent = account?.role === 'travel_agent' ? account : undefined;
    const stay = readStay(world, input);
    const customer: Customer = { account, email: guestEmail, phone: request.guestPhone };
    const { price, deal, coupon } = discountedPrice(world, offer, stay, customer, couponCode);
    if (!paymentPolicy(world, offer, stay, price.total).availableOptions?.includes(paymentOption)) {
      throw new Failure(400, 'This rate cannot be paid that way.');
    }
    const wanted = { ...stay, roomId: offer.room.id };
    const hold = request.holdId ? holdFor(world, request.holdId, request.holdToken, wanted) : undefined;
    const [reason] = restrictions(world, offer, stay, hold);
    if (reason) throw new Failure(409, `${reason}.`);

    const buyer = agent ? { ...request, ...agencyOf(agent) } : request;
    const booked: Reservation = {
      ...newReservation(world, world.id(), world.now(), offer, stay, price, paymentOption, buyer),
      accessToken: world.id(),
      accountId: account?.id,
      promotionIds: [deal, coupon].flatMap((offer) => (offer ? [offer.id] : [])),
    };
    const reservation = agent ? byAgency(booked, agent, request) : booked;
    const { reservations, holds } = bookingRecords(world);
    reservations.push(reservation);
    if (hold) holds.splice(holds.indexOf(hold), 1);
    const { bookingReference, hotelName } = reservation.booking;
    world.send({
      to: guestEmail,
      about: 'booking',
      subject: `Booking ${bookingReference} received`,
      text: `We have your booking ${bookingReference} at ${hotelName}, from ${stay.checkInDate} to ${stay.checkOutDate}.`,
    });
    return reservation;
  }

  routes.post('/bookings', async (c) => {
    const input = await body(c);
    const account = world.maybeSignedIn(c);
    const who = account?.id ?? text(input.guestEmail).toLowerCase();
    const { booking, accessToken } = once(world, ['booking', who], text(input.idempotencyKey), () =>
      book(input, account),
    );
    return ok(c, { ...booking, metadata: { ...booking.metadata, accessToken } }, 201);
  });

  routes.get('/bookings/reference/:reference', (c) => {
    const reservation = byReference(c.req.param('reference'));
    return ok(c, forGuest(provenReservation(world, c, reservation, c.req.query())));
  });

  routes.post('/bookings/reference/:reference/cancel', async (c) => {
    const input = await body(c);
    const reservation = provenReservation(world, c, byReference(c.req.param('reference')), input);
    const reason = text(input.reason);
    if (!reason) throw new Failure(400, 'Please tell us why you are cancelling.');
    cancelByGuest(world, reservation, reason);
    return ok(c, forGuest(reservation));
  });

  return routes;
}
