import { api, type PagedList } from '@/core/api/api-client';
import { pageOf, recordOf } from '@/core/api/replies';
import { pathId } from '@/core/domain/uuid';
import type { AssignPayload, OnboardPayload } from './onboarding-rules';
import {
  candidatesGaps,
  organizationGaps,
  type HotelierAccount,
  type OnboardingCandidates,
  type OpenWork,
  type Organization,
  type OrganizationStatus,
} from './organization';
import type { MovePayload, UnlinkPayload } from './property-move-rules';
import type { TransferPayload } from './transfer-rules';

/** How many of the staff got their access back with the hotels. */
export type LinkResult = { staffRestored?: number } | null;

const PATH = '/ops/admin/organizations';
const pathOf = (organizationId: string) => `${PATH}/${pathId(organizationId)}`;
const propertyPath = (organizationId: string, propertyId: string) =>
  `${pathOf(organizationId)}/properties/${pathId(propertyId)}`;

export const organizationsService = {
  async list(page = 1, limit = 50): Promise<Pick<PagedList<Organization>, 'data' | 'total'>> {
    const params = { page, limit };
    const reply = await api.get<PagedList<Organization> | null>(PATH, { params });
    return pageOf(reply.data, params, limit, organizationGaps);
  },

  async candidates(): Promise<OnboardingCandidates> {
    const { data } = await api.get<Partial<OnboardingCandidates> | null>(`${PATH}/onboarding/candidates`);
    const maxPropertiesPerRequest = data?.maxPropertiesPerRequest ?? 50;
    return recordOf({ properties: [], hoteliers: [], ...data, maxPropertiesPerRequest }, candidatesGaps);
  },

  async hoteliers(): Promise<HotelierAccount[]> {
    return (await organizationsService.candidates()).hoteliers;
  },

  async create(payload: OnboardPayload): Promise<LinkResult> {
    return (await api.post<LinkResult>(PATH, payload)).data;
  },

  async assignProperties(organizationId: string, payload: AssignPayload): Promise<LinkResult> {
    return (await api.post<LinkResult>(`${pathOf(organizationId)}/properties`, payload)).data;
  },

  async rename(organizationId: string, name: string): Promise<unknown> {
    return (await api.patch<unknown>(pathOf(organizationId), { name: name.trim() })).data;
  },

  async setStatus(organizationId: string, status: OrganizationStatus): Promise<unknown> {
    return (await api.patch<unknown>(pathOf(organizationId), { status })).data;
  },

  async moveCheck(organizationId: string, propertyId: string): Promise<OpenWork> {
    const path = `${propertyPath(organizationId, propertyId)}/move-check`;
    const reply = await api.get<{ openWork?: OpenWork } | null>(path);
    if (!reply.data?.openWork) throw new Error('The property could not be checked.');
    return reply.data.openWork;
  },

  async moveProperty(organizationId: string, propertyId: string, payload: MovePayload): Promise<unknown> {
    return (await api.post<unknown>(`${propertyPath(organizationId, propertyId)}/move`, payload)).data;
  },

  async unlinkProperty(organizationId: string, propertyId: string, payload: UnlinkPayload): Promise<unknown> {
    return (await api.post<unknown>(`${propertyPath(organizationId, propertyId)}/unlink`, payload)).data;
  },

  async transferOwnership(organizationId: string, payload: TransferPayload): Promise<unknown> {
    return (await api.post<unknown>(`${pathOf(organizationId)}/transfer-ownership`, payload)).data;
  },
};
