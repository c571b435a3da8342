import { skipToken } from '@tanstack/react-query';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { useLiveQuery } from '@/core/query/use-current-query';
import { useOps } from '../ops-provider';
import { opsService } from '../ops-service';
import type { NewOrdersFeed } from '../records/guest-orders';
import { nextSince } from './new-order-rules';

/** What guests have ordered lately, and the orders that wait for somebody to serve them. */
export function useNewOrders() {
  const { propertyId, can, keyFor } = useOps();
  const queryKey = keyFor('fnb', 'new-orders');
  return useLiveQuery(
    {
      queryKey,
      // Asks from the last reply that has arrived: one that was given up or lost moves nothing on, and no order is missed.
      queryFn: propertyId
        ? ({ client }) =>
            opsService.newGuestOrders(
              propertyId,
              nextSince(client.getQueryData<NewOrdersFeed>(queryKey)?.serverTime),
            )
        : skipToken,
      enabled: can(PERMS.FNB_DISPATCH),
    },
    10,
  );
}
