/*
 * Checks through real requests that what a hotelier or staff member saves for a night is what
 * calendars, price calculations and policies then show. Each test starts with a new platform and a
 * fixed clock, so no test sees the changes of another. Within a test the order counts, because
 * later steps build on what earlier ones saved.
 */
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';

// A Courtyard Room at Rathore Haveli: room only 4200, with breakfast 4900.
const hotelId = sampleId('hotel', 2);
const roomId = sampleId('room', 20);

let platform: Platform;

beforeEach(() => {
  // The dates used below lie after this fixed day, so none of these nights is over for the agent's
  // calendar.
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

const act = (who: string | null, line: string, body?: object) => platform.act(who, line, body);
/**
 * `more` comes last, so a test can replace the hotel or the room as well.
 */
const update = (more: object, who = 'hotelier') =>
  act(who, 'PUT /inventory/bulk-update', { hotelId, roomId, ...more });

/**
 * Looks the plan up by its code, which is unique only together with the room.
 */
async function plan(code: string): Promise<string> {
  const { data } = await act(null, `GET /rate-plans/hotel/${hotelId}`);
  return data.find((one: { roomId: string; code: string }) => one.roomId === roomId && one.code === code).id;
}

async function stayPrice(code: string, checkInDate: string, checkOutDate: string) {
  const stay = { checkInDate, checkOutDate, numRooms: 1, numAdults: 2 };
  return (await act(null, 'POST /bookings/calculate', { ...stay, ratePlanId: await plan(code) })).data;
}

/**
 * By default Friday to Monday, both included: four nights, with Saturday at index 1. The request
 * names one room, hence rooms[0].
 */
async function days(who = 'hotelier', from = '2026-03-13', to = '2026-03-16') {
  const { data } = await act(
    who,
    `GET /inventory/hotel-calendar?hotelId=${hotelId}&roomId=${roomId}&startDate=${from}&endDate=${to}`,
  );
  return data.rooms[0].dailyMatrix;
}

test('a change of weekends reaches the calendar, guests and agents, and nothing but weekends', async () => {
  const breakfast = await plan('CP');
  const weekends = { startDate: '2026-03-09', endDate: '2026-03-16', daysOfWeek: [6, 0] };
  // Of the nights from 9 to 15 March only the 14th and 15th are weekend days, hence 2 updated. The
  // fraction in the price shows that amounts are rounded.
  const { data } = await update({
    ...weekends,
    priceOverride: 5000.004,
    planPrices: [{ ratePlanId: breakfast, price: 6000 }],
    minStayNights: 2,
  });
  expect(data).toEqual({ updated: 2 });
  expect((await days()).map(({ price }: { price: number }) => price)).toEqual([4200, 5000, 5000, 4200]);
  const [, saturday] = await days('agent');
  expect(saturday).toMatchObject({ priceOverridden: true, minStayNights: 2 });
  expect(saturday.planPrices.find((one: { ratePlanId: string }) => one.ratePlanId === breakfast)).toEqual({
    ratePlanId: breakfast,
    mealPlan: 'bed_and_breakfast',
    price: 6000,
    source: 'plan_date',
  });
  // Friday at 4200 and Saturday at 5000.
  expect((await stayPrice('EP', '2026-03-13', '2026-03-15')).roomPrice).toBe(9200);
  expect((await stayPrice('CP', '2026-03-14', '2026-03-15')).effectivePolicy.minStayNights).toBe(2);

  // What is left out stays, null returns to the plan.
  await update({ ...weekends, priceOverride: null });
  // The minimum stay was not sent with the reset, so it is still 2.
  expect((await days())[1]).toMatchObject({ price: 4200, minStayNights: 2 });
  // Resetting the room price leaves the breakfast plan's own price for the night alone.
  expect((await stayPrice('CP', '2026-03-14', '2026-03-15')).roomPrice).toBe(6000);
});

test('a plan that costs less than the room never becomes free', async () => {
  await update({ startDate: '2026-03-10', endDate: '2026-03-11', priceOverride: 90 });
  await act('hotelier', `PUT /rate-plans/${await plan('SAVER')}`, { basePrice: 3000 });
  // The plan is 1200 below the room's usual 4200. Taking that off a night of 90 would end below
  // zero, so the night's 90 is expected instead.
  expect((await stayPrice('SAVER', '2026-03-10', '2026-03-11')).roomPrice).toBe(90);
});

test('closed nights take no guests, and only the owner can close them', async () => {
  const night = { startDate: '2026-03-14', endDate: '2026-03-15', isClosed: true };
  expect((await update(night, 'smallHotelier')).status).toBe(403);
  // A price of 0 refuses the whole request, including the closing sent with it.
  expect((await update({ ...night, priceOverride: 0 })).message).toMatch('more than 0');
  await update(night);
  // Closing takes the rooms off sale but leaves the count of 16 as it is.
  expect((await days())[1]).toMatchObject({ status: 'CLOSED', totalRooms: 16, availableRooms: 0 });
  const { data } = await act(
    null,
    `GET /inventory/availability?hotelId=${hotelId}&checkIn=2026-03-13&checkOut=2026-03-15&numRooms=2`,
  );
  // One closed night of the two is enough to make the stay unavailable, yet it is still priced: 2
  // x 4200 for a room, twice that for both.
  expect(data[0]).toMatchObject({
    available: false,
    minAvailable: 0,
    totalPrice: 16800,
    totalPricePerRoom: 8400,
    numRooms: 2,
  });
});

test('a rule binds guests as it was saved; a change keeps what it does not send', async () => {
  // A rule includes its end date, so equal dates cover one night; in a bulk update they would
  // cover none.
  const rule = {
    hotelId,
    startDate: '2026-03-10',
    endDate: '2026-03-10',
    cancellationPolicy: 'non_refundable',
    refundPercent: 0,
    minStayNights: 3,
  };
  const { data: made } = await act('hotelier', 'POST /inventory/policy-rules', rule);
  const terms = async () => (await stayPrice('CP', '2026-03-10', '2026-03-12')).effectivePolicy;
  expect(await terms()).toMatchObject({ source: 'hotel_rule', refundPercent: 0, minStayNights: 3 });
  const path = `/inventory/policy-rules/${made.id}`;
  const { data: resting } = await act('hotelier', `PUT ${path}`, { isActive: false });
  // Only isActive was sent, so the rest must come back as it was made.
  expect(resting).toEqual({ ...made, isActive: false });
  expect(await terms()).toMatchObject({ source: 'rate_plan', minStayNights: 1 });
  // Null lifts the minimum stay, and adding the room turns the hotel's rule into one for the room,
  // as the source below shows.
  await act('hotelier', `PUT ${path}`, { isActive: true, minStayNights: null, roomId });
  const tested = await act(
    'hotelier',
    `GET /inventory/effective-policy?hotelId=${hotelId}&roomId=${roomId}&checkInDate=2026-03-10&checkOutDate=2026-03-11`,
  );
  expect(tested.data).toMatchObject({ source: 'room_rule', minStayNights: 1 });

  expect((await act('smallHotelier', `DELETE ${path}`)).status).toBe(403);
  // Only the end date is sent; it is refused because it comes before the start date already saved.
  expect((await act('hotelier', `PUT ${path}`, { endDate: '2026-03-01' })).status).toBe(400);
  const othersRoom = { ...rule, roomId: sampleId('room', 60) };
  // A foreign room is a wrong choice within a rule, hence 400, whereas a bulk update answers 403.
  expect((await act('hotelier', 'POST /inventory/policy-rules', othersRoom)).status).toBe(400);
});

test('staff see and change the same nights as far as their rights go', async () => {
  const ops = `/ops/properties/${hotelId}/inventory`;
  const night = { roomId, startDate: '2026-03-14', endDate: '2026-03-15', priceOverride: 5500 };
  expect((await act('staff', `PUT ${ops}/bulk-update`, night)).data).toEqual({ updated: 1 });
  expect((await days())[1].price).toBe(5500);
  expect((await act('cook', `GET ${ops}/rooms`)).status).toBe(403);
  const othersRoom = { ...night, roomId: sampleId('room', 60) };
  expect((await act('staff', `PUT ${ops}/bulk-update`, othersRoom)).status).toBe(403);
});
