/*
 * Keeps the guest profiles and finds the one that belongs to a booking or a stay. Profiles are
 * made from bookings: `bookedBy` returns the one already tied to a booking, else looks for the
 * same person at the same hotel, else adds a new one. The list and the map from bookings are
 * shared by one world, and callers get the stored objects themselves, so changes to them last.
 * `guestProfile` turns a record and its stays into what the staff see.
 */
import type { GuestProfile } from '../../../src/ops/core/records/guest';
import type { Reservation } from '../../bookings/booking-types';
import { staysOf, stayStatus, type BookedStay } from '../../bookings/stays';
import { sumOf, toPaise } from '../../money';
import { sampleId } from '../../sample-id';
import { organizedHotels } from '../../staff/members';
import { records, type World } from '../../world';
import type { GuestRecord } from './guest-types';
import { KNOWN_GUESTS } from './sample-guests';

interface Guests {
  /**
   * The guests of all hotels stand in this one list, so each reader has to compare `hotelId`.
   */
  guests: GuestRecord[];
  /** Whose profile belongs to a booking. */
  ofBooking: Map<string, GuestRecord>;
}

/** Everybody who has booked so far. */
const guestRecords = records((world) => {
  const known: Guests = { guests: [], ofBooking: new Map() };
  for (const hotelId of organizedHotels(world)) {
    for (const { reservation } of staysOf(world, hotelId)) {
      // The number counts profiles, not bookings: with three guests known, the next new one gets
      // number 4, and a returning guest uses up none.
      bookedBy(known, reservation, () => sampleId('guest', known.guests.length + 1));
    }
  }
  return known;
});

const NOTHING_KNOWN = {
  lastName: null,
  email: null,
  phone: null,
  nationality: null,
  company: null,
  gstin: null,
  preferences: null,
  notes: null,
  isVip: false,
  isBlacklisted: false,
  marketingConsent: false,
  idType: null,
  idNumber: null,
  visaNumber: null,
};

/**
 * The last ten digits leave out a country code or leading zero: "+91 98765 43210" and "098765
 * 43210" both give "9876543210".
 */
const digits = (phone: string | null | undefined) => phone?.replace(/\D/g, '').slice(-10);

/**
 * Whoever booked, known by name and e-mail address, or else phone: families share these. The first booking makes the
 * profile.
 */
function bookedBy(
  { guests, ofBooking }: Guests,
  { booking, hotelId }: Reservation,
  newId: () => string,
): GuestRecord {
  // Once tied, a booking keeps its profile, even if the staff have since changed the name or
  // e-mail address by which it was found.
  const before = ofBooking.get(booking.id);
  if (before) return before;
  const phone = digits(booking.guestPhone);
  // If the booking has an e-mail address, that alone counts and the phone isn't compared.
  const reached = guests.filter(
    (one) =>
      one.hotelId === hotelId &&
      (booking.guestEmail ? one.email === booking.guestEmail : phone && digits(one.phone) === phone),
  );
  // Two names on one address make two profiles; upper and lower case make no difference.
  let guest = reached.find((one) => fullName(one).toLowerCase() === booking.guestName.toLowerCase());
  if (!guest) {
    // The order matters: defaults first, then the booking, then the known details, which win. Only
    // the first profile on an address gets these, so that a relative who books later doesn't
    // inherit somebody else's identity papers.
    guest = {
      ...NOTHING_KNOWN,
      id: newId(),
      hotelId,
      firstName: booking.guestFirstName ?? booking.guestName,
      lastName: booking.guestLastName || null,
      email: booking.guestEmail || null,
      phone: booking.guestPhone || null,
      ...(reached.length === 0 && KNOWN_GUESTS[booking.guestEmail]),
    };
    guests.push(guest);
  }
  ofBooking.set(booking.id, guest);
  return guest;
}

export function guestOfBooking(world: World, reservation: Reservation): GuestRecord {
  return bookedBy(guestRecords(world), reservation, () => world.id());
}

export function addGuest(
  world: World,
  guest: Pick<GuestRecord, 'hotelId' | 'firstName'> & Partial<GuestRecord>,
): GuestRecord {
  // The members passed in come last and replace the defaults, even the new id. No booking is tied
  // to this profile.
  const added: GuestRecord = { ...NOTHING_KNOWN, id: world.id(), ...guest };
  guestRecords(world).guests.push(added);
  return added;
}

/** Whoever stays in the room: the booking's own guest unless another was named at check-in. */
export function guestOfStay(world: World, { reservation, stay }: BookedStay): GuestRecord {
  // If no profile has this id, the guest of the booking is used.
  const named = stay.guestId && guestRecords(world).guests.find(({ id }) => id === stay.guestId);
  return named || guestOfBooking(world, reservation);
}

export const fullName = ({ firstName, lastName }: Pick<GuestRecord, 'firstName' | 'lastName'>) =>
  [firstName, lastName].filter(Boolean).join(' ');

/** Everybody who has booked or stayed at a property. */
export function guestsOf(world: World, hotelId: string): GuestRecord[] {
  // Bookings made since the last call get their profiles here, so this must run before the list is
  // filtered.
  for (const { reservation } of staysOf(world, hotelId)) guestOfBooking(world, reservation);
  return guestRecords(world).guests.filter((guest) => guest.hotelId === hotelId);
}

/** A Form C must be filed for foreigners. */
export const needsFormC = ({ nationality }: Pick<GuestRecord, 'nationality'>) =>
  nationality !== null && nationality !== 'IN';

/** Who may not see identity papers gets the last digits. */
export function shownId({ idNumber }: GuestRecord, mayRead: boolean): string | null {
  // "4821 7730 5519" becomes "••••5519". Without a number the result is null for everybody.
  return idNumber && !mayRead ? `••••${idNumber.slice(-4)}` : idNumber;
}

/**
 * Only stays that were checked in count towards the totals; reserved or cancelled ones don't. Each
 * stay takes its share of the booking: 9,000 for 3 rooms adds 3,000. Without such a stay,
 * `lastStayAt` is null.
 */
export function guestProfile(guest: GuestRecord, stays: BookedStay[], mayReadId: boolean): GuestProfile {
  const { hotelId: _, visaNumber: __, ...profile } = guest;
  const been = stays.filter((one) => ['checked_in', 'checked_out'].includes(stayStatus(one)));
  return {
    ...profile,
    idNumber: shownId(guest, mayReadId),
    requiresFormC: needsFormC(guest),
    totalStays: been.length,
    totalSpend: sumOf(
      been.map(({ reservation: { booking } }) => toPaise(booking.totalAmount / booking.numRooms)),
    ),
    lastStayAt:
      been
        .map(({ reservation }) => reservation.booking.checkInDate)
        .sort()
        .at(-1) ?? null,
  };
}
