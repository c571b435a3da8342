import { bookingOf } from '@/core/testing/records';
import type { CancellationTerms } from './booking';
import { changedTerms, costsWhatWasShown } from './order-rules';

const price = { roomType: '', finalTotal: 8960, paymentPolicy: { availableOptions: [] } };

test('a booking at another total than the one shown is noticed', () => {
  expect(costsWhatWasShown({ totalAmount: '8960.00' }, price)).toBe(true);
  expect(costsWhatWasShown({ totalAmount: 9000 }, price)).toBe(false);
  expect(costsWhatWasShown({}, price)).toBe(true);
});

test.each<[string, CancellationTerms | null, CancellationTerms | null, string | null]>([
  ['nothing', { cancellationPolicy: 'non_refundable' }, null, null],
  ['less', { cancellationPolicy: 'partial_refund', refundPercent: 50 }, { refundPercent: 50 }, null],
  [
    'the same as texts, worded anew',
    { cancellationPolicy: 'free_cancellation', cancellationHours: 24, refundPercent: 100 },
    {
      cancellationPolicy: 'free_cancellation',
      cancellationDescription: 'Free until the day before.',
      ...(JSON.parse('{ "cancellationHours": "24", "refundPercent": "100.00" }') as CancellationTerms),
    },
    null,
  ],
  [
    'more hours',
    { cancellationPolicy: 'free_cancellation', cancellationHours: 24 },
    { cancellationPolicy: 'free_cancellation', cancellationHours: 72 },
    'Free cancellation. Free cancellation up to 72 hours before check-in. No refund after that.',
  ],
  [
    'another kind',
    { cancellationPolicy: 'free_cancellation', cancellationHours: 24 },
    { cancellationPolicy: 'non_refundable', cancellationHours: 0 },
    'Non-refundable. This booking cannot be cancelled for a refund.',
  ],
])('a booking whose terms name %s', (_, shown, booked, expected) => {
  const booking = bookingOf({ metadata: { effectivePolicy: booked } });
  expect(changedTerms(booking, { effectivePolicy: shown })).toBe(expected);
});
