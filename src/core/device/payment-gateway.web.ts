import { CONFIG } from '@/core/api/config';
import { showAlert } from './alert';
import type { CheckoutCallbacks, CheckoutSession } from './payment-gateway';

export type { CheckoutCallbacks, CheckoutSession };

// The gateway's checkout exists on phones only. In a browser the user says how the payment ends, and the local
// platform is told; a live platform knows no such request, so nothing can be paid this way.

let callbacks: CheckoutCallbacks | null = null;

export function setCheckoutCallbacks(next: CheckoutCallbacks): void {
  callbacks = next;
}

export function removeCheckoutCallbacks(): void {
  callbacks = null;
}

async function simulate(orderId: string, outcome: 'paid' | 'failed'): Promise<boolean> {
  try {
    const reply = await fetch(`${CONFIG.API_URL}/payments/cashfree/simulate`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ orderId, outcome }),
    });
    return reply.ok;
  } catch {
    return false;
  }
}

export function startWebCheckout({ paymentSessionId, orderId }: CheckoutSession): void {
  if (!paymentSessionId?.trim() || !orderId?.trim()) throw new Error('The payment session is incomplete.');
  showAlert('Test payment', 'No money moves. Choose how this payment ends.', [
    {
      text: 'Payment succeeds',
      onPress: async () => {
        if (await simulate(orderId, 'paid')) callbacks?.onFinished();
        else callbacks?.onFailed();
      },
    },
    {
      text: 'Payment fails',
      style: 'destructive',
      onPress: async () => {
        await simulate(orderId, 'failed');
        callbacks?.onFailed();
      },
    },
    { text: 'Leave without paying', style: 'cancel', onPress: () => callbacks?.onFailed() },
  ]);
}
