import type { Reading } from '@/core/query/reading';
import type { CashierShift } from '../../core/records/till';

type Till = CashierShift | null;
type History = CashierShift[] | null;

/** A till with the latest ones of its outlet. It can be counted without those, which are null until they are read. */
export function withHistory(till: Reading<Till>, history: Reading<CashierShift[]>): Reading<[Till, History]> {
  const joined = (
    { data, dataUpdatedAt }: Pick<Reading<Till>, 'data' | 'dataUpdatedAt'>,
    past: Pick<Reading<CashierShift[]>, 'data' | 'isError'>,
  ) => ({
    data:
      data === undefined ? undefined : ([data, past.isError ? null : (past.data ?? null)] as [Till, History]),
    dataUpdatedAt,
  });
  return {
    ...joined(till, history),
    isError: till.isError,
    error: till.error,
    isFetching: till.isFetching,
    async refetch(options) {
      const [now, past] = await Promise.all([till.refetch(options), history.refetch(options)]);
      return { ...joined(now, past), isError: now.isError, error: now.error };
    },
  };
}
