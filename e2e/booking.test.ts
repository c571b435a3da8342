import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import { sampleId } from '../platform/sample-id';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const CORAL_HOUSE = `/hotel/${sampleId('hotel', 6)}`;
const RESERVE = 'Select & Reserve Bed & Breakfast, Balcony Room';

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();

/** From the hotel page to a checkout that is ready to book; gives the total on the screen. */
async function reserve(page: Page): Promise<string> {
  await press(page, RESERVE);
  return totalOnceReady(page);
}

async function totalOnceReady(page: Page): Promise<string> {
  await page.getByText('Room Inventory Reserved').waitFor();
  const total = await page.getByText('Total Payable').locator('..').innerText();
  return total.replace(/^[^₹]*/, '');
}

const choose = (page: Page, way: string) => page.getByRole('radio', { name: way }).click();

/** From the confirmation to the guest's list, where the new booking must stand as it should. */
async function findInMyReservations(page: Page, status: string, total: string) {
  const reference = await page.getByText(/^TLV-\w{6}$/).innerText();
  await press(page, 'Return to Home');
  await press(page, 'Bookings');
  await page.getByRole('heading', { name: 'My Reservations' }).waitFor();
  const card = page.getByRole('button').filter({ hasText: reference });
  await card.getByText(status, { exact: true }).waitFor();
  await card.getByText(total, { exact: true }).waitFor();
  return card;
}

test('a visitor finds a hotel, signs in on the way, pays at the hotel and cancels', async () => {
  const page = await openApp();
  await page.getByLabel('City, region, or hotel name').fill('Coral House');
  await press(page, 'Search Razedo');
  await press(page, /Coral House/);
  await press(page, RESERVE);

  await page.getByText(/Sign in or create a free account to book this stay/).waitFor();
  await page.getByLabel(/Email or Mobile Number/).fill(sampleAccounts.guest.email);
  await page.getByLabel('Password', { exact: true }).fill(SAMPLE_PASSWORD);
  await press(page, 'Sign In');

  const total = await totalOnceReady(page);
  await page.getByText('Room: Balcony Room').waitFor();
  await choose(page, 'Pay at hotel');
  await press(page, 'Confirm booking · Pay at hotel');
  await page.getByText('Nothing to pay now.', { exact: false }).waitFor();

  const card = await findInMyReservations(page, 'confirmed', total);
  await card.click();
  await press(page, 'Cancel Reservation');
  await page.getByLabel('Reason for Cancellation *').fill('Change of plans');
  await press(page, 'Confirm Cancel');
  await press(page, 'OK');
  await press(page, 'Back');
  await card.getByText('cancelled', { exact: true }).waitFor();
});

test('a coupon lowers the price until it is removed, and a deposit is paid online', async () => {
  const page = await openApp(CORAL_HOUSE, { as: 'guest' });
  const total = await reserve(page);
  await press(page, 'Apply UNWIND12');
  await page.getByText(/Coupon applied · you save/).waitFor();
  await page.getByText('Coupon UNWIND12').waitFor();
  assert.notEqual(await totalOnceReady(page), total);
  await press(page, 'Remove coupon UNWIND12');
  await page.getByText(total, { exact: true }).first().waitFor();

  await choose(page, 'Pay 20% now');
  await press(page, 'Pay deposit & book');
  await press(page, 'Payment succeeds');
  await page.getByText('Deposit received').waitFor();
  await page.getByText('Due at the property').waitFor();
  await findInMyReservations(page, 'confirmed', total);
});

test('a payment that was left open is completed from the confirmation', async () => {
  const page = await openApp(CORAL_HOUSE, { as: 'guest' });
  const total = await reserve(page);
  await press(page, 'Pay & book');
  await press(page, 'Leave without paying');
  await page.getByText('Payment not completed').waitFor();
  await press(page, `Complete payment · ${total}`);
  await press(page, 'Payment succeeds');
  await page.getByText('Payment successful').waitFor();
  await findInMyReservations(page, 'confirmed', total);
});

test('a hold that has run out is taken again before the stay can be booked', async (t) => {
  const page = await openApp(CORAL_HOUSE, { as: 'guest' });
  await page.clock.install();
  const total = await reserve(page);
  t.after(() => platform.setClockAhead(0));
  await platform.setClockAhead(16);
  await page.clock.fastForward('16:00');

  await page.getByText('Inventory Lock Expired').waitFor();
  assert.ok(await page.getByRole('button', { name: 'Hold Expired — Re-lock to Book' }).isDisabled());
  await press(page, 'Re-lock Room Inventory');
  await page.getByText('Room Inventory Reserved').waitFor();
  await choose(page, 'Pay at hotel');
  await press(page, 'Confirm booking · Pay at hotel');
  await findInMyReservations(page, 'confirmed', total);
});

test('when the reply to a booking is lost, pressing again neither books nor charges twice', async () => {
  const { email } = sampleAccounts.guest;
  const { accessToken } = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
  const count = async () => (await platform.api('GET', '/bookings', undefined, accessToken)).total;
  const payments = async () => (await platform.outbox()).filter(({ about }) => about === 'payment').length;
  const before = { bookings: await count(), payments: await payments() };

  const page = await openApp(CORAL_HOUSE, { as: 'guest' });
  const total = await reserve(page);
  // The browser may repeat a request by itself.
  await platform.fault({ method: 'POST', path: '/bookings', lose: 'reply', times: 9 });
  await press(page, 'Pay & book');
  await page.getByText(/Network error/).waitFor();
  await platform.clearFaults();
  await press(page, 'Pay & book');
  await press(page, 'Payment succeeds');
  await page.getByText('Payment successful').waitFor();

  await findInMyReservations(page, 'confirmed', total);
  assert.deepEqual(
    { bookings: await count(), payments: await payments() },
    { bookings: before.bookings + 1, payments: before.payments + 1 },
  );
});
