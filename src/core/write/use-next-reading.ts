import { useEffect, useEffectEvent, useState } from 'react';
import type { Reading } from '@/core/query/reading';

/**
 * Reads `query` again after a write. `refresh` reads whatever else shows the record, and the query too. `onReading` is
 * given every reading that succeeds, whoever has asked for it.
 */
export function useNextReading<Data>(
  query: Reading<Data>,
  refresh: (() => unknown) | undefined,
  onReading: (now: Data) => void,
) {
  /** With the time of the reading before the write, which can be drawn only now. */
  const [waiting] = useState(() => new Map<(now: Data) => void, number>());

  // Read at every drawing: the query draws again only for changes of what has been read.
  const { data, dataUpdatedAt } = query;
  const takeReading = useEffectEvent(() => {
    if (data === undefined) return;
    for (const [resume, before] of waiting) {
      if (dataUpdatedAt > before && waiting.delete(resume)) resume(data);
    }
    onReading(data);
  });
  useEffect(() => queueMicrotask(() => takeReading()), [dataUpdatedAt]);

  function readAgain() {
    void refresh?.();
    // `refresh` has begun a new reading; without it, one from before the write is given up.
    return query.refetch({ cancelRefetch: !refresh });
  }

  /** What the next reading shows that succeeds: its own, or any later one, as a query that fails is read until it can be. */
  async function nextReading(onDelay: () => void): Promise<Data> {
    const now = await readAgain();
    if (!now.isError && now.data !== undefined) return now.data;
    onDelay();
    return new Promise((resume) => waiting.set(resume, now.dataUpdatedAt));
  }

  return { readAgain, nextReading };
}
