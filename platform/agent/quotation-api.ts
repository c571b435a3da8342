/*
 * Serves an agent's quotations over HTTP, from the first draft to the booking made from it.
 * Requests for one quotation find it in the list the caller may see, then change the stored record
 * in place, so nothing has to be saved back. Its state isn't stored: sharing, answering and
 * converting set fields from which quotationStatus works it out. The agent's replies go through
 * wire, which adds the net rate and markup to the view shared with the client. Conversion checks
 * everything first and writes last, so a refusal leaves no half-made booking.
 */
import { randomBytes } from 'node:crypto';
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import type { Sent } from '../../src/core/api/replies';
import type { Quotation } from '../../src/core/domain/bookings/quotation';
import type { Account } from '../accounts/accounts';
import { agencyOf, byAgency } from '../bookings/agency';
import { partyFits } from '../bookings/availability';
import { bookingRecords } from '../bookings/bookings';
import { newReservation } from '../bookings/new-reservation';
import { paymentPolicy, priceStay } from '../bookings/stay-price';
import { readStay } from '../bookings/stay-request';
import { addDays, hotelDate } from '../dates';
import { offerFor } from '../hotels/hotels';
import { body, Failure, ID, ok, read, withId } from '../http';
import type { World } from '../world';
import type { QuotationRecord } from './quotation-types';
import {
  checkIsFree,
  commonView,
  hasNewPrice,
  offerOfQuotation,
  quotationRecords,
  quotationStatus,
} from './quotations';
import { quote } from './quoted-price';

const email = z.string().trim().toLowerCase().pipe(z.email('Please enter a valid e-mail address.'));

/**
 * Dates and guests aren't described here, as readStay takes them from the same request body. Both
 * markup amounts are optional whatever the type is; quote counts a missing one as 0.
 */
const quotationInput = z.object({
  hotelId: z.string(),
  roomId: z.string(),
  ratePlanId: z.string().optional(),
  clientName: z.string().trim().min(1, 'Enter the client’s name.'),
  clientEmail: email,
  clientPhone: z.string().trim().optional(),
  markupType: z.enum(['percent', 'fixed']),
  markupPercent: z.number().min(0).max(100).optional(),
  fixedMarkupAmount: z.number().min(0).optional(),
  validDays: z.number().int().min(1).max(90).default(7),
  notes: z.string().trim().optional(),
});
/**
 * With neither recipient the share still makes a link, which the agent can pass on by hand.
 */
const recipients = z.object({ recipientEmail: email.optional(), recipientPhone: z.string().optional() });

/** Mail to these addresses never arrives. */
const BOUNCES = /@bounce\./;
/**
 * Serves both as the life of a shared link and as the new term of a declined or expired quotation
 * that is shared again.
 */
const INVITATION_DAYS = 7;

