import { termsSummary } from './terms-summary';

test('the cancellation terms come from the resolved policy first', () => {
  expect(termsSummary({})).toBeNull();
  expect(
    termsSummary({
      cancellationHours: 24,
      cancellationDescription: 'Own words.',
      effectivePolicy: { cancellationPolicy: 'free_cancellation', cancellationHours: 0, source: 'rate_plan' },
    }),
  ).toEqual({
    title: 'Free cancellation',
    deadline: '0h before check-in',
    description: 'Own words.',
    tone: 'success',
    source: 'rate plan',
  });
  expect(termsSummary({ cancellationPolicy: 'partial_refund' })).toEqual({
    title: 'Partial refund (50%)',
    description: 'Cancel 24 hours or more before check-in for a 50% refund. No refund after that.',
    tone: 'warning',
  });
  expect(termsSummary({ cancellationPolicy: 'non_refundable', cancellationHours: 48 })).not.toHaveProperty(
    'deadline',
  );
});
