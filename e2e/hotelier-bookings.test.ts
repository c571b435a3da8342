import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();

test('a pending booking is confirmed, paid for once although the reply is lost, and completed', async () => {
  const { email } = sampleAccounts.hotelier;
  const { accessToken } = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
  const elena = async () =>
    (await platform.api('GET', '/bookings?search=elena', undefined, accessToken)).data[0];

  const page = await openApp('/', { as: 'hotelier' });
  await page.getByText('Elena Rossi').waitFor();
  const label = await page.getByLabel(/^Pending Action: \d/).getAttribute('aria-label');
  const pending = Number(label?.match(/\d+/));
  assert.ok(pending > 0);
  await press(page, 'Reservations');
  await page.getByLabel('Search reservations').fill('elena');
  await press(page, /Elena Rossi/);
  await press(page, 'Confirm Booking');
  await page.getByText('Booking has been successfully confirmed.').waitFor();
  await press(page, 'OK');

  await press(page, 'Record payment received');
  await page.getByLabel('Amount received (USD)').fill('100');
  await page.getByRole('radio', { name: 'Card' }).click();
  await page.getByLabel('Reference').fill('SLIP 7');
  // The browser may repeat a request by itself.
  await platform.fault({ method: 'POST', path: '/payments/*', lose: 'reply', times: 9 });
  await press(page, 'Record payment');
  await page.getByText(/It may have been done all the same/).waitFor();
  await platform.clearFaults();
  await press(page, 'Cancel');
  await page.getByText('$484.10 still due').waitFor();
  await press(page, 'Record payment received');
  await press(page, 'Record payment');
  await page.getByText('Already recorded').waitFor();
  await press(page, 'OK');
  assert.equal((await elena()).amountPaid, 100);

  await press(page, 'Mark Completed');
  await page.getByText(/^\$484.10 has not been recorded as paid/).waitFor();
  await press(page, 'Complete anyway');
  await page.getByText('Booking status updated successfully.').waitFor();
  await press(page, 'OK');
  assert.equal((await elena()).status, 'completed');

  await press(page, 'Back');
  await page
    .getByRole('button', { name: /Elena Rossi/ })
    .getByText('completed')
    .waitFor();
  await press(page, 'Back');
  await page.getByLabel(`Pending Action: ${pending - 1}, Needs review`).waitFor();
});
