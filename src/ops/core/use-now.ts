import { useEffect, useState } from 'react';

/** The phone's time in milliseconds, renewed every second, or every few, while `active`. */
export function useNow(active: boolean, seconds = 1): number {
  const [now, setNow] = useState(() => Date.now());
  useEffect(() => {
    if (!active) return;
    const tick = () => setNow(Date.now());
    tick();
    const timer = setInterval(tick, seconds * 1000);
    return () => clearInterval(timer);
  }, [active, seconds]);
  return now;
}
