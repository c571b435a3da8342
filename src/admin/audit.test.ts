import type { Sent } from '@/core/api/replies';
import type { Booking } from '@/core/domain/bookings/booking';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { bookingOf, quotationOf } from '@/core/testing/records';
import { balanceOf, bookingTerms, guestLine, matchingBookings } from './bookings/platform-booking-rules';
import { auditTerms, grandTotalOf, matchingQuotations } from './quotations/audit-quotation-rules';

const booking = (members: Sent<Booking>) => bookingOf({ id: '1', bookingReference: 'TLV-1', ...members });
const quotation = (members: Sent<Quotation>) =>
  quotationOf({
    id: '1',
    status: 'draft',
    clientName: 'Asha Menon',
    clientEmail: 'asha@mail.example',
    ...members,
  });

test.each<[Sent<Booking>, number | null]>([
  [{ totalAmount: '1500.5', amountPaid: 1000 }, 500.5],
  [{ totalAmount: 1000, amountPaid: 1200 }, 0],
  [{ totalAmount: 1000, status: 'cancelled' }, 0],
  [{ amountPaid: 100 }, null],
])('what is due of %j is %p', (members, due) => {
  expect(balanceOf(booking(members))).toBe(due);
});

test.each<[Sent<Booking>, string]>([
  [{ guestDetails: [], guestFirstName: 'Ira', guestLastName: 'Rao', guestPhone: '98' }, 'Ira Rao (No phone)'],
  [{ guestDetails: [{ firstName: 'Ira', phone: '98' }] }, 'Ira (98)'],
  [{ guestName: 'Ira Rao' }, 'Ira Rao (No phone)'],
  [{}, 'Guest (No phone)'],
])('%j belongs to %s', (members, line) => {
  expect(guestLine(booking(members))).toBe(line);
});

test('a search finds every guest of a booking, and the agency of a quotation', () => {
  const family = booking({ guestDetails: [{ firstName: 'Ira' }, { email: 'Dev@mail.example' }] });
  expect(matchingBookings([family], 'dev@')).toEqual([family]);
  expect(matchingBookings([family], ' ira')).toEqual([]);
  expect(matchingBookings([family], '  ')).toEqual([family]);
  const offer = quotation({ agentCompany: 'Blue Kite', roomType: 'Suite' });
  expect(matchingQuotations([offer], 'all', 'kite')).toEqual([offer]);
  expect(matchingQuotations([offer], 'all', 'suite')).toEqual([]);
  expect(matchingQuotations([offer], 'sent', '')).toEqual([]);
});

const partial = { cancellationPolicy: 'partial_refund' } as const;
test('the terms are those noted with the record, else its own', () => {
  expect(bookingTerms(booking({ metadata: partial }))).toEqual({
    title: 'Partial Refund (100%)',
    text: 'Standard policy applies.',
  });
  expect(bookingTerms(booking({ effectivePolicy: { ...partial, refundPercent: 0 } }))).toEqual({
    title: 'Partial Refund (50%)',
    text: 'Standard hotel cancellation terms applied.',
  });
  expect(auditTerms(quotation({ effectivePolicy: { minStayNights: 2 } }))).toEqual({
    title: 'Free Cancellation',
    text: 'Standard terms applied.',
    minStay: 'Minimum Stay: 2 nights',
  });
});

test.each<[Partial<Quotation>, number | null]>([
  [{ clientPrice: 0, grandTotal: 500 }, 500],
  [{ clientPrice: '450', grandTotal: 0 }, 450],
  [{}, null],
])('%j adds up to %p', (members, total) => {
  expect(grandTotalOf(quotation(members))).toBe(total);
});
