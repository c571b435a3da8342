import { createContext, use, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { readHeights, writeHeights, type Heights } from '@/core/device/part-heights';
import { useAuth } from '@/core/session/session-provider';
import { LoadError } from '@/core/ui/screen/load-error';
import { useJustChanged } from '@/core/write/use-just-changed';
import { Loaded } from './loaded';
import type { Reading } from './reading';

interface Failure {
  title: string;
  error: unknown;
  retry: () => unknown;
}

/** Takes a failure, and gives what withdraws it. */
const Report = createContext<((failure: Failure) => () => void) | null>(null);

const Places = createContext<{ heights: Heights; keep: (part: string, height: number) => void }>({
  heights: {},
  keep: () => {},
});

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
  const userId = useAuth().user?.id ?? '';
  const [heights, setHeights] = useState(() => readHeights(userId));
  const [keep] = useState(() => (part: string, height: number) => {
    // Parts of a point are rounding.
    setHeights((all) => (Math.abs((all[part] ?? -1) - height) < 1 ? all : { ...all, [part]: height }));
  });
  useEffect(() => writeHeights(userId, heights), [userId, heights]);

  return (
    <Report value={report}>
      <Places value={{ heights, keep }}>{children}</Places>
    </Report>
  );
}

/** Ways on that stand below a screen's parts: where those have just pushed them, no tap hits the wrong one. */
export function BelowParts({ children }: { children: ReactNode }) {
  const isResting = useJustChanged(use(Places).heights);
  return <View style={isResting && styles.resting}>{children}</View>;
}

interface LoadedPartProps<Data> {
  query: Reading<Data>;
  failed: string;
  /** Among the screen's parts. While it loads, it takes the room that it took when it was last seen. */
  name: string;
  /** How high it is about, for the first time. */
  height: number;
  children: (data: Data) => ReactNode;
}

/** Lower than this, there is no room for a spinner's caption. */
const CAPTIONED = 130;

/** The same as `Loaded`, in one of a screen's `Parts`. What stands below it keeps its place while it loads. */
export function LoadedPart<Data>({ query, failed, name, height, children }: LoadedPartProps<Data>) {
  const report = use(Report);
  const { heights, keep } = use(Places);
  const { data, isError, isFetching, error } = query;
  const isOld = isError && data !== undefined;
  const reportNow = useEffectEvent(() => report?.({ title: failed, error, retry: () => query.refetch() }));
  useEffect(() => (isOld ? reportNow() : undefined), [isOld]);

  const isLoading = data === undefined && (isFetching || !isError);
  const room = heights[name] ?? height;
  return (
    <View
      onLayout={({ nativeEvent }) => !isLoading && keep(name, nativeEvent.layout.height)}
      style={isLoading && [styles.loading, { height: room }]}
    >
      <Loaded
        query={query}
        failed={failed}
        loading={room < CAPTIONED ? '' : undefined}
        quiet={report !== null}
      >
        {children}
      </Loaded>
    </View>
  );
}

const styles = StyleSheet.create({
  resting: { pointerEvents: 'none' },
  loading: { justifyContent: 'center', overflow: 'hidden' },
});
