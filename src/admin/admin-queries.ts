import { queryOptions, type QueryKey } from '@tanstack/react-query';
import { queryClient } from '@/core/api/query-client';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { reportsService } from '@/core/domain/bookings/reports-service';
import { HotelStatus } from '@/core/domain/enums';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { refreshHotels } from '@/properties/refresh-hotels';

export const dashboardFiguresQuery = queryOptions({
  queryKey: ['admin', 'dashboard-kpis'],
  queryFn: reportsService.getAdminDashboard,
});

export const analyticsQuery = queryOptions({
  queryKey: ['admin', 'reports', 'kpis'],
  queryFn: reportsService.getAdminDashboard,
});

export const pendingHotelsQuery = queryOptions({
  queryKey: ['admin', 'pending-hotels'],
  queryFn: () => hotelsService.findAll({ status: HotelStatus.PENDING_APPROVAL, limit: 5 }),
});

export const latestBookingsQuery = queryOptions({
  queryKey: ['admin', 'recent-bookings'],
  queryFn: () => bookingsService.findAll({ limit: 5 }),
});

async function refresh(...keys: QueryKey[]): Promise<void> {
  await Promise.all(keys.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
}

const FIGURES: QueryKey[] = [
  ['admin', 'dashboard-kpis'],
  ['admin', 'reports'],
];

// One for each kind of record, to be called after every change that the administrator makes to one.

export async function refreshModeratedHotels(): Promise<void> {
  await Promise.all([refreshHotels(), refresh(...FIGURES)]);
}

export const refreshPlatformBookings = () =>
  refresh(['admin', 'bookings'], ['admin', 'booking'], ['admin', 'recent-bookings'], ...FIGURES);

export const refreshUsers = () => refresh(['admin', 'users'], ['admin', 'user'], ...FIGURES);

export const refreshPlatformPricing = () => refresh(['admin', 'pricing-settings']);

export const refreshReviews = () => refresh(['admin', 'reviews']);
