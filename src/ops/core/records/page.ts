/** One page of a list in the operations API. */
export interface OpsPage<Entry> {
  data: Entry[];
  /** Over all pages. */
  total: number;
  /** The page size; each list has its own when it is missing. */
  limit?: number;
}
