import { amountOf } from '@/core/domain/amount';
import type { HotelPerformance, RevenueReport } from '@/core/domain/bookings/reports-service';

export const PERIODS = [
  { value: '30', label: 'Last 30 Days' },
  { value: '90', label: 'Last 90 Days' },
  { value: '365', label: 'Past Year' },
] as const;
export type Period = (typeof PERIODS)[number]['value'];

export interface ReportDates {
  startDate: string;
  endDate: string;
}

/** Days of the universal calendar, as the platform counts them. */
export function reportDates(period: Period, now: Date): ReportDates {
  const start = new Date(now);
  start.setDate(start.getDate() - Number(period));
  const dayOf = (point: Date) => point.toISOString().slice(0, 10);
  return { startDate: dayOf(start), endDate: dayOf(now) };
}

export function reportFigures(income: RevenueReport = {}, performance: HotelPerformance = {}) {
  const revenue = amountOf(income.totalRevenue ?? income.revenue);
  const bookings = income.totalBookings ?? income.bookingsCount ?? 0;
  const occupancy = performance.occupancyRate ?? performance.occupancy ?? 0;
  return {
    revenue,
    bookings,
    averageRate: bookings > 0 ? revenue / bookings : 0,
    occupancy: typeof occupancy === 'number' ? `${Math.round(occupancy)}%` : occupancy,
  };
}
