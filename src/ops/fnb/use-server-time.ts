import { useEffect, useState } from 'react';
import { instantOf } from '@/core/format/calendar';
import type { Reading } from '@/core/query/reading';

/**
 * What the server's clock says by now in milliseconds, going by its last reply: a tablet's own may be minutes off, and
 * lateness must be the same on all of them. Moves on with every reply, and every 15 seconds between them.
 */
export function useServerTime({ data, dataUpdatedAt }: Reading<{ serverTime: string }>): number {
  const [clock, setClock] = useState(() => Date.now());
  useEffect(() => {
    const timer = setInterval(() => setClock(Date.now()), 15_000);
    return () => clearInterval(timer);
  }, []);
  const answeredAt = instantOf(data?.serverTime ?? '') ?? dataUpdatedAt;
  return Math.max(clock, dataUpdatedAt) + answeredAt - dataUpdatedAt;
}
