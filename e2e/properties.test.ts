import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

// A screen that lies below the one in front keeps its buttons and fields.
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).first().tap();
const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true }).fill(text);
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

async function answer(page: Page, title: string, choice = 'OK'): Promise<string> {
  const dialog = page.getByRole('alertdialog', { name: title });
  const message = await dialog.getByRole('paragraph').innerText();
  await dialog.getByRole('button', { name: choice }).click();
  return message;
}

const dot = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
const picture = (name: string, buffer = dot) => ({ name: `${name}.png`, mimeType: 'image/png', buffer });

async function pick(page: Page, button: string, ...photos: ReturnType<typeof picture>[]) {
  const library = page.waitForEvent('filechooser');
  await press(page, button);
  await (await library).setFiles(photos);
}

async function fillIn(page: Page, name: string) {
  await type(page, 'Hotel Name *', name);
  await tab(page, 'Location');
  await type(page, 'Address Line 1 *', '2 Sankar Road');
  await type(page, 'City *', 'Leh');
  await type(page, 'State / Province *', 'Ladakh');
  await type(page, 'Country *', 'India');
}

const tokenOf = async (who: 'admin' | 'newHotelier'): Promise<string> => {
  const { email } = sampleAccounts[who];
  return (await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD })).accessToken;
};

test('a new hotelier puts a hotel up for sale, and adds the photo that did not arrive', async () => {
  const page = await openApp('/', { as: 'newHotelier' });
  await press(page, 'My Properties');
  await press(page, '+ Add Property');
  await fillIn(page, 'Juniper Homestay');
  await tab(page, 'Photos');
  await pick(page, 'Select Cover Photo', picture('front'));
  // Ten photos travel together. The last one is none that the platform takes.
  const photos = Array.from({ length: 10 }, (_, index) => picture(`room-${index}`));
  await pick(page, '+ Add Photos', ...photos, picture('roof', Buffer.from('0000ftypheic')));
  await page.getByRole('img', { name: 'Photo 11' }).waitFor();
  await press(page, 'Create Property');
  await answer(page, 'Are these your rooms?', 'Create Property');
  assert.match(await answer(page, 'Hotel saved, images not uploaded'), /upload: 1 gallery photo\(s\)\./);

  await page.getByText('10 Images uploaded').waitFor();
  await press(page, 'Photos & Gallery');
  await pick(page, '+ Add Photos', picture('roof'));
  await answer(page, 'Photos uploaded');
  await press(page, 'Back');
  await page.getByText('11 Images uploaded').waitFor();
  const id = new URL(page.url()).pathname.split('/').at(-1);
  await press(page, 'Back');
  await page.getByText('🖼️ 11 Photos in gallery').waitFor();
  assert.equal(await page.getByRole('heading', { name: 'Juniper Homestay' }).count(), 1);

  await platform.api('PATCH', `/hotels/${id}/approve`, {}, await tokenOf('admin'));
  const guest = await openApp(`/hotel/${id}`);
  await guest.getByRole('heading', { name: 'Juniper Homestay' }).first().waitFor();
  await guest.getByText('Deluxe Room').first().waitFor();
});

test('a hotel whose creation went unanswered is there once', async () => {
  const page = await openApp('/properties/create', { as: 'newHotelier' });
  await fillIn(page, 'Apricot House');
  const token = await tokenOf('newHotelier');
  // Not a fault of the platform: when that cuts a connection, the browser itself sends the request again.
  await page.route(
    '**/api/v1/hotels',
    async (route) => {
      await platform.api('POST', '/hotels', route.request().postDataJSON(), token);
      await route.abort();
    },
    { times: 1 },
  );
  await press(page, 'Create Property');
  await answer(page, 'Are these your rooms?', 'Create Property');
  await answer(page, 'Success');
  await page.getByText('Property Management').waitFor();

  const hotels = await platform.api('GET', '/hotels/my-hotels', undefined, token);
  assert.equal(hotels.filter(({ name }: { name: string }) => name === 'Apricot House').length, 1);
});
