import { QuotationStatus, type Quotation } from '@/core/domain/bookings/quotation';

const { DRAFT, SENT, VIEWED, ACCEPTED, CONVERTED } = QuotationStatus;

/** The client has yet to decide. */
export const isActiveQuotation = ({ status }: Quotation) =>
  status === DRAFT || status === SENT || status === VIEWED;

/** How an agent's quotations have fared. Rejected and expired ones only lower the rate. */
export function quotationFigures(quotations: readonly Quotation[]) {
  const count = (...statuses: QuotationStatus[]) =>
    quotations.filter(({ status }) => statuses.includes(status)).length;
  const created = quotations.length;
  const won = count(ACCEPTED, CONVERTED);
  return {
    created,
    draft: count(DRAFT),
    sent: count(SENT, VIEWED),
    accepted: count(ACCEPTED),
    converted: count(CONVERTED),
    conversionRate: created === 0 ? 0 : Math.round((won / created) * 100),
  };
}
