import type { PagedList } from './api-client';

/** A list reply; anything that is not a list counts as an empty one. */
export function listOf<T>(data: T[] | null | undefined): T[] {
  return Array.isArray(data) ? data : [];
}

/** A list that some replies wrap once more in `data`. */
export function nestedListOf<T>(data: T[] | { data?: T[] } | null | undefined): T[] {
  return Array.isArray(data) ? data : listOf(data?.data);
}

/** The platform's own page as it came, or a bare list as the only page. */
export function pageOf<T>(
  data: T[] | PagedList<T>,
  asked: { page?: number; limit?: number },
  defaultLimit: number,
): PagedList<T> {
  if (!Array.isArray(data)) return data;
  return {
    data,
    total: data.length,
    page: asked.page || 1,
    limit: asked.limit || defaultLimit,
    totalPages: 1,
  };
}
