/*
 * Checks how front-desk calls on `opsService` turn into HTTP requests, which arguments stop a call
 * before it sends, and what a caller gets back from odd replies. The tests share the `captured`
 * object: a test puts the server's reply into `data`, awaits the call, then reads what was sent
 * from `requests` as plain text. The reply therefore has to be set before the call is made. Two
 * tables hold the bulk of the cases, one pairing calls with the request they produce and the other
 * with the error they raise.
 */
import { emptyOfflineForm } from '@/core/domain/bookings/offline-booking';
import type { PolicyRulePayload } from '@/core/domain/hotels/inventory';
import { captured } from '@/core/testing/captured-requests';
import { opsService } from '../ops-service';
import type { CheckInPayload } from '../records/check-in';

/**
 * Capitals on purpose for the cases below: the id is accepted in this spelling, and the expected
 * paths repeat it unchanged, so changing its case on the way out would fail them.
 */
const HOTEL = '0B9F3C1E-5D7A-4C7E-9A52-0C6A3A1C8D11';
/**
 * `ID` stands mostly for the record named in the path and `OTHER` for a second one in the body.
 * Two different values let a case fail when the two are swapped.
 */
const ID = '6f1d2c3b-4a59-4e68-8b77-1c2d3e4f5a6b';
const OTHER = '7a2e3d4c-5b6a-4f79-9c88-2d3e4f5a6b7c';
const GUEST = { firstName: 'Asha', lastName: '', phone: null, email: null, nationality: null };
/**
 * The empty `roomUnitId` is part of the case: check-in sends it on as "", while a filled one has
 * to be an id, so "101" is refused further down. `assignRoom` differs and refuses an empty room.
 */
const CHECK_IN: CheckInPayload = { roomUnitId: '', adults: 2, children: 0, guest: GUEST };
/**
 * The end lies one day before the start, and the block is still sent as it is. This pins that the
 * dates are checked for their form here, not for their order.
 */
const BLOCK = {
  startDate: '2025-03-02',
  endDate: '2025-03-01',
  reason: 'Leak',
  createMaintenanceTask: false,
};
/**
 * Carries a `hotelId` other than the open property. The expected body of the policy rule lacks
 * that field, because the property is already named by the path.
 */
const RULE: PolicyRulePayload = {
  hotelId: OTHER,
  startDate: '2025-03-01',
  endDate: '2025-03-02',
  cancellationPolicy: 'non_refundable',
};
/**
 * Spread into the policy queries next to `roomId`, both in the case that is sent and in the one
 * refused for its empty room.
 */
const STAY = { checkInDate: '2025-03-01', checkOutDate: '2025-03-03' };

beforeEach(() => {
  // A new list for each test, since the refusal cases compare it with an empty one and would
  // otherwise see requests of earlier tests.
  captured.requests = [];
  // Undefined stands for a reply without data. The test of empty replies relies on this and sets
  // nothing itself before its first calls.
  captured.data = undefined;
});

