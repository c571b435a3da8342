import { queryOptions } from '@tanstack/react-query';
import { queryClient } from '@/core/api/query-client';
import { refreshHotels } from '@/properties/refresh-hotels';
import { organizationsService } from './organizations-service';

const ORGANIZATIONS = ['admin', 'organizations'];

export const organizationsQuery = queryOptions({
  queryKey: ORGANIZATIONS,
  queryFn: async () => (await organizationsService.list(1, 200)).data,
});

export const candidatesQuery = queryOptions({
  queryKey: [...ORGANIZATIONS, 'candidates'],
  queryFn: organizationsService.candidates,
});

export const hoteliersQuery = queryOptions({
  queryKey: [...ORGANIZATIONS, 'hoteliers'],
  queryFn: organizationsService.hoteliers,
});

export const moveCheckQuery = (organizationId: string, propertyId: string) =>
  queryOptions({
    queryKey: [...ORGANIZATIONS, organizationId, 'move-check', propertyId],
    queryFn: () => organizationsService.moveCheck(organizationId, propertyId),
  });

/** To be called after every change of an organization: also reads again which hotels and owners it could take. */
export const refreshOrganizations = () => queryClient.invalidateQueries({ queryKey: ORGANIZATIONS });

/** The same when the hotels have got another owner. */
export async function refreshOwners(): Promise<void> {
  // A hotel is saved as a whole, with its owner: a form must never start from a copy that names the old one.
  queryClient.removeQueries({ queryKey: ['admin', 'hotel-edit'], type: 'inactive' });
  await Promise.all([refreshOrganizations(), refreshHotels()]);
}
