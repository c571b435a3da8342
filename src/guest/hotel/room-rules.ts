/*
 * Turns raw hotel, room and plan fields into what can be shown about a room: the plans that apply,
 * the places for children, the currency and the badges for meals and cancellation. Each function
 * depends on its arguments alone, and absent or unknown fields end in a fallback instead of an
 * error.
 */
import { CancellationPolicy, MealPlan } from '@/core/domain/enums';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';

/** A plan that names no room category belongs to every one of the hotel. */
export function plansOfRoom<Plan extends Pick<RatePlan, 'roomId'>>(
  ratePlans: Plan[],
  roomId: string,
): Plan[] {
  return ratePlans.filter((plan) => !plan.roomId || plan.roomId === roomId);
}

/**
 * Only an explicit false drops a plan; one without the flag counts as active.
 */
export function activePlans<Plan extends Pick<RatePlan, 'isActive'>>(ratePlans: Plan[]): Plan[] {
  return ratePlans.filter((plan) => plan.isActive !== false);
}

export function childrenAllowance(
  room: Pick<RoomCategory, 'childrenAllowed' | 'maxChildren' | 'maxOccupancy'>,
): number | 'No' {
  if (room.childrenAllowed === false) return 'No';
  const children = Number(room.maxChildren);
  if (children > 0) return children;
  // With no positive maximum for children, one place is kept for an adult: an occupancy of 4 gives
  // 3, a missing or zero one counts as 2 and gives 1, and 1 gives 0.
  return Math.max(0, (Number(room.maxOccupancy) || 2) - 1);
}

export function roomCurrency(
  hotelCurrency: string | null | undefined,
  room: Pick<RoomCategory, 'currency'>,
): string {
  return hotelCurrency || room.currency || 'USD';
}

/** What a plan promises, with the sign that stands before it. */
type PlanBadge = { mark: string; text: string };

export function mealPlanBadge(mealPlan: string | null | undefined): PlanBadge {
  switch (mealPlan) {
    case MealPlan.BED_AND_BREAKFAST:
      return { mark: '🍳', text: 'Breakfast Included' };
    case MealPlan.HALF_BOARD:
      return { mark: '🍽️', text: 'Half Board (Breakfast + Dinner)' };
    case MealPlan.FULL_BOARD:
      return { mark: '🍲', text: 'Full Board (All Meals)' };
    case MealPlan.ALL_INCLUSIVE:
      return { mark: '🥂', text: 'All Inclusive' };
    default:
      return { mark: '☕', text: 'Room Only (No Meals)' };
  }
}

export function cancellationBadge(policy: string | null | undefined): PlanBadge & { refundable: boolean } {
  switch (policy) {
    case CancellationPolicy.FREE_CANCELLATION:
      return { mark: '✓', text: 'Free Cancellation', refundable: true };
    case CancellationPolicy.PARTIAL_REFUND:
      return { mark: '✓', text: 'Partial Refund Available', refundable: true };
    // A missing or unknown policy lands here too, so no refund is promised for it.
    default:
      return { mark: '⚠️', text: 'Non-Refundable', refundable: false };
  }
}
