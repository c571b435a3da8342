import { amountOf, paiseOf } from '@/core/domain/amount';
import { can, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import type { Tone } from '@/core/ui/tones';
import type { UpiClaim } from '../../core/records/till';
import type { UpiClaimStatus } from '../../core/service/closed-values';

type Scope = OpsScope | null | undefined;
type ClaimedBill = Pick<UpiClaim, 'amount' | 'order'>;

export const CLAIM_TONE: Readonly<Record<UpiClaimStatus, Tone>> = {
  pending: 'warning',
  approved: 'success',
  rejected: 'danger',
};

const REFUND = 'Reject this payment and refund the guest if the money arrived.';

/** Why the claim must not be approved, whatever the bank account says. */
export function claimProblem({ order, amount }: ClaimedBill): string | null {
  if (!order) {
    return 'The order for this payment no longer exists. Reject it and refund the guest if the money arrived.';
  }
  if (order.status === 'cancelled') return `Order ${order.orderNumber} was cancelled. ${REFUND}`;
  if (order.settlement === 'paid') return `Order ${order.orderNumber} is already paid. ${REFUND}`;
  if (paiseOf(order.total) !== paiseOf(amount)) {
    const [total, paid] = [order.total, amount].map((value) => amountOf(value).toFixed(2));
    return `The bill is now ${total} but the guest paid ${paid}. Reject this payment and settle the bill another way.`;
  }
  return null;
}

export function claimActions(
  claim: ClaimedBill & Pick<UpiClaim, 'status'>,
  scope: Scope,
): ('approve' | 'reject')[] {
  if (!can(scope, PERMS.FNB_SETTLE) || claim.status !== 'pending') return [];
  return claimProblem(claim) ? ['reject'] : ['approve', 'reject'];
}

export function canSeeProof(claim: Pick<UpiClaim, 'hasProof'>, scope: Scope): boolean {
  return claim.hasProof && can(scope, PERMS.FNB_SETTLE);
}

export function claimPlace({ order }: Pick<UpiClaim, 'order'>): string {
  if (!order) return 'Order removed';
  const place = [order.roomNumber && `Room ${order.roomNumber}`, order.guestName].filter(Boolean);
  return place.join(' · ') || `Order ${order.orderNumber}`;
}
