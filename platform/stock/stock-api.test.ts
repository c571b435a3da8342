import { foodRecords } from '../food/food';
import { fire, placeOrder, voidLine } from '../food/orders';
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';
import { itemId } from './sample-catalogue';

const path = `/ops/properties/${sampleId('hotel', 2)}`;
const [store, kitchen, bar] = [1, 2, 3].map((number) => sampleId('stock location', number));

let platform: Platform;

beforeEach(() => {
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

const act = (who: string, line: string, body?: object) =>
  platform.act(who, line.replace(' /', ` ${path}/`), body);

async function held(name: string, locationId: string | undefined): Promise<number> {
  const { data } = await act('buyer', `GET /stock/items/${itemId(name)}`);
  const balances: { locationId: string; quantity: number }[] = data.item.balances;
  return balances.find((one) => one.locationId === locationId)?.quantity ?? 0;
}

const named = async (line: string, name: string) => {
  const { data } = await act('buyer', line);
  return data.find((one: { name?: string; poNumber?: string }) => [one.name, one.poNumber].includes(name));
};

test('the samples show what the screens have to show', async () => {
  const { data: items } = await act('buyer', 'GET /stock/items?includeInactive=true');
  const names = (which: (item: { low: boolean; negative: boolean; isActive: boolean }) => boolean) =>
    items.filter(which).map(({ name }: { name: string }) => name);
  expect(names(({ low }) => low)).toEqual(expect.arrayContaining(['Gin', 'Paneer']));
  expect(names(({ negative }) => negative)).toContain('Mint');
  expect(names(({ isActive }) => !isActive)).toEqual(['Frozen peas']);

  const { data: orders } = await act('buyer', 'GET /purchasing/orders');
  expect(orders.map(({ status }: { status: string }) => status).sort()).toEqual([
    'approved',
    'cancelled',
    'closed',
    'draft',
    'partially_received',
    'received',
  ]);
  const week = await act('buyer', 'GET /stock/movements?from=2026-02-23&to=2026-03-01&limit=500');
  expect(week.data.length).toBeGreaterThan(100);

  const { data: recipes } = await act('foodManager', 'GET /stock/recipes');
  const percent = (name: string) =>
    Math.round(recipes.find((one: { name: string }) => one.name === name).foodCostPercent);
  expect(['Dal Baati Bites', 'Paneer Butter Masala', 'Laal Maas Tikka'].map(percent)).toEqual([25, 35, 45]);
});

test('a key books once, and nothing leaves that is not there', async () => {
  const before = await held('Sugar', store);
  const move = (quantity: number, idempotencyKey: string) =>
    act('buyer', 'POST /stock/transfers', {
      fromLocationId: store,
      toLocationId: bar,
      lines: [{ stockItemId: itemId('Sugar'), quantity }],
      idempotencyKey,
    });
  const first = await move(2, 'a');
  expect((await move(2, 'a')).data).toEqual(first.data);
  expect([await held('Sugar', store), await held('Sugar', bar)]).toEqual([before - 2, 2]);
  expect((await move(900, 'b')).message).toMatch(/Main store has only [\d.]+ kg of Sugar/);

  const wasted = { locationId: bar, lines: [{ stockItemId: itemId('Sugar'), quantity: 3 }], reason: 'Wet' };
  expect((await act('buyer', 'POST /stock/wastage', { ...wasted, idempotencyKey: 'c' })).status).toBe(409);
  expect((await act('storekeeper', 'POST /stock/wastage', wasted)).status).toBe(403);
  expect((await act('buyer', `PATCH /stock/locations/${bar}`, { isActive: false })).status).toBe(409);
});

test('a stock take sets the balance and books the difference as of now', async () => {
  const countedQuantity = (await held('Ghee', store)) - 1;
  const take = {
    locationId: store,
    lines: [{ stockItemId: itemId('Ghee'), countedQuantity }],
    idempotencyKey: 'count',
  };
  const { data } = await act('buyer', 'POST /stock/counts', take);
  expect(data.lines[0]).toMatchObject({ variance: -1, varianceValue: -560 });
  await act('buyer', 'POST /stock/counts', take);
  expect(await held('Ghee', store)).toBe(countedQuantity);
  const { data: summary } = await act('buyer', 'GET /stock/reports/summary?from=2026-03-01&to=2026-03-01');
  expect(summary.totals.countVariance).toBe(-560);
});

test('an order is approved, arrives in parts and moves stock, cost and status', async () => {
  const supplier = await named('GET /purchasing/suppliers', 'Johari Provisions');
  const line = { stockItemId: itemId('Basmati rice'), quantity: 2, unitPrice: 3000, taxPercent: 5 };
  const draft = { supplierId: supplier.id, expectedDate: null, notes: null, lines: [line] };
  const { data: created } = await act('buyer', 'POST /purchasing/orders', draft);
  const order = `/purchasing/orders/${created.order.id}`;
  const arrive = (quantity: number, idempotencyKey: string) =>
    act('storekeeper', 'POST /purchasing/receipts', {
      purchaseOrderId: created.order.id,
      lines: [{ ...line, quantity, purchaseOrderLineId: created.lines[0].id }],
      idempotencyKey,
    });
  const status = async () => (await act('buyer', `GET ${order}`)).data.order.status;

  expect((await arrive(1, 'early')).status).toBe(409);
  expect((await act('storekeeper', `POST ${order}/approve`, {})).status).toBe(403);
  await act('buyer', `POST ${order}/approve`, {});
  expect((await act('buyer', `PUT ${order}`, draft)).status).toBe(409);

  const before = await held('Basmati rice', store);
  const { data: item } = await act('buyer', `GET /stock/items/${itemId('Basmati rice')}`);
  await arrive(1, 'one');
  await arrive(1, 'one');
  expect(await status()).toBe('partially_received');
  expect(await held('Basmati rice', store)).toBe(before + 25_000);
  const { data: after } = await act('buyer', `GET /stock/items/${itemId('Basmati rice')}`);
  expect(after.item.lastCost).toBe(0.12);
  expect(after.item.avgCost).toBeGreaterThan(item.item.avgCost);

  expect((await arrive(2, 'two')).message).toBe('Only 1 bag of Basmati rice are still to come.');
  await arrive(1, 'three');
  expect(await status()).toBe('received');
});

test('a dish takes its ingredients when the kitchen gets it, and a void returns them', async () => {
  const { world } = platform;
  const { outlets, dishes } = foodRecords(world);
  const [outlet] = outlets;
  const dish = dishes.find((one) => one.name === 'Dal Baati Bites' && one.outletId === outlet?.id);
  if (!outlet || !dish) throw new Error('The sample menu has changed.');
  const before = await held('Ghee', kitchen);
  const order = placeOrder(world, outlet, {
    channel: 'dine_in',
    source: 'pos',
    tableNumber: '4',
    lines: [{ menuItemId: dish.id, quantity: 2, modifierOptionIds: [] }],
  });
  expect(await held('Ghee', kitchen)).toBe(before);
  fire(world, order);
  expect(await held('Ghee', kitchen)).toBeCloseTo(before - 0.12);
  voidLine(world, order, order.lines[0]?.id ?? '', 'Wrong table');
  expect(await held('Ghee', kitchen)).toBe(before);
});
