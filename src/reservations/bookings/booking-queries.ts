import { queryOptions } from '@tanstack/react-query';
import { queryClient } from '@/core/api/query-client';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import type { StatusTab } from './booking-rules';

export const bookingQuery = (id: string) =>
  queryOptions({
    queryKey: ['hotelier', 'booking', id],
    queryFn: () => bookingsService.findOne(id),
  });

export const LISTED_BOOKINGS = 50;

export const bookingListQuery = (tab: StatusTab, search: string) =>
  queryOptions({
    queryKey: ['hotelier', 'bookings', tab, search],
    queryFn: async () => {
      const status = tab === 'all' ? undefined : tab;
      const list = await bookingsService.findAll({
        status,
        search: search.trim() || undefined,
        limit: LISTED_BOOKINGS,
      });
      return list.data;
    },
    // While somebody types, the list stands still until the next one is there. That one was empty says nothing of the next.
    placeholderData: (shown: Booking[] | undefined, query) =>
      query?.queryKey[2] === tab && shown?.length ? shown : undefined,
  });

export const recentBookingsQuery = queryOptions({
  queryKey: ['hotelier', 'dashboard-bookings'],
  queryFn: () => bookingsService.findAll({ limit: 5 }),
});

/** The guests are found in the latest bookings, as many as the platform gives at once. */
export const GUEST_BOOKINGS = 200;

export const guestBookingsQuery = queryOptions({
  queryKey: ['hotelier', 'guests-bookings'],
  queryFn: () => bookingsService.findAll({ limit: GUEST_BOOKINGS }),
});

/** To be called after every change of a hotel's booking, also one that may have been lost. */
export async function refreshBookings(id: string): Promise<void> {
  const changed = [['booking', id], ['bookings'], ['dashboard-bookings'], ['guests-bookings']];
  await Promise.all(changed.map((key) => queryClient.invalidateQueries({ queryKey: ['hotelier', ...key] })));
}
