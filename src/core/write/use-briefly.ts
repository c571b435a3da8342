import { useEffect, useState } from 'react';

/** In milliseconds. */
const LONGEST = 3000;

/**
 * `isOn`, but for no longer than somebody waits for a button without being told why: a reading can hang for half a minute.
 * Whoever presses then does so from the old picture: where that would say something false, use `isOvertaken` itself.
 */
export function useBriefly(isOn: boolean): boolean {
  const [isOver, setIsOver] = useState(false);
  if (isOver && !isOn) setIsOver(false);
  useEffect(() => {
    if (!isOn) return;
    const timer = setTimeout(() => setIsOver(true), LONGEST);
    return () => clearTimeout(timer);
  }, [isOn]);
  return isOn && !isOver;
}
