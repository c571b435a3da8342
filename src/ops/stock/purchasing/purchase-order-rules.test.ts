import type { PurchaseOrder } from '../../core/records/purchasing';
import type { StockItem, StockLocation } from '../../core/records/stock';
import {
  buildPurchaseOrder,
  lineAmounts,
  poButtons,
  poDraftTotals,
  poForm,
  poLineForItem,
  reorderLines,
  type PurchaseOrderForm,
  type PurchaseOrderFormLine,
} from './purchase-order-rules';

const item = (id: string, changed: Partial<StockItem> = {}): StockItem => ({
  id,
  name: id,
  sku: null,
  category: null,
  unit: 'pcs',
  purchaseUnit: 'box',
  purchaseFactor: 12,
  reorderLevel: 1,
  reorderQuantity: 1,
  taxPercent: 0,
  defaultSupplierId: null,
  isActive: true,
  onHand: 0,
  balances: [],
  avgCost: 0,
  lastCost: null,
  stockValue: 0,
  low: true,
  negative: false,
  ...changed,
});

test.each<[string, Partial<StockItem>, string, string]>([
  ['boxes of 12', { suggestedOrder: '30.000', lastCost: '2.5000' }, '3', '30'],
  ['a 0.7 l bottle, 2.1 l short', { purchaseFactor: 0.7, suggestedOrder: 2.1, lastCost: 1000 }, '3', '700'],
  ['a 0.35 l bottle, just over', { purchaseFactor: 0.35, suggestedOrder: 1.051, lastCost: 0 }, '4', '0'],
  ['cheap napkins', { purchaseFactor: 1, suggestedOrder: 200, lastCost: 0.125 }, '200', '0.125'],
  ['what costs next to nothing', { purchaseFactor: 0, suggestedOrder: 5, lastCost: '0.004' }, '5', '0.004'],
  ['what was never bought', {}, '1', ''],
])('a line for %s', (_, changed, quantity, unitPrice) => {
  expect(poLineForItem(item('i', changed))).toEqual({
    key: 'i',
    stockItemId: 'i',
    quantity,
    unitPrice,
    taxPercent: '0',
  });
});

test('suggestions: the emptiest first, from this supplier, as far as there is room', () => {
  const items = [
    item('full', { low: false }),
    item('nine', { onHand: '9' }),
    item('ten', { onHand: '10', defaultSupplierId: 's1' }),
    item('other', { onHand: 1, defaultSupplierId: 's2' }),
    item('off', { isActive: false }),
    item('there', { onHand: 0 }),
  ];
  const suggested = (supplierId: string, onForm: string[]) =>
    reorderLines(items, supplierId, onForm).map((line) => line.stockItemId);
  expect(suggested('s1', ['there'])).toEqual(['nine', 'ten']);
  expect(suggested('', ['there'])).toEqual(['other', 'nine', 'ten']);
  const onForm = (count: number) => Array.from({ length: count }, (_, i) => String(i));
  expect([suggested('', onForm(99)), suggested('', onForm(101))]).toEqual([['there'], []]);
});

const line = (changed: Partial<PurchaseOrderFormLine> = {}): PurchaseOrderFormLine => ({
  key: 'k',
  stockItemId: 'soap',
  quantity: '1',
  unitPrice: '0.005',
  taxPercent: '',
  ...changed,
});

test('totals add the rounded lines', () => {
  expect(lineAmounts(3, 3.333, 18)).toEqual({ lineNet: 10, lineTax: 1.8 });
  // 10.075, which a double holds just below.
  expect(lineAmounts(0.5, 20.15, 0).lineNet).toBe(10.08);
  expect(poDraftTotals([line(), line(), line({ quantity: 'x', unitPrice: '99' })])).toEqual({
    subtotal: 0.02,
    taxAmount: 0,
    total: 0.02,
  });
});

