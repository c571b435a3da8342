import { amountOf, type Amount } from '@/core/domain/amount';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { memberOf } from '@/core/domain/look-up';
import { moneyOf, numberOf, separatorIssue } from '@/core/format/number-text';

// Discounts for bookings by guests: deals that apply by themselves, and coupons that are typed in. Amounts are rupees.

type PromotionKind = 'AUTO' | 'COUPON';
type DiscountType = 'PERCENTAGE' | 'FIXED_AMOUNT';
type PromotionScope = 'PLATFORM' | 'HOTEL';
/** Who bears the discount. */
type PromotionFunder = 'PLATFORM' | 'HOTEL';

export interface Promotion {
  id: string;
  title: string;
  /** A deal has one for internal use. */
  code: string;
  description?: string;
  kind: PromotionKind;
  channel: 'PUBLIC' | 'AGENT' | 'ALL';
  fundedBy: PromotionFunder;
  discountType: DiscountType;
  discountValue: number;
  // Of these limits, null and 0 are none.
  maxDiscount: number | null;
  minBookingAmount: number | null;
  minStayNights: number | null;
  /** All hotels, or those of `targetHotelIds`. */
  scope: PromotionScope;
  hotelId: string | null;
  hotelIds: string[];
  /** Limits an offer of all hotels to one city. */
  city: string | null;
  /** When guests can book. Dates may come with a time: read them through `day`. */
  bookingStartAt: string | null;
  bookingEndAt: string | null;
  /** The nights that the offer covers. */
  validFrom: string | null;
  validUntil: string | null;
  blackoutDates: string[];
  usageLimit: number | null;
  usageCount: number;
  perUserLimit: number | null;
  firstBookingOnly: boolean;
  isActive: boolean;
}

const CHANNELS = ['PUBLIC', 'AGENT', 'ALL'] as const;

export function normalise(record: unknown): Promotion {
  const member = (name: string) => memberOf(record, name);
  const is = (name: string, value: string) => member(name) === value;
  const text = (name: string) => (member(name) == null ? null : String(member(name)));
  const amount = (name: string) => amountOf(member(name) as Amount | null | undefined);
  const limit = (name: string) => (member(name) == null ? null : amount(name));
  const list = (name: string): string[] => {
    const value = member(name);
    return Array.isArray(value) ? value.map(String) : [];
  };
  return {
    id: text('id') ?? '',
    title: text('title') ?? text('name') ?? '',
    code: text('code') ?? '',
    description: text('description') || undefined,
    kind: is('kind', 'AUTO') ? 'AUTO' : 'COUPON',
    channel: CHANNELS.find((channel) => is('channel', channel)) ?? 'ALL',
    fundedBy: is('fundedBy', 'HOTEL') ? 'HOTEL' : 'PLATFORM',
    discountType: is('discountType', 'PERCENTAGE') ? 'PERCENTAGE' : 'FIXED_AMOUNT',
    discountValue: amount('discountValue'),
    maxDiscount: limit('maxDiscount'),
    minBookingAmount: limit('minBookingAmount'),
    minStayNights: limit('minStayNights'),
    scope: is('scope', 'HOTEL') ? 'HOTEL' : 'PLATFORM',
    hotelId: text('hotelId'),
    hotelIds: list('hotelIds'),
    city: text('city'),
    bookingStartAt: text('bookingStartAt'),
    bookingEndAt: text('bookingEndAt'),
    validFrom: text('validFrom'),
    validUntil: text('validUntil'),
    blackoutDates: list('blackoutDates'),
    usageLimit: limit('usageLimit'),
    usageCount: amount('usageCount'),
    perUserLimit: limit('perUserLimit'),
    firstBookingOnly: Boolean(member('firstBookingOnly')),
    isActive: Boolean(member('isActive')),
  };
}

export function targetHotelIds({ hotelId, hotelIds }: Pick<Promotion, 'hotelId' | 'hotelIds'>): string[] {
  return [...new Set([...(hotelId ? [hotelId] : []), ...hotelIds])];
}

export function day(value: string | null | undefined): string {
  return (value ?? '').slice(0, 10);
}

export function inr(amount: number | null | undefined): string {
  return `₹${(amount ?? 0).toLocaleString('en-IN')}`;
}

export function offerLabel(offer: Pick<Promotion, 'discountType' | 'discountValue' | 'maxDiscount'>): string {
  if (offer.discountType === 'FIXED_AMOUNT') return `${inr(offer.discountValue)} OFF`;
  const cap = offer.maxDiscount ? ` · up to ${inr(offer.maxDiscount)}` : '';
  return `${offer.discountValue}% OFF${cap}`;
}

