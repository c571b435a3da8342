/*
 * Fills one hotel with numbered rooms around its business day. The hand-written scenes come first
 * and fix who is in the house, arriving or leaving; bookings made elsewhere for this hotel are
 * then given a room. From both, together with the blocks on rooms, a list of taken periods is
 * drawn up, and only after that does each usable room receive computed stays in the gaps before
 * and after the day. Each room is filled once and moves forward in time, so computed stays need
 * checking only against that list and not against each other.
 */
import { sampleAccounts } from '../accounts/sample-accounts';
import { addDays, hotelTime } from '../dates';
import { businessDate } from '../hotels/business-day';
import type { Offer } from '../hotels/hotel-types';
import { hotelRecords, offerOf } from '../hotels/hotels';
import { roomUnitRecords, type RoomUnitRecord } from '../hotels/room-units';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { Reservation, Stay } from './booking-types';
import { pay, sampleGuest, sampleReservation } from './sample-reservation';

export const HAVELI = sampleId('hotel', 2);

/** One booking around the business day. */
interface Scene {
  /**
   * Identifies the booking and goes into its guest's details, so it must differ from the other
   * scenes and from the numbers used elsewhere: 1 to 7 for the sample guest, 101 upwards for the
   * other hotels.
   */
  number: number;
  guest: string;
  /**
   * Has to equal a roomType that has a plan with the code CP, or the scene is dropped.
   */
  room: string;
  /** Days from the business day. */
  arrives: number;
  /**
   * Nothing below checks a scene out. Number 58 came four days ago for three nights and is
   * therefore still in the house a day after its check-out date.
   */
  nights: number;
  /** The numbered room of each booked one; null where none is assigned. */
  units: (number | null)[];
  party?: { numAdults: number; children?: { age: number; ownBed: null }[] };
  /** Paid with the booking when left out. "never" leaves the booking unconfirmed. */
  pays?: 'at the hotel' | 'never';
  /** How many of the rooms have their guests. Those who arrived earlier are all there. */
  here?: number;
  wantsToLeave?: true;
  /**
   * Makes the booking a corporate one, unless `source` or `agent` names another source.
   */
  company?: string;
  agent?: true;
  source?: string;
  wishes?: string;
}

/** Whoever is in house on the business day, or comes or goes on it. */
const SCENES: Scene[] = [
  { number: 50, guest: 'Meenakshi Pillai', room: 'Courtyard Room', arrives: -2, nights: 4, units: [101] },
  {
    number: 51,
    guest: 'Gurpreet Gill',
    room: 'Courtyard Room',
    arrives: -3,
    nights: 3,
    units: [102],
    wantsToLeave: true,
  },
  {
    number: 52,
    guest: 'Oliver Grant',
    room: 'Courtyard Room',
    arrives: 0,
    nights: 2,
    units: [103],
    pays: 'at the hotel',
    here: 1,
    source: 'ota',
  },
  {
    number: 54,
    guest: 'Farida Contractor',
    room: 'Royal Chamber',
    arrives: -1,
    nights: 4,
    units: [201],
    pays: 'at the hotel',
    source: 'phone',
  },
  {
    number: 56,
    guest: 'Yusuf Merchant',
    room: 'Courtyard Room',
    arrives: -2,
    nights: 5,
    units: [105],
    pays: 'at the hotel',
    source: 'walk_in',
  },
  {
    number: 57,
    guest: 'Nisha Bhandari',
    room: 'Royal Chamber',
    arrives: -2,
    nights: 4,
    units: [202],
    party: { numAdults: 1 },
    pays: 'at the hotel',
    company: 'Meridian Textiles',
  },
  {
    number: 58,
    guest: 'Thomas Becker',
    room: 'Courtyard Room',
    arrives: -4,
    nights: 3,
    units: [111],
    party: { numAdults: 1 },
  },
  {
    number: 59,
    guest: 'Pallavi Raman',
    room: 'Family Suite',
    arrives: -1,
    nights: 4,
    units: [301],
    party: {
      numAdults: 2,
      children: [
        { age: 9, ownBed: null },
        { age: 4, ownBed: null },
      ],
    },
    wishes: 'A cot for our youngest, please.',
  },
  {
    number: 60,
    guest: 'Kabir Anand',
    room: 'Royal Chamber',
    arrives: -2,
    nights: 2,
    units: [203],
    pays: 'at the hotel',
    wantsToLeave: true,
    source: 'phone',
  },
  { number: 55, guest: 'Siddharth Menon', room: 'Royal Chamber', arrives: 0, nights: 3, units: [204] },
  {
    number: 61,
    guest: 'Tanvi Deshpande',
    room: 'Courtyard Room',
    arrives: 0,
    nights: 2,
    units: [104],
    pays: 'at the hotel',
    source: 'phone',
    wishes: 'We come by the late train, around eleven.',
  },
  { number: 62, guest: 'Lucas Moreau', room: 'Courtyard Room', arrives: 0, nights: 3, units: [null] },
  {
    number: 63,
    guest: 'Bhavesh Patel',
    room: 'Courtyard Room',
    arrives: 0,
    nights: 1,
    units: [null],
    pays: 'never',
  },
  {
    number: 64,
    guest: 'Hiroko Tanaka',
    room: 'Royal Chamber',
    arrives: 0,
    nights: 3,
    units: [205],
    agent: true,
    wishes: 'Vegetarian breakfast.',
  },
  {
    number: 65,
    guest: 'Rajat Khurana',
    room: 'Courtyard Room',
    arrives: 0,
    nights: 2,
    units: [112],
    pays: 'at the hotel',
  },
  {
    number: 66,
    guest: 'Lalitha Subramaniam',
    room: 'Courtyard Room',
    arrives: 0,
    nights: 2,
    units: [109, 110, null],
    party: { numAdults: 5 },
    pays: 'at the hotel',
    here: 1,
    source: 'phone',
    wishes: 'Rooms next to each other for my parents.',
  },
];

