import { api } from '../../api/api-client';
import { listOf } from '../../api/replies';
import { pathSegment } from '../../api/path-segment';
import type { Amount } from '../amount';

export interface PlatformKpis {
  totalHotels?: number;
  activeHotels?: number;
  pendingApprovals?: number;
  totalBookings?: number;
  totalUsers?: number;
  totalRevenue?: Amount;
}

/** `revenue` and `bookingsCount` stand in for totals that are missing. */
export interface RevenueReport {
  totalRevenue?: Amount;
  revenue?: Amount;
  totalBookings?: number;
  bookingsCount?: number;
}

/** In percent, or a text to show as it is; `occupancy` stands in for a missing `occupancyRate`. */
export interface HotelPerformance {
  occupancyRate?: number | string;
  occupancy?: number | string;
}

export const reportsService = {
  async getAdminDashboard(): Promise<PlatformKpis> {
    return (await api.get<PlatformKpis>('/reports/admin/dashboard')).data;
  },

  async getOccupancyReport(): Promise<unknown> {
    return (await api.get<unknown>('/reports/admin/occupancy')).data;
  },

  async getAdminNotifications(): Promise<unknown[]> {
    return listOf((await api.get<unknown[]>('/reports/admin/notifications')).data);
  },

  async getRevenueReport(startDate: string, endDate: string, hotelId?: string): Promise<RevenueReport> {
    const params = { startDate, endDate, hotelId };
    return (await api.get<RevenueReport>('/reports/revenue', { params })).data;
  },

  async getHotelPerformance(hotelId: string, startDate: string, endDate: string): Promise<HotelPerformance> {
    const params = { startDate, endDate };
    const path = `/reports/hotel/${pathSegment(hotelId)}/performance`;
    return (await api.get<HotelPerformance>(path, { params })).data;
  },
};
