import type { SampleAccount } from '../accounts/sample-accounts';
import { createPlatform, type Platform } from '../platform';

const START = Date.parse('2026-03-02T09:00:00Z');
const MINUTE = 60_000;

let time: number;
let platform: Platform;

const ananya = 'guest';
const arjun = 'twoStepGuest';

beforeEach(() => {
  time = START;
  platform = createPlatform({ now: () => new Date(time) });
});

const call = (line: string, body?: object, who: SampleAccount | null = null) => platform.act(who, line, body);

const DATES = { checkInDate: '2026-03-10', checkOutDate: '2026-03-12' };

/** The plan of a hotel with that code, for its first room category. */
async function stayAt(hotel: string, code: string) {
  const { data: found } = await call(`GET /hotels/search?search=${encodeURIComponent(hotel)}`);
  const hotelId: string = found.data[0].id;
  const { data: plans } = await call(`GET /rate-plans/hotel/${hotelId}`);
  const plan = plans.find((one: { code: string }) => one.code === code);
  return { hotelId, roomId: plan.roomId, ratePlanId: plan.id, ...DATES, numRooms: 1, numAdults: 2 };
}

type TestStay = Awaited<ReturnType<typeof stayAt>>;

const guest = {
  guestFirstName: 'Arjun',
  guestLastName: 'Mehta',
  guestEmail: 'arjun.mehta@mail.example',
  guestPhone: '9811065505',
  paymentOption: 'full_prepayment',
};

async function freeAt(stay: TestStay): Promise<number> {
  const { data } = await call(
    `GET /inventory/availability?hotelId=${stay.hotelId}&checkIn=${stay.checkInDate}&checkOut=${stay.checkOutDate}`,
  );
  return data.find((room: { roomId: string }) => room.roomId === stay.roomId).availableRooms;
}

async function book(stay: object, more: object = {}, who: SampleAccount = arjun) {
  return call('POST /bookings', { ...stay, ...guest, ...more }, who);
}

test('rooms that are held or booked are nobody else’s, until the hold runs out', async () => {
  const stay = await stayAt('Rathore Haveli', 'CP');
  const all = { ...stay, numAdults: 20, numRooms: await freeAt(stay) };
  const { data: hold } = await call('POST /inventory/lock', all, arjun);

  expect(await freeAt(stay)).toBe(0);
  expect((await call('POST /inventory/lock', stay, ananya)).status).toBe(409);
  expect((await book(stay, {}, ananya)).status).toBe(409);

  time += 14 * MINUTE;
  const { data: renewed } = await call('POST /inventory/lock', all, arjun);
  expect(renewed.holdId).toBe(hold.holdId);
  time += 14 * MINUTE;
  expect(await freeAt(stay)).toBe(0);
  time += MINUTE;
  expect(await freeAt(stay)).toBe(all.numRooms);
  expect((await book(all, hold)).status).toBe(410);
});

test('a booking takes over its hold; a refused one leaves it', async () => {
  const stay = await stayAt('Rathore Haveli', 'CP');
  const before = await freeAt(stay);
  const { data: hold } = await call('POST /inventory/lock', stay, arjun);

  expect((await book(stay, { ...hold, couponCode: 'NONSENSE' })).status).toBe(400);
  expect((await book({ ...stay, checkOutDate: '2026-03-13' }, hold)).status).toBe(409);
  expect((await book(stay, { ...hold, holdToken: 'guessed' })).status).toBe(410);
  expect((await book(stay, hold)).status).toBe(201);
  expect((await book(stay, hold)).status).toBe(410);
  expect(await freeAt(stay)).toBe(before - 1);

  const { data: second } = await call('POST /inventory/lock', stay, ananya);
  await call('POST /inventory/release-lock', second);
  expect(await freeAt(stay)).toBe(before - 1);
});

