import { createContext, use, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { StyleSheet, View, type LayoutRectangle } from 'react-native';
import { keepHeight, knownHeight } from '@/core/device/part-heights';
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

/** How often a part has changed its height, and so moved what stands below it. */
const Moves = createContext({ count: 0, add: () => {} });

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
  const [count, setCount] = useState(0);
  const [add] = useState(() => () => setCount((before) => before + 1));
  return (
    <Report value={report}>
      <Moves value={{ count, add }}>{children}</Moves>
    </Report>
  );
}

/** Ways on that stand below a screen's parts: where those have just moved them, no tap hits the wrong one. */
export function BelowParts({ children }: { children: ReactNode }) {
  const isResting = useJustChanged(use(Moves).count);
  // Android would else take this view out of the screen whenever it doesn't rest, and build in all links anew.
  return (
    <View collapsable={false} style={isResting && styles.resting}>
      {children}
    </View>
  );
}

interface LoadedPartProps<Data> {
  query: Reading<Data>;
  failed: string;
  /** Of its own in the whole app: while it loads, it takes the room that it took when the user last saw it. */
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
  const moves = use(Moves);
  const userId = useAuth().user?.id ?? '';
  const [room, setRoom] = useState(() => knownHeight(userId, name) ?? height);
  const { data, isError, isFetching, error } = query;
  const isOld = isError && data !== undefined;
  const reportNow = useEffectEvent(() => report?.({ title: failed, error, retry: () => query.refetch() }));
  useEffect(() => (isOld ? reportNow() : undefined), [isOld]);

  const isLoading = data === undefined && (isFetching || !isError);
  function keepRoom({ width, height: taken }: LayoutRectangle) {
    // Below another screen, it is hidden and has no size at all. Parts of a point are rounding.
    if (isLoading || width === 0 || Math.abs(taken - room) < 1) return;
    setRoom(taken);
    // What stands there in its place when it fails is no measure for the next visit.
    if (data !== undefined) keepHeight(userId, name, taken);
    moves.add();
  }

  return (
    <View
      onLayout={({ nativeEvent }) => keepRoom(nativeEvent.layout)}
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
