import {
  moreRows,
  movementLabel,
  movementSource,
  movementTotals,
  nextPageSize,
  periodRange,
} from './movement-rules';

test.each([
  ['today', '2025-03-10', { from: '2025-03-10', to: '2025-03-10' }],
  ['7', '2025-03-10', { from: '2025-03-04', to: '2025-03-10' }],
  ['30', '2025-03-10', { from: '2025-02-09', to: '2025-03-10' }],
  ['all', '2025-03-10', {}],
  ['7', '2025-02-30', {}],
  ['7', null, {}],
] as const)('the period %s on %s', (period, businessDate, range) => {
  expect(periodRange(period, businessDate)).toEqual(range);
});

test.each([
  [99, 100, 'none'],
  [100, 100, 'more'],
  [500, 500, 'narrow'],
])('%i rows for a page of %i', (received, asked, more) => {
  expect(moreRows(received, asked)).toBe(more);
});

test('values are added in whole paise', () => {
  const totals = (...values: (number | string)[]) => movementTotals(values.map((value) => ({ value })));
  expect(totals(0.1, '0.2')).toEqual({ in: 0.3, out: 0, net: 0.3 });
  expect(totals(1, '-2.50')).toEqual({ in: 1, out: 2.5, net: -1.5 });
});

test('pages grow in steps, and unknown names are shown as they came', () => {
  expect([100, 250, 500].map(nextPageSize)).toEqual([250, 500, null]);
  expect(['count_variance', 'gift'].map(movementLabel)).toEqual(['Stock take', 'gift']);
  expect(['goods_receipt', 'gift', null].map((refType) => movementSource({ refType }))).toEqual([
    'Goods received',
    'gift',
    null,
  ]);
});
