import { queryOptions } from '@tanstack/react-query';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';

type Open = Pick<OpenProperty, 'propertyId' | 'keyFor'>;

export const rackQuery = ({ propertyId, keyFor }: Open, from: string, to: string) =>
  queryOptions({ queryKey: keyFor('rack', from, to), queryFn: () => opsService.rack(propertyId, from, to) });

/** The room types, with how many of their rooms are numbered and on sale. */
export const roomTypesQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({ queryKey: keyFor('room-categories'), queryFn: () => opsService.roomCategories(propertyId) });

/** The numbered rooms, those out of use too. */
export const roomUnitsQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({
    queryKey: keyFor('room-units', 'all'),
    queryFn: () => opsService.roomUnits(propertyId, true),
  });

export const activeBlocksQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({ queryKey: keyFor('blocks', 'active'), queryFn: () => opsService.activeBlocks(propertyId) });
