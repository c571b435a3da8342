import { queryOptions } from '@tanstack/react-query';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';

type Open = Pick<OpenProperty, 'propertyId' | 'keyFor'>;

/** The open till of an outlet, or null. */
export const tillQuery = ({ propertyId, keyFor }: Open, outletId: string) =>
  queryOptions({
    queryKey: keyFor('fnb-shift', outletId),
    queryFn: () => opsService.currentShift(propertyId, outletId),
  });

/** The latest tills, or those of one business date. */
export const shiftsQuery = (
  { propertyId, keyFor }: Open,
  { outletId = null, date = null }: { outletId?: string | null; date?: string | null } = {},
) =>
  queryOptions({
    queryKey: keyFor('fnb-shifts', outletId, date),
    queryFn: () => opsService.shifts(propertyId, { outletId, date }),
  });
