import { z } from 'zod';
import type { AvailableRoom } from '../../src/ops/core/records/stay';
import { guestsOfRoom, inHouse, nightsKept, stayStatus, type BookedStay } from '../bookings/stays';
import { hotelDate, nightsOf } from '../dates';
import { businessDate } from '../hotels/business-day';
import { hotelRecords } from '../hotels/hotels';
import { blocksOf, roomUnitsOf, type RoomUnitRecord } from '../hotels/room-units';
import { settingsOf } from '../hotels/settings';
import { Failure, read, withId } from '../http';
import { inWords, sumOf } from '../money';
import type { World } from '../world';
import { chargeNight, foliosOf, folioTotals, guestOwes, openFolios } from './folios/folios';
import type { GuestRecord } from './guests/guest-types';
import { addGuest, fullName, guestOfBooking, guestOfStay, guestsOf, needsFormC } from './guests/guests';
import { checkInAllowed, unitOf } from './stay-view';

const shortDate = (date: string) =>
  new Date(date).toLocaleDateString('en-GB', { day: 'numeric', month: 'short', timeZone: 'UTC' });

const takenBy = (world: World, unit: RoomUnitRecord, one: BookedStay | undefined, others: BookedStay[]) => {
  const other = others.find(({ stay }) => stay.id !== one?.stay.id);
  return other && `Room ${unit.number} is taken by ${fullName(guestOfStay(world, other))}.`;
};

/** Why a numbered room can't be given to a stay for these nights; nothing when it can. */
function obstacle(
  world: World,
  unit: RoomUnitRecord,
  nights: { from: string; to: string },
  one?: BookedStay,
): string | undefined {
  const room = `Room ${unit.number}`;
  if (!unit.isActive || unit.outOfService) return `${room} is out of service. Choose another room.`;
  if (blocksOf(world, unit.id).some((block) => block.startDate < nights.to && block.endDate > nights.from)) {
    return `${room} is out of order on some of these nights. Choose another room.`;
  }
  return takenBy(world, unit, one, guestsOfRoom(world, unit, nights));
}

/** The same for somebody who comes in now: whoever is due out today still has the room until they have left. */
function obstacleNow(world: World, one: BookedStay, unit: RoomUnitRecord): string | undefined {
  const inRoom = () => inHouse(world, unit.hotelId).filter(({ stay }) => stay.roomUnitId === unit.id);
  const isDue = one.reservation.booking.checkInDate <= businessDate(world, unit.hotelId);
  return (
    obstacle(world, unit, nightsKept(world, one), one) ??
    (isDue ? takenBy(world, unit, one, inRoom()) : undefined)
  );
}

/** Below zero for a cheaper category than the booked one, above for a better one. */
function categoryStep(world: World, { reservation }: BookedStay, unit: RoomUnitRecord): number {
  const price = (id: string) => Number(withId(hotelRecords(world).rooms, id, 'Room type').basePrice);
  return unit.roomId === reservation.roomId ? 0 : price(unit.roomId) - price(reservation.roomId);
}

/** The stay's own room and those it could have: ready ones first, better categories last. */
export function availableRooms(world: World, one: BookedStay): AvailableRoom[] {
  return roomUnitsOf(world, one.reservation.hotelId)
    .filter((unit) => categoryStep(world, one, unit) >= 0)
    .filter((unit) => unit.id === one.stay.roomUnitId || !obstacleNow(world, one, unit))
    .map(({ id, number, housekeepingStatus, ...unit }) => ({
      id,
      number,
      housekeepingStatus,
      isUpgrade: unit.roomId !== one.reservation.roomId,
    }))
    .sort(
      (first, second) =>
        Number(first.isUpgrade) - Number(second.isUpgrade) ||
        Number(first.housekeepingStatus === 'dirty') - Number(second.housekeepingStatus === 'dirty'),
    );
}

/** For a stay that is not booked yet. */
export function checkRoomIsFree(
  world: World,
  hotelId: string,
  roomUnitId: string,
  nights: { from: string; to: string },
): void {
  const reason = obstacle(world, withId(roomUnitsOf(world, hotelId), roomUnitId, 'Room'), nights);
  if (reason) throw new Failure(409, reason);
}

