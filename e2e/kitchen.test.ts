import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Locator, Page } from 'playwright-core';
import { SAMPLE_QR_TOKENS } from '../platform/food/guests/sample-qr-codes';
import { sampleId } from '../platform/sample-id';
import type { MenuItem } from '../src/core/domain/operations/food';
import type { GuestBoardOrder } from '../src/ops/core/records/guest-orders';
import type { KitchenQueue } from '../src/ops/core/records/orders';
import { openApp, platform, startJourneys } from './journey';
import { see } from './steps';

startJourneys();

const FNB = `/ops/properties/${sampleId('hotel', 2)}/fnb`;
const RESTAURANT = sampleId('outlet', 1);
const TABLE = `/fnb/qr/${SAMPLE_QR_TOKENS.table}`;

/** The card with this text, as small as it can be with its buttons. */
const card = (page: Page, text: string | RegExp) =>
  page
    .locator('div')
    .filter({ has: page.getByText(text) })
    .filter({ has: page.getByRole('button') })
    .last();
const button = (where: Page | Locator, name: string) => where.getByRole('button', { name, exact: true });

async function dish(name: string): Promise<string> {
  const { categories } = await platform.act('guest', `GET ${TABLE}/menu`);
  const found = categories
    .flatMap(({ items }: { items: MenuItem[] }) => items)
    .find((item: MenuItem) => item.name === name);
  assert.ok(found);
  return found.id;
}

test('two taps move a ticket one step, and a lost connection shows until the next order has come', async () => {
  const { tickets }: KitchenQueue = await platform.act(
    'cook',
    `GET ${FNB}/kds?outletId=${RESTAURANT}&station=bar`,
  );
  const fresh = tickets.find(({ status, guestTracked }) => status === 'new' && !guestTracked);
  assert.ok(fresh);
  const page = await openApp('/kds', { as: 'cook' });
  await page.getByRole('tab', { name: 'Bar' }).click();
  const ticket = card(page, `${fresh.kotNumber} · ${fresh.orderLabel}`);
  await button(ticket, 'Start').dblclick();
  await button(ticket, 'Ready').waitFor();
  await page.waitForTimeout(600);
  await button(ticket, 'Ready').dblclick();
  await button(ticket, 'Bump').waitFor();
  await page.waitForTimeout(600);
  await button(ticket, 'Recall').waitFor();

  await page.context().setOffline(true);
  await see(page, 'Could not load tickets');
  await button(ticket, 'Bump').waitFor();
  await platform.act('waiter', `POST ${FNB}/orders`, {
    outletId: RESTAURANT,
    channel: 'dine_in',
    tableNumber: '18',
    items: [{ menuItemId: await dish('Sweet Lassi'), quantity: 2, modifierOptionIds: [] }],
    idempotencyKey: 'while-offline',
    fire: true,
  });
  await page.context().setOffline(false);
  await see(page, / · Table 18$/);
  await page.getByText('Could not load tickets').waitFor({ state: 'hidden' });
});

test('a guest’s payment is found, refused or never matches, and the order reaches the table', async () => {
  const order = await platform.act('guest', `POST ${TABLE}/orders`, {
    fulfilment: 'dine_in',
    presenceConfirmed: true,
    idempotencyKey: 'journey',
    items: [{ menuItemId: await dish('Dal Makhani'), quantity: 2, modifierOptionIds: [] }],
  });
  const pay = (utr: string) =>
    platform.act('guest', `POST ${TABLE}/orders/${order.id}/payment-claim`, { utr });
  const now = async (): Promise<GuestBoardOrder> => {
    const { orders } = await platform.act('foodManager', `GET ${FNB}/guest-orders/board`);
    return orders.find(({ id }: GuestBoardOrder) => id === order.id);
  };
  await pay('534911830001');

  const manager = await openApp('/upi-payments', { as: 'foodManager' });
  const changed = card(manager, 'UTR 534911828240');
  await changed.getByText('Don’t approve').waitFor();
  assert.equal(await button(changed, 'Approve').count(), 0);

  await button(card(manager, 'UTR 534911830001'), 'Reject').click();
  await manager.getByLabel('Reason').fill('No credit with this UTR');
  await button(manager, 'Reject payment').click();
  await see(manager, 'The guest sees your reason and can pay again.');
  await button(manager, 'OK').click();

  await pay('534911830002');
  for (const name of ['Rejected', 'To check']) await manager.getByRole('tab', { name }).click();
  await button(card(manager, 'UTR 534911830002'), 'Approve').click();
  await manager.getByLabel('I found this credit').click();
  await platform.fault({ path: '*/approve', lose: 'reply' });
  await button(manager, 'Approve').last().click();
  await see(manager, 'Payment approved');
  await button(manager, 'OK').click();
  await manager.getByText('UTR 534911830002').waitFor({ state: 'hidden' });
  assert.equal((await now()).settlement, 'paid');

  await manager.goto(new URL('/guest-orders', manager.url()).href);
  // Around what is said of the order, which has the button "Call" to itself.
  const onBoard = card(manager, `Table 7 · #${order.orderNumber}`).locator('..');
  async function give(name: string) {
    await button(onBoard, 'Assign staff').click();
    const sheet = manager.getByRole('dialog');
    await sheet.getByRole('radio', { name }).click();
    await button(sheet, 'Assign').click();
    await sheet.waitFor({ state: 'hidden' });
  }
  await manager.getByRole('tab', { name: /^Accepted/ }).click();
  await give('Anjali Solanki');

  const anjali = await openApp('/fnb-tasks', { as: 'secondWaiter' });
  await button(anjali, 'Open my tasks').click();
  await button(card(anjali, `Table 7 · #${order.orderNumber}`), 'Decline').click();
  await anjali.getByLabel('Reason').fill('Alone at the bar');
  await button(anjali.getByRole('dialog'), 'Decline').click();
  await see(manager, 'Declined by Anjali Solanki: Alone at the bar');
  await give('Deepak Gurjar');

  const deepak = await openApp('/fnb-tasks', { as: 'waiter' });
  await button(deepak, 'Open my tasks').click();
  const task = card(deepak, `Table 7 · #${order.orderNumber}`);
  await button(task, 'Accept').click();
  await task.getByText('Waiting for the kitchen to mark it ready.').waitFor();
  for (const kitchenStep of ['Start preparing', 'Mark ready']) {
    if (kitchenStep === 'Mark ready') await manager.getByRole('tab', { name: /^Preparing/ }).click();
    await button(onBoard, kitchenStep).click();
  }
  await button(task, 'Served').click();
  await manager.getByRole('tab', { name: /^Completed/ }).click();
  await onBoard.getByText('Served', { exact: true }).waitFor();
});
