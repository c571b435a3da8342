import type { StayStatus } from '../../src/ops/core/records/stay';
import { addDays, hotelDate } from '../dates';
import { businessDate } from '../hotels/business-day';
import { Failure } from '../http';
import type { World } from '../world';
import type { Reservation, Stay } from './booking-types';
import { bookingRecords } from './bookings';

/** One room of a booking together with the booking. */
export interface BookedStay {
  reservation: Reservation;
  stay: Stay;
}

export function staysOf(world: World, hotelId: string): BookedStay[] {
  return bookingRecords(world)
    .reservations.filter((reservation) => reservation.hotelId === hotelId)
    .flatMap((reservation) => reservation.stays.map((stay) => ({ reservation, stay })));
}

export function stayWithId(world: World, hotelId: string, stayId: string): BookedStay {
  const found = staysOf(world, hotelId).find(({ stay }) => stay.id === stayId);
  if (!found) throw new Failure(404, 'Stay not found.');
  return found;
}

export function stayStatus({ reservation, stay }: BookedStay): StayStatus {
  const { status } = reservation.booking;
  return status === 'cancelled' || status === 'no_show' ? status : stay.status;
}

export function inHouse(world: World, hotelId: string): BookedStay[] {
  return staysOf(world, hotelId).filter((one) => stayStatus(one) === 'checked_in');
}

/**
 * Who arrives on the property's business day or is late for an earlier one, and who of them has come today.
 * Where today was closed early, its guests are still expected.
 */
export function arrivals(world: World, hotelId: string): BookedStay[] {
  const day = businessDate(world, hotelId);
  const today = hotelDate(world.now());
  return staysOf(world, hotelId).filter((one) => {
    const { checkInDate, checkOutDate } = one.reservation.booking;
    const status = stayStatus(one);
    return status === 'reserved'
      ? checkInDate <= day && (checkOutDate > day || checkOutDate > today)
      : status === 'checked_in' && checkInDate === day;
  });
}

/** Who should leave on the business day, or should have left before. */
export function departures(world: World, hotelId: string): BookedStay[] {
  const day = businessDate(world, hotelId);
  return inHouse(world, hotelId).filter(({ reservation }) => reservation.booking.checkOutDate <= day);
}

/** The nights on which a stay keeps its numbered room from others; an overdue guest keeps it for the business day. */
export function nightsKept(world: World, one: BookedStay): { from: string; to: string } {
  const { hotelId, booking } = one.reservation;
  const day = businessDate(world, hotelId);
  const isOverdue = one.stay.status === 'checked_in' && booking.checkOutDate < day;
  return { from: booking.checkInDate, to: isOverdue ? addDays(day, 1) : booking.checkOutDate };
}

/** Who has a numbered room on any of these nights, or is still in it. */
export function guestsOfRoom(
  world: World,
  { hotelId, id }: { hotelId: string; id: string },
  nights: { from: string; to: string },
): BookedStay[] {
  return staysOf(world, hotelId).filter((one) => {
    if (one.stay.roomUnitId !== id || !['reserved', 'checked_in'].includes(stayStatus(one))) return false;
    const kept = nightsKept(world, one);
    return kept.from < nights.to && kept.to > nights.from;
  });
}
