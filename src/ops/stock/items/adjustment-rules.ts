import { refused, type BuildResult } from '@/core/domain/build-result';
import { reasonIssue } from '../../core/reason-issue';
import type { StockAdjustment, StockItem } from '../../core/records/stock';
import { availableAt, MAX_QTY, MIN_QTY, parseNumber, qty, STOCK_EPSILON } from '../quantity-rules';

export interface AdjustmentDraft {
  direction: 'add' | 'remove';
  quantity: string;
  /** Of what is added; without it, the item's average cost. */
  unitCost: string;
  reason: string;
}

export function buildAdjustment(
  item: Pick<StockItem, 'id' | 'unit' | 'balances'>,
  locationId: string | null | undefined,
  { direction, quantity: typed, unitCost, reason }: AdjustmentDraft,
  idempotencyKey: string,
): BuildResult<StockAdjustment> {
  if (!locationId) return refused('Choose the location.');
  const quantity = parseNumber(typed, 3, { min: MIN_QTY, max: MAX_QTY });
  if (quantity === null) return refused(`Enter a quantity in ${item.unit} (up to 3 decimals).`, 'quantity');
  const issue = reasonIssue(reason);
  if (issue) return refused(issue, 'reason');

  const adds = direction === 'add';
  const available = availableAt(item, locationId);
  if (!adds && quantity > available + STOCK_EPSILON) {
    const held = qty(available, item.unit);
    return refused(
      `Only ${held} at this location. Use a stock take if the system figure is wrong.`,
      'quantity',
    );
  }
  const adjustment: StockAdjustment = {
    stockItemId: item.id,
    locationId,
    quantity: adds ? quantity : -quantity,
    reason: reason.trim(),
    idempotencyKey,
  };
  if (!adds || !unitCost.trim()) return { ok: true, value: adjustment };

  const cost = parseNumber(unitCost, 4, { min: 0, max: 1_000_000 });
  if (cost === null) return refused(`Cost per ${item.unit}: a number with up to 4 decimals.`, 'unitCost');
  return { ok: true, value: { ...adjustment, unitCost: cost } };
}
