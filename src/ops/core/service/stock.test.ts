import { captured } from '@/core/testing/captured-requests';
import { ID, OTHER, PROPERTY, sentToProperty } from '@/core/testing/ops-requests';
import type { GoodsReceiptPayload, PurchaseOrderPayload, SupplierPayload } from '../records/purchasing';
import type { StockItemPayload, StockLocationInput } from '../records/stock';
import { stockOperations as ops } from './stock';

beforeEach(() => {
  captured.requests = [];
  captured.data = undefined;
});

const lines = [{ stockItemId: OTHER, quantity: 2 }];
const LINES = '"lines":[{"stockItemId":"OTHER","quantity":2}]';
const location: StockLocationInput = { name: 'Bar', code: 'BAR', type: 'bar', outletId: OTHER };
const adjustment = {
  stockItemId: ID,
  locationId: OTHER,
  quantity: -1,
  reason: 'lost',
  idempotencyKey: 'k',
  unitCost: 0,
};
const transfer = { fromLocationId: ID, toLocationId: OTHER, lines, idempotencyKey: 'k' };
const wastage = { locationId: ID, lines, reason: 'mould', idempotencyKey: 'k' };
const count = {
  locationId: ID,
  lines: [{ stockItemId: OTHER, countedQuantity: 0 }],
  idempotencyKey: 'k',
};
// Only what the case is about: the operations pass the rest on as it is.
const item = { name: 'Rice', unit: 'kg', defaultSupplierId: null } as StockItemPayload;
const supplier = { name: 'Mill' } as SupplierPayload;
const order = { supplierId: ID, lines: [{ stockItemId: OTHER }] } as PurchaseOrderPayload;
const receipt = {
  purchaseOrderId: ID,
  lines: [{ purchaseOrderLineId: ID, stockItemId: OTHER }],
} as GoodsReceiptPayload;

test.each<[string, () => Promise<unknown>]>([
  ['GET /stock/locations', () => ops.stockLocations(PROPERTY)],
  [
    'POST /stock/locations {"name":"Bar","code":"BAR","type":"bar","outletId":"OTHER"}',
    () => ops.createStockLocation(PROPERTY, location),
  ],
  [
    'PATCH /stock/locations/ID {"name":"Bar","type":"bar","outletId":"OTHER"}',
    () => ops.updateStockLocation(PROPERTY, ID, location),
  ],
  ['GET /stock/items', () => ops.stockItems(PROPERTY, { search: '  ', low: false })],
  [
    `GET /stock/items?search=rice&category=${'c'.repeat(60)}&low=true&includeInactive=true`,
    () =>
      ops.stockItems(PROPERTY, {
        search: ' rice ',
        category: ` ${'c'.repeat(70)}`,
        low: true,
        includeInactive: true,
      }),
  ],
  ['GET /stock/items/ID', () => ops.stockItem(PROPERTY, ID)],
  [
    'POST /stock/items {"name":"Rice","unit":"kg","defaultSupplierId":null}',
    () => ops.createStockItem(PROPERTY, item),
  ],
  [
    'PATCH /stock/items/ID {"reorderLevel":0}',
    () => ops.updateStockItem(PROPERTY, ID, { unit: 'kg', reorderLevel: 0 }),
  ],
  [
    'POST /stock/adjustments {"stockItemId":"ID","locationId":"OTHER","quantity":-1,"reason":"lost","idempotencyKey":"k","unitCost":0}',
    () => ops.adjustStock(PROPERTY, adjustment),
  ],
  [
    `POST /stock/transfers {"fromLocationId":"ID","toLocationId":"OTHER",${LINES},"idempotencyKey":"k"}`,
    () => ops.transferStock(PROPERTY, transfer),
  ],
  [
    `POST /stock/wastage {"locationId":"ID",${LINES},"reason":"mould","idempotencyKey":"k"}`,
    () => ops.recordWastage(PROPERTY, wastage),
  ],
  ['GET /stock/counts', () => ops.stockCounts(PROPERTY)],
  [
    'POST /stock/counts {"locationId":"ID","lines":[{"stockItemId":"OTHER","countedQuantity":0}],"idempotencyKey":"k"}',
    () => ops.postStockCount(PROPERTY, count),
  ],
  ['GET /stock/movements?limit=100', () => ops.stockMovements(PROPERTY)],
  [
    'GET /stock/reports/summary?from=2025-03-01&to=2025-03-01',
    () => ops.stockSummary(PROPERTY, '2025-03-01', '2025-03-01'),
  ],
  ['GET /stock/recipes', () => ops.recipes(PROPERTY)],
  [`PUT /stock/recipes/ID {${LINES}}`, () => ops.saveRecipe(PROPERTY, ID, { lines })],
  ['GET /purchasing/suppliers', () => ops.suppliers(PROPERTY)],
  ['GET /purchasing/suppliers?includeInactive=true', () => ops.suppliers(PROPERTY, true)],
  ['POST /purchasing/suppliers {"name":"Mill"}', () => ops.createSupplier(PROPERTY, supplier)],
  ['PATCH /purchasing/suppliers/ID {"name":"Mill"}', () => ops.updateSupplier(PROPERTY, ID, supplier)],
  ['GET /purchasing/orders', () => ops.purchaseOrders(PROPERTY)],
  ['GET /purchasing/orders?status=draft', () => ops.purchaseOrders(PROPERTY, 'draft')],
  ['GET /purchasing/orders/ID', () => ops.purchaseOrder(PROPERTY, ID)],
  [
    'POST /purchasing/orders {"supplierId":"ID","lines":[{"stockItemId":"OTHER"}]}',
    () => ops.createPurchaseOrder(PROPERTY, order),
  ],
  [
    'PUT /purchasing/orders/OTHER {"supplierId":"ID","lines":[{"stockItemId":"OTHER"}]}',
    () => ops.updatePurchaseOrder(PROPERTY, OTHER, order),
  ],
  [
    'POST /purchasing/orders/ID/approve {}',
    () => ops.purchaseOrderAction(PROPERTY, ID, 'approve', 'because'),
  ],
  ['POST /purchasing/orders/ID/close {"reason":""}', () => ops.purchaseOrderAction(PROPERTY, ID, 'close')],
  [
    'POST /purchasing/orders/ID/cancel {"reason":"late"}',
    () => ops.purchaseOrderAction(PROPERTY, ID, 'cancel', ' late '),
  ],
  ['GET /purchasing/receipts', () => ops.goodsReceipts(PROPERTY)],
  ['GET /purchasing/receipts/ID', () => ops.goodsReceipt(PROPERTY, ID)],
  [
    'POST /purchasing/receipts {"purchaseOrderId":"ID","lines":[{"purchaseOrderLineId":"ID","stockItemId":"OTHER"}]}',
    () => ops.receiveGoods(PROPERTY, receipt),
  ],
])('%s', async (request, send) => {
  captured.data = { item: {}, order: {}, receipt: {} };
  await send();
  expect(sentToProperty()).toEqual([request]);
});

