import { amountOf, type Amount } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { CancellationPolicy, MealPlan } from '@/core/domain/enums';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import type { RatePlanPayload } from '@/core/domain/hotels/rate-plans-service';
import { formatCurrency } from '@/core/format/currency';
import {
  hasSeparator,
  moneyOf,
  numberOf,
  separatorIssue,
  ungrouped,
  wholeNumber,
} from '@/core/format/number-text';

/** A rate plan as its form holds it: the numbers are texts as typed. */
export interface PlanForm {
  roomId: string;
  name: string;
  description: string;
  /** Null where a stored plan has none. */
  mealPlan: MealPlan | null;
  cancellationPolicy: CancellationPolicy | null;
  adjustmentMode: 'percentage' | 'fixed';
  /** What the plan's rate adds to the price of its room category. */
  adjustment: string;
  baseOccupancy: string;
  includedChildren: string;
  extraAdultCharge: string;
  childWithBedCharge: string;
  extraChildCharge: string;
  isActive: boolean;
}

export const NEW_PLAN: PlanForm = {
  roomId: '',
  name: '',
  description: '',
  mealPlan: MealPlan.ROOM_ONLY,
  cancellationPolicy: CancellationPolicy.FREE_CANCELLATION,
  adjustmentMode: 'percentage',
  adjustment: '0',
  baseOccupancy: '',
  includedChildren: '',
  extraAdultCharge: '',
  childWithBedCharge: '',
  extraChildCharge: '',
  isActive: true,
};

/** Nightly charges for guests beyond those included. A plan without one of its own takes its room category's. */
export const PLAN_CHARGES = [
  {
    key: 'extraAdultCharge',
    roomKey: 'extraAdultCharge',
    short: 'Adult',
    label: 'Extra adult (extra bed included)',
    name: 'Extra adult charge',
  },
  {
    key: 'childWithBedCharge',
    roomKey: 'childWithBedCharge',
    short: 'CWB',
    label: 'Child with bed (CWB)',
    name: 'Child with bed charge',
  },
  {
    key: 'extraChildCharge',
    roomKey: 'childNoBedCharge',
    short: 'CNB',
    label: 'Child no bed (CNB)',
    name: 'Child no bed charge',
  },
] as const;

const toHundredths = (value: number) => Math.round(value * 100) / 100;
const roomWith = (rooms: readonly RoomCategory[], id: string | null | undefined) =>
  rooms.find((room) => room.id === id);

const textOf = (value: Amount | null | undefined) => (value == null ? '' : String(amountOf(value)));

/** Shows the stored rate as a fixed amount on top of the room category's price. */
export function formOfPlan(plan: RatePlan, rooms: readonly RoomCategory[]): PlanForm {
  const base = amountOf(roomWith(rooms, plan.roomId)?.basePrice);
  return {
    roomId: plan.roomId ?? '',
    name: plan.name,
    description: plan.description,
    mealPlan: plan.mealPlan ?? null,
    cancellationPolicy: plan.cancellationPolicy ?? null,
    adjustmentMode: 'fixed',
    adjustment: String(toHundredths(amountOf(plan.basePrice) - base)),
    baseOccupancy: textOf(plan.baseOccupancy),
    includedChildren: textOf(plan.includedChildren),
    extraAdultCharge: textOf(plan.extraAdultCharge),
    childWithBedCharge: textOf(plan.childWithBedCharge),
    extraChildCharge: textOf(plan.extraChildCharge),
    isActive: plan.isActive !== false,
  };
}

/** A sum may be typed as the app prints it, and a pasted minus be a typographic one. */
function adjustmentText({ adjustment, adjustmentMode }: PlanForm): string {
  const text = adjustment.replace('−', '-');
  return adjustmentMode === 'fixed' ? ungrouped(text) : text;
}

/** The nightly rate. "15%" counts as 15, and what begins with no number as 0: the form shows what comes of it. */
export function planRate(form: PlanForm, rooms: readonly RoomCategory[]): number {
  const base = amountOf(roomWith(rooms, form.roomId)?.basePrice);
  const typed = Number.parseFloat(adjustmentText(form));
  const adjustment = Number.isFinite(typed) ? typed : 0;
  return toHundredths(
    form.adjustmentMode === 'percentage' ? base * (1 + adjustment / 100) : base + adjustment,
  );
}

