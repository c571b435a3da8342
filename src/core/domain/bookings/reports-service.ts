import { api } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { listOf, recordOf } from '../../api/replies';
import type { Amount } from '../amount';

export interface PlatformKpis {
  totalHotels?: number | null;
  activeHotels?: number | null;
  pendingApprovals?: number | null;
  totalBookings?: number | null;
  totalUsers?: number | null;
  totalRevenue?: Amount | null;
}

/** `revenue` and `bookingsCount` stand in for totals that are missing. */
export interface RevenueReport {
  totalRevenue?: Amount | null;
  revenue?: Amount | null;
  totalBookings?: number | null;
  bookingsCount?: number | null;
}

/** In percent, or a text to show as it is; `occupancy` stands in for a missing `occupancyRate`. */
export interface HotelPerformance {
  occupancyRate?: number | string | null;
  occupancy?: number | string | null;
}

export const reportsService = {
  async getAdminDashboard(): Promise<PlatformKpis> {
    return recordOf((await api.get<PlatformKpis>('/reports/admin/dashboard')).data, {});
  },

  async getOccupancyReport(): Promise<unknown> {
    return (await api.get<unknown>('/reports/admin/occupancy')).data;
  },

  async getAdminNotifications(): Promise<unknown[]> {
    return listOf((await api.get<unknown[]>('/reports/admin/notifications')).data);
  },

  async getRevenueReport(startDate: string, endDate: string, hotelId?: string): Promise<RevenueReport> {
    const params = { startDate, endDate, hotelId };
    return recordOf((await api.get<RevenueReport>('/reports/revenue', { params })).data, {});
  },

  async getHotelPerformance(hotelId: string, startDate: string, endDate: string): Promise<HotelPerformance> {
    const params = { startDate, endDate };
    const path = `/reports/hotel/${pathSegment(hotelId)}/performance`;
    return recordOf((await api.get<HotelPerformance>(path, { params })).data, {});
  },
};
