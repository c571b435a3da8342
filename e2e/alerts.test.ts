import { test } from 'node:test';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { SAMPLE_QR_TOKENS } from '../platform/food/guests/sample-qr-codes';
import { sampleId } from '../platform/sample-id';
import type { GuestBoardOrder } from '../src/ops/core/records/guest-orders';
import { openApp, platform, startJourneys } from './journey';
import { press } from './steps';

startJourneys();

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

async function as(who: keyof typeof sampleAccounts) {
  const { email } = sampleAccounts[who];
  const { accessToken } = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
  return (method: string, path: string, body?: unknown) => platform.api(method, path, body, accessToken);
}

/** A guest at table 7 orders and says that they have paid; the order's number. */
async function orderAtTable(): Promise<string> {
  const guest = await as('guest');
  const table = `/fnb/qr/${SAMPLE_QR_TOKENS.table}`;
  const { categories } = await guest('GET', `${table}/menu`);
  const dish = categories
    .flatMap(({ items }: { items: { name: string }[] }) => items)
    .find(({ name }: { name: string }) => name === 'Dal Makhani');
  const order = await guest('POST', `${table}/orders`, {
    fulfilment: 'dine_in',
    presenceConfirmed: true,
    idempotencyKey: 'journey',
    items: [{ menuItemId: dish.id, quantity: 2, modifierOptionIds: [] }],
  });
  await guest('POST', `${table}/orders/${order.id}/payment-claim`, { utr: '534911839905' });
  return order.orderNumber;
}

/** The payment is found, which sends the order to the kitchen. */
async function sendToKitchen(orderNumber: string) {
  const manager = await as('foodManager');
  const { orders }: { orders: GuestBoardOrder[] } = await manager('GET', `${HAVELI}/fnb/guest-orders/board`);
  const order = orders.find((one) => one.orderNumber === orderNumber);
  await manager('POST', `${HAVELI}/fnb/upi-payments/${order?.pendingClaim?.id}/approve`);
}

test('a guest’s order rings, the waiter it is given to declines, and it goes to another', async () => {
  const manager = await openApp('/', { as: 'foodManager' });
  const anjali = await openApp('/', { as: 'secondWaiter' });
  const deepak = await openApp('/', { as: 'waiter' });
  await manager.getByText(/is in the kitchen$/).waitFor();

  const number = await orderAtTable();
  await manager.getByText(`#${number} · Table 7`).waitFor();
  await press(manager, 'Open order');
  await manager.waitForURL(/\/guest-orders\?/);
  await manager.goBack();
  await sendToKitchen(number);

  // Others have waited longer.
  await press(manager, 'Later');
  await press(manager, 'Later');
  const waiting = manager.getByText(`Order #${number} is in the kitchen`);
  await waiting.waitFor();
  await press(manager, /^Anjali Solanki/);
  await press(manager, 'Assign');
  await waiting.waitFor({ state: 'hidden' });

  await anjali.getByText(`Order #${number} · Table 7`).waitFor();
  await press(anjali, 'Decline');
  await anjali.getByText('A task has been assigned to you!').waitFor({ state: 'hidden' });

  await waiting.waitFor();
  await press(manager, /^Deepak Gurjar/);
  await press(manager, 'Assign');
  await deepak.getByText(`Order #${number} · Table 7`).waitFor();
  await press(deepak, 'Accept');
  await deepak.getByText('A task has been assigned to you!').waitFor({ state: 'hidden' });
  await waiting.waitFor({ state: 'hidden' });
});
