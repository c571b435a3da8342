/*
 * Pins down the offline booking form from typed text to request body and back from the reply. The
 * builders `line` and `form` give a valid starting point, and each case changes only what it is
 * about, so an expected message can come from that change alone. The clock is fixed through `NOW`,
 * which the date checks take as an argument; the form builder replaces the dates that
 * `emptyOfflineForm` takes from the real clock. Bodies are compared after a trip through JSON,
 * because that decides which members travel.
 */
import {
  addDays,
  agreedEstimate,
  createPayload,
  earliestCheckIn,
  emptyOfflineForm,
  emptyRoomLine,
  formIssue,
  istToday,
  lineIssue,
  nightsBetween,
  parseRackPrefill,
  prefilledOfflineForm,
  quotePayload,
  resultTotal,
  sourceLabel,
  stayIssue,
  toOfflineResult,
  type OfflineForm,
  type RoomLine,
} from './offline-booking';

/**
 * Expected wherever a comma stands in the wrong place, in place of the field's own message.
 */
const COMMAS = 'Enter the amount without commas or blanks, for example 4500 or 249.50.';
/**
 * Late evening in UTC but 01:30 on 5 March in India, so code that used the UTC day would be one
 * day behind and fail.
 */
const NOW = Date.parse('2028-03-04T20:00:00Z');

/**
 * Starts as one room with two adults, no children and the hotel's own rate; only the missing room
 * id is filled in.
 */
const line = (changes: Partial<RoomLine> = {}): RoomLine => ({
  ...emptyRoomLine(),
  roomId: 'deluxe',
  ...changes,
});

/**
 * The blanks around the first name are deliberate: the request tests expect it trimmed.
 */
const form = (changes: Partial<OfflineForm> = {}): OfflineForm => ({
  ...emptyOfflineForm('hotel'),
  checkInDate: '2028-03-05',
  checkOutDate: '2028-03-07',
  rooms: [line()],
  guestFirstName: ' Asha ',
  guestPhone: '+91 98765 43210',
  ...changes,
});

/** As it travels: members without a value are gone. */
const sent = (body: object): unknown => JSON.parse(JSON.stringify(body));

test('the day is India’s, wherever the phone is', () => {
  // 20:00 UTC plus five and a half hours is already the next day, while the earliest check-in is
  // the day before that.
  expect(istToday(NOW)).toBe('2028-03-05');
  expect(earliestCheckIn(NOW)).toBe('2028-03-04');
  // 2028 is a leap year, so two days after 28 February is 1 March. Month 13 names no day and gives
  // null.
  expect([addDays('2028-02-28', 2), addDays('2028-03-01', -1), addDays('2028-13-01', 1)]).toEqual([
    '2028-03-01',
    '2028-02-29',
    null,
  ]);
  // The nights of 27, 28 and 29 February and 1 March make four. Reversed or missing dates give
  // zero, never a negative count.
  expect(nightsBetween('2028-02-27', '2028-03-02')).toBe(4);
  expect(nightsBetween('2028-03-02', '2028-02-27')).toBe(0);
  expect(nightsBetween('2028-03-02', '')).toBe(0);
});

