import { useSyncExternalStore } from 'react';
import { useAuth } from '@/core/session/session-provider';
import { keptAttempts, listen, type Target } from './kept-attempts';

/**
 * A `useState` that outlives its screen, for the signed-in user: `undefined` forgets it. What has to outlive the app too
 * goes through `keptAttempts.store`.
 */
export function useLastingState<Value>(target: Target) {
  const userId = useAuth().user?.id ?? '';
  const now = () => keptAttempts.get<Value>(userId, target);
  return {
    value: useSyncExternalStore(listen, now),
    /** For what runs on after the drawing that began it. */
    now,
    set(value: Value | undefined) {
      if (value === undefined) keptAttempts.drop(userId, target);
      else keptAttempts.keep(userId, target, value);
    },
  };
}
