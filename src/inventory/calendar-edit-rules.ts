import type {
  CalendarDay,
  CalendarRatePlan,
  CalendarRoom,
  OccupancyRateKey,
  RatePlan,
} from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import { mealPlanCode } from '@/core/domain/hotels/meal-plans';
import { convertCurrency, CURRENCIES, formatCurrency } from '@/core/format/currency';
import { money } from '@/core/format/display';
import { moneyOf, separatorIssue } from '@/core/format/number-text';
import { counted } from '@/core/format/words';

// A room's price on a date is that of its reference rate plan. Its other plans follow with their usual difference, unless
// the date gives them a price of their own; so do the charges for extra guests.

export const OCCUPANCY_RATE_FIELDS = [
  { key: 'extraAdult', field: 'extraAdultRateOverride', label: 'Extra adult' },
  { key: 'childWithBed', field: 'childWithBedRateOverride', label: 'CWB' },
  { key: 'childNoBed', field: 'childNoBedRateOverride', label: 'CNB' },
] as const satisfies { key: OccupancyRateKey; field: keyof BulkInventoryUpdate; label: string }[];

/** A price means the currency that was shown while it was typed, whatever is chosen since. */
export interface TypedText {
  text: string;
  currency: string;
}

/**
 * What was typed for one room and date and isn't saved: under "price", "totalRooms", "maintenanceRooms", the keys of
 * `OCCUPANCY_RATE_FIELDS`, and `planEditKey` for each other plan. An emptied field stays, with an empty text.
 */
export type CalendarDayEdit = Readonly<Record<string, TypedText>>;

const PLAN = 'plan:';

export function planEditKey(ratePlanId: string): string {
  return `${PLAN}${ratePlanId}`;
}

/** The plans whose prices follow the room's. */
export function otherPlanRows(
  room: Pick<CalendarRoom, 'referencePlan' | 'ratePlans'> | null | undefined,
): CalendarRatePlan[] {
  const plans = room?.ratePlans ?? [];
  const referenceId = room?.referencePlan?.id ?? plans[0]?.id;
  return plans.filter(({ id }) => id !== referenceId);
}

type PlanNames = Pick<RatePlan, 'id' | 'name'> & { mealPlan?: string | null };

/** A plan by its meal code, or by its name where another plan of the room has the same meals. */
export function planTitle({ id, name, mealPlan }: PlanNames, plans: readonly PlanNames[]): string {
  const code = mealPlanCode(mealPlan);
  const isShared = plans.some((other) => other.id !== id && mealPlanCode(other.mealPlan) === code);
  return isShared && name ? name : code;
}

export const canConvert = (code: string) => Object.hasOwn(CURRENCIES, code.toUpperCase());

/** Prices in a currency without a rate are shown and typed in that currency alone. */
export function displayCurrency(roomCurrency: string, chosen: string): string {
  return canConvert(roomCurrency) ? chosen : roomCurrency.toUpperCase();
}

/** A price with its currency; one without a rate would otherwise be taken for dollars. */
export function priceText(amount: number | string | null | undefined, code: string): string {
  return amount == null || canConvert(code) ? formatCurrency(amount, code) : money(amount, code);
}

/** What a price field shows of the server's price; nothing when there is none. */
export function storedPriceText(
  amount: number | string | null | undefined,
  roomCurrency: string,
  display: string,
): string {
  return amount == null ? '' : convertCurrency(amount, roomCurrency, display).toFixed(2);
}

/** What a price field shows of a price that was typed, perhaps under another currency. */
export function typedPriceText({ text, currency }: TypedText, display: string): string {
  const amount = moneyOf(text);
  return amount === null || currency === display ? text : storedPriceText(amount, currency, display);
}

export function nightOf(rooms: readonly CalendarRoom[], roomId: string, date: string) {
  const room = rooms.find((one) => one.roomId === roomId);
  const day = room?.days.find((one) => one.date === date);
  return room && day && { room, day };
}

export type Night = NonNullable<ReturnType<typeof nightOf>>;