test.each<[Partial<RoomLine>, string | null]>([
  [{}, null],
  [{ roomId: '' }, 'Choose a room category'],
  [{ numRooms: 0 }, 'At least 1 room'],
  [{ numRooms: 2, numAdults: 1 }, 'At least 1 adult per room'],
  [{ childAges: [5, 11] }, null],
  [{ childAges: [4] }, 'Children must be 5–11 years old'],
  [{ childAges: [7.5] }, 'Children must be 5–11 years old'],
  [{ priceMode: 'room', nightlyRate: '0.5' }, 'Enter the agreed room rate per night'],
  [{ priceMode: 'room', nightlyRate: '90', extraAdultRate: '-10' }, 'Extra adult price must be a number'],
  [{ priceMode: 'room', nightlyRate: '90', extraChildRate: 'x' }, 'Child price must be a number'],
  [{ priceMode: 'per_person', perPersonRate: '' }, 'Enter the price per person per night'],
  [{ priceMode: 'per_person', perPersonRate: '9', perChildRate: 'x' }, 'Per child price must be a number'],
  [{ priceMode: 'stay_total', stayTotal: '' }, 'Enter the total price for the stay'],
  [{ priceMode: 'stay_total', stayTotal: '28,784' }, null],
  [{ priceMode: 'stay_total', stayTotal: '249,50' }, COMMAS],
  [{ priceMode: 'room', nightlyRate: '4,500', extraAdultRate: '49,5' }, COMMAS],
  [{ roomUnitIds: ['101'], numRooms: 2 }, 'Book 1 room, one for each room chosen'],
  [
    { roomUnitIds: ['101', '102'], priceMode: 'room', nightlyRate: '90' },
    'Book 2 rooms, one for each room chosen',
  ],
])('a room line with %j: %p', (changes, issue) => {
  // Two cases look alike but differ: "28,784" is grouped by thousands and accepted, while "249,50"
  // uses the comma as a decimal sign and gets the comma message.
  expect(lineIssue(line(changes))).toBe(issue);
});

test.each<[Partial<OfflineForm>, string | null]>([
  [{}, null],
  [{ hotelId: '' }, 'Choose a property'],
  [{ checkOutDate: '' }, 'Choose the stay dates'],
  [{ checkInDate: '2028-03-04' }, null],
  [{ checkInDate: '2028-03-03' }, 'Check-in can be yesterday at the earliest'],
  [{ checkOutDate: '2028-03-05' }, 'Check-out must be after check-in'],
  [{ rooms: [] }, 'Add a room category'],
  [{ rooms: [line({ roomId: '' })] }, 'Choose a room category'],
  [{ rooms: [line(), line({ roomId: '' }), line()] }, 'Room 2: Choose a room category'],
])('a stay with %j: %p', (changes, issue) => {
  // With `NOW` on 5 March in India, 4 March still passes and 3 March does not. The room number
  // appears in the message only when the form has several lines.
  expect(stayIssue(form(changes), NOW)).toBe(issue);
});

test.each<[Partial<OfflineForm>, number | null, string | null]>([
  [{ guestFirstName: ' ' }, null, "Enter the guest's first name"],
  [{ guestPhone: '123456' }, null, 'Enter a valid guest phone number'],
  [{ guestEmail: 'asha@home' }, null, 'Guest email looks wrong'],
  [{ sendGuestConfirmation: true }, null, "Add the guest's email to send a confirmation"],
  [{ amountCollected: '-1' }, null, 'Amount collected must be a number'],
  [{ amountCollected: '249,50' }, null, COMMAS],
  [{ amountCollected: '1,000' }, 1000, null],
  [{ amountCollected: '1000.004' }, 1000, null],
  [{ amountCollected: '1000.01' }, 1000, 'Amount collected is more than the booking total'],
  [{ amountCollected: '1000.01' }, null, null],
])('a booking with %j at a total of %p: %p', (changes, total, issue) => {
  // "1000.004" is rounded to 1000 before it is compared, so it passes; "1000.01" is a whole
  // hundredth over. Without a total there is nothing to compare with, and the same amount is
  // accepted.
  expect(formIssue(form(changes), total, NOW)).toBe(issue);
});

