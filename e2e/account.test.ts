import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const HOME = 'Find Your Sanctuary';
const AGENT_HOME = 'Agent Workspace';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const follow = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).click();
// A screen that lies below the one in front keeps its fields.
const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true }).fill(text);

async function answer(page: Page, question: string, choice: string) {
  await page.getByRole('alertdialog', { name: question }).getByRole('button', { name: choice }).click();
}

async function signIn(page: Page, identifier: string, password = SAMPLE_PASSWORD) {
  await type(page, 'Email or Mobile Number / Staff Login ID', identifier);
  await type(page, 'Password', password);
  await press(page, 'Sign In');
}

/** The latest message to somebody, with its code or token. */
async function mailTo(address: string) {
  const message = (await platform.outbox()).findLast(({ to }) => to === address);
  assert.ok(message, `nothing was sent to ${address}`);
  return message;
}

for (const [who, identifier, lands] of [
  ['guest, by mobile number', '+91 98290 77310', HOME],
  ['hotelier', sampleAccounts.hotelier.email, 'Hotelier Portal'],
  ['travel agent', sampleAccounts.agent.email, AGENT_HOME],
  ['staff member, by login ID', sampleAccounts.staff.loginId, 'Business date'],
  ['administrator', sampleAccounts.admin.email, 'Super Admin'],
] as const) {
  test(`signs in and out: ${who}`, async () => {
    const page = await openApp('/login');
    await signIn(page, identifier);
    await page.getByText(lands).first().waitFor();

    await page.goto(new URL('/account/sessions', page.url()).href);
    await press(page, 'Sign out');
    await answer(page, 'Sign out of this phone?', 'Sign out');
    await page.getByText('Welcome to Talvor').waitFor();
    assert.deepEqual(await page.evaluate(() => Object.keys(localStorage)), []);
  });
}

test('a new guest registers, verifies the address, and signs in with a second step', async () => {
  const email = 'isha.rao@mail.example';
  const password = 'Monsoon@2027';
  const page = await openApp();
  await press(page, 'Sign In');
  await follow(page, 'Register');
  await type(page, 'First Name', 'Isha');
  await type(page, 'Last Name', 'Rao');
  await type(page, 'Email Address', email);
  await type(page, 'Password', password);
  await press(page, 'Register Account');
  await page.getByText('Registration successful!').waitFor();

  await page.goto(new URL('/verify-email', page.url()).href);
  await type(page, 'Verification Code or Link Token', (await mailTo(email)).code ?? '');
  await press(page, 'Verify Email');
  await press(page, 'Proceed to Login');
  await signIn(page, email, password);
  await page.getByText(HOME).waitFor();

  await press(page, 'My account');
  await page.getByRole('switch', { name: 'Two-step verification' }).click();
  await answer(page, 'Two-step verification', 'OK');
  await press(page, 'Back');
  await press(page, 'Sign Out');

  await press(page, 'Sign In');
  await signIn(page, email, password);
  await page.getByText('Two-Factor Verification').waitFor();
  await type(page, '6-digit security code', (await mailTo(email)).code ?? '');
  await press(page, 'Verify & Proceed');
  await page.getByText(HOME).waitFor();
  await page.getByRole('button', { name: 'Sign Out' }).waitFor();
});

test('a forgotten password is reset with the token from the email', async () => {
  const { email } = sampleAccounts.agent;
  const password = 'Monsoon@2027';
  const page = await openApp('/login');
  await follow(page, 'Forgot Password?');
  await type(page, 'Email Address', email);
  await press(page, 'Send Reset Link');
  await press(page, 'Enter Reset Token');
  await type(page, 'Reset Token', (await mailTo(email)).token ?? '');
  await type(page, 'New Password', password);
  await type(page, 'Confirm New Password', password);
  await press(page, 'Update Password');
  await press(page, 'Proceed to Login');

  await signIn(page, email);
  await page.getByText('Wrong login details.').waitFor();
  await signIn(page, email, password);
  await page.getByText(AGENT_HOME).first().waitFor();
});

test('a lost phone is signed out from another', async () => {
  const lost = await openApp('/account/profile', { as: 'hotelier' });
  await lost.getByRole('heading', { name: 'My account' }).waitFor();

  const page = await openApp('/account/sessions', { as: 'hotelier' });
  await page.getByText('2 active').waitFor();
  await page.getByRole('button', { name: /^Sign out device/ }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sign out' }).click();
  await page.getByText('1 active').waitFor();

  await lost.getByRole('button', { name: 'Devices & sessions' }).click();
  await lost.getByText('Welcome to Talvor').waitFor();
});

test('a deleted account is gone for good', async () => {
  const email = 'rohan.das@mail.example';
  const person = { firstName: 'Rohan', lastName: 'Das', role: 'guest', email, password: SAMPLE_PASSWORD };
  await platform.api('POST', '/auth/register', person);
  await platform.api('POST', '/auth/verify-email', { token: (await mailTo(email)).token });

  const page = await openApp('/login');
  await signIn(page, email);
  await page.getByText(HOME).waitFor();
  await follow(page, 'Delete my account');
  await type(page, 'Password', SAMPLE_PASSWORD);
  await press(page, 'Delete my account');
  await answer(page, 'Delete account permanently?', 'Delete');
  await answer(page, 'Account deleted', 'OK');

  await page.getByText(HOME).waitFor();
  await press(page, 'Sign In');
  await signIn(page, email);
  await page.getByText('Wrong login details.').waitFor();
});
