import { queryOptions } from '@tanstack/react-query';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';

/** Everything that an outlet has, sold out and hidden dishes too. */
export const menuQuery = (
  { propertyId, keyFor }: Pick<OpenProperty, 'propertyId' | 'keyFor'>,
  outletId: string,
) =>
  queryOptions({
    queryKey: keyFor('fnb-menu', outletId),
    queryFn: () => opsService.menu(propertyId, outletId),
  });
