import { queryOptions, type QueryKey } from '@tanstack/react-query';
import { apiStatus } from '@/core/api/api-error';
import { queryClient } from '@/core/api/query-client';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { quotationsService } from '@/core/domain/bookings/quotations-service';
import { BookingStatus } from '@/core/domain/enums';
import { hotelsService, type HotelSearchParams } from '@/core/domain/hotels/hotels-service';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { ratePlansService } from '@/core/domain/hotels/rate-plans-service';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { authService } from '@/core/session/auth-service';

const statsUnder = (queryKey: QueryKey) =>
  queryOptions({ queryKey, queryFn: () => bookingsService.getStats() });

const quotationsUnder = (queryKey: QueryKey) =>
  queryOptions({ queryKey, queryFn: () => quotationsService.findAll() });

export const homeStatsQuery = statsUnder(['agent', 'booking-stats']);
export const homeQuotationsQuery = quotationsUnder(['agent', 'quotations']);
export const reportStatsQuery = statsUnder(['agent', 'reports', 'booking-stats']);
export const reportQuotationsQuery = quotationsUnder(['agent', 'reports', 'quotations']);
export const quotationListQuery = quotationsUnder(['agent', 'quotations', 'list']);

/** Null once it has been deleted. */
export const quotationQuery = (id: string) =>
  queryOptions({
    queryKey: ['agent', 'quotation', id],
    queryFn: () =>
      quotationsService.findOne(id).catch((failure) => {
        if (apiStatus(failure) === 404) return null;
        throw failure;
      }),
    enabled: id !== '',
  });

export const bookingQuery = (id: string) =>
  queryOptions({
    queryKey: ['agent', 'booking', id],
    queryFn: () => bookingsService.findOne(id),
    enabled: id !== '',
  });

/** The latest bookings, as many as the platform gives at once. */
export const bookingListQuery = (status?: BookingStatus) =>
  queryOptions({
    queryKey: ['agent', 'bookings', status],
    queryFn: () => bookingsService.findAll({ status, limit: 50 }),
  });

/** The booking that an invoice is made of. */
export const invoiceQuery = (bookingId: string) =>
  queryOptions({
    queryKey: ['agent', 'invoice', bookingId],
    queryFn: () => bookingsService.findOne(bookingId),
    enabled: bookingId !== '',
  });

export const INVOICES_A_PAGE = 15;

export const invoiceListQuery = (status: BookingStatus, page: number, search: string) =>
  queryOptions({
    queryKey: ['agent', 'invoices', status, page, search],
    queryFn: () =>
      bookingsService.findAll({ status, page, limit: INVOICES_A_PAGE, search: search || undefined }),
  });

export const calendarHotelsQuery = queryOptions({
  queryKey: ['agent-calendar-hotels'],
  queryFn: async () => (await hotelsService.findAll({ limit: 100 })).data,
});

export const calendarQuery = (hotelId: string, firstDay: string, lastDay: string) =>
  queryOptions({
    queryKey: ['agent-calendar-matrix', hotelId, firstDay, lastDay, 'all'],
    queryFn: () => inventoryService.getHotelCalendarMatrix(hotelId, firstDay, lastDay),
    enabled: hotelId !== '',
  });

export const hotelSearchQuery = (search: HotelSearchParams) =>
  queryOptions({
    queryKey: ['agent', 'hotels', 'search', search],
    queryFn: async () => (await hotelsService.search(search)).data,
  });

/** The hotels that an agent can book for a client. */
export const bookableHotelsQuery = queryOptions({
  queryKey: ['agent', 'hotels', 'selection'],
  queryFn: async () => (await hotelsService.findAll({ limit: 500 })).data,
});

export const bookableRoomsQuery = (hotelId: string) =>
  queryOptions({
    queryKey: ['agent', 'rooms', hotelId],
    queryFn: () => roomsService.findByHotel(hotelId),
    enabled: hotelId !== '',
  });

export const bookablePlansQuery = (roomId: string) =>
  queryOptions({
    queryKey: ['agent', 'ratePlans', roomId],
    queryFn: () => ratePlansService.findByRoom(roomId),
    enabled: roomId !== '',
  });

export const quotableHotelsQuery = queryOptions({
  queryKey: ['hotels', 'for-quote'],
  queryFn: async () => (await hotelsService.findAll({ limit: 50 })).data,
});

export const quotableRoomsQuery = (hotelId: string) =>
  queryOptions({
    queryKey: ['rooms', hotelId],
    queryFn: () => roomsService.findByHotel(hotelId),
    enabled: hotelId !== '',
  });

export const quotablePlansQuery = (hotelId: string) =>
  queryOptions({
    queryKey: ['rate-plans', hotelId],
    queryFn: () => ratePlansService.findByHotel(hotelId),
    enabled: hotelId !== '',
  });

/** The signed-in user, with the agency's details. */
export const agencyProfileQuery = (userId: string | undefined) =>
  queryOptions({
    queryKey: ['agent', 'profile', userId],
    queryFn: () => authService.getProfile(),
    enabled: !!userId,
  });

async function refresh(kinds: string[]): Promise<void> {
  await Promise.all(kinds.map((kind) => queryClient.invalidateQueries({ queryKey: ['agent', kind] })));
}

/** To be called after every booking, payment and cancellation, also one whose reply was lost. */
export const refreshBookings = () =>
  refresh(['bookings', 'booking', 'invoices', 'invoice', 'booking-stats', 'reports']);

/** To be called after every change of a quotation, also one whose reply was lost; after a conversion both. */
export const refreshQuotations = () => refresh(['quotations', 'quotation', 'reports']);

/** The same for a quotation that has been deleted, which can't be read again. */
export const refreshQuotationLists = () => refresh(['quotations', 'reports']);
