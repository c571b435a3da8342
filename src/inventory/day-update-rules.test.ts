import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import { adminDayUpdate, holdsUpdate, workspaceDayUpdate } from './day-update-rules';

const day: CalendarDay = {
  date: '2025-12-31',
  availableRooms: 3,
  totalRooms: 5,
  bookedRooms: 2,
  maintenanceRooms: 0,
  price: 4200,
  isStopSell: false,
  isClosed: false,
  isClosedToArrival: false,
  isClosedToDeparture: false,
  priceOverridden: true,
};
const room: CalendarRoom = {
  roomId: 'r1',
  roomType: 'Deluxe',
  basePrice: 4200,
  referencePlan: null,
  currency: 'INR',
  dates: [day],
  days: [day],
};
const typed = (texts: Record<string, string>) =>
  Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, { text, currency: 'INR' }]));
const night = { hotelId: 'h1', roomId: 'r1', startDate: '2025-12-31', endDate: '2026-01-01' };

test.each([
  [{ price: '', totalRooms: '2.5' }, { priceOverride: null, totalRooms: 2 }, { totalRooms: 2 }],
  [{ maintenanceRooms: ' 3 ' }, { maintenanceRooms: 3 }, { maintenanceRooms: 3 }],
  [{ maintenanceRooms: '2x' }, 'Invalid Maintenance Rooms', 'Invalid Input'],
  [{ totalRooms: '-1', maintenanceRooms: '1' }, 'Invalid Rooms', { maintenanceRooms: 1 }],
  [{ totalRooms: '.5' }, 'Invalid Rooms', {}],
  [{ price: '0' }, 'Invalid Price', 'Invalid Price'],
])('%j changes the night by %j, for the administrator by %j', (texts, ofHotel, ofAdmin) => {
  const results = [workspaceDayUpdate, adminDayUpdate].map((update) => update('h1', room, day, typed(texts)));
  expect(results.map((result) => (result.ok ? result.value : result.title))).toEqual(
    [ofHotel, ofAdmin].map((wanted) => (typeof wanted === 'string' ? wanted : { ...night, ...wanted })),
  );
});

test.each([
  [{ priceOverride: 4200, totalRooms: 5, isClosed: false }, true],
  [{ priceOverride: 4201 }, false],
  [{ maintenanceRooms: 1 }, false],
  // The night has a price of its own, and none for an extra adult, whatever that costs by its plan.
  [{ priceOverride: null }, false],
  [{ extraAdultRateOverride: null, planPrices: [{ ratePlanId: 'cp', price: null }] }, true],
  [{ extraAdultRateOverride: 500 }, false],
  [{ planPrices: [{ ratePlanId: 'cp', price: 4800 }] }, false],
])('a night after the change %j: %p', (update, isThere) => {
  const now: CalendarDay = {
    ...day,
    occupancyRates: { extraAdult: { rate: 500, overridden: false } },
    planPrices: [{ ratePlanId: 'cp', mealPlan: 'half_board', price: 4800, source: 'plan' }],
  };
  expect(holdsUpdate(now, { ...night, ...update })).toBe(isThere);
});
