import assert from 'node:assert/strict';
import { test } from 'node:test';
import { addDays, hotelDate } from '../platform/dates';
import { inDollars } from '../platform/money';
import { sampleId } from '../platform/sample-id';
import type { Booking } from '../src/core/domain/bookings/booking';
import type { PlatformKpis, RevenueReport } from '../src/core/domain/bookings/reports-service';
import type { DailyReportRow } from '../src/ops/core/records/business-day';
import type { FnbOrder, KitchenQueue } from '../src/ops/core/records/orders';
import type { Stay } from '../src/ops/core/records/stay';
import type { Recipe, StockItem } from '../src/ops/core/records/stock';
import { openApp, platform, startJourneys } from './journey';
import { press, see } from './steps';

startJourneys();

const HOTEL = sampleId('hotel', 2);
const HAVELI = `/ops/properties/${HOTEL}`;
const RESTAURANT = sampleId('outlet', 1);
const UTR = '534911830456';
const DAY = 24 * 60;

const paise = (amount: number) => Math.round(amount * 100);
/** An amount as any screen writes it: they group the digits differently, and some leave out ".00". */
function amount(inPaise = 0): string {
  const [whole = '', part] = (inPaise / 100).toFixed(2).split('.');
  return `[₹$]${[...whole].join(',?')}${part === '00' ? '(\\.00)?' : `\\.${part}`}`;
}

const closeDay = () => platform.act('manager', `POST ${HAVELI}/night-audit/run`, { confirmSameDay: true });

/** What the hotel's day and the next brought, for the hotel, its owner and the platform. */
async function figures(today: string) {
  const days: DailyReportRow[] = await platform.act(
    'accountant',
    `GET ${HAVELI}/reports/daily?from=${today}&to=${addDays(today, 1)}`,
  );
  assert.equal(days.length, 2);
  const sums: Record<string, number> = {};
  for (const { revenueByCategory, paymentsByMethod } of days) {
    for (const [name, amounts] of Object.entries({ sold: revenueByCategory, paid: paymentsByMethod })) {
      for (const [key, amount] of Object.entries(amounts ?? {})) {
        sums[`${name} ${key}`] = (sums[`${name} ${key}`] ?? 0) + paise(Number(amount));
      }
    }
  }
  const owner: RevenueReport = await platform.act(
    'hotelier',
    `GET /reports/revenue?hotelId=${HOTEL}&startDate=${addDays(today, -29)}&endDate=${addDays(today, 1)}`,
  );
  const all: PlatformKpis = await platform.act('admin', 'GET /reports/admin/dashboard');
  return {
    ...sums,
    soldToday: paise(Number(days[0]?.totalRevenue)),
    occupied: days.reduce((sum, { occupiedRooms }) => sum + Number(occupiedRooms), 0),
    ownerRevenue: paise(Number(owner.totalRevenue)),
    ownerBookings: Number(owner.totalBookings),
    platformBookings: Number(all.totalBookings),
    platformRevenue: paise(Number(all.totalRevenue)),
  } as Record<string, number>;
}