// Each row gives the request as method, path and body, then the call that makes it. Text may be
// trimmed and cut: a space and 150 letters reach `q` as 100 letters. A false flag is left out, but
// zero is kept: `limit: 0` gives `limit=0`, while no limit gives 100. Null is sent, as in
// `{"company":null}`. Page 2.5 falls back to 1. `taskAction` sends the note " " untouched, whereas
// `myTaskAction` trims it and then omits it. Dates need only the right form, so "2025-02-30"
// passes.
test.each<[string, () => Promise<unknown>]>([
  ['GET /context', () => opsService.context(HOTEL)],

  ['GET /front-desk/dashboard', () => opsService.frontDeskDashboard(HOTEL)],
  ['GET /front-desk/in-house', () => opsService.deskList(HOTEL, 'in-house')],
  ['GET /front-desk/search?q=ab', () => opsService.searchStays(HOTEL, ' ab ')],
  [`GET /front-desk/search?q=${'a'.repeat(100)}`, () => opsService.searchStays(HOTEL, ` ${'a'.repeat(150)}`)],
  ['GET /front-desk/bookings?page=1&limit=20', () => opsService.propertyBookings(HOTEL)],
  [
    'GET /front-desk/bookings?page=2&limit=20&status=no_show&search=rao',
    () => opsService.propertyBookings(HOTEL, { page: 2, status: 'no_show', search: ' rao ' }),
  ],
  [`GET /front-desk/bookings/${ID}`, () => opsService.propertyBooking(HOTEL, ID)],
  [`GET /front-desk/stays/${ID}`, () => opsService.stay(HOTEL, ID)],
  [`GET /front-desk/stays/${ID}/available-rooms`, () => opsService.availableRooms(HOTEL, ID)],
  [
    `POST /front-desk/stays/${ID}/assign {"roomUnitId":"${OTHER}"}`,
    () => opsService.assignRoom(HOTEL, ID, OTHER),
  ],
  [
    `POST /front-desk/stays/${ID}/check-in ${JSON.stringify(CHECK_IN)}`,
    () => opsService.checkIn(HOTEL, ID, CHECK_IN),
  ],
  [
    `POST /front-desk/bookings/${ID}/group-check-in {"rooms":[{"stayId":"${ID}"},{"stayId":"${OTHER}","roomUnitId":"${ID}","overrideDirtyRoom":true}]}`,
    () =>
      opsService.groupCheckIn(HOTEL, ID, [
        { stayId: ID },
        { stayId: OTHER, roomUnitId: ID, overrideDirtyRoom: true },
      ]),
  ],
  [`POST /front-desk/stays/${ID}/check-out {}`, () => opsService.checkOut(HOTEL, ID)],
  [`GET /stays/${ID}/guest-access`, () => opsService.guestAccessStatus(HOTEL, ID)],
  [`POST /stays/${ID}/guest-access {}`, () => opsService.issueGuestAccess(HOTEL, ID)],
  [`DELETE /stays/${ID}/guest-access`, () => opsService.revokeGuestAccess(HOTEL, ID)],
  [`POST /bookings/${ID}/guest-access {}`, () => opsService.issueGuestAccessForBooking(HOTEL, ID)],
  [
    `POST /bookings/${ID}/guest-access?all=true {}`,
    () => opsService.issueGuestAccessForBooking(HOTEL, ID, true),
  ],
  ['GET /guests?page=1', () => opsService.guests(HOTEL, '  ')],
  ['GET /guests?q=rao&page=3', () => opsService.guests(HOTEL, 'rao ', 3)],
  [`GET /guests/${ID}`, () => opsService.guest(HOTEL, ID)],
  [`PATCH /guests/${ID} {"company":null}`, () => opsService.updateGuest(HOTEL, ID, { company: null })],

  [
    `POST /folios/${ID}/payments {"amount":5,"method":"cash","idempotencyKey":"k"}`,
    () => opsService.recordFolioPayment(HOTEL, ID, { amount: 5, method: 'cash', idempotencyKey: 'k' }),
  ],
  ['GET /folios?status=open&page=1', () => opsService.folios(HOTEL)],
  [`GET /folios/${ID}`, () => opsService.folio(HOTEL, ID)],
  [`GET /invoices/${ID}`, () => opsService.invoice(HOTEL, ID)],
  [
    'GET /reports/daily?from=2025-03-07&to=2025-03-01',
    () => opsService.dailyReport(HOTEL, '2025-03-07', '2025-03-01'),
  ],
  ['GET /night-audit', () => opsService.nightAuditPreview(HOTEL)],
  ['GET /night-audit/history?limit=10', () => opsService.nightAuditHistory(HOTEL)],
  ['POST /night-audit/run {}', () => opsService.runNightAudit(HOTEL)],
  ['POST /night-audit/run {"confirmSameDay":true}', () => opsService.runNightAudit(HOTEL, true)],
  ['GET /settings', () => opsService.settings(HOTEL)],

  ['GET /rooms/rack?from=2025-02-30&to=2025-03-07', () => opsService.rack(HOTEL, '2025-02-30', '2025-03-07')],
  ['GET /rooms/categories', () => opsService.roomCategories(HOTEL)],
  ['GET /rooms?includeInactive=true', () => opsService.roomUnits(HOTEL)],
  ['GET /rooms', () => opsService.roomUnits(HOTEL, false)],
  [
    `POST /rooms {"roomId":"${ID}","number":"101-110"}`,
    () => opsService.createRoomUnits(HOTEL, { roomId: ID, number: '101-110' }),
  ],
  [
    `PUT /rooms/${ID}/service-status {"status":"in_service"}`,
    () => opsService.setServiceStatus(HOTEL, ID, 'in_service'),
  ],
  ['GET /blocks?status=active', () => opsService.activeBlocks(HOTEL)],
  [`POST /rooms/${ID}/blocks ${JSON.stringify(BLOCK)}`, () => opsService.createBlock(HOTEL, ID, BLOCK)],
  [`POST /blocks/${ID}/release`, () => opsService.releaseBlock(HOTEL, ID)],
  ['GET /housekeeping/board', () => opsService.housekeepingBoard(HOTEL)],
  [
    `PUT /rooms/${ID}/housekeeping-status {"status":"clean"}`,
    () => opsService.setHousekeepingStatus(HOTEL, ID, 'clean', ''),
  ],
  [
    'GET /tasks?status=open,in_progress&limit=20&mine=true',
    () => opsService.tasks(HOTEL, { statuses: ['open', 'in_progress'], mine: true, limit: 20 }),
  ],
  ['GET /tasks?status=done&limit=100', () => opsService.tasks(HOTEL, { statuses: ['done'], mine: false })],
  ['GET /tasks?status=done&limit=0', () => opsService.tasks(HOTEL, { statuses: ['done'], limit: 0 })],
  [`POST /tasks/${ID}/complete {"notes":" "}`, () => opsService.taskAction(HOTEL, ID, 'complete', ' ')],
  [`POST /tasks/${ID}/start {}`, () => opsService.taskAction(HOTEL, ID, 'start', 'Wet floor')],
  ['GET /tasks/alerts', () => opsService.taskAlerts(HOTEL)],
  ['GET /tasks/assignees', () => opsService.taskAssignees(HOTEL)],
  [
    `POST /tasks/${ID}/assign {"assignedToUserId":"${OTHER}"}`,
    () => opsService.assignOpsTask(HOTEL, ID, OTHER),
  ],
  [`POST /tasks/${ID}/assign {"assignedToUserId":null}`, () => opsService.assignOpsTask(HOTEL, ID)],
  [`POST /me/tasks/${ID}/complete {}`, () => opsService.myTaskAction(HOTEL, ID, 'complete', '  ')],
  [
    `POST /me/tasks/${ID}/complete {"notes":"${'n'.repeat(2000)}"}`,
    () => opsService.myTaskAction(HOTEL, ID, 'complete', ` ${'n'.repeat(2500)}`),
  ],

  [
    'GET /inventory/hotel-calendar?startDate=2025-03-01&endDate=2025-03-08',
    () => opsService.inventoryHotelCalendar(HOTEL, '2025-03-01', '2025-03-08'),
  ],
  [
    'GET /inventory/availability?checkIn=2025-03-01&checkOut=2025-03-03&numRooms=1',
    () => opsService.inventoryAvailability(HOTEL, '2025-03-01', '2025-03-03'),
  ],
  [
    `PUT /inventory/bulk-update {"roomId":"${ID}","startDate":"2025-03-01","endDate":"2025-03-02","priceOverride":null}`,
    () =>
      opsService.updateInventory(HOTEL, {
        roomId: ID,
        startDate: '2025-03-01',
        endDate: '2025-03-02',
        priceOverride: null,
      }),
  ],
  [
    `GET /inventory/effective-policy?roomId=${ID}&checkInDate=2025-03-01&checkOutDate=2025-03-03`,
    () => opsService.inventoryEffectivePolicy(HOTEL, { roomId: ID, ...STAY }),
  ],
  [
    'POST /inventory/policy-rules {"startDate":"2025-03-01","endDate":"2025-03-02","cancellationPolicy":"non_refundable"}',
    () => opsService.createPolicyRule(HOTEL, RULE),
  ],
  [
    `PUT /inventory/policy-rules/${ID} {"isActive":false}`,
    () => opsService.updatePolicyRule(HOTEL, ID, { hotelId: OTHER, isActive: false }),
  ],
  [`DELETE /inventory/policy-rules/${ID}`, () => opsService.deletePolicyRule(HOTEL, ID)],
  [
    `GET /inventory/rates?roomId=${ID}&startDate=2025-03-01&endDate=2025-03-02`,
    () => opsService.inventoryRates(HOTEL, ID, '2025-03-01', '2025-03-02'),
  ],
  ['GET /audit-logs?page=1&limit=50', () => opsService.auditLogs(HOTEL, 2.5)],
  ['GET /audit-logs?page=3&limit=50', () => opsService.auditLogs(HOTEL, 3)],
])('sends %s', async (request, call) => {
  // The same empty object answers every row, so that a failing row points to its request or its
  // call and not to a special reply.
  captured.data = {};
  await call();
  // Splitting at each space also cuts through bodies, such as `{"notes":" "}`. Joining the rest
  // with spaces again restores them exactly; only the method is taken off.
  const [method, ...rest] = request.split(' ');
  // The property's prefix is added here to keep the rows short. Comparing the whole list also
  // fails a call that sends a second request.
  expect(captured.requests).toEqual([`${method} /ops/properties/${HOTEL}${rest.join(' ')}`]);
});

