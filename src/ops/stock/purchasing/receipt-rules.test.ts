import type { PurchaseOrder } from '../../core/records/purchasing';
import type { StockItem } from '../../core/records/stock';
import { editedLines, withLine } from './line-edits';
import {
  batchText,
  buildReceipt,
  receiptDraftTotals,
  receiveLineForItem,
  receiveLinesFromOrder,
  type GoodsReceiptForm,
  type GoodsReceiptFormLine,
} from './receipt-rules';

const ordered = (id: string, outstanding: string) => ({
  id,
  stockItemId: 'rice',
  description: 'Rice',
  quantity: '12.000',
  unit: 'bag',
  unitPrice: '1200.5000',
  taxPercent: '5.00',
  outstanding,
});
const order = {
  lines: [ordered('a', '10.000'), ordered('b', '0.0004'), ordered('c', '0')],
} as unknown as PurchaseOrder;
const [rice] = receiveLinesFromOrder(order) as [GoodsReceiptFormLine];

test('an expiry date shows its year where it is not the one of the delivery', () => {
  expect(batchText({ batchNumber: 'B7', expiryDate: '2027-01-05' }, '2026-12-20')).toBe(
    'Batch B7 · expires 05 Jan 2027',
  );
  expect(batchText({ batchNumber: null, expiryDate: '2026-12-28' }, '2026-12-20')).toBe('expires 28 Dec');
});

test('a receipt begins with all that is still to come, a direct one with the last price', () => {
  expect(receiveLinesFromOrder(order)).toHaveLength(1);
  expect(rice).toMatchObject({ outstanding: 10, quantity: '10', unitPrice: '1200.5', taxPercent: '5' });
  const item = { id: 'gin', name: 'Gin', unit: 'l', purchaseUnit: 'bottle', purchaseFactor: 0.7 };
  expect(receiveLineForItem({ ...item, lastCost: '1000' } as StockItem)).toMatchObject({
    label: 'Gin',
    unit: 'bottle',
    quantity: '',
    unitPrice: '700',
  });
});

const received = (typed: Partial<GoodsReceiptFormLine>) => ({ lines: [{ ...rice, ...typed }] });

test.each<[Partial<GoodsReceiptForm>, unknown]>([
  [{ purchaseOrderId: undefined }, 'Choose the supplier.'],
  [received({ quantity: ' ' }), 'Enter what arrived on at least one line.'],
  [received({ quantity: '0.0000' }), 'Enter what arrived on at least one line.'],
  [received({ quantity: 'ten' }), 'Rice: enter the quantity received in bag (up to 3 decimals).'],
  [
    received({ quantity: '10.001' }),
    'Rice: only 10 bag outstanding. Receive extras as a separate direct receipt.',
  ],
  [received({ unitPrice: '' }), 'Rice: enter the invoice price per bag, before GST.'],
  [received({ taxPercent: '41' }), 'Rice: GST must be between 0 and 40%.'],
  [received({ batchNumber: 'x'.repeat(41) }), 'Rice: keep the batch number under 40 characters.'],
  [received({ expiryDate: '2026-02-30' }), 'Rice: expiry date as YYYY-MM-DD.'],
  [{ lines: Array.from({ length: 101 }, () => rice) }, 'At most 100 lines per receipt.'],
  [{ invoiceNumber: 'x'.repeat(61) }, 'Keep the invoice number under 60 characters.'],
  [{ invoiceDate: '2026-13-01' }, 'Invoice date: use YYYY-MM-DD.'],
  [{ notes: 'x'.repeat(2001) }, 'Keep the notes under 2000 characters.'],
  [
    {
      lines: [
        { ...rice, quantity: '0' },
        { ...rice, purchaseOrderLineId: 'd', quantity: '4', batchNumber: ' B7 ' },
      ],
    },
    {
      purchaseOrderId: 'po',
      locationId: 'store',
      lines: [
        {
          purchaseOrderLineId: 'd',
          stockItemId: 'rice',
          quantity: 4,
          unitPrice: 1200.5,
          taxPercent: 5,
          batchNumber: 'B7',
        },
      ],
      idempotencyKey: 'key',
    },
  ],
  [{ purchaseOrderId: undefined, supplierId: 's1' }, expect.objectContaining({ supplierId: 's1' })],
])('a receipt with %j', (typed, expected) => {
  const form = {
    purchaseOrderId: 'po',
    supplierId: '',
    locationId: 'store',
    invoiceNumber: '',
    invoiceDate: '',
    notes: '',
    lines: [rice],
  };
  const result = buildReceipt({ ...form, ...typed }, 'key');
  expect(result.ok ? result.value : result.error).toEqual(expected);
});

test('the totals leave out what did not come', () => {
  expect(receiptDraftTotals([rice, { ...rice, quantity: '0' }])).toMatchObject({ subtotal: 12005 });
});

test('typed figures stay while a colleague changes, adds and removes other lines', () => {
  const line = (key: string, quantity: string) => ({ key, quantity, unitPrice: '1' });
  let edits = withLine<ReturnType<typeof line>>({}, 'rice', { quantity: '3' });
  edits = withLine(edits, 'oil', null);
  edits = withLine(edits, 'tea', line('tea', '1'));
  edits = withLine(edits, 'tea', { quantity: '2' });
  edits = withLine(edits, 'salt', { quantity: '9' });
  const latest = [{ ...line('rice', '1'), unitPrice: '7' }, line('oil', '1'), line('milk', '5')];
  expect(editedLines(latest, edits)).toEqual([
    { key: 'rice', quantity: '3', unitPrice: '7' },
    line('milk', '5'),
    line('tea', '2'),
  ]);
  // Saved, and read again: the added line is there once.
  expect(editedLines([line('tea', '2')], edits)).toEqual([line('tea', '2')]);
});
