import { api } from '@/core/api/api-client';
import { pathSegment } from '@/core/api/path-segment';
import { nestedListOf } from '@/core/api/replies';
import { normalise, type Promotion, type PromotionPayload } from './offer-rules';

const pathOf = (id: string) => `/promotions/${pathSegment(id)}`;

export const offersService = {
  async findAll(): Promise<Promotion[]> {
    const reply = await api.get<unknown[] | { data?: unknown[] }>('/promotions/all');
    return nestedListOf(reply.data).map(normalise);
  },

  async create(offer: PromotionPayload): Promise<void> {
    await api.post('/promotions', offer);
  },

  async update(id: string, offer: PromotionPayload): Promise<void> {
    await api.put(pathOf(id), offer);
  },

  /** Activates or pauses. */
  async setActive(id: string, isActive: boolean): Promise<void> {
    await api.patch(pathOf(id), { isActive });
  },

  async delete(id: string): Promise<void> {
    await api.delete(pathOf(id));
  },
};
