/*
 * Puts together the sample bookings of the platform: a guest's own, those of the travel agent, a
 * computed pattern for each room on sale, and finally those of one hotel that has a generator of
 * its own. Everything gathers in one array, and that hotel's generator runs last because it must
 * see which bookings already exist there. Payment comes before the step that brings a stay up to
 * date, so that the later status is the one that remains.
 */
import { sampleAccounts } from '../accounts/sample-accounts';
import { addDays, hotelDate, hotelTime } from '../dates';
import { businessDate } from '../hotels/business-day';
import { hotelRecords, offerOf } from '../hotels/hotels';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { Reservation } from './booking-types';
import { agencyBookings } from './sample-agency';
import { HAVELI, haveliBookings } from './sample-haveli';
import { pay, sampleGuest, sampleReservation } from './sample-reservation';

const GUESTS = [
  'Rohan Deshmukh',
  'Priya Nair',
  'Imran Qureshi',
  'Sneha Kulkarni',
  'Daniel Fernandes',
  'Lakshmi Venkataraman',
  'Harpreet Singh',
  'Tenzin Dolma',
  'Aditya Bose',
  'Zoya Khan',
  'Claire Martin',
  'Manish Agarwal',
  'Nandini Rao',
];

/** How the sample guest's bookings stand; references are those of the messages in the inbox. */
const OWN: [
  reference: string,
  hotel: string,
  plan: string,
  checkIn: number,
  nights: number,
  bookedDaysAgo: number,
  state: 'paid' | 'due' | 'deposit' | 'completed' | 'cancelled',
][] = [
  ['TLV-7K4M2Q', 'Rathore Haveli', 'CP', 0, 2, 1, 'paid'],
  ['TLV-3F9X8B', 'The Backwater Courtyard', 'AP', 12, 3, 7, 'deposit'],
  ['TLV-5R2W6N', 'Cedar Ridge Retreat', 'MAP', 40, 4, 13, 'paid'],
  ['TLV-6D8J3H', 'Deccan Gate', 'CP', 24, 2, 2, 'due'],
  ['TLV-8H6P1D', 'Ghat View Residency', 'EP', -9, 2, 19, 'completed'],
  ['TLV-2C7T9J', 'Coral House', 'CP', -18, 3, 25, 'completed'],
  ['TLV-9B3V5S', 'Lakeside Manor', 'MAP', -14, 1, 60, 'cancelled'],
];

/** Brings the stay up to the property's business day, on which half the guests have come and half have left. */
function liveThrough(world: World, { booking, hotelId, stays }: Reservation, number: number): void {
  const day = businessDate(world, hotelId);
  const early = number % 2 === 0;
  const has = (date: string) => date < day || (date === day && early);
  // A platform that starts in the morning knows nothing of its afternoon.
  const at = (date: string, time: string) =>
    new Date(Math.min(hotelTime(date, time).getTime(), world.startedAt.getTime())).toISOString();
  if (has(booking.checkOutDate)) booking.status = 'completed';
  for (const stay of stays) {
    // Leaves a stay untouched until its arrival has happened, so a future booking keeps the status
    // it was made with.
    if (!has(booking.checkInDate)) continue;
    stay.status = has(booking.checkOutDate) ? 'checked_out' : 'checked_in';
    stay.checkedInAt = at(booking.checkInDate, '14:20');
    if (stay.status === 'checked_out') {
      stay.checkedOutAt = at(booking.checkOutDate, '10:40');
    }
  }
}

