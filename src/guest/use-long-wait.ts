import { useEffect, useState } from 'react';

const NOTICEABLE = 400;

/** True once a wait has become noticeable: a sign of waiting that flashes past disturbs more than it tells. */
export function useLongWait(isWaiting: boolean): boolean {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => setLong(true), NOTICEABLE);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [isWaiting]);
  return isWaiting && isLong;
}