const GUESTS = [
  'Aarav Malhotra',
  'Ishita Banerjee',
  'Vivek Choudhary',
  'Emma Whitfield',
  'Suresh Iyengar',
  'Mariam Sheikh',
  'Dhruv Kapadia',
  'Sofia Lindqvist',
  'Kavya Reddy',
  'Joseph Kurian',
  'Rukmini Devi Sharma',
  'Hannah Weiss',
  'Amit Trivedi',
  'Sanjana Hegde',
  'Parvez Alam',
  'Matteo Ricci',
  'Shreya Ghoshal Dutta',
  'Gaurav Sethi',
  'Neha Wadhwa',
  'Peter van Dijk',
  'Jaspreet Kaur Bedi',
  'Ashwin Nambiar',
  'Camille Laurent',
  'Deepika Rawat',
  'Manoj Tiwari',
  'Ritu Agnihotri',
  'Samuel Lobo',
  'Anjana Krishnamurthy',
  'Faisal Rahman',
  'Leela Thomas',
  'Nikolai Petrov',
  'Varun Bhatia',
  'Swati Joglekar',
  'Grace Okafor',
  'Harish Solanki',
  'Tara Wangchuk',
  'Bianca D’Souza',
  'Omkar Patwardhan',
];

const COMPANIES = [
  'Meridian Textiles',
  'Aravalli Software',
  'Pink City Jewels',
  'Sambhar Salt Works',
  'Desert Sun Solar',
];

/**
 * 'direct' stands twice, so it is picked on two of five turns.
 */
const SOURCES = ['direct', 'phone', 'direct', 'ota', 'walk_in'];

function arrive(stay: Stay, date: string): void {
  stay.status = 'checked_in';
  stay.checkedInAt = hotelTime(date, '14:20').toISOString();
}

/**
 * `arrive` comes first because it sets the stay to checked in; in the other order a guest who has
 * left would seem to be still there.
 */
function depart(reservation: Reservation): void {
  const { booking, stays } = reservation;
  booking.status = 'completed';
  for (const stay of stays) {
    arrive(stay, booking.checkInDate);
    stay.status = 'checked_out';
    stay.checkedOutAt = hotelTime(booking.checkOutDate, '10:40').toISOString();
  }
}

