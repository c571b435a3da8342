/*
 * Turns a short list of hand-picked cases and a computed series of ordinary ones into reservations
 * that a travel agent holds for clients. Each row is priced, made into a booking and handed to the
 * agency code first; only then are payment, cancellation and check-in written over the result,
 * since those steps change what the earlier ones produced. The row's position yields the booking
 * number, the client and the booking date, so the same start date gives the same rows again.
 * Reordering rows changes all three.
 */
import { sampleAccounts } from '../accounts/sample-accounts';
import { addDays, hotelDate, hotelTime } from '../dates';
import { hotelRecords, offerFor } from '../hotels/hotels';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import { agencyOf, byAgency, type AgencyRequest } from './agency';
import type { Reservation } from './booking-types';
import { newReservation } from './new-reservation';
import { samplePromotions } from './promotions/sample-promotions';
import { pay, sampleGuest } from './sample-reservation';
import { priceStay } from './stay-price';

const CLIENTS = [
  'Sunil Bhosale',
  'Aparna Joshi',
  'Kabir Malhotra',
  'Revathi Krishnamurthy',
  'Faisal Merchant',
  'Deepika Rane',
  'Thomas Kurian',
  'Ishita Ghosh',
  'Om Prakash Tiwari',
  'Nargis Irani',
  'Rahul Pawar',
  'Helen D’Cruz',
  'Vivek Gokhale',
];

/**
 * One word decides both how a booking is paid and how it ends. 'completed' is not tested below:
 * such a row is paid like 'paid' and becomes completed because its check-out date is not after
 * today.
 */
type State = 'paid' | 'deposit' | 'due' | 'transfer' | 'at the hotel' | 'cancelled' | 'completed' | 'no-show';

/** Bookings that each show something; `ROUTINE` fills up the list. Arrival is in days from today. */
const SHOWN: [
  room: string,
  arrival: number,
  nights: number,
  state: State,
  more?: 'half board' | 'discounted',
][] = [
  ['Executive Room', 9, 2, 'paid'],
  ['Canal Room', 15, 3, 'deposit'],
  ['Premier Sea View Room with Bay Window', 11, 1, 'due'],
  ['Garden Villa', 20, 3, 'transfer'],
  ['River Room', 5, 2, 'at the hotel'],
  // Its weekend nights fall under a higher rate of tax.
  ['Forest Room', 26, 7, 'paid', 'half board'],
  ['Planter’s Room', 33, 2, 'paid', 'discounted'],
  ['Heritage Room', 18, 2, 'cancelled'],
  ['Club Room', -6, 1, 'no-show'],
  ['Rampart Room', 38, 4, 'paid'],
];

/** Rooms with so many units that one more guest always finds a place. */
const ROUTINE = [
  'Executive Room',
  'Deluxe City View Room',
  'Garden Villa',
  'Forest Room',
  'Double',
  'Rampart Room',
];
/**
 * Arrivals step back five days at a time, from 60 days ahead at index 0 to 160 days ago at index
 * 44.
 */
const ROUTINE_BOOKINGS = 45;

