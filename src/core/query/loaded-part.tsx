import { createContext, use, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadError } from '@/core/ui/screen/load-error';
import { Loaded } from './loaded';
import type { Reading } from './reading';

interface Failure {
  title: string;
  error: unknown;
  retry: () => unknown;
}

/** Takes a failure, and gives what withdraws it. */
const Report = createContext<((failure: Failure) => () => void) | null>(null);

/**
 * For a screen made of parts that each read for themselves. Wrap them in `Parts`, and give `notice` to the screen: what
 * could not be read again stands there, once, instead of pushing down what people are about to tap.
 */
export function useParts() {
  const [failures, setFailures] = useState<Failure[]>([]);
  const [report] = useState(() => (failure: Failure) => {
    setFailures((others) => [...others, failure]);
    return () => setFailures((all) => all.filter((one) => one !== failure));
  });
  const [first] = failures;
  const notice = first && (
    <LoadError
      title={first.title}
      error={first.error}
      onRetry={() => failures.forEach(({ retry }) => void retry())}
    />
  );
  return { notice, report };
}

export function Parts({
  report,
  children,
}: Pick<ReturnType<typeof useParts>, 'report'> & { children: ReactNode }) {
  return <Report value={report}>{children}</Report>;
}

interface LoadedPartProps<Data> {
  query: Reading<Data>;
  failed: string;
  /** How high it is about, so that what stands below it hardly moves once it has loaded. */
  height: number;
  children: (data: Data) => ReactNode;
}

/** The same as `Loaded`, in one of a screen's `Parts`. */
export function LoadedPart<Data>({ query, failed, height, children }: LoadedPartProps<Data>) {
  const report = use(Report);
  const { data, isError, isFetching, error } = query;
  const isOld = isError && data !== undefined;
  const reportNow = useEffectEvent(() => report?.({ title: failed, error, retry: () => query.refetch() }));
  useEffect(() => (isOld ? reportNow() : undefined), [isOld]);

  const isLoading = data === undefined && (isFetching || !isError);
  return (
    <View style={isLoading && [styles.loading, { height }]}>
      <Loaded query={query} failed={failed} loading="" quiet={report !== null}>
        {children}
      </Loaded>
    </View>
  );
}

const styles = StyleSheet.create({ loading: { justifyContent: 'center', overflow: 'hidden' } });
