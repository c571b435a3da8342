/*
 * Tests offers through the platform's own requests, from saving one to the price a guest gets.
 * Each test starts with a fresh platform, so offers and bookings of one don't count in another.
 * Most expected amounts follow from a stay of two nights at 4900, which is 9800 before any
 * discount.
 */
import { createPlatform, type Platform } from '../../platform';
import { sampleId } from '../../sample-id';

const haveli = sampleId('hotel', 2);
const roomId = sampleId('room', 20);

let platform: Platform;

// The clock stands still eight days before the stay, so date checks give the same answer on every
// run.
beforeEach(() => {
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

const offer = {
  title: 'Spring in the courtyard',
  kind: 'COUPON',
  code: 'SPRING',
  discountType: 'PERCENTAGE',
  discountValue: 20,
  scope: 'HOTEL',
  hotelIds: [haveli],
  isActive: true,
};

// A Courtyard Room with breakfast costs 4900 a night.
async function price(couponCode: string, more: object = {}) {
  const { data: plans } = await platform.act(null, `GET /rate-plans/hotel/${haveli}`);
  const plan = plans.find(
    (one: { roomId: string; code: string }) => one.roomId === roomId && one.code === 'CP',
  );
  // The day of departure is no night: this stay has the nights of 10 and 11 March.
  return {
    ratePlanId: plan.id,
    roomId,
    checkInDate: '2026-03-10',
    checkOutDate: '2026-03-12',
    numRooms: 1,
    numAdults: 2,
    couponCode,
    ...more,
  };
}

/**
 * Gives the amount taken off or, when the price is refused, the message, so a test can compare
 * either with one call.
 */
const discount = async (code: string, more?: object) => {
  const { data, message } = await platform.act(null, 'POST /bookings/calculate', await price(code, more));
  return data ? data.discountAmount : message;
};

test('an owner’s coupon takes off what it says: capped, on its nights, as often as it may, unless it rests', async () => {
  const { data: made } = await platform.act('hotelier', 'POST /promotions', offer);
  // Sends the basic offer with only the given changes. What an earlier save added is therefore
  // gone again, unless it is repeated.
  const save = (more: object) =>
    platform.act('hotelier', `PUT /promotions/${made.id}`, { ...offer, ...more });
  expect(made).toMatchObject({ fundedBy: 'HOTEL', hotelId: haveli, usageCount: 0 });
  // 20% of 9800. The code is typed in small letters here to show that case doesn't matter.
  expect(await discount('spring')).toBe(1960);
  await save({ maxDiscount: 1000 });
  expect(await discount('SPRING')).toBe(1000);
  // Saved without its cap, it has none.
  await save({ blackoutDates: ['2026-03-11'] });
  // With 11 March blacked out only one night counts: 20% of 4900.
  expect(await discount('SPRING')).toBe(980);
  await save({ validFrom: '2026-04-01' });
  expect(await discount('SPRING')).toBe('This coupon is not valid on these dates.');
  await save({ discountType: 'FIXED_AMOUNT', discountValue: 700, usageLimit: 1 });
  const guest = { guestFirstName: 'Arjun', guestLastName: 'Mehta', guestEmail: 'a@mail.example' };
  const { data: booked } = await platform.act(null, 'POST /bookings', {
    ...(await price('SPRING')),
    ...guest,
    guestPhone: '9811065505',
    paymentOption: 'full_prepayment',
  });
  // A fixed amount is taken once for the stay, not once a night.
  expect(booked.discountAmount).toBe(700);
  // The booking just made is the one use allowed.
  expect(await discount('SPRING')).toBe('This coupon has been used up.');

  await save({ usageLimit: 5 });
  // This save leaves out the fixed amount too, so the offer is back at 20% without a cap.
  expect(await discount('SPRING')).toBe(1960);
  await platform.act('hotelier', `PATCH /promotions/${made.id}`, { isActive: false });
  expect(await discount('SPRING')).toBe('This coupon is not available at the moment.');
});

test('a deal applies by itself, the best one for the guest', async () => {
  // Undefined overrides the code of the basic offer, so the platform has to make one.
  const deal = { ...offer, kind: 'AUTO', code: undefined };
  const { data: made } = await platform.act('hotelier', 'POST /promotions', { ...deal, discountValue: 5 });
  expect(made.code).toMatch(/^DEAL-/);
  await platform.act('hotelier', 'POST /promotions', { ...deal, discountValue: 10 });
  // 10% of 9800. The 5% deal would give 490, and the two are not added up.
  expect(await discount('')).toBe(980);
  const { data: offers } = await platform.act(null, 'GET /hotels/promotions');
  expect(offers.some(({ kind }: { kind: string }) => kind === 'AUTO')).toBe(false);
});

test('a coupon with rupees in it is listed only where rooms are sold in rupees', async () => {
  const fortHouse = sampleId('hotel', 14);
  const save = (code: string, hotelIds: string[], more: object = {}) =>
    platform.act('hotelier', 'POST /promotions', { ...offer, code, hotelIds, ...more });
  await save('PERCENT', [fortHouse]);
  await save('CAPPED', [fortHouse], { maxDiscount: 500 });
  await save('BOTH', [haveli, fortHouse], { minBookingAmount: 1000 });
  const listed = async (path: string) => {
    const { data } = await platform.act(null, `GET ${path}`);
    // Keeps the codes this test is about, so that other sample offers don't disturb the lists;
    // PUNEDESK is a sample that passes the pattern.
    return data.map(({ code }: { code: string }) => code).filter((code: string) => /^(P|CA|BO)/.test(code));
  };
  const at = (hotelId: string) =>
    listed(`/promotions?hotelId=${hotelId}&checkInDate=2026-03-10&checkOutDate=2026-03-12`);
  // CAPPED drops out for its rupee cap, BOTH for its rupee minimum.
  expect(await at(fortHouse)).toEqual(['PERCENT']);
  expect(await at(haveli)).toEqual(['BOTH']);
  // BOTH is listed because one of its two hotels sells in rupees. CAPPED has only the other hotel.
  expect(await listed('/hotels/promotions')).toEqual(['PUNEDESK', 'PERCENT', 'BOTH']);
});

test('owners change only what is theirs and what they pay for', async () => {
  const { data: all } = await platform.act('admin', 'GET /promotions/all');
  const { data: own } = await platform.act('hotelier', 'GET /promotions/all');
  expect(own.length).toBeLessThan(all.length);
  const paidByTalvor = own.find(({ fundedBy }: { fundedBy: string }) => fundedBy === 'PLATFORM');
  const others = all.find(({ code }: { code: string }) => code === 'PUNEDESK');
  // The last two rows pass the owner check and fail later: "welcome10" is taken once it is in
  // capitals, and 90.5 is above the 90% limit.
  for (const [line, body, status] of [
    [`PATCH /promotions/${paidByTalvor.id}`, { isActive: false }, 403],
    [`DELETE /promotions/${others.id}`, {}, 403],
    ['POST /promotions', { ...offer, scope: 'PLATFORM' }, 403],
    ['POST /promotions', { ...offer, hotelIds: [haveli, sampleId('hotel', 7)] }, 403],
    ['POST /promotions', { ...offer, code: 'welcome10' }, 409],
    ['POST /promotions', { ...offer, discountValue: 90.5 }, 400],
  ] as const) {
    // The request stands on both sides so that a failure shows which row it was.
    expect([line, (await platform.act('hotelier', line, body)).status]).toEqual([line, status]);
  }
});
