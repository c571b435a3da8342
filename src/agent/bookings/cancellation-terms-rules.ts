import type { Booking, CancellationTerms } from '@/core/domain/bookings/booking';
import { termsSummary } from '@/core/domain/bookings/terms-summary';
import { CancellationPolicy } from '@/core/domain/enums';
import type { Tone } from '@/core/ui/tones';

/** 0 hours and 0% are terms; only missing ones have a stand-in. */
const termsOf = ({ metadata, effectivePolicy }: Booking): CancellationTerms =>
  metadata.effectivePolicy ??
  effectivePolicy ?? {
    ...metadata,
    refundPercent: metadata.refundPercent ?? 100,
    cancellationDescription:
      metadata.cancellationDescription || 'Standard hotel cancellation policy applies.',
  };

/** What cancelling costs by now, in one line. */
export function termsLine(booking: Booking): string {
  const now = termsSummary({ effectivePolicy: termsOf(booking) }, { date: booking.checkInDate });
  if (now?.isOver) return `${now.title}: ${now.description}`;
  const { title, text } = cancellationTerms(booking);
  return `${title}: ${text}`;
}

/** The terms that a booking was made under. */
export function cancellationTerms(booking: Booking): { title: string; text: string; tone: Tone } {
  const terms = termsOf(booking);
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
