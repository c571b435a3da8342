import { queryOptions } from '@tanstack/react-query';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';
import type { UpiClaimStatus } from '../../core/service/closed-values';

/** The point of sale counts those that are "pending" from the same reading. Without a status it reads all. */
export const upiClaimsQuery = (
  { propertyId, keyFor }: Pick<OpenProperty, 'propertyId' | 'keyFor'>,
  status?: UpiClaimStatus,
) =>
  queryOptions({
    queryKey: keyFor('fnb-upi', status),
    queryFn: () => opsService.upiPayments(propertyId, status),
  });
