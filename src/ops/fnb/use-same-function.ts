import { useCallback, useEffect, useRef } from 'react';

/** One and the same function at every drawing, so that a list draws only those of its rows that have changed. */
export function useSameFunction<Given>(run: (given: Given) => void): (given: Given) => void {
  const latest = useRef(run);
  useEffect(() => {
    latest.current = run;
  });
  return useCallback((given: Given) => latest.current(given), []);
}
