import type { AvailableRoom, Stay } from '../../../src/ops/core/records/stay';
import { foodRecords } from '../../food/food';
import { createPlatform, type Platform } from '../../platform';
import { sampleId } from '../../sample-id';

const haveli = sampleId('hotel', 2);

let platform: Platform;

let now: Date;
beforeEach(() => {
  now = new Date('2026-03-02T09:00:00Z');
  platform = createPlatform({ now: () => now });
});

const at = (line: string, body?: object, who = 'hotelier') =>
  platform.act(who, line.replace(' ', ` /ops/properties/${haveli}`), body);

const balances = async (stay: number) =>
  (await at(`GET /front-desk/stays/${sampleId('stay', stay)}`)).data.folios.map(
    ({ balance }: { balance: number }) => balance,
  );

test('two people close the day at once: one day is closed, and each night charged once', async () => {
  expect((await at('GET /night-audit')).data).toMatchObject({
    businessDate: '2026-03-01',
    calendarDate: '2026-03-02',
    canClose: true,
    daysBehind: 1,
  });
  const [farida] = await balances(54);
  const [extras, company] = await balances(57);

  const runs = await Promise.all([
    at('POST /night-audit/run', {}),
    at('POST /night-audit/run', {}, 'accountant'),
  ]);
  expect(runs.map(({ status }) => status).sort()).toEqual([200, 409]);
  expect((await at('GET /night-audit')).data.businessDate).toBe('2026-03-02');
  expect((await at('GET /night-audit/history')).data[0]).toMatchObject({
    businessDate: '2026-03-01',
    status: 'completed',
  });
  // Last night was on the bills already.
  expect(await balances(54)).toEqual([farida]);

  const { data: rows } = await at('GET /reports/daily?from=2026-02-28&to=2026-03-02');
  expect(rows.map((row: { businessDate: string }) => row.businessDate)).toEqual(['2026-02-28', '2026-03-01']);
  expect(rows[1].revenueByCategory.room).toBeGreaterThan(2 * 7400);

  // Today may be closed knowingly, tomorrow never.
  expect((await at('POST /night-audit/run', {})).status).toBe(409);
  expect((await at('POST /night-audit/run', { confirmSameDay: true })).data.businessDate).toBe('2026-03-02');
  expect((await at('POST /night-audit/run', { confirmSameDay: true })).status).toBe(409);
  expect(await balances(54)).toEqual([farida + 7770]);
  // The company pays for the room, the guest for the rest.
  expect(await balances(57)).toEqual([extras, company + 7770]);
  const { overdueDepartures } = (await at('GET /night-audit')).data;
  expect([...new Set(overdueDepartures.map((stay: Stay) => stay.departureDate))].sort()).toEqual([
    '2026-02-28',
    '2026-03-01',
  ]);
});

test('whoever leaves early and before the night audit pays for the nights slept, once', async () => {
  const farida = `/front-desk/stays/${sampleId('stay', 54)}`;
  const [folio] = (await at(`GET ${farida}`)).data.folios;
  expect(folio.balance).toBe(2 * 7770);
  const payment = { amount: folio.balance, method: 'cash', idempotencyKey: 'two nights' };
  await at(`POST /folios/${folio.id}/payments`, payment);
  expect((await at(`POST ${farida}/check-out`, {})).data).toMatchObject({
    status: 'checked_out',
    folios: [{ status: 'closed', balance: 0 }],
    // Of the four nights that were booked.
    booking: { paymentStatus: 'partially_paid' },
  });
  await at('POST /night-audit/run', {});
  expect(await balances(54)).toEqual([0]);
});

test('after today was closed early its guests still come, pay for the night once and change no report', async () => {
  await at('POST /night-audit/run', {});
  await at('POST /night-audit/run', { confirmSameDay: true });
  const report = async () => (await at('GET /reports/daily?from=2026-02-20&to=2026-03-02')).data;
  const closed = await report();

  await platform.act('hotelier', 'POST /bookings/offline', {
    hotelId: haveli,
    roomId: sampleId('room', 20),
    checkInDate: '2026-03-02',
    checkOutDate: '2026-03-03',
    source: 'walk_in',
    guestFirstName: 'Rohan',
    guestPhone: '98110 65505',
  });
  const arriving: Stay[] = (await at('GET /front-desk/arrivals')).data;
  const rohan = arriving.find(({ guestName }) => guestName === 'Rohan');
  expect(rohan?.alerts).toEqual([]);
  const stay = `/front-desk/stays/${rohan?.id}`;
  const rooms: AvailableRoom[] = (await at(`GET ${stay}/available-rooms`)).data;
  const roomUnitId = rooms.find(({ housekeepingStatus }) => housekeepingStatus !== 'dirty')?.id;
  const { data: guest } = await at(`POST ${stay}/check-in`, { roomUnitId });
  const night = rohan?.booking?.bookingBalance;
  expect(guest.folios).toMatchObject([{ balance: night }]);

  const order = foodRecords(platform.world).orders.find(
    (one) => one.hotelId === haveli && !one.settled && !one.cancelled && !one.stayId && one.source === 'pos',
  );
  const paid = { method: 'cash', idempotencyKey: 'late' };
  expect((await at(`POST /fnb/orders/${order?.id}/settle`, paid)).status).toBe(200);
  expect(await report()).toEqual(closed);

  now = new Date('2026-03-04T03:00:00Z');
  await at('POST /night-audit/run', {});
  expect((await at(`GET ${stay}`)).data.folios).toMatchObject([{ balance: night }]);
});

test('today’s guests can come once yesterday is closed', async () => {
  const ananya = `/front-desk/stays/${sampleId('stay', 1)}`;
  const names = async () =>
    (await at('GET /front-desk/arrivals')).data.map(({ guestName }: { guestName: string }) => guestName);
  expect(await names()).not.toContain('Ananya Iyer');
  await at('POST /night-audit/run', {});
  // Whoever was late yesterday is still expected.
  expect(await names()).toEqual(expect.arrayContaining(['Ananya Iyer', 'Siddharth Menon']));
  expect((await at(`POST ${ananya}/check-in`, { adults: 2, children: 0 })).data.status).toBe('checked_in');
});

test('the house’s rules are kept at the desk', async () => {
  const { data: settings } = await at('GET /settings');
  const { businessDate: _, autoNightAuditTime: __, ...rules } = settings;
  const changed = { ...rules, allowDirtyCheckIn: true, checkoutRequiresZeroBalance: false };
  expect((await at('PUT /settings', changed)).data).toEqual({ ...settings, ...changed });
  expect((await at('PUT /settings', { ...rules, timezone: 'Jaipur' })).status).toBe(400);

  const act = (stay: number, action: string) =>
    at(`POST /front-desk/stays/${sampleId('stay', stay)}/${action}`, {}, 'staff');
  expect((await act(61, 'check-in')).status).toBe(200);
  expect((await act(60, 'check-out')).status).toBe(200);

  await at('PUT /settings', { ...changed, guestPortalEnabled: false });
  const link = await at(`POST /stays/${sampleId('stay', 59)}/guest-access`, {}, 'staff');
  expect(link.message).toContain('switched off');
});
