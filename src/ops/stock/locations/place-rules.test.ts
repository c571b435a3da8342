import type { StockItem, StockLocation } from '../../core/records/stock';
import { buildCount, countRows, estimatedDifference, listedForCount, settled } from './count-rules';
import {
  buildLocation,
  deactivateBlock,
  locationForm,
  outletTakenBy,
  sortLocations,
  suggestCode,
  type LocationForm,
} from './location-rules';
import { buildTransfer, buildWastage, type MoveFormLine } from './move-rules';

const OUTLET = '11111111-1111-4111-8111-111111111111';
const OTHER_OUTLET = '22222222-2222-4222-8222-222222222222';
const place = (id: string, change: Partial<StockLocation> = {}): StockLocation => ({
  id,
  name: id,
  code: id.toUpperCase(),
  type: 'kitchen',
  outletId: null,
  isActive: true,
  isDefault: false,
  ...change,
});
const store = place('store', { isDefault: true });
const kitchen = place('kitchen', { outletId: OUTLET });
const closed = place('attic', { code: 'Attic', isActive: false, outletId: OTHER_OUTLET });
const places = [closed, kitchen, store];

const item = (id: string, quantity: number | string, change: Partial<StockItem> = {}) =>
  ({
    id,
    name: id,
    unit: 'kg',
    avgCost: '80',
    balances: [{ locationId: 'store', quantity }],
    ...change,
  }) as StockItem;
const errorOf = (result: { ok: boolean; error?: string }) => result.error ?? null;

describe('locations', () => {
  test('stand with the main store first and what is off last', () => {
    expect(sortLocations(places).map(({ id }) => id)).toEqual(['store', 'kitchen', 'attic']);
    expect(suggestCode('Main kitchen (2nd floor)')).toBe('MAIN-KITCHEN-2ND-FLO');
  });

  test('an outlet draws from one that is on; an edit sends only what has changed', () => {
    expect(outletTakenBy(OUTLET, places)?.id).toBe('kitchen');
    expect(outletTakenBy(OUTLET, places, 'kitchen')).toBeNull();
    expect(outletTakenBy(OTHER_OUTLET, places)).toBeNull();

    const edit = (change: Partial<LocationForm>) =>
      buildLocation({ ...locationForm(kitchen), ...change }, kitchen, places, []);
    expect(errorOf(edit({}))).toBe('Nothing has changed.');
    expect(edit({ type: 'bar' })).toEqual({ ok: true, value: { type: 'bar' } });
    expect(edit({ outletId: null })).toEqual({ ok: true, value: { outletId: null } });
  });

  test.each<[Partial<LocationForm>, string | null]>([
    [{ name: 'B' }, 'The name is 2-100 characters.'],
    [{ code: 'a.b' }, 'The code is 2-20 capital letters, digits, - or _.'],
    [{ code: 'attic' }, 'Code ATTIC is already used.'],
    [{ outletId: OUTLET }, 'Courtyard already draws stock from kitchen. Unlink it there first.'],
    [{ outletId: OTHER_OUTLET }, null],
  ])('a new one with %o: %s', (change, error) => {
    const form = { ...locationForm(), name: 'Pool bar', code: 'pool', ...change };
    expect(errorOf(buildLocation(form, null, places, [{ id: OUTLET, name: 'Courtyard' }]))).toBe(error);
  });

  test('one with stock stays on, as does the main store', () => {
    const held = [item('a', '-2'), item('b', 0.0005), item('c', 3)];
    expect(deactivateBlock({ id: 'store', isDefault: false }, held)).toBe(
      '2 item(s) still have stock here. Transfer or write them off first.',
    );
    expect(deactivateBlock({ id: 'kitchen', isDefault: false }, held)).toBeNull();
    expect(deactivateBlock(store, null)).toBe('The main store can’t be switched off.');
  });
});

