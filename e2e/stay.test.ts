import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_STAY_TOKENS } from '../platform/desk/guests/sample-links';
import { sampleId } from '../platform/sample-id';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const { inHouse, otherRoom } = SAMPLE_STAY_TOKENS;
const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const STAY = sampleId('stay', 50);
const UTR = '412345678901';

const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

function staff(line: string, body?: object) {
  const [method, path] = line.split(' ');
  return platform.act('manager', `${method} ${HAVELI}${path}`, body);
}

test('a guest dines in the room, gets towels, reads the bill and checks out', async () => {
  const page = await openApp(`/stay/${inHouse}`);
  await see(page, 'Hello, Meenakshi');
  assert.equal(new URL(page.url()).pathname, '/stay');

  await openTab(page, 'Order');
  await press(page, 'Add Masala Chai');
  await press(page, 'View order');
  await press(page, 'Pay ₹66.15 by UPI');
  await page.getByLabel('UPI transaction reference, required').fill(UTR);
  // The browser sends it again by itself: all answers are lost, and the orders can't be looked at either.
  await platform.fault({ method: 'POST', path: '/guest-portal/orders', lose: 'reply', times: 20 });
  await platform.fault({ method: 'GET', path: '/guest-portal/orders', status: 503, times: 20 });
  await press(page, 'I have paid, place order');
  await see(page, /may have been done all the same/);
  await platform.clearFaults();
  await press(page, 'I have paid, place order');
  await see(page, 'Order placed');
  await press(page, 'OK');

  const claims: { id: string; utr: string; order: { orderNumber: string } }[] = await staff(
    'GET /fnb/upi-payments?status=pending',
  );
  const [claim, ...others] = claims.filter(({ utr }) => utr === UTR);
  assert.ok(claim && others.length === 0);
  await staff(`POST /fnb/upi-payments/${claim.id}/approve`);
  const { orderNumber } = claim.order;
  const orders: { id: string; orderNumber: string }[] = await staff('GET /fnb/orders');
  await staff(`POST /fnb/orders/${orders.find((order) => order.orderNumber === orderNumber)?.id}/serve`);
  await openTab(page, 'Bill');
  await see(page, `Restaurant order ${orderNumber}`);

  await openTab(page, 'Requests');
  await press(page, 'Fresh towels');
  await page.getByLabel('Message').fill('Two, please');
  await press(page, 'Send request');
  await see(page, /· Two, please/);
  const tasks: { id: string; description: string }[] = (await staff('GET /tasks')).data;
  const task = tasks.find(({ description }) => description === 'Two, please');
  const [helper] = await staff('GET /tasks/assignees');
  await staff(`POST /tasks/${task?.id}/assign`, { assignedToUserId: helper.userId });
  await openTab(page, 'Stay');
  await openTab(page, 'Requests');
  await see(page, /^\S+ is on it$/);

  await openTab(page, 'Stay');
  await press(page, 'I’m checking out');
  await press(page, 'I’m checking out');
  await see(page, 'The front desk knows that you are leaving and prepares your invoice.');
  await staff(`POST /front-desk/stays/${STAY}/check-out`, { allowBalance: true, reason: 'Pays by bank' });
  await page.reload();
  await see(page, 'You have checked out');
  assert.equal(await page.getByText(/^Check-out by/).count(), 0);
  await openTab(page, 'Bill');
  await see(page, `Restaurant order ${orderNumber}`);
  await openTab(page, 'Stay');
  await press(page, 'Remove this stay from my phone');
  await press(page, 'Remove');
  await see(page, 'Open your stay');
});

test('a new link replaces the old one, and another room’s link asks first', async () => {
  const page = await openApp(`/stay/${otherRoom}`);
  await see(page, 'To pay so far');
  const { url } = await staff(`POST /stays/${sampleId('stay', 52)}/guest-access`);
  await openTab(page, 'Requests');
  await see(page, /^This stay link is not valid any more/);
  await page.getByLabel('Stay link').fill(` ${url} `);
  await press(page, 'Open my stay');
  await see(page, 'Hello, Oliver');
  await openTab(page, 'Bill');
  await see(page, /^Bill F-/);

  const link = await staff(`POST /stays/${sampleId('stay', 54)}/guest-access`);
  await page.goto(new URL(new URL(link.url).pathname, page.url()).href);
  await see(page, 'Open a different stay?');
  await press(page, 'Open the new stay');
  await see(page, /^Hello, (?!Oliver)/);
  assert.equal(await page.getByText(/Oliver|Room 103/).count(), 0);
  await page.reload();
  await see(page, /^Hello, (?!Oliver)/);
});
