import { hashKey } from '@tanstack/react-query';
import type { Question } from '@/core/device/ask';
import type { Booking, OfferedPaymentOption, StayPricing } from '@/core/domain/bookings/booking';
import type { BookingPayload, StayRequest } from '@/core/domain/bookings/bookings-service';
import { changedTerms, costsWhatWasShown } from '@/core/domain/bookings/order-rules';
import { BookingSource, MealPlan } from '@/core/domain/enums';
import { personName } from '@/core/format/words';
import type { PaymentFinding } from '@/core/payment/payment-rules';
import type { Unfinished } from '@/core/session/storage';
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
export const subjectOf = (stay: StayRequest | null, form: ClientForm) =>
  hashKey([stay, clientOf(form).guestDetails]);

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

/** The last attempt that got no answer: it may have made a booking that the agent has not been told of. */
export interface Unanswered extends Unfinished {
  /** Missing where the phone had no room for it. */
  details?: { client: string }[];
}

/** Stands for the stay, the client and how it is paid, in few characters: the phone has little room. */
export function shortName({ subject, body: { paymentOption, paymentMethod, utrNumber } }: ClientOrder) {
  let hash = 0;
  for (const character of [subject, paymentOption, paymentMethod, utrNumber].join()) {
    hash = Math.imul(hash ^ character.charCodeAt(0), 0x01000193);
  }
  return hash.toString(36);
}

export function unansweredOf({ body }: ClientOrder, key: string): Unanswered {
  const { guestFirstName: firstName, guestLastName: lastName } = body;
  return { key, details: [{ client: personName({ firstName, lastName }) }] };
}

/** Before anything else is booked. */
export const bookAnother = ({ details }: Unanswered): Question => ({
  title: 'Book this as well?',
  message: `Your last attempt, for ${details?.[0]?.client || 'a client'}, was not finished and may have been booked all the same. If you have only changed it since, look in your bookings first.`,
  confirmLabel: 'Book',
});

const OUTCOME_TEXTS: Record<PaymentFinding, string> = {
  paid: 'Payment received.',
  deposit_paid: 'Deposit received.',
  not_required: 'Guest pays at the hotel.',
  nothing_due: 'Nothing is due.',
  pending: 'Payment not completed yet — you can pay from the booking.',
  unknown: 'It isn’t known yet whether it has been paid: please don’t pay twice.',
};

export const outcomeText = (outcome: PaymentFinding, method: BookingPayload['paymentMethod']) =>
  outcome === 'pending' && method === 'bank_transfer'
    ? 'Bank transfer submitted for verification.'
    : OUTCOME_TEXTS[outcome];

/** What isn't as it was on the screen. */
export function changeSinceShown(booking: Booking, price: StayPricing): string | null {
  const terms = changedTerms(booking, price);
  if (!costsWhatWasShown(booking, price)) return 'Its price has changed in the meantime.';
  return terms && `Its cancellation terms have changed in the meantime: ${terms}`;
}
