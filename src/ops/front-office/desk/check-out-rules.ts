import { refused, type BuildResult } from '@/core/domain/build-result';
import { guestBalance, money } from '@/core/format/display';
import type { CheckOutPayload } from '../../core/records/check-in';
import type { Stay } from '../../core/records/stay';

export function buildCheckOut(
  stay: Pick<Stay, 'status' | 'folios'>,
  leavesWithBalance: boolean,
  typedReason: string,
): BuildResult<CheckOutPayload> {
  if (stay.status !== 'checked_in') return refused('Only an in-house guest can be checked out.');
  if (guestBalance(stay.folios) <= 0) return { ok: true, value: {} };
  if (!leavesWithBalance) {
    return refused(
      'The guest still owes money. Take the payment, or let them leave with a balance and give a reason.',
    );
  }
  const reason = typedReason.trim();
  if (reason.length < 3) return refused('Give a reason for leaving a balance open.', 'reason');
  return { ok: true, value: { allowBalance: true, reason: reason.slice(0, 500) } };
}

type Bill = Pick<Stay, 'folios' | 'booking'>;

/** Why a guest stays for now whose bill was another one when the desk looked at it. Whoever owes less since may go. */
export function newBalance({ folios, booking }: Bill, shown: Bill): string | null {
  const balance = guestBalance(folios);
  const before = guestBalance(shown.folios);
  // A credit that a colleague has paid out must not be paid out again.
  const owesLess = balance >= 0 && balance < before;
  if (owesLess || balance === before) return null;
  return `Not checked out: the bill has changed meanwhile. The balance is now ${money(balance, booking?.currency)}.`;
}
