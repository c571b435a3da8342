/*
 * Prices and records bookings that did not come through the website, such as those by phone or
 * from a walk-in. One request can hold several room categories: the request itself is the first
 * line and additionalRooms are the others. Quote and booking both pass through readLines, which
 * checks the hotel, prices each line and makes sure that enough rooms are free. Recording then
 * reads the guest's form, makes one reservation for each line, shares out the money collected,
 * links the bookings and only then stores them.
 */
import { z } from 'zod';
import type { Sent } from '../../src/core/api/replies';
import type { OfflineBookingMeta } from '../../src/core/domain/bookings/booking';
import type {
  OfflineQuote,
  OfflineQuoteLine,
  OfflineResult,
} from '../../src/core/domain/bookings/offline-booking';
import { freeRooms, partyFits, roomsHold } from '../bookings/availability';
import type { Reservation } from '../bookings/booking-types';
import { bookingRecords } from '../bookings/bookings';
import { newReservation } from '../bookings/new-reservation';
import { readStay, type StayRequest } from '../bookings/stay-request';
import { addDays, hotelDate } from '../dates';
import type { HotelRecord, Offer } from '../hotels/hotel-types';
import { hotelRecords, offerOf, usualOffer } from '../hotels/hotels';
import { Failure, read, withId } from '../http';
import { inWords, percentOf, sumOf, toPaise } from '../money';
import type { World } from '../world';
import { agreedInput, offlinePrice } from './agreed-price';

const optional = z.string().trim().optional();

/**
 * Read from the request itself as well as from each additional room, so the same fields work in
 * both places.
 */
const lineInput = z.object({
  roomId: z.string('Choose a room category'),
  ratePlanId: optional,
  roomUnitIds: z.array(z.string()).default([]),
  ...agreedInput,
});

/**
 * The additional rooms stay unread records here; readLine checks each of them by lineInput. With
 * the request itself, a booking has ten lines at most.
 */
const quoteInput = z.object({
  additionalRooms: z.array(z.record(z.string(), z.unknown())).max(9).default([]),
  ratesIncludeTax: z.boolean().default(false),
  gstin: optional,
  billingState: optional,
});

/**
 * Read only when a booking is recorded, so a quote can be asked for before the guest's details are
 * known.
 */
const bookingInput = z.object({
  source: z.enum(['walk_in', 'phone', 'whatsapp', 'direct', 'travel_agent', 'ota', 'corporate']),
  sourceDetail: optional,
  externalReference: optional,
  guestFirstName: z.string('Enter the guest’s first name').trim().min(1, 'Enter the guest’s first name'),
  guestLastName: optional,
  guestPhone: z
    .string('Enter a valid guest phone number')
    .trim()
    .regex(/^\+?\d[\d\s-]{6,18}$/, 'Enter a valid guest phone number'),
  guestEmail: z.string().trim().toLowerCase().pipe(z.email('Guest email looks wrong')).optional(),
  companyName: optional,
  specialRequests: optional,
  internalNotes: optional,
  amountCollected: z.number('Amount collected must be a number').min(0).transform(toPaise).default(0),
  paymentMethod: z.enum(['cash', 'upi', 'card', 'bank_transfer', 'cheque', 'other']).optional(),
  paymentReference: optional,
  sendGuestConfirmation: z.boolean().default(false),
});

/** One room category of the booking, with its price. */
interface Line extends ReturnType<typeof offlinePrice> {
  offer: Offer;
  stay: StayRequest;
  roomUnitIds: string[];
}

function readLine(
  world: World,
  hotel: HotelRecord,
  input: Record<string, unknown>,
  ratesIncludeTax: boolean,
): Line {
  // The schema drops unknown keys, so what remains in agreed are the price fields alone.
  const { roomId, ratePlanId, roomUnitIds, ...agreed } = read(lineInput, input);
  // Who came after midnight is recorded for the night before.
  const stay = readStay(world, input, addDays(hotelDate(world.now()), -1));
  const room = withId(hotelRecords(world).rooms, roomId, 'Room category');
  // Without a rate plan, the category's usual offer sets the price and the base occupancy.
  const offer = ratePlanId ? offerOf(world, ratePlanId) : usualOffer(world, room);
  // The two ids arrive separately, so both links are checked: the category must be this hotel's,
  // and the plan must be for this category.
  if (room.hotelId !== hotel.id || offer.room.id !== room.id) {
    throw new Failure(400, 'This room category or rate plan belongs to another one.');
  }
  if (room.status !== 'active') throw new Failure(409, `${room.roomType} is not on sale at the moment.`);
  if (!roomsHold(room, stay)) {
    throw new Failure(400, `${stay.numRooms} × ${room.roomType} does not fit this party.`);
  }
  const priced = offlinePrice(world, offer, stay, agreed, ratesIncludeTax);
  // An agreed price covers the whole party already. Only when the hotel's own rates are used must
  // they be able to price the extra guests.
  if (!priced.pricing && !partyFits(world, offer, stay)) {
    throw new Failure(400, `${room.roomType} has no price for extra guests. Please agree a price.`);
  }
  // This also keeps the total of all lines above zero, by which recordOffline divides when it
  // splits the money collected.
  if (priced.price.total <= 0) throw new Failure(400, `${room.roomType} has no price. Please agree one.`);
  return { ...priced, offer, stay, roomUnitIds };
}

