/*
 * Checks the requests that the food and beverage operations send, the input they refuse, and how
 * they read an empty reply. As the tests share `captured`, each one starts with its requests and
 * reply cleared, sets a reply where it needs one, and only then calls. Sent requests are compared
 * as text, so the order of the fields in a body counts as well as their values. The last test
 * covers an operation that sends nothing and only builds an address.
 */
import { captured } from '@/core/testing/captured-requests';
import { ID, OTHER, PROPERTY, sentToProperty } from '@/core/testing/ops-requests';
import type { MenuItemInput, OutletInput } from '../records/menu';
import type { PosOrderInput } from '../records/orders';
import { fnbOperations as ops } from './fnb';

beforeEach(() => {
  // The refusal cases expect this list to be empty, so nothing may remain from the test before.
  captured.requests = [];
  captured.data = undefined;
});

/**
 * A small stand-alone picture for the two upload cases. Its content is not compared, since a form
 * appears in the captured text only as its type.
 */
const photo = { uri: 'data:,x', name: 'dish.jpg', type: 'image/jpeg' };
const line = { menuItemId: OTHER, quantity: 2, modifierOptionIds: [] };
/**
 * The fields stand in the order in which the expected body lists them. The refusal cases spread
 * this order and spoil one id at a time, so the rest of it has to stay valid.
 */
const order: PosOrderInput = {
  outletId: ID,
  channel: 'dine_in',
  items: [line],
  idempotencyKey: 'k',
  fire: true,
};
/**
 * `line` as it appears in a captured body, with the word OTHER where the id stood. Change the two
 * together.
 */
const LINE = '{"menuItemId":"OTHER","quantity":2,"modifierOptionIds":[]}';
// Only what the case is about: the operations pass the rest on as it is.
const dish = { name: 'Dal', categoryId: OTHER } as MenuItemInput;
const outlet = { name: 'Bar' } as OutletInput;

