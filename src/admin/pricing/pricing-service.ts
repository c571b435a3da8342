import { api } from '@/core/api/api-client';
import { pathSegment } from '@/core/api/path-segment';
import type { PricingSettings, PricingValues } from './pricing-rules';

export const pricingService = {
  async load(): Promise<PricingSettings> {
    const { data } = await api.get<PricingSettings | { data: PricingSettings }>('/pricing-settings');
    return 'data' in data && data.data ? data.data : (data as PricingSettings);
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