/** Numbers as typed; dates empty while they aren't set. */
export interface PromotionForm {
  title: string;
  kind: PromotionKind;
  code: string;
  description: string;
  discountType: DiscountType;
  discountValue: string;
  maxDiscount: string;
  minBookingAmount: string;
  minStayNights: string;
  fundedBy: PromotionFunder;
  scope: PromotionScope;
  /** In the order chosen. */
  hotelIds: string[];
  city: string;
  bookingStartAt: string;
  bookingEndAt: string;
  validFrom: string;
  validUntil: string;
  blackoutDates: string[];
  usageLimit: string;
  perUserLimit: string;
  firstBookingOnly: boolean;
  isActive: boolean;
}

/** `hotels` are those that the user can choose from. */
export function newPromotionForm(isHotelier: boolean, hotels: readonly { id: string }[]): PromotionForm {
  return {
    title: '',
    kind: 'COUPON',
    code: '',
    description: '',
    discountType: 'PERCENTAGE',
    discountValue: '10',
    maxDiscount: '',
    minBookingAmount: '',
    minStayNights: '',
    fundedBy: isHotelier ? 'HOTEL' : 'PLATFORM',
    scope: isHotelier ? 'HOTEL' : 'PLATFORM',
    hotelIds: isHotelier && hotels.length === 1 ? hotels.map(({ id }) => id) : [],
    city: '',
    bookingStartAt: '',
    bookingEndAt: '',
    validFrom: '',
    validUntil: '',
    blackoutDates: [],
    usageLimit: '',
    perUserLimit: '',
    firstBookingOnly: false,
    isActive: true,
  };
}

export function formOfPromotion(offer: Promotion): PromotionForm {
  const limitText = (limit: number | null) => (limit ? String(limit) : '');
  return {
    title: offer.title,
    kind: offer.kind,
    // A deal keeps its internal code unless another is typed.
    code: offer.kind === 'AUTO' ? '' : offer.code,
    description: offer.description ?? '',
    discountType: offer.discountType,
    discountValue: String(offer.discountValue),
    maxDiscount: limitText(offer.maxDiscount),
    minBookingAmount: limitText(offer.minBookingAmount),
    minStayNights: limitText(offer.minStayNights),
    fundedBy: offer.fundedBy,
    scope: offer.scope,
    hotelIds: targetHotelIds(offer),
    city: offer.city ?? '',
    bookingStartAt: day(offer.bookingStartAt),
    bookingEndAt: day(offer.bookingEndAt),
    validFrom: day(offer.validFrom),
    validUntil: day(offer.validUntil),
    blackoutDates: offer.blackoutDates,
    usageLimit: limitText(offer.usageLimit),
    perUserLimit: limitText(offer.perUserLimit),
    firstBookingOnly: offer.firstBookingOnly,
    isActive: offer.isActive,
  };
}

/** What of a typed text may stand in a code. */
export function codeText(typed: string): string {
  return typed
    .toUpperCase()
    .replace(/[^A-Z0-9_-]/g, '')
    .slice(0, 30);
}

/** What an offer can do without, by the names of its fields. */
const OPTIONAL = {
  maxDiscount: 'Max discount',
  minStayNights: 'Min nights',
  city: 'City',
  bookingStartAt: 'Bookable from',
  bookingEndAt: 'Bookable until',
  validFrom: 'Stay from',
  validUntil: 'Stay until',
  usageLimit: 'Total uses',
  perUserLimit: 'Uses per guest',
  description: 'Description',
} as const;

/** What stands in one form and is blank in another. */
export function emptiedFields(before: PromotionForm, after: PromotionForm): string[] {
  return (Object.keys(OPTIONAL) as (keyof typeof OPTIONAL)[])
    .filter((name) => before[name].trim() && !after[name].trim())
    .map((name) => OPTIONAL[name]);
}

export type KindFilter = 'all' | 'auto' | 'coupon' | 'inactive';

/** An offer of all hotels counts for each of them, whatever its city. */
export function shownOffers(offers: readonly Promotion[], kind: KindFilter, hotelId: string | null) {
  const isKind = ({ kind: own, isActive }: Promotion) =>
    kind === 'all' || (kind === 'inactive' ? !isActive : own === kind.toUpperCase());
  return offers.filter(
    (offer) =>
      isKind(offer) && (!hotelId || offer.scope === 'PLATFORM' || targetHotelIds(offer).includes(hotelId)),
  );
}

const LIMITS = [
  { key: 'maxDiscount', label: 'Max discount', read: moneyOf },
  { key: 'minBookingAmount', label: 'Min booking', read: moneyOf },
  { key: 'minStayNights', label: 'Min nights', read: numberOf },
  { key: 'usageLimit', label: 'Total uses', read: numberOf },
  { key: 'perUserLimit', label: 'Uses per guest', read: numberOf },
] as const;

const discountOf = ({ discountType, discountValue }: PromotionForm) =>
  (discountType === 'FIXED_AMOUNT' ? moneyOf : numberOf)(discountValue) ?? 0;