// Expected texts leave out the property and write ID and OTHER for those two ids. An empty filter
// is dropped, so station "" adds nothing to the query, but zero is a real amount: a float or a
// count of 0 is sent. Reasons are trimmed, and a blank optional one is omitted. Closing notes are
// cut to 1000 letters after trimming. The reason "why" disappears on "accept", because only
// "decline" carries one. The note "asked" has exactly five letters, the least that
// `resolveConfirmation` takes.
test.each<[string, () => Promise<unknown>]>([
  ['GET /fnb/outlets', () => ops.outlets(PROPERTY)],
  ['GET /fnb/outlets/ID/menu', () => ops.menu(PROPERTY, ID)],
  ['GET /fnb/outlets/ID/menu?available=true', () => ops.menu(PROPERTY, ID, true)],
  ['POST /fnb/outlets {"name":"Bar"}', () => ops.createOutlet(PROPERTY, outlet)],
  ['PATCH /fnb/outlets/ID {"name":"Bar"}', () => ops.updateOutlet(PROPERTY, ID, outlet)],
  [
    'POST /fnb/outlets/ID/categories {"name":"Soups","sortOrder":0}',
    () => ops.createCategory(PROPERTY, ID, ' Soups ', 0),
  ],
  [
    'PATCH /fnb/categories/ID {"isActive":false}',
    () => ops.updateCategory(PROPERTY, ID, { isActive: false }),
  ],
  [
    'POST /fnb/outlets/ID/items {"name":"Dal","categoryId":"OTHER"}',
    () => ops.createItem(PROPERTY, ID, dish),
  ],
  [
    'PATCH /fnb/items/ID {"name":"Dal","categoryId":null}',
    () => ops.updateItem(PROPERTY, ID, { ...dish, categoryId: null }),
  ],
  ['PATCH /fnb/items/ID {"isAvailable":false}', () => ops.setItemAvailable(PROPERTY, ID, false)],
  ['DELETE /fnb/items/ID/image', () => ops.removeItemImage(PROPERTY, ID)],
  ['GET /fnb/outlets/ID/recommendation-stats', () => ops.recommendationStats(PROPERTY, ID)],
  ['GET /fnb/kds?outletId=ID', () => ops.kds(PROPERTY, ID, '')],
  ['GET /fnb/kds?outletId=ID&station=bar', () => ops.kds(PROPERTY, ID, 'bar')],
  ['POST /fnb/kds/tickets/ID/bump', () => ops.moveTicket(PROPERTY, ID, 'bump')],
  ['GET /fnb/rooms-in-house', () => ops.roomsInHouse(PROPERTY)],
  ['GET /fnb/orders?outletId=ID&scope=active', () => ops.orders(PROPERTY, ID)],
  ['GET /fnb/orders/ID', () => ops.order(PROPERTY, ID)],
  [
    `POST /fnb/orders {"outletId":"ID","channel":"dine_in","items":[${LINE}],"idempotencyKey":"k","fire":true}`,
    () => ops.placeOrder(PROPERTY, order),
  ],
  [
    `POST /fnb/orders/ID/items {"items":[${LINE}],"fire":false}`,
    () => ops.addItems(PROPERTY, ID, { items: [line], fire: false }),
  ],
  ['POST /fnb/orders/ID/pick-up {}', () => ops.orderStep(PROPERTY, ID, 'pick-up')],
  [
    'POST /fnb/orders/ID/items/OTHER/void {"reason":"cold"}',
    () => ops.voidItem(PROPERTY, ID, OTHER, ' cold '),
  ],
  ['POST /fnb/orders/ID/cancel {"reason":"left"}', () => ops.cancelOrder(PROPERTY, ID, ' left ')],
  [
    'POST /fnb/orders/ID/settle {"method":"room","roomUnitId":"OTHER","idempotencyKey":"k"}',
    () => ops.settleOrder(PROPERTY, ID, { method: 'room', roomUnitId: OTHER, idempotencyKey: 'k' }),
  ],
  ['GET /fnb/new-orders', () => ops.newGuestOrders(PROPERTY)],
  ['GET /fnb/new-orders?since=2025-03-01', () => ops.newGuestOrders(PROPERTY, '2025-03-01')],
  ['GET /fnb/guest-orders/board', () => ops.guestBoard(PROPERTY, '')],
  ['GET /fnb/guest-orders/board?outletId=ID', () => ops.guestBoard(PROPERTY, ID)],
  ['POST /fnb/orders/ID/accept {}', () => ops.acceptGuestOrder(PROPERTY, ID)],
  ['POST /fnb/orders/ID/reject {"reason":"closed"}', () => ops.rejectGuestOrder(PROPERTY, ID, 'closed ')],
  ['GET /fnb/tasks/assignable-staff', () => ops.assignableStaff(PROPERTY)],
  [
    'POST /fnb/orders/ID/assign {"staffUserId":"OTHER","requestKey":"k"}',
    () => ops.assignTask(PROPERTY, ID, OTHER, 'k', '  '),
  ],
  [
    'POST /fnb/orders/ID/assign {"staffUserId":"OTHER","requestKey":"k","reason":"off shift"}',
    () => ops.assignTask(PROPERTY, ID, OTHER, 'k', ' off shift '),
  ],
  [
    'POST /fnb/orders/ID/confirmation/resolve {"resolution":"not_received","note":"asked"}',
    () => ops.resolveConfirmation(PROPERTY, ID, 'not_received', ' asked '),
  ],
  ['GET /me/fnb-tasks', () => ops.myFnbTasks(PROPERTY)],
  ['POST /me/fnb-tasks/ID/accept {}', () => ops.answerFnbTask(PROPERTY, ID, 'accept', 'why')],
  ['POST /me/fnb-tasks/ID/decline {}', () => ops.answerFnbTask(PROPERTY, ID, 'decline', ' ')],
  [
    'POST /me/fnb-tasks/ID/decline {"reason":"busy"}',
    () => ops.answerFnbTask(PROPERTY, ID, 'decline', ' busy '),
  ],
  ['POST /me/fnb-tasks/ID/steps/pick_up {}', () => ops.fnbTaskStep(PROPERTY, ID, 'pick_up')],
  ['GET /fnb/outlets/ID/shifts/current', () => ops.currentShift(PROPERTY, ID)],
  ['POST /fnb/outlets/ID/shifts {"openingFloat":0}', () => ops.openShift(PROPERTY, ID, 0)],
  ['POST /fnb/shifts/ID/close {"countedCash":0}', () => ops.closeShift(PROPERTY, ID, 0, ' ')],
  [
    `POST /fnb/shifts/ID/close {"countedCash":5,"notes":"${'n'.repeat(1000)}"}`,
    () => ops.closeShift(PROPERTY, ID, 5, ` ${'n'.repeat(1200)}`),
  ],
  ['GET /fnb/shifts', () => ops.shifts(PROPERTY)],
  [
    'GET /fnb/shifts?outletId=ID&date=2025-03-01',
    () => ops.shifts(PROPERTY, { outletId: ID, date: '2025-03-01' }),
  ],
  ['GET /fnb/reports/day', () => ops.fnbDayReport(PROPERTY, '')],
  ['GET /fnb/reports/day?date=2025-03-01', () => ops.fnbDayReport(PROPERTY, '2025-03-01')],
  ['GET /fnb/upi-payments', () => ops.upiPayments(PROPERTY)],
  ['GET /fnb/upi-payments?status=pending', () => ops.upiPayments(PROPERTY, 'pending')],
  ['POST /fnb/upi-payments/ID/approve {}', () => ops.approveUpiPayment(PROPERTY, ID)],
  [
    'POST /fnb/upi-payments/ID/reject {"reason":"no credit"}',
    () => ops.rejectUpiPayment(PROPERTY, ID, ' no credit'),
  ],
  [
    'PUT /fnb/outlets/ID/upi {"upiId":null,"upiPayeeName":"Sea"}',
    () => ops.setOutletUpi(PROPERTY, ID, { upiId: null, upiPayeeName: 'Sea' }),
  ],
  ['DELETE /fnb/outlets/ID/payment-qr', () => ops.removePaymentQr(PROPERTY, ID)],
  // A form shows as its type only.
  ['POST /fnb/items/ID/image [object FormData]', () => ops.uploadItemImage(PROPERTY, ID, photo)],
  ['POST /fnb/outlets/ID/payment-qr [object FormData]', () => ops.uploadPaymentQr(PROPERTY, ID, photo)],
])('%s', async (request, send) => {
  // One reply serves every row, an object holding an order with an id. The results are not looked
  // at here, only the requests.
  captured.data = { order: { id: ID } };
  await send();
  // The list must hold this one request and no other, so a call that sent twice would fail too.
  expect(sentToProperty()).toEqual([request]);
});

