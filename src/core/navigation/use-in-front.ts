import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';

/** Tells whether the user still looks at the calling screen, for a handler that has waited for a reply. */
export function useInFront(): () => boolean {
  const inFront = useRef(false);
  useFocusEffect(
    useCallback(() => {
      inFront.current = true;
      return () => {
        inFront.current = false;
      };
    }, []),
  );
  return useCallback(() => inFront.current, []);
}
