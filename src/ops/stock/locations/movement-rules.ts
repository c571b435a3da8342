import { paiseOf } from '@/core/domain/amount';
import { lookUp } from '@/core/domain/look-up';
import { utcMidnight } from '@/core/format/calendar';
import { addDaysIso } from '@/core/format/display';
import { MOVEMENT_PAGE_SIZES, type MovementType } from '../../core/movement-params';
import type { StockMovement } from '../../core/records/stock';

export const MOVEMENT_LABEL: Readonly<Record<MovementType, string>> = {
  receipt: 'Received',
  consumption: 'Used in sale',
  consumption_reversal: 'Sale reversed',
  transfer_in: 'Transfer in',
  transfer_out: 'Transfer out',
  wastage: 'Wastage',
  adjustment: 'Adjustment',
  count_variance: 'Stock take',
};

const SOURCE_LABEL: Readonly<Record<string, string>> = {
  fnb_order_item: 'Restaurant order',
  adjustment: 'Manual adjustment',
  transfer: 'Transfer',
  wastage: 'Wastage',
  goods_receipt: 'Goods received',
  stock_count: 'Stock take',
};

export const PERIODS = [
  { value: 'today', label: 'Today' },
  { value: '7', label: '7 days' },
  { value: '30', label: '30 days' },
  { value: 'all', label: 'All' },
] as const;
export type Period = (typeof PERIODS)[number]['value'];

export function movementLabel(type: string): string {
  return lookUp(MOVEMENT_LABEL, type) ?? type;
}

export function movementSource({ refType }: Pick<StockMovement, 'refType'>): string | null {
  return refType ? (lookUp(SOURCE_LABEL, refType) ?? refType) : null;
}

export function nextPageSize(size: number): number | null {
  return MOVEMENT_PAGE_SIZES.find((next) => next > size) ?? null;
}

/** The first one has none before it, and gives itself. */
export function previousPageSize(size: number): number {
  return MOVEMENT_PAGE_SIZES.findLast((previous) => previous < size) ?? size;
}

/** Whether the ledger has more than the rows that came: "narrow" when only closer filters can show it. */
export function moreRows(received: number, asked: number): 'none' | 'more' | 'narrow' {
  if (received < asked) return 'none';
  return nextPageSize(asked) === null ? 'narrow' : 'more';
}

/** Business dates, both included. Without them the ledger shows everything. */
export function periodRange(
  period: Period,
  businessDate: string | null | undefined,
): { from?: string; to?: string } {
  if (period === 'all' || !businessDate || utcMidnight(businessDate) === null) return {};
  const days = period === 'today' ? 1 : Number(period);
  return { from: addDaysIso(businessDate, 1 - days), to: businessDate };
}

/** The value of what came in and went out. */
export function movementTotals(rows: readonly Pick<StockMovement, 'value'>[]) {
  const paise = rows.map(({ value }) => paiseOf(value));
  const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
  const into = sum(paise.filter((value) => value > 0));
  const out = sum(paise.filter((value) => value < 0).map(Math.abs));
  return { in: into / 100, out: out / 100, net: (into - out) / 100 };
}
