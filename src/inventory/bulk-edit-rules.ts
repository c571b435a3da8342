import { amountOf } from '@/core/domain/amount';
import type { OccupancyRateKey, RatePlan } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import { areDates } from '@/core/format/calendar';
import { addDaysToDateString } from '@/core/format/dates';
import {
  leadingMoneyOf,
  leadingNumberOf,
  moneyOf,
  separatorIssue,
  wholeNumber,
} from '@/core/format/number-text';
import { OCCUPANCY_RATE_FIELDS } from './calendar-edit-rules';

// One change for many nights of a room category. Amounts are in the category's own currency.

/** From a last night that is included, as people type it, to the day after it, as the platform takes it. */
export function bulkUpdateRange(
  start: string,
  end: string,
): { ok: true; startDate: string; endDate: string } | { ok: false; error: string } {
  const startDate = start.trim();
  const lastNight = end.trim();
  if (!areDates(startDate, lastNight)) {
    return { ok: false, error: 'Enter the start and end dates as YYYY-MM-DD.' };
  }
  if (lastNight < startDate) {
    return { ok: false, error: 'The end date cannot be before the start date.' };
  }
  return { ok: true, startDate, endDate: addDaysToDateString(lastNight, 1) };
}

/** The room's plans on sale: the default or else the cheapest is the reference, whose price is the room's. */
export function roomPlanSplit(
  plans: readonly RatePlan[],
  roomId?: string,
): { reference: RatePlan | null; others: RatePlan[] } {
  const isDefault = (plan: RatePlan) => Number(plan.isDefault === true);
  const [reference = null, ...others] = plans
    .filter((plan) => plan.isActive !== false && (!roomId || plan.roomId === roomId))
    .sort((a, b) => isDefault(b) - isDefault(a) || amountOf(a.basePrice) - amountOf(b.basePrice));
  return { reference, others };
}

/** `typed` holds prices by the id of their plan. */
export function bulkPlanPrices(
  others: readonly Pick<RatePlan, 'id'>[],
  typed: Readonly<Record<string, string>>,
  clearDatePrices: boolean,
): Pick<BulkInventoryUpdate, 'planPrices'> & { error?: string; field?: string } {
  const planPrices: { ratePlanId: string; price: number | null }[] = [];
  for (const { id } of others) {
    const text = typed[id]?.trim() ?? '';
    if (!clearDatePrices && !text) continue;
    const price = clearDatePrices ? null : (moneyOf(text) ?? 0);
    if (price !== null && price <= 0) {
      return { error: separatorIssue(text) ?? 'Meal plan prices must be more than 0.', field: id };
    }
    planPrices.push({ ratePlanId: id, price });
  }
  return planPrices.length > 0 ? { planPrices } : {};
}

/** What both bulk forms have: numbers as typed, where blank keeps what there is. */
export interface BulkForm {
  roomId: string;
  startDate: string;
  /** Included. */
  endDate: string;
  totalRooms: string;
  maintenanceRooms: string;
  price: string;
  extraGuestRates: Readonly<Record<OccupancyRateKey, string>>;
  /** Of the other meal plans, by the plans' ids. */
  planPrices?: Readonly<Record<string, string>>;
  /** Back to the rate plans' own prices. */
  clearDatePrices: boolean;
  /** Off leaves the nights as they are: it opens none. */
  stopSell: boolean;
}

/** Both switches stay on after an update, for the next dates too. */
export function bulkWarning({ stopSell, clearDatePrices }: BulkForm): string | null {
  if (stopSell) return `Closes these dates for sale${clearDatePrices ? ' and clears their prices' : ''}`;
  return clearDatePrices ? 'Clears the prices of these dates' : null;
}

export interface WorkspaceBulkForm extends BulkForm {
  /** 0 is Sunday; in order, and never empty. */
  daysOfWeek: number[];
  planPrices: Readonly<Record<string, string>>;
  minStayNights: string;
}

export const NO_RATES: BulkForm['extraGuestRates'] = { extraAdult: '', childWithBed: '', childNoBed: '' };

export function newBulkForm(startDate: string, endDate: string): BulkForm {
  return {
    roomId: '',
    startDate,
    endDate,
    totalRooms: '',
    maintenanceRooms: '',
    price: '',
    extraGuestRates: NO_RATES,
    clearDatePrices: false,
    stopSell: false,
  };
}

export function newWorkspaceBulkForm(startDate: string, endDate: string): WorkspaceBulkForm {
  return {
    ...newBulkForm(startDate, endDate),
    daysOfWeek: [0, 1, 2, 3, 4, 5, 6],
    planPrices: {},
    // Not "1": sent with a mere change of price, it would end the minimum stay over the holidays.
    minStayNights: '',
  };
}

/** Amounts mean the currency that their room category had when they were typed. */
export const hasAmounts = ({ price, extraGuestRates, planPrices = {} }: BulkForm): boolean =>
  [price, ...Object.values(extraGuestRates), ...Object.values(planPrices)].some((text) => text.trim());

export function toggleDayOfWeek(days: readonly number[], day: number): number[] {
  if (!days.includes(day)) return [...days, day].sort();
  return days.length > 1 ? days.filter((chosen) => chosen !== day) : [...days];
}

