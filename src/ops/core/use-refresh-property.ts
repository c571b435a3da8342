import { useQueryClient } from '@tanstack/react-query';
import { useOps } from './ops-provider';

/**
 * Reads again all that the user's screens show of the property, for a write at the front desk and any other that money
 * or several departments depend on. The user's rights and the business date are left out, as the screen would give way to
 * a failure to read them.
 */
export function useRefreshProperty(): () => Promise<void> {
  const queryClient = useQueryClient();
  const { keyFor } = useOps();
  const context = keyFor('context');
  return () =>
    queryClient.invalidateQueries({
      queryKey: keyFor(),
      predicate: ({ queryKey }) => queryKey[context.length - 1] !== context.at(-1),
    });
}
