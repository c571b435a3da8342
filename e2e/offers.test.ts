import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { addDays, hotelDate } from '../platform/dates';
import { sampleId } from '../platform/sample-id';
import { openApp, startJourneys } from './journey';

startJourneys();

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().click();

/** A guest takes one night at Coral House, so many days from now, and types in the coupon. */
async function tryCoupon(days: number): Promise<Page> {
  const day = (more: number) => addDays(hotelDate(new Date()), days + more);
  const stay = `checkIn=${day(0)}&checkOut=${day(1)}`;
  const page = await openApp(`/hotel/${sampleId('hotel', 6)}?${stay}`, { as: 'guest' });
  await press(page, 'Select & Reserve Bed & Breakfast, Balcony Room');
  await page.getByText('Room Inventory Reserved').waitFor();
  await page.getByLabel('Coupon code').fill('monsoon');
  await press(page, 'Apply');
  return page;
}

test('a hotelier’s coupon lowers the price up to its cap, but on no blackout night and not once paused', async () => {
  const hotelier = await openApp('/promotions', { as: 'smallHotelier' });
  await press(hotelier, '+ New');
  await hotelier.getByText('Select hotels * (1)').waitFor();
  await hotelier.getByLabel('Title *').fill('Monsoon nights');
  await hotelier.getByLabel('Coupon code *').fill('monsoon');
  await hotelier.getByLabel('Percent *').fill('50');
  await hotelier.getByLabel('Max discount (₹)').fill('300');
  await press(hotelier, /^Blackout night/);
  await press(hotelier, /, selected$/);
  await press(hotelier, 'Add blackout night');
  await press(hotelier, 'Create offer');
  await press(hotelier, 'OK');
  await hotelier.getByText('50% OFF · up to ₹300').waitFor();

  await (await tryCoupon(0)).getByText('This coupon is not valid on these dates.').waitFor();
  await (await tryCoupon(1)).getByText('Coupon applied · you save ₹300.00').waitFor();

  await hotelier.getByRole('switch', { name: 'Pause Monsoon nights' }).click();
  await press(hotelier, 'Edit Monsoon nights');
  await hotelier.getByLabel('Title *').fill('Monsoon evenings');
  await press(hotelier, 'Save changes');
  await press(hotelier, 'OK');
  await hotelier.getByText('Monsoon evenings').waitFor();
  await hotelier.getByText('PAUSED', { exact: true }).waitFor();
  await (await tryCoupon(1)).getByText('This coupon is not available at the moment.').waitFor();
});
