import assert from 'node:assert/strict';
import { test } from 'node:test';
import { sampleId } from '../platform/sample-id';
import type { FnbOrder, FnbOrderDetail, KitchenQueue } from '../src/ops/core/records/orders';
import type { CashierShift, FnbDayReport } from '../src/ops/core/records/till';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const FNB = `/ops/properties/${sampleId('hotel', 2)}/fnb`;
const COURTYARD = sampleId('outlet', 1);
const TEA = sampleId('outlet', 5);

/** Loses every reply to such a request until `clearFaults`: the browser may repeat it by itself. */
const loseReplies = (path: string) => platform.fault({ method: 'POST', path, lose: 'reply', times: 9 });

async function ordersOf(outletId: string): Promise<FnbOrder[]> {
  return platform.act('foodManager', `GET ${FNB}/orders?scope=today&outletId=${outletId}`);
}
const till = (outletId: string): Promise<CashierShift> =>
  platform.act('foodManager', `GET ${FNB}/outlets/${outletId}/shifts/current`);

test('a waiter’s order over bad Wi-Fi is cooked once and paid once', async () => {
  const before = (await ordersOf(COURTYARD)).length;
  const cashBefore = Number((await till(COURTYARD)).cashTaken);
  const page = await openApp('/pos', { as: 'waiter' });
  // A delivery that waits for this waiter since before the shift.
  await press(page, 'Accept');
  await press(page, 'New order');
  await page.getByLabel('Table', { exact: true }).fill('21');
  await press(page, /^Paneer Butter Masala, /);
  await press(page, 'Medium');
  await press(page, /^Extra paneer/);
  await press(page, 'Add');
  await press(page, /^Review order, 1 items/);
  await loseReplies(`${FNB}/orders`);
  await press(page, 'Hold');
  await see(page, /may have been done/);
  await platform.clearFaults();
  await press(page, 'Hold');
  await see(page, 'Order saved');
  await press(page, 'OK');
  await see(page, 'Held');
  const [placed] = await ordersOf(COURTYARD);
  assert.ok(placed);
  assert.equal((await ordersOf(COURTYARD)).length, before + 1);

  await press(page, 'Add items');
  await page.getByLabel('Search menu').filter({ visible: true }).fill('naan');
  await press(page, /^Butter Naan, /);
  await press(page, 'Clear search');
  await press(page, /^Gulab Jamun, /);
  await press(page, /^Review order, 2 items/);
  await loseReplies('*/items');
  await press(page, 'Hold');
  await see(page, 'Items added');
  await platform.clearFaults();
  await press(page, 'OK');
  await press(page, 'Send held items to kitchen');
  await see(page, 'In Kitchen');

  const { items }: FnbOrderDetail = await platform.act('waiter', `GET ${FNB}/orders/${placed.id}`);
  assert.deepEqual(
    items.map(({ name, quantity, status }) => `${quantity} ${name} ${status}`),
    ['1 Paneer Butter Masala fired', '1 Butter Naan fired', '1 Gulab Jamun fired'],
  );
  const { tickets }: KitchenQueue = await platform.act('cook', `GET ${FNB}/kds?outletId=${COURTYARD}`);
  const own = tickets.filter(({ orderLabel }) => orderLabel === 'Table 21');
  assert.equal(own.length, 1);
  for (const step of ['start', 'ready', 'bump']) {
    await platform.act('cook', `POST ${FNB}/kds/tickets/${own[0]?.id}/${step}`);
  }
  // The screen finds out by itself.
  await see(page, 'Ready');
  await press(page, 'Mark served');
  await see(page, 'Served');

  await press(page, /^Settle ₹/);
  await loseReplies('*/settle');
  await press(page, 'Confirm');
  await see(page, /may have been done/);
  await platform.clearFaults();
  await press(page, 'Confirm');
  await see(page, 'Payment recorded.');
  await press(page, 'OK');
  await see(page, 'Paid · Cash');
  const { order }: FnbOrderDetail = await platform.act('waiter', `GET ${FNB}/orders/${placed.id}`);
  const { cashTaken } = await till(COURTYARD);
  assert.equal(Math.round((Number(cashTaken) - cashBefore) * 100), Math.round(Number(order.total) * 100));
});

test('a cashier opens a till, takes what the bill is by then, and counts ₹20 too little', async () => {
  const page = await openApp(`/pos?outletId=${TEA}`, { as: 'foodManager' });
  await press(page, 'Open till');
  await page.getByLabel('Opening float').fill('1,500');
  await press(page, 'Open till');
  await see(page, 'Shift opened.');
  await press(page, 'OK');
  await see(page, /^Float\s₹1,500/);

  await press(page, 'New order');
  await page.getByRole('radio', { name: 'Takeaway' }).click();
  await press(page, /^Masala Chai, /);
  await press(page, /^Masala Chai, /);
  await press(page, /^Review order, 2 items/);
  await press(page, 'Send KOT');
  await see(page, 'Sent to the kitchen');
  await press(page, 'OK');

  await press(page, 'Settle ₹126.00');
  const [sold] = await ordersOf(TEA);
  const menu = await platform.act('foodManager', `GET ${FNB}/outlets/${TEA}/menu`);
  const dessert = menu.categories[1].items.find(({ name }: { name: string }) => name === 'Nankhatai');
  await platform.act('waiter', `POST ${FNB}/orders/${sold?.id}/items`, {
    items: [{ menuItemId: dessert.id, quantity: 1, modifierOptionIds: [] }],
    fire: true,
  });
  await press(page, 'Confirm');
  await see(page, /^The bill has changed: it is ₹210\.00 now/);
  await press(page, 'Confirm');
  await see(page, 'Payment recorded.');
  await press(page, 'OK');
  await press(page, 'Back');

  await press(page, 'Close & count');
  await see(page, /^Expected ₹1,710\.00/);
  await page.getByLabel('Cash counted').fill('1690');
  await see(page, 'Short by ₹20.00');
  await loseReplies('*/close');
  await press(page, 'Close shift');
  await see(page, 'This till has been closed already');
  await platform.clearFaults();
  await press(page, 'Close');
  await see(page, 'No till open');

  const [closed]: CashierShift[] = await platform.act('foodManager', `GET ${FNB}/shifts?outletId=${TEA}`);
  const report: FnbDayReport = await platform.act('foodManager', `GET ${FNB}/reports/day`);
  assert.equal(closed?.variance, -20);
  assert.equal(report.shifts.find(({ id }) => id === closed?.id)?.variance, -20);
});
