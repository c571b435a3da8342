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
  [{ date: '2026-12-29' }, 'No refund if you cancel', undefined],
  [{ date: '2026-12-30', time: '08:00' }, 'No refund if you cancel', undefined],
  [{ date: '2026-12-30', time: '14:00:00' }, 'Free cancellation', 'Until 28 Dec 14:00'],
  [{ date: '2026-12-30' }, 'Free cancellation', '48h before check-in'],
  [undefined, 'Free cancellation', '48h before check-in'],
])('48 hours before a check-in on %j', (checkIn, title, deadline) => {
  const terms = { cancellationPolicy: 'free_cancellation', cancellationHours: 48 } as const;
  const now = new Date(2026, 11, 28, 9).getTime();
  const summary = termsSummary(terms, checkIn, now);
  expect([summary?.title, summary?.deadline]).toEqual([title, deadline]);
  const ownWords = { ...terms, cancellationDescription: 'We keep the first night.' };
  expect(termsSummary(ownWords, checkIn, now)?.description).toBe('We keep the first night.');
});
