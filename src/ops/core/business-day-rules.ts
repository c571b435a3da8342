import { amountOf, type Amount } from '@/core/domain/amount';
import { shortDate } from '@/core/format/display';
import type { DailyReportRow, NightAuditPreview } from './records/business-day';
import type { OpsContext } from './records/property';

export interface DaySummary {
  revenue: number;
  roomNights: number;
  roomRevenue: number;
  /** Average daily rate: the room revenue for each room night. */
  adr: number;
  /** In per cent; every day weighs the same. */
  occupancy: number;
  byCategory: Record<string, number>;
  byMethod: Record<string, number>;
}

function sumByKey(maps: Record<string, Amount>[]): Record<string, number> {
  const sums = new Map<string, number>();
  for (const [key, amount] of maps.flatMap((map) => Object.entries(map))) {
    sums.set(key, (sums.get(key) ?? 0) + amountOf(amount));
  }
  return Object.fromEntries(sums);
}

export function summarizeDays(rows: readonly DailyReportRow[]): DaySummary {
  const sumOf = (read: (row: DailyReportRow) => Amount | undefined) =>
    rows.reduce((sum, row) => sum + amountOf(read(row)), 0);
  const roomNights = sumOf((row) => row.occupiedRooms);
  const roomRevenue = sumOf((row) => row.revenueByCategory.room);
  return {
    revenue: sumOf((row) => row.totalRevenue),
    roomNights,
    roomRevenue,
    adr: roomNights ? roomRevenue / roomNights : 0,
    occupancy: rows.length > 0 ? sumOf((row) => row.occupancyPercent) / rows.length : 0,
    byCategory: sumByKey(rows.map((row) => row.revenueByCategory)),
    byMethod: sumByKey(rows.map((row) => row.paymentsByMethod)),
  };
}

/** "on 10 Mar" while the open business day isn't the calendar's. */
export const otherDay = ({
  businessDate,
  calendarDate,
}: Pick<OpsContext, 'businessDate' | 'calendarDate'>) =>
  calendarDate && calendarDate !== businessDate ? `on ${shortDate(businessDate)}` : null;

/** What is still open before the business day is closed. */
export function auditWarnings({
  pendingArrivals,
  overdueDepartures,
  fnb,
}: Pick<NightAuditPreview, 'pendingArrivals' | 'overdueDepartures' | 'fnb'>): string[] {
  const open: [readonly unknown[], string][] = [
    [pendingArrivals, 'arrival(s) not checked in'],
    [overdueDepartures, 'overdue departure(s)'],
    [fnb.unsettledOrders, 'unsettled restaurant order(s)'],
    [fnb.openShifts, 'cashier till(s) still open'],
    [fnb.folioMismatches, 'room-posted order(s) not matching the folio'],
    [fnb.pendingUpiPayments, 'UPI payment(s) waiting for verification'],
  ];
  return open.flatMap(([list, text]) => (list.length > 0 ? [`${list.length} ${text}`] : []));
}