test('a guest books, stays, dines and pays, and everybody’s figures agree with it', async (t) => {
  t.after(() => platform.setClockAhead(0));
  const today = hotelDate(new Date());

  // The same days without this guest, to compare with.
  for (const minutes of [0, 0, DAY]) {
    await platform.setClockAhead(minutes);
    await closeDay();
  }
  const without = await figures(today);
  await platform.reset();
  await closeDay();

  const guest = await openApp(`/hotel/${HOTEL}?checkIn=${today}&checkOut=${addDays(today, 1)}`, {
    as: 'guest',
  });
  await guest
    .getByRole('button', { name: /^Select & Reserve .*Courtyard Room$/ })
    .first()
    .click();
  await see(guest, 'Room Inventory Reserved');
  await guest.getByRole('radio', { name: 'Pay 25% now' }).click();
  await press(guest, 'Pay deposit & book');
  await press(guest, 'Payment succeeds');
  await see(guest, 'Deposit received');
  const reference = await guest.getByText(/^TLV-\w{6}$/).innerText();

  const owner = await openApp('/', { as: 'hotelier' });
  await press(owner, 'Reservations');
  await owner.getByLabel('Search reservations').fill(reference);
  await press(owner, new RegExp(reference));
  const [booking]: Booking[] =
    (await platform.act('hotelier', `GET /bookings?search=${reference}`)).data ?? [];
  assert.ok(booking);
  const total = Number(booking.totalAmount);
  const deposit = Number(booking.amountPaid);
  assert.equal(paise(deposit), Math.round(paise(total) / 4));
  await see(owner, new RegExp(`^${amount(paise(total - deposit))} still due`));

  const housekeeper = await openApp('/housekeeping', { as: 'housekeeper' });
  await press(housekeeper, 'Mark clean, room 114');
  await see(housekeeper, 'Room 114: Clean');

  const arrivals: Stay[] = await platform.act('staff', `GET ${HAVELI}/front-desk/arrivals`);
  const stayId = arrivals.find((stay) => stay.booking?.reference === reference)?.id;
  const desk = await openApp(`/front-desk/${stayId}`, { as: 'staff' });
  await press(desk, 'Check in');
  await desk.getByRole('radio', { name: /^Room 114, / }).click();
  await press(desk, 'Check in');
  await see(desk, /checked in$/);
  await press(desk, 'OK');
  const issued = desk.waitForResponse(/\/guest-access$/);
  await press(desk, 'Issue guest link');
  const link = (await (await issued).json()).data.url;
  await desk.getByLabel('Guest app QR code', { exact: true }).waitFor();

  const recipes: Recipe[] = await platform.act('buyer', `GET ${HAVELI}/stock/recipes`);
  const chai = recipes.find(({ name }) => name === 'Masala Chai');
  assert.ok(chai?.lines.length);
  const stocked = async () => {
    const items: StockItem[] = await platform.act('buyer', `GET ${HAVELI}/stock/items`);
    return chai.lines.map(({ stockItemId }) => Number(items.find(({ id }) => id === stockItemId)?.onHand));
  };
  const before = await stocked();
  await guest.goto(new URL(new URL(link).pathname, guest.url()).href);
  await guest.getByRole('tab', { name: 'Order' }).click();
  await press(guest, 'Add Masala Chai');
  await press(guest, 'View order');
  await press(guest, 'Pay ₹66.15 by UPI');
  await guest.getByLabel('UPI transaction reference, required').fill(UTR);
  await press(guest, 'I have paid, place order');
  await see(guest, 'Order placed');
  await press(guest, 'OK');
  assert.deepEqual(await stocked(), before);

  const claims: { id: string; utr: string; order: { orderNumber: string } }[] = await platform.act(
    'foodManager',
    `GET ${HAVELI}/fnb/upi-payments?status=pending`,
  );
  const claim = claims.find(({ utr }) => utr === UTR);
  assert.ok(claim);
  await platform.act('foodManager', `POST ${HAVELI}/fnb/upi-payments/${claim.id}/approve`);
  const used = await stocked();
  for (const [index, { quantity }] of chai.lines.entries()) {
    assert.equal(((before[index] ?? 0) - (used[index] ?? 0)).toFixed(3), Number(quantity).toFixed(3));
  }

  const queue: KitchenQueue = await platform.act('cook', `GET ${HAVELI}/fnb/kds?outletId=${RESTAURANT}`);
  const ticket = queue.tickets.find(({ orderLabel, status }) => /114/.test(orderLabel) && status === 'new');
  assert.ok(ticket);
  const cook = await openApp('/kds', { as: 'cook' });
  // Only the first tickets of a long queue are drawn.
  await cook.setViewportSize({ width: 1280, height: 3000 });
  const card = cook
    .locator('div')
    .filter({ has: cook.getByText(`${ticket.kotNumber} · ${ticket.orderLabel}`) })
    .filter({ has: cook.getByRole('button') })
    .last();
  for (const step of ['Start preparing', 'Mark ready'])
    await card.getByRole('button', { name: step }).click();
  await card.getByRole('button', { name: 'Bump', exact: true }).waitFor();

  const orders: FnbOrder[] = await platform.act('waiter', `GET ${HAVELI}/fnb/orders`);
  const tea = orders.find(({ orderNumber }) => orderNumber === claim.order.orderNumber);
  assert.ok(tea);
  // Dinner is ordered by telephone, and paid with the room.
  const { order: dinner } = await platform.act('waiter', `POST ${HAVELI}/fnb/orders`, {
    outletId: RESTAURANT,
    channel: 'room_service',
    roomUnitId: sampleId('room unit', 114),
    items: [{ menuItemId: chai.menuItemId, quantity: 7 }],
    fire: true,
    idempotencyKey: 'dinner',
  });
  for (const id of [tea.id, dinner.id]) {
    await platform.act('waiter', `POST ${HAVELI}/fnb/orders/${id}/serve`);
  }
  await platform.act('foodManager', `POST ${HAVELI}/fnb/orders/${dinner.id}/settle`, {
    method: 'room',
    roomUnitId: sampleId('room unit', 114),
    idempotencyKey: 'signed',
  });
  await guest.getByRole('tab', { name: 'Bill' }).click();
  for (const { orderNumber } of [claim.order, dinner]) await see(guest, `Restaurant order ${orderNumber}`);

  await platform.setClockAhead(DAY);
  const manager = await openApp('/', { as: 'manager' });
  await press(manager, 'Open Rathore Haveli');
  await press(manager, 'Night audit');
  await press(manager, /^Close \d/);
  await manager.getByRole('alertdialog').getByRole('button', { name: 'Close the day' }).click();
  await see(manager, 'Day closed');
  await press(manager, 'OK');

  await desk.reload();
  await press(desk, 'Take payment');
  const owed = total - deposit + Number(dinner.total);
  assert.equal(paise(Number(await desk.getByLabel('Amount').inputValue())), paise(owed));
  await press(desk, 'Record payment');
  await press(desk, 'Record');
  await see(desk, 'Payment recorded');
  await press(desk, 'OK');
  await press(desk, 'Check out');
  await see(desk, 'Guest folios are settled.');
  await press(desk, 'Check out');
  await see(desk, /^Check out\?$/);
  await press(desk, 'Check out');
  await see(desk, /checked out$/);
  await closeDay();

  const now = await figures(today);
  const brought = Object.fromEntries(
    Object.entries(now).map(([name, figure]) => [name, figure - (without[name] ?? 0)]),
  );
  const food = paise(Number(tea.total) + Number(dinner.total));
  const foodTax = paise(Number(tea.taxAmount) + Number(dinner.taxAmount));
  const room = paise(total) - paise(Number(booking.taxAmount));
  assert.deepEqual(brought, {
    'sold room': room,
    'sold food': food - foodTax,
    'paid online': paise(deposit),
    'paid upi': paise(Number(tea.total)),
    'paid cash': paise(owed),
    soldToday: room + food - foodTax,
    occupied: 1,
    ownerRevenue: paise(total),
    ownerBookings: 1,
    platformRevenue: paise(inDollars(total, 'INR')),
    platformBookings: 1,
  });
  const [kept]: Booking[] = (await platform.act('hotelier', `GET /bookings?search=${reference}`)).data;
  assert.deepEqual(
    [kept?.status, kept?.paymentStatus, Number(kept?.amountPaid)],
    ['completed', 'paid', total],
  );

  await press(manager, 'Back');
  await press(manager, 'Reports');
  await manager.getByLabel(new RegExp(`: revenue ${amount(now.soldToday)},`)).waitFor();
  const administrator = await openApp('/', { as: 'admin' });
  await administrator.getByLabel(new RegExp(`^Total Revenue: ${amount(now.platformRevenue)},`)).waitFor();
  await owner.clock.setFixedTime(new Date(`${addDays(today, 1)}T12:00:00Z`));
  await owner.goto(new URL('/', owner.url()).href);
  await press(owner, /^Revenue Reports/);
  await owner.getByRole('button', { name: 'Rathore Haveli', exact: true }).click();
  await owner.getByLabel(new RegExp(`^Total Revenue: ${amount(now.ownerRevenue)},`)).waitFor();
});
