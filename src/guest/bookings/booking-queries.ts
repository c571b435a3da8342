import { queryOptions, type QueryClient } from '@tanstack/react-query';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { paymentsService } from '@/core/domain/bookings/payments-service';
import { BookingStatus } from '@/core/domain/enums';
import { accessProof } from '@/core/payment/payment-rules';
import { bookingAccessStorage } from '@/core/session/storage';

export function myBookingsQuery(userId: string | undefined) {
  return queryOptions({
    queryKey: ['bookings', 'my-bookings', userId],
    queryFn: async () => (await bookingsService.findAll({ limit: 50 })).data,
    enabled: !!userId,
  });
}

/** The token that the phone keeps for a booking made on it; an empty text when there is none. */
export function bookingTokenQuery(reference: string) {
  return queryOptions({
    queryKey: ['booking-access-token', reference],
    queryFn: async () => (await bookingAccessStorage.get(reference)) ?? '',
    enabled: reference !== '',
  });
}

export function bookingQuery(reference: string, guestEmail: string, accessToken: string | undefined) {
  return queryOptions({
    queryKey: ['booking', 'reference', reference, guestEmail, accessToken],
    queryFn: () =>
      bookingsService.findByReference(reference, guestEmail || undefined, accessToken || undefined),
    enabled: reference !== '' && accessToken !== undefined,
  });
}

export function paymentStatusQuery(bookingId: string, guestEmail = '', accessToken = '') {
  return queryOptions({
    queryKey: ['booking-payment-status', bookingId, guestEmail, accessToken],
    queryFn: () => paymentsService.getBookingPaymentStatus(bookingId, accessProof(accessToken, guestEmail)),
    enabled: bookingId !== '',
    retry: false,
    // A guest who is told that a payment may still arrive opens it to see whether it has.
    staleTime: 0,
  });
}

/** What was read before a verified payment would deny it, for as long as it can't be read again. */
export function forgetPaymentStatus(cache: QueryClient, bookingId: string): void {
  void cache.resetQueries({ queryKey: ['booking-payment-status', bookingId] });
}

/** The platform has cancelled the booking, whether or not it can be read again. */
export function showAsCancelled(cache: QueryClient, bookingId: string): void {
  const cancelled = (booking: Booking): Booking =>
    booking.id === bookingId ? { ...booking, status: BookingStatus.CANCELLED } : booking;
  cache.setQueriesData<Booking>(
    { queryKey: ['booking', 'reference'] },
    (booking) => booking && cancelled(booking),
  );
  cache.setQueriesData<Booking[]>({ queryKey: ['bookings', 'my-bookings'] }, (list) => list?.map(cancelled));
}

/** After every payment and cancellation: the guest's list, the booking and its payment state are read again. */
export async function refreshBooking(cache: QueryClient, bookingId: string): Promise<void> {
  const changed = [['bookings'], ['booking', 'reference'], ['booking-payment-status', bookingId]];
  await Promise.all(changed.map((queryKey) => cache.invalidateQueries({ queryKey })));
}
