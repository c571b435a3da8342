/*
 * Drives the whole platform through its requests, as agent, guest or client without an account, to
 * check agent prices, agent bookings and the life of a quotation. Each test gets a fresh platform
 * with sample data and a clock of its own. Some tests reach into the records behind the requests
 * to change a price, then check what the next request makes of it.
 */
import { hotelRecords } from '../hotels/hotels';
import { pricingRecords } from '../hotels/selling-price';
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';
import { sampleQuoteToken } from './sample-quotations';

let platform: Platform;
/**
 * The platform reads this variable through a function, so a test can move time on by assigning a
 * new date.
 */
let now: Date;

beforeEach(() => {
  now = new Date('2026-03-02T09:00:00Z');
  platform = createPlatform({ now: () => now });
});

/**
 * A null who stands for a visitor who is not signed in.
 */
const act = (who: string | null, line: string, body?: object) => platform.act(who, line, body);

const CORAL = sampleId('hotel', 6);
/**
 * Two nights, 10 and 11 March, for three adults in one room. The price test relies on both
 * numbers.
 */
const stay = {
  hotelId: CORAL,
  roomId: sampleId('room', 61),
  checkInDate: '2026-03-10',
  checkOutDate: '2026-03-12',
  numAdults: 3,
  numChildren: 0,
  numRooms: 1,
};

test('agents see one net price everywhere, whatever guests pay', async () => {
  const price = async (who: string | null) => (await act(who, 'POST /bookings/calculate', stay)).data;
  const search = async (who: string | null) => {
    const { data } = await act(
      who,
      'GET /hotels/search?search=Candolim&checkIn=2026-03-10&checkOut=2026-03-12',
    );
    return data.data.find(({ id }: { id: string }) => id === CORAL).price;
  };
  // Prices are taken before the markup is set, so the later comparison shows what the markup alone
  // does.
  const before = [(await price('agent')).grandTotal, await search('agent')];
  const guestBefore = [(await price('guest')).grandTotal, await search(null)];
  pricingRecords(platform.world).platform.publicMarkupPercent = 10;
  expect([(await price('agent')).grandTotal, await search('agent')]).toEqual(before);
  expect((await price('guest')).grandTotal).toBeGreaterThan(guestBefore[0]);
  // A 10% markup, rounded to two decimals: 1234.56 times 110 is 135801.6, which rounds to 135802
  // and gives 1358.02.
  expect(await search(null)).toBe(Math.round(guestBefore[1] * 110) / 100);

  const { netRate } = await price('agent');
  // The calendar includes its end date, so it ends on 11 March, the last night, and not on the day
  // of check-out.
  const { data: calendar } = await act(
    'agent',
    `GET /inventory/hotel-calendar?hotelId=${CORAL}&startDate=2026-03-10&endDate=2026-03-11&roomId=${stay.roomId}`,
  );
  const nights = calendar.rooms[0].dailyMatrix.map((day: { price: number }) => day.price);
  // Two adults are in the room's price, the third pays extra.
  const extra = 2 * calendar.rooms[0].dailyMatrix[0].occupancyRates.extraAdult.rate;
  // The 2 in extra is the number of nights: one extra adult, charged for each of them.
  expect(netRate).toBe(nights[0] + nights[1] + extra);

  const quotation = await act('agent', 'POST /quotations', {
    ...stay,
    clientName: 'Sara Pinto',
    clientEmail: 'sara@mail.example',
    markupType: 'percent',
    markupPercent: 10,
  });
  // The agent's markup of 10% is worked out on the net rate, which the platform's public markup
  // has left unchanged.
  expect(quotation.data).toMatchObject({ netRate, markupAmount: netRate / 10, status: 'draft' });
});

test('an agent’s booking names the client and the agency, and a transfer waits for the hotel', async () => {
  const { data } = await act('agent', 'POST /bookings', {
    ...stay,
    guestFirstName: 'Sara',
    guestLastName: 'Pinto',
    guestEmail: 'sara@mail.example',
    guestPhone: '9820011223',
    source: 'travel_agent',
    paymentOption: 'full_prepayment',
    paymentMethod: 'bank_transfer',
    utrNumber: 'HDFC0001',
    idempotencyKey: 'agent_1',
  });
  // Matches only the named fields; the reply may hold more. Status pending is the wait for the
  // hotel that the test's name speaks of.
  expect(data).toMatchObject({
    status: 'pending',
    bookingSource: 'travel_agent',
    guestDetails: [{ firstName: 'Sara' }],
    travelAgent: { companyName: 'Sahyadri Travels' },
    metadata: { utrNumber: 'HDFC0001', taxBreakdown: { isInterState: true } },
  });
  const { data: payment } = await act('agent', `GET /payments/bookings/${data.id}/status`);
  expect(payment.nextPayment).toBeNull();
  const { data: stats } = await act('agent', 'GET /bookings/stats');
  // The statistics must count the same bookings as the agent's own list, so the two totals are
  // compared with each other and not with a fixed number.
  expect(stats.totalBookings).toBe((await act('agent', 'GET /bookings')).data.total);
});

