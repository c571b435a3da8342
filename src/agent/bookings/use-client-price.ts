import { keepPreviousData, skipToken, useQuery } from '@tanstack/react-query';
import { isUnanswered } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { bookingsService, type StayRequest } from '@/core/domain/bookings/bookings-service';
import { useDebounced } from '@/core/query/use-debounced';

const QUIET_TIME = 400;

/**
 * The platform's price of a stay, asked for once the agent pauses. It rests while the stay is being booked: the rooms that
 * it asks for may be taken by that very booking.
 */
export function useClientPrice(stay: StayRequest | null, isBooking: boolean) {
  const wanted = stay && JSON.stringify(stay);
  const settled = useDebounced(wanted, QUIET_TIME);
  const isSettled = wanted === settled;
  const query = useQuery({
    queryKey: ['agent', 'price', settled],
    queryFn: stay && isSettled && !isBooking ? () => bookingsService.calculateStayPricing(stay) : skipToken,
    placeholderData: keepPreviousData,
    staleTime: 0,
    gcTime: 0,
    refetchOnWindowFocus: true,
    retry: false,
  });
  const { data, error, isFetching, isPlaceholderData, refetch } = query;
  const isPricing = !!stay && (!isSettled || isFetching);
  // Without a connection the last price holds: the booking is compared with it.
  const price = (stay && (!error || isUnanswered(error)) && data) || null;
  return {
    /** While `isPricing`, it may be that of the stay before the last change. */
    price,
    isPricing,
    /** The price of exactly this stay, which alone may be booked. */
    currentPrice: isPricing || isPlaceholderData ? null : price,
    error: error && !isPricing ? readableError(error, 'Could not price this stay.') : null,
    /** Only a lost connection is worth another try: a refusal stays one. */
    retry: isUnanswered(error) ? () => void refetch() : null,
  };
}

export type ClientPrice = ReturnType<typeof useClientPrice>;