// The screens can only name what is listed; what comes from a route or the server may be anything.
const unlisted = (value: string) => value as never;

// `unlisted` returns `never`, which TypeScript accepts for every parameter type, so these values
// get as far as the check at run time. Some rows break two rules and so fix the order of the
// checks: `shifts` reports the outlet before the malformed date, and `resolveConfirmation` reports
// the resolution before the short note. "  ok  " fails because spaces around it do not count,
// leaving two letters. The steps "pick-up" and "pick_up" are each refused where the other belongs.
test.each<[string, () => Promise<unknown>]>([
  ['Invalid property', () => ops.outlets('x')],
  ['Invalid id', () => ops.menu(PROPERTY, '../..')],
  ['Invalid id', () => ops.createItem(PROPERTY, ID, { ...dish, categoryId: 'soups' })],
  ['Invalid id', () => ops.kds(PROPERTY, 'x')],
  ['Invalid id', () => ops.placeOrder(PROPERTY, { ...order, outletId: '' })],
  ['Invalid id', () => ops.placeOrder(PROPERTY, { ...order, roomUnitId: '12' })],
  ['Invalid id', () => ops.addItems(PROPERTY, ID, { items: [{ ...line, menuItemId: 'x' }], fire: true })],
  [
    'Invalid id',
    () => ops.settleOrder(PROPERTY, ID, { method: 'room', roomUnitId: '12', idempotencyKey: 'k' }),
  ],
  ['Invalid id', () => ops.assignTask(PROPERTY, ID, 'x', 'k')],
  ['Invalid id', () => ops.shifts(PROPERTY, { outletId: 'x', date: '2025-3-1' })],
  ['Invalid date', () => ops.shifts(PROPERTY, { date: '2025-3-1' })],
  ['Invalid date', () => ops.fnbDayReport(PROPERTY, '2025-03-01T00:00')],
  ['Invalid status', () => ops.upiPayments(PROPERTY, unlisted('cancelled'))],
  ['Invalid ticket action', () => ops.moveTicket(PROPERTY, ID, unlisted('void'))],
  ['Invalid order list', () => ops.orders(PROPERTY, ID, unlisted('all'))],
  ['Invalid order action', () => ops.orderStep(PROPERTY, ID, unlisted('pick_up'))],
  ['Invalid task step', () => ops.fnbTaskStep(PROPERTY, ID, unlisted('pick-up'))],
  ['Choose how it was resolved', () => ops.resolveConfirmation(PROPERTY, ID, unlisted('x'), 'ok')],
  [
    'Write what happened (at least 5 characters)',
    () => ops.resolveConfirmation(PROPERTY, ID, 'not_received', '  ok  '),
  ],
])('refuses before sending: %s', async (message, send) => {
  // The refusal has to arrive as a rejected promise, so that a screen handles it in the same way
  // as a failed request.
  await expect(send()).rejects.toThrow(message);
  // Shows that the check ran before sending and did not merely report a problem afterwards.
  expect(captured.requests).toEqual([]);
});

test('a closed till and lists that the reply leaves out', async () => {
  // Null rather than undefined: the server answered, but with nothing in it.
  captured.data = null;
  // No shift is a normal answer here and stays null, so a caller can tell a closed till from an
  // open one. A list becomes empty instead, and can be looped over without a test.
  expect(await ops.currentShift(PROPERTY, ID)).toBeNull();
  expect(await ops.orders(PROPERTY, ID)).toEqual([]);
});

test('the address of a payment screenshot', () => {
  // The address must be absolute. The `[^/]` before `/ops` rules out a double slash where the
  // server's address meets the path, and the `$` rules out a query after `proof`.
  expect(ops.upiProofUrl(PROPERTY, ID)).toMatch(
    new RegExp(`^https?://.*[^/]/ops/properties/${PROPERTY}/fnb/upi-payments/${ID}/proof$`),
  );
  // This operation returns its address directly, not a promise, so a bad id throws at once. The
  // call is wrapped in a function to let `toThrow` catch that.
  expect(() => ops.upiProofUrl(PROPERTY, 'x')).toThrow('Invalid id');
});
