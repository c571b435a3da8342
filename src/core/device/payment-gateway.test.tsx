import { AppState, type AppStateStatus } from 'react-native';
import { CFPaymentGatewayService } from 'react-native-cashfree-pg-sdk';
import { paymentsService } from '@/core/domain/bookings/payments-service';
import { runCashfreePayment } from '@/core/payment/cashfree-payment';

jest.mock('@/core/device/payment-gateway', () => jest.requireActual('@/core/device/payment-gateway'));
jest.mock('react-native-cashfree-pg-sdk', () => ({
  CFPaymentGatewayService: { setCallback: jest.fn(), removeCallback: jest.fn(), doWebPayment: jest.fn() },
}));

test('a payment whose page the phone has closed is checked as soon as the app stays in front', async () => {
  jest.useFakeTimers();
  const listeners = new Set<(state: AppStateStatus) => void>();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.add(listener as never);
    return { remove: () => listeners.delete(listener as never) } as never;
  });
  const order = { orderId: 'o1', paymentSessionId: 's1', environment: 'sandbox' };
  jest.spyOn(paymentsService, 'createCashfreeOrder').mockResolvedValue(order);
  const verify = jest.spyOn(paymentsService, 'verifyCashfreePayment').mockResolvedValue({ success: false });
  const appIs = async (state: AppStateStatus, seconds: number) => {
    listeners.forEach((listener) => listener(state));
    await jest.advanceTimersByTimeAsync(seconds * 1000);
  };

  const run = runCashfreePayment({ bookingId: 'b1', paymentType: 'full', proof: {} });
  await jest.advanceTimersByTimeAsync(0);
  expect(CFPaymentGatewayService.doWebPayment).toHaveBeenCalledTimes(1);

  // The page opens, with a screen of its own before it, and stays while the guest looks for the bank's code.
  await appIs('background', 1);
  await appIs('active', 4);
  await appIs('background', 60);
  expect(verify).not.toHaveBeenCalled();

  await appIs('active', 14);
  expect(verify).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1000);
  expect(verify).toHaveBeenCalledTimes(1);
  expect(await run).toBe('pending');
  expect(listeners.size).toBe(0);
  jest.useRealTimers();
});
