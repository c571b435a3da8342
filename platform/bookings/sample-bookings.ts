import { randomUUID } from 'node:crypto';
import { addDays, hotelDate, hotelTime } from '../dates';
import { newReservation } from './bookings';
import { sampleAccounts } from '../accounts/sample-accounts';
import { sampleId } from '../hotels/sample-hotels';
import { priceStay } from '../hotels/stay-price';
import type { Offer, Reservation, Stay, Stays } from '../hotels/stays';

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

function sampleReservation(
  number: number,
  offer: Offer,
  checkInDate: string,
  nights: number,
  bookedOn: string,
  guest: { guestFirstName: string; guestLastName: string; guestEmail: string; guestPhone: string },
): Reservation {
  const stay: Stay = {
    checkInDate,
    checkOutDate: addDays(checkInDate, nights),
    numRooms: 1,
    numAdults: 2,
    children: [],
  };
  return {
    ...newReservation(
      sampleId('d', number),
      hotelTime(bookedOn, '10:15'),
      offer,
      stay,
      priceStay(offer, stay),
      'full_prepayment',
      guest,
    ),
    accessToken: randomUUID(),
  };
}

function pay({ booking }: Reservation, amount = booking.totalAmount): void {
  booking.amountPaid = amount;
  booking.paymentStatus = amount < booking.totalAmount ? 'partially_paid' : 'paid';
  booking.status = 'confirmed';
  booking.confirmedAt = booking.createdAt;
}

/** Two months back and three ahead, never more than the hotels can hold. */
export function addSampleBookings(stays: Stays): void {
  const { world, hotels, rooms, plans, reservations } = stays;
  const today = hotelDate(world.now());
  const offers = plans.flatMap((plan): Offer[] => {
    const hotel = hotels.find(({ id }) => id === plan.hotelId);
    const room = rooms.find(({ id }) => id === plan.roomId);
    return hotel && room ? [{ hotel, room, plan }] : [];
  });

  const { id, email, firstName, lastName, phoneNumber } = sampleAccounts.guest;
  OWN.forEach(([bookingReference, hotelName, code, checkIn, nights, bookedDaysAgo, state], index) => {
    const offer = offers.find(({ hotel, plan }) => hotel.name === hotelName && plan.code === code);
    if (!offer) return;
    const reservation = sampleReservation(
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
    if (state === 'completed') booking.status = 'completed';
    if (state === 'cancelled') {
      booking.status = 'cancelled';
      booking.paymentStatus = 'partially_refunded';
    }
    reservations.push(reservation);
  });

  let number = 100;
  rooms.forEach((room, roomIndex) => {
    const own = offers.filter((offer) => offer.room === room);
    const camp = room.hotelId === sampleId('a', 10);
    // The desert camp is full for a group; everywhere else at least half the rooms stay free.
    const busy = Math.floor((room.totalRooms - 1) / 2);
    const stretches = Array.from({ length: busy }, (_, row) => {
      const spacing = 7 + ((row + roomIndex) % 4);
      return Array.from({ length: Math.floor(150 / spacing) }, (_, index) => ({
        start: -60 + row * 2 + index * spacing,
        nights: 1 + ((index + row + roomIndex) % 4),
      }));
    }).flat();
    const group = camp ? Array.from({ length: room.totalRooms }, () => ({ start: 12, nights: 4 })) : [];

    for (const { start, nights } of [
      ...group,
      ...stretches.filter((one) => !camp || one.start + one.nights <= 12 || one.start >= 16),
    ]) {
      number += 1;
      const [firstName = '', lastName = ''] = (GUESTS[number % GUESTS.length] ?? '').split(' ');
      const offer = own[number % own.length];
      if (!offer) continue;
      const reservation = sampleReservation(
        number,
        offer,
        addDays(today, start),
        nights,
        addDays(today, Math.min(0, start) - 3 - (number % 20)),
        {
          guestFirstName: firstName,
          guestLastName: lastName,
          guestEmail: `${firstName}.${lastName}@mail.example`.toLowerCase(),
          guestPhone: `+9198${String(20_000_000 + number * 7919).slice(0, 8)}`,
        },
      );
      pay(reservation);
      if (start + nights <= 0) reservation.booking.status = number % 23 === 0 ? 'no_show' : 'completed';
      else if (start > 0 && number % 11 === 0 && !camp) {
        reservation.booking.status = 'cancelled';
        reservation.booking.paymentStatus = 'refunded';
      }
      reservations.push(reservation);
    }
  });
}