function billTo(reservation: Reservation, company: string): void {
  reservation.booking.bookingSource = 'corporate';
  reservation.booking.metadata.companyName = company;
}

/**
 * Confirms the booking without any payment, as of the moment it was made, so the whole amount
 * remains open.
 */
function payAtHotel(reservation: Reservation): void {
  reservation.paymentOption = 'pay_at_hotel';
  reservation.booking.status = 'confirmed';
  reservation.booking.confirmedAt = reservation.booking.createdAt;
}

const unitId = (number: number) => sampleId('room unit', number);

/**
 * Turns one scene into a reservation, with the business day as day 0. The length of `units`
 * decides how many rooms are booked, even where a room has no number yet.
 */
function sceneReservation(world: World, scene: Scene, offer: Offer): Reservation {
  const day = businessDate(world, HAVELI);
  const { number, arrives, units, party, pays, company, agent, source, wishes } = scene;
  const checkIn = addDays(day, arrives);
  const reservation = sampleReservation(
    world,
    number,
    offer,
    checkIn,
    scene.nights,
    addDays(checkIn, -5),
    sampleGuest(scene.guest, number),
    { numRooms: units.length, ...party },
  );
  const { booking, stays } = reservation;
  if (pays === 'at the hotel') payAtHotel(reservation);
  else if (!pays) pay(reservation);
  if (company) billTo(reservation, company);
  if (agent) {
    const { id, companyName } = sampleAccounts.agent;
    reservation.accountId = id;
    booking.travelAgent = { companyName };
  }
  // Has to follow `billTo`: the fallback reads the source already on the booking, which keeps
  // 'corporate' for a company without a source of its own.
  booking.bookingSource = agent ? 'travel_agent' : (source ?? booking.bookingSource);
  booking.specialRequests = wishes ?? null;
  stays.forEach((stay, index) => {
    const unit = units[index];
    stay.roomUnitId = unit ? unitId(unit) : null;
    // Number 66 arrives on the day with three rooms and `here: 1`, so only the stay in 109 is
    // checked in. For an earlier arrival `here` does not matter.
    if (arrives < 0 || index < (scene.here ?? 0)) arrive(stay, checkIn);
    if (scene.wantsToLeave) stay.checkoutRequestedAt = hotelTime(day, '09:35').toISOString();
  });
  return reservation;
}

/**
 * A room is taken from `from` up to, but not including, `to`, so one guest can leave and the next
 * arrive on the same date.
 */
interface Taken {
  unitId: string;
  from: string;
  to: string;
}

