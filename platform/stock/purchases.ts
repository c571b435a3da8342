/*
 * Works out what purchase lines cost, how far an order has arrived, and books arriving goods into
 * stock. An order's progress is not stored: it is read from the receipts each time, so adding a
 * receipt is enough to move an order on.
 */
import type { PurchaseOrderStatus } from '../../src/ops/core/service/closed-values';
import { sumOf, toPaise } from '../money';
import { book, toQuantity, type Occasion } from './ledger';
import type { PurchaseLineRecord, PurchaseOrderRecord, ReceiptRecord, StockStore } from './stock-types';

/** How many counting units one purchase unit holds. */
const packSize = (store: StockStore, stockItemId: string) =>
  store.items.find(({ id }) => id === stockItemId)?.purchaseFactor ?? 1;

/**
 * Adds up the receipt lines that name this order line, in purchase units; with none the sum is 0.
 */
export function receivedOf({ receipts }: StockStore, orderLineId: string): number {
  const arrived = receipts.flatMap(({ lines }) =>
    lines.filter(({ purchaseOrderLineId }) => purchaseOrderLineId === orderLineId),
  );
  return toQuantity(arrived.reduce((sum, { quantity }) => sum + quantity, 0));
}

export function purchaseStatus(store: StockStore, order: PurchaseOrderRecord): PurchaseOrderStatus {
  // Receipts only matter while the stored status is 'approved'; a draft, cancelled or closed order
  // keeps its own status.
  if (order.status !== 'approved') return order.status;
  if (order.lines.every(({ id, quantity }) => receivedOf(store, id) >= quantity)) return 'received';
  return order.lines.some(({ id }) => receivedOf(store, id) > 0) ? 'partially_received' : 'approved';
}

export const lineNet = ({ quantity, unitPrice }: PurchaseLineRecord) => toPaise(quantity * unitPrice);
/**
 * Tax is taken from the net amount after toPaise, line by line, so the lines shown add up to the
 * totals.
 */
export const lineTax = (line: PurchaseLineRecord) => toPaise((lineNet(line) * line.taxPercent) / 100);

export function purchaseTotals(lines: readonly PurchaseLineRecord[]) {
  const subtotal = sumOf(lines.map(lineNet));
  const taxAmount = sumOf(lines.map(lineTax));
  return { subtotal, taxAmount, total: toPaise(subtotal + taxAmount) };
}

/** Goods have arrived: the receipt and the stock are one step. */
export function receive(store: StockStore, occasion: Occasion, receipt: ReceiptRecord): void {
  store.receipts.push(receipt);
  for (const { stockItemId, quantity, unitPrice } of receipt.lines) {
    // Two bags of 25,000 g at 2750 are booked as 50,000 g at 0.11, which keeps the value at 5500.
    const factor = packSize(store, stockItemId);
    book(store, occasion, {
      stockItemId,
      locationId: receipt.locationId,
      type: 'receipt',
      quantity: quantity * factor,
      unitCost: unitPrice / factor,
      ref: { type: 'goods_receipt', id: receipt.id },
    });
  }
}
