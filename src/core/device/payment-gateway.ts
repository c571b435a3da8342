import { AppState } from 'react-native';
import { CFPaymentGatewayService } from 'react-native-cashfree-pg-sdk';

export type CheckoutSession = {
  paymentSessionId: string;
  orderId: string;
  environment: 'production' | 'sandbox';
};

export type CheckoutCallbacks = { onFinished: () => void; onFailed: () => void };

/**
 * The gateway's own screens can follow one another, with the app in front for a moment between them. And whoever comes from
 * their bank's app has often paid a moment ago, which the platform doesn't know yet.
 */
const LAST_WORD = 15_000;

let stopWatching = () => {};

/**
 * Android closes the gateway's page when the app is opened again by its icon, a link or a notification, and the gateway may
 * say nothing about it. The app is in the background for as long as that page covers it, also while others cover the page.
 */
function watchForClosedPage(onClosed: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const subscription = AppState.addEventListener('change', (state) => {
    clearTimeout(timer);
    if (state === 'active') timer = setTimeout(onClosed, LAST_WORD);
  });
  return () => {
    clearTimeout(timer);
    subscription.remove();
  };
}

export function setCheckoutCallbacks({ onFinished, onFailed }: CheckoutCallbacks): void {
  // It would add these to earlier ones and forget how to remove those.
  removeCheckoutCallbacks();
  CFPaymentGatewayService.setCallback({ onVerify: onFinished, onError: onFailed });
  stopWatching = watchForClosedPage(onFailed);
}

export function removeCheckoutCallbacks(): void {
  stopWatching();
  CFPaymentGatewayService.removeCallback();
}

/** Throws at once when the session lacks an id. What comes of the payment is told by the callbacks. */
export function startWebCheckout({ paymentSessionId, orderId, environment }: CheckoutSession): void {
  // Given less than this, the gateway's native side ends the whole app.
  if (!paymentSessionId?.trim() || !orderId?.trim()) throw new Error('The payment session is incomplete.');
  CFPaymentGatewayService.doWebPayment({
    payment_session_id: paymentSessionId,
    orderID: orderId,
    environment: environment === 'production' ? 'PRODUCTION' : 'SANDBOX',
  });
}