/** An agent's priced offers to clients, from the draft to the booking. */
export function quotationRoutes(world: World): Hono {
  const routes = new Hono();

  function agentOf(c: Context): Account {
    const account = world.signedIn(c);
    if (account.role !== 'travel_agent' && account.role !== 'super_admin') {
      throw new Failure(403, 'Quotations are for travel agents.');
    }
    return account;
  }

  /** An agent's own, newest first; for the administrator everybody's. */
  function ownQuotations(c: Context): QuotationRecord[] {
    const { id, role } = agentOf(c);
    // The filter makes a new array, so sorting leaves the stored order alone. The records in it
    // are the stored ones, which is why handlers can change them directly. The times are ISO
    // strings in UTC, so comparing text compares time.
    return quotationRecords(world)
      .quotations.filter(({ agentId }) => role === 'super_admin' || agentId === id)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
  }

  // Looks just in the caller's own list, so another agent's id is treated like one that doesn't
  // exist.
  const ownQuotation = (c: Context) => withId(ownQuotations(c), c.req.param('id') ?? '', 'Quotation');

  // Net rate and markup are added here and not in commonView, which would show the client the
  // agent's margin. With a net rate of 10000 and a markup of 1000 the subtotal is 11000, before
  // tax.
  function wire(quotation: QuotationRecord): Sent<Quotation> {
    const { client, price, invitation, convertedBookingId } = quotation;
    return {
      ...commonView(world, quotation),
      status: quotationStatus(world, quotation),
      clientEmail: client.email,
      clientPhone: client.phone,
      netRate: price.netRate,
      markupAmount: price.markup,
      subtotalWithMarkup: price.netRate + price.markup,
      invitationExpiry: invitation?.expiresAt ?? null,
      convertedBookingId,
    };
  }

  routes.get('/quotations', (c) => ok(c, ownQuotations(c).map(wire)));
  routes.get(`/quotations/${ID}`, (c) => ok(c, wire(ownQuotation(c))));

  routes.post('/quotations', async (c) => {
    const agent = agentOf(c);
    const input = await body(c);
    const given = read(quotationInput, input);
    const stay = readStay(world, input);
    // The offer is found by room and plan alone, so the hotel id that was sent has to be compared
    // with the result.
    const offer = offerFor(world, given.roomId, given.ratePlanId);
    if (offer.hotel.id !== given.hotelId || offer.room.id !== given.roomId) {
      throw new Failure(400, 'This room does not belong to the hotel. Please choose again.');
    }
    // Looks at the room's limits and the charges for the party, not at free rooms; convert asks
    // about those.
    if (!partyFits(world, offer, stay)) {
      throw new Failure(400, `${stay.numRooms} × ${offer.room.roomType} does not fit this party.`);
    }
    // The markup is kept beside the price, so that hasNewPrice can run the same calculation again
    // later.
    const { markupType, markupPercent, fixedMarkupAmount } = given;
    const markup = { markupType, markupPercent, fixedMarkupAmount };
    const { quotations } = quotationRecords(world);
    // The price is fixed at this moment and read from the record afterwards. The validity counts
    // from the hotel's date: 7 days given on 2 March hold through 9 March, and the status turns to
    // expired on the 10th.
    const quotation: QuotationRecord = {
      id: world.id(),
      quotationRef: `QT-${2601 + quotations.length}`,
      agentId: agent.id,
      hotelId: offer.hotel.id,
      roomId: offer.room.id,
      ratePlanId: given.ratePlanId ?? null,
      stay,
      client: { name: given.clientName, email: given.clientEmail, phone: given.clientPhone || null },
      markup,
      price: quote(world, offer, stay, markup),
      notes: given.notes || null,
      createdAt: world.now().toISOString(),
      validUntil: addDays(hotelDate(world.now()), given.validDays),
      invitation: null,
      viewedAt: null,
      answer: null,
      convertedBookingId: null,
      claimedCustomerId: null,
    };
    quotations.push(quotation);
    return ok(c, wire(quotation), 201);
  });

  routes.post(`/quotations/${ID}/share`, async (c) => {
    const quotation = ownQuotation(c);
    const { recipientEmail, recipientPhone } = read(recipients, await body(c));
    if (quotation.convertedBookingId) throw new Failure(409, 'This quotation is a booking already.');
    // The record has room for one invitation, so this token takes the place of an earlier one.
    const token = randomBytes(32).toString('hex');
    const expiresAt = new Date(world.now().getTime() + INVITATION_DAYS * 86_400_000).toISOString();
    // The old answer must go, or the status would stay rejected; without viewedAt it reads as sent
    // again. The new last day replaces the old one instead of adding to it. The price stays as
    // quoted, and convert still compares it with today's. An accepted quotation keeps its answer
    // and its dates.
    if (['rejected', 'expired'].includes(quotationStatus(world, quotation))) {
      // The client has changed their mind, or asked for more time.
      quotation.answer = null;
      quotation.viewedAt = null;
      quotation.validUntil = addDays(hotelDate(world.now()), INVITATION_DAYS);
    }
    // Turns a draft into a sent quotation, even if no mail was asked for or the mail fails.
    quotation.invitation = { token, expiresAt };
    // On the platform's own address, where the page really is.
    const publicUrl = new URL(`/quote/${token}`, c.req.url).href;
    // A bouncing address shows up in the reply as failed, but the link is stored and returned all
    // the same.
    const isSent = recipientEmail !== undefined && !BOUNCES.test(recipientEmail);
    if (isSent) {
      const { hotelName, quotationRef } = commonView(world, quotation);
      world.send({
        to: recipientEmail,
        about: 'quotation',
        subject: `Your stay at ${hotelName}`,
        text: `Your travel agent has sent you quotation ${quotationRef}.`,
        link: publicUrl,
        token,
      });
    }
    return ok(c, {
      token,
      publicUrl,
      invitationExpiry: expiresAt,
      delivery: {
        email: recipientEmail
          ? isSent
            ? { status: 'sent' }
            : { status: 'failed', message: 'The mailbox does not exist' }
          : { status: 'not_requested' },
        phone: { status: recipientPhone ? 'not_configured' : 'not_requested' },
      },
    });
  });

  // An accepted quotation passes even after its last day, because quotationStatus puts the answer
  // before the expiry.
  function checkOpen(quotation: QuotationRecord): void {
    const status = quotationStatus(world, quotation);
    if (status === 'rejected') throw new Failure(409, 'The client has declined this quotation.');
    if (status === 'expired') throw new Failure(409, 'This quotation has expired. Please make a new one.');
  }

  routes.post(`/quotations/${ID}/accept`, (c) => {
    const quotation = ownQuotation(c);
    checkOpen(quotation);
    quotation.answer = 'accepted';
    return ok(c, wire(quotation));
  });

  /** A second request finds the booking that the first one made. */
  function convert(quotation: QuotationRecord): string {
    const { reservations } = bookingRecords(world);
    // Before a conversion convertedBookingId is null and matches no booking, so the checks below
    // run.
    const earlier = reservations.find(({ booking }) => booking.id === quotation.convertedBookingId);
    if (earlier) return `Booking ${earlier.booking.bookingReference} was made from this quotation.`;
    // There is no await from here to the end, so no other request can take the room between the
    // checks and the push.
    checkOpen(quotation);
    checkIsFree(world, quotation);
    if (hasNewPrice(world, quotation)) {
      throw new Failure(409, 'The price has changed since this quotation was made. Make a new quotation.');
    }
    // The booking belongs to the agent who made the quotation, who may not be the caller when an
    // administrator converts it.
    const agent = world.accounts.get(quotation.agentId);
    if (!agent) throw new Failure(409, 'The agent of this quotation has left.');
    const { stay, client } = quotation;
    const offer = offerOfQuotation(world, quotation);
    // The booking takes the hotel's own price; the agent's markup is not in it.
    const price = priceStay(world, offer, stay);
    const { availableOptions } = paymentPolicy(world, offer, stay, price.total);
    // Without a list of options, or without pay_at_hotel in it, the stay has to be prepaid in
    // full.
    const option = availableOptions?.includes('pay_at_hotel') ? 'pay_at_hotel' : 'full_prepayment';
    // The first word becomes the first name and the rest the last name: "Asha Rao Patil" gives
    // "Asha" and "Rao Patil". A single word leaves the last name empty.
    const [guestFirstName = client.name, ...others] = client.name.split(' ');
    const guest = {
      guestFirstName,
      guestLastName: others.join(' '),
      guestEmail: client.email,
      guestPhone: client.phone ?? '',
      ...agencyOf(agent),
    };
    const booked = newReservation(world, world.id(), world.now(), offer, stay, price, option, guest);
    // With an empty request byAgency lists the client as the one guest and adds no payment method.
    const reservation = byAgency({ ...booked, accessToken: world.id() }, agent, {});
    reservations.push(reservation);
    // From now on the status is converted, and sharing or deleting the quotation is refused.
    quotation.convertedBookingId = reservation.booking.id;
    const next = option === 'pay_at_hotel' ? 'is confirmed' : 'waits for your payment';
    return `Booking ${reservation.booking.bookingReference} ${next}.`;
  }

  routes.post(`/quotations/${ID}/convert`, (c) => {
    const quotation = ownQuotation(c);
    // Has to come before the reply is built, as convert sets the convertedBookingId returned
    // there.
    const message = convert(quotation);
    return ok(c, { message, bookingId: quotation.convertedBookingId });
  });

  routes.delete(`/quotations/${ID}`, (c) => {
    const quotation = ownQuotation(c);
    if (quotation.convertedBookingId) throw new Failure(409, 'A booking was made from this quotation.');
    const { quotations } = quotationRecords(world);
    // indexOf compares by identity and works because ownQuotation hands out the stored object. For
    // a copy it would give -1, and splice would remove the last quotation instead.
    quotations.splice(quotations.indexOf(quotation), 1);
    return ok(c);
  });

  return routes;
}
