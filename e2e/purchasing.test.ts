import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { sampleId } from '../platform/sample-id';
import type { PurchaseOrder, PurchaseOrderSummary } from '../src/ops/core/records/purchasing';
import type { StockItem, StockMovement } from '../src/ops/core/records/stock';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

const field = (page: Page, label: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true }).last();

const read = <Reply>(path: string): Promise<Reply> => platform.act('buyer', `GET ${HAVELI}${path}`);
const stockOf = async (name: string) => {
  const items = await read<StockItem[]>('/stock/items');
  const item = items.find((one) => one.name === name);
  assert.ok(item);
  return { id: item.id, onHand: Number(item.onHand) };
};

test('what runs low is ordered, approved, received in part and once, and the rest closed', async () => {
  const office = await openApp('/stock?tab=orders', { as: 'buyer' });
  await press(office, /^Order \d+ low item\(s\)$/);
  await press(office, 'Supplier');
  await press(office, /^Pink City Beverages/);
  for (const price of await office.getByLabel(/: Price ex GST$/).all()) await price.fill('100');
  await field(office, 'Gin: Qty (bottle)').fill('6');
  await press(office, 'Create draft');
  await see(office, /^Draft PO-\d+ created$/);
  await press(office, 'OK');
  const [draft] = await read<PurchaseOrderSummary[]>('/purchasing/orders?status=draft');
  assert.ok(draft);

  // At the gate the order is still a draft, until the office has approved it.
  const gate = await openApp('/stock?tab=orders', { as: 'storekeeper' });
  await press(gate, new RegExp(`^${draft.poNumber}, `));
  await see(gate, /^Created /);
  assert.equal(await gate.getByRole('button', { name: 'Receive goods' }).count(), 0);
  await press(office, 'Approve');
  await see(office, `Approve ${draft.poNumber}?`);
  await press(office, 'Approve');
  await see(office, 'Order approved');
  await press(office, 'OK');
  await press(gate, 'Back');
  await press(gate, new RegExp(`^${draft.poNumber}, .*, Approved$`));
  await press(gate, 'Receive goods');

  const before = await stockOf('Gin');
  const others = gate.getByLabel(/: Qty \(/);
  await others.first().waitFor();
  for (const quantity of await others.all()) await quantity.fill('0');
  await field(gate, 'Gin: Qty (bottle)').fill('4');
  await platform.fault({ method: 'POST', path: '*/purchasing/receipts', lose: 'reply', times: 9 });
  await press(gate, 'Book goods received');
  await see(gate, /It may have been done all the same/);
  await platform.clearFaults();
  assert.equal(await field(gate, 'Gin: Qty (bottle)').inputValue(), '4');
  await press(gate, 'Book goods received');
  await see(gate, /^GRN-\d+ booked$/);
  await press(gate, 'OK');
  await press(gate, `Order ${draft.poNumber}`);
  await see(gate, 'Received 4 bottle · 2 bottle outstanding');

  const after = await stockOf('Gin');
  assert.equal((after.onHand - before.onHand).toFixed(3), '2.800');
  const movements = await read<StockMovement[]>(`/stock/movements?stockItemId=${after.id}`);
  assert.equal(Number(movements[0]?.quantity), 2.8);

  await press(office, 'Back');
  await press(office, new RegExp(`^${draft.poNumber}, `));
  await press(office, 'Short-close');
  await field(office, 'Reason').fill('The rest is not to be had');
  await press(office, 'Close order');
  await see(office, 'Order closed');
  const { order, receipts } = await read<PurchaseOrder>(`/purchasing/orders/${draft.id}`);
  assert.deepEqual([order.status, receipts.length], ['closed', 1]);
});

test('two colleagues change one supplier and one draft: all of it survives', async () => {
  const [one, other] = [
    await openApp('/stock?tab=suppliers', { as: 'buyer' }),
    await openApp('/stock?tab=suppliers', { as: 'buyer' }),
  ] as const;
  await press(one, 'Marwar Meats');
  await press(other, 'Marwar Meats');
  await field(one, 'Phone').fill('+91 94140 11111');
  await field(other, 'Contact').fill('Imran Qureshi');
  for (const page of [one, other]) {
    await press(page, 'Save supplier');
    await see(page, 'Supplier saved');
    await press(page, 'OK');
  }
  await press(one, 'Marwar Meats');
  await see(one, 'Call');
  assert.equal(await field(one, 'Contact').inputValue(), 'Imran Qureshi');
  assert.equal(await field(one, 'Phone').inputValue(), '+91 94140 11111');

  for (const page of [one, other]) {
    await page.goto(page.url().replace(/\/stock.*/, '/stock?tab=orders'));
    await press(page, /^PO-1004, /);
    await press(page, 'Edit');
  }
  await field(one, 'Gin: Qty (bottle)').fill('7');
  await field(other, 'Tonic water: Price ex GST').fill('990');
  for (const page of [one, other]) {
    await press(page, 'Save draft');
    await see(page, 'Order saved');
    await press(page, 'OK');
  }
  await see(other, /^7 bottle × /);
  await see(other, /^2 tray × ₹990/);
  // The order is once in the way back.
  await press(other, 'Back');
  await see(other, 'New purchase order');
});