/** What a night has for a field that can be typed in, by the edit's key. */
function figureText({ room, day }: Night, field: string): string {
  if (field === 'totalRooms') return counted(day.totalRooms, 'room');
  if (field === 'maintenanceRooms') return `${day.maintenanceRooms} out of order`;
  if (field === 'price') return `price ${priceText(day.price, room.currency)}`;
  const charge = OCCUPANCY_RATE_FIELDS.find(({ key }) => key === field);
  if (charge) return `${charge.label} ${priceText(day.occupancyRates?.[charge.key]?.rate, room.currency)}`;
  const plans = room.ratePlans ?? [];
  const plan = plans.find(({ id }) => planEditKey(id) === field);
  const price = day.planPrices?.find(({ ratePlanId }) => planEditKey(ratePlanId) === field)?.price;
  return `${plan ? planTitle(plan, plans) : 'meal plan'} ${priceText(price, room.currency)}`;
}

/** Why a night isn't saved yet: what was typed over has changed since it was `shown`. */
export function nightObjection(now: Night, shown: Night, edit: CalendarDayEdit): string | null {
  const changed = Object.keys(edit)
    .filter((field) => figureText(now, field) !== figureText(shown, field))
    .map((field) => figureText(now, field));
  return changed.length > 0
    ? `Nothing was saved: ${now.day.date} has been changed meanwhile. It now has: ${changed.join(', ')}. Save again to replace that.`
    : null;
}

type DateRateFields = Pick<
  BulkInventoryUpdate,
  'priceOverride' | (typeof OCCUPANCY_RATE_FIELDS)[number]['field'] | 'planPrices'
>;

/** Null goes only where the date has a value of its own to give up. */
export function dateRateFields(
  edit: CalendarDayEdit | undefined,
  day: Pick<CalendarDay, 'priceOverridden' | 'occupancyRates' | 'planPrices'>,
  roomCurrency: string,
): { fields: DateRateFields; error?: string } {
  const fields: DateRateFields = {};
  if (!edit) return { fields };

  /** Undefined sends nothing; "refused" is no such price. */
  const read = ({ text, currency }: TypedText, isOwn: boolean, isPrice: (amount: number) => boolean) => {
    if (!text.trim()) return isOwn ? null : undefined;
    const amount = moneyOf(text);
    return amount !== null && isPrice(amount) ? convertCurrency(amount, currency, roomCurrency) : 'refused';
  };
  const isPositive = (amount: number) => amount > 0;

  if (edit.price) {
    const price = read(edit.price, Boolean(day.priceOverridden), isPositive);
    if (price === 'refused') {
      const error =
        separatorIssue(edit.price.text) ?? 'Room price must be more than 0. Clear it to use the plan rate.';
      return { fields, error };
    }
    if (price !== undefined) fields.priceOverride = price;
  }

  for (const { key, field, label } of OCCUPANCY_RATE_FIELDS) {
    const typed = edit[key];
    if (!typed) continue;
    const rate = read(typed, Boolean(day.occupancyRates?.[key]?.overridden), (amount) => amount >= 0);
    if (rate === 'refused') {
      return {
        fields,
        error: separatorIssue(typed.text) ?? `${label} rate must be 0 or more (0 = free).`,
      };
    }
    if (rate !== undefined) fields[field] = rate;
  }

  const planPrices: { ratePlanId: string; price: number | null }[] = [];
  for (const [key, typed] of Object.entries(edit)) {
    if (!key.startsWith(PLAN)) continue;
    const ratePlanId = key.slice(PLAN.length);
    const isOwn = day.planPrices?.some(
      (plan) => plan.ratePlanId === ratePlanId && plan.source === 'plan_date',
    );
    const price = read(typed, Boolean(isOwn), isPositive);
    if (price === 'refused') {
      const error =
        separatorIssue(typed.text) ??
        'Meal plan price must be more than 0. Clear it to use the room price plus the plan difference.';
      return { fields, error };
    }
    if (price !== undefined) planPrices.push({ ratePlanId, price });
  }
  if (planPrices.length > 0) fields.planPrices = planPrices;
  return { fields };
}
