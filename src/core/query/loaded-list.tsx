import type { ComponentProps, ReactNode } from 'react';
import { OpsList } from '@/core/ui/screen/ops-list';
import { Loaded, refreshFailure } from './loaded';
import type { Reading } from './reading';
import { usePull } from './use-pull';

interface LoadedListProps<Data, Item>
  extends
    Omit<ComponentProps<typeof OpsList<Item>>, 'empty'>,
    Pick<ComponentProps<typeof Loaded>, 'failed' | 'loading' | 'Failure'> {
  query: Reading<Data>;
  /** What it says in place of `failed` while older data are shown. */
  refreshFailed?: string;
  /** What it says when nothing is listed. */
  empty: ReactNode | ((data: Data) => ReactNode);
}

/** A screen that lists what a query reads. Pulling it down reads again, and what went wrong stands in it. */
export function LoadedList<Data, Item>({
  query,
  failed,
  refreshFailed = failed,
  loading,
  Failure,
  notice,
  empty,
  ...list
}: LoadedListProps<Data, Item>) {
  return (
    <OpsList
      {...usePull(query.refetch)}
      {...list}
      notice={
        <>
          {notice}
          {refreshFailure(query, refreshFailed)}
        </>
      }
      empty={
        <Loaded query={query} failed={failed} loading={loading} Failure={Failure} quiet>
          {typeof empty === 'function' ? empty : () => empty}
        </Loaded>
      }
    />
  );
}
