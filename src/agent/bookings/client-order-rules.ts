import { hashKey } from '@tanstack/react-query';
import type { Question } from '@/core/device/ask';
import type { Booking, OfferedPaymentOption, StayPricing } from '@/core/domain/bookings/booking';
import type { BookingPayload, StayRequest } from '@/core/domain/bookings/bookings-service';
import { changedTerms, costsWhatWasShown } from '@/core/domain/bookings/order-rules';
import { BookingSource, MealPlan } from '@/core/domain/enums';
import { personName } from '@/core/format/words';
import type { PaymentFinding } from '@/core/payment/payment-rules';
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

/** Orders that may have been booked without the agent having been told. */
export interface Unanswered {
  /** Whom the last one was for. Empty once the agent has been asked about it and has booked another. */
  client: string;
  /** The newest first, each with its key: whoever tries another client's and comes back to it books it once. */
  orders: [name: string, key: string][];
}

/** In few characters, as the phone has little room. Requests are left out: nobody types them the same way twice. */
function shortName({ specialRequests, ...order }: ClientOrder['body']): string {
  let hash = 0;
  for (const character of hashKey([order])) {
    hash = Math.imul(hash ^ character.charCodeAt(0), 0x01000193);
  }
  return hash.toString(36);
}

export const keyOf = (body: ClientOrder['body'], { orders }: Unanswered) =>
  orders.find(([name]) => name === shortName(body))?.[1];

export function withoutOrder(body: ClientOrder['body'], { orders }: Unanswered): Unanswered {
  return { client: '', orders: orders.filter(([name]) => name !== shortName(body)) };
}

export function withOrder(body: ClientOrder['body'], key: string, before: Unanswered): Unanswered {
  const { guestFirstName: firstName, guestLastName: lastName } = body;
  const { orders } = withoutOrder(body, before);
  return {
    client: personName({ firstName, lastName }),
    orders: [[shortName(body), key] as [string, string], ...orders].slice(0, 10),
  };
}

/** Before anything else is booked. */
export const bookAnother = (client: string): Question => ({
  title: 'Book this as well?',
  message: `Your last attempt, for ${client}, was not finished and may have been booked all the same. If you have only changed it since, look in your bookings first.`,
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

/** What isn't as it was on the screen; empty when all is. */
export function changeSinceShown(booking: Booking, price: StayPricing): string {
  const terms = changedTerms(booking, price);
  return [
    !costsWhatWasShown(booking, price) && 'Its price has changed in the meantime.',
    terms && `Its cancellation terms have changed in the meantime: ${terms}`,
  ]
    .filter(Boolean)
    .join(' ');
}
