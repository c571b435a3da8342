import { skipToken } from '@tanstack/react-query';
import { useLiveQuery } from '@/core/query/use-current-query';
import { useOps } from '../ops-provider';
import { opsService } from '../ops-service';

/** What the signed-in user serves and delivers at the open property; the alert and the screens share one reading. */
export function useMyFnbTasks() {
  const { propertyId, scope, keyFor } = useOps();
  return useLiveQuery(
    {
      queryKey: keyFor('me', 'fnb-tasks'),
      queryFn: propertyId && scope ? () => opsService.myFnbTasks(propertyId) : skipToken,
    },
    8,
  );
}
