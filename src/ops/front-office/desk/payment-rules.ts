import { paiseOf, type Amount } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { money } from '@/core/format/display';
import { ungrouped } from '@/core/format/number-text';
import type { DeskPaymentMethod, FolioPayment } from '../../core/records/folio';
import type { Stay } from '../../core/records/stay';

export const PAYMENT_METHODS: readonly { value: DeskPaymentMethod; label: string }[] = [
  { value: 'cash', label: 'Cash' },
  { value: 'card', label: 'Card' },
  { value: 'upi', label: 'UPI' },
  { value: 'bank_transfer', label: 'Bank transfer' },
];

/** What the amount field starts with. In whole paise: the form would refuse 0.30000000000000004. */
export function amountDueText(balance: Amount): string {
  return String(paiseOf(balance) / 100);
}

/** A reference typed for another method is still checked and sent with cash, so it has to stay in sight. */
export function showsReference(method: DeskPaymentMethod, reference: string): boolean {
  return method !== 'cash' || reference !== '';
}

/** Why nothing is recorded yet on a bill on which a colleague has taken money: it may be the same money. */
export function takenMeanwhile(
  { folios, booking }: Pick<Stay, 'folios' | 'booking'>,
  shown: Pick<Stay, 'folios'>,
  folioId: string | undefined,
): string | null {
  const before = shown.folios.find(({ id }) => id === folioId);
  const balance = folios.find(({ id }) => id === folioId)?.balance ?? 0;
  if (!before || paiseOf(balance) >= paiseOf(before.balance)) return null;
  const { folioNumber } = before;
  return `Nothing was recorded: a payment has been taken on ${folioNumber} meanwhile. Its balance is now ${money(balance, booking?.currency)}.`;
}

export function buildPayment(
  typedAmount: string,
  method: DeskPaymentMethod,
  typedReference: string,
  balanceDue: Amount,
  idempotencyKey: string,
): BuildResult<FolioPayment> {
  const digits = ungrouped(typedAmount);
  if (!/^\d+(\.\d{1,2})?$/.test(digits)) return refused('Enter an amount like 1500 or 1500.50.', 'amount');
  const amount = Number(digits);
  if (amount <= 0) return refused('The amount must be more than zero.', 'amount');
  if (paiseOf(amount) > paiseOf(balanceDue))
    return refused('The amount is more than the balance due.', 'amount');
  if (!PAYMENT_METHODS.some(({ value }) => value === method)) return refused('Choose how the guest paid.');

  const reference = typedReference.trim();
  if (!reference && method !== 'cash')
    return refused('Enter the card slip, UPI or bank reference.', 'reference');
  if (reference && !/^[A-Za-z0-9 /_-]{3,100}$/.test(reference)) {
    return refused('The reference may only contain letters, digits, spaces, / _ and -.', 'reference');
  }
  return { ok: true, value: { amount, method, ...(reference && { reference }), idempotencyKey } };
}
