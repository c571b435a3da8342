import {
  useQuery,
  useQueryClient,
  type DefaultError,
  type QueryKey,
  type UseQueryOptions,
} from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';

const RETRY_EVERY = 10_000;

/**
 * A query that rests while its screen is below others. Its data stay, and are read again when it comes back. What could
 * not be read again is tried until it can: nobody should work on an old state, or wait for a button, for good.
 */
function useOptionsInFront<Read, Failure, Data, Key extends QueryKey>(
  options: UseQueryOptions<Read, Failure, Data, Key>,
): UseQueryOptions<Read, Failure, Data, Key> {
  const isInFront = useIsFocused();
  const { refetchInterval: own } = options;
  return {
    ...options,
    staleTime: 0,
    refetchOnWindowFocus: true,
    refetchInterval: (query) =>
      (typeof own === 'function' ? own(query) : own) ||
      (query.state.status === 'error' && query.state.data !== undefined && RETRY_EVERY),
    enabled: isInFront ? options.enabled : false,
  };
}

/**
 * The query with `isOvertaken`. Not in a copy, which would read every member: a component is drawn again only for those that
 * it reads.
 */
function useReading<Read, Failure, Data, Key extends QueryKey>(
  options: UseQueryOptions<Read, Failure, Data, Key>,
) {
  const cache = useQueryClient();
  const result = useQuery(options);
  const isInvalidated = () => cache.getQueryState(options.queryKey)?.isInvalidated === true;
  // Also until the new reading has been drawn: a part of the screen can be drawn before.
  const wasInvalidated = isInvalidated();
  // What can't be read is told elsewhere, and must not hold the buttons with each new attempt.
  const isOvertaken = () =>
    result.isFetching && !result.isError && result.failureCount === 0 && (wasInvalidated || isInvalidated());
  return new Proxy(result, {
    get: (read, name) => (name === 'isOvertaken' ? isOvertaken() : Reflect.get(read, name)),
  }) as typeof result & { isOvertaken: boolean };
}

/**
 * For what people act on: read again whenever its screen opens or comes back to the front and when the app returns. What
 * was read before is there meanwhile.
 */
export function useCurrentQuery<Read, Failure = DefaultError, Data = Read, Key extends QueryKey = QueryKey>(
  options: UseQueryOptions<Read, Failure, Data, Key>,
) {
  return useReading(useOptionsInFront(options));
}

/** The same, and read again every so many seconds. It doesn't insist on a reading that fails: the next one is near. */
export function useLiveQuery<Read, Failure = DefaultError, Data = Read, Key extends QueryKey = QueryKey>(
  options: UseQueryOptions<Read, Failure, Data, Key>,
  seconds: number,
) {
  return useReading({ ...useOptionsInFront(options), refetchInterval: seconds * 1000, retry: false });
}
