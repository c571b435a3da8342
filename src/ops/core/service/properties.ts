import { api } from '@/core/api/api-client';
import { listOf, recordOf } from '@/core/api/replies';
import { contextGaps, type OpsContext, type OpsProperty } from '../records/property';
import { opsApi } from './frame';

export const propertyOperations = {
  /** The properties that the signed-in user may work at. */
  async myProperties(): Promise<OpsProperty[]> {
    return listOf((await api.get<OpsProperty[]>('/ops/me/properties')).data, {});
  },

  async context(propertyId: string): Promise<OpsContext> {
    return recordOf(await opsApi.get<OpsContext>(propertyId, '/context'), contextGaps);
  },
};
