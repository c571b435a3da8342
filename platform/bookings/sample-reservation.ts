import { randomUUID } from 'node:crypto';
import { addDays, hotelTime } from '../dates';
import type { Offer } from '../hotels/hotel-types';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { Reservation } from './booking-types';
import { newReservation } from './new-reservation';
import type { PromotionRecord } from './promotions/promotion-types';
import { priceStay } from './stay-price';
import type { StayRequest } from './stay-request';

/** Somebody's name and how to reach them. */
export function sampleGuest(name: string, number: number) {
  const [guestFirstName = '', ...others] = name.split(' ');
  const guestLastName = others.join(' ');
  return {
    guestFirstName,
    guestLastName,
    guestEmail: `${guestFirstName}.${others.join('')}@mail.example`.toLowerCase(),
    guestPhone: `+9198${String(20_000_000 + number * 7919).slice(0, 8)}`,
  };
}

export function sampleReservation(
  world: World,
  number: number,
  offer: Offer,
  checkInDate: string,
  nights: number,
  bookedOn: string,
  guest: { guestFirstName: string; guestLastName: string; guestEmail: string; guestPhone: string },
  party: Partial<Pick<StayRequest, 'numRooms' | 'numAdults' | 'children'>> = {},
  coupon?: PromotionRecord,
): Reservation {
  const stay: StayRequest = {
    checkInDate,
    checkOutDate: addDays(checkInDate, nights),
    numRooms: 1,
    numAdults: 2,
    children: [],
    ...party,
  };
  const reservation: Reservation = {
    ...newReservation(
      world,
      sampleId('booking', number),
      hotelTime(bookedOn, '10:15'),
      offer,
      stay,
      priceStay(world, offer, stay, undefined, coupon),
      'full_prepayment',
      guest,
    ),
    accessToken: randomUUID(),
    promotionIds: coupon && [coupon.id],
  };
  // Spread out, so that neighbours don't look alike.
  const mixed = (number * 1_181_783_497) % 36 ** 6;
  reservation.booking.bookingReference = `TLV-${mixed.toString(36).padStart(6, '0').toUpperCase()}`;
  reservation.stays.forEach((one, index) => {
    one.id = sampleId('stay', index === 0 ? number : number * 100 + index);
  });
  return reservation;
}

export function pay({ booking }: Reservation, amount = booking.totalAmount): void {
  booking.amountPaid = amount;
  booking.paymentStatus = amount < booking.totalAmount ? 'partially_paid' : 'paid';
  booking.status = 'confirmed';
  booking.confirmedAt = booking.createdAt;
}
