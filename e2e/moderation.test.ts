import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { openApp, startJourneys } from './journey';

startJourneys();

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();

async function search(page: Page) {
  await page.goto(new URL('/', page.url()).href);
  await page.getByLabel('City, region, or hotel name').fill('Rathore Lake Lodge');
  await press(page, 'Search Razedo');
}

async function decide(page: Page, step: string, choice: string, outcome: string) {
  await press(page, step);
  await press(page, choice);
  await page.getByText(outcome, { exact: true }).waitFor();
  await press(page, 'OK');
}

test('a hotel is found and booked from its approval until it is suspended', async () => {
  const guest = await openApp('/', { as: 'guest' });
  await search(guest);
  const nothing = guest.getByText('No Razedo Found');
  await nothing.waitFor();

  const admin = await openApp('/', { as: 'admin' });
  await press(admin, /Rathore Lake Lodge/);
  await decide(admin, '✓ Approve & Publish Hotel', 'Approve', 'Approved');
  await admin.getByRole('button', { name: '⏸ Suspend Hotel Operations' }).waitFor();

  await search(guest);
  await press(guest, /Rathore Lake Lodge/);
  await press(guest, /^Select & Reserve/);
  await guest.getByText('Room Inventory Reserved').waitFor();
  await guest.getByRole('radio', { name: 'Pay at hotel' }).click();
  await press(guest, 'Confirm booking · Pay at hotel');
  const reference = await guest.getByText(/^TLV-\w{6}$/).innerText();

  await decide(admin, '⏸ Suspend Hotel Operations', 'Suspend', 'Suspended');
  await press(admin, 'Back');
  await admin.getByText('No hotels currently waiting for approval.').waitFor();
  await admin.getByText(`Ref: ${reference}`, { exact: false }).waitFor();
  await search(guest);
  await nothing.waitFor();
});
