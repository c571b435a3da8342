import type { FolioInvoice } from '../../core/records/folio';
import {
  chargesByCategory,
  invoiceBalance,
  invoiceLineCaption,
  invoiceShareText,
  isFullyReversed,
  issuedInvoice,
  lineCaption,
  signedAmount,
} from './folio-rules';

test.each([
  ['payment', '-2500', -2500],
  ['payment', 2500, -2500],
  ['allowance', ' 1500.50 ', -1500.5],
  ['charge', -2500, 2500],
  ['correction', 10, 10],
  ['charge', 'free', 0],
])('a %s of %p counts as %p', (kind, amount, signed) => {
  expect(signedAmount({ kind, amount })).toBe(signed);
});

test.each([
  ['charge', 1000, 999.995, true],
  ['charge', '1000', '-1200', true],
  ['charge', 1000, 999.99, false],
  ['charge', 0, 0, false],
  ['payment', 1000, 1000, false],
])('a %s of %p with %p reversed', (kind, amount, reversedAmount, reversed) => {
  expect(isFullyReversed({ kind, amount, reversedAmount })).toBe(reversed);
});

test('charges by category: the largest first, without those that were taken back', () => {
  const lines = [
    ['room', 'charge', 3000],
    ['room', 'allowance', 3000],
    ['spa', 'allowance', 0.01],
    ['food', 'charge', '450'],
    ['food', 'payment', 450],
    ['bar', 'charge', 0.1],
    ['bar', 'charge', 449.9],
  ] as const;
  const totals = chargesByCategory(lines.map(([category, kind, amount]) => ({ category, kind, amount })));
  expect(totals.map(({ category, total }) => [category, total])).toEqual([
    ['food', 450],
    ['bar', 450],
    ['spa', -0.01],
  ]);
});

const invoice: FolioInvoice = {
  id: 'i1',
  invoiceNumber: 'TH2627/00001',
  issueDate: '2026-04-02',
  status: 'issued',
  seller: { name: 'Rathore Haveli', gstin: '08ABCDE1234F1Z5' },
  billTo: { name: 'Asha Rao' },
  lines: [
    {
      description: 'Room 101',
      category: 'room',
      net: '1000.00',
      taxPercent: 18,
      tax: '180.00',
      gross: '1180.00',
    },
  ],
  netTotal: '1000.00',
  taxTotal: '180.00',
  grossTotal: '1180.00',
};

test('an invoice as text', () => {
  const format = (amount: number | string) => `₹${Number(amount)}`;
  expect(invoiceShareText(invoice, format).split('\n')).toEqual([
    'Tax invoice TH2627/00001 (2026-04-02)',
    'Rathore Haveli · GSTIN 08ABCDE1234F1Z5',
    'Bill to Asha Rao',
    'Room 101: ₹1180',
    'Taxable ₹1000 · GST ₹180 · Total ₹1180',
    'Paid ₹0 · Balance ₹1180',
  ]);
  const note = { ...invoice, kind: 'credit_note', status: 'cancelled', seller: {}, lines: [] };
  expect(invoiceShareText(note, format).split('\n')).toEqual([
    'Credit note TH2627/00001 (2026-04-02)',
    'Bill to Asha Rao',
    'Taxable ₹1000 · GST ₹180 · Total ₹1180',
    'CANCELLED',
  ]);
});

test('the invoice in force, and what is left to pay on it', () => {
  expect(issuedInvoice([{ ...invoice, status: 'cancelled' }, invoice])).toBe(invoice);
  expect(issuedInvoice([])).toBeUndefined();
  expect(invoiceBalance({ grossTotal: 1000, paidTotal: '1200' })).toBe(-200);
});

test('what stands under a line of a bill', () => {
  const line = { kind: 'charge', category: 'room_service', businessDate: '2026-01-12' };
  expect(lineCaption({ ...line, taxAmount: '0.00', taxPercent: 5 })).toBe('Charge · Room Service · 12 Jan');
  expect(lineCaption({ ...line, serviceDate: '2026-01-11', taxAmount: '9', taxPercent: '18.00' })).toBe(
    'Charge · Room Service · 11 Jan · GST 18%',
  );
  expect(lineCaption({ ...line, kind: 'payment', category: 'payment', paymentMethod: 'bank_transfer' })).toBe(
    'Payment · Payment · 12 Jan · Bank Transfer',
  );
  const billed = { description: 'Dinner', category: 'food', net: 500, taxPercent: 5, tax: 25, gross: 525 };
  expect(invoiceLineCaption(billed, (amount) => `₹${amount}`)).toBe('Food · taxable ₹500 · GST 5% ₹25');
  expect(invoiceLineCaption({ ...billed, serviceDate: '2026-01-11' }, String)).toBe(
    'Food · 11 Jan · taxable 500 · GST 5% 25',
  );
});
