import { useQueryClient } from '@tanstack/react-query';
import { useOpenProperty } from '../../core/ops-provider';

/** The board, requests, report and log show the same hours: for every write to them. */
export function useRefreshAttendance(): () => Promise<void> {
  const queryClient = useQueryClient();
  const { keyFor } = useOpenProperty();
  return () => queryClient.invalidateQueries({ queryKey: keyFor('attendance') });
}
