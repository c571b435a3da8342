import { amountOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { dateWithYear, shortDate } from '@/core/format/display';
import type { GoodsReceipt, GoodsReceiptPayload, PurchaseOrder } from '../../core/records/purchasing';
import type { StockItem } from '../../core/records/stock';
import { buyUnit, MAX_PO_LINES, parseNumber, qty, STOCK_EPSILON } from '../quantity-rules';
import type { LineEdits } from './line-edits';
import {
  lineField,
  lineFigures,
  poDraftTotals,
  poLineForItem,
  validDate,
  type PurchaseOrderFormLine,
} from './purchase-order-rules';

export interface GoodsReceiptFormLine extends PurchaseOrderFormLine {
  /** On lines from an order only, as is `outstanding`. */
  purchaseOrderLineId?: string;
  label: string;
  unit: string;
  /** What is still to come. */
  outstanding?: number;
  batchNumber: string;
  /** "YYYY-MM-DD". */
  expiryDate: string;
}

export interface GoodsReceiptForm {
  purchaseOrderId?: string;
  supplierId: string;
  locationId: string;
  invoiceNumber: string;
  /** "YYYY-MM-DD". */
  invoiceDate: string;
  notes: string;
  lines: GoodsReceiptFormLine[];
}

/** What the receive screen holds: the lines follow what is still to come, with what was typed into them. */
export interface GoodsReceiptEntries extends Omit<GoodsReceiptForm, 'purchaseOrderId' | 'lines'> {
  toCome: GoodsReceiptFormLine[];
  lineEdits: LineEdits<GoodsReceiptFormLine>;
}

export function receiveLinesFromOrder({ lines }: Pick<PurchaseOrder, 'lines'>): GoodsReceiptFormLine[] {
  return lines
    .filter(({ outstanding }) => amountOf(outstanding) > STOCK_EPSILON)
    .map((line) => ({
      key: line.id,
      purchaseOrderLineId: line.id,
      stockItemId: line.stockItemId,
      label: line.description,
      unit: line.unit,
      outstanding: amountOf(line.outstanding),
      quantity: qty(line.outstanding),
      unitPrice: String(amountOf(line.unitPrice)),
      taxPercent: String(amountOf(line.taxPercent)),
      batchNumber: '',
      expiryDate: '',
    }));
}

const outstandingText = (order: PurchaseOrder) =>
  receiveLinesFromOrder(order)
    .map(({ key, outstanding }) => `${key} ${outstanding}`)
    .join();

/** Two people can unload one van: what a colleague has booked of it must not come in twice. */
export function bookedMeanwhile(latest: PurchaseOrder, shown: PurchaseOrder): string | null {
  if (outstandingText(latest) === outstandingText(shown)) return null;
  return `Goods of ${latest.order.poNumber} have been booked meanwhile. Check what is still to be booked.`;
}

export function receiveLineForItem(item: StockItem): GoodsReceiptFormLine {
  return {
    ...poLineForItem(item),
    label: item.name,
    unit: buyUnit(item),
    quantity: '',
    batchNumber: '',
    expiryDate: '',
  };
}

/** Left empty or at 0: it did not come. */
const isLeftOut = ({ quantity }: GoodsReceiptFormLine) =>
  !quantity.trim() || parseNumber(quantity, Infinity) === 0;

export const receiptDraftTotals = (lines: readonly GoodsReceiptFormLine[]) =>
  poDraftTotals(lines.filter((line) => !isLeftOut(line)));

function buildLine(line: GoodsReceiptFormLine): BuildResult<GoodsReceiptPayload['lines'][number]> {
  const { purchaseOrderLineId, stockItemId, unit, outstanding } = line;
  const label = line.label || 'A line';
  if (!stockItemId) return refused('Choose an item on every line.');
  const { quantity, unitPrice, taxPercent } = lineFigures(line);
  if (quantity === null) {
    return refused(
      `${label}: enter the quantity received in ${unit} (up to 3 decimals).`,
      lineField(line, 'quantity'),
    );
  }
  if (outstanding !== undefined && quantity > outstanding + STOCK_EPSILON) {
    return refused(
      `${label}: only ${qty(outstanding, unit)} outstanding. Receive extras as a separate direct receipt.`,
      lineField(line, 'quantity'),
    );
  }
  if (unitPrice === null) {
    return refused(
      `${label}: enter the invoice price per ${unit}, before GST.`,
      lineField(line, 'unitPrice'),
    );
  }
  if (taxPercent === null) {
    return refused(`${label}: GST must be between 0 and 40%.`, lineField(line, 'taxPercent'));
  }
  const batchNumber = line.batchNumber.trim();
  if (batchNumber.length > 40) return refused(`${label}: keep the batch number under 40 characters.`);
  const expiryDate = line.expiryDate.trim();
  if (expiryDate && !validDate(expiryDate)) return refused(`${label}: expiry date as YYYY-MM-DD.`);
  return {
    ok: true,
    value: {
      ...(purchaseOrderLineId && { purchaseOrderLineId }),
      stockItemId,
      quantity,
      unitPrice,
      taxPercent,
      ...(batchNumber && { batchNumber }),
      ...(expiryDate && { expiryDate }),
    },
  };
}

export function buildReceipt(
  form: GoodsReceiptForm,
  idempotencyKey: string,
): BuildResult<GoodsReceiptPayload> {
  const { purchaseOrderId, supplierId, locationId } = form;
  if (!purchaseOrderId && !supplierId) return refused('Choose the supplier.');
  const lines: GoodsReceiptPayload['lines'] = [];
  for (const line of form.lines) {
    if (isLeftOut(line)) continue;
    const built = buildLine(line);
    if (!built.ok) return built;
    lines.push(built.value);
  }
  if (lines.length === 0) return refused('Enter what arrived on at least one line.');
  if (lines.length > MAX_PO_LINES) return refused(`At most ${MAX_PO_LINES} lines per receipt.`);
  const supplierInvoiceNumber = form.invoiceNumber.trim();
  if (supplierInvoiceNumber.length > 60)
    return refused('Keep the invoice number under 60 characters.', 'invoiceNumber');
  const supplierInvoiceDate = form.invoiceDate.trim();
  if (supplierInvoiceDate && !validDate(supplierInvoiceDate)) {
    return refused('Invoice date: use YYYY-MM-DD.', 'invoiceDate');
  }
  const notes = form.notes.trim();
  if (notes.length > 2000) return refused('Keep the notes under 2000 characters.', 'notes');
  return {
    ok: true,
    value: {
      ...(purchaseOrderId ? { purchaseOrderId } : { supplierId }),
      ...(locationId && { locationId }),
      ...(supplierInvoiceNumber && { supplierInvoiceNumber }),
      ...(supplierInvoiceDate && { supplierInvoiceDate }),
      ...(notes && { notes }),
      lines,
      idempotencyKey,
    },
  };
}

export function receiptFacts(
  { businessDate, supplierInvoiceNumber, supplierInvoiceDate }: GoodsReceipt['receipt'],
  location: string,
): string {
  const invoice = supplierInvoiceNumber ? ` · invoice ${supplierInvoiceNumber}` : '';
  const invoiceDate = supplierInvoiceDate ? ` of ${shortDate(supplierInvoiceDate)}` : '';
  return `${shortDate(businessDate)} · into ${location}${invoice}${invoiceDate}`;
}

/** Most goods last into another year than the one they came in, which then has to be told. */
export function batchText(
  { batchNumber, expiryDate }: Pick<GoodsReceipt['lines'][number], 'batchNumber' | 'expiryDate'>,
  receivedOn: string,
): string {
  const isSameYear = expiryDate?.slice(0, 4) === receivedOn.slice(0, 4);
  const expiry = isSameYear ? shortDate(expiryDate) : dateWithYear(expiryDate);
  return [batchNumber && `Batch ${batchNumber}`, expiryDate && `expires ${expiry}`]
    .filter(Boolean)
    .join(' · ');
}
