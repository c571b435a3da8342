import { refused, type BuildResult } from '@/core/domain/build-result';
import { reasonIssue } from '../../core/reason-issue';
import type { StockItem, StockMoveLine, StockTransfer, WastageRecord } from '../../core/records/stock';
import { availableAt, MAX_QTY, MIN_QTY, parseNumber, qty, round3, STOCK_EPSILON } from '../quantity-rules';

/** Different items in one transfer or wastage record. */
export const MAX_MOVE_LINES = 100;

export interface MoveFormLine {
  /** Tells the lines apart on the screen. */
  key: string;
  stockItemId: string;
  quantity: string;
}

type HeldItem = Pick<StockItem, 'id' | 'name' | 'unit' | 'balances'>;

/** One line per item, however often it was added. */
export function moveLines(
  lines: readonly MoveFormLine[],
  items: readonly HeldItem[],
): BuildResult<StockMoveLine[]> {
  const sums = new Map<string, number>();
  for (const { key, stockItemId, quantity: typed } of lines) {
    if (!stockItemId) return refused('Choose an item on every line.');
    const quantity = parseNumber(typed, 3, { min: MIN_QTY, max: MAX_QTY });
    if (quantity === null) {
      const name = items.find(({ id }) => id === stockItemId)?.name ?? 'each line';
      return refused(`Enter a quantity for ${name} (up to 3 decimals).`, key);
    }
    sums.set(stockItemId, round3((sums.get(stockItemId) ?? 0) + quantity));
  }
  if (sums.size === 0) return refused('Add at least one item.');
  if (sums.size > MAX_MOVE_LINES) return refused(`At most ${MAX_MOVE_LINES} items at once.`);
  return { ok: true, value: [...sums].map(([stockItemId, quantity]) => ({ stockItemId, quantity })) };
}

/** What the location holds too little of. */
export function shortages(
  lines: readonly StockMoveLine[],
  items: readonly HeldItem[],
  locationId: string,
): string[] {
  return lines.flatMap(({ stockItemId, quantity }) => {
    const item = items.find(({ id }) => id === stockItemId);
    const available = item ? availableAt(item, locationId) : Infinity;
    return item && quantity > available + STOCK_EPSILON
      ? [`${item.name}: only ${qty(available, item.unit)} there`]
      : [];
  });
}

export function buildTransfer(
  fromLocationId: string | null | undefined,
  toLocationId: string | null | undefined,
  formLines: readonly MoveFormLine[],
  items: readonly HeldItem[],
  note: string,
  idempotencyKey: string,
): BuildResult<StockTransfer> {
  if (!fromLocationId || !toLocationId) {
    return refused('Choose where the stock comes from and where it goes.');
  }
  if (fromLocationId === toLocationId) return refused('Choose two different locations.');
  const lines = moveLines(formLines, items);
  if (!lines.ok) return lines;
  const missing = shortages(lines.value, items, fromLocationId);
  if (missing.length > 0) return refused(missing.join('\n'));
  const notes = note.trim();
  if (notes.length > 500) return refused('Keep the note under 500 characters.', 'text');
  return {
    ok: true,
    value: { fromLocationId, toLocationId, lines: lines.value, idempotencyKey, ...(notes && { notes }) },
  };
}

export function buildWastage(
  locationId: string | null | undefined,
  formLines: readonly MoveFormLine[],
  items: readonly HeldItem[],
  reason: string,
  idempotencyKey: string,
): BuildResult<WastageRecord> {
  if (!locationId) return refused('Choose the location.');
  const lines = moveLines(formLines, items);
  if (!lines.ok) return lines;
  const issue = reasonIssue(reason);
  if (issue) return refused(issue, 'text');
  const missing = shortages(lines.value, items, locationId);
  if (missing.length > 0) return refused(missing.join('\n'));
  return { ok: true, value: { locationId, lines: lines.value, reason: reason.trim(), idempotencyKey } };
}