export function assignRoom(world: World, one: BookedStay, roomUnitId: string, isSupervisor: boolean): void {
  const status = stayStatus(one);
  if (status !== 'reserved') {
    throw new Failure(409, `This stay is ${status.replace('_', ' ')}: its room can't be changed.`);
  }
  const unit = withId(roomUnitsOf(world, one.reservation.hotelId), roomUnitId, 'Room');
  if (unit.id === one.stay.roomUnitId) return;
  const reason = obstacle(world, unit, nightsKept(world, one), one);
  if (reason) throw new Failure(409, reason);
  const step = categoryStep(world, one, unit);
  if (step < 0) throw new Failure(409, `Room ${unit.number} is of a simpler type than the guest booked.`);
  if (unit.roomId !== one.reservation.roomId && !isSupervisor) {
    throw new Failure(403, `Room ${unit.number} is an upgrade. Ask a supervisor to assign it.`);
  }
  one.stay.roomUnitId = unit.id;
}

const optional = z
  .string()
  .trim()
  .nullish()
  .transform((value) => value || null);

const guestInput = z.object({
  firstName: z.string().trim().min(1, 'Enter the guest’s first name.').max(100),
  lastName: optional,
  phone: optional,
  email: optional,
  nationality: optional,
  idType: z.enum(['aadhaar', 'passport', 'driving_licence', 'voter_id', 'pan', 'other']).nullish(),
  idNumber: optional,
  visaNumber: optional,
});

const checkInInput = z.object({
  roomUnitId: z.string().nullish(),
  adults: z.number().int().min(1, 'At least one adult stays in the room.').max(20).optional(),
  children: z.number().int().min(0).max(20).optional(),
  overrideDirtyRoom: z.boolean().optional(),
  guest: guestInput.optional(),
});

type GuestInput = z.output<typeof guestInput>;

const isSame = (one: string | null, other: string | null) =>
  Boolean(one && other && one.toLowerCase() === other.toLowerCase());

/** The profile that a guest's details belong to, if there is one. */
function profileOf(world: World, one: BookedStay, named: GuestInput): GuestRecord | undefined {
  const booker = guestOfBooking(world, one.reservation);
  const isBooker =
    isSame(booker.firstName, named.firstName) ||
    (one.reservation.stays.length === 1 && isSame(booker.phone, named.phone));
  if (isBooker) return booker;
  return guestsOf(world, one.reservation.hotelId).find(
    (guest) =>
      isSame(guest.idNumber, named.idNumber) ||
      (isSame(guest.firstName, named.firstName) &&
        (isSame(guest.phone, named.phone) || isSame(guest.email, named.email))),
  );
}

