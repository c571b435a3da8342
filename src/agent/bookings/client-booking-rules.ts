import type { Amount } from '@/core/domain/amount';
import type { Booking, OfferedPaymentOption, StayPricing } from '@/core/domain/bookings/booking';
import type { BookingPayload, StayRequest } from '@/core/domain/bookings/bookings-service';
import { BookingSource, CancellationPolicy, MealPlan } from '@/core/domain/enums';
import { lookUp } from '@/core/domain/look-up';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import type { RouteTexts } from '@/core/navigation/use-route-texts';
import { costsWhatWasShown } from '@/guest/checkout/booking-submission-rules';
import { childrenOf, type CheckoutStay, type PriceTerms } from '@/guest/checkout/checkout-rules';
import type { ChildBed } from '@/core/form/child-ages-rules';
import type { PaymentOutcome } from '@/guest/payment/payment-rules';

/** What the agent types and picks, as it stands in the fields. */
export interface ClientForm {
  checkIn: string;
  checkOut: string;
  rooms: string;
  adults: string;
  children: string;
  ages: number[];
  beds: ChildBed[];
  firstName: string;
  lastName: string;
  email: string;
  mobile: string;
  specialRequests: string;
  payBy: 'cashfree' | 'bank_transfer';
  utr: string;
}

/** What the cards of the form share. */
export interface FormFields {
  form: ClientForm;
  edit: (change: Partial<ClientForm>) => void;
}

export const COUNTS = [
  { name: 'rooms', label: 'Rooms' },
  { name: 'adults', label: 'Adults' },
  { name: 'children', label: 'Children' },
] as const;

export function toCount(text: string, minimum: number, maximum = 20): number {
  const count = Number.parseInt(text, 10);
  return Number.isNaN(count) ? minimum : Math.min(Math.max(count, minimum), maximum);
}

export function countsOf(form: ClientForm): Record<(typeof COUNTS)[number]['name'], number> {
  return {
    rooms: toCount(form.rooms, 1),
    adults: toCount(form.adults, 1, 40),
    children: toCount(form.children, 0),
  };
}

/** With only counts that will be booked: a link can name any. */
export function openingForm(params: RouteTexts): ClientForm {
  const count = (param: string | undefined, usual: number, most?: number) =>
    String(toCount(String(Number(param) || usual), Math.min(usual, 1), most));
  return {
    checkIn: params.checkIn || getDefaultCheckInDate(),
    checkOut: params.checkOut || getDefaultCheckOutDate(),
    rooms: count(params.numRooms, 1),
    adults: count(params.adults, 2, 40),
    children: count(params.children, 0),
    ages: [],
    beds: [],
    firstName: '',
    lastName: '',
    email: '',
    mobile: '',
    specialRequests: '',
    payBy: 'cashfree',
    utr: '',
  };
}

export const utrText = (typed: string) =>
  typed
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, 30);

/** Null for a stay that has no price. The empty plan leaves the choice to the platform. */
export function stayRequest(
  { ratePlanId, ...stay }: CheckoutStay,
  children: Pick<PriceTerms, 'ages' | 'beds'>,
): StayRequest | null {
  const { hotelId, roomId, checkInDate, checkOutDate } = stay;
  if (!hotelId || !roomId || !checkInDate || checkOutDate <= checkInDate) return null;
  return {
    ...stay,
    ...(ratePlanId && { ratePlanId }),
    ...childrenOf({ ratePlanId, ...stay }, children),
  };
}

export interface PaymentWay {
  option: OfferedPaymentOption;
  label: string;
  dueNow?: Amount;
}

export function paymentWays(price: StayPricing | null): PaymentWay[] {
  const { availableOptions, advancePaymentPercent, options } = price?.paymentPolicy ?? {};
  const ways: PaymentWay[] = [
    {
      option: 'full_prepayment',
      label: 'Pay in full now',
      dueNow: options?.full_prepayment?.dueNow,
    },
    {
      option: 'partial_deposit',
      label: advancePaymentPercent ? `Pay ${advancePaymentPercent}% now` : 'Pay deposit now',
      dueNow: options?.partial_deposit?.dueNow,
    },
    { option: 'pay_at_hotel', label: 'Guest pays at hotel' },
  ];
  return ways.filter(({ option }) => availableOptions?.includes(option));
}

