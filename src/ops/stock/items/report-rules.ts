import { amountOf } from '@/core/domain/amount';
import type { StockSummary } from '../../core/records/stock';

export const REPORT_PERIODS = [
  { value: '7', label: '7 days' },
  { value: '30', label: '30 days' },
] as const;
export type ReportPeriod = (typeof REPORT_PERIODS)[number]['value'];

/** What was written off costs most first, as positive figures. */
export function mostWasted(items: StockSummary['items']) {
  return items
    .flatMap(({ name, unit, movements: { wastage } }) =>
      wastage ? [{ name, unit, quantity: -amountOf(wastage.quantity), value: -amountOf(wastage.value) }] : [],
    )
    .sort((one, other) => other.value - one.value)
    .slice(0, 10);
}
