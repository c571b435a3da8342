import { amountOf } from '@/core/domain/amount';
import type { DailyReportRow } from '../../core/records/business-day';

/** For each day the length of its bar in per cent of the best day's. A day of refunds has none. */
export function revenueBars(rows: readonly Pick<DailyReportRow, 'totalRevenue'>[]): number[] {
  const revenues = rows.map(({ totalRevenue }) => amountOf(totalRevenue));
  const best = Math.max(1, ...revenues);
  return revenues.map((revenue) => Math.max(0, Math.round((revenue / best) * 100)));
}
