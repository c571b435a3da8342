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

test.each([
  [{ date: '2026-12-29' }, 'No refund if you cancel'],
  [{ date: '2026-12-30' }, 'No refund if you cancel'],
  [{ date: '2026-12-30', time: '18:00:00' }, 'Free cancellation'],
  [{ date: '2026-12-31' }, 'Free cancellation'],
  [undefined, 'Free cancellation'],
])('48 hours before a check-in on %j', (checkIn, title) => {
  const terms = { cancellationPolicy: 'free_cancellation', cancellationHours: 48 } as const;
  const now = new Date(2026, 11, 28, 15).getTime();
  expect(termsSummary(terms, checkIn, now)?.title).toBe(title);
  const ownWords = { ...terms, cancellationDescription: 'We keep the first night.' };
  expect(termsSummary(ownWords, checkIn, now)?.description).toBe('We keep the first night.');
});
