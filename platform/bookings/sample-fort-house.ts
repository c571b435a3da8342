/*
 * Makes the bookings of a single hotel from a table of scenes, each stating its dates, the share
 * already paid and the status it should end up with. A scene is matched to an active plan, booked
 * and paid, and then its own status, source and notes are laid over the outcome. The bookings of
 * one group are linked in a second pass, because each lists the references of all of them and
 * these exist only once all are made.
 */
import type { OfflineBookingMeta } from '../../src/core/domain/bookings/booking';
import { addDays, hotelDate } from '../dates';
import { hotelRecords, offerOf } from '../hotels/hotels';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { Reservation } from './booking-types';
import { samplePromotions, USED_UP_OFFER } from './promotions/sample-promotions';
import { pay, sampleGuest, sampleReservation } from './sample-reservation';

/** One booking as its hotel finds it in the list. */
interface Scene {
  guest: string;
  /**
   * Must match a roomType of the hotel exactly; a scene without a match is left out.
   */
  room: 'Rampart Room' | 'Ocean Suite';
  /** Days from today. */
  arrives: number;
  nights: number;
  /**
   * One when left out. Adults follow from it at two per room, so three rooms are booked for six.
   */
  numRooms?: number;
  /** The share that is paid. */
  paid: number;
  /**
   * Written as it stands and not derived from the dates, so it has to agree with `arrives` and
   * `nights`.
   */
  status: 'pending' | 'confirmed' | 'completed' | 'no_show';
  source?: string;
  offline?: OfflineBookingMeta;
  hasNoEmail?: true;
  /** Booked with the opening offer, which these have used up. */
  withOffer?: true;
  wishes?: string;
}

/**
 * The count has to equal the number of scenes generated with this group below.
 */
const WEDDING = { reference: 'GRP-7C20FA', count: 3 };

/**
 * The three scenes with the offer start on days -20, -24 and -28 for three nights each, so they do
 * not overlap. Their number equals the usageLimit of 3 on that promotion; change one and the other
 * must follow.
 */
const SCENES: Scene[] = [
  { guest: 'Elena Rossi', room: 'Ocean Suite', arrives: 0, nights: 3, paid: 0, status: 'pending' },
  {
    guest: 'Aditya Bose',
    room: 'Rampart Room',
    arrives: 9,
    nights: 2,
    paid: 0,
    status: 'pending',
    wishes: 'A room that is quiet in the morning, please.',
  },
  { guest: 'Zoya Khan', room: 'Rampart Room', arrives: 2, nights: 4, paid: 0.25, status: 'confirmed' },
  {
    guest: 'Ruwan Jayasuriya',
    room: 'Rampart Room',
    arrives: 0,
    nights: 1,
    paid: 1,
    status: 'confirmed',
    source: 'walk_in',
    hasNoEmail: true,
    offline: { recordedVia: 'front_desk', internalNotes: 'Came on foot from the bus; has stayed before.' },
  },
  {
    guest: 'Claire Martin',
    room: 'Ocean Suite',
    arrives: 5,
    nights: 3,
    paid: 1,
    status: 'confirmed',
    source: 'ota',
    offline: { sourceDetail: 'Island Stays', externalReference: 'IS-5520917' },
  },
  {
    guest: 'Manish Agarwal',
    room: 'Rampart Room',
    arrives: 13,
    nights: 5,
    paid: 0,
    status: 'confirmed',
    source: 'phone',
    offline: { agreedNightlyRate: 90 },
  },
  ...[1, 2, 3].map((index): Scene => ({
    guest: 'Priya Nair',
    room: index === 3 ? 'Ocean Suite' : 'Rampart Room',
    arrives: 30,
    nights: 3,
    numRooms: index === 1 ? 3 : 1,
    paid: 0.5,
    status: 'confirmed',
    source: 'whatsapp',
    offline: { group: { ...WEDDING, index }, internalNotes: 'Wedding party; flowers for the suite.' },
  })),
  { guest: 'Tenzin Dolma', room: 'Rampart Room', arrives: -6, nights: 2, paid: 0.25, status: 'no_show' },
  { guest: 'Daniel Fernandes', room: 'Ocean Suite', arrives: -10, nights: 3, paid: 0.6, status: 'completed' },
  ...['Harpreet Singh', 'Sneha Kulkarni', 'Imran Qureshi'].map((guest, index): Scene => ({
    guest,
    room: 'Rampart Room',
    arrives: -20 - index * 4,
    nights: 3,
    paid: 1,
    status: 'completed',
    withOffer: true,
  })),
];

/** What the fort house in Galle has to look after, beside its ordinary bookings. */
export function fortHouseBookings(world: World): Reservation[] {
  const today = hotelDate(world.startedAt);
  const offers = hotelRecords(world)
    .plans.filter(({ hotelId, isActive }) => hotelId === sampleId('hotel', 14) && isActive)
    .map(({ id }) => offerOf(world, id));
  // Looked up by id, so it rests on the order of the promotion list. It reaches only scenes marked
  // `withOffer`.
  const coupon = samplePromotions(world.startedAt).find(({ id }) => id === USED_UP_OFFER);

  const reservations = SCENES.flatMap((scene, index): Reservation[] => {
    // The first plan of the room that includes a meal wins; room-only plans are passed over.
    const offer = offers.find(
      ({ room, plan }) => room.roomType === scene.room && plan.mealPlan !== 'room_only',
    );
    if (!offer) return [];
    const { numRooms = 1, arrives, nights, status, wishes, offline } = scene;
    // Comes from the scene's position, so a skipped scene does not renumber the rest.
    const number = 6000 + index;
    const reservation = sampleReservation(
      world,
      number,
      offer,
      addDays(today, arrives),
      nights,
      addDays(today, Math.min(0, arrives) - 1),
      sampleGuest(scene.guest, number),
      { numRooms, numAdults: numRooms * 2 },
      scene.withOffer && coupon,
    );
    const { booking, stays } = reservation;
    // Rounds to two decimals: a quarter of 333.33 is 83.3325 and is paid as 83.33. A share of 0
    // skips the payment altogether.
    if (scene.paid > 0) pay(reservation, Math.round(booking.totalAmount * scene.paid * 100) / 100);
    // Has to follow `pay`, so that a scene may be pending or a no-show whatever the payment did to
    // the status.
    booking.status = status;
    booking.bookingSource = scene.source ?? booking.bookingSource;
    booking.specialRequests = wishes ?? null;
    if (scene.hasNoEmail) booking.guestEmail = '';
    // Copied because the group object is written to below; without the copy the change would land
    // in `SCENES` and carry over into the next call.
    if (offline) booking.metadata.offline = structuredClone(offline);
    if (status === 'completed') for (const stay of stays) stay.status = 'checked_out';
    return [reservation];
  });

  const wedding = reservations.filter(({ booking }) => booking.metadata.offline?.group);
  const references = wedding.map(({ booking: { bookingReference } }) => ({ bookingReference }));
  // All bookings of the group hold the same array, and each finds its own reference in it too.
  for (const { booking } of wedding) {
    if (booking.metadata.offline?.group) booking.metadata.offline.group.bookings = references;
  }
  return reservations;
}
