import { amountOf, paiseOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import type { OpsScope } from '@/core/domain/operations/ops-permissions';
import { utcMidnight } from '@/core/format/calendar';
import type { Tone } from '@/core/ui/tones';
import type { PurchaseOrder, PurchaseOrderPayload } from '../../core/records/purchasing';
import type { StockItem, StockLocation } from '../../core/records/stock';
import type { PurchaseOrderAction, PurchaseOrderStatus } from '../../core/service/closed-values';
import { deliveryLocationId } from '../picker-rules';
import {
  buyUnit,
  MAX_PO_LINES,
  MAX_QTY,
  MIN_QTY,
  parseNumber,
  qty,
  round2,
  round3,
  roundUnitCost,
} from '../quantity-rules';
import { stockAccess } from '../stock-access-rules';
import type { LineEdits } from './line-edits';

// Quantities and prices are for the unit an item is bought in, and prices are before GST.

export const PO_STATUS_TONE: Readonly<Record<PurchaseOrderStatus, Tone>> = {
  draft: 'neutral',
  approved: 'info',
  partially_received: 'warning',
  received: 'success',
  closed: 'accent',
  cancelled: 'danger',
};

/** Within a sentence. */
export const statusWords = ({ status }: Pick<PurchaseOrder['order'], 'status'>) => status.replace('_', ' ');

export interface PurchaseOrderFormLine {
  /** The item's id, unless the order has the item on several lines: the same after each save. */
  key: string;
  stockItemId: string;
  quantity: string;
  unitPrice: string;
  taxPercent: string;
}

export interface PurchaseOrderForm {
  supplierId: string;
  locationId: string;
  /** "YYYY-MM-DD". */
  expectedDate: string;
  notes: string;
  lines: PurchaseOrderFormLine[];
}

/** What the editor holds: the lines stay the server's, with what was typed into them. */
export interface PurchaseOrderEntries extends Omit<PurchaseOrderForm, 'lines'> {
  lineEdits: LineEdits<PurchaseOrderFormLine>;
}

/** GST is taken on the rounded net. */
export function lineAmounts(quantity: number, unitPrice: number, taxPercent: number) {
  const lineNet = round2(quantity * unitPrice);
  return { lineNet, lineTax: round2((lineNet * taxPercent) / 100) };
}

type TypedFigures = Pick<PurchaseOrderFormLine, 'quantity' | 'unitPrice' | 'taxPercent'>;

const gstText = (line: TypedFigures) => line.taxPercent.trim() || '0';

/** As an order or a receipt takes them; null for what it doesn't. */
export const lineFigures = (line: TypedFigures) => ({
  quantity: parseNumber(line.quantity, 3, { min: MIN_QTY, max: MAX_QTY }),
  unitPrice: parseNumber(line.unitPrice, 4, { min: 0, max: 10_000_000 }),
  taxPercent: parseNumber(gstText(line), 2, { min: 0, max: 40 }),
});

/** Names a field of a line, for the form to lead to. */
export const lineField = (line: { key: string }, name: keyof TypedFigures) => `${line.key} ${name}`;

/** What can't be read yet counts as 0. */
export function typedAmounts(line: TypedFigures) {
  return lineAmounts(
    parseNumber(line.quantity, 3) ?? 0,
    parseNumber(line.unitPrice, 4) ?? 0,
    parseNumber(gstText(line), 2) ?? 0,
  );
}

export function poDraftTotals(lines: readonly TypedFigures[]) {
  const amounts = lines.map(typedAmounts);
  const net = amounts.reduce((sum, { lineNet }) => sum + paiseOf(lineNet), 0);
  const tax = amounts.reduce((sum, { lineTax }) => sum + paiseOf(lineTax), 0);
  return { subtotal: net / 100, taxAmount: tax / 100, total: (net + tax) / 100 };
}

export function validDate(text: string): boolean {
  return utcMidnight(text) !== null;
}

/** A line that orders what is missing, at the last price. */
export function poLineForItem(item: StockItem): PurchaseOrderFormLine {
  const factor = amountOf(item.purchaseFactor) || 1;
  // 2.1 litres in bottles of 0.7 make 3.0000000000000004: that is three bottles, not four.
  const units = Math.ceil(Number((round3(item.suggestedOrder) / factor).toFixed(6)));
  return {
    key: item.id,
    stockItemId: item.id,
    quantity: String(Math.max(1, units)),
    unitPrice: item.lastCost == null ? '' : String(roundUnitCost(amountOf(item.lastCost) * factor)),
    taxPercent: String(amountOf(item.taxPercent)),
  };
}

/** The emptiest first. */
export function reorderList<Item extends Pick<StockItem, 'isActive' | 'low' | 'onHand'>>(
  items: readonly Item[],
): Item[] {
  return items
    .filter((item) => item.isActive && item.low)
    .sort((a, b) => amountOf(a.onHand) - amountOf(b.onHand));
}

/** Lines for what runs low and can be had from the supplier, as far as the form has room. */
export function reorderLines(
  items: readonly StockItem[],
  supplierId: string,
  itemIdsOnForm: readonly string[],
): PurchaseOrderFormLine[] {
  return reorderList(items)
    .filter((item) => !itemIdsOnForm.includes(item.id))
    .filter(({ defaultSupplierId }) => !supplierId || !defaultSupplierId || defaultSupplierId === supplierId)
    .slice(0, Math.max(0, MAX_PO_LINES - itemIdsOnForm.length))
    .map(poLineForItem);
}

function lineKey(lines: PurchaseOrder['lines'], index: number): string {
  const stockItemId = lines[index]?.stockItemId ?? '';
  const before = lines.slice(0, index).filter((line) => line.stockItemId === stockItemId).length;
  return before > 0 ? `${stockItemId} ${before}` : stockItemId;
}

export function poForm(
  order: PurchaseOrder | null | undefined,
  locations: readonly StockLocation[],
): PurchaseOrderForm {
  return {
    supplierId: order?.order.supplierId ?? '',
    locationId: deliveryLocationId(order?.order.locationId, locations),
    expectedDate: order?.order.expectedDate ?? '',
    notes: order?.order.notes ?? '',
    lines: (order?.lines ?? []).map((line, index, all) => ({
      key: lineKey(all, index),
      stockItemId: line.stockItemId,
      quantity: qty(line.quantity),
      unitPrice: String(amountOf(line.unitPrice)),
      taxPercent: String(amountOf(line.taxPercent)),
    })),
  };
}

type NamedItem = Pick<StockItem, 'id' | 'name' | 'unit' | 'purchaseUnit'>;

function buildLine(
  line: PurchaseOrderFormLine,
  items: readonly NamedItem[],
): BuildResult<PurchaseOrderPayload['lines'][number]> {
  const { stockItemId } = line;
  if (!stockItemId) return refused('Choose an item on every line.');
  const item = items.find(({ id }) => id === stockItemId);
  const name = item?.name ?? 'an item';
  const { quantity, unitPrice, taxPercent } = lineFigures(line);
  if (quantity === null) {
    return refused(
      `${name}: enter the quantity in ${item ? buyUnit(item) : 'purchase units'}.`,
      lineField(line, 'quantity'),
    );
  }
  if (unitPrice === null) {
    return refused(
      `${name}: enter the price per ${item ? buyUnit(item) : 'unit'}, before GST.`,
      lineField(line, 'unitPrice'),
    );
  }
  if (taxPercent === null) {
    return refused(`${name}: GST must be between 0 and 40%.`, lineField(line, 'taxPercent'));
  }
  return { ok: true, value: { stockItemId, quantity, unitPrice, taxPercent } };
}

export function buildPurchaseOrder(
  form: PurchaseOrderForm,
  items: readonly NamedItem[],
): BuildResult<PurchaseOrderPayload> {
  if (!form.supplierId) return refused('Choose the supplier.');
  if (form.lines.length === 0) return refused('Add at least one item.');
  if (form.lines.length > MAX_PO_LINES) return refused(`At most ${MAX_PO_LINES} lines per order.`);
  const lines: PurchaseOrderPayload['lines'] = [];
  for (const line of form.lines) {
    const built = buildLine(line, items);
    if (!built.ok) return built;
    lines.push(built.value);
  }
  const expectedDate = form.expectedDate.trim();
  if (expectedDate && !validDate(expectedDate))
    return refused('Expected date: use YYYY-MM-DD.', 'expectedDate');
  const notes = form.notes.trim();
  if (notes.length > 2000) return refused('Keep the notes under 2000 characters.', 'notes');
  return {
    ok: true,
    value: {
      supplierId: form.supplierId,
      ...(form.locationId && { locationId: form.locationId }),
      expectedDate: expectedDate || null,
      notes: notes || null,
      lines,
    },
  };
}

export const isReceivable = ({ status }: Pick<PurchaseOrder['order'], 'status'>) =>
  status === 'approved' || status === 'partially_received';

export function poButtons(
  order: Pick<PurchaseOrder['order'], 'status'>,
  scope: OpsScope | null | undefined,
): ('edit' | 'receive' | PurchaseOrderAction)[] {
  const { purchase, receive } = stockAccess(scope);
  const { status } = order;
  const isOpen = isReceivable(order);
  if (status === 'draft') return purchase ? ['edit', 'approve', 'cancel'] : [];
  return [
    ...(receive && isOpen ? (['receive'] as const) : []),
    ...(purchase && status === 'approved' ? (['cancel'] as const) : []),
    ...(purchase && isOpen ? (['close'] as const) : []),
  ];
}

const hasSameContent = (one: PurchaseOrder, other: PurchaseOrder) =>
  JSON.stringify(poForm(one, [])) === JSON.stringify(poForm(other, []));

/** Why nothing is done yet to an order that a colleague has changed since it was shown: neither can be taken back. */
export function actionObjection(
  action: 'approve' | 'cancel',
  latest: PurchaseOrder,
  shown: PurchaseOrder,
): string | null {
  const { poNumber, status } = latest.order;
  if (isActionDone(action, latest, shown)) return null;
  const isNow = `${poNumber} is now ${statusWords(latest.order)}.`;
  if (action === 'cancel') return status === shown.order.status ? null : `Nothing was cancelled: ${isNow}`;
  if (status !== 'draft') return isNow;
  if (hasSameContent(latest, shown)) return null;
  return `${poNumber} has been changed meanwhile. Look at it again before you approve it.`;
}

/** Also where a colleague has gone on from there, but not where they have approved something else than was shown. */
export function isActionDone(
  action: PurchaseOrderAction,
  latest: PurchaseOrder,
  shown: PurchaseOrder,
): boolean {
  const { status } = latest.order;
  if (action === 'cancel') return status === 'cancelled';
  if (action === 'close') return status === 'closed';
  return status !== 'draft' && status !== 'cancelled' && hasSameContent(latest, shown);
}
