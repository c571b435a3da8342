/*
 * Checks the counts and the conversion rate on quotations that differ in status alone.
 */
import type { QuotationStatus } from '@/core/domain/bookings/quotation';
import { quotationOf } from '@/core/testing/records';
import { quotationFigures } from './quotation-figures';

const quotations = (...statuses: QuotationStatus[]) => statuses.map((status) => quotationOf({ status }));

test('the conversion rate counts every quotation, and halves go up', () => {
  // No quotations must give 0, not the NaN of 0 / 0.
  expect(quotationFigures([]).conversionRate).toBe(0);
  expect(quotationFigures(quotations('accepted', 'converted', 'rejected'))).toMatchObject({
    created: 3,
    accepted: 1,
    converted: 1,
    conversionRate: 67,
  });
  // One won of eight is 12.5%, shown as 13. The viewed one joins the four sent, hence 5.
  const eight = quotations('accepted', 'draft', 'sent', 'viewed', 'expired', 'sent', 'sent', 'sent');
  expect(quotationFigures(eight)).toMatchObject({ draft: 1, sent: 5, conversionRate: 13 });
});
