import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';

/**
 * Does what follows a reply (leaving, closing, telling) at once while the user looks at the calling screen, else when
 * they come back to it, and never once the caller is gone.
 */
export function useWhenInFront(): (action: () => void) => void {
  const inFront = useRef(false);
  const waiting = useRef<(() => void)[]>([]);
  useFocusEffect(
    useCallback(() => {
      inFront.current = true;
      waiting.current.splice(0).forEach((action) => action());
      return () => {
        inFront.current = false;
      };
    }, []),
  );
  return useCallback((action) => {
    if (inFront.current) action();
    else waiting.current.push(action);
  }, []);
}
