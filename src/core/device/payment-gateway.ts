import { CFPaymentGatewayService } from 'react-native-cashfree-pg-sdk';

export type CheckoutSession = {
  paymentSessionId: string;
  orderId: string;
  environment: 'production' | 'sandbox';
};

export type CheckoutCallbacks = { onFinished: () => void; onFailed: () => void };

export function setCheckoutCallbacks({ onFinished, onFailed }: CheckoutCallbacks): void {
  // It would add these to earlier ones and forget how to remove those.
  CFPaymentGatewayService.removeCallback();
  CFPaymentGatewayService.setCallback({ onVerify: onFinished, onError: onFailed });
}

export function removeCheckoutCallbacks(): void {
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
