import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_STAY_TOKENS } from '../platform/desk/guests/sample-links';
import { sampleId } from '../platform/sample-id';
import type { Outlet } from '../src/ops/core/records/menu';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const OUTLETS = `/ops/properties/${sampleId('hotel', 2)}/fnb/outlets`;
const DISH = 'Bajra Khichdi';

/** Guests' orders ask a manager for a waiter, in front of whatever is being done. */
async function putOrdersAside(page: Page) {
  const later = page.getByRole('button', { name: 'Later' }).first();
  const putAside = () =>
    later.click({ timeout: 3000 }).then(
      () => true,
      () => false,
    );
  while (await putAside());
}

test('a new outlet sells its first dish until the kitchen runs out of it', async () => {
  const page = await openApp('/menu', { as: 'foodManager' });
  await putOrdersAside(page);
  await press(page, '+ Outlet');
  await page.getByLabel('Name').fill('Sunset Deck');
  await page.getByLabel('Delivers to rooms').click();
  await page.getByLabel('Takes guest app orders').click();
  await press(page, 'Create outlet');
  await press(page, 'OK');
  await see(page, 'The menu is empty');

  await press(page, 'New category');
  await page.getByLabel('Name').fill('Small plates');
  await press(page, 'Save');
  await see(page, 'Small plates · 0');
  await press(page, 'Add dish');
  await page.getByLabel('Name', { exact: true }).fill(DISH);
  await page.getByLabel('Price', { exact: true }).fill('240');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Choose photo');
  await (
    await chooser
  ).setFiles({
    name: 'khichdi.png',
    mimeType: 'image/png',
    buffer: readFileSync('platform/food/pictures/payment-1.png'),
  });
  await see(page, 'Uploads when you save the dish.');
  await press(page, 'Add dish');
  await see(page, 'Small plates · 1');

  const outlets: Outlet[] = await platform.act('cook', `GET ${OUTLETS}`);
  const deck = outlets.find(({ name }) => name === 'Sunset Deck');
  assert.ok(deck);
  const menu = await platform.act('cook', `GET ${OUTLETS}/${deck.id}/menu`);
  assert.match(menu.categories[0].items[0].imageUrl, /^\/uploads\/menu\/.*\.png$/);

  const guest = await openApp(`/stay/${SAMPLE_STAY_TOKENS.inHouse}`);
  await guest.getByRole('tab', { name: 'Order' }).click();
  await press(guest, 'Sunset Deck');
  await see(guest, DISH);
  const waiter = await openApp(`/pos/new?outletId=${deck.id}`, { as: 'waiter' });
  await see(waiter, DISH);

  const cook = await openApp(`/menu?outletId=${deck.id}`, { as: 'cook' });
  await cook.getByLabel(`${DISH} available`).click();
  await see(cook, 'Sold out');
  await guest.reload();
  await guest.getByRole('tab', { name: 'Order' }).click();
  await press(guest, 'Sunset Deck');
  await waiter.reload();
  await see(waiter, 'Sunset Deck');
  for (const seller of [guest, waiter]) {
    await seller.waitForLoadState('networkidle');
    assert.equal(await seller.getByText(DISH).count(), 0);
  }
});

test('the owner changes the UPI ID while a manager corrects the payee: both changes stand', async () => {
  const courtyard = sampleId('outlet', 1);
  const page = await openApp('/menu', { as: 'manager' });
  await press(page, 'Open property list');
  await press(page, 'Open Rathore Haveli');
  await see(page, /^Business date/);
  await putOrdersAside(page);
  await press(page, 'Menu');
  await press(page, 'Edit outlet');
  await press(page, 'Payment QR & UPI');
  await page.getByLabel('Payee name').fill('Rathore Haveli Hotels');
  await platform.act('hotelier', `PUT ${OUTLETS}/${courtyard}/upi`, {
    upiId: 'haveli@icici',
    upiPayeeName: 'Rathore Haveli',
  });
  await press(page, 'Save UPI details');
  await see(page, 'UPI details saved');
  const outlets: Outlet[] = await platform.act('cook', `GET ${OUTLETS}`);
  const { upiId, upiPayeeName } = outlets.find(({ id }) => id === courtyard) ?? {};
  assert.deepEqual([upiId, upiPayeeName], ['haveli@icici', 'Rathore Haveli Hotels']);
});
