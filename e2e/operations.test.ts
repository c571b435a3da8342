import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { openApp, platform, startJourneys } from './journey';
import { see } from './steps';

startJourneys();

const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true }).fill(text);

async function signIn(page: Page, password: string) {
  await type(page, 'Email or Mobile Number / Staff Login ID', sampleAccounts.newStaff.email);
  await type(page, 'Password', password);
  await press(page, 'Sign In');
}

test('a new member of staff chooses a password, though the reply is lost, and starts work', async () => {
  const password = 'Haveli@2027';
  const page = await openApp('/login');
  await signIn(page, SAMPLE_PASSWORD);
  await see(page, 'Choose your own password');
  await page.goto(new URL('/audit', page.url()).href);
  await see(page, 'Choose your own password');

  await type(page, 'Current password', SAMPLE_PASSWORD);
  await type(page, 'New password', password);
  await type(page, 'Confirm new password', password);
  await platform.fault({ path: '/auth/change-password', lose: 'reply' });
  await press(page, 'Change password');
  // The browser may send it again by itself, and then finds the session ended.
  await see(page, /may already be in force/);
  await page
    .getByRole('button', { name: /^(OK|Sign out)$/ })
    .first()
    .click();

  await signIn(page, password);
  await see(page, /^Business date \d/);
  await see(page, /^My tasks \(/);
  await press(page, 'Mark present');
  await press(page, 'Start break');
  await see(page, /^On break since/);
});

test('an owner goes from one hotel to the next and leaves operations with one step', async () => {
  const page = await openApp('/', { as: 'hotelier' });
  await page.getByText('Hotelier Portal').first().waitFor();
  await press(page, 'Hotel Operations');
  await press(page, 'Open Rathore Haveli');
  await see(page, 'Business date is 1 day behind');
  await see(page, 'Last 7 days');

  await press(page, 'Switch');
  await press(page, 'Open Dune & Lantern Camp');
  await see(page, 'Business date is 2 days behind');
  await see(page, 'No room numbers yet');
  await page.getByText('Business date is 1 day behind').waitFor({ state: 'hidden' });

  // A restart opens the hotelier's own home; the hotel is kept.
  await page.reload();
  await press(page, 'Hotel Operations');
  await see(page, 'Business date is 2 days behind');
  await press(page, 'Back');
  await see(page, 'Hotelier Portal');
});