// The casts, such as `'../assign' as 'start'`, get values past the compiler that a running program
// could still pass in. The first row changes only the digit 4 that opens the third group of
// `HOTEL` to 9, so the id keeps its shape and fails on its UUID version. In the group check-in the
// first room is valid and the second is not, which shows that the check goes beyond the first
// entry.
test.each<[string, () => Promise<unknown>]>([
  ['Invalid property', () => opsService.context(HOTEL.replace('-4C', '-9C'))],
  ['Invalid id', () => opsService.stay(HOTEL, '..')],
  ['Invalid id', () => opsService.assignRoom(HOTEL, ID, '')],
  ['Invalid id', () => opsService.checkIn(HOTEL, ID, { ...CHECK_IN, roomUnitId: '101' })],
  ['Invalid id', () => opsService.groupCheckIn(HOTEL, ID, [{ stayId: ID }, { stayId: '2' }])],
  ['Invalid date range', () => opsService.dailyReport(HOTEL, '2025-3-1', '2025-03-07')],
  ['Invalid date range', () => opsService.createBlock(HOTEL, ID, { ...BLOCK, endDate: '' })],
  ['Invalid service status', () => opsService.setServiceStatus(HOTEL, ID, 'out_of_order' as 'in_service')],
  ['Invalid task action', () => opsService.taskAction(HOTEL, ID, '../assign' as 'start')],
  ['Unknown action', () => opsService.myTaskAction(HOTEL, ID, 'verify' as 'start')],
  ['Invalid dates', () => opsService.inventoryAvailability(HOTEL, '2025-03-01', '2025-03-03T00:00')],
  ['Invalid id', () => opsService.inventoryEffectivePolicy(HOTEL, { roomId: '', ...STAY })],
])('"%s" stops a request before it is sent', async (message, call) => {
  // `call()` has to return a rejected promise. An operation that threw directly would end the test
  // before `rejects` could look at the error.
  await expect(call()).rejects.toThrow(message);
  // The error alone would not prove that the check came first; a request might have left before
  // it.
  expect(captured.requests).toEqual([]);
});

