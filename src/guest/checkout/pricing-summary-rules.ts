/*
 * Turns the price of a stay into labels and formatted amounts that are ready to draw. The lines
 * are pushed in the order in which they are shown: the stay, the room, extra guests, taxes, then
 * discounts. The agent's figures and the total are returned beside them.
 */
import { amountOf, type Amount } from '@/core/domain/amount';
import type { StayPricing } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';

interface SummaryLine {
  label: string;
  value: string;
  discount?: boolean;
  /** Cuts a label short that others wrote. */
  oneLine?: boolean;
}

interface PriceSummary {
  lines: SummaryLine[];
  /** Only when an agent books and the price carries its terms. */
  agent?: { netRate?: string; markup?: string };
  total: string;
}

/** The platform's figures as they are: the total is its own, not the sum of the lines. */
export function priceSummary(price: StayPricing, fallbackCurrency: string, isAgent: boolean): PriceSummary {
  // `||` also passes over an empty currency, which `??` would keep.
  const money = (amount: Amount | null | undefined) =>
    formatCurrency(amount, price.currency || fallbackCurrency);
  const lines: SummaryLine[] = [
    {
      label: `${price.roomType || '—'} × ${price.numRooms ?? '—'} room(s)`,
      value: `${price.nightsCount ?? '—'} night(s)`,
    },
    { label: 'Room Base Total', value: money(price.roomPrice) },
  ];
  const addCharge = (label: string, amount: Amount | null | undefined) => {
    if (amountOf(amount) > 0) lines.push({ label, value: `+${money(amount)}` });
  };
  // The minus sign is added here, so a discount has to come as a positive amount; zero or less
  // adds no line.
  const addDiscount = (label: string, amount: Amount | null | undefined, oneLine = false) => {
    if (amountOf(amount) > 0) lines.push({ label, value: `-${money(amount)}`, discount: true, oneLine });
  };

  addCharge('Extra Adult Charges', price.extraAdultCharges);
  addCharge('Extra Child Charges', price.extraChildCharges);
  // Added even without any tax, as '+₹0.00'. Both figures go through amountOf first, so a
  // taxAmount of '0.00' becomes 0 and lets `taxes` step in.
  lines.push({
    label: 'Taxes & Fees (GST/VAT)',
    value: `+${money(amountOf(price.taxAmount) || amountOf(price.taxes))}`,
  });
  addDiscount(price.autoPromotion?.title || 'Special deal', price.autoDiscountAmount, true);
  addDiscount(`Coupon ${price.appliedPromotions?.code ?? ''}`.trim(), price.couponDiscountAmount, true);
  // The general discount may be the sum of the other two. With 500 for the deal, 100 for the
  // coupon and 600 here, a third line would show the same saving twice.
  if (!amountOf(price.autoDiscountAmount) && !amountOf(price.couponDiscountAmount)) {
    addDiscount('Promotional Discount', price.discountAmount);
  }

  // A clientPrice or netRate of 0 still counts as given, since only null and undefined are ruled
  // out. The total is treated differently: a finalTotal of 0 gives way to grandTotal.
  return {
    lines,
    agent:
      isAgent && price.clientPrice != null
        ? {
            netRate: price.netRate == null ? undefined : money(price.netRate),
            markup: price.agentMargin == null ? undefined : `+${money(price.agentMargin)}`,
          }
        : undefined,
    total: money(amountOf(price.finalTotal) ? price.finalTotal : price.grandTotal),
  };
}
