import { hashKey } from '@tanstack/react-query';
import type { Booking, OfferedPaymentOption, StayPricing } from '@/core/domain/bookings/booking';
import type { BookingPayload, StayRequest } from '@/core/domain/bookings/bookings-service';
import { changedTerms, costsWhatWasShown } from '@/core/domain/bookings/order-rules';
import { BookingSource, MealPlan } from '@/core/domain/enums';
import { personName } from '@/core/format/words';
import { isPaid, type PaymentFinding } from '@/core/payment/payment-rules';
import { childrenOf, type CheckoutStay, type PriceTerms } from '@/guest/checkout/checkout-rules';
import { optionToBook } from '@/guest/payment/payment-choice-rules';
import type { ClientForm } from './client-form-rules';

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

/** All that is confirmed with one press. */
export interface ClientOrder {
  /** The stay and the client, by `subjectOf`. */
  subject: string;
  body: Omit<BookingPayload, 'idempotencyKey'>;
  price: StayPricing;
  hotelName?: string;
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
  planMeals: MealPlan | null | undefined,
  chosenOption: OfferedPaymentOption,
): ClientOrder['body'] {
  const specialRequests = form.specialRequests.trim();
  const paymentOption = optionToBook(price, chosenOption);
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

/** What tells one order from another: the phone has no room for the rest. */
export const sentOrder = ({
  hotelId,
  guestDetails,
  guestPhone,
  specialRequests,
  source,
  ...order
}: ClientOrder['body']) => order;

export type SentOrder = ReturnType<typeof sentOrder>;

export const without = (orders: readonly SentOrder[], one: SentOrder) =>
  orders.filter((other) => hashKey([other]) !== hashKey([one]));

export const wasSent = (body: ClientOrder['body'], orders: readonly SentOrder[]) =>
  without(orders, sentOrder(body)).length < orders.length;

const wayOfPaying = ({ paymentOption, paymentMethod, utrNumber }: SentOrder) =>
  [paymentOption, paymentMethod, utrNumber].join();

/** Whether nothing in a booking speaks against its being the one that was ordered; what either leaves open doesn't. */
function isOrdered(booking: Booking, body: SentOrder, hotelName?: string, roomType?: string): boolean {
  const pairs = [
    [booking.hotel.name, hotelName],
    [booking.room.roomType, roomType],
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
  const isMissing = (value: unknown) => value == null || value === '';
  // The server may write a name its own way.
  const isSame = (booked: unknown, wanted: unknown) =>
    String(booked).toLowerCase() === String(wanted).toLowerCase();
  return pairs.every(([booked, wanted]) => isMissing(booked) || isMissing(wanted) || isSame(booked, wanted));
}

/** The same client arriving on the same day: an order that the agent has changed since, or given again. */
const isSameArrival = (one: SentOrder, other: SentOrder) =>
  (['guestFirstName', 'guestLastName', 'checkInDate'] as const).every(
    (name) => one[name].toLowerCase() === other[name].toLowerCase(),
  );

/** Whether the booking that came back is not the one just ordered, but one ordered before for another client. */
export const isAnothers = (booking: Booking, body: SentOrder, unanswered: readonly SentOrder[]) =>
  !isOrdered(booking, body) &&
  !unanswered.some((earlier) => isSameArrival(earlier, body)) &&
  unanswered.some((earlier) => isOrdered(booking, earlier));

const clientName = ({ guestFirstName, guestLastName }: Booking) =>
  personName({ firstName: guestFirstName, lastName: guestLastName }) || 'your client';

/**
 * What the booking that came back is: the one just confirmed, the same at another price or on other terms, or one that an
 * attempt before it has made without an answer. Only where the agent has changed the form since can it be that one.
 * `unanswered` is empty where the phone had no room for what was sent.
 */
export function whatWasBooked(
  booking: Booking,
  { body, price, hotelName }: Omit<ClientOrder, 'subject'>,
  unanswered: readonly SentOrder[] | null,
): 'as confirmed' | 'at another price' | 'on other terms' | 'an earlier order' {
  const isPriceKept = costsWhatWasShown(booking, price);
  const others = without(unanswered ?? [], sentOrder(body));
  // A booking doesn't tell how it was to be paid.
  const mayBe = (earlier: SentOrder) =>
    isOrdered(booking, earlier) && (!isPriceKept || wayOfPaying(earlier) !== wayOfPaying(body));
  const isOther = !isOrdered(booking, body, hotelName, price.roomType) || others.some(mayBe);
  if (unanswered?.length === 0 || (others.length > 0 && isOther)) return 'an earlier order';
  if (!isPriceKept) return 'at another price';
  return changedTerms(booking, price) ? 'on other terms' : 'as confirmed';
}

const NOT_COMPLETED = 'Payment not completed yet — you can pay from the booking.';
const NOT_KNOWN = 'It isn’t known yet whether it has been paid: please don’t pay twice.';

const OUTCOME_TEXTS: Record<PaymentFinding, string> = {
  paid: 'Payment received.',
  deposit_paid: 'Deposit received.',
  not_required: 'Guest pays at the hotel.',
  nothing_due: 'Nothing is due.',
  pending: NOT_COMPLETED,
  unread: NOT_COMPLETED,
  unknown: NOT_KNOWN,
};

const outcomeText = (outcome: PaymentFinding, method: BookingPayload['paymentMethod']) =>
  outcome === 'pending' && method === 'bank_transfer'
    ? 'Bank transfer submitted for verification.'
    : OUTCOME_TEXTS[outcome];

/** Of a booking for which this press has started no payment: an earlier one may have. */
function paymentSoFarText(soFar: PaymentFinding): string {
  if (isPaid(soFar)) return 'Its payment has arrived.';
  return soFar === 'unknown' ? NOT_KNOWN : 'No payment was started.';
}

/** What the agent learns of another client's booking, beside the one just confirmed. */
export const foundText = (booking: Booking) =>
  `Your earlier booking for ${clientName(booking)}, which had got no answer, was made: reference ${booking.bookingReference}.`;

/** True also where that attempt never arrived. */
const SAME_BOOKING = 'Your earlier attempt, which got no answer, was for this same booking.';
const ANOTHER_ONE = 'If you want another one, go back to the form and confirm again.';

interface Ending {
  booked: ReturnType<typeof whatWasBooked>;
  /** Before this press. */
  wasPaid: boolean;
  payment: PaymentFinding;
  /** The agent has left the form since an attempt for just this: they can have found its booking, and want another one. */
  hasLeftSince: boolean;
}

/** What the agent is told once there is a booking. `canGoOn` where they may have wanted another one. */
export function endingText(
  booking: Booking,
  { body, price }: Pick<ClientOrder, 'body' | 'price'>,
  { booked, wasPaid, payment, hasLeftSince }: Ending,
): { title: string; text: string; canGoOn: boolean } {
  const soFar = paymentSoFarText(payment);
  if (booked === 'an earlier order') {
    return {
      title: 'An earlier attempt went through',
      text: `It is for ${clientName(booking)} and got no answer at the time. What you changed since is not in this booking. ${soFar} ${ANOTHER_ONE}`,
      canGoOn: true,
    };
  }
  let text = outcomeText(payment, body.paymentMethod);
  if (booked !== 'as confirmed') {
    const terms = changedTerms(booking, price);
    const what = booked === 'at another price' ? 'price has' : 'cancellation terms have';
    const newTerms = terms ? ` It is booked on these terms: ${terms}` : '';
    text = `Its ${what} changed in the meantime. ${soFar}${newTerms} Please check it${wasPaid ? '' : ' before you pay'}.`;
  }
  if (wasPaid) {
    return { title: 'You had made this booking already', text: `${text} ${ANOTHER_ONE}`, canGoOn: true };
  }
  return {
    title: 'Booking created',
    text: hasLeftSince ? `${text} ${SAME_BOOKING} ${ANOTHER_ONE}` : text,
    canGoOn: hasLeftSince,
  };
}
