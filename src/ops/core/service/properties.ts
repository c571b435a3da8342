import { api } from '@/core/api/api-client';
import { listOf } from '@/core/api/replies';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import type { OpsContext, OpsProperty } from '../records/property';

export const propertyOperations = {
  /** The properties that the signed-in user may work at. */
  async myProperties(): Promise<OpsProperty[]> {
    return listOf((await api.get<OpsProperty[]>('/ops/me/properties')).data);
  },

  async context(propertyId: string): Promise<OpsContext> {
    return (await api.get<OpsContext>(opsUrl(propertyId, '/context'))).data;
  },
};
