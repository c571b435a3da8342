import { queryOptions } from '@tanstack/react-query';
import { apiStatus, mayHaveArrived } from '@/core/api/api-error';
import type { SharedQuote } from './shared-quote-rules';
import { sharedQuoteService } from './shared-quote-service';

/** Links of the quotations that the guest has declined without getting an answer. */
const mayBeDeclined = new Set<string>();

export async function declineQuote(token: string): Promise<SharedQuote> {
  try {
    return await sharedQuoteService.decline(token);
  } catch (failure) {
    if (mayHaveArrived(failure)) mayBeDeclined.add(token);
    throw failure;
  }
}

export const sharedQuoteQuery = (token: string) =>
  queryOptions({
    queryKey: ['shared-quote', token],
    async queryFn({ client, queryKey }): Promise<SharedQuote> {
      try {
        return await sharedQuoteService.get(token);
      } catch (failure) {
        // The link of a declined quotation has ended, and says only that.
        const known = client.getQueryData<SharedQuote>(queryKey);
        if (!known || apiStatus(failure) !== 410 || !mayBeDeclined.has(token)) throw failure;
        return { ...known, status: 'CANCELLED' };
      }
    },
    // A declined quotation stays on screen, but its link has ended.
    enabled: ({ state }) => state.data?.status !== 'CANCELLED',
    retry: false,
  });