/** What the sample travel agent has booked for her clients, at agents' prices. */
export function agencyBookings(world: World): Reservation[] {
  const today = hotelDate(world.startedAt);
  const agent = sampleAccounts.agent;
  const { rooms, plans } = hotelRecords(world);

  // The split between past and coming uses the check-out day, as `hasLeft` does below. Index 12
  // arrives today for one night and is still coming; index 13 arrived five days ago for two
  // nights, is past, and is cancelled as a multiple of 13.
  const routine = Array.from({ length: ROUTINE_BOOKINGS }, (_, index): (typeof SHOWN)[number] => {
    const arrival = 60 - index * 5;
    const nights = 1 + (index % 4);
    const past: State = index % 13 === 0 ? 'cancelled' : 'completed';
    const coming: State = index % 5 === 0 ? 'at the hotel' : 'paid';
    const room = ROUTINE[index % ROUTINE.length] ?? 'Executive Room';
    return [room, arrival, nights, arrival + nights <= 0 ? past : coming];
  });

  return [...SHOWN, ...routine].flatMap(([roomType, arrival, nights, state, more], index) => {
    const room = rooms.find((one) => one.roomType === roomType);
    // A room type that no hotel offers drops its row, but the number comes from the index, so the
    // other bookings keep theirs.
    if (!room) return [];
    const number = 5001 + index;
    // Unless the row asks for half board the test fails for each plan, and `offerFor` receives
    // undefined in place of a plan.
    const planId = plans.find(
      (plan) => more === 'half board' && plan.roomId === room.id && plan.mealPlan === 'half_board',
    )?.id;
    const offer = offerFor(world, room.id, planId);
    const checkInDate = addDays(today, arrival);
    const stay = {
      checkInDate,
      checkOutDate: addDays(checkInDate, nights),
      numRooms: 1,
      numAdults: Math.min(2, room.maxAdults),
      children: [],
    };
    const deal = samplePromotions(world.startedAt).find(({ kind }) => kind === 'AUTO');
    const price = priceStay(world, offer, stay, more === 'discounted' ? deal : undefined);
    // Counts back from today or from the arrival, whichever is earlier, so no booking is made in
    // the future or after its guest has come. The no-show at index 8, arriving on day -6, is
    // booked on day -16.
    const bookedOn = addDays(today, Math.min(0, arrival) - 2 - (index % 12));
    const request: AgencyRequest = {
      ...(state !== 'at the hotel' && { paymentMethod: state === 'transfer' ? 'bank_transfer' : 'cashfree' }),
      ...(state === 'transfer' && { utrNumber: 'HDFCR52026030400817' }),
    };
    const client = { ...sampleGuest(CLIENTS[index % CLIENTS.length] ?? '', number), ...agencyOf(agent) };
    const option =
      state === 'at the hotel' ? 'pay_at_hotel' : state === 'deposit' ? 'partial_deposit' : 'full_prepayment';
    const booked = newReservation(
      world,
      sampleId('booking', number),
      hotelTime(bookedOn, '15:40'),
      offer,
      stay,
      price,
      option,
      client,
    );
    const reservation = byAgency({ ...booked, accessToken: sampleId('access', number) }, agent, request);
    // Each stay of a booking gets the same id, which holds only while numRooms is 1.
    reservation.stays.forEach((one) => {
      one.id = sampleId('stay', number);
    });
    const { booking } = reservation;
    // The multiplier shares no factor with 36, so different numbers below 36^6 give different
    // remainders, and a remainder fits six base-36 digits. The products stay near 6 * 10^12, well
    // within exact integers.
    const mixed = (number * 1_181_783_497) % 36 ** 6;
    booking.bookingReference = `TLV-${mixed.toString(36).padStart(6, '0').toUpperCase()}`;

    if (!['due', 'transfer', 'at the hotel'].includes(state)) {
      pay(reservation, state === 'deposit' ? reservation.deposit : undefined);
    }
    if (state === 'cancelled') {
      booking.status = 'cancelled';
      booking.paymentStatus = 'refunded';
      reservation.cancelled = { at: booking.createdAt, reason: 'The client has changed their plans' };
    }
    if (state === 'no-show') booking.status = 'no_show';
    const hasLeft = booking.checkOutDate <= today;
    // Cancelled and no-show bookings already carry their own status here, so they are not
    // completed although their dates have passed.
    if (hasLeft && booking.status === 'confirmed') {
      booking.status = 'completed';
      if (booking.amountPaid < booking.totalAmount) pay(reservation);
      // Set again so that the status stands whatever `pay` leaves there.
      booking.status = 'completed';
    }
    for (const one of reservation.stays) {
      // A confirmed booking counts as checked in only from the day after its arrival date; one
      // that arrives today is left as it is.
      if (booking.status !== 'completed' && !(booking.status === 'confirmed' && checkInDate < today))
        continue;
      one.status = hasLeft ? 'checked_out' : 'checked_in';
      one.checkedInAt = hotelTime(checkInDate, '14:30').toISOString();
      one.checkedOutAt = hasLeft ? hotelTime(booking.checkOutDate, '10:30').toISOString() : null;
    }
    return [reservation];
  });
}