/** `title` is the alert's; `field` is the one to mend. */
export interface Refusal {
  ok: false;
  title: string;
  error: string;
  field?: string;
}
export type BulkResult = { ok: true; value: BulkInventoryUpdate } | Refusal;

export const refuse = (title: string, error: string, field?: string): Refusal => ({
  ok: false,
  title,
  error,
  field,
});

/** The whole number that a text begins with, or -1: ".5" has none, and must not take every room off sale. */
export const leadingCountOf = (text: string) =>
  /^\s*\d/.test(text) ? Math.trunc(leadingNumberOf(text) ?? -1) : -1;

/** A count of at least `least`; any other text says nothing. */
function countOf(text: string, least: number): number | undefined {
  const count = leadingCountOf(text);
  return count >= least ? count : undefined;
}

/** What is a price to whoever typed it must not be left out without a word. */
const unreadPrice = ({ price }: BulkForm) => (leadingMoneyOf(price) === null ? separatorIssue(price) : null);

/** Without anything to change, the platform would still report so many nights as updated. */
const updateOf = (nights: BulkInventoryUpdate, changes: Partial<BulkInventoryUpdate>): BulkResult =>
  Object.values(changes).some((change) => change !== undefined)
    ? { ok: true, value: { ...nights, ...changes } }
    : refuse('Nothing to Change', 'Fill in what should be different on these dates.');

function nightsOf(hotelId: string, { roomId, startDate, endDate }: BulkForm): BulkResult {
  if (!hotelId || !roomId) return refuse('Error', 'Please select a hotel and room category.');
  const range = bulkUpdateRange(startDate, endDate);
  if (!range.ok) return refuse('Invalid Dates', range.error, 'startDate');
  return { ok: true, value: { hotelId, roomId, startDate: range.startDate, endDate: range.endDate } };
}

type ExtraGuestRates = Pick<BulkInventoryUpdate, (typeof OCCUPANCY_RATE_FIELDS)[number]['field']>;

function extraGuestRates({
  extraGuestRates: texts,
  clearDatePrices,
}: BulkForm): { ok: true; value: ExtraGuestRates } | Refusal {
  const value: ExtraGuestRates = {};
  for (const { key, field } of OCCUPANCY_RATE_FIELDS) {
    const rate = leadingMoneyOf(texts[key]);
    if (texts[key].trim() && (rate === null || rate < 0)) {
      const error = separatorIssue(texts[key]) ?? 'Extra guest rates must be a number of 0 or more.';
      return refuse('Invalid Rate', error, key);
    }
    value[field] = clearDatePrices ? null : (rate ?? undefined);
  }
  return { ok: true, value };
}

/** The hotel's own form. `otherPlans` are those of `roomPlanSplit`. */
export function workspaceBulkUpdate(
  hotelId: string,
  form: WorkspaceBulkForm,
  otherPlans: readonly Pick<RatePlan, 'id'>[],
): BulkResult {
  const nights = nightsOf(hotelId, form);
  if (!nights.ok) return nights;
  const unread = unreadPrice(form);
  if (unread) return refuse('Invalid Rate', unread, 'price');
  const rates = extraGuestRates(form);
  if (!rates.ok) return rates;
  const { planPrices, error, field } = bulkPlanPrices(otherPlans, form.planPrices, form.clearDatePrices);
  if (error) return refuse('Invalid Rate', error, field);

  const price = leadingMoneyOf(form.price) ?? -1;
  const typedPrice = price >= 0 ? price : undefined;
  const daysOfWeek = form.daysOfWeek.length < 7 ? form.daysOfWeek : undefined;
  return updateOf(
    { ...nights.value, daysOfWeek },
    {
      totalRooms: countOf(form.totalRooms, 0),
      maintenanceRooms: countOf(form.maintenanceRooms, 0),
      priceOverride: form.clearDatePrices ? null : typedPrice,
      ...rates.value,
      planPrices,
      isClosed: form.stopSell || undefined,
      minStayNights: countOf(form.minStayNights, 1),
    },
  );
}

/** The administrator's form, which is stricter about rooms out of order and about the price. */
export function adminBulkUpdate(hotelId: string, form: BulkForm): BulkResult {
  const nights = nightsOf(hotelId, form);
  if (!nights.ok) return nights;
  const maintenanceRooms = form.maintenanceRooms.trim() ? wholeNumber(form.maintenanceRooms) : undefined;
  if (maintenanceRooms === null) {
    return refuse(
      'Invalid Input',
      'Maintenance / Out-of-Order rooms must be a non-negative integer.',
      'maintenanceRooms',
    );
  }
  const unread = unreadPrice(form);
  if (unread) return refuse('Invalid Price', unread, 'price');
  const price = form.price.trim() ? (leadingMoneyOf(form.price) ?? 0) : undefined;
  if (price !== undefined && price <= 0) {
    return refuse(
      'Invalid Price',
      'The room price must be more than 0. Use Clear Date Prices to go back to the plan rate.',
      'price',
    );
  }
  const rates = extraGuestRates(form);
  if (!rates.ok) return rates;
  return updateOf(nights.value, {
    totalRooms: countOf(form.totalRooms, 0),
    maintenanceRooms,
    priceOverride: form.clearDatePrices ? null : price,
    ...rates.value,
    isClosed: form.stopSell || undefined,
  });
}