/** Another room category: amounts that were typed in the currency of the one before are emptied. */
export function changedRoom(
  form: PlanForm,
  roomId: string,
  rooms: readonly RoomCategory[],
): Partial<PlanForm> {
  const before = roomWith(rooms, form.roomId);
  if (!before || before.currency === roomWith(rooms, roomId)?.currency) return { roomId };
  return {
    roomId,
    ...(form.adjustmentMode === 'fixed' && { adjustment: NEW_PLAN.adjustment }),
    extraAdultCharge: '',
    childWithBedCharge: '',
    extraChildCharge: '',
  };
}

/** The last of the five that is wrong. */
function numbersIssue(form: PlanForm): ReturnType<typeof refused> | null {
  const isWhole = (text: string, least: number) => text.trim() === '' || wholeNumber(text, least) !== null;
  let issue: ReturnType<typeof refused> | null = null;
  if (!isWhole(form.baseOccupancy, 1)) {
    issue = refused('Included adults must be a whole number of 1 or more.', 'baseOccupancy');
  }
  if (!isWhole(form.includedChildren, 0)) {
    issue = refused('Included children must be a whole number of 0 or more.', 'includedChildren');
  }
  for (const { key, name } of PLAN_CHARGES) {
    const value = form[key].trim() === '' ? 0 : moneyOf(form[key]);
    if (value === null || value < 0) {
      const error = `${name} must be a number of 0 or more (leave blank for not set).`;
      issue = refused(separatorIssue(form[key]) ?? error, key);
    }
  }
  return issue;
}

type PlanChanges = Omit<RatePlanPayload, 'hotelId' | 'roomId' | 'currency'>;

/** What both a new plan and a changed one send. A blank charge goes back to the room category's. */
export function planPayload(form: PlanForm, rooms: readonly RoomCategory[]): BuildResult<PlanChanges> {
  const basePrice = planRate(form, rooms);
  if (!form.name.trim()) return refused('Please enter a Rate Plan name.', 'name');
  if (!roomWith(rooms, form.roomId)) return refused('Please select the room type this plan prices.');
  if (hasSeparator(adjustmentText(form))) {
    return refused('Enter the adjustment without commas or blanks, for example 1200.', 'adjustment');
  }
  if (!(basePrice > 0)) return refused('The adjusted nightly rate must be greater than zero.', 'adjustment');
  const issue = numbersIssue(form);
  if (issue) return issue;
  return {
    ok: true,
    value: {
      basePrice,
      name: form.name.trim(),
      description: form.description.trim() || undefined,
      mealPlan: form.mealPlan ?? undefined,
      cancellationPolicy: form.cancellationPolicy ?? undefined,
      isActive: form.isActive,
      baseOccupancy: numberOf(form.baseOccupancy) ?? undefined,
      includedChildren: numberOf(form.includedChildren) ?? undefined,
      extraAdultCharge: moneyOf(form.extraAdultCharge),
      childWithBedCharge: moneyOf(form.childWithBedCharge),
      extraChildCharge: moneyOf(form.extraChildCharge),
    },
  };
}

const REMOVABLE = {
  description: 'Description',
  baseOccupancy: 'Included adults',
  includedChildren: 'Included children',
} as const;

/** What was emptied and is there all the same: a request leaves out what is blank. */
export const keptDespiteRemoval = (edited: Partial<PlanForm>, saved: PlanForm): string[] =>
  (Object.keys(REMOVABLE) as (keyof typeof REMOVABLE)[])
    .filter((name) => edited[name]?.trim() === '' && saved[name])
    .map((name) => REMOVABLE[name]);

/** What extra guests pay, and whether that is the room category's own charge. */
export function extraGuestsText(plan: RatePlan, room: RoomCategory | undefined): string {
  return PLAN_CHARGES.map(({ key, roomKey, short }) => {
    const own = plan[key];
    const usual = room?.[roomKey];
    if (own != null) return `${short} ${formatCurrency(own, plan.currency)}`;
    return usual != null ? `${short} ${formatCurrency(usual, plan.currency)} (room)` : `${short} not set`;
  }).join(' · ');
}
