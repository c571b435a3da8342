import type { OfferedPaymentOption } from '../../src/core/domain/bookings/booking';
import type { Offer } from '../hotels/hotel-types';
import { effectivePolicy } from '../hotels/policies';
import type { World } from '../world';
import type { Reservation, Stay } from './booking-types';
import { paymentPolicy, type StayPrice } from './stay-price';
import type { StayRequest } from './stay-request';
import { taxBreakdown } from './tax-breakdown';

interface Guest {
  guestFirstName: string;
  guestLastName: string;
  guestEmail: string;
  guestPhone: string;
  specialRequests?: string;
  companyName?: string;
  gstin?: string;
}

/** One for each room, with the party spread over them. */
function newStays(world: World, { numRooms, numAdults, children }: StayRequest): Stay[] {
  const share = (people: number, index: number) =>
    Math.floor(people / numRooms) + (index < people % numRooms ? 1 : 0);
  return Array.from({ length: numRooms }, (_, index) => ({
    id: world.id(),
    roomIndex: index + 1,
    status: 'reserved',
    adults: share(numAdults, index),
    children: share(children.length, index),
    roomUnitId: null,
    checkedInAt: null,
    checkedOutAt: null,
    checkoutRequestedAt: null,
    guestId: null,
  }));
}

export function newReservation(
  world: World,
  id: string,
  now: Date,
  offer: Offer,
  stay: StayRequest,
  price: StayPrice,
  paymentOption: OfferedPaymentOption,
  guest: Guest,
): Omit<Reservation, 'accessToken'> {
  const { hotel, room, plan } = offer;
  const { companyName, gstin, ...person } = guest;
  const confirmed = paymentOption === 'pay_at_hotel' || price.total === 0;
  return {
    booking: {
      id,
      bookingReference: `TLV-${Number.parseInt(id.slice(-12), 16).toString(36).slice(-6).padStart(6, '0').toUpperCase()}`,
      status: confirmed ? 'confirmed' : 'pending',
      paymentStatus: 'pending',
      bookingSource: 'direct',
      createdAt: now.toISOString(),
      confirmedAt: confirmed ? now.toISOString() : null,
      checkInDate: stay.checkInDate,
      checkOutDate: stay.checkOutDate,
      nightsCount: price.nights.length,
      numRooms: stay.numRooms,
      numAdults: stay.numAdults,
      numChildren: stay.children.length,
      mealPlan: plan.mealPlan,
      ...person,
      guestName: `${guest.guestFirstName} ${guest.guestLastName}`.trim(),
      hotel: {
        name: hotel.name,
        addressLine1: hotel.addressLine1,
        city: hotel.city,
        state: hotel.state,
        country: hotel.country,
        postalCode: hotel.postalCode,
        phone: hotel.phoneNumber,
        email: hotel.email,
        taxInfo: hotel.taxInfo ?? undefined,
      },
      hotelName: hotel.name,
      room: { roomType: room.roomType },
      roomType: room.roomType,
      ratePlanName: plan.name,
      currency: room.currency,
      totalRoomAmount: price.roomPrice,
      subtotal: price.subtotal,
      discountAmount: price.dealDiscount + price.couponDiscount,
      taxAmount: price.taxAmount,
      grandTotal: price.total,
      totalAmount: price.total,
      amountPaid: 0,
      metadata: {
        effectivePolicy: effectivePolicy(world, offer, stay),
        taxBreakdown: taxBreakdown(hotel, price, gstin),
        companyName,
        gstin,
      },
    },
    hotelId: hotel.id,
    roomId: room.id,
    stays: newStays(world, stay),
    paymentOption,
    deposit: Number(paymentPolicy(world, offer, stay, price.total).options?.partial_deposit?.dueNow ?? 0),
  };
}
