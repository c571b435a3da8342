import { apiStatus, isUnanswered } from '@/core/api/api-error';
import {
  removeCheckoutCallbacks,
  setCheckoutCallbacks,
  startWebCheckout,
  type CheckoutCallbacks,
  type CheckoutSession,
} from '@/core/device/payment-gateway';
import {
  paymentsService,
  type BookingAccessProof,
  type PaymentType,
} from '@/core/domain/bookings/payments-service';
import type { Unfinished } from '@/core/session/storage';
import { keptAttempts } from '@/core/write/kept-attempts';
import { accessProof, outcomeOfState, type PaymentOutcome } from './payment-rules';

const LONGEST_CHECKOUT = 120_000;

export interface CashfreePayment {
  bookingId: string;
  holdId?: string;
  paymentType: PaymentType;
  proof: BookingAccessProof;
  /** An earlier attempt may have made the booking, and paid for it, before the phone ended the app. */
  mayBePaid?: boolean;
}

type RunOutcome = Exclude<PaymentOutcome, 'not_required'>;

const WEEK = 7 * 24 * 60 * 60_000;

/**
 * Takes one payment from its order to its verification, and never rejects. A booking has one run at a time: whoever
 * asks for another meanwhile gets the outcome of the first.
 */
export function runCashfreePayment(payment: CashfreePayment): Promise<RunOutcome> {
  const target = ['payment under way', payment.bookingId];
  const underWay = keptAttempts.get<Promise<RunOutcome>>('', target);
  if (underWay) return underWay;
  const run = pay(payment).finally(() => keptAttempts.drop('', target));
  keptAttempts.keep('', target, run);
  return run;
}

async function pay({
  bookingId,
  holdId,
  paymentType,
  proof,
  mayBePaid,
}: CashfreePayment): Promise<RunOutcome> {
  const sentProof = accessProof(proof.accessToken, proof.guestEmail);
  // Its last order that was not confirmed. The guest may have paid it all the same, or do so yet.
  const target = ['payment', bookingId, paymentType];

  // Whatever ended the checkout, the platform alone knows whether money has moved.
  async function verify(orderId: string): Promise<RunOutcome> {
    const reply = await paymentsService.verifyCashfreePayment(orderId, bookingId, sentProof);
    const outcome = reply.success === true ? outcomeOfState(reply.paymentStatus || reply.status) : 'pending';
    if (outcome !== 'pending') keptAttempts.drop('', target);
    return outcome;
  }

  async function verifyEarlierOrder(): Promise<RunOutcome> {
    const earlier = keptAttempts.get<Unfinished>('', target);
    if (!earlier) return 'pending';
    try {
      return await verify(earlier.key);
    } catch (failure) {
      // Only an answer about the order itself lets the guest pay again.
      const isAboutOrder = ![null, 401, 403].includes(apiStatus(failure)) && !isUnanswered(failure);
      if (!isAboutOrder) throw failure;
      return 'pending';
    }
  }

  try {
    if (mayBePaid) {
      const state = await paymentsService.getBookingPaymentStatus(bookingId, sentProof);
      const outcome = outcomeOfState(state.paymentStatus);
      if (outcome !== 'pending') return outcome;
    }
    const earlierOutcome = await verifyEarlierOrder();
    if (earlierOutcome !== 'pending') return earlierOutcome;

    const order = await paymentsService.createCashfreeOrder(
      bookingId,
      holdId || undefined,
      paymentType,
      sentProof,
    );
    if (order.orderId) await keptAttempts.store('', target, { key: order.orderId }, WEEK);
    await checkoutEnd({
      paymentSessionId: order.paymentSessionId,
      orderId: order.orderId,
      environment: String(order.environment).toLowerCase() === 'production' ? 'production' : 'sandbox',
    });
    return await verify(order.orderId);
  } catch {
    return 'pending';
  }
}

// The gateway knows one pair of callbacks for the whole app, so a run takes away none but its own.
let registered: CheckoutCallbacks | null = null;

async function checkoutEnd(session: CheckoutSession): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let callbacks: CheckoutCallbacks | undefined;
  try {
    await new Promise<void>((end) => {
      timer = setTimeout(end, LONGEST_CHECKOUT);
      callbacks = registered = { onFinished: end, onFailed: end };
      setCheckoutCallbacks(callbacks);
      try {
        startWebCheckout(session);
      } catch {
        end();
      }
    });
  } finally {
    clearTimeout(timer);
    if (registered === callbacks) removeCallbacks();
  }
}

function removeCallbacks(): void {
  registered = null;
  try {
    removeCheckoutCallbacks();
  } catch {
    // They lead nowhere any more.
  }
}
