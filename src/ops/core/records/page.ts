import type { PagedList } from '@/core/api/api-client';

/** One page of a list in the operations API. */
export type OpsPage<Entry> = PagedList<Entry>;
