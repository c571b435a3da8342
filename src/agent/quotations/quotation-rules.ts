/*
 * Turns the status and the policy of a quotation into what is shown and allowed: tabs, badge,
 * actions and cancellation terms. The functions hold no state and take the status as plain text,
 * so an unknown one still gets a neutral badge and can be shared or deleted. `acceptedMeanwhile`
 * guards a deletion by comparing a newer record with the one on screen. `quotationTerms` settles
 * each value from the most specific place that has it, then words the result.
 */
import type { EffectivePolicy } from '@/core/domain/bookings/booking';
import { QuotationStatus, type Quotation } from '@/core/domain/bookings/quotation';
import { termsSummary } from '@/core/domain/bookings/terms-summary';
import { CancellationPolicy } from '@/core/domain/enums';
import { lookUp } from '@/core/domain/look-up';
import type { Tone } from '@/core/ui/tones';

/**
 * `as const` keeps the values literal, which makes `QuotationTab` a union of these five instead of
 * any string.
 */
export const QUOTATION_TABS = (['all', 'sent', 'viewed', 'accepted', 'converted'] as const).map((value) => ({
  value,
  label: value.toUpperCase(),
}));
export type QuotationTab = (typeof QUOTATION_TABS)[number]['value'];

/**
 * Draft has no entry and so gets the 'neutral' of `getStatusBadge`.
 */
const BADGES: Record<string, string> = {
  [QuotationStatus.SENT]: 'info',
  [QuotationStatus.VIEWED]: 'info',
  [QuotationStatus.ACCEPTED]: 'success',
  [QuotationStatus.REJECTED]: 'danger',
  [QuotationStatus.EXPIRED]: 'danger',
  [QuotationStatus.CONVERTED]: 'gold',
};

/** The variant of a status' `Badge`. */
export const getStatusBadge = (status: string) => lookUp(BADGES, status) ?? 'neutral';

/**
 * Typed as plain strings so that `includes` accepts any status.
 */
const OPEN: string[] = [QuotationStatus.DRAFT, QuotationStatus.SENT, QuotationStatus.VIEWED];

/** What can be done with a quotation. */
export function quotationActions(status: string) {
  // Converted rules out all four actions. An accepted quotation can still be converted, but not
  // accepted a second time.
  const isConverted = status === QuotationStatus.CONVERTED;
  return {
    share: !isConverted,
    accept: OPEN.includes(status),
    convert: OPEN.includes(status) || status === QuotationStatus.ACCEPTED,
    delete: !isConverted,
  };
}

/** Why a quotation isn't deleted: the client counts on it by now. One that is gone already is `null`. */
export function acceptedMeanwhile(latest: Quotation | null, shown: Quotation | null): string | null {
  // Shown as 'sent' and now 'accepted' gives the message. If it was already 'accepted' on screen,
  // the status is no news and the result is null.
  const isTaken = latest?.status === QuotationStatus.ACCEPTED || latest?.status === QuotationStatus.CONVERTED;
  if (!isTaken || latest.status === shown?.status) return null;
  return `Nothing was deleted: the quotation has been ${latest.status} meanwhile.`;
}

/**
 * Null in `deadline`, `source` or `minStay` means that there is nothing to show for it.
 */
interface QuotationTerms {
  title: string;
  tone: Tone;
  deadline: string | null;
  text: string;
  /** Where the policy comes from. */
  source: string | null;
  minStay: string | null;
}

/** What the client is told about cancelling. 0 hours and 0% are terms; only missing ones have a stand-in. */
export function quotationTerms(quotation: Quotation): QuotationTerms {
  // The first policy found is taken whole: the two aren't merged field by field. What it lacks
  // comes from the quotation's own fields below.
  const policy: EffectivePolicy = quotation.effectivePolicy ?? quotation.metadata.effectivePolicy ?? {};
  const kind =
    policy.cancellationPolicy || quotation.cancellationPolicy || CancellationPolicy.FREE_CANCELLATION;
  // `??` and not `||`, or 0 hours would turn into 24 and a refund of 0% into 100%.
  const hours = policy.cancellationHours ?? quotation.cancellationHours ?? 24;
  const refund = policy.refundPercent ?? quotation.refundPercent ?? 100;
  const ownWords = policy.cancellationDescription || quotation.cancellationDescription;
  const source = quotation.effectivePolicy?.source || quotation.metadata.effectivePolicy?.source;
  const nights = policy.minStayNights ?? 0;
  // 'date_range_rule' becomes 'DATE RANGE RULE'. A minimum of one night goes unmentioned, as any
  // stay meets it.
  const common = {
    deadline: hours === 0 ? null : `${hours}h before arrival`,
    source: source ? source.replaceAll('_', ' ').toUpperCase() : null,
    minStay: nights > 1 ? `Minimum stay requirement: ${nights} nights.` : null,
  };
  switch (kind) {
    case CancellationPolicy.NON_REFUNDABLE:
      return {
        ...common,
        title: 'Non-Refundable Policy',
        tone: 'danger',
        text: ownWords || 'This proposal reservation cannot be cancelled or modified for a refund.',
      };
    case CancellationPolicy.PARTIAL_REFUND: {
      // Passes on the settled values and not the raw ones, so the sentence names the same percent
      // as the title.
      const terms = { cancellationPolicy: kind, cancellationHours: hours, refundPercent: refund };
      return {
        ...common,
        title: `Partial Refund (${refund}%)`,
        tone: 'warning',
        text: ownWords || termsSummary(terms)?.description || '',
      };
    }
    default:
      return {
        ...common,
        title: 'Free Cancellation Policy',
        tone: 'success',
        text: ownWords || `Cancel up to ${hours} hours before check-in for a full refund.`,
      };
  }
}
