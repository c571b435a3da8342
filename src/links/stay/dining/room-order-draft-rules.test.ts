import { roomOrderStorage } from '@/core/session/storage';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { addGuestLine, cartItemsPayload, guestCartSubtotal, type GuestCart } from '../../guest-cart-rules';
import { KEPT_ON_PHONE_MS, NEW_ORDER, restoredOrder, saveableOrder } from './room-order-draft-rules';

const uuid = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;
const NOW = 1_800_000_000_000;

/** The largest order that the app takes. */
const cart = Array.from({ length: 20 }).reduce<GuestCart>((filled, _, dish) => {
  const options = [1, 2, 3, 4].map((one) => ({
    id: uuid(dish * 10 + one),
    name: `Sauce ${one}`,
    price: one,
  }));
  const group = { id: uuid(dish), name: 'Sauces', minSelect: 0, maxSelect: 4, options };
  const item = {
    id: uuid(1000 + dish),
    name: `पनीर टिक्का ${dish}`,
    price: '120.50',
    isVeg: true,
    isAvailable: true,
    description: 'x'.repeat(200),
    modifierGroups: [group],
  };
  return addGuestLine(
    filled,
    item,
    options.slice(1).map(({ id }) => id),
  );
}, []);
const toPay = { subtotal: 2590, serviceCharge: 0, taxAmount: 129.5, total: 2719.5 };
const draft = { ...NEW_ORDER, cart, outletId: uuid(1), notes: '🌶️'.repeat(150), toPay, utr: '412345678901' };
const saved = saveableOrder({ draft, key: 'go-1' }, NOW);

test('the largest order comes back from the phone with its price and key', async () => {
  await roomOrderStorage.save('stay', saved);
  const restored = restoredOrder(await roomOrderStorage.get('stay'), NOW);
  expect(restored).toMatchObject({ key: 'go-1', draft: { ...draft, cart: expect.anything() } });
  const back = restored?.draft.cart ?? [];
  expect(cartItemsPayload(back)).toEqual(cartItemsPayload(cart));
  expect(back.map(({ key }) => key)).toEqual(cart.map(({ key }) => key));
  expect(guestCartSubtotal(back)).toBe(guestCartSubtotal(cart));
  expect(Math.max(...[...memoryStore.items.values()].map((text) => text.length))).toBeLessThanOrEqual(1800);
});

test.each([
  ['too old', { ...saved, savedAt: NOW - KEPT_ON_PHONE_MS }],
  ['without a time', { ...saved, savedAt: undefined }],
  ['from another version', { ...saved, v: 2 }],
  ['without dishes', { ...saved, lines: undefined }],
  ['with half a dish', { ...saved, lines: [[uuid(1), 1]] }],
  ['without the rest', { ...saved, rest: null }],
  ['a text', 'order'],
  ['nothing', null],
])('a stored order that is %s is none', (_, value) => {
  expect(restoredOrder(value, NOW)).toBeUndefined();
});
