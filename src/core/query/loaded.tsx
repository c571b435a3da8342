import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { LoadError } from '@/core/ui/screen/load-error';
import { Loading } from '@/core/ui/screen/loading';
import type { Reading } from './reading';

interface LoadedProps<Data> {
  query: Reading<Data>;
  /** What it says when reading fails: "Could not load the rack". */
  failed: string;
  /** Reads as it opens, and shows nothing older: for a form, and for a panel that money or rooms depend on. */
  afresh?: boolean;
  /** The screen's `notice` already says when the data could not be read again. */
  quiet?: boolean;
  loading?: string;
  /** Around the spinner or the reason, where the content is a whole screen. */
  frame?: (state: ReactNode) => ReactNode;
  /** `LoadErrorCard` on pages for guests, `LinkLoadError` on those that a link opens. */
  Failure?: typeof LoadError;
  children: (data: Data) => ReactNode;
}

/** A spinner, the reason with "Retry", or the content; which then stays, whatever later readings do. */
export function Loaded<Data>({
  query,
  failed,
  afresh = false,
  quiet = false,
  loading,
  frame = (state) => state,
  Failure = LoadError,
  children,
}: LoadedProps<Data>) {
  const [since] = useState(() => (afresh ? Date.now() : 0));
  const readNow = useEffectEvent(() => void query.refetch({ cancelRefetch: false }));
  useEffect(() => {
    if (since) readNow();
  }, [since]);

  const { data, isError, isFetching, error, refetch } = query;
  const failure = isError && <Failure title={failed} error={error} onRetry={() => refetch()} />;
  if (data === undefined || query.dataUpdatedAt < since) {
    return frame(isFetching || !failure ? <Loading label={loading} /> : failure);
  }
  return (
    <>
      {!quiet && failure}
      {children(data)}
    </>
  );
}

/** For the `notice` of a screen: what it shows could not be read again. */
export function refreshFailure(
  query: Reading<unknown>,
  failed: string,
  Failure: typeof LoadError = LoadError,
): ReactNode {
  if (!query.isError || query.data === undefined) return null;
  return <Failure title={failed} error={query.error} onRetry={() => query.refetch()} />;
}
