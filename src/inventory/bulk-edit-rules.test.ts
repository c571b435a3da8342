import type { RatePlan } from '@/core/domain/hotels/hotel';
import { ratePlanOf } from '@/core/testing/records';
import {
  adminBulkUpdate,
  bulkPlanPrices,
  bulkUpdateRange,
  newBulkForm,
  newWorkspaceBulkForm,
  roomPlanSplit,
  toggleDayOfWeek,
  workspaceBulkUpdate,
  type BulkForm,
  type WorkspaceBulkForm,
} from './bulk-edit-rules';

test.each([
  [' 2025-03-01 ', '2025-03-01', '2025-03-02'],
  ['2025-12-30', '2025-12-31', '2026-01-01'],
  ['2028-02-01', '2028-02-28', '2028-02-29'],
  ['2025-03-31', '2025-03-30', 'The end date cannot be before the start date.'],
  ['2025-3-1', '2025-03-05', 'Enter the start and end dates as YYYY-MM-DD.'],
  ['2025-02-01', '2025-02-30', 'Enter the start and end dates as YYYY-MM-DD.'],
])('from %p to %p', (start, end, result) => {
  const range = bulkUpdateRange(start, end);
  expect(range.ok ? range.endDate : range.error).toBe(result);
});

test('the default plan is the reference, else the cheapest that is on sale', () => {
  const plan = (id: string, basePrice: string, more: Partial<RatePlan> = {}) =>
    ratePlanOf({ id, name: id, roomId: 'r1', basePrice, ...more });
  const plans = [
    plan('off', '900.00', { isActive: false, isDefault: true }),
    plan('dear', '3000.00'),
    plan('cheap', '2500.00'),
    plan('elsewhere', '100.00', { roomId: 'r2' }),
  ];
  const split = (list: RatePlan[], roomId?: string) => {
    const { reference, others } = roomPlanSplit(list, roomId);
    return [reference?.id, ...others.map(({ id }) => id)];
  };
  expect(split(plans, 'r1')).toEqual(['cheap', 'dear']);
  expect(split([...plans, plan('main', '4000.00', { isDefault: true })], 'r1')[0]).toBe('main');
  expect(roomPlanSplit([], 'r1')).toEqual({ reference: null, others: [] });
});

test('plans without a price of their own are left alone, unless all are cleared', () => {
  const plans = [{ id: 'cp' }, { id: 'map' }];
  expect(bulkPlanPrices(plans, { map: ' 5,600 ', gone: '1' }, false)).toEqual({
    planPrices: [{ ratePlanId: 'map', price: 5600 }],
  });
  expect(bulkPlanPrices(plans, { map: '0' }, false)).toEqual({
    error: 'Meal plan prices must be more than 0.',
    field: 'map',
  });
  expect(bulkPlanPrices(plans, { map: '5600,50' }, false).error).toMatch(/without commas/);
  expect(bulkPlanPrices(plans, { map: '5600,50' }, true)).toEqual({
    planPrices: plans.map(({ id }) => ({ ratePlanId: id, price: null })),
  });
  expect(bulkPlanPrices([], {}, true)).toEqual({});
});

const dates = ['2025-12-20', '2025-12-31'] as const;
const nights = { hotelId: 'h1', roomId: 'r1', startDate: '2025-12-20', endDate: '2026-01-01' };
const extraGuestRates = { extraAdult: '', childWithBed: '', childNoBed: '' };
const workspace: WorkspaceBulkForm = { ...newWorkspaceBulkForm(...dates), roomId: 'r1' };
const admin: BulkForm = { ...newBulkForm(...dates), roomId: 'r1' };
const cleared = {
  priceOverride: null,
  extraAdultRateOverride: null,
  childWithBedRateOverride: null,
  childNoBedRateOverride: null,
};

test.each<[Partial<WorkspaceBulkForm>, object]>([
  // A new price leaves the minimum stay as it is.
  [{ price: '4,500 per night' }, { priceOverride: 4500 }],
  [
    { price: '0', minStayNights: '3' },
    { priceOverride: 0, minStayNights: 3 },
  ],
  [{ price: 'soon', totalRooms: '-2', maintenanceRooms: '2.5', minStayNights: '0' }, { maintenanceRooms: 2 }],
  [{ totalRooms: '.5', maintenanceRooms: '-0.5', price: '900' }, { priceOverride: 900 }],
  [
    { stopSell: true, daysOfWeek: [0, 6] },
    { isClosed: true, daysOfWeek: [0, 6] },
  ],
  [
    { extraGuestRates: { ...extraGuestRates, extraAdult: '1,500', childNoBed: '0' } },
    { extraAdultRateOverride: 1500, childNoBedRateOverride: 0 },
  ],
  [
    { clearDatePrices: true, price: '900' },
    { ...cleared, planPrices: [{ ratePlanId: 'cp', price: null }] },
  ],
])('the hotel changes %j', (change, fields) => {
  expect(workspaceBulkUpdate('h1', { ...workspace, ...change }, [{ id: 'cp' }])).toEqual({
    ok: true,
    value: { ...nights, ...fields },
  });
});

test.each<[Partial<BulkForm>, object]>([
  [
    { price: '1,00,000', totalRooms: '12', maintenanceRooms: ' 3 ' },
    { priceOverride: 100000, totalRooms: 12, maintenanceRooms: 3 },
  ],
  [{ clearDatePrices: true }, cleared],
])('the administrator changes %j', (change, fields) => {
  expect(adminBulkUpdate('h1', { ...admin, ...change })).toEqual({
    ok: true,
    value: { ...nights, ...fields },
  });
});

test.each<[Partial<BulkForm>, string | undefined, string]>([
  [{ roomId: '' }, 'Error', 'Error'],
  [{ endDate: '2025-12-01' }, 'Invalid Dates', 'Invalid Dates'],
  // Nothing of it would change the nights.
  [{}, 'Nothing to Change', 'Nothing to Change'],
  [{ totalRooms: '-2' }, 'Nothing to Change', 'Nothing to Change'],
  [{ price: '249,50' }, 'Invalid Rate', 'Invalid Price'],
  [{ price: '4 500', clearDatePrices: true }, 'Invalid Rate', 'Invalid Price'],
  [{ price: '0' }, undefined, 'Invalid Price'],
  [{ maintenanceRooms: '1.5' }, undefined, 'Invalid Input'],
  [{ extraGuestRates: { ...extraGuestRates, extraAdult: '-5' } }, 'Invalid Rate', 'Invalid Rate'],
  [{ extraGuestRates: { ...extraGuestRates, extraAdult: '49,50' } }, 'Invalid Rate', 'Invalid Rate'],
])('%j is refused: to the hotel %p, to the administrator %p', (change, toHotel, toAdmin) => {
  const title = (result: object) => ('title' in result ? result.title : undefined);
  expect(title(workspaceBulkUpdate('h1', { ...workspace, ...change }, []))).toBe(toHotel);
  expect(title(adminBulkUpdate('h1', { ...admin, ...change }))).toBe(toAdmin);
});

test('one weekday stays chosen', () => {
  expect(toggleDayOfWeek([2, 4], 0)).toEqual([0, 2, 4]);
  expect(toggleDayOfWeek([2, 4], 2)).toEqual([4]);
  expect(toggleDayOfWeek([4], 4)).toEqual([4]);
});
