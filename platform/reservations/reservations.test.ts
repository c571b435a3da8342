/*
 * Sends request lines such as `POST /bookings/offline` to a complete platform and checks that
 * bookings, free rooms, payments, bills and reports move together. `act` makes a request as a
 * named sample account, or as nobody when given null, and `free` reads the public room count.
 * Where the sample data decides the starting point, a test reads the figure first and then
 * compares the change. The platform is made anew before each test, so no test builds on the
 * bookings of another.
 */
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';

// A Courtyard Room at Rathore Haveli: room only 4200 a night, with 5% tax.
const hotelId = sampleId('hotel', 2);
const roomId = sampleId('room', 20);
const suite = sampleId('room', 22);
const fortHouse = sampleId('hotel', 14);

let platform: Platform;

beforeEach(() => {
  // The clock stands still on 2 March 2026, so the stay of 10 to 12 March lies eight days ahead
  // whenever the tests are run.
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

/**
 * `platform` is looked up at the call: the variable is still unset when this module loads, and it
 * is replaced before each test.
 */
const act = (who: string | null, line: string, body?: object) => platform.act(who, line, body);

/**
 * Two nights, 10 and 11 March, as the day of departure isn't charged. The amounts expected below
 * rest on that.
 */
const stay = {
  hotelId,
  roomId,
  checkInDate: '2026-03-10',
  checkOutDate: '2026-03-12',
  numRooms: 1,
  numAdults: 2,
  numChildren: 0,
};
const guest = { source: 'walk_in', guestFirstName: 'Rohan', guestPhone: '98110 65505' };

/**
 * The dates in the query repeat those of `stay` and must change along with them, or the counts
 * would no longer react to its bookings.
 */
async function free(room = roomId): Promise<number> {
  const { data } = await act(
    null,
    `GET /inventory/availability?hotelId=${hotelId}&checkIn=2026-03-10&checkOut=2026-03-12`,
  );
  // A room type missing from the answer makes this throw, so a wrong id fails the test and doesn't
  // pass for zero rooms.
  return data.find((one: { roomId: string }) => one.roomId === room).availableRooms;
}

// For two nights the hotel's rate gives 2 × 4200 = 8400, plus 5% = 420, so 8820. A price that
// holds the tax is divided instead: 8400 / 1.05 = 8000. Per person, 2 × 1500 + 500 = 3500 a night
// makes 7000. The last row is taxed at 18%: 23600 / 1.18 = 20000, which leaves 3600 of tax.
test.each([
  ['the hotel’s rate', {}, { subtotal: 8400, taxAmount: 420, totalAmount: 8820, taxPercent: 5 }],
  ['a price for the room, tax on top', { nightlyRate: 4000 }, { subtotal: 8000, totalAmount: 8400 }],
  [
    'one that holds the tax',
    { nightlyRate: 4200, ratesIncludeTax: true },
    { subtotal: 8000, totalAmount: 8400 },
  ],
  ['a price for each person', { perPersonRate: 1500, perChildRate: 500, numChildren: 1 }, { subtotal: 7000 }],
  [
    'one for the stay, taxed higher',
    { stayTotal: 23600, ratesIncludeTax: true },
    { subtotal: 20000, taxAmount: 3600, taxPercent: 18, totalAmount: 23600 },
  ],
])('the desk’s quote follows %s', async (_name, agreed, quote) => {
  // `agreed` is spread last, so that a row can also replace part of the stay, as the one with
  // `numChildren: 1` does.
  const { data } = await act('hotelier', 'POST /bookings/offline/quote', { ...stay, ...agreed });
  expect(data).toMatchObject({ currency: 'INR', ...quote });
  expect(data.lines[0]).toMatchObject({
    numRooms: 1,
    nightsCount: 2,
    computedRoomAmount: expect.any(Number),
  });
});

test('a walk-in group is recorded once: linked bookings, money split, rooms gone', async () => {
  const before = [await free(), await free(suite)];
  // The first room has no agreed price, so it costs the hotel's rate with tax on top, 8820, even
  // though `ratesIncludeTax` is set. The suite's 10000 holds its tax already. Together that is
  // 18820, and the 9410 collected is half of it.
  const body = {
    ...stay,
    ...guest,
    additionalRooms: [{ roomId: suite, numRooms: 1, numAdults: 2, stayTotal: 10000 }],
    ratesIncludeTax: true,
    amountCollected: 9410,
    paymentMethod: 'cash',
    internalNotes: 'Old friends',
    idempotencyKey: 'offline-1',
  };
  const { data: first } = await act('hotelier', 'POST /bookings/offline', body);
  // The same key brings back the first answer. Had the repeat made bookings of its own, the counts
  // on the next line would have fallen by two.
  expect((await act('hotelier', 'POST /bookings/offline', body)).data).toEqual(first);
  expect([await free(), await free(suite)]).toEqual(before.map((rooms) => rooms - 1));

  // The money is shared out in proportion to the totals: half of 8820 is 4410 and half of 10000 is
  // 5000.
  expect(first.linkedBookings).toMatchObject([
    { status: 'confirmed', totalAmount: 8820, amountPaid: 4410, bookingSource: 'walk_in' },
    { totalAmount: 10000, amountPaid: 5000, paymentStatus: 'partially_paid' },
  ]);
  expect(first.linkedBookings[1].metadata.offline.group).toMatchObject({
    reference: first.groupReference,
    index: 2,
    count: 2,
  });
  // Without an e-mail address nobody can claim it, and guests never read the staff's notes.
  const path = `GET /bookings/reference/${first.booking.bookingReference}`;
  expect((await act(null, path)).status).toBe(404);

  const rooms = await free();
  // One room more than is free, with two adults to a room so that the party isn't too large for
  // its rooms. With 5 rooms left this asks for 6 rooms and 12 adults.
  const tooMany = { ...body, additionalRooms: [], numRooms: rooms + 1, numAdults: 2 * rooms + 2 };
  const { status, message } = await act('hotelier', 'POST /bookings/offline', {
    ...tooMany,
    idempotencyKey: 'offline-2',
  });
  expect([status, message]).toEqual([409, expect.stringMatching('Courtyard Room')]);
  // Arrival is the day before the fixed clock's date, and the desk still gets a quote for it.
  const late = { ...stay, checkInDate: '2026-03-01', checkOutDate: '2026-03-02' };
  expect((await act('hotelier', 'POST /bookings/offline/quote', late)).status).toBe(200);
  expect((await act('smallHotelier', 'POST /bookings/offline/quote', stay)).status).toBe(403);
});

test('the front desk’s booking has its numbered rooms, or does not exist', async () => {
  const path = `POST /ops/properties/${hotelId}/front-desk/reservations`;
  const { data: rooms } = await act('staff', `GET /ops/properties/${hotelId}/inventory/rooms`);
  expect(rooms.length).toBeGreaterThan(2);
  const before = await free();
  // The 409 for this numbered room must leave the count of free rooms as it was: a refused request
  // may not keep a booking behind.
  const outOfService = { ...stay, ...guest, roomUnitIds: [sampleId('room unit', 106)] };
  expect((await act('staff', path, { ...outOfService, idempotencyKey: 'a' })).status).toBe(409);
  expect(await free()).toBe(before);
  // Without `roomUnitIds` the booking still gets a stay for its room, only with no room number.
  // `roomIndex` counts from 1.
  const { data } = await act('staff', path, { ...stay, ...guest, idempotencyKey: 'b' });
  expect(data.stays).toEqual([
    {
      id: expect.any(String),
      bookingId: data.booking.id,
      roomNumber: null,
      roomIndex: 1,
      arrivalDate: '2026-03-10',
    },
  ]);
  expect(data.booking.metadata.offline.recordedVia).toBe('front_desk');
  expect((await act('cook', path, stay)).status).toBe(403);
});

test('a pending booking is confirmed, paid for once and completed', async () => {
  const { data: list } = await act('hotelier', 'GET /bookings?status=pending&search=elena&limit=200');
  const [booking] = list.data;
  const path = `/bookings/${booking.id}`;
  expect(booking).toMatchObject({
    currency: 'USD',
    guestDetails: [{ firstName: 'Elena', nationality: 'IT' }],
  });
  // A pending booking cannot jump to completed. The same request succeeds at the end of this test,
  // after the confirmation.
  expect((await act('hotelier', `PATCH ${path}/status`, { status: 'completed' })).status).toBe(409);
  expect((await act('smallHotelier', `PATCH ${path}/confirm`)).status).toBe(403);
  expect((await act('hotelier', `PATCH ${path}/confirm`)).data.status).toBe('confirmed');
  expect((await act('hotelier', `PATCH ${path}/confirm`)).message).toBe('This booking is confirmed already.');

  const collection = `POST /payments${path}/offline-collection`;
  const payment = { amount: 100, method: 'card', reference: 'SLIP 7', idempotencyKey: 'fd_1' };
  const { data: paid } = await act('hotelier', collection, payment);
  // This holds only as long as the sample booking has nothing paid on it beforehand.
  const remainingBalance = booking.totalAmount - 100;
  expect(paid).toEqual({ duplicate: false, remainingBalance, currency: 'USD' });
  // The key marks this as the same payment, so the balance stays put and only `duplicate` differs.
  expect((await act('hotelier', collection, payment)).data).toEqual({ ...paid, duplicate: true });
  // One more than is owed, under a new key so that it is judged as a payment of its own.
  const tooMuch = { ...payment, amount: remainingBalance + 1, idempotencyKey: 'fd_2' };
  expect((await act('hotelier', collection, tooMuch)).message).toMatch('outstanding balance of $');
  // Still 100: neither the repeat nor the refused payment was added.
  expect((await act('hotelier', `GET ${path}`)).data).toMatchObject({
    amountPaid: 100,
    paymentStatus: 'partially_paid',
  });
  // Completing doesn't wait for the rest of the money, but it does rule out cancelling afterwards.
  expect((await act('hotelier', `PATCH ${path}/status`, { status: 'completed' })).data.status).toBe(
    'completed',
  );
  expect((await act('hotelier', `PATCH ${path}/cancel`, { reason: 'Late' })).status).toBe(409);
});

test('money taken for guests in the house also stands on their bill', async () => {
  const { data: list } = await act('hotelier', 'GET /bookings?search=farida');
  const [booking] = list.data;
  // Finds the stay by the guest's name in the in-house list, then reads the balance of its first
  // folio. It asks afresh at each call, so the results before and after a payment can be compared.
  const bill = async () => {
    const { data: guests } = await act('staff', `GET /ops/properties/${hotelId}/front-desk/in-house`);
    const one = guests.find(({ guestName }: { guestName: string }) => guestName === booking.guestName);
    const { data: detail } = await act('staff', `GET /ops/properties/${hotelId}/front-desk/stays/${one.id}`);
    return detail.folios[0].balance;
  };
  const before = await bill();
  const payment = { amount: 1000, method: 'cash', idempotencyKey: 'fd_3' };
  await act('hotelier', `POST /payments/bookings/${booking.id}/offline-collection`, payment);
  // The payment lowers what is owed on the bill and raises `amountPaid` on the booking by the same
  // 1000. `booking` was read before the payment.
  expect(await bill()).toBe(before - 1000);
  const { data: after } = await act('hotelier', `GET /bookings/${booking.id}`);
  expect(after.amountPaid).toBe(booking.amountPaid + 1000);
});

test('a cancelled booking and a no-show give their rooms back; reports count what stands', async () => {
  const { data } = await act('hotelier', 'POST /bookings/offline', {
    ...stay,
    ...guest,
    idempotencyKey: 'x',
  });
  const report = async () =>
    (await act('hotelier', `GET /reports/revenue?hotelId=${hotelId}&startDate=2026-03-10&endDate=2026-03-10`))
      .data;
  // Both are read after the booking is made, so the cancellation has to show as one room more and
  // one booking fewer.
  const [rooms, revenue] = [await free(), await report()];
  await act('hotelier', `PATCH /bookings/${data.booking.id}/cancel`, { reason: 'Called off' });
  expect(await free()).toBe(rooms + 1);
  // The full 8820 goes although the report covers 10 March alone: the revenue of a booking isn't
  // divided among its nights.
  expect(await report()).toEqual({
    totalBookings: revenue.totalBookings - 1,
    totalRevenue: revenue.totalRevenue - 8820,
  });
  const period = 'startDate=2026-02-01&endDate=2026-02-28';
  const performance = `GET /reports/hotel/${fortHouse}/performance?${period}`;
  const { data: february } = await act('hotelier', performance);
  // The bounds are wide because the exact figure depends on the sample data. They do pin down that
  // the rate is a percentage and not a fraction of 1.
  expect(february.occupancyRate).toBeGreaterThan(10);
  expect(february.occupancyRate).toBeLessThan(100);
  expect((await act('smallHotelier', performance)).status).toBe(403);
});
