import type { Gaps } from '@/core/api/replies';
import { moneyText } from '@/core/format/money-text';
import { isFound } from '@/core/format/words';

/** What guests pay on top of a hotel's rate, in percent. Null in a hotel's own values follows the platform. */
export interface PricingValues {
  publicMarkupPercent?: number | null;
  /** The least share of the selling price, before GST, that the platform keeps. */
  publicMinMarginPercent?: number | null;
}

export interface HotelPricingEntry {
  hotelId: string;
  hotelName: string;
  city: string;
  state: string;
  hasOverride: boolean;
  override?: PricingValues | null;
  effective: PricingValues;
}

export interface PricingSettings {
  platform: PricingValues;
  hotels: HotelPricingEntry[];
}

export const pricingGaps: Gaps<PricingSettings> = {
  platform: {},
  hotels: [{ city: '', state: '', effective: {} }],
};

export type PricingForm = Record<keyof PricingValues, string>;

const textOf = (value: number | null | undefined) => (value == null ? '' : String(value));

export const toForm = (values?: PricingValues | null): PricingForm => ({
  publicMarkupPercent: textOf(values?.publicMarkupPercent),
  publicMinMarginPercent: textOf(values?.publicMinMarginPercent),
});

const valueOf = (text: string) => (text.trim() === '' ? null : Number(text));

export const toValues = ({ publicMarkupPercent, publicMinMarginPercent }: PricingForm): PricingValues => ({
  publicMarkupPercent: valueOf(publicMarkupPercent),
  publicMinMarginPercent: valueOf(publicMinMarginPercent),
});

export const pricingBody = (form: PricingForm) => ({ ok: true, value: toValues(form) }) as const;

/** The first thing that is wrong. */
export function validate(form: PricingForm, allowBlank: boolean): string | null {
  const issueOf = (text: string, most: number, tooMuch: string) => {
    const value = valueOf(text);
    if (value === null) return allowBlank ? null : 'All platform values are required.';
    if (!(value >= 0)) return 'Values must be 0 or more.';
    return value > most ? tooMuch : null;
  };
  return (
    issueOf(form.publicMarkupPercent, 100, 'Markup cannot exceed 100%.') ??
    issueOf(form.publicMinMarginPercent, 60, 'Minimum margin cannot exceed 60%.')
  );
}

const markupPrice = (rate: number, markup = 0) => rate * (1 + markup / 100);
const marginPrice = (rate: number, minMargin = 0) => (minMargin > 0 ? rate / (1 - minMargin / 100) : rate);

/** Before GST. */
export const sellingPrice = (rate: number, markup?: number, minMargin?: number) =>
  Math.max(markupPrice(rate, markup), marginPrice(rate, minMargin));

export const EXAMPLE_RATE = 5000;

interface PriceExample {
  price: number;
  /** Up to this markup the minimum margin alone makes the price. */
  idleMarkup: string | null;
  /** What the platform can give away and still keep its margin. */
  room: number;
}

/** Null for a margin that no price could leave. */
export function priceExample(markup: number, minMargin: number): PriceExample | null {
  if (minMargin >= 100) return null;
  const price = sellingPrice(EXAMPLE_RATE, markup, minMargin);
  const floor = marginPrice(EXAMPLE_RATE, minMargin);
  const isIdle = floor - markupPrice(EXAMPLE_RATE, markup) > 0.005;
  return {
    price,
    idleMarkup: isIdle ? ((minMargin / (100 - minMargin)) * 100).toFixed(1) : null,
    room: Math.max(0, price - floor),
  };
}

/** What a field means for the example, where an unreadable one counts as 0. */
export const exampleValue = (text: string, platform: number | null = 0) =>
  (text.trim() === '' ? platform : Number(text)) || 0;

export const inr = (amount: number) =>
  moneyText('en-IN', Math.round(amount), 'INR', { minimumFractionDigits: 0, maximumFractionDigits: 0 });

export const placeOf = ({ city, state }: HotelPricingEntry) => [city, state].filter(Boolean).join(', ');

export function matchingHotels(hotels: HotelPricingEntry[], search: string): HotelPricingEntry[] {
  return hotels.filter(({ hotelName, city, state }) =>
    isFound(search.trim(), [`${hotelName} ${city} ${state}`]),
  );
}