const location = (id: string, changed: Partial<StockLocation>) =>
  ({ id, name: id, isActive: true, isDefault: false, ...changed }) as StockLocation;
const locations = [location('attic', { isActive: false }), location('store', { isDefault: true })];

test('an order in its form; a location that was switched off gives way to the main store', () => {
  const order = {
    order: { supplierId: 's1', locationId: 'attic', expectedDate: null, notes: 'Back door' },
    lines: [{ stockItemId: 'soap', quantity: '2.500', unitPrice: '12.5000', taxPercent: '18.00' }],
  } as PurchaseOrder;
  expect(poForm(order, locations)).toEqual({
    supplierId: 's1',
    locationId: 'store',
    expectedDate: '',
    notes: 'Back door',
    lines: [{ key: 'soap', stockItemId: 'soap', quantity: '2.5', unitPrice: '12.5', taxPercent: '18' }],
  });
  expect(poForm(null, locations)).toMatchObject({ locationId: 'store', lines: [] });
});

const QUANTITY = 'Soap: enter the quantity in box.';
const PRICE = 'Soap: enter the price per box, before GST.';
const withLine = (changed: Partial<PurchaseOrderFormLine>) => ({ lines: [line(changed)] });
const sent = (changed: object) => expect.objectContaining({ lines: [expect.objectContaining(changed)] });

test.each<[Partial<PurchaseOrderForm>, unknown]>([
  [{ supplierId: '' }, 'Choose the supplier.'],
  [{ lines: [] }, 'Add at least one item.'],
  [{ lines: Array.from({ length: 101 }, () => line()) }, 'At most 100 lines per order.'],
  [withLine({ stockItemId: '' }), 'Choose an item on every line.'],
  [withLine({ quantity: '0' }), QUANTITY],
  [withLine({ quantity: '1000000.001' }), QUANTITY],
  [withLine({ unitPrice: '' }), PRICE],
  [withLine({ unitPrice: '1.23456' }), PRICE],
  [withLine({ taxPercent: '40.01' }), 'Soap: GST must be between 0 and 40%.'],
  [withLine({ stockItemId: 'gone', quantity: '' }), 'an item: enter the quantity in purchase units.'],
  [withLine({ stockItemId: 'gone', unitPrice: '' }), 'an item: enter the price per unit, before GST.'],
  [
    withLine({ quantity: '1,250.5', unitPrice: '0' }),
    sent({ quantity: 1250.5, unitPrice: 0, taxPercent: 0 }),
  ],
  [{ expectedDate: '2026-02-30' }, 'Expected date: use YYYY-MM-DD.'],
  [{ notes: 'x'.repeat(2001) }, 'Keep the notes under 2000 characters.'],
  [
    { locationId: '', expectedDate: ' 2026-02-28 ', notes: ' ' },
    {
      supplierId: 's1',
      expectedDate: '2026-02-28',
      notes: null,
      lines: [{ stockItemId: 'soap', quantity: 1, unitPrice: 0.005, taxPercent: 0 }],
    },
  ],
])('an order with %j', (typed, expected) => {
  const form = { ...poForm(null, locations), supplierId: 's1', lines: [line()], ...typed };
  const result = buildPurchaseOrder(form, [item('soap', { name: 'Soap' })]);
  expect(result.ok ? result.value : result.error).toEqual(expected);
});

test.each([
  ['draft', 'purchase.manage', 'edit approve cancel'],
  ['draft', 'purchase.receive', ''],
  ['approved', 'purchase.manage', 'cancel close'],
  ['approved', 'purchase.manage purchase.receive', 'receive cancel close'],
  ['partially_received', 'purchase.manage purchase.receive', 'receive close'],
  ['received', 'purchase.manage purchase.receive', ''],
] as const)('with a %s order, %s can: %s', (status, permissions, buttons) => {
  const scope = { role: 'purchase_manager', permissions: permissions.split(' ') };
  expect(poButtons({ status }, scope).join(' ')).toBe(buttons);
});
