import { amountOf, type Amount } from '@/core/domain/amount';
import { formatCurrency } from '@/core/format/currency';
import { formatDate } from '@/core/format/dates';

/** A promotion of the hotel that the guest can use for a stay. */
export interface PublicOffer {
  id: string;
  code?: string | null;
  /** Only a "COUPON" has to be asked for. */
  kind?: string;
  /** The saving in words. */
  discount?: string;
  title?: string;
  description?: string | null;
  minBookingAmount?: Amount | null;
  minStayNights?: number | null;
  firstBookingOnly?: boolean;
  bookingEndAt?: string | null;
}

export type CouponOffer = PublicOffer & { code: string };

export function couponOffers(offers: PublicOffer[]): CouponOffer[] {
  return offers.filter((offer): offer is CouponOffer => offer.kind === 'COUPON' && !!offer.code);
}

export function offerTerms(offer: PublicOffer, currency: string): string {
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
