import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { sampleId } from '../platform/sample-id';
import { openApp, platform, startJourneys } from './journey';
import { answer } from './steps';

startJourneys();
beforeEach(() => platform.reset());

const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).tap();
const choose = (page: Page, name: RegExp) => page.getByRole('radio', { name }).click();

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

test('an onboarded hotel has its operations until the organization is suspended', async () => {
  const admin = await openApp('/organizations', { as: 'admin' });
  await press(admin, '+ Onboard');
  await admin.getByLabel('Organization name').fill('Rathore Forts');
  await choose(admin, /^Vikram Rathore/);
  await admin.getByRole('checkbox', { name: /^Rathore Fort House/ }).click();
  await press(admin, 'Create organization');
  await answer(admin, 'Create organization?', 'Create');
  await answer(admin, 'Organization onboarded');

  const owner = await openApp('/', { as: 'hotelier' });
  await press(owner, 'Hotel Operations');
  await press(owner, 'Open Rathore Fort House');
  await owner.getByText('Hello, Vikram').waitFor();

  await press(admin, 'Suspend: Rathore Forts');
  await answer(admin, 'Suspend Rathore Forts?', 'Suspend');
  await answer(admin, 'Organization suspended');
  await owner.reload();
  await press(owner, 'Hotel Operations');
  await owner.getByRole('button', { name: 'Open Rathore Haveli' }).waitFor();
  assert.equal(await owner.getByRole('button', { name: 'Open Rathore Fort House' }).count(), 0);
});

test('a hotel that is unlinked and linked again finds its records as they were', async () => {
  const hotelId = sampleId('hotel', 6);
  await closeOpenWork(hotelId);
  const records = () => platform.act('smallHotelier', `GET /ops/properties/${hotelId}/folios?status=closed`);
  const before = await records();
  assert.notEqual(before.data.length, 0);

  const admin = await openApp('/organizations', { as: 'admin' });
  await press(admin, 'Unlink a property: Coral House');
  await choose(admin, /^Coral House/);
  await admin.getByText('No open work: this property can be unlinked.').waitFor();
  await confirm(admin, 'Coral House');
  await press(admin, 'Unlink property');
  await answer(admin, 'Unlink property?', 'Unlink');
  await answer(admin, 'Property unlinked');

  const owner = await openApp('/', { as: 'smallHotelier' });
  await press(owner, 'Hotel Operations');
  await owner.getByText('Operations is not set up yet').waitFor();

  await press(admin, 'Add properties: Coral House');
  await admin.getByRole('checkbox', { name: /^Coral House.*Restores its earlier history/ }).click();
  await press(admin, 'Add properties');
  await answer(admin, 'Add properties?', 'Add');
  await answer(admin, 'Properties added');
  await press(owner, 'Check again');
  await owner.getByText('Hello, Maria').waitFor();
  assert.deepEqual(await records(), before);
});