test('the quote request holds the first room at its top and leaves out what was not given', () => {
  const stay = { hotelId: 'hotel', checkInDate: '2028-03-05', checkOutDate: '2028-03-07' };
  const plain = { roomId: 'deluxe', numRooms: 1, numAdults: 2, numChildren: 0 };
  // The tax flag is set but the only line uses the hotel's own rate, so the flag must not travel;
  // a blank GSTIN is dropped as well.
  expect(sent(quotePayload(form({ ratesIncludeTax: true, gstin: ' ' })))).toEqual({ ...stay, ...plain });

  // The per-person price is left over from another mode and must not be sent. The child price "0"
  // must survive as a real zero, and "1,001.005" loses its comma and rounds up to 1001.01.
  const agreed = line({
    priceMode: 'room',
    nightlyRate: ' 1,001.005 ',
    extraChildRate: '0',
    perPersonRate: '7',
    childAges: [6, 8],
    childBeds: [null, true],
    roomUnitIds: ['101'],
  });
  // Only the second line has an agreed price, yet that is enough for the tax flag to be sent for
  // the whole booking.
  expect(sent(quotePayload(form({ rooms: [line(), agreed], ratesIncludeTax: true })))).toEqual({
    ...stay,
    ...plain,
    additionalRooms: [
      {
        ...plain,
        numChildren: 2,
        childAges: [6, 8],
        childBeds: [null, true],
        nightlyRate: 1001.01,
        extraChildRate: 0,
        roomUnitIds: ['101'],
      },
    ],
    ratesIncludeTax: true,
  });
});

test('the booking request carries only what its source and payment call for', () => {
  // Everything optional is filled in, though little of it applies: a phone booking takes no detail
  // or reference, nothing was collected, and there is no address to send a confirmation to.
  const typed = form({
    source: 'phone',
    sourceDetail: 'Acme',
    externalReference: 'R1',
    amountCollected: '0',
    paymentReference: 'U1',
    sendGuestConfirmation: true,
  });
  const { hotelId, checkInDate, checkOutDate } = typed;
  const common = {
    ...{ hotelId, checkInDate, checkOutDate },
    ...{ roomId: 'deluxe', numRooms: 1, numAdults: 2, numChildren: 0 },
    ...{ guestFirstName: 'Asha', guestPhone: '+91 98765 43210', idempotencyKey: 'key' },
  };
  expect(sent(createPayload(typed, 'key'))).toEqual({ ...common, source: 'phone' });
  // A direct booking takes the detail but still no external reference.
  expect(sent(createPayload({ ...typed, source: 'direct' }, 'key'))).toEqual({
    ...common,
    source: 'direct',
    sourceDetail: 'Acme',
  });
  // Here each condition holds: the source takes both texts, money was collected and an address is
  // present. The method "cash" comes from the empty form.
  const paid = { ...typed, source: 'ota', amountCollected: '50', guestEmail: 'asha@example.com' } as const;
  expect(sent(createPayload(paid, 'key'))).toEqual({
    ...common,
    source: 'ota',
    sourceDetail: 'Acme',
    externalReference: 'R1',
    amountCollected: 50,
    paymentMethod: 'cash',
    paymentReference: 'U1',
    guestEmail: 'asha@example.com',
    sendGuestConfirmation: true,
  });
});

test('an agreed price is estimated for the whole stay', () => {
  const room = line({ priceMode: 'room', nightlyRate: '30', extraAdultRate: '8', extraChildRate: '5' });
  // Two rooms cover four of the five adults, so one night is 2 × 30 + 8 for the fifth adult + 5
  // for the child = 73, and three nights are 219.
  expect(agreedEstimate({ ...room, numRooms: 2, numAdults: 5, childAges: [6] }, 3)).toBe(219);
  const perPerson = line({ priceMode: 'per_person', perPersonRate: '15', childAges: [6] });
  // A blank child price means the adult's: 3 persons × 15 × 2 nights = 90. In the next case "0"
  // means free, which leaves 2 × 15 × 2 = 60.
  expect(agreedEstimate(perPerson, 2)).toBe(90);
  expect(agreedEstimate({ ...perPerson, perChildRate: '0' }, 2)).toBe(60);
  // A total for the stay is not multiplied by the nights.
  expect(agreedEstimate(line({ priceMode: 'stay_total', stayTotal: '120' }), 4)).toBe(120);
  // Two adults in one room need no extra adult price, but an unreadable one still withholds the
  // estimate.
  expect(agreedEstimate({ ...room, extraAdultRate: 'x' }, 3)).toBeNull();
  expect(agreedEstimate(room, 0)).toBeNull();
  expect(agreedEstimate(line(), 3)).toBeNull();
});