/** The numbered rooms that all lines ask for. */
export function chosenRooms(input: Record<string, unknown>): string[] {
  const { additionalRooms } = read(quoteInput, input);
  // The order is the same as in readLines: first the request, then the additional rooms.
  return [input, ...additionalRooms].flatMap((line) => read(lineInput, line).roomUnitIds);
}

/** Two lines may ask for rooms of one category. */
function checkRooms(world: World, lines: Line[]): void {
  for (const { offer, stay } of lines) {
    // The rooms of all lines of one category are added up, since each line alone could pass. With
    // two rooms free, lines for two and for one would both fit by themselves, but together they
    // want three. The sum is right because readLines gives all lines the same dates.
    const wanted = lines
      .filter((line) => line.offer.room.id === offer.room.id)
      .reduce((sum, line) => sum + line.stay.numRooms, 0);
    const free = freeRooms(world, offer.room, stay);
    if (free < wanted) {
      throw new Failure(
        409,
        free === 0
          ? `${offer.room.roomType} is sold out for these dates.`
          : `Only ${free} × ${offer.room.roomType} ${free === 1 ? 'is' : 'are'} free for these dates.`,
      );
    }
  }
}

function readLines(world: World, hotel: HotelRecord, input: Record<string, unknown>): Line[] {
  if (hotel.status !== 'active') {
    throw new Failure(409, `${hotel.name} takes no bookings at the moment.`);
  }
  const { additionalRooms, ratesIncludeTax } = read(quoteInput, input);
  const { checkInDate, checkOutDate } = input;
  // The dates of the request are spread in last, so they replace any that an additional room
  // brought along.
  const lines = [input, ...additionalRooms].map((line) =>
    readLine(world, hotel, { ...line, checkInDate, checkOutDate }, ratesIncludeTax),
  );
  // The totals of the lines are added up later, which makes sense in one currency only. It is also
  // why the first line's currency can stand for the whole quote.
  if (new Set(lines.map(({ offer }) => offer.room.currency)).size > 1) {
    throw new Failure(400, 'These room categories have prices in two currencies. Please record them apart.');
  }
  checkRooms(world, lines);
  return lines;
}

const totalOf = (lines: Line[]) => sumOf(lines.map(({ price }) => price.total));

function quoteLine({ offer: { room }, stay, price, computed, pricing }: Line): Sent<OfflineQuoteLine> {
  // The nightly rate is worked back from the subtotal, for one room and before tax: 12000 for
  // three nights in two rooms shows 2000. It is an average when the nights differ in price.
  return {
    roomId: room.id,
    roomType: room.roomType,
    numRooms: stay.numRooms,
    nightsCount: price.nights.length,
    nightlyRate: toPaise(price.subtotal / price.nights.length / stay.numRooms),
    subtotal: price.subtotal,
    totalAmount: price.total,
    computedRoomAmount: computed,
    agreedPricing: pricing,
  };
}

export function quoteOffline(
  world: World,
  hotel: HotelRecord,
  input: Record<string, unknown>,
): Sent<OfflineQuote> {
  const lines = readLines(world, hotel, input);
  const subtotal = sumOf(lines.map(({ price }) => price.subtotal));
  const taxAmount = sumOf(lines.map(({ price }) => price.taxAmount));
  // The tax percent comes from the sums, as lines can be taxed differently. Tax of 50 and of 180
  // on 1000 each is 230 on 2000, a rate between the two.
  return {
    totalAmount: totalOf(lines),
    currency: lines[0]?.offer.room.currency,
    subtotal,
    taxAmount,
    taxPercent: percentOf(taxAmount, subtotal),
    lines: lines.map(quoteLine),
  };
}

