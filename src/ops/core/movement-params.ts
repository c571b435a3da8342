import type { BuildResult } from '@/core/domain/build-result';
import { isUuid } from '@/core/domain/uuid';
import { utcMidnight } from '@/core/format/calendar';

/** What moves stock, in the order in which it is offered. */
export const MOVEMENT_TYPES = [
  'receipt',
  'consumption',
  'consumption_reversal',
  'transfer_in',
  'transfer_out',
  'wastage',
  'adjustment',
  'count_variance',
] as const;
export type MovementType = (typeof MOVEMENT_TYPES)[number];

export const MOVEMENT_PAGE_SIZES = [100, 250, 500] as const;
export const MAX_MOVEMENTS = 500;

export interface MovementFilter {
  stockItemId?: string | null;
  locationId?: string | null;
  type?: MovementType | null;
  from?: string | null;
  to?: string | null;
  limit?: number | null;
}

/** The query of the stock ledger, or the first problem of the filter. */
export function movementParams(filter: MovementFilter): BuildResult<Record<string, string>> {
  const { stockItemId, locationId, type, from, to } = filter;
  for (const id of [stockItemId, locationId]) {
    if (id && !isUuid(id)) return { ok: false, error: 'Invalid id' };
  }
  if (type && !MOVEMENT_TYPES.includes(type)) return { ok: false, error: 'Invalid movement type' };
  for (const date of [from, to]) {
    if (date && utcMidnight(date) === null) return { ok: false, error: 'Invalid date' };
  }
  if (from && to && from > to) return { ok: false, error: 'Invalid date range' };

  const asked = Math.round(Number(filter.limit ?? MOVEMENT_PAGE_SIZES[0]));
  const limit = Number.isFinite(asked) ? Math.min(MAX_MOVEMENTS, Math.max(1, asked)) : MOVEMENT_PAGE_SIZES[0];
  return {
    ok: true,
    value: {
      ...(stockItemId && { stockItemId }),
      ...(locationId && { locationId }),
      ...(type && { type }),
      ...(from && { from }),
      ...(to && { to }),
      limit: String(limit),
    },
  };
}
