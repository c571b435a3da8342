/*
 * Gives the short code and display label of a meal plan, both looked up in one table.
 */
import { MealPlan } from '../enums';

export const MEAL_PLANS = [
  { value: MealPlan.ROOM_ONLY, code: 'EP', name: 'Room Only' },
  { value: MealPlan.BED_AND_BREAKFAST, code: 'CP', name: 'Breakfast' },
  { value: MealPlan.HALF_BOARD, code: 'MAP', name: 'Half Board' },
  { value: MealPlan.FULL_BOARD, code: 'AP', name: 'Full Board' },
  { value: MealPlan.ALL_INCLUSIVE, code: 'AI', name: 'All Inclusive' },
] as const;

/**
 * Lowercasing lets 'HALF_BOARD' match; null becomes '', which finds no plan.
 */
function findPlan(value: string | null | undefined) {
  const wire = (value ?? '').toLowerCase();
  return MEAL_PLANS.find((plan) => plan.value === wire);
}

export function mealPlanCode(value: string | null | undefined): string {
  return findPlan(value)?.code ?? 'EP';
}

/**
 * No value gives a plain 'Room Only' without a code, and an unknown one is shown as received.
 */
export function mealPlanLabel(value: string | null | undefined): string {
  if (!value) return 'Room Only';
  const plan = findPlan(value);
  return plan ? `${plan.code} – ${plan.name}` : value;
}
