import type { StockItem } from '../../core/records/stock';
import { buildAdjustment, type AdjustmentDraft } from './adjustment-rules';
import { buildItem, itemForm, type StockItemForm } from './item-form-rules';
import { itemCaption, itemFacts, totalValue } from './item-text-rules';
import { mostWasted } from './report-rules';

const rice: StockItem = {
  id: 'rice',
  name: 'Basmati rice',
  sku: 'DRY/01.b',
  category: 'Dry goods',
  unit: 'g',
  purchaseUnit: 'bag',
  purchaseFactor: '25000.000',
  reorderLevel: '0',
  reorderQuantity: null,
  taxPercent: '12.50',
  defaultSupplierId: null,
  isActive: true,
  onHand: '8000',
  balances: [{ locationId: 'store', quantity: '8000' }],
  avgCost: '0.0044',
  lastCost: null,
  stockValue: '35.20',
  low: false,
  negative: false,
};

const errorOf = (result: { ok: boolean; error?: string }) => result.error ?? null;

describe('the form of an item', () => {
  test('an edit sends the whole item as it was stored, but never its unit', () => {
    expect(buildItem(itemForm(rice), false)).toEqual({
      ok: true,
      value: {
        name: 'Basmati rice',
        sku: 'DRY/01.b',
        category: 'Dry goods',
        purchaseUnit: 'bag',
        purchaseFactor: 25000,
        reorderLevel: 0,
        reorderQuantity: null,
        taxPercent: 12.5,
        defaultSupplierId: null,
        isActive: true,
      },
    });
  });

  test('a new one has a unit, and without a purchase unit whatever stands in the factor counts as 1', () => {
    const form = { ...itemForm(), name: ' Salt ', purchaseUnit: ' ', purchaseFactor: 'x', taxPercent: '' };
    expect(buildItem(form, true)).toEqual({
      ok: true,
      value: {
        name: 'Salt',
        unit: 'kg',
        sku: null,
        category: null,
        purchaseUnit: null,
        purchaseFactor: 1,
        reorderLevel: null,
        reorderQuantity: null,
        taxPercent: 0,
        defaultSupplierId: null,
      },
    });
  });

  test.each<[Partial<StockItemForm>, string | null]>([
    [{ name: ' ' }, 'Enter a name (up to 150 characters).'],
    [{ sku: 'DRY 01' }, 'SKU: up to 40 letters, digits, . _ / or -.'],
    [{ category: 'x'.repeat(61) }, 'Keep the category under 60 characters.'],
    [{ purchaseUnit: 'x'.repeat(21) }, 'Keep the purchase unit under 20 characters.'],
    [{ category: 'x'.repeat(60), purchaseUnit: 'x'.repeat(20) }, null],
    [{ purchaseFactor: '0' }, 'Enter how many g are in one bag.'],
    [{ reorderLevel: '-1' }, 'The reorder level must be a number of g (up to 3 decimals).'],
    [{ reorderQuantity: '1.2345' }, 'The reorder quantity must be a number of g (up to 3 decimals).'],
    [{ taxPercent: ' ' }, 'Purchase GST must be between 0 and 40%.'],
    [{ taxPercent: '40.5' }, 'Purchase GST must be between 0 and 40%.'],
    [{ taxPercent: '40' }, null],
  ])('%o: %s', (change, error) => {
    expect(errorOf(buildItem({ ...itemForm(rice), ...change }, false))).toBe(error);
  });
});

describe('an adjustment', () => {
  const draft: AdjustmentDraft = { direction: 'add', quantity: '8,000', unitCost: '', reason: ' Found ' };
  const build = (change: Partial<AdjustmentDraft>, locationId = 'store') =>
    buildAdjustment(rice, locationId, { ...draft, ...change }, 'adj-1');

  test('takes away with a minus, and costs only what is added', () => {
    const common = { stockItemId: 'rice', locationId: 'store', reason: 'Found', idempotencyKey: 'adj-1' };
    expect(build({})).toEqual({ ok: true, value: { ...common, quantity: 8000 } });
    expect(build({ unitCost: '0' })).toEqual({ ok: true, value: { ...common, quantity: 8000, unitCost: 0 } });
    expect(build({ direction: 'remove', unitCost: '5' })).toEqual({
      ok: true,
      value: { ...common, quantity: -8000 },
    });
  });

  const SHORT = 'at this location. Use a stock take if the system figure is wrong.';
  test.each<[Partial<AdjustmentDraft>, string, string]>([
    [{}, '', 'Choose the location.'],
    [{ quantity: '0', reason: '' }, 'store', 'Enter a quantity in g (up to 3 decimals).'],
    [{ reason: 'ab ' }, 'store', 'Give a reason of at least 3 characters.'],
    [{ direction: 'remove', quantity: '8000.001' }, 'store', `Only 8000 g ${SHORT}`],
    [{ direction: 'remove', quantity: '0.001' }, 'kitchen', `Only 0 g ${SHORT}`],
    [{ unitCost: '12.34567' }, 'store', 'Cost per g: a number with up to 4 decimals.'],
  ])('%o at "%s": %s', (change, locationId, error) => {
    expect(errorOf(build(change, locationId))).toBe(error);
  });
});

test('an item’s facts and totals read amounts that come as texts, and keep what a gram costs', () => {
  expect(itemFacts({ item: rice, movements: [], usedInRecipes: 3 })).toBe(
    'Reorder at 0 g. GST 12.5%. In 3 recipe line(s).',
  );
  const bought = { ...rice, lastCost: '0.11', reorderLevel: null };
  expect(itemFacts({ item: bought, movements: [], usedInRecipes: 0 })).toBe(
    'Last bought at ₹0.11/g. No reorder level. GST 12.5%. Not in any recipe.',
  );
  expect(itemCaption({ ...rice, low: true, suggestedOrder: '500' })).toBe(
    'Dry goods · avg ₹0.0044/g · value ₹35.20 · order 500 g',
  );
  expect(totalValue([{ stockValue: '0.1' }, { stockValue: 0.2 }])).toBe(0.3);
});

test('the ten items that cost most in waste, as positive figures', () => {
  const wasted = (name: string, value: number) => ({
    name,
    unit: 'kg' as const,
    movements: { wastage: { quantity: '-2.5', value: String(-value) } },
  });
  const items = [
    { name: 'Never wasted', unit: 'kg' as const, movements: {} },
    ...[9, 10, 11, 1, 2, 3, 4, 5, 6, 7, 120].map((value) => wasted(`Worth ${value}`, value)),
  ];
  const shown = mostWasted(items);
  expect(shown[0]).toEqual({ name: 'Worth 120', unit: 'kg', quantity: 2.5, value: 120 });
  expect(shown.map(({ value }) => value)).toEqual([120, 11, 10, 9, 7, 6, 5, 4, 3, 2]);
});