/** Records a booking that reached the hotel by itself: one for each room category, linked with each other. */
export function recordOffline(
  world: World,
  hotel: HotelRecord,
  input: Record<string, unknown>,
  recordedVia?: 'front_desk',
): { reservations: Reservation[]; unitIds: string[][]; result: Sent<OfflineResult> } {
  // The lines are read and priced again here, so a quote given earlier is not relied on: prices
  // and free rooms are those of the moment of recording.
  const lines = readLines(world, hotel, input);
  const { gstin } = read(quoteInput, input);
  const form = read(bookingInput, input);
  const total = totalOf(lines);
  // Half a paisa of tolerance keeps rounding from refusing a guest who paid in full.
  if (form.amountCollected > total + 0.005) {
    throw new Failure(400, 'Amount collected is more than the booking total');
  }

  const now = world.now();
  // Only a booking of several categories gets a group reference; a single one stays without a
  // group.
  const groupReference = lines.length > 1 ? `GRP-${world.id().slice(0, 6).toUpperCase()}` : undefined;
  // What was collected is split by the totals, to the last paisa.
  const collectedUpTo = (count: number) =>
    toPaise((form.amountCollected * totalOf(lines.slice(0, count))) / total);
  const reservations = lines.map(({ offer, stay, price, pricing }, index): Reservation => {
    const { booking, ...reservation } = newReservation(
      world,
      world.id(),
      now,
      offer,
      stay,
      price,
      'pay_at_hotel',
      {
        guestFirstName: form.guestFirstName,
        guestLastName: form.guestLastName ?? '',
        guestEmail: form.guestEmail ?? '',
        guestPhone: form.guestPhone,
        specialRequests: form.specialRequests,
        companyName: form.companyName,
        gstin,
      },
    );
    // Each booking gets the difference between two running shares, so rounding cannot lose or add
    // money. With 100 collected for three lines of equal price, the running shares are 33.33,
    // 66.67 and 100, and the bookings get 33.33, 33.34 and 33.33.
    const amountPaid = sumOf([collectedUpTo(index + 1), -collectedUpTo(index)]);
    const offline: OfflineBookingMeta = {
      recordedVia,
      sourceDetail: form.sourceDetail,
      externalReference: form.externalReference,
      agreedPricing: pricing,
      paymentReference: form.paymentReference,
      internalNotes: form.internalNotes,
    };
    // The fields after each spread replace those from newReservation, so their order matters. The
    // payment method is kept only when money was collected, whatever the form says.
    return {
      ...reservation,
      accessToken: world.id(),
      deposit: 0,
      booking: {
        ...booking,
        bookingSource: form.source,
        amountPaid,
        paymentStatus: amountPaid >= price.total ? 'paid' : amountPaid > 0 ? 'partially_paid' : 'pending',
        metadata: {
          ...booking.metadata,
          paymentMethod: form.amountCollected > 0 ? form.paymentMethod : undefined,
          offline,
        },
      },
    };
  });
  const linked = reservations.map(({ booking }) => booking);
  if (groupReference) {
    // The group can be written only now, because it lists the references of all bookings, each
    // one's own included. The index counts from 1.
    linked.forEach(({ metadata }, index) => {
      if (!metadata.offline) return;
      metadata.offline.group = {
        reference: groupReference,
        index: index + 1,
        count: linked.length,
        bookings: linked.map(({ bookingReference }) => ({ bookingReference })),
      };
    });
  }
  // All bookings are stored in one step after the last of them is built, so a failure while
  // building leaves none behind.
  bookingRecords(world).reservations.push(...reservations);

  // The request is the first line, so its booking leads the result and provides the dates for the
  // message.
  const [booking] = linked;
  if (!booking) throw new Failure(400, 'Add a room category');
  // Without an email address, the wish for a confirmation is passed over silently. One message
  // names all linked bookings with their common total.
  if (form.sendGuestConfirmation && form.guestEmail) {
    world.send({
      to: form.guestEmail,
      about: 'booking',
      subject: `Your stay at ${hotel.name}`,
      text: `We look forward to seeing you from ${booking.checkInDate} to ${booking.checkOutDate}. Your booking is ${linked.map(({ bookingReference }) => bookingReference).join(', ')}, ${inWords(total, booking.currency)} in all.`,
    });
  }
  // The unit lists keep the order of the reservations, which the front desk needs to match them by
  // index. The group fields are left out for a single booking.
  return {
    reservations,
    unitIds: lines.map(({ roomUnitIds }) => roomUnitIds),
    result: { booking, ...(groupReference && { groupReference, linkedBookings: linked }) },
  };
}
