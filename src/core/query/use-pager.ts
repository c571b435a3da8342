import { useState } from 'react';

/**
 * What the `Pager` of a list takes; nothing while it has one page. Steps back when the list has shrunk below the shown
 * page. `total` may be missing while a page loads.
 */
export function usePager(
  page: number,
  setPage: (page: number) => void,
  total: number | undefined,
  size: number,
) {
  const [known, setKnown] = useState(1);
  const pages = total === undefined ? known : Math.max(1, Math.ceil(total / size));
  if (pages !== known) setKnown(pages);
  if (total !== undefined && page > pages) setPage(pages);
  if (pages === 1) return null;
  return {
    label: `Page ${Math.min(page, pages)} of ${pages}`,
    onPrevious: page > 1 ? () => setPage(page - 1) : null,
    onNext: page < pages ? () => setPage(page + 1) : null,
  };
}
