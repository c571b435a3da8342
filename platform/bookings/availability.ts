import { hotelDate, nightsOf } from '../dates';
import type { Offer, RoomRecord } from '../hotels/hotel-types';
import { nightOf, roomsForSale } from '../hotels/nights';
import { brokenLimits } from '../hotels/policies';
import { blockedRooms, roomUnitRecords } from '../hotels/room-units';
import type { World } from '../world';
import type { Hold } from './booking-types';
import { bookingRecords } from './bookings';
import { chargesAreSet } from './stay-price';
import type { StayRequest } from './stay-request';

type Dates = Pick<StayRequest, 'checkInDate' | 'checkOutDate'>;

/**
 * Rooms of a category that are taken: by bookings, each by the room that its guest really has or had, until they left,
 * and by holds that still run.
 */
function taken(world: World, room: RoomRecord, { checkInDate, checkOutDate }: Dates, own?: Hold) {
  const { holds, reservations } = bookingRecords(world);
  const now = world.now().toISOString();
  const categories = new Map(roomUnitRecords(world).units.map((unit) => [unit.id, unit.roomId]));
  const isMeant = (other: Dates) => other.checkInDate < checkOutDate && other.checkOutDate > checkInDate;
  return [
    ...holds.filter((hold) => hold.roomId === room.id && hold !== own && hold.expiresAt > now),
    ...reservations
      .filter(
        ({ hotelId, booking }) =>
          hotelId === room.hotelId &&
          isMeant(booking) &&
          booking.status !== 'cancelled' &&
          booking.status !== 'no_show',
      )
      .flatMap(({ booking, roomId, stays }) =>
        stays
          .filter(({ roomUnitId }) => (categories.get(roomUnitId ?? '') ?? roomId) === room.id)
          .map(({ checkedOutAt }) => ({
            checkInDate: booking.checkInDate,
            checkOutDate: checkedOutAt ? hotelDate(new Date(checkedOutAt)) : booking.checkOutDate,
            numRooms: 1,
          })),
      ),
  ].filter(isMeant);
}

/** Each night of a room category, as the hotel sells it. */
export function nightsForSale(world: World, room: RoomRecord, dates: Dates, own?: Hold) {
  const sold = taken(world, room, dates, own);
  return nightsOf(dates.checkInDate, dates.checkOutDate).map((date) => {
    const booked = sold
      .filter((other) => other.checkInDate <= date && other.checkOutDate > date)
      .reduce((sum, other) => sum + other.numRooms, 0);
    const total = roomsForSale(world, room, date);
    // The calendar's figure covers the rooms that are blocked by their numbers.
    const maintenance = Math.max(
      nightOf(world, room.id, date).maintenanceRooms ?? 0,
      blockedRooms(world, room.id, date),
    );
    return { date, total, booked, maintenance, free: Math.max(0, total - maintenance - booked) };
  });
}

/** How many rooms of a category are free in every night of the stay. `own` is the asker's hold. */
export function freeRooms(world: World, room: RoomRecord, dates: Dates, own?: Hold): number {
  return Math.min(...nightsForSale(world, room, dates, own).map(({ free }) => free));
}

export function roomsHold(room: RoomRecord, stay: StayRequest): boolean {
  return (
    stay.numAdults >= stay.numRooms &&
    stay.numAdults <= room.maxAdults * stay.numRooms &&
    stay.children.length <= (room.childrenAllowed === false ? 0 : room.maxChildren * stay.numRooms) &&
    stay.numAdults + stay.children.length <= room.maxOccupancy * stay.numRooms
  );
}

export function partyFits(world: World, offer: Offer, stay: StayRequest): boolean {
  return roomsHold(offer.room, stay) && chargesAreSet(world, offer, stay);
}

/** Why the stay can't be booked under the plan, for the guest to read. */
export function restrictions(world: World, offer: Offer, stay: StayRequest, own?: Hold): string[] {
  if (offer.hotel.status !== 'active') return [`${offer.hotel.name} takes no bookings at the moment`];
  if (!offer.plan.isActive || offer.room.status !== 'active') return ['This rate is not on sale any more'];
  return [
    ...(partyFits(world, offer, stay)
      ? []
      : [`${stay.numRooms} × ${offer.room.roomType} does not fit your party`]),
    ...brokenLimits(world, offer, stay),
    ...(freeRooms(world, offer.room, stay, own) < stay.numRooms ? ['Sold out for these dates'] : []),
  ];
}