const bad = [{ stockItemId: 'x', quantity: 1 }];

test.each<[string, () => Promise<unknown>]>([
  ['Invalid id', () => ops.createStockLocation(PROPERTY, { ...location, outletId: 'x' })],
  ['Invalid id', () => ops.adjustStock(PROPERTY, { ...adjustment, locationId: '' })],
  ['Invalid id', () => ops.transferStock(PROPERTY, { ...transfer, toLocationId: '' })],
  ['Invalid id', () => ops.transferStock(PROPERTY, { ...transfer, lines: bad })],
  ['Invalid id', () => ops.recordWastage(PROPERTY, { ...wastage, lines: bad })],
  ['Invalid id', () => ops.saveRecipe(PROPERTY, ID, { lines: bad })],
  ['Invalid id', () => ops.createPurchaseOrder(PROPERTY, { ...order, supplierId: '' })],
  [
    'Invalid id',
    () =>
      ops.updatePurchaseOrder(PROPERTY, ID, {
        ...order,
        lines: [{ stockItemId: 'x', quantity: 1, unitPrice: 1, taxPercent: 5 }],
      }),
  ],
  ['Invalid id', () => ops.receiveGoods(PROPERTY, { ...receipt, locationId: 'x' })],
  ['Invalid date range', () => ops.stockSummary(PROPERTY, '2025-03-02', '2025-03-01')],
  ['Invalid date range', () => ops.stockSummary(PROPERTY, '2025-3-1', '2025-03-02')],
  ['Invalid date range', () => ops.stockMovements(PROPERTY, { from: '2025-03-02', to: '2025-03-01' })],
  ['Invalid status', () => ops.purchaseOrders(PROPERTY, 'all' as never)],
  ['Invalid order action', () => ops.purchaseOrderAction(PROPERTY, ID, 'reopen' as never)],
])('refuses before sending: %s', async (message, send) => {
  await expect(send()).rejects.toThrow(message);
  expect(captured.requests).toEqual([]);
});

test('a reply without movements is an empty list', async () => {
  expect(await ops.transferStock(PROPERTY, transfer)).toEqual([]);
});
