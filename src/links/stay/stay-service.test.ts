/*
 * Checks what the stay service hands to its HTTP client: the path, the body and the headers, and
 * that bad input stops before a call. One mocked `post` serves both tests and is reset before
 * each, so its calls belong to the test that is running.
 */
import type { AxiosInstance } from 'axios';
import type { OrderLineInput } from '@/core/domain/operations/food';
import { createGuestStayService } from './stay-service';

const TOKEN = 'a-guest-of-one-stay-and-no-other-one';
const ID = '3f2504e0-4f89-41d3-9a0c-0305e82c3301';
const PROOF = { uri: 'file:///payment.png', name: 'payment.png', type: 'image/png' };

const post = jest.fn();
const service = createGuestStayService({ post, get: jest.fn() } as unknown as AxiosInstance);
const dish = (menuItemId: string): OrderLineInput => ({ menuItemId, quantity: 1, modifierOptionIds: [] });

// The reset also drops the resolved value, so it is set again. The outer `data` is axios's, the
// inner one the envelope's.
beforeEach(() => post.mockReset().mockResolvedValue({ data: { data: { id: 'o1' } } }));

test('a screenshot travels in a form with the order, and only with a payment', async () => {
  // With `append` stubbed the form stays empty, and its fields are read from the recorded calls.
  const append = jest.spyOn(FormData.prototype, 'append').mockImplementation();
  const order = { items: [dish(ID)], idempotencyKey: 'go-1' };
  // This order has no `utr`, so the screenshot is dropped and the order itself is the body.
  await service.addItems(TOKEN, ID, order, PROOF);
  expect(post).toHaveBeenLastCalledWith(`/guest-portal/orders/${ID}/items`, order, {
    headers: { Authorization: `Guest ${TOKEN}` },
  });
  expect(append).not.toHaveBeenCalled();

  const paid = { ...order, outletId: ID, notes: undefined, utr: '412345678901', expectedTotal: 242.55 };
  await expect(service.placeOrder(TOKEN, paid, PROOF)).resolves.toMatchObject({ id: 'o1' });
  // `notes` is undefined and gets no field. The list travels as JSON, the number as text, and the
  // file comes last.
  expect(append.mock.calls).toEqual([
    ['items', JSON.stringify(order.items)],
    ['idempotencyKey', 'go-1'],
    ['outletId', ID],
    ['utr', '412345678901'],
    ['expectedTotal', '242.55'],
    ['proof', PROOF],
  ]);
  // The transport writes the type of a form itself, with its boundary.
  expect(Object.keys(post.mock.lastCall?.[2].headers)).toEqual(['Authorization']);
  append.mockRestore();
});

test('nothing goes out with a wrong id or token', async () => {
  // Token and dish are both wrong here; the error about the id shows that ids are checked first.
  await expect(service.quote('short', ID, [dish('../me')])).rejects.toThrow('Invalid id');
  await expect(service.payInfo(TOKEN, '..')).rejects.toThrow('Invalid id');
  await expect(service.quote('short', ID, [dish(ID)])).rejects.toThrow('This stay link is not valid.');
  expect(post).not.toHaveBeenCalled();
});
