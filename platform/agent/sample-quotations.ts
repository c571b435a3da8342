/*
 * Builds the quotations a new world starts with from a short table. Each entry names a room by its
 * type and gives its dates as days from the start, so the samples don't go stale. The entry's
 * state is translated into the fields that quotationStatus reads, and the price comes from the
 * same quote function as a real quotation. An entry's place in the table gives its number, from
 * which id, reference and link token follow, so reordering the table changes them.
 */
import { createHash } from 'node:crypto';
import { sampleAccounts } from '../accounts/sample-accounts';
import { addDays, hotelDate, hotelTime } from '../dates';
import { hotelRecords, offerFor } from '../hotels/hotels';
import { toPaise } from '../money';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { QuotationRecord } from './quotation-types';
import { quote } from './quoted-price';

/** The links of the sample quotations stay the same from start to start. */
export const sampleQuoteToken = (number: number) =>
  createHash('sha256').update(`sample quotation ${number}`).digest('hex');

interface SampleQuotation {
  client: string;
  /**
   * Must equal the roomType of a hotel's room; an entry that matches none is left out.
   */
  room: string;
  /** Days from today. */
  arrival: number;
  nights: number;
  /** Percent, unless it is fixed. */
  markup: number;
  isFixed?: true;
  /**
   * One room with two adults and no children if missing.
   */
  party?: [rooms: number, adults: number, children: number];
  /** Its last day, in days from today. */
  holds?: number;
  /**
   * Expired is not among these, as it follows from the dates. An entry sent with holds -3 had its
   * last day three days ago, so its status comes out as expired.
   */
  state: 'draft' | 'sent' | 'viewed' | 'accepted' | 'rejected' | 'converted';
  /**
   * The id of a customer's account, stored as claimedCustomerId.
   */
  savedBy?: string;
  /** Was made before the hotel raised its rate. */
  isOldPrice?: true;
  notes?: string;
}

const QUOTATIONS: SampleQuotation[] = [
  {
    client: 'Meghna Deshpande',
    room: 'Lake View Suite',
    arrival: 45,
    nights: 3,
    markup: 15,
    state: 'draft',
  },
  {
    client: 'Rustom Batliwala',
    room: 'Heritage Room',
    arrival: 30,
    nights: 2,
    markup: 10,
    state: 'sent',
    notes: 'Boat transfer from the jetty is included. The rooftop table is held for your first evening.',
  },
  {
    client: 'Sonal Kapadia',
    room: 'One-Bedroom Houseboat',
    arrival: 52,
    nights: 3,
    markup: 20,
    party: [2, 4, 1],
    state: 'viewed',
  },
  { client: 'Amit Sathe', room: 'Garden Villa', arrival: 40, nights: 4, markup: 10, state: 'accepted' },
  {
    client: 'Pallavi Kale',
    room: 'Ridge Cottage',
    arrival: 35,
    nights: 2,
    markup: 15,
    party: [1, 2, 2],
    state: 'rejected',
  },
  {
    client: 'Yusuf Contractor',
    room: 'River Room',
    arrival: 21,
    nights: 2,
    markup: 10,
    holds: -3,
    state: 'sent',
  },
  { client: 'Sunil Bhosale', room: 'Executive Room', arrival: 9, nights: 2, markup: 10, state: 'converted' },
  {
    client: 'Latika Menon',
    room: 'Planter’s Room',
    arrival: 48,
    nights: 2,
    markup: 1500,
    isFixed: true,
    state: 'sent',
    savedBy: sampleAccounts.twoStepGuest.id,
  },
  { client: 'Harish Rao', room: 'Desert Tent', arrival: 13, nights: 2, markup: 15, state: 'accepted' },
  {
    client: 'Divya Nambiar',
    room: 'Canal Room',
    arrival: 37,
    nights: 3,
    markup: 10,
    state: 'sent',
    isOldPrice: true,
  },
  { client: 'George Mathew', room: 'Ocean Suite', arrival: 61, nights: 5, markup: 10, state: 'viewed' },
];

/** One in each state and more: a room that has sold out since (Harish Rao), an old price, dollars, a fixed margin. */
export function sampleQuotations(world: World): QuotationRecord[] {
  // Counts from the world's start and not from its present time, so the dates don't depend on when
  // the samples are built.
  const today = hotelDate(world.startedAt);
  const { rooms } = hotelRecords(world);
  return QUOTATIONS.flatMap((sample, index): QuotationRecord[] => {
    const room = rooms.find(({ roomType }) => roomType === sample.room);
    if (!room) return [];
    // Taken from the place in the table and not from the result, so an entry left out doesn't
    // shift the numbers of the others.
    const number = index + 1;
    const offer = offerFor(world, room.id, undefined);
    // The last figure is a number of children; each becomes a child of six in the stay below.
    const [numRooms, numAdults, children] = sample.party ?? [1, 2, 0];
    const checkInDate = addDays(today, sample.arrival);
    const stay = {
      checkInDate,
      checkOutDate: addDays(checkInDate, sample.nights),
      numRooms,
      numAdults,
      children: Array.from({ length: children }, () => ({ age: 6, ownBed: null })),
    };
    // The same figure means two things: 15 is a percentage, while 1500 with isFixed is an amount
    // of money.
    const markup = sample.isFixed
      ? ({ markupType: 'fixed', fixedMarkupAmount: sample.markup } as const)
      : ({ markupType: 'percent', markupPercent: sample.markup } as const);
    // For an old price, 600 is taken off both the total and the room below, so the parts still add
    // up. The total then differs from a fresh quote, hasNewPrice is true and convert refuses.
    const price = quote(world, offer, stay, markup);
    // Every state but draft gets a link, including the answered and converted ones.
    const isShared = sample.state !== 'draft';
    // The first entry was made yesterday and each later one a day earlier, so a list with the
    // newest first keeps the order of the table.
    const createdAt = hotelTime(addDays(today, -1 - index), '11:05').toISOString();
    return [
      {
        id: sampleId('quotation', number),
        quotationRef: `QT-${2600 + number}`,
        agentId: sampleAccounts.agent.id,
        hotelId: room.hotelId,
        roomId: room.id,
        ratePlanId: offer.plan.id || null,
        stay,
        client: {
          name: sample.client,
          email: `${sample.client.replace(' ', '.')}@mail.example`.toLowerCase(),
          phone: index % 3 === 0 ? null : `+9198230${String(41_000 + number * 37)}`,
        },
        markup,
        price: sample.isOldPrice
          ? Object.assign(price, { total: toPaise(price.total - 600), room: toPaise(price.room - 600) })
          : price,
        notes: sample.notes ?? null,
        createdAt,
        validUntil: addDays(today, sample.holds ?? 6),
        invitation: isShared
          ? {
              token: sampleQuoteToken(number),
              expiresAt: hotelTime(addDays(today, 7), '11:05').toISOString(),
            }
          : null,
        viewedAt: ['draft', 'sent'].includes(sample.state) ? null : createdAt,
        answer: sample.state === 'rejected' ? 'rejected' : sample.state === 'accepted' ? 'accepted' : null,
        convertedBookingId: sample.state === 'converted' ? sampleId('booking', 5001) : null,
        claimedCustomerId: sample.savedBy ?? null,
      },
    ];
  });
}
