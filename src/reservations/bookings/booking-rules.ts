import { sentMessage } from '@/core/api/api-error';
import { messageText, readableError } from '@/core/api/readable-error';
import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import type { Booking, OfflineBookingMeta } from '@/core/domain/bookings/booking';
import { sourceLabel } from '@/core/domain/bookings/offline-booking';
import { formatCurrency } from '@/core/format/currency';
import { orDash, unbroken, unbrokenCode } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';

export const STATUS_TABS = [
  { value: 'all', label: 'ALL' },
  { value: 'pending', label: 'PENDING' },
  { value: 'confirmed', label: 'CONFIRMED' },
  { value: 'completed', label: 'COMPLETED' },
  { value: 'cancelled', label: 'CANCELLED' },
] as const;
export type StatusTab = (typeof STATUS_TABS)[number]['value'];

type Status = Booking['status'];

export function statusTone(status: Status): Tone {
  return status === 'no_show' ? 'danger' : overviewTone(status);
}

/** On the dashboard and in a guest's history, where a no-show needs nobody's attention. */
export function overviewTone(status: Status): Tone {
  switch (status) {
    case 'confirmed':
      return 'success';
    case 'pending':
      return 'warning';
    case 'completed':
      return 'info';
    case 'cancelled':
      return 'danger';
    default:
      return 'neutral';
  }
}

/** What is still to be paid, to the hundredth: less than half of one is no debt. */
export const outstandingOf = ({ status, totalAmount, amountPaid }: Booking) =>
  status === 'cancelled' ? 0 : Math.max(0, paiseOf(amountOf(totalAmount) - amountOf(amountPaid))) / 100;

/** Before tax and after the discount, for which the breakdown has no line: in `subtotal` it may be or not. */
export function netAmount({ subtotal, taxAmount, grandTotal, totalAmount }: Booking) {
  const total = grandTotal ?? totalAmount;
  return total == null ? subtotal : (paiseOf(total) - paiseOf(taxAmount)) / 100;
}

/** Why a stay isn't completed: the user has agreed to another balance. */
export function newBalance(latest: Booking, shown: Booking): string | null {
  const due = outstandingOf(latest);
  if (due === outstandingOf(shown)) return null;
  return `The balance due is now ${formatCurrency(due, latest.currency)}. Look at it, then complete the stay.`;
}

export function occupancyLine({ numAdults, numChildren, numRooms }: Booking): string {
  const children = numChildren ? `, ${numChildren} Children` : '';
  return `${numAdults ?? 0} Adults${children} ${unbroken(`• ${numRooms ?? 0} Room(s)`)}`;
}

export const stayLine = ({ checkInDate, checkOutDate, nightsCount }: Booking) =>
  `${checkInDate} → ${checkOutDate} (${orDash(nightsCount)} nights)`;

interface Fact {
  label: string;
  value: string;
}

function agreedPrice(
  { agreedPricing, agreedNightlyRate }: OfflineBookingMeta,
  currency?: string | null,
): Fact | null {
  const price = (amount: Amount | null | undefined) => formatCurrency(amount, currency);
  const extra = (rate: Amount | null | undefined, what: string) =>
    amountOf(rate) ? ` + ${price(rate)}/${what}` : '';
  if (agreedPricing?.mode === 'per_person') {
    const { perPersonRate, perChildRate, children, ratesIncludeTax } = agreedPricing;
    const forChildren = children ? `, ${price(perChildRate)}/child` : '';
    const tax = ratesIncludeTax ? ' incl. GST' : '';
    return { label: 'Agreed price:', value: `${price(perPersonRate)}/adult${forChildren}/night${tax}` };
  }
  if (agreedPricing?.mode === 'room') {
    const { nightlyRate, extraAdultRate, extraChildRate, ratesIncludeTax } = agreedPricing;
    const extras = extra(extraAdultRate, 'extra adult') + extra(extraChildRate, 'child');
    const tax = ratesIncludeTax ? ' (incl. GST)' : '';
    return { label: 'Agreed rate:', value: `${price(nightlyRate)}/room/night${extras}${tax}` };
  }
  if (agreedNightlyRate == null) return null;
  return { label: 'Agreed rate:', value: `${price(agreedNightlyRate)}/room/night` };
}

function linkedGroup({ group }: OfflineBookingMeta): string | undefined {
  if (!group?.reference) return undefined;
  const references = group.bookings?.map(({ bookingReference }) => unbrokenCode(bookingReference)).join(', ');
  return `${unbrokenCode(group.reference)} (${orDash(group.index)}/${orDash(group.count)})${references ? ` · ${references}` : ''}`;
}

/** How the property came by a booking that it recorded itself, without what is missing. */
export function offlineFacts({ bookingSource, currency }: Booking, offline: OfflineBookingMeta): Fact[] {
  const atDesk = offline.recordedVia === 'front_desk' ? ' (front desk)' : '';
  const facts = [
    { label: 'Source:', value: sourceLabel(bookingSource) + atDesk },
    { label: 'From:', value: offline.sourceDetail },
    { label: 'Their reference:', value: offline.externalReference },
    { label: 'Linked group:', value: linkedGroup(offline) },
    agreedPrice(offline, currency),
    { label: 'Payment ref:', value: offline.paymentReference },
  ];
  return facts.filter((fact): fact is Fact => !!fact?.value);
}

/** The platform's own words as it sent them. */
export function actionFailure(failure: unknown, fallback: string): string {
  const message = sentMessage(failure);
  return message === undefined ? readableError(failure, fallback) : messageText(message);
}
