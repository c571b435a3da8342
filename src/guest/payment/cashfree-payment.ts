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
import { isUnanswered } from '@/core/format/api-error';
import { accessProof, outcomeOfState, type PaymentOutcome } from './payment-rules';

const LONGEST_CHECKOUT = 120_000;

export interface CashfreePayment {
  bookingId: string;
  holdId?: string;
  paymentType: PaymentType;
  proof: BookingAccessProof;
}

type RunOutcome = Exclude<PaymentOutcome, 'not_required'>;

const runs = new Map<string, Promise<RunOutcome>>();

/**
 * Takes one payment from its order to its verification, and never rejects. A booking has one run at a time: whoever
 * asks for another meanwhile gets the outcome of the first.
 */
export function runCashfreePayment(payment: CashfreePayment): Promise<RunOutcome> {
  const underWay = runs.get(payment.bookingId);
  if (underWay) return underWay;
  const run = pay(payment).finally(() => runs.delete(payment.bookingId));
  runs.set(payment.bookingId, run);
  return run;
}

/** The last order of each payment that was not confirmed. The guest may have paid it all the same, or do so yet. */
const openOrders = new Map<string, string>();

async function pay({ bookingId, holdId, paymentType, proof }: CashfreePayment): Promise<RunOutcome> {
  const sentProof = accessProof(proof.accessToken, proof.guestEmail);
  const payment = `${bookingId} ${paymentType}`;

  // Whatever ended the checkout, the platform alone knows whether money has moved.
  async function verify(orderId: string): Promise<RunOutcome> {
    const reply = await paymentsService.verifyCashfreePayment(orderId, bookingId, sentProof);
    const outcome = reply.success === true ? outcomeOfState(reply.paymentStatus || reply.status) : 'pending';
    if (outcome !== 'pending') openOrders.delete(payment);
    return outcome;
  }

  async function verifyEarlierOrder(): Promise<RunOutcome> {
    const orderId = openOrders.get(payment);
    if (!orderId) return 'pending';
    try {
      return await verify(orderId);
    } catch (failure) {
      // Without an answer nobody is asked to pay again.
      if (isUnanswered(failure)) throw failure;
      return 'pending';
    }
  }

  try {
    const earlierOutcome = await verifyEarlierOrder();
    if (earlierOutcome !== 'pending') return earlierOutcome;

    const order = await paymentsService.createCashfreeOrder(
      bookingId,
      holdId || undefined,
      paymentType,
      sentProof,
    );
    openOrders.set(payment, order.orderId);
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
