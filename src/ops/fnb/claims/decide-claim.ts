import { apiError, isUnanswered } from '@/core/format/api-error';
import { label } from '@/core/format/display';
import { opsService } from '../../core/ops-service';
import type { UpiClaim } from '../../core/records/till';
import type { UpiClaimStatus } from '../../core/service/closed-values';

/** After an attempt without an answer: whether it has been carried out all the same. */
async function isDone(propertyId: string, claimId: string, status: UpiClaimStatus): Promise<boolean> {
  try {
    const claims = await opsService.upiPayments(propertyId, status);
    return claims.some(({ id }) => id === claimId);
  } catch {
    return false;
  }
}

/** Approves a payment, and says what has become of it. */
export async function approveClaim(
  propertyId: string,
  { id, utr, order }: UpiClaim,
): Promise<{ title: string; message: string }> {
  const approved = {
    title: 'Payment approved',
    message: `Order ${order ? `${order.orderNumber} ` : ''}is paid by UPI (UTR ${utr}).`,
  };
  try {
    const { status } = await opsService.approveUpiPayment(propertyId, id);
    if (status === 'approved') return approved;
    return { title: 'Not approved', message: `This payment is now ${label(status)}.` };
  } catch (failure) {
    if (!isUnanswered(failure)) return { title: 'Not approved', message: apiError(failure) };
    if (await isDone(propertyId, id, 'approved')) return approved;
    return {
      title: 'No answer from the server',
      message:
        'Check the Approved tab after the list refreshes. If the payment is not there, approve it again: it is never booked twice.',
    };
  }
}

export async function rejectClaim(propertyId: string, claimId: string, reason: string): Promise<void> {
  try {
    await opsService.rejectUpiPayment(propertyId, claimId, reason);
  } catch (failure) {
    if (!isUnanswered(failure) || !(await isDone(propertyId, claimId, 'rejected'))) throw failure;
  }
}
