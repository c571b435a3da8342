import { useFocusEffect } from 'expo-router';
import { useCallback, useId, useSyncExternalStore } from 'react';

/** By code, the screen that was in front last. */
const newest = new Map<string, string>();
const listeners = new Set<() => void>();

function listen(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * A code can be opened again over its own screen. Only one of them may hold the cart: each would order it with a key of
 * its own.
 */
export function useNewestFor(token: string): boolean {
  const screen = useId();
  useFocusEffect(
    useCallback(() => {
      newest.set(token, screen);
      listeners.forEach((listener) => listener());
    }, [token, screen]),
  );
  return useSyncExternalStore(listen, () => newest.get(token) === screen);
}