interface PromotionIssue {
  title: string;
  message: string;
  field?: keyof PromotionForm;
}

const isBackwards = (start: string, end: string) => start !== '' && end !== '' && start > end;

/** Whether the offer's amounts need explaining: one of its hotels is priced in other money, though single rooms may not be. */
export function needsRupees(form: PromotionForm, hotels: readonly Pick<Hotel, 'id' | 'currency'>[]): boolean {
  const hasAmount =
    form.discountType === 'FIXED_AMOUNT' ||
    [form.maxDiscount, form.minBookingAmount].some((limit) => moneyOf(limit) ?? 0);
  return (
    hasAmount &&
    hotels.some(
      ({ id, currency }) => form.hotelIds.includes(id) && (currency || 'INR').toUpperCase() !== 'INR',
    )
  );
}

/** What is wrong first. */
export function promotionIssue(form: PromotionForm): PromotionIssue | null {
  const issue = (title: string, message: string, field?: keyof PromotionForm) => ({ title, message, field });
  if (!form.title.trim()) return issue('Required', 'Enter an offer title.', 'title');
  if (form.kind === 'COUPON' && !form.code.trim()) return issue('Required', 'Enter a coupon code.', 'code');
  const value = discountOf(form);
  if (value <= 0) {
    const message = separatorIssue(form.discountValue) ?? 'Enter a discount value.';
    return issue('Required', message, 'discountValue');
  }
  if (form.discountType === 'PERCENTAGE' && value > 90) {
    return issue('Check discount', 'Percentage discount cannot exceed 90%.', 'discountValue');
  }
  // Left out, "249,50" would take the cap off the discount.
  const limit = LIMITS.find(({ key, read }) => form[key].trim() && !((read(form[key]) ?? -1) >= 0));
  if (limit) {
    const separator = limit.read === moneyOf ? separatorIssue(form[limit.key]) : null;
    const message = separator ?? `${limit.label} must be a number of 0 or more, or blank.`;
    return issue('Check limits', message, limit.key);
  }
  if (form.scope === 'HOTEL' && form.hotelIds.length === 0) {
    return issue('Select hotels', 'Choose at least one hotel.');
  }
  if (isBackwards(form.bookingStartAt, form.bookingEndAt)) {
    return issue('Check dates', 'Booking window end must be on or after its start.');
  }
  if (isBackwards(form.validFrom, form.validUntil)) {
    return issue('Check dates', 'Stay window end must be on or after its start.');
  }
  return null;
}

export type PromotionPayload = Pick<
  Promotion,
  | 'title'
  | 'kind'
  | 'discountType'
  | 'discountValue'
  | 'channel'
  | 'scope'
  | 'hotelIds'
  | 'blackoutDates'
  | 'firstBookingOnly'
  | 'isActive'
> & {
  minBookingAmount: number;
  currency: 'INR';
  description?: string;
  code?: string;
  maxDiscount?: number;
  minStayNights?: number;
  hotelId?: string;
  city?: string;
  bookingStartAt?: string;
  bookingEndAt?: string;
  validFrom?: string;
  validUntil?: string;
  usageLimit?: number;
  perUserLimit?: number;
  fundedBy?: PromotionFunder;
};

/** Of a form that `promotionIssue` has nothing against. What is blank is left out. */
export function promotionPayload(form: PromotionForm, isHotelier: boolean): PromotionPayload {
  const amount = (text: string) => moneyOf(text) ?? undefined;
  const count = (text: string) => numberOf(text) ?? undefined;
  const isForHotels = form.scope === 'HOTEL';
  return {
    title: form.title.trim(),
    description: form.description.trim() || undefined,
    kind: form.kind,
    code: form.code.trim().toUpperCase() || undefined,
    discountType: form.discountType,
    discountValue: discountOf(form),
    maxDiscount: amount(form.maxDiscount),
    minBookingAmount: amount(form.minBookingAmount) ?? 0,
    minStayNights: count(form.minStayNights),
    channel: 'PUBLIC',
    scope: form.scope,
    hotelId: isForHotels ? form.hotelIds[0] : undefined,
    hotelIds: isForHotels ? form.hotelIds : [],
    city: isForHotels ? undefined : form.city.trim() || undefined,
    bookingStartAt: form.bookingStartAt || undefined,
    bookingEndAt: form.bookingEndAt || undefined,
    validFrom: form.validFrom || undefined,
    validUntil: form.validUntil || undefined,
    blackoutDates: form.blackoutDates,
    usageLimit: count(form.usageLimit),
    perUserLimit: count(form.perUserLimit),
    firstBookingOnly: form.firstBookingOnly,
    currency: 'INR',
    isActive: form.isActive,
    // A hotelier's offers are always the hotel's own; the platform sees to that.
    fundedBy: isHotelier ? undefined : form.fundedBy,
  };
}
