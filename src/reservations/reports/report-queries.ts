import { queryOptions } from '@tanstack/react-query';
import { reportsService } from '@/core/domain/bookings/reports-service';
import type { ReportDates } from './report-rules';

export const revenueQuery = (hotelId: string, { startDate, endDate }: ReportDates) =>
  queryOptions({
    queryKey: ['hotelier', 'reports', 'revenue', hotelId, startDate, endDate],
    queryFn: () => reportsService.getRevenueReport(startDate, endDate, hotelId),
  });

export const performanceQuery = (hotelId: string, { startDate, endDate }: ReportDates) =>
  queryOptions({
    queryKey: ['hotelier', 'reports', 'performance', hotelId, startDate, endDate],
    queryFn: () => reportsService.getHotelPerformance(hotelId, startDate, endDate),
  });