test.each([
  ['a plain stay', 'Rathore Haveli', 'CP', {}, 10290],
  ['dearer nights, which are taxed higher', 'Lakeside Manor', 'CP', {}, 23128],
  [
    'a weekend, a deal and a child, with nights on both sides of the tax limit',
    'Cedar Ridge',
    'MAP',
    { checkInDate: '2026-03-12', checkOutDate: '2026-03-15', numChildren: 1 },
    25462,
  ],
])('one price everywhere for %s', async (_, hotel, code, party, total) => {
  const stay = { ...(await stayAt(hotel, code)), numChildren: 0, ...party };
  const { ratePlanId, numAdults: adults, numChildren: children, checkInDate, checkOutDate } = stay;
  const query = new URLSearchParams({
    checkInDate,
    checkOutDate,
    adults: `${adults}`,
    children: `${children}`,
  });

  const { data: breakdown } = await call(`GET /rate-plans/${ratePlanId}/calculate?${query}`);
  const { data: price } = await call('POST /bookings/calculate', stay);
  const { data: booking } = await book(stay);
  const { data: money } = await call(`GET /payments/bookings/${booking.id}/status`, undefined, arjun);

  expect(breakdown.totalAmount).toBe(total);
  expect(price.finalTotal).toBe(total);
  expect(booking.totalAmount).toBe(total);
  expect(money.nextPayment).toEqual({ amount: total, stage: 'full_payment' });
});

test('search sells what the hotel page sells, and nothing that is full or too small', async () => {
  const { data: plain } = await call('GET /hotels/search?search=udaipur');
  expect(plain.data).toMatchObject([{ name: 'Lakeside Manor', price: 8600, currency: 'INR' }]);
  const { data: crowd } = await call(
    'GET /hotels/search?search=udaipur&checkIn=2026-03-10&checkOut=2026-03-12&adults=9',
  );
  expect(crowd.data).toEqual([]);
  const { data: full } = await call(
    'GET /hotels/search?search=jaisalmer&checkIn=2026-03-15&checkOut=2026-03-16',
  );
  expect(full.data).toEqual([]);
  expect((await call('GET /hotels/search?checkIn=2026-02-30&checkOut=2026-03-16')).status).toBe(400);
});

test('a coupon works for whom and what it is meant for, once', async () => {
  const stay = await stayAt('Rathore Haveli', 'CP');
  const price = (couponCode: string, who: SampleAccount, more = {}) =>
    call('POST /bookings/calculate', { ...stay, ...more, couponCode }, who);

  expect((await price('welcome10', arjun)).data).toMatchObject({
    couponDiscountAmount: 980,
    finalTotal: 9261,
  });
  expect((await price('WELCOME10', ananya)).message).toMatch('first booking');
  expect((await price('RAINCHECK', arjun)).message).toMatch('expired');
  expect((await price('PUNEDESK', arjun)).message).toMatch('this hotel');
  expect((await price('UNWIND12', arjun, { checkOutDate: '2026-03-11' })).message).toMatch('2 nights');

  expect((await book(stay, { couponCode: 'UNWIND12' })).data.discountAmount).toBe(1176);
  expect((await book(stay, { couponCode: 'UNWIND12' })).message).toMatch('already used');
  const { data: offers } = await call(
    `GET /promotions?hotelId=${stay.hotelId}&checkInDate=2026-03-10&checkOutDate=2026-03-12`,
    undefined,
    arjun,
  );
  expect(offers.map(({ code }: { code: string }) => code)).not.toContain('WELCOME10');
});

test('the same key gives the same booking, to the same guest only', async () => {
  const stay = await stayAt('Rathore Haveli', 'CP');
  const before = await freeAt(stay);
  const key = { idempotencyKey: 'mob_1_abc' };
  const first = await book(stay, key);
  const again = await book(stay, key);
  expect(again.data).toEqual(first.data);
  expect(await freeAt(stay)).toBe(before - 1);
  expect((await book(stay, key, ananya)).data.id).not.toBe(first.data.id);
});

