import { skipToken, useQuery } from '@tanstack/react-query';
import { apiError, isUnanswered } from '@/core/api/api-error';
import { amountOf } from '@/core/domain/amount';
import { quotePayload, stayIssue, type OfflineForm } from '@/core/domain/bookings/offline-booking';
import { useDebounced } from '@/core/query/use-debounced';
import type { OfflineMode } from './offline-form-rules';
import { quote } from './offline-queries';

const FRESH_FOR = 30_000;

/**
 * The server's price of the stay as it stands in the form, asked for once typing rests. `isSent` holds it while the form
 * is being recorded: the rooms that it asks for may be its own by then.
 */
export function useOfflineQuote(
  mode: OfflineMode,
  propertyId: string | undefined,
  form: OfflineForm,
  isSent: boolean,
) {
  const issue = stayIssue(form);
  const stay = issue ? null : JSON.stringify(quotePayload(form));
  const settledStay = useDebounced(stay);
  const isSettled = stay !== null && stay === settledStay;
  const reading = useQuery({
    queryKey: ['offline-booking', 'quote', mode, propertyId, settledStay],
    // Only a form that makes this very stay may answer for it.
    queryFn: isSettled ? () => quote(mode, propertyId, form) : skipToken,
    enabled: !isSent,
    staleTime: FRESH_FOR,
    refetchOnWindowFocus: true,
    retry: false,
  });
  const { data, error, refetch } = reading;
  // A price that could not be read again stays: pressing reads it anyway.
  const isPriced = data !== undefined && (!error || isUnanswered(error));
  const current = isSettled && isPriced ? data : undefined;
  return {
    reading,
    issue,
    quote: current,
    total: current ? amountOf(current.totalAmount) : null,
    currency: data?.currency || 'INR',
    failure: error && !isPriced && apiError(error, 'This stay cannot be priced'),
    /** Only a lost connection is worth another try: a refusal stays one. */
    retry: isSettled && !isSent && isUnanswered(error) ? () => void refetch() : null,
  };
}

export type ShownQuote = ReturnType<typeof useOfflineQuote>;
