import type { MenuItem } from '@/core/domain/operations/food';
import { addGuestLine, type GuestCart } from '../../guest-cart-rules';
import type { QrMenu } from '../order-records';
import {
  buildQrOrder,
  PRESENCE_CONFIRMATION,
  qrItemsPayload,
  restoreCart,
  saveableCart,
  SAVED_CART_TTL_MS,
  type QrOrderForm,
} from './qr-cart-rules';

const options = ['o1', 'o2'].map((id) => ({ id, name: id, price: 0 }));
const dosa: MenuItem = {
  id: 'dosa',
  name: 'Dosa',
  price: 120,
  isVeg: true,
  isAvailable: true,
  modifierGroups: [{ id: 'g', name: 'Extras', minSelect: 0, maxSelect: 2, options }],
};
const tea: MenuItem = { ...dosa, id: 'tea', name: 'Tea', price: 40, modifierGroups: [] };

const menu: QrMenu = {
  outlet: { name: 'Cafe', isOpen: true, openingTime: '' },
  hotel: { name: 'Ira', city: 'Pune' },
  tableNumber: '',
  fulfilments: ['dine_in', 'hotel_delivery'],
  featured: [],
  categories: [{ id: 'c', name: 'All', items: [dosa, tea] }],
  uncategorized: [],
};
const cart: GuestCart = addGuestLine(addGuestLine([], dosa, ['o2', 'o1']), tea);
const NOW = 1_800_000_000_000;

test('a stored cart comes back as it was, with the key of an order that was never answered', () => {
  const notes = { 'dosa:o1,o2': 'Crisp, please' };
  const place = { fulfilment: 'dine_in', table: '12', orderNote: 'No nuts', unansweredKey: 'qr-1' } as const;
  const saved: unknown = JSON.parse(JSON.stringify(saveableCart(cart, notes, place, NOW)));
  expect(restoreCart(saved, menu, NOW)).toEqual({ cart, notes, ...place });

  const atTable = { ...menu, tableNumber: '4', fulfilments: ['hotel_delivery' as const] };
  expect(restoreCart(saved, atTable, NOW)).toEqual({
    cart,
    notes,
    orderNote: 'No nuts',
    unansweredKey: 'qr-1',
  });
});

test.each([
  ['too old', { savedAt: NOW - SAVED_CART_TTL_MS }, 0],
  ['just in time', { savedAt: NOW - SAVED_CART_TTL_MS + 1 }, 2],
  ['without a time', { savedAt: undefined }, 0],
  ['of another version', { v: 2 }, 0],
  ['without lines', { lines: 'none' }, 0],
])('a stored cart %s gives %i lines', (_, change, count) => {
  expect(restoreCart({ ...saveableCart(cart, {}, {}, NOW), ...change }, menu, NOW).cart).toHaveLength(count);
});

test.each([
  [['tea', 2.7, []], 2],
  [['tea', 35, []], 20],
  [['tea', 0.5, []], undefined],
  [['tea', 'many', []], undefined],
  [['gone', 1, []], undefined],
  [['dosa', 1, ['o1', 'gone']], undefined],
  ['tea', undefined],
])('the stored line %j restores %p units', (line, quantity) => {
  const saved = { v: 1, savedAt: NOW, lines: [line, ['dosa', 1, ['o2', 'o1'], 'first']] };
  const restored = restoreCart(saved, menu, NOW);
  expect(restored.cart.find(({ item }) => item === tea)?.quantity).toBe(quantity);
  expect(restored.notes).toEqual({ 'dosa:o1,o2': 'first' });
});

test('the same stored dish twice keeps its first quantity', () => {
  const lines = [
    ['dosa', 1, ['o1', 'o2']],
    ['dosa', 3, ['o2', 'o1']],
  ];
  expect(restoreCart({ v: 1, savedAt: NOW, lines }, menu, NOW).cart).toMatchObject([{ quantity: 1 }]);
});

test('a long cooking note is stored short and sent long', () => {
  const notes = { 'tea:': 'x'.repeat(300), 'dosa:o1,o2': '  ' };
  expect(saveableCart(cart, notes, {}, NOW).lines.map((line) => line[3]?.length)).toEqual([undefined, 120]);
  expect(qrItemsPayload(cart, notes).map((line) => line.notes?.length)).toEqual([undefined, 255]);
});

const STAY = 'S'.repeat(30);
const form: QrOrderForm = {
  menu,
  cart,
  fulfilment: 'dine_in',
  tableNumber: ' 12 ',
  notes: ' ',
  idempotencyKey: 'k',
  presenceConfirmed: true,
};
const items = qrItemsPayload(cart);

test('an order carries what its way of reaching the guest needs', () => {
  expect(buildQrOrder({ ...form, recommendedItemIds: ['tea', 'tea', 'lassi'] })).toEqual({
    ok: true,
    value: {
      fulfilment: 'dine_in',
      tableNumber: '12',
      presenceConfirmed: true,
      items,
      idempotencyKey: 'k',
      recommendedItemIds: ['tea'],
    },
  });
  const delivery = { fulfilment: 'hotel_delivery', stayAccessToken: STAY } as const;
  expect(buildQrOrder({ ...form, ...delivery, recommendedItemIds: ['lassi'] })).toEqual({
    ok: true,
    value: { ...delivery, items, idempotencyKey: 'k' },
  });
  expect(buildQrOrder({ ...form, menu: { ...menu, tableNumber: '4' } })).toMatchObject({
    value: { tableNumber: '4' },
  });
});

test.each<[Partial<QrOrderForm>, string]>([
  [{ menu: null }, 'The menu has not loaded yet.'],
  [{ menu: { ...menu, outlet: { ...menu.outlet, isOpen: false } }, cart: [] }, 'Cafe is closed now.'],
  [{ cart: [] }, 'Add at least one dish.'],
  [{ fulfilment: null }, 'Choose dine-in or delivery to your room.'],
  [
    { menu: { ...menu, tableNumber: '4', fulfilments: ['dine_in'] }, fulfilment: 'hotel_delivery' },
    'This QR code is for table 4.',
  ],
  [{ tableNumber: ' ' }, 'Enter your table number.'],
  [{ tableNumber: '1'.repeat(21) }, 'Enter a valid table number (up to 20 characters).'],
  [{ tableNumber: '<b>' }, 'Enter a valid table number (up to 20 characters).'],
  [{ presenceConfirmed: false }, PRESENCE_CONFIRMATION],
  [
    { fulfilment: 'hotel_delivery', stayAccessToken: 'short' },
    'Open your stay in the app (the link from the front desk) to order to your room.',
  ],
])('order %# is refused', (change, error) => {
  expect(buildQrOrder({ ...form, ...change })).toMatchObject({ ok: false, error });
});
