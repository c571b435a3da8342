import { api } from '@/core/api/api-client';
import { normalizeReviews, type ModerationAction, type Review, type ReviewPayload } from './review-rules';

/** Keeps an id from leading to another path. */
function checkedId(id: string): string {
  if (!/^[0-9a-f-]{36}$/i.test(id)) throw new Error('Invalid review');
  return id;
}

export const reviewsService = {
  async adminList(): Promise<Review[]> {
    return normalizeReviews((await api.get<unknown>('/reviews/admin/all')).data);
  },

  async adminCreate(review: ReviewPayload): Promise<void> {
    await api.post('/reviews/admin', review);
  },

  async moderate(id: string, change: ModerationAction['change']): Promise<void> {
    await api.patch(`/reviews/admin/${checkedId(id)}`, change);
  },

  async remove(id: string): Promise<void> {
    await api.delete(`/reviews/${checkedId(id)}`);
  },
};
