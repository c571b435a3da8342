import type { Booking, CancellationTerms } from '@/core/domain/bookings/booking';
import { CancellationPolicy } from '@/core/domain/enums';

/** The terms that a record names itself, where the platform has noted no policy with it. */
export const ownTerms = (
  { cancellationPolicy, refundPercent, cancellationDescription }: CancellationTerms,
  standard: string,
): CancellationTerms => ({
  cancellationPolicy,
  refundPercent: refundPercent ?? 100,
  cancellationDescription: cancellationDescription || standard,
});

export function termsTitle({ cancellationPolicy, refundPercent }: CancellationTerms): string {
  switch (cancellationPolicy) {
    case CancellationPolicy.NON_REFUNDABLE:
      return 'Non-Refundable Policy';
    case CancellationPolicy.PARTIAL_REFUND:
      return `Partial Refund (${refundPercent || 50}%)`;
    default:
      return 'Free Cancellation';
  }
}

export const guestsText = ({ numAdults, numChildren }: Pick<Booking, 'numAdults' | 'numChildren'>) =>
  `${numAdults ?? 0} Adults${numChildren ? `, ${numChildren} Children` : ''}`;