test('from the draft over the client’s answer to exactly one booking', async () => {
  const { data: draft } = await act('agent', 'POST /quotations', {
    ...stay,
    clientName: 'Sara Pinto',
    clientEmail: 'sara@mail.example',
    markupType: 'fixed',
    fixedMarkupAmount: 900,
  });
  const path = `/quotations/${draft.id}`;
  const share = async (recipientEmail?: string) =>
    (await act('agent', `POST ${path}/share`, { recipientEmail })).data;
  const invitation = (token: string, step = '') => `/quotations/public/invitation/${token}${step}`;
  const status = async () => (await act('agent', `GET ${path}`)).data.status;

  // A failed email doesn't fail the share: the reply still carries a token, which is used below.
  const first = await share('gone@bounce.example');
  expect(first.delivery.email.status).toBe('failed');
  const second = await share('sara@mail.example');
  expect(second.publicUrl).toMatch(new RegExp(`^https?://[^/]+/quote/${second.token}$`));
  expect((await platform.fetch(new Request(second.publicUrl))).status).toBe(200);
  // Sharing again replaces the token, so the first link leads nowhere.
  expect((await act(null, `GET ${invitation(first.token)}`)).status).toBe(404);
  const { data: seen } = await act(null, `GET ${invitation(second.token)}`);
  expect(seen).not.toHaveProperty('netRate');
  expect(seen.agentEmail).toBe('bookings@sahyadritravels.example');
  // The parts the client sees must add up to the total; toBeCloseTo allows for floating-point
  // remainders.
  expect(seen.roomPrice + seen.extraAdultCharges + seen.gstAmount).toBeCloseTo(seen.grandTotal);
  expect(await status()).toBe('viewed');
  await act(null, `POST ${invitation(second.token, '/accept')}`, {});
  expect(await status()).toBe('accepted');

  // Another agent gets 404, as if the quotation didn't exist.
  expect((await act('newAgent', `POST ${path}/convert`)).status).toBe(404);
  const booked = await act('agent', `POST ${path}/convert`);
  // Converting twice must return the first booking, not make a second one. The list of bookings
  // below confirms it.
  const again = await act('agent', `POST ${path}/convert`);
  expect(again.data.bookingId).toBe(booked.data.bookingId);
  const { data: bookings } = await act('agent', 'GET /bookings?limit=100');
  const made = bookings.data.filter(
    ({ guestEmail }: { guestEmail: string }) => guestEmail === 'sara@mail.example',
  );
  expect(made).toHaveLength(1);
  expect((await act('agent', `DELETE ${path}`)).status).toBe(409);
});

test('a quotation becomes no booking at another price than the client was told', async () => {
  const { data: draft } = await act('agent', 'POST /quotations', {
    ...stay,
    clientName: 'Sara Pinto',
    clientEmail: 'sara@mail.example',
    markupType: 'percent',
    markupPercent: 10,
  });
  await act('agent', `POST /quotations/${draft.id}/accept`);
  // Raises the room's base price in each of its plans after the quotation was accepted, so the
  // price at conversion differs from the quoted one.
  for (const plan of hotelRecords(platform.world).plans)
    if (plan.roomId === stay.roomId) plan.basePrice += 100;
  expect(await act('agent', `POST /quotations/${draft.id}/convert`)).toEqual({
    status: 409,
    message: 'The price has changed since this quotation was made. Make a new quotation.',
  });
  // The refused conversion must leave the quotation accepted.
  expect((await act('agent', `GET /quotations/${draft.id}`)).data.status).toBe('accepted');
});

test.each(['rejected', 'expired'])(
  'a quotation that is %s can be answered once it is shared again',
  async (status) => {
    const { data } = await act('agent', 'GET /quotations');
    // The sample quotations include one in each of these statuses, so the test needn't bring a
    // quotation there first.
    const closed = data.find((one: { status: string }) => one.status === status);
    const { data: share } = await act('agent', `POST /quotations/${closed.id}/share`, {});
    expect((await act('agent', `GET /quotations/${closed.id}`)).data.status).toBe('sent');
    const path = `/quotations/public/invitation/${share.token}`;
    expect((await act(null, `POST ${path}/accept`, {})).data.status).toBe('ACCEPTED');
  },
);

test('what stands against an answer is said', async () => {
  const { data } = await act('agent', 'GET /quotations');
  // Seven is the full number of quotation statuses, so the samples cover each of them.
  expect(new Set(data.map((one: { status: string }) => one.status)).size).toBe(7);
  const answer = (number: number, step: string) =>
    act(null, `POST /quotations/public/invitation/${sampleQuoteToken(number)}/${step}`, {});
  const soldOut = data.find(({ clientName }: { clientName: string }) => clientName === 'Harish Rao');
  expect((await act('agent', `POST /quotations/${soldOut.id}/convert`)).message).toMatch('Sold out');
  expect((await answer(10, 'accept')).message).toMatch('The price has changed');
  expect((await answer(6, 'accept')).status).toBe(410);
  // The rejection goes through once; after it the same link answers 410, even to an acceptance.
  expect((await answer(2, 'reject')).status).toBe(200);
  expect((await answer(2, 'accept')).status).toBe(410);
  // Ten days on, quotation 3 is over through the passing of time alone, with no request having
  // changed it.
  now = new Date('2026-03-12T09:00:00Z');
  expect((await answer(3, 'accept')).status).toBe(410);
});
