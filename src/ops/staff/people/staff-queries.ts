/*
 * Loads the staff list of the open property, and gives the hooks that refresh it and describe the
 * person using it. Query and refresh both use `keyFor('staff')`; if one key changed alone, a write
 * would no longer renew the list.
 */
import { queryOptions, useQueryClient } from '@tanstack/react-query';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';
import type { StaffActor } from '../member-form-rules';

export const staffQuery = ({ propertyId, keyFor }: Pick<OpenProperty, 'propertyId' | 'keyFor'>) =>
  queryOptions({ queryKey: keyFor('staff'), queryFn: () => opsService.staff(propertyId) });

/** For every write to a member. */
export function useRefreshStaff(): () => Promise<void> {
  const queryClient = useQueryClient();
  const { keyFor } = useOpenProperty();
  return () => queryClient.invalidateQueries({ queryKey: keyFor('staff') });
}

export function useStaffActor(): StaffActor {
  const { userId, propertyId, scope } = useOpenProperty();
  // '' stands in for a missing user id, as the actor needs a string.
  return { userId: userId ?? '', propertyId, myRole: scope.role, myPermissions: scope.permissions };
}