/** Checks a guest in to a numbered room: makes or completes their profile and opens the bill. */
export function checkIn(world: World, one: BookedStay, body: unknown, isSupervisor: boolean): void {
  const input = read(checkInInput, body);
  const { reservation, stay } = one;
  const { booking, hotelId } = reservation;
  const status = stayStatus(one);
  if (status !== 'reserved') throw new Failure(409, `This stay is ${status.replace('_', ' ')} already.`);
  if (!checkInAllowed(reservation)) {
    throw new Failure(409, 'The booking must be confirmed (or pay at hotel) before check-in.');
  }
  const open = businessDate(world, hotelId);
  if (booking.checkInDate > open) {
    throw new Failure(
      409,
      booking.checkInDate > hotelDate(world.now())
        ? `This guest arrives on ${shortDate(booking.checkInDate)}.`
        : `The business date is still ${shortDate(open)}. Close it with the night audit before checking in guests of ${shortDate(booking.checkInDate)}.`,
    );
  }
  const today = hotelDate(world.now());
  if (booking.checkOutDate <= open && booking.checkOutDate <= today) {
    throw new Failure(409, `This stay was booked until ${shortDate(booking.checkOutDate)}.`);
  }

  const named = input.guest;
  const guest = named && profileOf(world, one, named);
  const flagged = [guest, guestOfStay(world, one)].find((person) => person?.isBlacklisted);
  if (flagged && !isSupervisor) {
    throw new Failure(403, `${fullName(flagged)} is flagged. A supervisor must check them in.`);
  }
  if (named && needsFormC(named) && !named.idNumber) {
    throw new Failure(400, 'A passport number is required for a foreign national (Form C).');
  }

  const unit = unitOf(world, input.roomUnitId ?? stay.roomUnitId);
  if (!unit) throw new Failure(409, 'Assign a room first.');
  const reason = obstacleNow(world, one, unit);
  if (reason) throw new Failure(409, reason);
  if (unit.housekeepingStatus === 'dirty' && !settingsOf(world, hotelId).allowDirtyCheckIn) {
    if (!input.overrideDirtyRoom) {
      throw new Failure(409, `Room ${unit.number} is dirty. Pick a clean room or ask a supervisor.`);
    }
    if (!isSupervisor) throw new Failure(403, 'Only a supervisor can check in to a dirty room.');
  }
  assignRoom(world, one, unit.id, isSupervisor);

  if (named) {
    const given = Object.fromEntries(Object.entries(named).filter(([, value]) => value));
    const profile = guest ?? addGuest(world, { hotelId, firstName: named.firstName });
    Object.assign(profile, given);
    stay.guestId = profile.id;
  }
  stay.adults = input.adults ?? stay.adults;
  stay.children = input.children ?? stay.children;
  openFolios(world, one, fullName(guestOfStay(world, one)));
  // Where today was closed early, its night audit has run without this guest.
  for (const night of nightsOf(today, open)) chargeNight(world, one, night);
  stay.status = 'checked_in';
  stay.checkedInAt = world.now().toISOString();
}

const checkOutInput = z.object({
  allowBalance: z.boolean().optional(),
  reason: z.string().trim().max(500).optional(),
});

/** Lets a guest go. Settled bills close, the room waits for cleaning, the guest's link shows the bill for a while. */
export function checkOut(world: World, one: BookedStay, body: unknown): void {
  const { allowBalance, reason = '' } = read(checkOutInput, body);
  const { reservation, stay } = one;
  const { booking, hotelId } = reservation;
  if (stayStatus(one) !== 'checked_in') throw new Failure(409, 'Only an in-house guest can be checked out.');
  const owed = guestOwes(world, stay.id);
  if (owed > 0 && settingsOf(world, hotelId).checkoutRequiresZeroBalance) {
    if (!allowBalance) {
      throw new Failure(
        409,
        `The guest still owes ${inWords(owed, booking.currency)}. Take the payment, or let them leave with a balance and give a reason.`,
      );
    }
    if (reason.length < 3) throw new Failure(400, 'Give a reason for leaving a balance open.');
  }
  stay.status = 'checked_out';
  stay.checkedOutAt = world.now().toISOString();
  const unit = unitOf(world, stay.roomUnitId);
  if (unit) unit.housekeepingStatus = 'dirty';
  for (const folio of foliosOf(world, stay.id)) {
    if (folioTotals(folio).balance <= 0) folio.status = 'closed';
  }
  const { stays } = reservation;
  if (stays.some(({ status }) => status !== 'checked_out')) return;
  booking.status = 'completed';
  const bills = stays.flatMap(({ id }) => foliosOf(world, id));
  if (bills.every(({ status }) => status === 'closed')) {
    // Whoever leaves early has not paid for the nights that were never charged.
    const charged = sumOf(
      bills.flatMap(({ lines }) =>
        lines
          .filter(({ kind, category }) => kind === 'charge' && category === 'room')
          .map(({ amount }) => amount),
      ),
    );
    booking.amountPaid = Math.max(booking.amountPaid, Math.min(charged, booking.totalAmount));
    if (booking.amountPaid >= booking.totalAmount) booking.paymentStatus = 'paid';
    else if (booking.amountPaid > 0) booking.paymentStatus = 'partially_paid';
  }
}
