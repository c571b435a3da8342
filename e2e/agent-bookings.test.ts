import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import type { Booking } from '../src/core/domain/bookings/booking';
import { openApp, platform, startJourneys } from './journey';
import { answer } from './steps';

startJourneys();

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();

async function clientBookings(client: string): Promise<Booking[]> {
  const agent = { email: sampleAccounts.agent.email, password: SAMPLE_PASSWORD };
  const { accessToken } = await platform.api('POST', '/auth/login', agent);
  const { data } = await platform.api('GET', '/bookings?limit=100', undefined, accessToken);
  return data.filter(({ guestEmail }: Booking) => guestEmail === `${client}@client.example`);
}

async function nameClient(page: Page, firstName: string) {
  await page.getByLabel('First name *').fill(firstName);
  await page.getByLabel('Last name *').fill('Menon');
  await page.getByLabel('Email *').fill(`${firstName}@client.example`);
  await page.getByLabel('Mobile *').fill('+91 98765 43210');
}

test('an agent finds rooms for four, books and pays, and the figures and the invoice agree', async () => {
  const page = await openApp('/', { as: 'agent' });
  const figures = page.getByRole('button', { name: /^Active Quotes: \d+, Confirmed: \d+/ });
  await figures.waitFor();
  const confirmed = Number(/Confirmed: (\d+)/.exec((await figures.getAttribute('aria-label')) ?? '')?.[1]);

  await press(page, 'B2B Search');
  await press(page, 'Edit Dates');
  await page.getByLabel('Adults').fill('4');
  await page.getByLabel('Number of Rooms').fill('2');
  await press(page, 'Apply Search');
  await press(page, '💼 Book for Client');
  await page.getByText('4 adults, 2 rooms').waitFor();
  await nameClient(page, 'Asha');
  await press(page, /^Confirm booking · /);
  await press(page, 'Payment succeeds');
  await page.getByText(/^Reference .*Payment received\.$/).waitFor();
  await press(page, 'View booking');
  await page.getByText('👤 Asha Menon').waitFor();
  await page.getByText('4 Adults').waitFor();
  const [booking] = await clientBookings('asha');
  assert.equal(booking?.paymentStatus, 'paid');

  await press(page, 'Back');
  await press(page, 'Back');
  await page.getByRole('button', { name: new RegExp(`Confirmed: ${confirmed + 1},`) }).waitFor();
  await press(page, 'Invoices');
  await press(page, `Invoice for ${booking?.bookingReference}`);
  await page.getByText('Billed to').waitFor();
  /** What the rows so called come to, in paise. */
  const amounts = async (label: RegExp) => {
    const rows = await page.getByText(label).locator('..').allInnerTexts();
    assert.ok(rows.length > 0);
    return rows.reduce(
      (sum, row) => sum + Math.round(Number(row.split('₹')[1]?.replaceAll(',', '')) * 100),
      0,
    );
  };
  assert.equal(await amounts(/^(Taxable value|[CSI]GST)/), await amounts(/^Total$/));
});

test('whoever has only changed a booking whose reply was lost finds it in the list, and pays for it there', async () => {
  const page = await openApp('/(agent)/bookings/create', { as: 'agent' });
  const confirm = page.getByRole('button', { name: /^Confirm booking · / });
  await confirm.waitFor();
  await nameClient(page, 'Usha');
  // The browser may repeat a request by itself.
  await platform.fault({ method: 'POST', path: '/bookings', lose: 'reply', times: 9 });
  await confirm.click();
  await page.getByText('Booking failed').waitFor();
  await press(page, 'OK');
  await platform.clearFaults();
  await page.getByText('Your last attempt got no answer').waitFor();

  await page.getByLabel('Adults').fill('1');
  await confirm.click();
  await answer(page, 'Book this as well?', 'Cancel');
  await press(page, 'Agency Bookings');
  await page.getByLabel('Filter bookings').fill('usha');
  await press(page, /Usha Menon/);
  await press(page, /^Pay ₹.* online$/);
  await press(page, 'Payment succeeds');
  await page.getByText('Payment received').waitFor();
  assert.equal((await clientBookings('usha'))[0]?.paymentStatus, 'paid');
});
