/*
 * Runs the guest ordering service against a recorded API client and compares the exact requests it
 * would send. Each test starts with an empty request list and a reply without data, so the counts
 * and paths belong to that test alone. The table at the end covers input that must be refused
 * before any request goes out.
 */
import { captured } from '@/core/testing/captured-requests';
import type { QrOrderInput } from './cart/qr-cart-rules';
import { guestFnbQrService as service } from './order-service';

const TOKEN = 'ab01'.repeat(16);
/**
 * Pads the number to twelve digits, so id(1) ends in 000000000001 and has the shape of a UUID.
 */
const id = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;
const code = `/fnb/qr/${TOKEN}`;
const NO_CODE = 'This QR code is not valid. Ask the staff for a new one.';

beforeEach(() => {
  captured.requests = [];
  captured.data = undefined;
});

test('suggestions are asked for and reported each once, in the numbers that the platform takes', async () => {
  captured.data = {};
  const dishes = Array.from({ length: 45 }, (_, index) => id(index));
  // id(0) is passed twice: 46 ids become 45 distinct ones, then 40.
  await service.recommendations(TOKEN, [id(0), ...dishes]);
  await service.trackRecommendations(
    TOKEN,
    [{ menuItemId: 'soup' }, ...dishes.map((menuItemId) => ({ menuItemId }))].map((one) => ({
      ...one,
      event: 'add' as const,
    })),
  );
  // The fixed middle part occurs once in an id, so the matches count the ids in a request.
  const sent = captured.requests.map((request) => request.match(/0000-0000-4000/g)?.length);
  expect(sent).toEqual([40, 30]);

  // A bad source dish is enough to drop the event. With none left, even the bad code raises no
  // error.
  const unknown = { menuItemId: id(1), sourceItemId: 'soup', event: 'add' } as const;
  await service.trackRecommendations('no code', [unknown]);
  expect(captured.requests).toHaveLength(2);
});

test('lists that come without data are empty, and a note travels trimmed and cut', async () => {
  expect([await service.myOrders(TOKEN), await service.history()]).toEqual([[], []]);
  await service.reportProblem(id(1), ` ${'x'.repeat(600)} `);
  expect(captured.requests).toEqual([
    `GET ${code}/orders`,
    'GET /fnb/my-orders',
    `POST /fnb/my-orders/${id(1)}/problem {"note":"${'x'.repeat(500)}"}`,
  ]);
});

const order: QrOrderInput = {
  fulfilment: 'dine_in',
  tableNumber: '7',
  presenceConfirmed: true,
  items: [{ menuItemId: id(1), quantity: 1, modifierOptionIds: [] }],
  idempotencyKey: 'k',
};

// Rows with two faults pin the order of the checks by the message they expect.
test.each<[string, () => Promise<unknown>, string]>([
  ['a code in capitals', () => service.menu(TOKEN.toUpperCase()), NO_CODE],
  ['a bad code before a bad order', () => service.order('../auth', 'x'), NO_CODE],
  ['an order that is none', () => service.payInfo(TOKEN, '../menu'), 'Invalid order'],
  ['a dish that is none', () => service.recommendations(TOKEN, [id(1), 'soup']), 'Invalid order'],
  [
    'no way of ordering, before a bad code',
    () => service.placeOrder('x', { ...order, fulfilment: 'pickup' as 'dine_in' }),
    'Choose dine-in or room delivery',
  ],
  [
    'a guest who may be elsewhere',
    () => service.placeOrder(TOKEN, { ...order, presenceConfirmed: undefined }),
    'Presence confirmation is required',
  ],
  [
    'a delivery without a stay',
    () => service.placeOrder(TOKEN, { ...order, fulfilment: 'hotel_delivery' }),
    'Open your stay to order to your room',
  ],
  [
    'a note of four letters',
    () => service.reportProblem(id(1), '  cold  '),
    'Tell us what went wrong (at least 5 characters)',
  ],
])('%s is refused and nothing is sent', async (_, call, message) => {
  await expect(call()).rejects.toThrow(message);
  expect(captured.requests).toEqual([]);
});
