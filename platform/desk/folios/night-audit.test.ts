import { createPlatform, type Platform } from '../../platform';
import { sampleId } from '../../sample-id';

const haveli = sampleId('hotel', 2);

let platform: Platform;

beforeEach(() => {
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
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
  expect(await balances(54)).toEqual([farida + 7770]);
  // The company pays for the room, the guest for the rest.
  expect(await balances(57)).toEqual([extras, company + 7770]);

  const { data: rows } = await at('GET /reports/daily?from=2026-02-28&to=2026-03-02');
  expect(rows.map((row: { businessDate: string }) => row.businessDate)).toEqual(['2026-02-28', '2026-03-01']);
  expect(rows[1].revenueByCategory.room).toBeGreaterThan(2 * 7400);

  // Today may be closed knowingly, tomorrow never.
  expect((await at('POST /night-audit/run', {})).status).toBe(409);
  expect((await at('POST /night-audit/run', { confirmSameDay: true })).data.businessDate).toBe('2026-03-02');
  expect((await at('POST /night-audit/run', { confirmSameDay: true })).status).toBe(409);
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
