import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import type { Booking } from '../src/core/domain/bookings/booking';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().tap();

const invitationOf = (link: string) => `/quotations/public/invitation/${link.split('/').at(-1)}`;

/** Shares the quotation in sight, and gives the client's link. */
async function share(page: Page, email: string): Promise<string> {
  await press(page, 'Share Proposal with Client');
  await page.getByLabel('Recipient Email').fill(email);
  await press(page, 'Generate Link');
  const link = await page.getByText(/\/quote\/[0-9a-f]{64}$/).textContent();
  assert.ok(link);
  return link;
}

test('a night from the calendar is quoted, shared twice, accepted by the client and booked once', async () => {
  const page = await openApp('/calendar', { as: 'agent' });
  const free = page.getByRole('button', { name: /left$/, disabled: false });
  await free.nth(1).click();
  await free.nth(2).click();
  await page.getByText(/\(2 Nights\)/).waitFor();
  await press(page, /^Build Quotation/);
  await page.getByLabel(/^Client Full Name/).fill('Zarine Wadia');
  await page.getByLabel(/^Client Email/).fill('zarine@bounce.example');
  await press(page, 'Generate Official Quotation');

  const first = await share(page, 'zarine@bounce.example');
  await page.getByText(/^Email NOT sent: .* Share the link below instead\.$/).waitFor();
  await press(page, 'Done');
  const second = await share(page, 'zarine@mail.example');
  await page.getByText('Emailed to zarine@mail.example.').waitFor();
  await press(page, 'Done');

  await assert.rejects(platform.api('GET', invitationOf(first)), /404/);
  const offer = await platform.api('GET', invitationOf(second));
  assert.equal(offer.clientName, 'Zarine Wadia');
  await platform.api('POST', `${invitationOf(second)}/accept`);

  await page.goto('http://talvor.localhost/quotations');
  await page.getByRole('tab', { name: 'ACCEPTED' }).click();
  await page.getByText('Zarine Wadia').click();
  // The browser may repeat a request by itself.
  await platform.fault({ method: 'POST', path: '/quotations/*/convert', lose: 'reply', times: 9 });
  await press(page, 'Convert to Live Booking');
  await press(page, 'View Bookings');
  await platform.clearFaults();
  await page.getByText('Zarine Wadia').last().waitFor();

  const { email } = sampleAccounts.agent;
  const { accessToken } = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
  const { data }: { data: Booking[] } = await platform.api(
    'GET',
    '/bookings?search=wadia',
    undefined,
    accessToken,
  );
  assert.equal(data.length, 1);
  assert.equal(data[0]?.checkInDate, offer.checkInDate);
});
