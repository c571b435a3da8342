import { sumOf } from '../../money';
import type { PromotionRecord } from './promotion-types';

interface Night {
  date: string;
  price: number;
}

export function coversNight(
  { validFrom, validUntil, blackoutDates }: PromotionRecord,
  date: string,
): boolean {
  return (
    (!validFrom || date >= validFrom) && (!validUntil || date <= validUntil) && !blackoutDates.includes(date)
  );
}

/** What an offer takes off each night. Together the parts make a whole amount; single ones may not. */
export function discounts(offer: PromotionRecord | undefined, nights: Night[]): number[] {
  if (!offer) return nights.map(() => 0);
  const covered = nights.map(({ date, price }) => (coversNight(offer, date) ? price : 0));
  const sum = sumOf(covered);
  const wanted =
    offer.discountType === 'PERCENTAGE'
      ? Math.min(Math.round((sum * offer.discountValue) / 100), offer.maxDiscount || Infinity)
      : offer.discountValue;
  return covered.map((price) => (price > 0 ? (Math.min(wanted, sum) * price) / sum : 0));
}

/** The same parts in whole rupees but for the last, for prices that are shown night by night. */
export function wholeParts(parts: number[]): number[] {
  const upTo = (count: number) => sumOf(parts.slice(0, count));
  const rounded = (count: number) => (count === parts.length ? upTo(count) : Math.round(upTo(count)));
  return parts.map((_, index) => sumOf([rounded(index + 1), -rounded(index)]));
}
