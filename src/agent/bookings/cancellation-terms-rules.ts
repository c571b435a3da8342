import type { Booking, CancellationTerms } from '@/core/domain/bookings/booking';
import { termsSummary } from '@/core/domain/bookings/terms-summary';
import { CancellationPolicy } from '@/core/domain/enums';
import type { Tone } from '@/core/ui/tones';

/** The terms that a booking was made under. 0 hours and 0% are terms; only missing ones have a stand-in. */
export function cancellationTerms({ metadata, effectivePolicy }: Booking): {
  title: string;
  text: string;
  tone: Tone;
} {
  const terms: CancellationTerms = metadata.effectivePolicy ??
    effectivePolicy ?? {
      ...metadata,
      refundPercent: metadata.refundPercent ?? 100,
      cancellationDescription:
        metadata.cancellationDescription || 'Standard hotel cancellation policy applies.',
    };
  const { cancellationDescription: ownWords, cancellationHours, refundPercent } = terms;
  switch (terms.cancellationPolicy) {
    case CancellationPolicy.NON_REFUNDABLE:
      return {
        title: 'Non-Refundable Policy',
        text: ownWords || 'This booking cannot be cancelled or modified for a refund.',
        tone: 'danger',
      };
    case CancellationPolicy.PARTIAL_REFUND:
      return {
        title: `Partial Refund (${refundPercent ?? 50}%)`,
        text: termsSummary({ effectivePolicy: terms })?.description ?? '',
        tone: 'success',
      };
    default:
      return {
        title: 'Free Cancellation Policy',
        text: ownWords || `Free cancellation until ${cancellationHours ?? 24}h before check-in.`,
        tone: 'success',
      };
  }
}
