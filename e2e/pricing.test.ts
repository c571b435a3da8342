import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { openApp, startJourneys } from './journey';

startJourneys();

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();

/** What a night at Coral House costs somebody who searches now. */
async function priceFor(as: 'guest' | 'agent'): Promise<number> {
  const page = await openApp(as === 'agent' ? '/(agent)/search' : '/search', { as });
  const label = await page.getByRole('button', { name: /^Coral House,/ }).getAttribute('aria-label');
  await page.context().close();
  return Number(label?.match(/from ₹([\d,.]+)/)?.[1]?.replace(',', ''));
}

test('a markup reaches guests and never agents, and a hotel’s own goes first until it is reset', async () => {
  const rate = await priceFor('guest');
  const agentPrice = await priceFor('agent');
  assert.ok(rate > 0 && agentPrice > 0);

  const admin = await openApp('/pricing', { as: 'admin' });
  await admin.getByLabel('Markup', { exact: true }).fill('7,5');
  await press(admin, 'Save platform defaults');
  await admin.getByText(/^Platform markup updated/).waitFor();
  await press(admin, 'OK');
  assert.equal(await priceFor('guest'), rate * 1.075);
  assert.equal(await priceFor('agent'), agentPrice);

  await press(admin, 'Bulk edit');
  for (const hotel of ['Lakeside Manor', 'Rathore Haveli', 'Coral House']) {
    await admin.getByLabel('Search hotels').fill(hotel);
    await admin.getByRole('checkbox', { name: hotel }).click();
  }
  await press(admin, 'Set markup');
  await admin.getByRole('button', { name: 'Save override' }).waitFor();
  await admin.getByLabel('Markup', { exact: true }).last().fill('20');
  await press(admin, 'Save override');
  await admin.getByText('Override saved for 3 hotels.').waitFor();
  await press(admin, 'OK');
  assert.equal(await priceFor('guest'), rate * 1.2);
  assert.equal(await priceFor('agent'), agentPrice);

  await press(admin, 'Reset Coral House to platform');
  await press(admin, 'Reset');
  await admin.getByText('PLATFORM', { exact: true }).waitFor();
  assert.equal(await priceFor('guest'), rate * 1.075);
});
