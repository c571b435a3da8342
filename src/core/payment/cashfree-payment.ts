import { apiStatus, isUnanswered } from '@/core/api/api-error';
import {
  removeCheckoutCallbacks,
  setCheckoutCallbacks,
  startWebCheckout,
  type CheckoutSession,
} from '@/core/device/payment-gateway';
import {
  paymentsService,
  type BookingAccessProof,
  type PaymentType,
} from '@/core/domain/bookings/payments-service';
import { keptAttempts } from '@/core/write/kept-attempts';
import { accessProof, currentOutcome, isPaid, outcomeOfState, type PaymentFinding } from './payment-rules';

const LONGEST_CHECKOUT = 120_000;
/**
 * The end of these two minutes, with a timer of its own. Android stops timers while the gateway covers the app, and one that
 * is overdue rings as soon as the guest is back, before the gateway has told how it went.
 */
const AFTER_RETURN = 15_000;

export interface CashfreePayment {
  bookingId: string;
  holdId?: string;
  paymentType: PaymentType;
  proof: BookingAccessProof;
}

type RunOutcome = 'paid' | 'deposit_paid' | 'pending' | 'unknown';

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

/** The last order that was not confirmed. It may have been paid all the same, or be so yet. */
interface OpenOrder {
  key: string;
}

const targetOf = (bookingId: string, paymentType: PaymentType) => ['payment', bookingId, paymentType];

/** What has become of the payment of a booking that an earlier attempt has made. Starts none, and never rejects. */
export async function paymentSoFar(bookingId: string, proof: BookingAccessProof): Promise<PaymentFinding> {
  let ofOrders: RunOutcome = 'pending';
  for (const paymentType of ['balance', 'full', 'advance'] as const) {
    const outcome = await verifyEarlierOrder({ bookingId, paymentType, proof });
    if (isPaid(outcome)) return outcome;
    if (outcome === 'unknown') ofOrders = outcome;
  }
  try {
    const sentProof = accessProof(proof.accessToken, proof.guestEmail);
    const state = await paymentsService.getBookingPaymentStatus(bookingId, sentProof);
    const outcome = currentOutcome('pending', state);
    return outcome === 'pending' ? ofOrders : outcome;
  } catch {
    // Whoever has paid elsewhere is asked for nothing: the platform makes no order for it.
    return ofOrders;
  }
}

/** Whatever ended the checkout, the platform alone knows whether money has moved. */
async function verify(
  orderId: string,
  { bookingId, paymentType, proof }: CashfreePayment,
): Promise<RunOutcome> {
  try {
    const sentProof = accessProof(proof.accessToken, proof.guestEmail);
    const reply = await paymentsService.verifyCashfreePayment(orderId, bookingId, sentProof);
    const outcome = reply.success === true ? outcomeOfState(reply.paymentStatus || reply.status) : 'pending';
    if (outcome !== 'pending') keptAttempts.drop('', targetOf(bookingId, paymentType));
    return outcome;
  } catch (failure) {
    // Only an answer about the order itself lets anybody pay again.
    const isAboutOrder = ![null, 401, 403].includes(apiStatus(failure)) && !isUnanswered(failure);
    return isAboutOrder ? 'pending' : 'unknown';
  }
}

async function verifyEarlierOrder(payment: CashfreePayment): Promise<RunOutcome> {
  const earlier = keptAttempts.get<OpenOrder>('', targetOf(payment.bookingId, payment.paymentType));
  return earlier ? verify(earlier.key, payment) : 'pending';
}

async function pay(payment: CashfreePayment): Promise<RunOutcome> {
  const { bookingId, holdId, paymentType, proof } = payment;
  const earlier = await verifyEarlierOrder(payment);
  if (earlier !== 'pending') return earlier;
  let orderId: string;
  try {
    const order = await paymentsService.createCashfreeOrder(
      bookingId,
      holdId || undefined,
      paymentType,
      accessProof(proof.accessToken, proof.guestEmail),
    );
    orderId = order.orderId;
    const open: OpenOrder = { key: orderId };
    if (orderId) await keptAttempts.store('', targetOf(bookingId, paymentType), open, WEEK);
    await checkoutEnd({
      paymentSessionId: order.paymentSessionId,
      orderId,
      environment: String(order.environment).toLowerCase() === 'production' ? 'production' : 'sandbox',
    });
  } catch {
    return 'pending';
  }
  return verify(orderId, payment);
}

async function checkoutEnd(session: CheckoutSession): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    await new Promise<void>((end) => {
      timer = setTimeout(() => (timer = setTimeout(end, AFTER_RETURN)), LONGEST_CHECKOUT - AFTER_RETURN);
      setCheckoutCallbacks({ onFinished: end, onFailed: end });
      try {
        startWebCheckout(session);
      } catch {
        end();
      }
    });
  } finally {
    clearTimeout(timer);
    try {
      removeCheckoutCallbacks();
    } catch {
      // They lead nowhere any more.
    }
  }
}
