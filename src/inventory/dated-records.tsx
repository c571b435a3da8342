import type { ReactNode } from 'react';
import { areDates } from '@/core/format/calendar';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';

interface DatedRecordsProps<Item> {
  /** Empty while none is chosen. */
  hotelId: string;
  /** As typed. While one of them is half a date, `query` has to rest. */
  dates: readonly [string, string];
  query: Reading<Item[]>;
  failed: string;
  quiet?: boolean;
  afresh?: boolean;
  /** What an empty list means. */
  none: string;
  children: (items: Item[]) => ReactNode;
}

/** What a hotel has between two typed dates. */
export function DatedRecords<Item>({ hotelId, dates, none, children, ...reading }: DatedRecordsProps<Item>) {
  if (!hotelId) return <Notice title={none} />;
  if (!areDates(...dates)) return <Notice title="Enter the dates as YYYY-MM-DD." />;
  return (
    <Loaded {...reading}>
      {(items) => (items.length === 0 ? <Notice title={none} /> : children(items))}
    </Loaded>
  );
}
