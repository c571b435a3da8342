import type { Gaps } from '@/core/api/replies';
import { amountOf, type Amount } from '@/core/domain/amount';
import { formatCurrency } from '@/core/format/currency';
import { formatDate } from '@/core/format/dates';

/** A promotion of the hotel that the guest can use for a stay. */
export interface PublicOffer {
  id: string;
  /** Empty for a deal that needs none. */
  code: string;
  /** Only a "COUPON" has to be asked for. */
  kind?: string | null;
  /** The saving in words. */
  discount: string;
  title: string;
  description: string;
  minBookingAmount?: Amount | null;
  minStayNights?: number | null;
  firstBookingOnly?: boolean | null;
  bookingEndAt?: string | null;
}

export const offerGaps: Gaps<PublicOffer> = { code: '', discount: '', title: '', description: '' };

export function couponOffers<Offer extends Pick<PublicOffer, 'kind' | 'code'>>(offers: Offer[]): Offer[] {
  return offers.filter(({ kind, code }) => kind === 'COUPON' && code);
}

export function offerTerms(
  offer: Omit<PublicOffer, 'code' | 'discount' | 'title' | 'description'>,
  currency: string,
): string {
  const { minBookingAmount, minStayNights, firstBookingOnly, bookingEndAt } = offer;
  return [
    amountOf(minBookingAmount) > 0 && `Min ${formatCurrency(minBookingAmount, currency)}`,
    (minStayNights ?? 0) > 1 && `${minStayNights}+ nights`,
    firstBookingOnly && 'First booking only',
    !!bookingEndAt && `Book by ${formatDate(bookingEndAt)}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** What may stand in a coupon code, of all that was typed. */
export function couponText(typed: string): string {
  return typed.toUpperCase().replace(/[^A-Z0-9_-]/g, '');
}
