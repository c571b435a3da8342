import { hashKey } from '@tanstack/react-query';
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
  /** The stay and the client, by `subjectOf`. */
  subject: string;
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

function clientOf(form: ClientForm) {
  const [firstName, lastName] = [form.firstName.trim(), form.lastName.trim()];
  const [email, phone] = [form.email.trim().toLowerCase(), form.mobile.trim()];
  return {
    guestDetails: [{ firstName, lastName, email, phone }],
    guestFirstName: firstName,
    guestLastName: lastName,
    guestEmail: email,
    guestPhone: phone,
  };
}

/** Tells whether a form still asks for what an order was for. */
export const subjectOf = (stay: StayRequest | null, form: ClientForm) => hashKey([stay, clientOf(form)]);

export function bookingBody(
  stay: StayRequest,
  form: ClientForm,
  price: StayPricing,
  planMeals: MealPlan | undefined,
  paymentOption: OfferedPaymentOption,
): ClientOrder['body'] {
  const specialRequests = form.specialRequests.trim();
  const paysNow = paymentOption !== 'pay_at_hotel';
  return {
    ...stay,
    mealPlan: price.ratePlanSnapshot?.mealPlan || price.mealPlan || planMeals || MealPlan.ROOM_ONLY,
    ...clientOf(form),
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
 * What the booking that came back is: the one just confirmed, the same at another price, or one that an attempt before it
 * has made without an answer. Only where the agent has changed the form since can it be that one.
 */
export function whatWasBooked(
  booking: Booking,
  { body, price, hotelName }: Omit<ClientOrder, 'subject'>,
  unanswered: readonly Pick<ClientOrder, 'body'>[],
): 'as confirmed' | 'at another price' | 'an earlier order' {
  const isPriceKept = costsWhatWasShown(booking, price);
  const others = unanswered.filter((earlier) => hashKey([earlier.body]) !== hashKey([body]));
  if (others.length === 0) return isPriceKept ? 'as confirmed' : 'at another price';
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
    [booking.guestEmail, body.guestEmail],
  ];
  // The server may write a name its own way.
  const isSame = (booked: unknown, wanted: unknown) =>
    String(booked).toLowerCase() === String(wanted).toLowerCase();
  const isThisOne =
    isPriceKept &&
    others.every((earlier) => wayOfPaying(earlier.body) === wayOfPaying(body)) &&
    pairs.every(([booked, wanted]) => booked == null || wanted == null || isSame(booked, wanted));
  return isThisOne ? 'as confirmed' : 'an earlier order';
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
