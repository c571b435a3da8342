import assert from 'node:assert/strict';
import { test } from 'node:test';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const home = 'Find Your Sanctuary';
const unknown = 'This screen does not exist.';

test('a signed-out visitor lands on the guest home', async () => {
  const page = await openApp();
  await page.getByText(home).waitFor();
  await page.getByText('Sign In', { exact: true }).waitFor();
});

for (const [as, lands] of [
  ['guest', home],
  ['hotelier', 'Hotelier Portal'],
  ['agent', 'Agent Workspace'],
  ['staff', 'Business date'],
  ['admin', 'Super Admin'],
] as const) {
  test(`a stored session of the ${as} is restored and sent to its area`, async () => {
    const page = await openApp('/', { as });
    await page.getByText(lands).first().waitFor();
  });
}

test('an address opens in the area of whoever opens it, also after a reload and on the way back', async () => {
  // Staff have a screen for it, the administrator has none.
  const admin = await openApp('/properties', { as: 'admin' });
  await admin.getByText('Super Admin', { exact: true }).waitFor();

  const page = await openApp('/search?city=Udaipur', { as: 'guest' });
  const found = page.getByText('Lakeside Manor').first();
  await found.click();
  await page.waitForURL(/\/hotel\//);
  await page.reload();
  await page.getByText('Lakeside Manor').first().waitFor();
  await page.goBack();
  await page.waitForURL(/\/search\?city=Udaipur$/);
  await found.waitFor();
});

test('an expired session is renewed without a word', async () => {
  const page = await openApp('/', { as: 'guest' });
  await platform.expireAccessTokens();
  await page.reload();
  await page.getByText('Sign Out').waitFor();
});

test('a refused session ends signed out with nothing left on the phone', async () => {
  const page = await openApp('/', {
    stored: {
      talvor_access_token: 'stale',
      talvor_refresh_token: 'stale',
      talvor_user_id: '3e905d81-6f40-4cad-a185-a4f307db1904',
    },
  });
  await page.getByText('Sign In', { exact: true }).waitFor();
  assert.deepEqual(await page.evaluate(() => Object.keys(localStorage)), []);
});

test('an unknown path leads back home', async () => {
  const page = await openApp('/no/such/place');
  await page.getByText(unknown).waitFor();
  await page.getByText('Return to home').click();
  await page.getByText(home).waitFor();
});

test('the keyboard chooses among tabs with the arrows and the space bar', async () => {
  const page = await openApp('/register');
  const chosen = (name: string) => page.getByRole('tab', { name, selected: true }).waitFor();
  await page.getByRole('tab', { name: 'Guest' }).focus();
  await page.keyboard.press('ArrowRight');
  await chosen('Travel Agent');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  await chosen('Hotelier');
});