// The length counts after trimming: " a " is one letter and gets an empty list at once, while " ab
// " in the table above is two and is sent.
test('a search too short to help sends nothing', async () => {
  expect(await opsService.searchStays(HOTEL, ' a ')).toEqual([]);
  expect(captured.requests).toEqual([]);
});

test('reservations are always made for the open property', async () => {
  // Filled with the wrong property on purpose, so that the test passes only if both calls put
  // `HOTEL` in its place.
  const form = emptyOfflineForm(OTHER);
  const made = { id: 'b1', bookingReference: 'TR1' };
  captured.data = made;
  await opsService.quoteReservation(HOTEL, form);
  // The reply's fields are expected under `booking` in the result, not at its top level.
  // `toMatchObject` allows further fields there.
  expect((await opsService.createReservation(HOTEL, form, 'key-1')).booking).toMatchObject(made);

  // A captured request is one text, and its first brace opens the JSON body, so everything from
  // there on can be parsed.
  const bodies = captured.requests.map((request) => JSON.parse(request.slice(request.indexOf('{'))));
  // The order matters: the quote came first and carries the property, the reservation second and
  // carries the caller's key as well. `objectContaining` leaves the other form fields unchecked.
  expect(bodies).toEqual([
    expect.objectContaining({ hotelId: HOTEL }),
    expect.objectContaining({ hotelId: HOTEL, idempotencyKey: 'key-1' }),
  ]);
});

test('replies without data, or wrapped once more, give what the screens expect', async () => {
  // What a screen gets when the reply is missing: empty lists, counts of 0 and an empty text, so
  // it can read each of these fields without testing for them first.
  const noTasks = { pending: [], done: [], counts: { pending: 0, inProgress: 0, done: 0 }, doneSince: '' };
  expect(await opsService.deskList(HOTEL, 'arrivals')).toEqual([]);
  expect(await opsService.myTasks(HOTEL)).toEqual(noTasks);
  expect(await opsService.inventoryRates(HOTEL, ID, '2025-03-01', '2025-03-02')).toEqual({ rates: {} });

  // An object where a list is expected also counts as no list and gives an empty one.
  captured.data = { id: 'no list' };
  expect([await opsService.myProperties(), await opsService.roomUnits(HOTEL)]).toEqual([[], []]);
  // `toContain`, because the earlier calls of this test are in the list too. This path names no
  // property, which is why the call is not in the table above.
  expect(captured.requests).toContain('GET /ops/me/properties');

  // Here the list sits one level deeper, inside a `data` field of the reply's own data, and has to
  // be unwrapped.
  captured.data = { data: [{ id: 'p1' }] };
  expect(await opsService.inventoryRatePlans(HOTEL)).toMatchObject([{ id: 'p1' }]);
});
