import { api } from '@/core/api/api-client';
import { pathSegment } from '@/core/api/path-segment';
import { recordOf } from '@/core/api/replies';
import { pricingGaps, type PricingSettings, type PricingValues } from './pricing-rules';

export const pricingService = {
  async load(): Promise<PricingSettings> {
    const { data } = await api.get<PricingSettings & { data?: PricingSettings | null }>('/pricing-settings');
    return recordOf<PricingSettings>(data?.data ?? data, pricingGaps);
  },

  async savePlatform(values: PricingValues): Promise<void> {
    await api.put('/pricing-settings/platform', values);
  },

  async saveOverride(hotelIds: string[], values: PricingValues): Promise<void> {
    await api.put('/pricing-settings/hotels', { hotelIds, ...values });
  },

  async reset(hotelId: string): Promise<void> {
    await api.delete(`/pricing-settings/hotels/${pathSegment(hotelId)}`);
  },
};