/** Fills a room before and after the business day with guests who come and go. */
function roomHistory(world: World, unit: RoomUnitRecord, index: number, taken: Taken[], offers: Offer[]) {
  const day = businessDate(world, HAVELI);
  const reservations: Reservation[] = [];
  // Shifts each room's first stay by up to four days, so that the rooms do not all change guests
  // together. The first room starts on day -37 with one night, then on -36 with four, then on -31
  // with three.
  let start = -37 + ((index * 3) % 5);
  for (let turn = index * 7; start < 45; turn += 1) {
    const nights = 1 + ((turn * 3 + index) % 4);
    const from = addDays(day, start);
    const to = addDays(from, nights);
    // Matches a stay that would touch the business day, even by checking out on it. The jump leads
    // to a day from 2 to 9 and so always forward, which keeps the loop from coming back here.
    if (start <= 0 && start + nights >= 0) {
      // Nobody but the guests above is here now, and some rooms stay free for a few nights.
      start = 2 + ((index * 3) % 8);
      continue;
    }
    // Two periods overlap when each starts before the other ends. On a clash the stay moves on by
    // a day, and as `turn` advances too, its length and plan change with it.
    if (taken.some((one) => one.unitId === unit.id && one.from < to && one.to > from)) {
      start += 1;
      continue;
    }
    // Leaves forty numbers for each room. The span is about 82 days and stays average two and a
    // half nights, so a room does not run into the numbers of the next.
    const number = 2000 + index * 40 + reservations.length;
    const offer = offers[turn % offers.length];
    // The guest's place in the list also gives the number passed with the name, so a returning
    // guest keeps the same one.
    const guest = (index * 11 + turn * 5) % GUESTS.length;
    // Without a plan for the room the index is NaN and nothing is found; no later turn could find
    // one either, so the loop ends.
    if (!offer) break;
    const reservation = sampleReservation(
      world,
      number,
      offer,
      from,
      nights,
      addDays(day, Math.min(0, start) - 2 - (number % 19)),
      sampleGuest(GUESTS[guest] ?? '', 900 + guest),
      { numAdults: 1 + (turn % 2) },
    );
    const { booking, stays } = reservation;
    const company = COMPANIES[turn % COMPANIES.length];
    if (turn % 4 === 3 && company) {
      payAtHotel(reservation);
      billTo(reservation, company);
    } else {
      pay(reservation);
      booking.bookingSource = SOURCES[turn % SOURCES.length];
    }
    // Such a booking gets no unit, yet its nights are still skipped, which leaves a gap in the
    // room. Number 2040 is a multiple of 17 and even, so it is a no-show if it lies before the
    // business day and cancelled if after.
    if (number % 17 === 0) {
      booking.status = start < 0 && number % 2 === 0 ? 'no_show' : 'cancelled';
      if (booking.status === 'cancelled') {
        booking.paymentStatus = 'refunded';
        // The date is one day before the arrival or before the business day, whichever is earlier.
        // The booking was made at least two days before that same point, so it is never cancelled
        // before it exists.
        reservation.cancelled = {
          at: hotelTime(addDays(day, Math.min(-1, start - 1)), '18:05').toISOString(),
          reason: 'Change of plans',
        };
      }
    } else {
      // Whoever comes much later gets a room when the day is near.
      if (start < 21 || turn % 3 > 0) for (const stay of stays) stay.roomUnitId = unit.id;
      // A negative start is enough to know that the guest has left, since stays reaching the
      // business day were skipped above.
      if (start < 0) depart(reservation);
    }
    reservations.push(reservation);
    // Booked well up to now, and half free for whoever books next.
    start += nights + (start < 0 ? turn % 3 : 3 + (turn % 4));
  }
  return reservations;
}

/** All bookings of Rathore Haveli, a busy hotel with numbered rooms. `others` holds those made elsewhere. */
export function haveliBookings(world: World, others: Reservation[]): Reservation[] {
  const { units, blocks } = roomUnitRecords(world);
  const offers = hotelRecords(world)
    .plans.filter(({ hotelId }) => hotelId === HAVELI)
    .map(({ id }) => offerOf(world, id));
  const scenes = SCENES.flatMap((scene) => {
    const offer = offers.find(({ room, plan }) => room.roomType === scene.room && plan.code === 'CP');
    return offer ? [sceneReservation(world, scene, offer)] : [];
  });
  // Changes the caller's own reservations. It must happen before `taken` is built, or unit 113
  // would look free and be filled a second time. The stays are not compared, so they must not
  // overlap each other.
  for (const { hotelId, stays } of others) {
    if (hotelId === HAVELI) for (const stay of stays) stay.roomUnitId = unitId(113);
  }
  // Stays without a unit are left out, as they hold no particular room. Those of other hotels do
  // no harm, because periods are compared only within the same unit.
  const taken: Taken[] = [
    ...blocks.map(({ roomUnitId, startDate, endDate }) => ({
      unitId: roomUnitId,
      from: startDate,
      to: endDate,
    })),
    ...[...scenes, ...others].flatMap(({ booking, stays }) =>
      stays.flatMap(({ roomUnitId }) =>
        roomUnitId ? [{ unitId: roomUnitId, from: booking.checkInDate, to: booking.checkOutDate }] : [],
      ),
    ),
  ];
  // The index counts only usable units, so taking one out of service shifts the pattern and the
  // booking numbers of the units after it.
  const history = units
    .filter(({ isActive, outOfService }) => isActive && !outOfService)
    .flatMap((unit, index) =>
      roomHistory(
        world,
        unit,
        index,
        taken,
        offers.filter(({ room }) => room.id === unit.roomId),
      ),
    );
  // `others` is not returned, because the caller already holds those reservations and would have
  // them twice.
  return [...scenes, ...history];
}