test('rooms picked on the rack start a form with two adults each', () => {
  // The empty id is dropped first, which leaves three ids to match the three numbers. The numbers
  // come as a mix of numbers and texts and all end as texts.
  const rooms = [{ roomId: 'deluxe', roomUnitIds: ['a', '', 'b', 'c'], roomNumbers: [101, '102', 103] }];
  const prefill = parseRackPrefill({
    checkIn: '2028-03-05',
    checkOut: '2028-03-06',
    rooms: JSON.stringify(rooms),
  });
  expect(prefill?.lines).toEqual([
    { roomId: 'deluxe', roomUnitIds: ['a', 'b', 'c'], roomNumbers: ['101', '102', '103'] },
  ]);
  expect(prefill && prefilledOfflineForm('hotel', prefill)).toMatchObject({
    checkInDate: '2028-03-05',
    checkOutDate: '2028-03-06',
    rooms: [{ roomId: 'deluxe', numRooms: 3, numAdults: 6, priceMode: 'rate', roomUnitIds: ['a', 'b', 'c'] }],
  });
});

test('a malformed choice from the route is refused whole', () => {
  // Two ids with three numbers: still a valid choice, but the numbers can no longer be paired with
  // the rooms.
  const good = { roomId: 'deluxe', roomUnitIds: ['a', 'b'], roomNumbers: ['1', '2', '3'] };
  const read = (rooms: unknown, checkOut = '2028-03-06') =>
    parseRackPrefill({ checkIn: '2028-03-05', checkOut, rooms: JSON.stringify(rooms) });
  // The numbers are only labels, so a mismatch blanks them and does not refuse the line.
  expect(read([good])?.lines[0]?.roomNumbers).toEqual(['', '']);
  expect(read([good], '2028-03-05')).toBeNull();
  // One bad entry among good ones is enough to refuse everything. The last two cases go one past
  // the limits of 50 rooms in a line and 10 lines.
  const bad = [
    [],
    {},
    [good, null],
    [good, { ...good, roomId: '' }],
    [{ ...good, roomUnitIds: 'ab' }],
    [{ ...good, roomUnitIds: Array(51).fill('a') }],
    Array(11).fill(good),
  ];
  for (const rooms of bad) expect(read(rooms)).toBeNull();
  expect(parseRackPrefill({ checkIn: '2028-03-05', checkOut: '2028-03-06', rooms: '[{' })).toBeNull();
  // A list is refused even when it holds a valid date.
  expect(parseRackPrefill({ checkIn: ['2028-03-05'], checkOut: '2028-03-06' })).toBeNull();
});

test('the result is read from either form of reply, and totals all its bookings', () => {
  const booking = { id: '1', bookingReference: 'R1', totalAmount: '1000' };
  // The main booking is also in the linked list, and its amount is a text while the other's is a
  // number.
  const linkedBookings = [booking, { id: '2', bookingReference: 'R2', totalAmount: 2000.5 }];
  const group = toOfflineResult({ booking, groupReference: 'G', linkedBookings });
  expect(group).toMatchObject({ booking, groupReference: 'G', linkedBookings });
  // 1000 + 2000.5; adding the main booking on top of the list would give 4000.5.
  expect(resultTotal(group)).toBe(3000.5);
  // A plain booking has no `booking` member, so the reply itself is taken as the booking.
  const single = toOfflineResult(booking);
  expect(single).toMatchObject({ booking, linkedBookings: [] });
  expect(resultTotal(single)).toBe(1000);
  // Nobody knows whether it was recorded, so the same attempt has to be repeated.
  expect(() => toOfflineResult(null)).toThrow('Network Error');
});

test('recorded bookings name their source', () => {
  // "constructor" exists on every plain object by inheritance, so it shows that only the table's
  // own entries count as labels. An unknown source is shown as it is.
  expect(['ota', 'kiosk', 'constructor', null].map(sourceLabel)).toEqual([
    'OTA',
    'kiosk',
    'constructor',
    '—',
  ]);
});
