/*
 * Runs the staff's inventory calls against captured requests and compares what would be sent. The
 * first test looks at paths, bodies and the cache key, the second at input that is refused before
 * a request exists.
 */
import { captured } from '@/core/testing/captured-requests';
import { ID, OTHER, PROPERTY, sentToProperty } from '@/core/testing/ops-requests';
import { opsInventoryApi } from './ops-inventory-api';

const api = opsInventoryApi(PROPERTY, (...parts) => ['ops', 'u1', PROPERTY, ...parts]);
const night = { hotelId: PROPERTY, roomId: ID, startDate: '2025-01-05', endDate: '2025-01-06' };

// Both tests read the same captured object, so requests left from one would show up in the other.
beforeEach(() => {
  captured.requests = [];
  captured.data = {};
});

test('no request names the hotel, and what is kept still does', async () => {
  await api.bulkUpdate({ ...night, isClosed: true });
  await api.getEffectivePolicy({
    hotelId: PROPERTY,
    roomId: ID,
    checkInDate: '2025-01-05',
    checkOutDate: '2025-01-06',
  });
  // The adapter passes these changes on with hotelId still in them, so the expected body also
  // relies on opsService dropping it.
  await api.updatePolicyRule(OTHER, { hotelId: PROPERTY, isActive: false });
  expect(sentToProperty()).toEqual([
    'PUT /inventory/bulk-update {"roomId":"ID","startDate":"2025-01-05","endDate":"2025-01-06","isClosed":true}',
    'GET /inventory/effective-policy?roomId=ID&checkInDate=2025-01-05&checkOutDate=2025-01-06',
    'PUT /inventory/policy-rules/OTHER {"isActive":false}',
  ]);
  expect(api.key(['hotelier', 'rooms', PROPERTY])).toEqual([
    'ops',
    'u1',
    PROPERTY,
    'inventory-workspace',
    'hotelier',
    'rooms',
    PROPERTY,
  ]);
});

test('what is no date or id goes nowhere', async () => {
  await expect(api.bulkUpdate({ ...night, startDate: '2025-1-5' })).rejects.toThrow('Invalid date range');
  await expect(api.getAvailability(PROPERTY, 'soon', '2025-01-06')).rejects.toThrow('Invalid dates');
  await expect(
    api.getEffectivePolicy({ roomId: '', checkInDate: '2025-01-05', checkOutDate: '2025-01-06' }),
  ).rejects.toThrow('Invalid id');
  // A rejected call could still have sent something, so the empty list is checked as well.
  expect(captured.requests).toEqual([]);
});
