import { movementParams, type MovementFilter, type MovementType } from './movement-params';

const ID = '3f2a9c1e-1111-4111-8111-111111111111';

test.each<[MovementFilter, Record<string, string> | string]>([
  [{}, { limit: '100' }],
  [{ limit: 249.5 }, { limit: '250' }],
  [{ limit: 0 }, { limit: '1' }],
  [{ limit: 10000 }, { limit: '500' }],
  [{ limit: NaN }, { limit: '100' }],
  [
    { stockItemId: ID, locationId: '', type: 'wastage', from: '2025-03-01', to: '2025-03-01', limit: 500 },
    { stockItemId: ID, type: 'wastage', from: '2025-03-01', to: '2025-03-01', limit: '500' },
  ],
  [{ locationId: 'x' }, 'Invalid id'],
  [{ type: 'sale' as MovementType }, 'Invalid movement type'],
  [{ from: '2025-02-29' }, 'Invalid date'],
  [{ from: '2025-03-10', to: '2025-03-01' }, 'Invalid date range'],
])('movementParams(%j)', (filter, expected) => {
  const result = movementParams(filter);
  expect(result.ok ? result.value : result.error).toEqual(expected);
});
