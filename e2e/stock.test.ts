import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { sampleId } from '../platform/sample-id';
import { itemId } from '../platform/stock/sample-catalogue';
import type { Recipe, StockCount, StockItemDetail, StockMovement } from '../src/ops/core/records/stock';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

/** The sheet keeps the keyboard until it is gone. */
async function pick(page: Page, name: string) {
  await page.getByLabel('Search items').fill(name);
  await press(page, new RegExp(`^${name}`));
  await page.getByLabel('Search items').waitFor({ state: 'hidden' });
}
const rounded = (quantity: number) => Math.round(quantity * 1000) / 1000;
const read = (path: string) => platform.act('buyer', `GET ${HAVELI}/stock/${path}`);

test('an hour of counting survives a lost connection and a step back, and is posted once', async () => {
  const page = await openApp('/stock', { as: 'buyer' });
  await press(page, 'Stock take');
  const fields = page.getByLabel(/^Counted /);
  await fields.first().click();
  // "Next" on the keyboard leads down the shelves.
  for (let figure = 1; figure <= 15; figure += 1) {
    await page.keyboard.type(String(figure));
    await page.keyboard.press('Enter');
  }
  const next = await page.locator(':focus').boundingBox();
  const review = await page.getByRole('button', { name: /^Review/ }).boundingBox();
  assert.ok(next && review && next.y > 0 && next.y + next.height <= review.y, 'the next line is in sight');
  await see(page, 'Review 15 counted item(s)');

  await platform.fault({ method: 'GET', path: '*/stock/*', status: 503, times: 50 });
  // To another app and back.
  await page.evaluate(() => {
    for (const value of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
    }
  });
  await see(page, 'Could not load stock');
  await platform.clearFaults();
  await press(page, 'Back');
  await see(page, 'The figures you typed for this location will be cleared.');
  await press(page, 'Stay');
  await see(page, 'Review 15 counted item(s)');

  const before: StockCount[] = await read('counts');
  await platform.fault({ method: 'POST', path: '*/stock/counts', lose: 'reply', times: 9 });
  await press(page, /^Review/);
  await see(page, /^15 item\(s\) · estimated difference/);
  await press(page, 'Post');
  await see(page, /may have been done/);
  await press(page, 'Keep counting');
  assert.equal(await page.getByLabel(/^Counted Basmati rice/).isEditable(), false);
  await platform.clearFaults();
  await press(page, 'Open');
  await press(page, 'Post');
  await see(page, /^Stock take SC-\d+ posted$/);
  await press(page, 'OK');
  await see(page, /^Value ₹/);

  const [posted, ...earlier]: StockCount[] = await read('counts');
  assert.equal(earlier.length, before.length);
  assert.equal(posted?.lines.length, 15);
  const booked: StockMovement[] = await read('movements?type=count_variance&limit=500');
  const differences = posted.lines.filter(({ variance }) => Number(variance) !== 0);
  assert.equal(
    booked.filter(({ createdAt }) => createdAt === booked[0]?.createdAt).length,
    differences.length,
  );
  await press(page, 'Movements');
  await page.getByRole('tab', { name: 'Stock takes' }).click();
  await see(page, posted.countNumber);
});

test('a dish gets its recipe, is sold, and its ingredients are followed from the plate to the store', async () => {
  const flour = async () => {
    const { item }: StockItemDetail = await read(`items/${itemId('Wheat flour')}`);
    return ['stock location 1', 'stock location 2'].map((_, index) =>
      Number(
        item.balances.find(({ locationId }) => locationId === sampleId('stock location', index + 1))
          ?.quantity,
      ),
    );
  };
  const [inStore = 0, inKitchen = 0] = await flour();

  const page = await openApp('/stock', { as: 'buyer' });
  await press(page, 'Recipes & food cost');
  await press(page, 'Mirchi Vada, no recipe');
  await press(page, 'Ingredient');
  await pick(page, 'Wheat flour');
  await page.getByLabel('Quantity of Wheat flour per portion').fill('0.125');
  await press(page, 'Save recipe');
  await see(page, /^Plate cost ₹\d.* of the price\)\.$/);
  await press(page, 'OK');
  await page.getByRole('button', { name: /^Mirchi Vada, food cost/ }).waitFor();

  const recipes: Recipe[] = await read('recipes');
  await platform.act('waiter', `POST ${HAVELI}/fnb/orders`, {
    outletId: sampleId('outlet', 1),
    channel: 'dine_in',
    tableNumber: '7',
    items: [{ menuItemId: recipes.find(({ name }) => name === 'Mirchi Vada')?.menuItemId, quantity: 4 }],
    fire: true,
    idempotencyKey: 'table-7',
  });
  await press(page, 'Back');
  await press(page, /^Wheat flour, /);
  await see(page, 'Used in sale');
  assert.deepEqual(await flour(), [inStore, rounded(inKitchen - 0.5)]);
  await press(page, 'Back');

  await press(page, 'Wastage');
  await page.getByRole('radio', { name: 'Restaurant kitchen' }).click();
  await press(page, 'Add item');
  await pick(page, 'Wheat flour');
  await page.getByLabel('Quantity of Wheat flour').fill('0.25');
  await page.getByLabel('Reason').fill('Weevils');
  await press(page, 'Record wastage');
  await see(page, 'Wastage recorded');
  await press(page, 'OK');

  await press(page, 'Transfer');
  await page.getByRole('radiogroup', { name: 'To' }).getByText('Restaurant kitchen').click();
  await press(page, 'Add item');
  await pick(page, 'Wheat flour');
  await page.getByLabel('Quantity of Wheat flour').fill('10');
  await press(page, 'Transfer');
  await see(page, 'Stock transferred');
  await press(page, 'OK');
  assert.deepEqual(await flour(), [rounded(inStore - 10), rounded(inKitchen + 9.25)]);

  await page.getByRole('tab', { name: 'Report' }).click();
  await see(page, 'Most wasted');
  await see(page, /^Wheat flour · /);
});
