import { CancellationPolicy, MealPlan } from '@/core/domain/enums';

export function mealPlanBadge(mealPlan: string | null | undefined): string {
  switch (mealPlan) {
    case MealPlan.BED_AND_BREAKFAST:
      return '🍳 Breakfast Included';
    case MealPlan.HALF_BOARD:
      return '🍽️ Half Board (Breakfast + Dinner)';
    case MealPlan.FULL_BOARD:
      return '🍲 Full Board (All Meals)';
    case MealPlan.ALL_INCLUSIVE:
      return '🥂 All Inclusive';
    default:
      return '☕ Room Only (No Meals)';
  }
}

export function cancellationBadge(policy: string | null | undefined): {
  label: string;
  refundable: boolean;
} {
  switch (policy) {
    case CancellationPolicy.FREE_CANCELLATION:
      return { label: '✓ Free Cancellation', refundable: true };
    case CancellationPolicy.PARTIAL_REFUND:
      return { label: '✓ Partial Refund Available', refundable: true };
    default:
      return { label: '⚠️ Non-Refundable', refundable: false };
  }
}
