import type { Sent } from '../../src/core/api/replies';
import type { GuestDetail } from '../../src/core/domain/bookings/booking';
import type { Account } from '../accounts/accounts';
import { text } from '../http';
import type { Reservation } from './booking-types';

export interface AgencyRequest {
  guestDetails?: Sent<GuestDetail>[];
  paymentMethod?: 'cashfree' | 'bank_transfer' | 'pay_at_hotel';
  /** Of a bank transfer that the hotel has yet to find. */
  utrNumber?: string;
}

/** Who the hotel bills for an agent's booking. */
export const agencyOf = ({ companyName, metadata }: Account) => ({
  companyName,
  gstin: text(metadata.gstin) || undefined,
});

/** Puts on the booking which agency made it, for whom, and how it pays. */
export function byAgency(
  reservation: Reservation,
  agent: Account,
  { guestDetails, paymentMethod, utrNumber }: AgencyRequest,
): Reservation {
  const { booking } = reservation;
  const { guestFirstName, guestLastName, guestEmail, guestPhone } = booking;
  const client = {
    firstName: guestFirstName,
    lastName: guestLastName,
    email: guestEmail,
    phone: guestPhone,
  };
  const { companyName, gstin } = agencyOf(agent);
  return {
    ...reservation,
    accountId: agent.id,
    booking: {
      ...booking,
      bookingSource: 'travel_agent',
      guestDetails: guestDetails?.length ? guestDetails : [client],
      travelAgent: {
        companyName,
        metadata: { gstin, billingAddress: text(agent.metadata.address) || undefined },
      },
      metadata: {
        ...booking.metadata,
        ...(paymentMethod && { paymentMethod }),
        ...(utrNumber && { utrNumber }),
      },
    },
  };
}
