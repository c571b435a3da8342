import { test } from 'node:test';
import type { Page, Route } from 'playwright-core';
import { openApp, platform, startJourneys } from './journey';
import { answer, see } from './steps';

startJourneys();

// A screen that lies below the one in front keeps its buttons and fields.
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).first().tap();
const field = (page: Page, label: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true });

/** Opens one of the modules of the camp, whose books are two days behind. */
async function openAtCamp(as: 'manager' | 'hotelier' | 'accountant', module: string): Promise<Page> {
  const page = await openApp('/', { as });
  if (as === 'hotelier') await press(page, 'Hotel Operations');
  await press(page, 'Open Dune & Lantern Camp');
  await press(page, module);
  return page;
}

/** The browser itself would send a request again whose connection broke, and so close a second day. */
async function runWithoutReply(route: Route) {
  const { pathname } = new URL(route.request().url());
  const token = route.request().headers().authorization?.replace('Bearer ', '');
  await platform.api('POST', pathname.replace('/api/v1', ''), {}, token);
  await route.abort();
}

const CLOSE = /^Close \d/;

test('a manager catches up two days, and the first reply is lost', async () => {
  const page = await openAtCamp('manager', 'Night audit');
  await see(page, 'Business date is 2 days behind');
  await see(page, '1 thing(s) to check before closing');
  await page.route('**/night-audit/run', runWithoutReply, { times: 1 });
  await press(page, CLOSE);
  await answer(page, /^Close .*\?$/, 'Close the day');
  await answer(page, 'Day closed');
  await see(page, 'Business date is 1 day behind');

  await press(page, CLOSE);
  await answer(page, /^Close .*\?$/, 'Close the day');
  await answer(page, 'Day closed');
  // Today's turn would be another question.
  await press(page, CLOSE);
  await answer(page, /is still today$/, 'Cancel');
  await page
    .getByText(/days? behind$/)
    .filter({ visible: true })
    .waitFor({ state: 'hidden' });

  const today = new Date().toLocaleDateString('en-GB', {
    day: '2-digit',
    month: 'short',
    timeZone: 'Asia/Kolkata',
  });
  await see(page, `Business date ${today}`);
  await press(page, 'Back');
  await see(page, `Business date ${today}`);
  await press(page, 'Room rack');
  await see(page, today);
});

test('two managers change the same settings and the same guest, and neither loses a change', async () => {
  const priya = await openAtCamp('manager', 'Property settings');
  const vikram = await openAtCamp('hotelier', 'Property settings');
  await field(priya, 'Legal name').fill('Dune & Lantern Camps LLP');
  await field(vikram, 'Guest information 2 value').fill('Dial 7');
  for (const page of [vikram, priya]) {
    await press(page, 'Save settings');
    await answer(page, 'Save these changes?', 'Save');
    await answer(page, 'Settings saved');
  }
  await priya.getByText('Guest information', { exact: true }).waitFor();
  await priya.waitForFunction(() =>
    [...document.querySelectorAll('input')].some(({ value }) => value === 'Dial 7'),
  );

  for (const page of [priya, vikram]) {
    await press(page, 'Back');
    await press(page, 'Guests');
    await press(page, 'Claire Martin');
    await see(page, 'Internal notes');
  }
  await field(priya, 'Internal notes').fill('Vegetarian');
  await vikram.getByRole('switch', { name: 'Flag guest' }).click();
  await press(vikram, 'Save guest');
  await answer(vikram, 'Flag this guest?', 'Flag');
  await answer(vikram, 'Saved');
  await press(priya, 'Save guest');
  await answer(priya, 'Saved');
  await see(priya, 'Flagged');

  const accountant = await openAtCamp('accountant', 'Guests');
  await press(accountant, 'Claire Martin');
  await see(accountant, 'Flagged');
  await see(accountant, /^You can view this profile\./);
});
