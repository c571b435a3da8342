import { useEffect, useRef, useState } from 'react';
import { vibrate } from '@/core/device/vibration';
import type { Reading } from '@/core/query/reading';
import { useReplies } from '../../core/alerts/use-replies';
import type { GuestBoard } from '../../core/records/guest-orders';
import { needsAttentionKeys } from './guest-board-rules';

/** Says for a moment that orders or payments have come in which wait for the staff. `outletId` is whose orders are shown. */
export function useNewOrderNotice(board: Reading<GuestBoard>, outletId: string): string | null {
  const seen = useRef<{ outletId: string; keys: readonly string[] }>(null);
  const [news, setNews] = useState<{ title: string } | null>(null);

  useReplies(board, ({ orders }) => {
    const keys = needsAttentionKeys(orders);
    // Those of another outlet are no news when that is chosen.
    const before = seen.current?.outletId === outletId ? seen.current.keys : null;
    // An order whose payment is refused waits for its guest again: it is no new one.
    const asPlaced = needsAttentionKeys(orders.map((order) => ({ ...order, pendingClaim: null })));
    seen.current = { outletId, keys: [...keys, ...asPlaced] };
    const fresh = before ? keys.filter((key) => !before.includes(key)).length : 0;
    if (fresh === 0) return;
    setNews({ title: fresh === 1 ? 'New guest order to check' : `${fresh} guest orders to check` });
    vibrate([0, 300]);
  });

  useEffect(() => {
    if (!news) return;
    const timer = setTimeout(() => setNews(null), 5000);
    return () => clearTimeout(timer);
  }, [news]);
  return news?.title ?? null;
}
