import type { Promotion } from '../../../src/properties/offers/offer-rules';

/** How often it was used is counted from the bookings. */
export type PromotionRecord = Omit<Promotion, 'usageCount'>;
