import type { Booking, OfferedPaymentOption, StayPricing } from '@/core/domain/bookings/booking';
import type { BookingPayload } from '@/core/domain/bookings/bookings-service';
import {
  changedTerms,
  costsWhatWasShown,
  paymentTypeOf,
  priceTotal,
} from '@/core/domain/bookings/order-rules';
import { refused } from '@/core/domain/build-result';
import type { BuildResult } from '@/core/domain/build-result';
import type { InventoryHold } from '@/core/domain/hotels/inventory';
import { BOOKING_MOBILE_MESSAGE, isValidBookingMobile } from '@/core/domain/patterns';
import type { User } from '@/core/domain/user';
import { formatCurrency } from '@/core/format/currency';
import { personName } from '@/core/format/words';
import type { PaymentFinding } from '@/core/payment/payment-rules';
import { guestName } from '@/guest/bookings/booking-rules';
import { childrenOf, type CheckoutStay, type PriceTerms } from './checkout-rules';

/** What the guest types, as typed. */
export interface GuestDetails {
  firstName: string;
  lastName: string;
  email: string;
  mobile: string;
  specialRequests: string;
  companyName: string;
  gstText: string;
}

export function detailsOfUser(
  user: Partial<Pick<User, 'firstName' | 'lastName' | 'email' | 'phoneNumber' | 'companyName'>> | null,
): GuestDetails {
  return {
    firstName: user?.firstName ?? '',
    lastName: user?.lastName ?? '',
    email: user?.email ?? '',
    mobile: user?.phoneNumber ?? '',
    specialRequests: '',
    companyName: user?.companyName ?? '',
    gstText: '',
  };
}

const REQUIRED = ['firstName', 'lastName', 'email', 'mobile'] as const;
export type RequiredDetail = (typeof REQUIRED)[number];

function missingDetails(details: GuestDetails): RequiredDetail[] {
  return REQUIRED.filter((name) => !details[name].trim());
}

/** What the guest has to fill in or correct before the stay can be booked. */
export function detailsToMend(details: GuestDetails): RequiredDetail[] {
  const missing = missingDetails(details);
  return missing.length > 0 || isValidBookingMobile(details.mobile) ? missing : ['mobile'];
}

/** Everything that a booking is made of. */
export interface Order {
  stay: CheckoutStay;
  terms: PriceTerms;
  details: GuestDetails;
  /** As shown to the guest. */
  price: StayPricing;
  paymentOption: OfferedPaymentOption;
  hold: InventoryHold;
}

type UncheckedOrder = Omit<Order, 'price' | 'paymentOption' | 'hold'> & {
  price: StayPricing | null;
  paymentOption: OfferedPaymentOption | null;
  /** None when it has expired. */
  hold: InventoryHold | null;
};

export function checkedOrder({ price, paymentOption, hold, ...order }: UncheckedOrder): BuildResult<Order> {
  if (missingDetails(order.details).length > 0) {
    return refused('Please fill in all required guest information fields.');
  }
  if (!isValidBookingMobile(order.details.mobile)) return refused(BOOKING_MOBILE_MESSAGE);
  if (!price) {
    return refused('We could not confirm the price for this stay. Please wait or refresh before booking.');
  }
  if (!paymentOption) return refused('Please choose how you would like to pay.');
  if (!hold) {
    return refused(
      'Your temporary inventory hold has expired. Please tap "Re-lock Room Inventory" to renew your hold.',
    );
  }
  return { ok: true, value: { ...order, price, paymentOption, hold } };
}

export function guestEmail({ email }: GuestDetails): string {
  return email.trim().toLowerCase();
}

export function bookingPayload(order: Order, idempotencyKey: string): BookingPayload {
  const { stay, terms, details, paymentOption, hold } = order;
  const optional = {
    specialRequests: details.specialRequests.trim(),
    companyName: details.companyName.trim(),
    // As typed: an invoice can name a number that the price doesn't depend on.
    gstin: details.gstText.trim(),
    couponCode: terms.couponCode,
  };
  return {
    ...stay,
    ...childrenOf(stay, terms),
    guestFirstName: details.firstName.trim(),
    guestLastName: details.lastName.trim(),
    guestEmail: guestEmail(details),
    guestPhone: details.mobile.trim(),
    paymentOption,
    paymentMethod: paymentOption === 'pay_at_hotel' ? 'pay_at_hotel' : 'cashfree',
    holdId: hold.holdId,
    holdToken: hold.holdToken,
    idempotencyKey,
    ...Object.fromEntries(Object.entries(optional).filter(([, text]) => text)),
  };
}

/** What the guest is told when the booking isn't what was on the screen. */
export function changeSinceShown(
  booking: Booking,
  price: StayPricing,
): { title: string; message: string } | null {
  const isSamePrice = costsWhatWasShown(booking, price);
  const terms = changedTerms(booking, price);
  if (isSamePrice && !terms) return null;
  const shown = formatCurrency(priceTotal(price), price.currency || 'INR');
  const booked = formatCurrency(booking.totalAmount, booking.currency || 'INR');
  return {
    title: isSamePrice ? 'The cancellation terms have changed' : 'The price has changed',
    message: [
      !isSamePrice && `Your stay was booked for ${booked}, not for ${shown}.`,
      terms && `Your stay was booked on these terms: ${terms}`,
      'If that doesn’t suit you, you can cancel it in My Bookings.',
    ]
      .filter(Boolean)
      .join(' '),
  };
}

/** Whether the guest has put in somebody else since an attempt before has made the booking. */
export const isForAnother = (booking: Booking, { details }: Order) =>
  guestName(booking).toLowerCase() !== personName(details).toLowerCase();

/** The confirmation's route parameters. */
export function bookingConfirmation(
  { stay, details, price, paymentOption }: Order,
  booking: Booking,
  hotelName: string | undefined,
  outcome: PaymentFinding,
) {
  return {
    bookingReference: booking.bookingReference,
    hotelName: hotelName || 'Talvor Hotel',
    checkIn: stay.checkInDate,
    checkOut: stay.checkOutDate,
    // As the hotel has it: an earlier attempt may have made the booking before the guest changed the name.
    guestName: guestName(booking) || personName(details),
    totalAmount: String(Number(booking.totalAmount ?? price.finalTotal ?? 0)),
    currency: booking.currency || 'INR',
    paymentStatus: outcome === 'unknown' ? 'pending' : outcome,
    bookingId: booking.id,
    accessToken: booking.metadata.accessToken,
    guestEmail: guestEmail(details),
    paymentType: paymentTypeOf(paymentOption) ?? '',
  };
}
