/*
 * Plays through a day at the front desk by sending requests to a whole platform filled with sample
 * data. One helper sends a request at the Haveli and gives the raw reply, for tests that expect a
 * refusal; the other unwraps the data and throws if the request failed. Stays, rooms and bookings
 * are named by their sample numbers, so the tests depend on what the sample data says about each.
 * Every test starts from a new platform, so nothing done in one carries over to the next.
 */
import { bookingRecords } from '../bookings/bookings';
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';

const haveli = sampleId('hotel', 2);
const stay = (number: number) => sampleId('stay', number);
const room = (number: number) => sampleId('room unit', number);

let platform: Platform;

beforeEach(() => {
  // The clock stands still at this moment, which keeps dates such as the end of a guest link
  // exact.
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

/** Asks for something at the Haveli, whose business date is 1 March, a day behind. */
function at(line: string, body?: object, who = 'staff') {
  // Replaces just the first space, the one after the method, so "GET /folios" becomes a GET of the
  // Haveli's own folios path.
  return platform.act(who, line.replace(' ', ` /ops/properties/${haveli}`), body);
}

async function dataOf(line: string, body?: object, who?: string) {
  const { data, status, message } = await at(line, body, who);
  // Stops a test at the request that failed, with its status and message, instead of at some later
  // read of missing data.
  if (status > 299) throw new Error(`${line}: ${status} ${message}`);
  return data;
}

const boardRoom = async (number: string) =>
  (await dataOf('GET /housekeeping/board')).rooms.find((one: { number: string }) => one.number === number);

test('a guest gets a room once it is clean, a bill, and a profile', async () => {
  // The counts are compared with these at the end, so the test doesn't depend on how many sample
  // guests there are.
  const before = await dataOf('GET /front-desk/dashboard');
  const tanvi = {
    adults: 1,
    children: 1,
    guest: {
      firstName: 'Tanvi',
      phone: '+91 98765 43210',
      nationality: 'IN',
      idNumber: '7712',
      idType: 'pan',
    },
  };
  // Sent three times below: with the room still dirty, once it is clean, and again when the guest
  // is already in.
  const checkIn = () => at(`POST /front-desk/stays/${stay(61)}/check-in`, tanvi);
  expect(await checkIn()).toMatchObject({ status: 409, message: expect.stringContaining('104 is dirty') });
  // The refusal must leave the room as it was, vacant and still waiting for its arrival.
  expect(await boardRoom('104')).toMatchObject({ occupancy: 'vacant', arrivalToday: true });

  await dataOf(`PUT /rooms/${room(104)}/housekeeping-status`, { status: 'clean' }, 'housekeeper');
  // The balance is zero because the night of the open business day isn't charged until that day
  // closes. The last name wasn't sent and comes from what was already known.
  expect((await checkIn()).data).toMatchObject({
    status: 'checked_in',
    adults: 1,
    folios: [{ type: 'guest', status: 'open', balance: 0 }],
    guestProfile: { firstName: 'Tanvi', lastName: 'Deshpande', idNumber: '7712', requiresFormC: false },
  });
  expect(await checkIn()).toMatchObject({ status: 409, message: 'This stay is checked in already.' });

  const after = await dataOf('GET /front-desk/dashboard');
  expect(after.arrivals.pending).toBe(before.arrivals.pending - 1);
  expect(after.inHouse).toBe(before.inHouse + 1);
  expect(await boardRoom('104')).toMatchObject({ occupancy: 'occupied', arrivalToday: false });
});

// Each row has a label, the number of a stay, what is added to the body, and a part of the message
// expected. The clerk sends them all without a supervisor's rights.
test.each([
  ['an unpaid booking', 63, {}, 'must be confirmed'],
  ['no room', 62, {}, 'Assign a room first'],
  ['a flagged guest', 65, {}, 'Rajat Khurana is flagged'],
  ['a foreigner without papers', 64, { guest: { firstName: 'Hiroko', nationality: 'JP' } }, 'passport'],
  ['a day not yet open', 1, { roomUnitId: room(113) }, 'business date is still 1 Mar'],
  ['a room that its guest has yet to leave', 62, { roomUnitId: room(102) }, 'taken by Gurpreet Gill'],
  ['a room out of order', 62, { roomUnitId: room(108) }, 'out of order'],
  ['an override without the right', 61, { overrideDirtyRoom: true }, 'Only a supervisor'],
])('no check-in for %s', async (_, number, more, message) => {
  const reply = await at(`POST /front-desk/stays/${stay(number)}/check-in`, {
    adults: 2,
    children: 0,
    ...more,
  });
  expect(reply.message).toContain(message);
});

test('a supervisor lets in flagged guests, gives dirty rooms and better ones', async () => {
  const checkIn = (number: number, body: object) =>
    dataOf(`POST /front-desk/stays/${stay(number)}/check-in`, body, 'deskSupervisor');
  // Stays 65 and 61 are refused to ordinary staff in the tests above; here the role makes the
  // difference.
  expect((await checkIn(65, {})).status).toBe('checked_in');
  expect((await checkIn(61, { overrideDirtyRoom: true })).status).toBe('checked_in');

  const upgrade = { roomUnitId: room(206) };
  const rooms = await dataOf(`GET /front-desk/stays/${stay(62)}/available-rooms`);
  expect(rooms).toContainEqual({
    id: room(206),
    number: '206',
    housekeepingStatus: 'clean',
    isUpgrade: true,
  });
  // Staff can see the better room in the list but not give it. The supervisor then does so in the
  // check-in itself, without assigning it first.
  expect((await at(`POST /front-desk/stays/${stay(62)}/assign`, upgrade)).status).toBe(403);
  expect((await checkIn(62, upgrade)).room.number).toBe('206');
});

test('each room of a group is checked in by itself', async () => {
  // Three stays of one booking: the first is in already, the second has a dirty room, and the
  // third gets its room and guest with the request.
  const [first, second, third] = [stay(66), stay(6601), stay(6602)];
  const group = `POST /front-desk/bookings/${sampleId('booking', 66)}/group-check-in`;
  const mother = { firstName: 'Kamala', lastName: 'Subramaniam', phone: null, nationality: 'IN' };
  const rooms = [
    { stayId: first },
    { stayId: second },
    { stayId: third, roomUnitId: room(107), guest: mother },
  ];
  // The summary counts the room that was in before, hence 2 checked in and 1 failed, and the
  // results keep the order of the rooms sent.
  expect(await dataOf(group, { rooms })).toMatchObject({
    summary: { checkedIn: 2, failed: 1 },
    results: [
      { roomIndex: 1, status: 'checked_in', alreadyCheckedIn: true },
      { roomIndex: 2, status: 'failed', error: expect.stringContaining('110 is dirty') },
      { roomIndex: 3, status: 'checked_in', alreadyCheckedIn: false },
    ],
  });
  // The name sent for the third room changes that stay alone; the second still shows the name it
  // had.
  expect((await dataOf(`GET /front-desk/stays/${third}`)).guestName).toBe('Kamala Subramaniam');
  expect((await dataOf(`GET /front-desk/stays/${second}`)).guestName).toBe('Lalitha Subramaniam');
});

test('a guest pays once and leaves; the room waits for cleaning', async () => {
  const kabir = `/front-desk/stays/${stay(60)}`;
  // The balance is read once, before any payment, and the amounts below are worked out from it.
  const [folio] = (await dataOf(`GET ${kabir}`)).folios;
  const leave = (body: object) => at(`POST ${kabir}/check-out`, body);
  expect((await leave({})).message).toContain('still owes');
  // Asking to leave with a balance doesn't help when the reason is just "no".
  expect((await leave({ allowBalance: true, reason: 'no' })).status).toBe(400);

  const pay = (amount: number, idempotencyKey: string, method = 'cash') =>
    at(`POST /folios/${folio.id}/payments`, { amount, method, idempotencyKey });
  // One paisa too much is already refused.
  expect((await pay(folio.balance + 0.01, 'a')).message).toContain('more than the balance');
  expect((await pay(100, 'b', 'card')).message).toContain('reference');
  expect((await pay(100, 'c')).status).toBe(201);
  // The same key again is answered like the first time but takes no second 100. The next payment
  // shows it: the balance less 100 brings the bill to exactly zero.
  expect((await pay(100, 'c')).status).toBe(201);
  expect((await pay(folio.balance - 100, 'd')).data.balance).toBe(0);
  expect((await dataOf(`GET /folios/${folio.id}`)).lines.at(-1)).toMatchObject({ kind: 'payment' });
  const booking = `/payments/bookings/${sampleId('booking', 60)}/status?guestEmail=kabir.anand@mail.example`;
  // Paying the bill at the desk also settles the booking, as the guest sees it.
  expect((await platform.act('guest', `GET ${booking}`)).data).toMatchObject({
    paymentStatus: 'paid',
    remainingBalance: 0,
  });

  // Made clean first, so that finding it dirty afterwards proves that the check-out did it.
  await dataOf(`PUT /rooms/${room(203)}/housekeeping-status`, { status: 'clean' }, 'housekeeper');
  expect((await leave({})).data).toMatchObject({
    status: 'checked_out',
    booking: { status: 'completed', paymentStatus: 'paid' },
    folios: [{ status: 'closed', balance: 0 }],
  });
  expect(await boardRoom('203')).toMatchObject({ housekeepingStatus: 'dirty', occupancy: 'vacant' });
  // The bill closed with the check-out and takes no more money.
  expect((await pay(1, 'e')).status).toBe(400);
});

test('a guest who leaves before any night was charged has not paid for the stay', async () => {
  const tanvi = `/front-desk/stays/${stay(61)}`;
  await dataOf(`PUT /rooms/${room(104)}/housekeeping-status`, { status: 'clean' }, 'housekeeper');
  await dataOf(`POST ${tanvi}/check-in`, {});
  // The guest comes and goes within one business day, so the bill has no night on it and nothing
  // is owed. A zero balance alone must not mark the booking as paid.
  expect((await dataOf(`POST ${tanvi}/check-out`, {})).booking).toMatchObject({
    status: 'completed',
    paymentStatus: 'pending',
  });
});

test('who may do what', async () => {
  const paths: Record<string, [string, number][]> = {
    staff: [
      ['GET /front-desk/arrivals', 200],
      ['GET /folios', 200],
      ['GET /night-audit', 403],
      ['GET /settings', 403],
      [`PUT /rooms/${room(101)}/housekeeping-status`, 403],
      [`POST /rooms/${room(101)}/blocks`, 403],
    ],
    housekeeper: [
      ['GET /housekeeping/board', 200],
      ['GET /front-desk/arrivals', 403],
      ['GET /guests', 403],
    ],
    accountant: [
      ['GET /folios', 200],
      ['GET /reports/daily?from=2026-02-20&to=2026-02-28', 200],
      [`POST /folios/${sampleId('folio', 1)}/payments`, 403],
      [`POST /front-desk/stays/${stay(61)}/check-in`, 403],
    ],
  };
  for (const [who, requests] of Object.entries(paths)) {
    for (const [line, status] of requests) {
      // Role and request are compared along with the status, so that a mismatch names the case it
      // belongs to.
      expect([who, line, (await at(line, line.startsWith('GET') ? undefined : {}, who)).status]).toEqual([
        who,
        line,
        status,
      ]);
    }
  }
  // Identity papers are for the desk alone.
  const idOf = async (who: string) =>
    (await dataOf(`GET /front-desk/stays/${stay(52)}`, undefined, who)).guestProfile.idNumber;
  // The accountant may open the stay but gets just the last four characters of the number.
  expect([await idOf('staff'), await idOf('accountant')]).toEqual(['533207914', '••••7914']);
});

test('whoever books with another’s phone or e-mail address keeps their own name and papers', async () => {
  // Books with the same phone number each time, so the first name and the added contact are what
  // differ.
  const book = async (guestFirstName: string, contact: object) => {
    const { data } = await platform.act('hotelier', 'POST /bookings/offline', {
      hotelId: haveli,
      roomId: sampleId('room', 20),
      checkInDate: '2026-03-10',
      checkOutDate: '2026-03-12',
      source: 'phone',
      guestFirstName,
      guestPhone: '98110 65505',
      ...contact,
    });
    // Takes the newest reservation from the end of the records; the check on the name below makes
    // sure it is the one just made.
    const [booked] = bookingRecords(platform.world).reservations.slice(-1);
    expect(booked?.booking.guestFirstName).toBe(guestFirstName);
    expect(data).toBeTruthy();
    return dataOf(`GET /front-desk/stays/${booked?.stays[0]?.id}`);
  };
  const rohan = await book('Rohan', {});
  expect((await book('Leela', {})).guestName).toBe('Leela');
  // The same name with the same phone number finds the profile made before, so four bookings leave
  // three profiles in the search below.
  expect(await book('Rohan', {})).toMatchObject({ guestProfile: rohan.guestProfile });
  // The address belongs to a guest already known. The booking must not inherit that guest's papers
  // or VIP mark.
  const daughter = await book('Asha', { guestEmail: 'meenakshi.pillai@mail.example' });
  expect(daughter).toMatchObject({ guestName: 'Asha', guestProfile: { idNumber: null, isVip: false } });
  const { data: guests } = await dataOf('GET /guests?q=98110');
  expect(guests.map(({ firstName }: { firstName: string }) => firstName).sort()).toEqual([
    'Asha',
    'Leela',
    'Rohan',
  ]);
});

test('two managers change one profile; a flag binds the desk at once', async () => {
  const { data: found } = await dataOf('GET /guests?q=siddharth');
  const path = `/guests/${found[0].id}`;
  await dataOf(`PATCH ${path}`, { notes: 'Prefers tea' }, 'manager');
  await dataOf(`PATCH ${path}`, { isBlacklisted: true }, 'hotelier');
  // Each change sent one field, and the second must not wipe out the first.
  expect((await dataOf(`GET ${path}`)).profile).toMatchObject({ notes: 'Prefers tea', isBlacklisted: true });
  // Stay 55 belongs to the guest just flagged, so staff can no longer check it in.
  expect((await at(`POST /front-desk/stays/${stay(55)}/check-in`, {})).status).toBe(403);
});

test('a new link ends the old one, in the guest’s hands too', async () => {
  const path = `/stays/${stay(59)}/guest-access`;
  // The token is the last part of the link. It is sent as the portal expects it, and the status
  // tells whether it still opens anything.
  const open = async (url: string) =>
    (
      await platform.fetch(
        new Request('https://platform.test/api/v1/guest-portal/me', {
          headers: { authorization: `Guest ${url.split('/').at(-1)}` },
        }),
      )
    ).status;
  expect(await dataOf(`GET ${path}`)).toEqual({ active: false });
  const { url: first } = await dataOf(`POST ${path}`, {});
  const { url: second } = await dataOf(`POST ${path}`, {});
  expect([await open(first), await open(second)]).toEqual([401, 200]);
  // 05:30 UTC is 11:00 in India. The time is set at lastUsedAt because the second link was opened
  // just above.
  expect(await dataOf(`GET ${path}`)).toMatchObject({
    active: true,
    expiresAt: '2026-03-07T05:30:00.000Z',
    lastUsedAt: expect.any(String),
  });
  await dataOf(`DELETE ${path}`);
  expect(await open(second)).toBe(401);

  // Only rooms without a link get one, unless all are to be replaced.
  await dataOf(`POST /stays/${stay(66)}/guest-access`, {});
  const group = `POST /bookings/${sampleId('booking', 66)}/guest-access`;
  // One of the three rooms has a link from the line before, so two are issued and the first result
  // carries no token.
  expect(await dataOf(group, {})).toMatchObject({ issued: 2, results: [{ token: null }, {}, {}] });
  expect((await dataOf(`${group}?all=true`, {})).issued).toBe(3);
});