const POLICY_LABELS: Record<string, string> = {
  [CancellationPolicy.FREE_CANCELLATION]: 'Free cancellation',
  [CancellationPolicy.PARTIAL_REFUND]: 'Partial refund',
  [CancellationPolicy.NON_REFUNDABLE]: 'Non-refundable',
};

export const policyLabel = (policy: string) => lookUp(POLICY_LABELS, policy) ?? 'Cancellation policy';

/** All that is confirmed with one press. */
export interface ClientOrder {
  body: Omit<BookingPayload, 'idempotencyKey'>;
  price: StayPricing;
  hotelName?: string;
}

const CLIENT_FIELDS = ['firstName', 'lastName', 'email', 'mobile'] as const;
export type ClientField = (typeof CLIENT_FIELDS)[number];

export const missingFields = (form: ClientForm): ClientField[] =>
  CLIENT_FIELDS.filter((name) => !form[name].trim());

export function orderIssue(form: ClientForm, price: StayPricing | null, option: string): string | null {
  if (missingFields(form).length > 0) return 'Please fill in all required client contact fields.';
  if (!price) return 'Wait for the price to load before booking.';
  if (!option) return 'Choose how this booking will be paid.';
  if (option !== 'pay_at_hotel' && form.payBy === 'bank_transfer' && form.utr.length < 6) {
    return 'Enter the bank transfer UTR / reference number (at least 6 characters).';
  }
  return null;
}

export function bookingBody(
  stay: StayRequest,
  form: ClientForm,
  price: StayPricing,
  planMeals: MealPlan | undefined,
  paymentOption: OfferedPaymentOption,
): ClientOrder['body'] {
  const firstName = form.firstName.trim();
  const lastName = form.lastName.trim();
  const email = form.email.trim().toLowerCase();
  const phone = form.mobile.trim();
  const specialRequests = form.specialRequests.trim();
  const paysNow = paymentOption !== 'pay_at_hotel';
  return {
    ...stay,
    mealPlan: price.ratePlanSnapshot?.mealPlan || price.mealPlan || planMeals || MealPlan.ROOM_ONLY,
    guestDetails: [{ firstName, lastName, email, phone }],
    guestFirstName: firstName,
    guestLastName: lastName,
    guestEmail: email,
    guestPhone: phone,
    ...(specialRequests && { specialRequests }),
    source: BookingSource.TRAVEL_AGENT,
    paymentOption,
    ...(paysNow && { paymentMethod: form.payBy }),
    ...(paysNow && form.payBy === 'bank_transfer' && { utrNumber: form.utr }),
  };
}

const wayOfPaying = ({ paymentOption, paymentMethod, utrNumber }: ClientOrder['body']) =>
  [paymentOption, paymentMethod, utrNumber].join();

/**
 * Whether the booking that came back is the one just confirmed. One of the attempts before it may have made it, without
 * an answer, and the agent have changed the form since.
 */
export function isAsConfirmed(
  booking: Booking,
  { body, price, hotelName }: ClientOrder,
  unanswered: readonly ClientOrder['body'][],
): boolean {
  const pairs = [
    [booking.hotel?.name, hotelName],
    [booking.room?.roomType, price.roomType],
    [booking.mealPlan, body.mealPlan],
    [booking.checkInDate, body.checkInDate],
    [booking.checkOutDate, body.checkOutDate],
    [booking.numRooms, body.numRooms],
    [booking.numAdults, body.numAdults],
    [booking.numChildren, body.numChildren],
    [booking.guestFirstName, body.guestFirstName],
    [booking.guestLastName, body.guestLastName],
    [booking.guestEmail?.toLowerCase(), body.guestEmail],
  ];
  return (
    costsWhatWasShown(booking, price) &&
    unanswered.every((earlier) => wayOfPaying(earlier) === wayOfPaying(body)) &&
    pairs.every(([booked, wanted]) => booked == null || wanted == null || String(booked) === String(wanted))
  );
}

const OUTCOME_TEXTS: Record<PaymentOutcome, string> = {
  paid: 'Payment received.',
  deposit_paid: 'Deposit received.',
  not_required: 'Guest pays at the hotel.',
  pending: 'Payment not completed yet — you can pay from the booking.',
};

export const outcomeText = (outcome: PaymentOutcome, method: BookingPayload['paymentMethod']) =>
  outcome === 'pending' && method === 'bank_transfer'
    ? 'Bank transfer submitted for verification.'
    : OUTCOME_TEXTS[outcome];
