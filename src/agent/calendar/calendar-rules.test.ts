import type { CalendarMatrixDay, CalendarMatrixRoom } from '@/core/domain/hotels/hotel';
import {
  bookingParams,
  calendarCellPrice,
  calendarWindow,
  cellOf,
  daysPast,
  estimatedTotal,
  mealPlanRateRange,
  movedAnchor,
  offeredMealPlans,
  quotationParams,
  roomFromPrice,
  stayAfterTap,
  type ChosenStay,
} from './calendar-rules';

const day = (
  date: string,
  price: number | string | null,
  change: Partial<CalendarMatrixDay> = {},
): CalendarMatrixDay => ({
  date,
  status: 'AVAILABLE',
  availableRooms: 5,
  price,
  planPrices: price === null ? [] : [{ ratePlanId: 'cp', price }],
  ...change,
});

const plain: CalendarMatrixRoom = {
  id: 'plain',
  roomType: 'Plain',
  ratePlans: [],
  basePrice: '900.00',
  dailyMatrix: [day('2026-10-05', 1000), day('2026-10-06', '1100.50'), day('2026-10-07', 1200)],
};
const planned: CalendarMatrixRoom = {
  roomId: 'planned',
  roomType: 'Planned',
  basePrice: 900,
  ratePlans: [
    { id: 'cp', name: 'Breakfast', mealPlan: 'bed_and_breakfast', basePrice: 2500 },
    { id: 'saver', name: 'Saver', mealPlan: 'bed_and_breakfast', basePrice: 100 },
  ],
  dailyMatrix: [
    day('2026-10-05', 2000, { status: 'SOLD_OUT', availableRooms: 0 }),
    day('2026-10-06', 3000),
    day('2026-10-07', null),
  ],
};

test.each<[string, Parameters<typeof calendarWindow>[1], string, string, string]>([
  ['2025-03-10', '30', '2025-03-10', '2025-04-08', 'Mar 10 – Apr 8, 2025'],
  ['2025-12-25', '14', '2025-12-25', '2026-01-07', 'Dec 25 – Jan 7, 2026'],
  ['2028-02-10', 'month', '2028-02-01', '2028-02-29', 'Feb 2028'],
])('the window from %s for %s', (anchor, preset, firstDay, lastDay, label) => {
  expect(calendarWindow(anchor, preset)).toEqual({ firstDay, lastDay, label });
});

test('a month is followed by the next one, from its last day too', () => {
  expect(movedAnchor('2026-01-31', 'month', 1)).toBe('2026-02-01');
  expect(movedAnchor('2026-03-31', 'month', -1)).toBe('2026-02-01');
  expect(movedAnchor('2026-01-31', '14', -1)).toBe('2026-01-17');
  expect(daysPast(calendarWindow('2026-03-01', 'month'), '2026-03-11')).toBe(10);
  expect(daysPast(calendarWindow('2026-03-01', 'month'), '2026-04-11')).toBe(0);
});

test('a room without rate plans is sold without meals only, one with them by its plan', () => {
  const [first = day('', 0)] = plain.dailyMatrix;
  expect(calendarCellPrice(plain, first, 'room_only')).toBe(1000);
  expect(calendarCellPrice(plain, first, 'bed_and_breakfast')).toBeNull();
  expect(planned.dailyMatrix.map((one) => calendarCellPrice(planned, one, 'bed_and_breakfast'))).toEqual([
    2000,
    3000,
    null,
  ]);
  expect(calendarCellPrice(planned, first, 'room_only')).toBeNull();
  expect(offeredMealPlans([planned, plain])).toEqual(['room_only', 'bed_and_breakfast']);
});

test('the lowest price is that of a night to be had, while there is one', () => {
  expect(roomFromPrice(planned, 'bed_and_breakfast')).toBe(3000);
  expect(roomFromPrice(planned, 'half_board')).toBeNull();
  const soldOut = { ...planned, dailyMatrix: planned.dailyMatrix.slice(0, 1) };
  expect(roomFromPrice(soldOut, 'bed_and_breakfast')).toBe(2000);
  expect(roomFromPrice({ ...planned, dailyMatrix: [] }, 'bed_and_breakfast')).toBe(2500);
  expect(roomFromPrice({ ...plain, dailyMatrix: [day('2026-10-05', 0)] }, 'room_only')).toBe(900);
  expect(mealPlanRateRange([plain, planned], 'room_only')).toEqual({ lowest: 1000, highest: 1200 });
  expect(mealPlanRateRange([plain], 'half_board')).toBeNull();
});

test.each<[Partial<CalendarMatrixDay>, string, string, boolean]>([
  [{}, '5 left', 'success', true],
  [{ status: 'FEW_LEFT', availableRooms: 1 }, '1 left', 'warning', true],
  [{ status: 'FEW_LEFT', availableRooms: 0 }, '0 left', 'warning', false],
  [{ availableRooms: 0 }, '0 left', 'danger', false],
  [{ status: 'CLOSED' }, 'Closed', 'danger', false],
])('a day with %j', (change, rooms, tone, isOpen) => {
  expect(cellOf(plain, day('2026-10-05', 0, change), 'room_only')).toEqual({ price: 0, rooms, tone, isOpen });
});

test('a later night in the same room lengthens the stay, if all between can be had', () => {
  const tap = (stay: ChosenStay | null, room: CalendarMatrixRoom, date: string) =>
    stayAfterTap(stay, room, date, 'room_only');
  const span = ({ checkIn, checkOut }: ChosenStay) => [checkIn, checkOut];
  const one = tap(null, plain, '2026-10-05');
  expect(span(one)).toEqual(['2026-10-05', '2026-10-06']);
  const three = tap(one, plain, '2026-10-07');
  expect(span(three)).toEqual(['2026-10-05', '2026-10-08']);
  expect(estimatedTotal(three, 'room_only')).toBe(3300.5);
  expect(span(tap(three, plain, '2026-10-06'))).toEqual(['2026-10-06', '2026-10-07']);

  const gap = day('2026-10-06', 1, { status: 'CLOSED' });
  const days = plain.dailyMatrix;
  const closed = { ...plain, dailyMatrix: days.map((old) => (old.date === gap.date ? gap : old)) };
  const late = { ...plain, dailyMatrix: days.slice(1) };
  for (const room of [closed, late, { ...plain, id: 'other' }]) {
    expect(span(tap(one, room, '2026-10-07'))).toEqual(['2026-10-07', '2026-10-08']);
  }
});

test('what the next screens start with', () => {
  const stay = { room: planned, checkIn: '2026-10-06', checkOut: '2026-10-07' };
  const { room, ...dates } = stay;
  expect(quotationParams('h', stay, 'bed_and_breakfast')).toEqual({
    hotelId: 'h',
    roomId: 'planned',
    ratePlanId: 'cp',
    ...dates,
  });
  expect(quotationParams('h', { ...stay, room: plain }, 'room_only')).not.toHaveProperty('ratePlanId');
  const adults = (sizes: Partial<CalendarMatrixRoom>) =>
    bookingParams('h', { ...stay, room: { ...room, ...sizes } }, '').adults;
  expect([{ maxAdults: 1 }, { maxAdults: 4 }, { maxOccupancy: 1 }, {}].map(adults)).toEqual([
    '1',
    '2',
    '1',
    '2',
  ]);
  expect(estimatedTotal({ ...stay, room: { ...planned, dailyMatrix: [] } }, 'bed_and_breakfast')).toBe(2500);
});
