import { useQuery, type DefaultError, type QueryKey, type UseQueryOptions } from '@tanstack/react-query';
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
 * For what people act on: read again whenever its screen opens or comes back to the front and when the app returns. What
 * was read before is there meanwhile.
 */
export function useCurrentQuery<Read, Failure = DefaultError, Data = Read, Key extends QueryKey = QueryKey>(
  options: UseQueryOptions<Read, Failure, Data, Key>,
) {
  return useQuery(useOptionsInFront(options));
}

/** The same, and read again every so many seconds. It doesn't insist on a reading that fails: the next one is near. */
export function useLiveQuery<Read, Failure = DefaultError, Data = Read, Key extends QueryKey = QueryKey>(
  options: UseQueryOptions<Read, Failure, Data, Key>,
  seconds: number,
) {
  return useQuery({ ...useOptionsInFront(options), refetchInterval: seconds * 1000, retry: false });
}
