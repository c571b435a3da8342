import type { Sent } from '@/core/api/replies';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingOf } from '@/core/testing/records';
import { cancellationTerms } from './cancellation-terms-rules';

test.each<[Sent<Booking>, string, string]>([
  [{}, 'Free Cancellation Policy', 'Standard hotel cancellation policy applies.'],
  [
    { metadata: { cancellationPolicy: 'partial_refund' } },
    'Partial Refund (100%)',
    'Standard hotel cancellation policy applies.',
  ],
  [
    { effectivePolicy: { cancellationPolicy: 'free_cancellation', cancellationHours: 0 } },
    'Free Cancellation Policy',
    'Free cancellation until 0h before check-in.',
  ],
  [
    { effectivePolicy: { cancellationPolicy: 'partial_refund', cancellationHours: 48 } },
    'Partial Refund (50%)',
    'Cancel 48 hours or more before check-in for a 50% refund. No refund after that.',
  ],
  [
    { effectivePolicy: { cancellationPolicy: 'partial_refund', refundPercent: 0 } },
    'Partial Refund (0%)',
    'Cancel 24 hours or more before check-in for a 0% refund. No refund after that.',
  ],
  [
    {
      effectivePolicy: { cancellationPolicy: 'free_cancellation' },
      metadata: {
        effectivePolicy: { cancellationPolicy: 'non_refundable', cancellationDescription: 'Own words.' },
      },
    },
    'Non-Refundable Policy',
    'Own words.',
  ],
])('the terms of booking %#', (terms, title, text) => {
  expect(cancellationTerms(bookingOf(terms))).toMatchObject({ title, text });
});
