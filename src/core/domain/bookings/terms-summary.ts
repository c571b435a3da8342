import { instantOf } from '@/core/format/calendar';
import type { Tone } from '@/core/ui/tones';
import { CancellationPolicy } from '../enums';
import type { CancellationTerms, EffectivePolicy, StayPricing } from './booking';

interface TermsSummary {
  title: string;
  /** By when to cancel; nothing where no refund is due anyway. */
  deadline?: string;
  description: string;
  tone: Tone;
  source?: string;
  /** It is too late for the refund that the terms promise. */
  isOver?: boolean;
}

export interface CheckIn {
  /** "YYYY-MM-DD" */
  date: string;
  /** "14:00", at the hotel. */
  time?: string | null;
}

/**
 * The cancellation terms of a price or booking, in the words for whoever books. With the check-in they say when it is
 * too late for a refund.
 */
export function termsSummary(
  price: CancellationTerms & Pick<StayPricing, 'effectivePolicy'>,
  checkIn?: CheckIn,
  now: number = Date.now(),
): TermsSummary | null {
  const policy: EffectivePolicy = price.effectivePolicy ?? {};
  const kind = policy.cancellationPolicy || price.cancellationPolicy;
  if (!kind) return null;

  const hours = policy.cancellationHours ?? price.cancellationHours;
  const refund =
    policy.refundPercent ?? price.refundPercent ?? (kind === CancellationPolicy.PARTIAL_REFUND ? 50 : 100);
  const source = policy.source && { source: policy.source.replaceAll('_', ' ') };
  const ownWords = policy.cancellationDescription || price.cancellationDescription;
  const endsBefore = kind !== CancellationPolicy.NON_REFUNDABLE && hours != null;
  const last = checkIn && endsBefore ? lastMoment(checkIn, hours) : Infinity;
  // The hotel's own words may promise something after it.
  if (!ownWords && last < now) {
    return {
      title: 'No refund if you cancel',
      description: `Refunds ended ${hours} hours before check-in.`,
      tone: 'warning',
      isOver: true,
      ...source,
    };
  }
  const texts = cancellationTexts(kind, Number(hours ?? 24), Number(refund));
  return {
    ...texts,
    description: ownWords || texts.description,
    ...(endsBefore && { deadline: `${Number(hours)}h before check-in` }),
    ...source,
  };
}

/** Until when to cancel. Whoever books is mostly in the hotel's zone; a hotel that names no hour opens its rooms at 14:00. */
function lastMoment({ date, time }: CheckIn, hours: number): number {
  const arrival = instantOf(`${date}T${time || '14:00'}`);
  return arrival === null ? Infinity : arrival - hours * 3_600_000;
}

function cancellationTexts(kind: CancellationPolicy, hours: number, refund: number) {
  switch (kind) {
    case CancellationPolicy.NON_REFUNDABLE:
      return {
        title: 'Non-refundable',
        description: 'This booking cannot be cancelled for a refund.',
        tone: 'danger',
      } as const;
    case CancellationPolicy.PARTIAL_REFUND:
      return {
        title: `Partial refund (${refund}%)`,
        description: `Cancel ${hours} hours or more before check-in for a ${refund}% refund. No refund after that.`,
        tone: 'warning',
      } as const;
    default:
      return {
        title: 'Free cancellation',
        description: `Free cancellation up to ${hours} hours before check-in. No refund after that.`,
        tone: 'success',
      } as const;
  }
}