/** Two months back and three ahead, never more than the hotels can hold. */
export function sampleBookings(world: World): Reservation[] {
  const { hotels, rooms, plans } = hotelRecords(world);
  const reservations: Reservation[] = [];
  const today = hotelDate(world.startedAt);
  const offers = plans.map((plan) => offerOf(world, plan.id));

  const { id, email, firstName, lastName, phoneNumber } = sampleAccounts.guest;
  OWN.forEach(([bookingReference, hotelName, code, checkIn, nights, bookedDaysAgo, state], index) => {
    // Takes the first plan with this code in the named hotel, whichever room it belongs to.
    // Without a match the row is skipped.
    const offer = offers.find(({ hotel, plan }) => hotel.name === hotelName && plan.code === code);
    if (!offer) return;
    const reservation = sampleReservation(
      world,
      index + 1,
      offer,
      addDays(today, checkIn),
      nights,
      addDays(today, -bookedDaysAgo),
      { guestFirstName: firstName, guestLastName: lastName, guestEmail: email, guestPhone: phoneNumber },
    );
    const { booking } = reservation;
    reservation.accountId = id;
    booking.bookingReference = bookingReference;
    if (state === 'deposit') reservation.paymentOption = 'partial_deposit';
    if (state !== 'due') pay(reservation, state === 'deposit' ? reservation.deposit : undefined);
    if (state === 'cancelled') {
      booking.status = 'cancelled';
      booking.paymentStatus = 'partially_refunded';
    } else {
      // Parity comes from the index, not from the booking number, which is one higher. The first
      // row has index 0 and is early, so its guest is checked in if the business day is today.
      liveThrough(world, reservation, index);
    }
    reservations.push(reservation);
  });

  reservations.push(...agencyBookings(world));

  // Runs on across all rooms, so adding a room or a plan shifts the numbers of the rooms after it,
  // and with them guests, plans and outcomes.
  let number = 100;
  rooms.forEach((room, roomIndex) => {
    // This hotel is filled by `haveliBookings` at the end; bookings made here as well would fill
    // it twice.
    if (room.hotelId === HAVELI) return;
    const isOnSale =
      room.status === 'active' && hotels.some(({ id, status }) => id === room.hotelId && status === 'active');
    if (!isOnSale) return;
    const own = offers.filter(({ plan }) => plan.roomId === room.id && plan.isActive);
    const camp = room.hotelId === sampleId('hotel', 10);
    // The desert camp is full for a group; everywhere else at least half the rooms stay free.
    const busy = Math.floor((room.totalRooms - 1) / 2);
    const stretches = Array.from({ length: busy }, (_, row) => {
      // At least 7 days lie between two starts and a stay lasts at most 4 nights, so a row never
      // overlaps itself. With a spacing of 7 it holds 21 stays, the first row starting on days
      // -60, -53 and so on up to 80.
      const spacing = 7 + ((row + roomIndex) % 4);
      return Array.from({ length: Math.floor(150 / spacing) }, (_, index) => ({
        start: -60 + row * 2 + index * spacing,
        nights: 1 + ((index + row + roomIndex) % 4),
      }));
    }).flat();
    // The group takes each unit for days 12 to 16. The filter below keeps only stays that end by
    // day 12 or start from day 16, since a check-out day is free for the next arrival.
    const group = camp ? Array.from({ length: room.totalRooms }, () => ({ start: 12, nights: 4 })) : [];

    for (const { start, nights } of [
      ...group,
      ...stretches.filter((one) => !camp || one.start + one.nights <= 12 || one.start >= 16),
    ]) {
      number += 1;
      // With no active plan the remainder is NaN and the lookup gives undefined, so the room gets
      // no bookings, although the counter still moves on.
      const offer = own[number % own.length];
      if (!offer) continue;
      const reservation = sampleReservation(
        world,
        number,
        offer,
        addDays(today, start),
        nights,
        addDays(today, Math.min(0, start) - 3 - (number % 20)),
        sampleGuest(GUESTS[number % GUESTS.length] ?? '', number),
      );
      pay(reservation);
      // Only a stay that is over can be a no-show and only one still ahead is cancelled, for
      // example 115 and 110. The camp is exempt from cancelling so that its group keeps all units.
      if (start + nights <= 0 && number % 23 === 0) {
        reservation.booking.status = 'no_show';
      } else if (start > 0 && number % 11 === 0 && !camp) {
        reservation.booking.status = 'cancelled';
        reservation.booking.paymentStatus = 'refunded';
      } else {
        liveThrough(world, reservation, number);
      }
      reservations.push(reservation);
    }
  });
  // The array is passed along as well as spread, because `haveliBookings` assigns a room to those
  // of its hotel and returns only the new ones.
  return [...reservations, ...haveliBookings(world, reservations)];
}
