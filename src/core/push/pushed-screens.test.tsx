import { router } from 'expo-router';
import * as notifications from '@/core/device/notifications';
import { renderApp, seen } from '@/core/testing/render-app';
import { sampleId } from '../../../platform/sample-id';

const orderId = sampleId('food order', 32);

test.each([
  ['/', 'waiter', { type: 'fnb_task_assigned', assignmentId: orderId }, 'Deliveries and table service'],
  ['/', 'cook', { type: 'fnb_delivery_disputed', orderId }, 'QR dine-in and room delivery'],
  ['/', 'waiter', { type: 'fnb_new_order', orderId }, 'Dine In · Table 7'],
  ['/', 'staff', { type: 'guest_request', taskId: sampleId('task', 1) }, 'Done (to verify)'],
  ['/', 'staff', { type: 'express_checkout', stayId: sampleId('stay', 54) }, 'Farida Contractor'],
  ['/', 'guest', { type: 'fnb_order_delivered', orderId }, 'Restaurant and room delivery'],
  ['/bookings', 'guest', { type: 'fnb_order_delivered', orderId }, 'Restaurant and room delivery'],
] as const)(
  'started at %s, the %s who tapped on %j sees what it is about',
  async (address, as, data, shown) => {
    jest.spyOn(notifications, 'onNotificationTapped').mockImplementation((listener) => {
      listener(data);
      return { remove: () => undefined };
    });
    await renderApp(address, { as });
    await seen(shown);
    expect(router.canGoBack()).toBe(true);
  },
);
