import { amountOf, givenAmount } from '@/core/domain/amount';
import type { EffectivePolicy } from '@/core/domain/bookings/booking';
import { QuotationStatus, type Quotation } from '@/core/domain/bookings/quotation';
import { isFound } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import { ownTerms, termsTitle } from '../audit-rules';

export const QUOTATION_TABS = (['all', 'accepted', 'converted', 'sent', 'draft'] as const).map((value) => ({
  value,
  label: value.toUpperCase(),
}));
export type QuotationTab = (typeof QUOTATION_TABS)[number]['value'];

export const matchingQuotations = (quotations: Quotation[], tab: QuotationTab, search: string) =>
  quotations.filter(
    ({ status, quotationRef, clientName, clientEmail, hotelName, agentName, agentCompany }) =>
      (tab === 'all' || status === tab) &&
      isFound(search, [quotationRef, clientName, clientEmail, hotelName, agentName, agentCompany]),
  );

export function listTone(status: Quotation['status']): Tone {
  if (status === QuotationStatus.EXPIRED) return 'danger';
  return status === QuotationStatus.DRAFT ? 'neutral' : detailTone(status);
}

export function detailTone(status: Quotation['status']): Tone {
  switch (status) {
    case QuotationStatus.CONVERTED:
    case QuotationStatus.ACCEPTED:
      return 'success';
    case QuotationStatus.REJECTED:
      return 'danger';
    default:
      return 'info';
  }
}

/** What the quotation adds up to; the list shows first what the client was told. */
export const grandTotalOf = ({ grandTotal, clientPrice }: Quotation) =>
  amountOf(grandTotal) === 0 ? givenAmount(clientPrice) : givenAmount(grandTotal);

const STANDARD = 'Standard terms applied.';

export function auditTerms(quotation: Quotation): { title: string; text: string; minStay: string | null } {
  const terms: EffectivePolicy =
    quotation.effectivePolicy ?? quotation.metadata.effectivePolicy ?? ownTerms(quotation, STANDARD);
  const nights = terms.minStayNights ?? 0;
  return {
    title: termsTitle(terms),
    text: terms.cancellationDescription || STANDARD,
    minStay: nights > 1 ? `Minimum Stay: ${nights} nights` : null,
  };
}
