/*
 * Pins down how loosely shaped calendar replies become rooms or a matrix. Plain literals go
 * straight into the two exported functions, covering bare and wrapped replies, dropped entries,
 * converted values and fallback parts. Where toMatchObject is used, members that are not listed
 * may change without failing the test.
 */
import { calendarMatrixOf, normalizeHotelCalendar } from './hotel-calendar';

const ASKED = { hotelId: 'h1', startDate: '2025-03-01', endDate: '2025-03-08' };

test('every reply shape gives the same rooms, and anything else none', () => {
  // Two of the four entries must vanish: null is no object, and the last has neither id nor
  // roomId. The r2 entry shows roomId serving when id is absent, and 'usd' coming out in capitals.
  const rooms = [{ id: 'r1' }, null, { roomId: 'r2', currency: 'usd' }, { roomType: 'No id' }];
  const shapes = [rooms, { rooms }, { data: rooms }, { data: { rooms } }];
  for (const reply of shapes) {
    expect(normalizeHotelCalendar(reply)).toMatchObject([
      { roomId: 'r1', roomType: 'Room', basePrice: 0, referencePlan: null, currency: 'INR', dates: [] },
      { roomId: 'r2', currency: 'USD' },
    ]);
  }
  for (const reply of ['rooms', 7, null, undefined, {}]) expect(normalizeHotelCalendar(reply)).toEqual([]);
});

test('a room is read with its plans and its nights', () => {
  const occupancyRates = { extraAdult: { rate: 500, overridden: true } };
  // dailyMatrix is null, so days is the first real list and the 2030 night in dates must not
  // appear. The night dated 20250301 is dropped too, because a date has to be a string.
  const [room] = normalizeHotelCalendar([
    {
      id: 'r1',
      roomType: 'Deluxe',
      basePrice: '2500.50',
      referencePlan: { id: 'p1', basePrice: 2600, baseOccupancy: 0 },
      ratePlans: [{ id: 'p1', name: 'Standard', basePrice: '2600' }],
      dailyMatrix: null,
      days: [
        { date: 20250301 },
        { date: '2025-03-01', closedToArrival: true },
        {
          date: '2025-03-02',
          availableRooms: '3',
          price: 2700,
          isClosed: true,
          occupancyRates,
          planPrices: [{ ratePlanId: 9, price: null, source: 'plan_date' }],
        },
      ],
      dates: [{ date: '2030-01-01' }],
    },
  ]);

  expect(room).toMatchObject({
    basePrice: 2500.5,
    referencePlan: { id: 'p1', name: 'Rate plan', code: null, basePrice: 2600, baseOccupancy: 2 },
    ratePlans: [{ id: 'p1', name: 'Standard', mealPlan: '', basePrice: 2600 }],
  });
  expect(room?.days).toBe(room?.dates);
  // toEqual treats an undefined member as absent, so priceOverridden needs no mention here
  // although the key is set.
  expect(room?.days).toEqual([
    {
      date: '2025-03-01',
      availableRooms: 0,
      totalRooms: 0,
      bookedRooms: 0,
      maintenanceRooms: 0,
      price: 0,
      isStopSell: false,
      isClosed: false,
      isClosedToArrival: true,
      isClosedToDeparture: false,
    },
    expect.objectContaining({
      availableRooms: 3,
      price: 2700,
      isClosed: true,
      occupancyRates,
      planPrices: [{ ratePlanId: '9', mealPlan: '', price: 0, source: 'plan_date' }],
    }),
  ]);
});

test('the matrix is kept as sent, or made up from the parts that came', () => {
  const whole = { hotel: { id: 'h9', currency: 'INR' }, rooms: [{ id: 'r1' }] };
  expect(calendarMatrixOf(whole, ASKED)).toMatchObject(whole);
  expect(calendarMatrixOf({ data: whole }, ASKED)).toMatchObject(whole);

  const placeholder = { id: 'h1', name: 'Hotel', city: '', country: '', currency: 'USD' };
  const dates = { startDate: ASKED.startDate, endDate: ASKED.endDate, dates: [] };
  // A bare list carries no hotel, so the id and the range come from ASKED and the list itself
  // becomes the rooms.
  expect(calendarMatrixOf([{ id: 'r1' }], ASKED)).toMatchObject({
    hotel: placeholder,
    ...dates,
    rooms: [{ id: 'r1' }],
  });
  expect(calendarMatrixOf(null, ASKED)).toEqual({ hotel: placeholder, ...dates, rooms: [] });
});
