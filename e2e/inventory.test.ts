import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { addDays, hotelDate } from '../platform/dates';
import { sampleId } from '../platform/sample-id';
import { openApp, platform, startJourneys } from './journey';

startJourneys();

const CORAL_HOUSE = sampleId('hotel', 6);
const day = (days: number) => addDays(hotelDate(new Date()), days);

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first().tap();

async function openTab(page: Page, name: string) {
  await page.getByRole('tab', { name }).click();
  await press(page, 'Balcony Room');
}

interface Night {
  isWeekend: boolean;
  minStayNights: number;
  planPrices: { price: number }[];
}

const pricesOf = ({ planPrices }: Night) => planPrices.map(({ price }) => price);

/** The nights of the Balcony Room from the first date up to the last. */
async function balconyRoom({ startDate, endDate }: { startDate: string; endDate: string }) {
  const query = `hotelId=${CORAL_HOUSE}&startDate=${startDate}&endDate=${addDays(endDate, -1)}`;
  const { rooms } = await platform.act('smallHotelier', `GET /inventory/hotel-calendar?${query}`);
  const room = rooms.find(({ roomType }: { roomType: string }) => roomType === 'Balcony Room');
  return { roomId: room.id, days: room.dailyMatrix as Night[] };
}

/** A guest who wants the Balcony Room for one night. */
async function book(night: string) {
  const guest = await openApp(`/hotel/${CORAL_HOUSE}?checkIn=${night}&checkOut=${addDays(night, 1)}`, {
    as: 'guest',
  });
  await press(guest, 'Select & Reserve Bed & Breakfast, Balcony Room');
  return guest;
}

test('a guest pays the price that the hotel has set for the night, and can’t have a closed one', async () => {
  const hotelier = await openApp('/inventory', { as: 'smallHotelier' });
  await openTab(hotelier, 'Calendar');
  await hotelier.getByLabel(`Price on ${day(2)}`, { exact: true }).fill('9000');
  await press(hotelier, `Save ${day(2)}`);
  await press(hotelier, 'OK');
  await press(hotelier, `${day(3)} is open. Close it`);
  await press(hotelier, 'OK');
  await hotelier.getByText('🔒 CLOSED').waitFor();

  const guest = await book(day(2));
  await guest.getByText('Room Inventory Reserved').waitFor();
  await guest.getByText('₹9,000.00', { exact: true }).waitFor();
  const other = await book(day(3));
  await other.getByText(/Balcony Room has just sold out for these dates/).waitFor();
});

test('a change of weekends whose reply is lost is made once, and leaves the rest as it was', async () => {
  const week = { startDate: day(7), endDate: day(14) };
  const { roomId, days: before } = await balconyRoom(week);
  const minStayNights = 2;
  await platform.act('smallHotelier', 'PUT /inventory/bulk-update', {
    ...week,
    hotelId: CORAL_HOUSE,
    roomId,
    minStayNights,
  });

  const hotelier = await openApp('/inventory', { as: 'smallHotelier' });
  await openTab(hotelier, 'Bulk Edit');
  await hotelier.getByLabel('Start Date *').fill(week.startDate);
  await hotelier.getByLabel('End Date (included) *').fill(addDays(week.endDate, -1));
  for (const weekday of ['Mon', 'Tue', 'Wed', 'Thu', 'Fri']) await press(hotelier, weekday);
  await hotelier.getByLabel(/^Price Override/).fill('7000');
  await hotelier.getByLabel('Advance Saver price per night').fill('6500');
  await platform.fault({ method: 'PUT', path: '/inventory/bulk-update', lose: 'reply', times: 9 });
  await press(hotelier, 'Apply Bulk Inventory Update');
  await hotelier.getByText(/may have been done/).waitFor();
  await platform.clearFaults();
  await press(hotelier, 'Apply Bulk Inventory Update');
  await hotelier.getByText('Successfully updated 2 records for the selected period.').waitFor();

  const { days } = await balconyRoom(week);
  const wanted = before.map((night) => ({
    prices: night.isWeekend ? [7000, 6500] : pricesOf(night),
    minStayNights,
  }));
  assert.deepEqual(
    days.map((night) => ({ prices: pricesOf(night), minStayNights: night.minStayNights })),
    wanted,
  );
});