describe('transfers and wastage', () => {
  const items = [item('rice', '5'), item('dal', 2)];
  const line = (stockItemId: string, quantity: string): MoveFormLine => ({
    key: quantity,
    stockItemId,
    quantity,
  });

  test('the same item twice is one line, and an empty note isn’t sent', () => {
    const lines = [line('rice', '1.5'), line('dal', '2'), line('rice', '3.5')];
    expect(buildTransfer('store', 'kitchen', lines, items, ' ', 'trf-1')).toEqual({
      ok: true,
      value: {
        fromLocationId: 'store',
        toLocationId: 'kitchen',
        lines: [
          { stockItemId: 'rice', quantity: 5 },
          { stockItemId: 'dal', quantity: 2 },
        ],
        idempotencyKey: 'trf-1',
      },
    });
  });

  test('nothing leaves that isn’t there, and all shortages are told at once', () => {
    const lines = [line('rice', '5.001'), line('dal', '3')];
    const error = 'rice: only 5 kg there\ndal: only 2 kg there';
    expect(errorOf(buildTransfer('store', 'kitchen', lines, items, '', 'k'))).toBe(error);
    expect(errorOf(buildWastage('store', lines, items, 'Spilt', 'k'))).toBe(error);
    expect(errorOf(buildWastage('store', lines, items, 'ab', 'k'))).toBe(
      'Give a reason of at least 3 characters.',
    );
  });

  test.each([
    ['', 'kitchen', [], 'Choose where the stock comes from and where it goes.'],
    ['store', 'store', [], 'Choose two different locations.'],
    ['store', 'kitchen', [], 'Add at least one item.'],
    ['store', 'kitchen', [line('rice', '1.2345')], 'Enter a quantity for rice (up to 3 decimals).'],
    ['store', 'kitchen', [line('rice', '1,000,001')], 'Enter a quantity for rice (up to 3 decimals).'],
  ])('from "%s" to "%s" with %o: %s', (from, to, lines, error) => {
    expect(errorOf(buildTransfer(from, to, lines, items, '', 'k'))).toBe(error);
  });
});

describe('a stock take', () => {
  const items = [item('rice', '12.5'), item('dal', 3), item('mint', -2), item('salt', 0)];

  test('0 is a count and blank is none; the difference is worth the average cost', () => {
    const counts = { rice: '12', dal: ' ', mint: '0' };
    const rows = countRows(items, 'store', counts);
    if (!rows.ok) throw new Error(rows.error);
    expect(rows.value).toMatchObject([
      { system: 12.5, counted: 12, variance: -0.5, varianceValue: -40 },
      { system: -2, counted: 0, variance: 2, varianceValue: 160 },
    ]);
    expect(estimatedDifference(rows.value)).toBe(120);
    expect(buildCount('store', items, counts, ' Cold room ', 'count-1')).toEqual({
      ok: true,
      value: {
        locationId: 'store',
        lines: [
          { stockItemId: 'rice', countedQuantity: 12 },
          { stockItemId: 'mint', countedQuantity: 0 },
        ],
        idempotencyKey: 'count-1',
        notes: 'Cold room',
      },
    });
  });

  test('what can’t be posted', () => {
    const many = Array.from({ length: 501 }, (_, number) => item(`item ${number}`, 1));
    const counts = Object.fromEntries(many.map(({ id }) => [id, '1']));
    const wrong = 'rice: enter the counted kg (0 or more, up to 3 decimals).';
    expect(errorOf(buildCount('store', many, counts, '', 'k'))).toBe('At most 500 items per stock take.');
    expect(errorOf(buildCount('store', items, { rice: '2.0005' }, '', 'k'))).toBe(wrong);
    expect(errorOf(buildCount('store', items, { dal: ' ' }, '', 'k'))).toBe(
      'Enter the count for at least one item.',
    );
    expect(errorOf(countRows(items, 'store', { rice: '2.' }))).toBe(wrong);
    expect(countRows(items, 'store', settled({ rice: '2.' }, 'rice')).ok).toBe(true);
    expect(settled({ rice: '2.' }, 'dal')).toEqual({ rice: '2.' });
  });

  test('lists what is stocked there, and keeps a line whose figure was deleted again', () => {
    const listed = (change: object) =>
      listedForCount(items, { locationId: 'store', counts: {}, search: '', isAll: false, ...change }).map(
        ({ id }) => id,
      );
    expect(listed({})).toEqual(['rice', 'dal', 'mint']);
    expect(listed({ counts: { salt: '' } })).toEqual(['rice', 'dal', 'mint', 'salt']);
    expect(listed({ isAll: true, search: ' S' })).toEqual(['salt']);
  });
});
