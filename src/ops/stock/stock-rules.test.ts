import type { StockItem, StockLocation } from '../core/records/stock';
import {
  activeLocations,
  deliveryLocationId,
  matchingItems,
  matchingSuppliers,
  stockFlag,
} from './picker-rules';
import {
  availableAt,
  buyUnit,
  parseNumber,
  purchaseHint,
  qty,
  round2,
  roundUnitCost,
  unitCostText,
} from './quantity-rules';
import { stockAccess, stockTabs } from './stock-access-rules';

test.each<[string, number, Parameters<typeof parseNumber>[2], number | null]>([
  ['12.345', 3, {}, 12.345],
  ['12.3456', 3, {}, null],
  ['1,000.5', 3, {}, 1000.5],
  ['2,5', 3, {}, null],
  [' 007 ', 3, {}, 7],
  ['.5', 3, {}, null],
  ['5.', 3, {}, null],
  ['1e3', 3, {}, null],
  ['', 3, {}, null],
  ['-1', 3, {}, null],
  ['-1.5', 3, { signed: true }, -1.5],
  ['40', 2, { min: 0, max: 40 }, 40],
  ['40.01', 2, { min: 0, max: 40 }, null],
  ['0', 3, { min: 0.001 }, null],
])('%j with %i decimals and %j reads as %p', (text, decimals, rules, number) => {
  expect(parseNumber(text, decimals, rules)).toBe(number);
});

test.each([
  [1.0005, undefined, '1.001'],
  ['2.500', 'kg', '2.5 kg'],
  [null, 'g', '0 g'],
  [1000000, '', '1000000'],
  [-0.5, 'l', '-0.5 l'],
])('the quantity %p in %p', (value, unit, text) => {
  expect(qty(value, unit)).toBe(text);
});

test('costs below a rupee keep their value', () => {
  expect([0.125, '0.0040', 0.99999, 1.005, 12.345].map(roundUnitCost)).toEqual([
    0.125, 0.004, 1, 1.01, 12.35,
  ]);
  expect([0.004, 0.5, 12.3].map(unitCostText)).toEqual(['₹0.004', '₹0.50', '₹12.30']);
  expect(round2(1.005)).toBe(1.01);
});

test('what an item is bought in, and how much of it there is', () => {
  const rice = { unit: 'kg', purchaseUnit: 'bag', purchaseFactor: '25.000' } as const;
  const loose = { ...rice, purchaseUnit: null };
  expect([purchaseHint(rice), purchaseHint(loose)]).toEqual(['1 bag = 25 kg', 'bought in kg']);
  expect([buyUnit(rice), buyUnit(loose)]).toEqual(['bag', 'kg']);
  const item = { balances: [{ locationId: 'bar', quantity: '2.0004' }] };
  expect([availableAt(item, 'bar'), availableAt(item, 'store')]).toEqual([2, 0]);
});

test('who may do what with stock', () => {
  const scope = (...permissions: string[]) => ({ role: 'purchase_manager', permissions });
  expect(stockTabs(scope('purchase.receive'))).toEqual(['items', 'orders', 'receipts', 'suppliers']);
  expect(stockTabs(scope('stock.view'))).toHaveLength(5);
  expect(stockTabs(scope('reports.view'))).toEqual(['report']);
  expect(stockAccess(scope('purchase.manage'))).toEqual({
    itemDetail: true,
    manage: false,
    purchase: true,
    receive: false,
    counts: false,
    movements: false,
  });
});

const location = (id: string, changed: Partial<StockLocation> = {}): StockLocation => ({
  id,
  name: id,
  code: id,
  type: 'store',
  outletId: null,
  isActive: true,
  isDefault: false,
  ...changed,
});

test('goods go to the main store when their location is switched off', () => {
  const locations = [
    location('bar'),
    location('attic', { isActive: false }),
    location('store', { isDefault: true }),
    location('annex'),
  ];
  expect(activeLocations(locations).map(({ id }) => id)).toEqual(['store', 'annex', 'bar']);
  expect(['bar', 'attic', null].map((id) => deliveryLocationId(id, locations))).toEqual([
    'bar',
    'store',
    'store',
  ]);
  expect(deliveryLocationId('bar', undefined)).toBe('bar');
});

test('the pickers offer what is active and matches', () => {
  const item = (id: string, name: string, sku: string | null, isActive = true) => ({
    id,
    name,
    sku,
    isActive,
  });
  const items = [
    item('1', 'Basmati Rice', null),
    item('2', 'Flour', 'RICE-2'),
    item('3', 'Rice', null, false),
    item('4', 'Salt', null),
  ];
  const found = (search: string, exclude?: string[]) =>
    matchingItems(items, search, exclude).map(({ id }) => id);
  expect([found(' rice '), found('', ['1']), found('sugar')]).toEqual([['1', '2'], ['2', '4'], []]);
  const many = Array.from({ length: 61 }, () => ({ name: 'Fresh & Co', isActive: true }));
  expect(matchingSuppliers([{ name: 'Fresh Ltd', isActive: false }, ...many], 'FRESH')).toEqual(
    many.slice(0, 60),
  );
});

test.each<[Partial<StockItem>, string | undefined]>([
  [{ isActive: false, negative: true }, 'Inactive'],
  [{ negative: true, low: true }, 'Negative'],
  [{ low: true }, 'Reorder'],
  [{}, undefined],
])('an item with %j is marked %p', (changed, text) => {
  expect(stockFlag({ isActive: true, negative: false, low: false, ...changed })?.text).toBe(text);
});
