import { useQueryClient } from '@tanstack/react-query';
import { useOpenProperty } from '../core/ops-provider';

/**
 * After every change of an order, a ticket, a task, an outlet or a menu: whatever shows food and drink is read again. After
 * one of money or a till `useRefreshProperty`: bills and reports show it too.
 */
export function useRefreshFnb(): () => Promise<void> {
  const queryClient = useQueryClient();
  const { keyFor } = useOpenProperty();
  const prefix = keyFor();
  return () =>
    queryClient.invalidateQueries({
      queryKey: prefix,
      predicate({ queryKey }) {
        const [part, ofMine] = queryKey.slice(prefix.length);
        return /^(fnb|kds)/.test(String(part)) || (part === 'me' && ofMine === 'fnb-tasks');
      },
    });
}