test('a payment is charged once, and only what is due', async () => {
  const stay = await stayAt('Rathore Haveli', 'CP');
  const { data: booking } = await book(stay, { paymentOption: 'partial_deposit' });
  const proof = { bookingId: booking.id, accessToken: booking.metadata.accessToken };
  const order = (paymentType: string) =>
    call('POST /payments/cashfree/create-order', { ...proof, paymentType });
  const choose = (orderId: string, outcome: string) =>
    call('POST /payments/cashfree/simulate', { orderId, outcome });
  const verify = async (orderId: string) =>
    (await call('POST /payments/cashfree/verify', { ...proof, orderId })).data;

  const { data: refused } = await order('advance');
  await choose(refused.orderId, 'failed');
  expect(await verify(refused.orderId)).toMatchObject({ success: false });

  const { data: advance } = await order('advance');
  expect((await order('advance')).data).toEqual(advance);
  expect(await verify(advance.orderId)).toMatchObject({ success: false });
  expect((await choose(advance.orderId, 'paid')).status).toBe(200);
  expect((await choose(advance.orderId, 'paid')).status).toBe(409);
  expect(await verify(advance.orderId)).toEqual({ success: true, paymentStatus: 'PARTIALLY_PAID' });
  expect((await order('advance')).status).toBe(409);

  const { data: balance } = await order('balance');
  await choose(balance.orderId, 'paid');
  expect(await verify(balance.orderId)).toEqual({ success: true, paymentStatus: 'PAID' });
  expect((await order('balance')).message).toBe('Nothing is due on this booking.');
  const { data: money } = await call(
    `GET /payments/bookings/${booking.id}/status?accessToken=${proof.accessToken}`,
  );
  expect(money).toMatchObject({ amountPaid: booking.totalAmount, remainingBalance: 0, nextPayment: null });
});

test.each([
  ['CP', 3 * 24 * 60, 'refunded'],
  ['CP', 7 * 24 * 60, 'paid'],
  ['SAVER', 0, 'paid'],
])('cancelling %s after %i minutes leaves the money %s and frees the room', async (code, wait, status) => {
  const stay = await stayAt('Rathore Haveli', code);
  const before = await freeAt(stay);
  const { data: booking } = await book(stay);
  const proof = { bookingId: booking.id, guestEmail: guest.guestEmail };
  const { data: order } = await call('POST /payments/cashfree/create-order', proof);
  await call('POST /payments/cashfree/simulate', { orderId: order.orderId, outcome: 'paid' });

  time += wait * MINUTE;
  const path = `/bookings/reference/${booking.bookingReference}`;
  await call(`POST ${path}/cancel`, { reason: 'Plans changed', guestEmail: guest.guestEmail });
  const { data } = await call(`GET ${path}?guestEmail=${guest.guestEmail}`);
  expect(data).toMatchObject({ status: 'cancelled', paymentStatus: status });
  expect(await freeAt(stay)).toBe(before);
});

test('a booking is shown to its owner and to whoever can prove it, and to nobody else', async () => {
  const { data: booking } = await book(await stayAt('Rathore Haveli', 'CP'));
  const path = `/bookings/reference/${booking.bookingReference.toLowerCase()}`;
  const { accessToken } = booking.metadata;

  expect((await call(`GET ${path}`, undefined, arjun)).data.metadata).not.toHaveProperty('accessToken');
  expect((await call(`GET ${path}?accessToken=${accessToken}`)).status).toBe(200);
  expect((await call(`GET ${path}?guestEmail=Arjun.Mehta@mail.example`)).status).toBe(200);
  for (const [query, who] of [
    ['', undefined],
    ['', ananya],
    ['?accessToken=&guestEmail=', undefined],
  ] as const) {
    expect((await call(`GET ${path}${query}`, undefined, who)).status).toBe(404);
    expect((await call(`POST ${path}/cancel`, { reason: 'x' }, who)).status).toBe(404);
  }

  const { data: own } = await call('GET /bookings?limit=50', undefined, ananya);
  expect(own.data.map((one: { status: string }) => one.status)).toEqual(
    expect.arrayContaining(['confirmed', 'pending', 'completed', 'cancelled']),
  );
  expect(own.data).not.toContainEqual(expect.objectContaining({ id: booking.id }));
});

test('every picture that a record names is there', async () => {
  const { data: hotels } = await call('GET /hotels/search');
  expect(hotels.total).toBe(13);
  for (const { id } of hotels.data) {
    const { data: hotel } = await call(`GET /hotels/${id}`);
    const { data: rooms } = await call(`GET /rooms/hotel/${id}`);
    const addresses: string[] = [
      hotel.coverImageUrl,
      ...hotel.imageUrls,
      ...rooms.map((room: { imageUrls: string[] }) => room.imageUrls[0]),
    ];
    for (const address of addresses.filter(Boolean)) {
      const reply = await platform.fetch(new Request(new URL(address, 'http://platform.test')));
      expect(reply.headers.get('content-type')).toBe('image/svg+xml');
    }
  }
});
