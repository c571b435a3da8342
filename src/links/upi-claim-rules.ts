import { apiError, apiStatus, sentMessage } from '@/core/api/api-error';
import type { PickedAsset } from '@/core/device/photo-library';
import type { BuildResult } from '@/core/domain/build-result';
import { memberOf } from '@/core/domain/look-up';
import type { OrderSettlement } from '@/core/domain/operations/food';
import { checkPickedImage, type PickedImage } from '@/core/photos/photo-rules';

// A guest pays the hotel in any UPI app and then tells it the payment's reference (UTR). Until staff have found the
// money, that is a claim.

export const PROOF_TYPES = ['image/jpeg', 'image/png', 'image/webp'];
export const MAX_PROOF_BYTES = 8 * 1024 * 1024;

export interface UpiClaim {
  status: 'pending' | 'approved' | 'rejected';
  utr: string;
  rejectReason?: string | null;
}

export function utrIssue(text: string): string | null {
  if (!/^[A-Za-z0-9 -]{6,40}$/.test(text.trim())) {
    return 'Enter the UPI transaction reference (UTR) from your UPI app.';
  }
  const { length } = normalizeUtr(text);
  return length >= 6 && length <= 30 ? null : 'The UTR is 6-30 letters or digits.';
}

/** Under the reason of a payment that staff could not find. */
export const AFTER_REFUSAL = 'Already paid? Don’t pay again: ask our staff, or send the right UTR.';

/** A reason as staff typed it, with its full stop. */
export const asSentence = (reason: string) => reason.trim().replace(/[^.!?]$/, '$&.');

/** As it is sent and compared. */
export function normalizeUtr(text: string | null | undefined): string {
  return (text ?? '').replace(/[\s-]/g, '').toUpperCase();
}

export function proofFile(picked: PickedAsset | null | undefined): BuildResult<PickedImage> {
  return checkPickedImage(picked, {
    types: PROOF_TYPES,
    maxBytes: MAX_PROOF_BYTES,
    baseName: 'payment',
    typeError: 'Choose a JPEG, PNG or WebP screenshot.',
    sizeError: 'The screenshot is larger than 8 MB.',
    fallbackType: 'image/jpeg',
  });
}

interface ClaimFailure {
  kind:
    | 'link'
    | 'sign_in'
    /** The claim may have arrived: read the order before asking for it again. */
    | 'unknown_outcome'
    | 'checking'
    | 'closed'
    | 'utr_used'
    | 'too_large'
    | 'unavailable'
    | 'retry';
  message: string;
}

export const NO_ANSWER =
  'No answer from the hotel’s system. Your payment details may still have arrived, so we check your bill before you send them again.';

function sentText(failure: unknown): string {
  const sent = sentMessage(failure);
  if (Array.isArray(sent)) return sent.length > 0 ? String(sent[0]) : '';
  return typeof sent === 'string' ? sent : '';
}

const REFUSALS: [ClaimFailure['kind'], RegExp, string][] = [
  ['checking', /already being checked/i, 'Your payment for this bill is already with staff to check.'],
  ['closed', /already paid/i, 'This bill is already paid.'],
  [
    'closed',
    /cancelled/i,
    'This order was cancelled. Don’t pay for it; if you already did, tell the front desk.',
  ],
  [
    'utr_used',
    /already been used/i,
    'This UTR is already recorded for a payment. Check you copied the reference of this payment, not an earlier one.',
  ],
  [
    'too_large',
    /too large|file size|larger than/i,
    'The screenshot is too large. Remove it and send the UTR alone, or choose a smaller one.',
  ],
];

/** The refusals that the server tells by the status alone. */
const KIND_OF_STATUS = new Map<number | null, ClaimFailure['kind']>([
  [409, 'checking'],
  [413, 'too_large'],
]);

/** Guests at a table have signed in; all others hold a stay link. */
export function claimFailure(failure: unknown, guest: 'stay_link' | 'signed_in' = 'stay_link'): ClaimFailure {
  const status = apiStatus(failure);
  if (status === 401 && guest === 'signed_in') {
    return { kind: 'sign_in', message: apiError(failure, 'Your sign-in has ended. Sign in again.') };
  }
  if (status === 401) {
    return {
      kind: 'link',
      message: 'This stay link is not valid any more. Ask the front desk for a new QR code.',
    };
  }
  if (status === null && memberOf(failure, 'isAxiosError') === true) {
    return { kind: 'unknown_outcome', message: NO_ANSWER };
  }

  const sent = sentText(failure);
  const refusal = REFUSALS.find(([kind, words]) => kind === KIND_OF_STATUS.get(status) || words.test(sent));
  if (refusal) return { kind: refusal[0], message: refusal[2] };
  if (/does not take UPI|nothing to pay/i.test(sent)) return { kind: 'unavailable', message: sent };
  if (status !== null && status >= 500) {
    return { kind: 'retry', message: 'The hotel’s system had a problem. Try again in a moment.' };
  }
  return { kind: 'retry', message: sent || 'Could not send the payment details. Try again.' };
}

interface ClaimedOrder {
  settlement: OrderSettlement;
  payment?: UpiClaim | null;
}

/** Whether a claim without an answer has arrived after all, by the order as it is now. */
export function claimLanded(order: ClaimedOrder | null | undefined, utr: string): boolean {
  if (!order) return false;
  if (order.settlement === 'paid') return true;
  const { payment } = order;
  return !!payment && payment.status !== 'rejected' && normalizeUtr(payment.utr) === normalizeUtr(utr);
}
