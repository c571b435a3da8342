import { useState } from 'react';
import { asShown, useAgreed, type Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { risenStock, type TypedCounts } from './count-rules';
import type { StockItem, StockLocation } from '../../core/records/stock';

export type CountedStock = Reading<[StockLocation[], StockItem[]]>;

interface Reviewed {
  locationId: string;
  counts: TypedCounts;
  at: number;
}

/**
 * The counting takes an hour: the stock is read again when the figures are reviewed, so that the user agrees to today's
 * differences. Until that has come, it is compared with what still stands there.
 */
export function useCountCheck(query: CountedStock) {
  const [reviewed, setReviewed] = useState<Reviewed | null>(null);
  const isRead = reviewed !== null && query.dataUpdatedAt >= reviewed.at;
  const agreed = useAgreed(query, isRead);
  return {
    review(locationId: string, counts: TypedCounts) {
      setReviewed({ locationId, counts, at: Date.now() });
      void query.refetch();
    },
    check(): Check | null {
      if (!reviewed) return null;
      const risen = ([, latest]: [unknown, StockItem[]], [, shown]: [unknown, StockItem[]]) =>
        risenStock(latest, shown, reviewed);
      return isRead ? agreed(risen) : asShown(query, risen);
    },
  };
}
