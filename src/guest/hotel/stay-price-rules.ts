/*
 * Builds the texts for a stay: its guests, its price line by line and the terms of its plan.
 * Amounts may arrive as numbers or text, so amountOf serves the comparisons with zero, while the
 * untouched amount goes to formatCurrency for display. Nothing is added up here; subtotal and tax
 * come ready with the price.
 */
import { amountOf, type Amount } from '@/core/domain/amount';
import type { RatePlan } from '@/core/domain/hotels/hotel';
import type { RatePlanPriceBreakdown } from '@/core/domain/hotels/rate-plans-service';
import { formatCurrency } from '@/core/format/currency';

type PriceLine = { label: string; amount: string };

export function guestsLine(adults: number, children: number, rooms: number): string {
  return `${adults} Ad${children > 0 ? `, ${children} Ch` : ''} (${rooms} Rm)`;
}

/** What the price of the stay is made of, down to the tax. */
export function stayPriceLines(
  price: Omit<RatePlanPriceBreakdown, 'restrictionReasons' | 'breakdown'>,
  currency: string,
): PriceLine[] {
  const money = (amount: Amount | null | undefined) => formatCurrency(amount, currency);
  // Only the plus is put in here; a minus comes from the formatted amount, so in INR 300 reads
  // +₹300.00 and -500 reads -₹500.00.
  const added = (amount: Amount | null | undefined) => (amountOf(amount) > 0 ? '+' : '') + money(amount);
  const nights = price.nightsCount ?? 1;

  const lines = [
    {
      label: `Base Room Rate (${nights} night${nights > 1 ? 's' : ''})`,
      amount: money(price.baseRoomRateTotal),
    },
  ];
  if (amountOf(price.seasonalAdjustmentsTotal) !== 0) {
    lines.push({ label: 'Seasonal Adjustments', amount: added(price.seasonalAdjustmentsTotal) });
  }
  if (amountOf(price.weekendAdjustmentsTotal) !== 0) {
    lines.push({ label: 'Weekend Premium', amount: added(price.weekendAdjustmentsTotal) });
  }
  // Unlike the two above, this line needs an amount over zero, so a negative surcharge isn't
  // shown.
  if (amountOf(price.occupancySurchargesTotal) > 0) {
    lines.push({ label: 'Extra Occupancy Surcharges', amount: added(price.occupancySurchargesTotal) });
  }
  lines.push(
    { label: 'Subtotal', amount: money(price.subtotal) },
    { label: `Taxes & Fees (${price.taxPercent ?? 0}%)`, amount: `+${money(price.taxAmount)}` },
  );
  return lines;
}

export function planTerms(plan: Omit<RatePlan, 'description' | 'code'>): { label: string; text: string }[] {
  // Zero days, like a missing number, adds no notice; 3 gives "(Up to 3 days prior to check-in)".
  const notice = plan.cancellationDays ? ` (Up to ${plan.cancellationDays} days prior to check-in)` : '';
  const terms = [
    { label: 'Meal Plan:', text: plan.mealPlan ?? '—' },
    { label: 'Cancellation:', text: `${plan.cancellationPolicy ?? '—'}${notice}` },
  ];
  if (plan.minNights) terms.push({ label: 'Min Stay:', text: `${plan.minNights} night(s)` });
  if (plan.maxNights) terms.push({ label: 'Max Stay:', text: `${plan.maxNights} night(s)` });
  return terms;
}
