import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { sampleId } from '../platform/sample-id';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
const choose = (page: Page, name: RegExp) => page.getByRole('radio', { name }).click();
const answer = (page: Page, title: string, choice = 'OK') =>
  page.getByRole('alertdialog', { name: title }).getByRole('button', { name: choice }).click();

async function confirm(page: Page, name: string) {
  await page.getByLabel('Reason (audit log)').fill('New contract');
  await page.getByLabel(`Type “${name}” to confirm`).fill(name);
}

/** The only guest in house pays and leaves. */
async function closeOpenWork(hotelId: string) {
  const path = `/ops/properties/${hotelId}`;
  const folios = await platform.act('smallHotelier', `GET ${path}/folios`);
  for (const { id, balance } of folios.data) {
    if (Number(balance) <= 0) continue;
    const payment = { amount: Number(balance), method: 'cash', idempotencyKey: `journey-${id}` };
    await platform.act('smallHotelier', `POST ${path}/folios/${id}/payments`, payment);
  }
  const [stay] = await platform.act('smallHotelier', `GET ${path}/front-desk/in-house`);
  await platform.act('smallHotelier', `POST ${path}/front-desk/stays/${stay.id}/check-out`, {});
}

test('an organization gets a new owner, and takes in a hotel once its last guest has left', async () => {
  const page = await openApp('/organizations', { as: 'admin' });
  await press(page, 'Change owner: Rathore Hill Stations');
  await choose(page, /^Maria Fernandes/);
  await confirm(page, 'Rathore Hill Stations');
  await platform.fault({ path: '*/transfer-ownership', lose: 'reply' });
  await press(page, 'Transfer ownership');
  await answer(page, 'Ownership transferred');
  assert.equal(await page.getByText(/^Maria Fernandes · /).count(), 2);

  await press(page, 'Move a property: Coral House');
  await choose(page, /^Coral House/);
  await choose(page, /^Rathore Hill Stations, Suspended/);
  await page.getByText('• 1 guests in house').waitFor();
  await press(page, 'Move property');
  await page.getByText('Close the property’s open work first.').waitFor();
  await closeOpenWork(sampleId('hotel', 6));
  await platform.fault({ path: '*/move-check', status: 403, message: 'The check is closed' });
  await press(page, 'Check again');
  await page.getByText('The check is closed').waitFor();
  await press(page, 'Check again');
  await page.getByText('No open work: this property can move.').waitFor();
  await confirm(page, 'Coral House');
  await press(page, 'Move property');
  await answer(page, 'Move property?', 'Move');
  await answer(page, 'Property moved');
  await page.getByText('Rathore Tea Cottages, Coral House').waitFor();
});
