import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { sampleQuoteToken } from '../platform/agent/sample-quotations';
import { SAMPLE_STAY_TOKENS } from '../platform/desk/guests/sample-links';
import { SAMPLE_QR_TOKENS } from '../platform/food/guests/sample-qr-codes';
import { sampleId } from '../platform/sample-id';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

/** The one on top: the menu below the cart has the same ones. */
const open = (page: Page, path: string) => page.goto(new URL(path, page.url()).href);

function staff(line: string, body?: object) {
  const [method, path] = line.split(' ');
  return platform.act('foodManager', `${method} ${HAVELI}/fnb${path}`, body);
}

interface Order {
  id: string;
  orderNumber: string;
  tickets: { id: string }[];
}

/** The order on the page, as the restaurant has it. */
async function trackedOrder(page: Page): Promise<Order> {
  const title = await page.getByText(/^Order #\d+$/).innerText();
  const orders: Order[] = await staff('GET /orders?scope=active');
  const order = orders.find(({ orderNumber }) => title === `Order #${orderNumber}`);
  assert.ok(order);
  return order;
}

async function cook(id: string) {
  const { tickets }: Order = await staff(`GET /orders/${id}`);
  for (const { id: ticket } of tickets) {
    for (const step of ['start', 'ready']) await staff(`POST /kds/tickets/${ticket}/${step}`);
  }
}

test('a visitor orders at the table with a new account, then to the room, and confirms the delivery', async () => {
  const page = await openApp(`/order/${SAMPLE_QR_TOKENS.table}`);
  await press(page, 'Add Dal Makhani');
  await press(page, /^View cart/);
  await press(page, 'Sign in');
  await page.getByRole('tab', { name: 'Create account' }).click();
  await page.getByLabel('First name').fill('Zoya');
  await page.getByLabel('Last name').fill('Khan');
  await page.getByLabel('Mobile number').fill('98200 41234');
  await page.getByLabel('Password', { exact: true }).fill('Chai@2026');
  await page.getByLabel('Confirm password').fill('Chai@2026');
  await press(page, 'Create account and continue');
  await page.getByRole('checkbox').click();
  await press(page, /^Place order · ₹/);

  await see(page, 'Waiting for payment');
  const { id } = await trackedOrder(page);
  await page.getByLabel('UPI transaction reference').fill('4123 4567 8901');
  await press(page, 'I have paid, send UTR');
  await see(page, 'Payment being checked');
  const claims: { id: string; utr: string }[] = await staff('GET /upi-payments?status=pending');
  await staff(`POST /upi-payments/${claims.find(({ utr }) => utr === '412345678901')?.id}/approve`);
  await see(page, 'Your order has gone to the kitchen.');
  await cook(id);
  await see(page, 'Your food is ready');
  await see(page, 'Any minute now');
  await staff(`POST /orders/${id}/serve`);
  await see(page, 'Enjoy your meal');

  await open(page, `/order/${SAMPLE_QR_TOKENS.anyTable}`);
  await press(page, 'Add Dal Makhani');
  await press(page, /^View cart, 1 items/);
  await page.getByRole('tab', { name: 'Deliver to my room' }).click();
  await see(page, 'Open your stay first');
  await open(page, `/stay/${SAMPLE_STAY_TOKENS.inHouse}`);
  await see(page, 'Hello, Meenakshi');
  await open(page, `/order/${SAMPLE_QR_TOKENS.anyTable}`);
  await press(page, /^View cart/);
  // The browser sends it again by itself.
  await platform.fault({ method: 'POST', path: '/fnb/qr/*/orders', lose: 'reply', times: 9 });
  await press(page, /^Place order · ₹/);
  await see(page, /may have been done all the same/);
  await platform.clearFaults();
  await page.reload();
  await press(page, /^View cart/);
  await press(page, /^Place order/);
  await see(page, 'Waiting for the restaurant');
  const delivery = await trackedOrder(page);
  await press(page, 'Back to the menu');
  assert.equal(await page.getByRole('button', { name: /^Track order/ }).count(), 1);

  await staff(`POST /orders/${delivery.id}/accept`);
  await cook(delivery.id);
  for (const step of ['dispatch', 'serve']) await staff(`POST /orders/${delivery.id}/${step}`);
  await open(page, '/account/food-orders');
  await press(page, 'Order received');
  await see(page, /^Received$/);
  assert.equal(await page.getByRole('button', { name: 'Order received' }).count(), 0);
});

test('a client pastes a quotation’s link, accepts and saves it; another one’s price has changed', async () => {
  const page = await openApp('/quote', { as: 'guest' });
  const paste = async (number: number) => {
    await page.getByLabel('Quotation link').fill(`https://talvor.example/quote/${sampleQuoteToken(number)}`);
    await press(page, 'Open quotation');
    await press(page, 'Accept quotation');
  };
  const accept = { method: 'POST', path: '/quotations/public/invitation/*/accept' };
  await platform.fault({ ...accept, lose: 'reply', times: 9 });
  await paste(2);
  await press(page, 'Accept');
  await see(page, 'Quotation accepted');
  await platform.clearFaults();
  assert.equal(await page.getByText('Could not accept').count(), 0);
  await press(page, 'Save to my account');
  await see(page, 'In your account');

  await press(page, 'Back');
  await paste(10);
  await press(page, 'Accept');
  await see(page, /^The price has changed since this quotation was made/);
  await see(page, 'Awaiting your answer');
});
