import type { Question } from '@/core/device/ask';
import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { ungrouped } from '@/core/format/number-text';
import type { FnbOrder, InHouseRoom, SettlePayload } from '../../core/records/orders';
import type { CashierShift, Tender } from '../../core/records/till';

export const SETTLE_METHODS: readonly { value: Tender; label: string }[] = [
  { value: 'room', label: 'Post to room' },
  { value: 'cash', label: 'Cash' },
  { value: 'card', label: 'Card' },
  { value: 'upi', label: 'UPI' },
  { value: 'bank_transfer', label: 'Bank transfer' },
];

export function buildSettle(
  method: Tender,
  roomUnitId: string,
  typedReference: string,
  idempotencyKey: string,
): BuildResult<SettlePayload> {
  if (!SETTLE_METHODS.some(({ value }) => value === method)) return refused('Choose how the bill is paid.');
  if (method === 'room') {
    if (!roomUnitId) return refused('Choose the guest’s room.');
    return { ok: true, value: { method, roomUnitId, idempotencyKey } };
  }

  const reference = typedReference.trim();
  if (!reference && method === 'upi') {
    return refused('Enter the UTR of the credit you saw in your bank or UPI app.', 'reference');
  }
  if (!reference && method !== 'cash') return refused('Enter the card slip or bank reference.', 'reference');
  if (reference && !/^[A-Za-z0-9 /_-]{3,100}$/.test(reference)) {
    return refused('The reference may only contain letters, digits, spaces, / _ and -.', 'reference');
  }
  return { ok: true, value: { method, idempotencyKey, ...(reference && { reference }) } };
}

/** What the last guest of a room has eaten must not go unseen on the bill of the next. */
export function nextGuestQuestion(
  { orderNumber, roomUnitId, guestName }: Pick<FnbOrder, 'orderNumber' | 'roomUnitId' | 'guestName'>,
  room: InHouseRoom,
): Question | null {
  const isKnown = room.roomUnitId === roomUnitId && guestName && room.guestName;
  if (!isKnown || guestName === room.guestName) return null;
  return {
    title: 'Another guest’s bill?',
    message: `${orderNumber} was ordered for ${guestName}. Room ${room.roomNumber} is ${room.guestName}’s now, and so is the bill it goes on.`,
    confirmLabel: 'Post to room',
  };
}

export function parseAmount(text: string, max = 10_000_000): number | null {
  const digits = ungrouped(text);
  if (!/^\d+(\.\d{1,2})?$/.test(digits)) return null;
  const amount = Number(digits);
  return amount <= max ? amount : null;
}

/** Negative when the till is short. */
export function tillVariance(shift: Pick<CashierShift, 'expectedCash'>, counted: Amount): number {
  return (paiseOf(counted) - paiseOf(shift.expectedCash)) / 100;
}

export function varianceText(variance: number, format = (amount: number) => amount.toFixed(2)): string {
  const size = Math.abs(variance);
  if (size < 0.005) return 'The till balances.';
  return `${variance < 0 ? 'Short' : 'Over'} by ${format(size)}`;
}

/** Opens a payment app with everything filled in. */
export function upiLink(upiId: string, payeeName: string, amount: Amount, note: string): string {
  const [payee, name, text] = [upiId, payeeName, note].map(encodeURIComponent);
  return `upi://pay?pa=${payee}&pn=${name}&am=${amountOf(amount).toFixed(2)}&cu=INR&tn=${text}`;
}
