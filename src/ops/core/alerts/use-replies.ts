import { useEffect, useEffectEvent, useState } from 'react';
import type { Reading } from '@/core/query/reading';

/**
 * What has been read since the caller opened, and `handle` called once for each reply that differs from the last. A
 * reply that was kept from an earlier visit is neither news nor what one could compare news with.
 */
export function useReplies<Reply>(
  query: Reading<Reply>,
  handle: (reply: Reply) => void = () => {},
): Reply | undefined {
  const [openedAt] = useState(() => Date.now());
  const reply = query.dataUpdatedAt >= openedAt ? query.data : undefined;
  const handleNow = useEffectEvent(handle);
  useEffect(() => {
    if (reply !== undefined) handleNow(reply);
  }, [reply]);
  return reply;
}
