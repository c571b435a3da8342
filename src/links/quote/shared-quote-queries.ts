import { queryOptions } from '@tanstack/react-query';
import { sharedQuoteService } from './shared-quote-service';

export const sharedQuoteQuery = (token: string) =>
  queryOptions({
    queryKey: ['shared-quote', token],
    queryFn: () => sharedQuoteService.get(token),
    // A declined quotation stays on screen, but its link has ended.
    enabled: ({ state }) => state.data?.status !== 'CANCELLED',
    retry: false,
  });
