/*
 * Tests prices, free rooms, booking rules and hotel listings through the platform's own API. Most
 * tests change a night, a block or a rule directly in the world's records, then ask the API as a
 * guest would and compare the answers. The clock is fixed and each test gets a new platform, so
 * changes don't reach the next test. The figures rest on the sample hotels and their rates.
 */
import type { PolicyRule } from '../../src/core/domain/hotels/inventory';
import { setNight } from '../hotels/nights';
import { policyRecords } from '../hotels/policies';
import { roomUnitRecords } from '../hotels/room-units';
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';
import { bookingRecords } from './bookings';

// A Courtyard Room at Rathore Haveli from Tuesday to Thursday: room only 4200, with breakfast 4900.
const hotelId = sampleId('hotel', 2);
const roomId = sampleId('room', 20);
/**
 * Two nights are sold, the 10th and the 11th; the guest leaves on the 12th.
 */
const stay = { checkInDate: '2026-03-10', checkOutDate: '2026-03-12', numRooms: 1, numAdults: 2 };

let platform: Platform;

// The clock stands eight days before the arrival, so the stay lies ahead in each test.
beforeEach(() => {
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

/**
 * Matches the room as well as the code, as the reply covers the plans of the whole hotel.
 */
async function planWith(code: string): Promise<string> {
  const { data } = await platform.act(null, `GET /rate-plans/hotel/${hotelId}`);
  return data.find((plan: { code: string; roomId: string }) => plan.roomId === roomId && plan.code === code)
    .id;
}

async function priceOf(code: string, more: object = {}) {
  const request = { ...stay, ...more, ratePlanId: await planWith(code) };
  return (await platform.act(null, 'POST /bookings/calculate', request)).data;
}

/**
 * What is passed in `more` comes after the room and plan and can replace them, as the last test
 * does. The guest's details and the payment option come later still and stay fixed.
 */
async function book(code: string, more: object = {}) {
  return platform.act(null, 'POST /bookings', {
    ...stay,
    roomId,
    ratePlanId: await planWith(code),
    ...more,
    guestFirstName: 'Arjun',
    guestLastName: 'Mehta',
    guestEmail: 'arjun@mail.example',
    guestPhone: '9811065505',
    paymentOption: 'full_prepayment',
  });
}

async function freeRooms(): Promise<number> {
  const { data } = await platform.act(
    null,
    `GET /inventory/availability?hotelId=${hotelId}&checkIn=2026-03-10&checkOut=2026-03-12`,
  );
  return data.find((room: { roomId: string }) => room.roomId === roomId).availableRooms;
}

test('a price set for one night reaches the search, the checkout and the booking', async () => {
  // Just the first night changes; the second stays at 4200.
  setNight(platform.world, roomId, '2026-03-10', { price: 3000, extraAdultRate: 0 });
  // The other plans keep their difference to the reference plan unless they have a price of their own.
  expect((await priceOf('EP')).roomPrice).toBe(3000 + 4200);
  // Breakfast costs 700 more than room only, so 3000 becomes 3700 for the changed night.
  expect((await priceOf('CP')).roomPrice).toBe(3700 + 4900);
  const { data: found } = await platform.act(
    null,
    'GET /hotels/search?search=jaipur&checkIn=2026-03-10&checkOut=2026-03-12',
  );
  // The search shows the cheaper night's price and not the sum of the stay.
  expect(found.data[0].price).toBe(3000);
  expect((await book('CP')).data.totalRoomAmount).toBe(8600);

  // A plan's own price beats the difference: 5000 counts, not 3000 + 700.
  setNight(platform.world, roomId, '2026-03-10', { planPrices: { [await planWith('CP')]: 5000 } });
  expect((await priceOf('CP')).roomPrice).toBe(5000 + 4900);
  // Null removes both settings, so the night falls back to the usual 4900.
  setNight(platform.world, roomId, '2026-03-10', { price: null, planPrices: null });
  expect((await priceOf('CP')).roomPrice).toBe(2 * 4900);
});

test('closed nights, fewer rooms and blocked rooms are sold to nobody', async () => {
  const { units, blocks } = roomUnitRecords(platform.world);
  // Drops the sample blocks, so that the figures below depend on this test's blocks alone.
  blocks.length = 0;
  const all = await freeRooms();
  for (const date of ['2026-03-10', '2026-03-11']) {
    setNight(platform.world, roomId, date, { maintenanceRooms: 2 });
  }
  expect(await freeRooms()).toBe(all - 2);

  // The calendar's two may be these: only a third blocked room lowers the figure again.
  const three = units.filter((unit) => unit.roomId === roomId).slice(0, 3);
  const dates = { startDate: '2026-03-10', endDate: '2026-03-12', reason: 'Paint', releasedAt: null };
  blocks.push(...three.map(({ id }) => ({ ...dates, id: `block ${id}`, roomUnitId: id })));
  // The larger of the two figures counts, 3 rather than 2 + 3, so three rooms are missing and not
  // five.
  expect(await freeRooms()).toBe(all - 3);

  // One closed night is enough, as a stay has no more free rooms than its scarcest night.
  setNight(platform.world, roomId, '2026-03-10', { isClosed: true });
  expect(await freeRooms()).toBe(0);
  expect((await book('CP')).message).toBe('Sold out for these dates.');
});

test('the most telling rule decides, and binds the guest', async () => {
  const { rules } = policyRecords(platform.world);
  // Covers the arrival date alone; `more` narrows the rule to a room or plan and sets its limits.
  const rule = (id: string, more: Partial<PolicyRule>): PolicyRule => ({
    id,
    hotelId,
    startDate: '2026-03-10',
    endDate: '2026-03-10',
    cancellationPolicy: 'free_cancellation',
    ...more,
  });
  const policy = async () => (await priceOf('CP')).effectivePolicy;

  expect(await policy()).toMatchObject({ source: 'rate_plan', cancellationHours: 48, minStayNights: 1 });
  // A rule for the hotel overrides the plan's own terms, and its three nights refuse this stay of
  // two.
  rules.push(rule('hotel', { cancellationPolicy: 'non_refundable', minStayNights: 3 }));
  expect(await policy()).toMatchObject({ source: 'hotel_rule', refundPercent: 0, minStayNights: 3 });
  expect((await book('CP')).message).toBe('This plan needs 3 nights or more.');

  // A rule for the room beats the one for the hotel, so a minimum of one night applies again
  // although the hotel's rule is still there.
  rules.push(rule('room', { roomId, minStayNights: 1 }));
  expect(await policy()).toMatchObject({ source: 'room_rule', refundPercent: 100, minStayNights: 1 });
  // The narrowest rule closes arrival for the breakfast plan only. Room only still falls under the
  // room's rule and can be booked.
  rules.push(rule('plan', { roomId, ratePlanId: await planWith('CP'), closedToArrival: true }));
  expect((await book('CP')).status).toBe(409);
  expect((await book('EP')).status).toBe(201);
});

test('a booking makes one stay for each room, with the party spread over them', async () => {
  // Three adults over two rooms make two and one, and the child goes to the first room. No room
  // number is given yet.
  const { data } = await book('CP', { numRooms: 2, numAdults: 3, numChildren: 1 });
  const made = bookingRecords(platform.world).reservations.find(({ booking }) => booking.id === data.id);
  expect(made?.stays).toMatchObject([
    { roomIndex: 1, status: 'reserved', adults: 2, children: 1, roomUnitId: null },
    { roomIndex: 2, status: 'reserved', adults: 1, children: 0, roomUnitId: null },
  ]);
});

test('hotels are listed for whoever asks', async () => {
  const names = async (who: string | null, path: string) =>
    (await platform.act(who, `GET ${path}`)).data.data.map(({ name }: { name: string }) => name);
  // The high limit keeps paging from cutting the lists that are compared.
  const everywhere = await names('admin', '/hotels?limit=500');
  expect(everywhere.length).toBeGreaterThan((await names(null, '/hotels?limit=500')).length);
  expect(await names('admin', '/hotels?status=pending_approval')).toEqual(['Rathore Lake Lodge']);
  expect(await names('agent', '/hotels?search=goa')).toEqual([
    'Coral House',
    'Sea Almond Beach Resort & Spa',
  ]);
  const { data: own } = await platform.act('hotelier', 'GET /hotels/my-hotels');
  expect(own.map(({ name }: { name: string }) => name)).toEqual([
    'Rathore Haveli',
    'Dune & Lantern Camp',
    'Rathore Lake Lodge',
    'Rathore Fort House',
    'Rathore Tea Cottages',
  ]);
  // The third hotel is Rathore Lake Lodge, which awaits approval: its owner can open it, while for
  // a visitor it doesn't exist.
  const lodge = own[2].id;
  expect((await platform.act('hotelier', `GET /hotels/${lodge}`)).status).toBe(200);
  expect((await platform.act(null, `GET /hotels/${lodge}`)).status).toBe(404);
  const { data: plans } = await platform.act(null, `GET /rate-plans/hotel/${lodge}`);
  const [{ id: ratePlanId, roomId: lakeRoom }] = plans;
  // Uses a real plan and room of the lodge, so it is the hotel's status that refuses the booking.
  expect((await book('CP', { ratePlanId, roomId: lakeRoom })).message).toMatch('takes no bookings');
  // A hotelier without hotels gets an empty list, while a guest is refused altogether.
  expect((await platform.act('newHotelier', 'GET /hotels/my-hotels')).data).toEqual([]);
  expect((await platform.act('guest', 'GET /hotels/my-hotels')).status).toBe(403);
});
