import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { sampleId } from '../platform/sample-id';
import { openApp, platform, startJourneys } from './journey';
import { see } from './steps';

startJourneys();

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

const press = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .filter({ visible: true })
    .last()
    .tap();
const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true }).fill(text);
const choose = (page: Page, tab: string) =>
  page.getByRole('tab', { name: tab, exact: true }).filter({ visible: true }).click();

/** Whoever works at several properties chooses one; each screen then opens by its module. */
async function openModule(as: 'hotelier' | 'manager', title: string): Promise<Page> {
  const page = await openApp('/', { as });
  if (as === 'hotelier') await press(page, 'Hotel Operations');
  await press(page, 'Open Rathore Haveli');
  await page.getByRole('button', { name: title, exact: true }).filter({ visible: true }).first().click();
  return page;
}

test('a new colleague is added once though the reply is lost, signs in, is seen at work and does a task', async () => {
  const owner = await openModule('hotelier', 'Staff');
  await press(owner, 'Add staff member');
  await type(owner, 'First name', 'Leela');
  await type(owner, 'Last name', 'Bai');
  await type(owner, 'Mobile number *', '98111 22333');
  await type(owner, 'Initial password *', 'Welcome2027');
  await type(owner, 'Aadhaar number *', '2341 2341 2346');
  await owner.getByRole('radio', { name: 'Housekeeping', exact: true }).click();
  await platform.fault({ method: 'POST', path: '*/staff', lose: 'reply' });
  await press(owner, 'Add staff member');
  await see(owner, /^Added: staff ID RH\S+, login ID “9811122333”$/);
  await press(owner, 'OK');
  await type(owner, 'Search staff', 'leela');
  await see(owner, 'Leela Bai');
  assert.equal(await owner.getByRole('button', { name: /^Leela Bai/ }).count(), 1);

  const phone = await openApp('/login');
  const signIn = async (password: string) => {
    await type(phone, 'Email or Mobile Number / Staff Login ID', '9811122333');
    await type(phone, 'Password', password);
    await press(phone, 'Sign In');
  };
  await signIn('Welcome2027');
  await see(phone, 'Choose your own password');
  await type(phone, 'Current password', 'Welcome2027');
  await type(phone, 'New password', 'Haveli@2027');
  await type(phone, 'Confirm new password', 'Haveli@2027');
  await press(phone, 'Change password');
  await press(phone, /^(OK|Sign out)$/);
  await signIn('Haveli@2027');
  await press(phone, 'Mark present');
  await press(phone, 'Start break');

  const manager = await openModule('manager', 'Attendance & leave');
  await press(manager, 'Leela Bai shift log');
  await see(manager, 'Shift log · Leela Bai');
  await see(manager, /Break \d\d:\d\d–now/);

  const board = await openModule('manager', 'Tasks');
  await choose(board, 'All open');
  await press(board, 'Reassign, Room 301 · Air conditioner');
  await board.getByRole('radio', { name: /^Leela Bai/ }).click();
  await press(board, 'Assign');
  await see(board, /Saved · Room 301 · Air conditioner: given to Leela$/);
  await press(phone, 'My work: tasks, rest requests, history');
  await choose(phone, 'My tasks');
  await press(phone, 'Done, Room 301 · Air conditioner');
  await press(phone, 'Mark done, Room 301 · Air conditioner');
  await see(phone, /Saved · Room 301 · Air conditioner: done$/);
  await choose(board, 'Done (to verify)');
  await press(board, 'Verify, Room 301 · Air conditioner');
  await press(board, 'Verify');
  await see(board, /Saved · Room 301 · Air conditioner: verified$/);
});

test('a manager’s save leaves suspended whom the owner has suspended meanwhile', async () => {
  const phone = await openApp('/', { as: 'waiter' });
  await see(phone, /^Business date \d/);
  const manager = await openModule('manager', 'Staff');
  await press(manager, 'Deepak Gurjar, F&B Staff, active');
  await see(manager, 'Save changes');

  await platform.act('hotelier', `PATCH ${HAVELI}/staff/${sampleId('member', 8)}`, {
    status: 'suspended',
    revokes: ['fnb.settle'],
  });
  await type(manager, 'Job title (optional)', 'Head waiter');
  await press(manager, 'Save changes');
  await see(manager, 'Saved');
  await press(manager, 'OK');
  await press(manager, 'Deepak Gurjar, F&B Staff, suspended');
  await see(manager, 'Suspended: no access anywhere');
  const members = await platform.act('hotelier', `GET ${HAVELI}/staff`);
  const deepak = members.find(({ memberId }: { memberId: string }) => memberId === sampleId('member', 8));
  assert.deepEqual(
    [deepak.jobTitle, deepak.status, deepak.revokes],
    ['Head waiter', 'suspended', ['fnb.settle']],
  );

  await phone.reload();
  await phone.getByRole('button', { name: 'Sign In', exact: true }).waitFor();
});
