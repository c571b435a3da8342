import { paiseOf } from '@/core/domain/amount';
import type { Booking } from '@/core/domain/bookings/booking';
import type { OfflineCollection, OfflineCollectionResult } from '@/core/domain/bookings/payments-service';
import { formatCurrency } from '@/core/format/currency';
import { separatorIssue, ungrouped } from '@/core/format/number-text';
import { outstandingOf } from '../bookings/booking-rules';

export const COLLECTION_METHODS = [
  { value: 'cash', label: 'Cash' },
  { value: 'card', label: 'Card' },
  { value: 'upi', label: 'UPI' },
  { value: 'bank_transfer', label: 'Bank transfer' },
] as const satisfies { value: OfflineCollection['method']; label: string }[];

export interface CollectionEntries {
  amount: string;
  method: OfflineCollection['method'];
  reference: string;
  notes: string;
}

/** The whole balance in cash, which is what most guests pay. */
export const newCollection = (outstanding: number): CollectionEntries => ({
  amount: outstanding > 0 ? outstanding.toFixed(2) : '',
  method: 'cash',
  reference: '',
  notes: '',
});

export const collectionKey = () => `fd_${Date.now().toString(36)}_${Math.random().toString(36).slice(2, 10)}`;

export function collectionIssue(
  { amount, method, reference }: CollectionEntries,
  outstanding: number,
  currency: string,
): string | null {
  const digits = ungrouped(amount);
  const value = Number(digits);
  if (!/^\d+(\.\d{1,2})?$/.test(digits) || value === 0) {
    return separatorIssue(amount) ?? 'Enter an amount greater than 0 with at most two decimals.';
  }
  if (value - outstanding > 0.005) {
    return `Amount cannot exceed the outstanding balance of ${formatCurrency(outstanding, currency)}.`;
  }
  if (method !== 'cash' && !reference.trim()) {
    return 'Enter the card slip, UPI or bank reference for non-cash payments.';
  }
  return null;
}

export const collectionBody = ({
  amount,
  method,
  reference,
  notes,
}: CollectionEntries): Omit<OfflineCollection, 'idempotencyKey'> => ({
  amount: Number(ungrouped(amount)),
  method,
  ...(reference.trim() && { reference: reference.trim() }),
  ...(notes.trim() && { notes: notes.trim() }),
});

/** Why nothing is recorded yet on a booking for which a colleague has taken money: it may be the same money. */
export function takenMeanwhile(latest: Booking, shown: Booking): string | null {
  if (paiseOf(latest.amountPaid) <= paiseOf(shown.amountPaid)) return null;
  const due = formatCurrency(outstandingOf(latest), latest.currency);
  return `Nothing was recorded: a payment has been taken meanwhile. The balance is now ${due}.`;
}

/** What the user is told of a collection: the title and message of an alert. */
export const recordedAlert = (
  { duplicate, remainingBalance, currency }: OfflineCollectionResult,
  bookingCurrency: string,
): [title: string, message: string] => [
  duplicate ? 'Already recorded' : 'Payment recorded',
  `Balance now ${formatCurrency(remainingBalance, currency || bookingCurrency)}.`,
];
