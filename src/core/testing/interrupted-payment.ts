import { CONFIG } from '@/core/api/config';
import { setCheckoutCallbacks, startWebCheckout } from '@/core/device/payment-gateway';
import type { Platform } from '../../../platform/platform';

const GATEWAY = 'the UPI app';

/** Where a phone can end the app while somebody books and pays online. */
export const INTERRUPTIONS = [
  ['before the booking is sent', '/bookings', 'before'],
  ['when it is booked', '/bookings', 'after'],
  ['before the payment is ordered', '/payments/cashfree/create-order', 'before'],
  ['when the payment is ordered', '/payments/cashfree/create-order', 'after'],
  ['in the UPI app, before they pay', GATEWAY, 'before'],
  ['in the UPI app, when they have paid', GATEWAY, 'after'],
  ['before the payment is checked', '/payments/cashfree/verify', 'before'],
  ['when the payment is checked', '/payments/cashfree/verify', 'after'],
] as const;

type Interruption = readonly [string, where: string, when: string];

/**
 * Whoever pays does so as soon as the gateway opens. The platform learns of it only when the app has the payment checked,
 * which some do. `reached` resolves at the interruption, from where on nothing answers until the app is opened again.
 */
export function interruptPayment(platform: Platform, [, where, when]: Interruption) {
  const send = platform.fetch;
  const paidOrders = new Set<string>();
  const faults: string[] = [];
  let isChecked = true;
  let isOver = false;
  let reach = () => {};
  const reached = new Promise<void>((resolve) => (reach = resolve));

  function interrupts(place: string, moment: string): boolean {
    if (isOver || place !== where || moment !== when) return false;
    isOver = true;
    reach();
    return true;
  }
  const silence = () => new Promise<never>(() => {});

  platform.fetch = async (request) => {
    const place = request.method === 'POST' ? new URL(request.url).pathname.replace('/api/v1', '') : '';
    if (interrupts(place, 'before')) return silence();
    const isCheck = place === '/payments/cashfree/verify';
    if (isCheck) {
      const { orderId }: { orderId: string } = await request.clone().json();
      if (paidOrders.delete(orderId)) {
        const body = JSON.stringify({ orderId, outcome: 'paid' });
        await send(new Request(`${CONFIG.API_URL}/payments/cashfree/simulate`, { method: 'POST', body }));
      }
    }
    const reply = await send(request);
    if (interrupts(place, 'after')) return silence();
    if (isCheck) isChecked = true;
    return reply;
  };

  jest.mocked(startWebCheckout).mockImplementation(({ orderId }) => {
    if (!isChecked) faults.push('asked to pay before the last payment was checked');
    isChecked = false;
    if (interrupts(GATEWAY, 'before')) return;
    paidOrders.add(orderId);
    if (!interrupts(GATEWAY, 'after')) jest.mocked(setCheckoutCallbacks).mock.lastCall?.[0].onFinished();
  });

  const sent = (what: string) => platform.outbox.filter(({ about }) => about === what).length;
  return {
    reached,
    /** All that counts in the end. */
    outcome: () => ({ bookings: sent('booking'), payments: sent('payment'), faults }),
  };
}

export const ONCE = { bookings: 1, payments: 1, faults: [] };
