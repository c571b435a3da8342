import { queryOptions } from '@tanstack/react-query';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';

/** Of the open business date when none is given. */
export const dayReportQuery = (
  { propertyId, keyFor }: Pick<OpenProperty, 'propertyId' | 'keyFor'>,
  date: string | null = null,
) =>
  queryOptions({
    queryKey: keyFor('fnb-day', date),
    queryFn: () => opsService.fnbDayReport(propertyId, date),
  });
