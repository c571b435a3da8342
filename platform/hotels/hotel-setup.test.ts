/*
 * Drives the whole platform through its routes and checks how hotels, rooms, rate plans, photos
 * and payment settings work together. Each test gets a new platform with a fixed clock, so changes
 * made in one do not reach the next. Within a test the order matters, because later requests build
 * on what earlier ones stored. The sample hotels and the named accounts supply the starting data.
 */
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';

/**
 * The account called hotelier manages the first two of these, and the second starts with its
 * payment rules locked. The third belongs to somebody else and serves for the refusals.
 */
const haveli = sampleId('hotel', 2);
const camp = sampleId('hotel', 10);
const coralHouse = sampleId('hotel', 6);
/**
 * Two nights, Tuesday and Wednesday, so no weekend or festive share enters the expected prices.
 */
const dates = { checkInDate: '2026-03-10', checkOutDate: '2026-03-12' };

let platform: Platform;

beforeEach(() => {
  // The clock stands eight days before check-in, so the stay lies ahead whenever the tests run.
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

/**
 * The first argument names the account, or is null for a visitor who is not signed in; the second
 * is the method and the path in one text.
 */
const act = (who: string | null, line: string, body?: object) => platform.act(who, line, body);

/**
 * Both categories carry the code RM1, and one price is a text while the other is a number, so the
 * first test covers the renaming and the conversion.
 */
const property = {
  name: 'Monastery View Homestay',
  addressLine1: '5 Upper Tongsa Road',
  city: 'Pelling',
  state: 'Sikkim',
  country: 'India',
  phoneNumber: '+91 98220 10102',
  customRoomCategories: [
    { name: 'Valley Room', code: 'RM1', totalRooms: 2, basePrice: '2400.00', maxAdults: 2, maxChildren: 1 },
    { name: 'Attic Room', code: 'RM1', totalRooms: 1, basePrice: 1800 },
  ],
  payAtHotelEnabled: true,
  partialDepositEnabled: true,
  advancePaymentPercent: 25,
};

test('a new hotel is sold once it is approved and has a rate plan, at the price that its owner sets', async () => {
  const { data: hotel } = await act('newHotelier', 'POST /hotels', property);
  expect(hotel).toMatchObject({ status: 'pending_approval', currency: 'INR', coverImageUrl: null });
  expect((await act(null, `GET /hotels/${hotel.id}`)).status).toBe(404);
  // An owner cannot approve his own hotel. The administrator's second approval is a conflict,
  // since the hotel has already left pending_approval.
  expect((await act('newHotelier', `PATCH /hotels/${hotel.id}/approve`)).status).toBe(403);
  expect((await act('admin', `PATCH /hotels/${hotel.id}/approve`)).data.status).toBe('active');
  expect((await act('admin', `PATCH /hotels/${hotel.id}/approve`)).status).toBe(409);

  const { data: rooms } = await act('newHotelier', `GET /rooms/hotel/${hotel.id}`);
  // The occupancy of 3 was not typed: it is 2 adults plus 1 child. An array must match in length
  // too, so exactly two rooms are expected.
  expect(rooms).toMatchObject([
    { roomCode: 'RM1', basePrice: 2400, totalRooms: 2, maxOccupancy: 3, currency: 'INR' },
    { roomCode: 'RM1-2', basePrice: 1800 },
  ]);
  const [{ id: roomId }] = rooms;
  const plan = {
    hotelId: hotel.id,
    roomId,
    name: 'With breakfast',
    mealPlan: 'bed_and_breakfast',
    cancellationPolicy: 'free_cancellation',
    basePrice: 2700,
    extraAdultCharge: null,
  };
  const { data: made } = await act('newHotelier', 'POST /rate-plans', plan);
  // A function, so that the search runs anew after each change below.
  const found = async () => (await act(null, 'GET /hotels/search?search=pelling')).data.data;
  // The price is the plan's 2700, not the 2400 of the room category.
  expect(await found()).toMatchObject([{ name: property.name, price: 2700 }]);

  await act('newHotelier', `PUT /rate-plans/${made.id}`, { basePrice: 4500 });
  expect(await found()).toMatchObject([{ price: 4500 }]);
  const stay = { ...dates, ratePlanId: made.id, roomId, numRooms: 1, numAdults: 2 };
  // Two nights at 4500 for one room make 9000. Two adults need no extra charge.
  expect((await act(null, 'POST /bookings/calculate', stay)).data.roomPrice).toBe(9000);
  // No charge is set for a child, so nobody can bring one.
  expect((await act(null, 'POST /bookings/calculate', { ...stay, numChildren: 1 })).status).toBe(400);
  // A charge of 0 differs from none at all: null means that a child cannot be priced, while 0 lets
  // one stay free, so the total remains 9000.
  await act('newHotelier', `PUT /rooms/${roomId}`, { childNoBedCharge: 0 });
  const withChild = await act(null, 'POST /bookings/calculate', { ...stay, numChildren: 1 });
  expect(withChild.data.roomPrice).toBe(9000);

  // The only plan belongs to this room. The Attic Room is still active but has no plan, so the
  // search no longer finds the hotel.
  await act('newHotelier', `PUT /rooms/${roomId}`, { status: 'under_maintenance' });
  expect(await found()).toEqual([]);
});

test('the owner of a hotel that is refused is told', async () => {
  const { data: hotel } = await act('newHotelier', 'POST /hotels', property);
  await act('admin', `PATCH /hotels/${hotel.id}/reject`);
  // The count covers all unread messages, so a further one sent when a hotel is added would break
  // this too.
  expect((await act('newHotelier', 'GET /notifications/unread-count')).data.count).toBe(1);
});

test('a change keeps what it does not send, and only the owner and Talvor may make one', async () => {
  const { data: before } = await act('hotelier', `GET /hotels/${haveli}`);
  const { data: after } = await act('hotelier', `PUT /hotels/${haveli}`, { phoneNumber: '+91 141 555 0000' });
  // The whole record is compared, so a member lost or reset by the change would show.
  expect(after).toEqual({ ...before, phoneNumber: '+91 141 555 0000' });
  const { data: plans } = await act(null, `GET /rate-plans/hotel/${haveli}`);
  const { data: plan } = await act('hotelier', `PUT /rate-plans/${plans[0].id}`, { basePrice: 4400 });
  // pricePerNight was not sent but must follow basePrice.
  expect(plan).toEqual({ ...plans[0], basePrice: 4400, pricePerNight: 4400 });

  const { data: rooms } = await act(null, `GET /rooms/hotel/${coralHouse}`);
  // Each row holds an account, a request and the expected status: 403 for the wrong account, 401
  // for none. Payment settings without a hotel are the platform's own, hence the 403 there.
  for (const [who, line, status] of [
    ['hotelier', `PUT /hotels/${coralHouse}`, 403],
    ['hotelier', `PUT /rooms/${rooms[0].id}`, 403],
    ['hotelier', `DELETE /rooms/${rooms[0].id}`, 403],
    ['hotelier', `GET /rate-plans/manage?hotelId=${coralHouse}`, 403],
    ['hotelier', `GET /payments/settings?hotelId=${coralHouse}`, 403],
    ['hotelier', 'GET /payments/settings', 403],
    ['guest', `PUT /hotels/${haveli}`, 403],
    [null, `PUT /hotels/${haveli}`, 401],
    ['admin', `PUT /hotels/${coralHouse}`, 200],
  ] as const) {
    // The body is empty, so a refusal comes from who asks and not from what was sent. The request
    // stands in the compared pair so that a failure names its row.
    expect([line, (await act(who, line, line.startsWith('GET') ? undefined : {})).status]).toEqual([
      line,
      status,
    ]);
  }
  // Even the owner is refused, and a value of 0 still counts as sent.
  expect((await act('hotelier', `PUT /hotels/${haveli}`, { commissionRate: 0 })).status).toBe(403);
});

test('a room category that cannot be right is refused with its reason', async () => {
  const room = {
    hotelId: haveli,
    roomType: 'Roof Room',
    roomCode: 'ROOF',
    maxOccupancy: 3,
    maxAdults: 2,
    totalRooms: 2,
    basePrice: 3000,
    currency: 'inr',
  };
  const { data: made } = await act('hotelier', 'POST /rooms', room);
  expect(made).toMatchObject({ currency: 'INR', status: 'active' });
  // Each change is sent alone. Four adults are wrong only against the stored occupancy of 3, so
  // the check has to take the existing room into account.
  for (const [change, reason] of [
    [{ roomType: ' ' }, 'Please give the room category a name.'],
    [{ basePrice: null }, 'Base price must be a number.'],
    [{ maxAdults: 4 }, 'Max adults cannot exceed total maximum occupancy.'],
    [{ currency: 'XYZ' }, 'We do not know this currency. Please use a code such as INR or USD.'],
  ] as const) {
    expect((await act('hotelier', `PUT /rooms/${made.id}`, change)).message).toBe(reason);
  }
  // The same room again is a conflict as long as the first one exists.
  expect((await act('hotelier', 'POST /rooms', room)).status).toBe(409);
  expect((await act('hotelier', `DELETE /rooms/${made.id}`)).status).toBe(200);
  // A sample room category is refused where the new one could be deleted, and the reason must
  // mention its numbered rooms.
  expect((await act('hotelier', `DELETE /rooms/${sampleId('room', 20)}`)).message).toMatch('numbered rooms');
});

test('photos are stored, shown and deleted; what no browser shows is refused', async () => {
  // Appends each file under the same field name, which is how a form carries several files.
  const send = (path: string, part: string, ...files: File[]) => {
    const form = new FormData();
    for (const file of files) form.append(part, file);
    return act('hotelier', `POST /storage/${path}`, form);
  };
  // The content defaults to the file's name, so a served photo tells which upload it came from.
  const jpeg = (name: string, text = name) => new File([text], name, { type: 'image/jpeg' });
  const gallery = `hotels/${haveli}/gallery`;
  const { data: before } = await act(null, `GET /hotels/${haveli}`);

  const { data: stored } = await send(gallery, 'files', jpeg('a.jpg'), jpeg('b.jpg'));
  // The total covers the whole gallery, with the photos that were there before.
  expect(stored.total).toBe(before.imageUrls.length + 2);
  const shown = await platform.fetch(new Request(`http://platform${stored.urls[1]}`));
  expect([shown.headers.get('content-type'), await shown.text()]).toEqual(['image/jpeg', 'b.jpg']);
  const [imageUrl] = stored.urls;
  expect((await act('hotelier', `DELETE /storage/${gallery}`, { imageUrl })).status).toBe(200);
  // The first deletion took the address out of the gallery, so repeating it finds nothing.
  expect((await act('hotelier', `DELETE /storage/${gallery}`, { imageUrl })).status).toBe(404);

  await send(`hotels/${haveli}/cover`, 'file', jpeg('cover.jpg'));
  const { data: after } = await act(null, `GET /hotels/${haveli}`);
  expect(after.coverImageUrl).not.toBe(before.coverImageUrl);
  // The cover is kept apart from the gallery, which has gained only b.jpg because a.jpg was
  // deleted.
  expect(after.imageUrls).toEqual([...before.imageUrls, stored.urls[1]]);

  const many = Array.from({ length: 11 }, (_, index) => jpeg(`${index}.jpg`));
  const heavy = new File([new Uint8Array(21 * 1024 * 1024)], 'big.jpg', { type: 'image/jpeg' });
  // The name and the type both say JPEG, but the content bears the mark of a HEIC photo, so the
  // refusal has to come from the content.
  expect((await send(gallery, 'files', jpeg('iphone.jpg', '0000ftypheic'))).message).toMatch('not a JPEG');
  expect((await send(gallery, 'files', ...many)).status).toBe(400);
  // Too much data answers 413, unlike too many files, which answers 400.
  expect((await send(gallery, 'files', heavy)).status).toBe(413);
});

test('payment settings are the hotel’s own rules of payment, until Talvor locks them', async () => {
  // Reads the policy from a price calculation for the hotel's first plan, so the test sees what a
  // guest would be offered.
  const options = async (hotelId: string) => {
    const { data: plans } = await act(null, `GET /rate-plans/hotel/${hotelId}`);
    const request = { ...dates, ratePlanId: plans[0].id, numRooms: 1, numAdults: 2 };
    const { data } = await act(null, 'POST /bookings/calculate', request);
    return data.paymentPolicy;
  };
  const settings = { payAtHotelEnabled: false, partialDepositEnabled: true, advancePaymentPercent: 40 };
  const bankDetails = { accountName: 'Rathore', accountNumber: '00123' };
  await act('hotelier', 'PUT /payments/settings', { ...settings, hotelId: haveli, bankDetails });
  // With payment at the hotel switched off, that option is gone and the two ways of paying ahead
  // remain.
  expect(await options(haveli)).toMatchObject({
    availableOptions: ['full_prepayment', 'partial_deposit'],
    advancePaymentPercent: 40,
  });
  const { data: saved } = await act('hotelier', `GET /payments/settings?hotelId=${haveli}`);
  expect(saved).toMatchObject({ ...settings, bankDetails, paymentPolicyLockedByAdmin: false });

  expect((await act('hotelier', 'PUT /payments/settings', { ...settings, hotelId: camp })).status).toBe(403);
  // The hotel form answers differently from the settings route above: it drops the locked payment
  // rules and still saves the new email.
  const { data: hotel } = await act('hotelier', `PUT /hotels/${camp}`, {
    ...settings,
    email: 'new@camp.example',
  });
  expect(hotel).toMatchObject({
    email: 'new@camp.example',
    advancePaymentPercent: 40,
    payAtHotelEnabled: false,
  });
  // The administrator sends nothing but the lock. The hotelier's request that was refused before
  // then succeeds.
  await act('admin', 'PUT /payments/settings', { hotelId: camp, paymentPolicyLockedByAdmin: false });
  expect((await act('hotelier', 'PUT /payments/settings', { ...settings, hotelId: camp })).status).toBe(200);
});
