import type { MenuItem } from '@/core/domain/operations/food';
import type { Outlet, OutletMenu } from '../../core/records/menu';
import type { FnbOrder, FnbOrderItem } from '../../core/records/orders';
import {
  addToCart,
  atMenuPrice,
  cartCount,
  cartNet,
  changeQuantity,
  filterMenu,
  hasArrived,
  lineUnitPrice,
  menuTabs,
  optionNames,
  orderableItems,
  setLineNote,
  type PosCart,
} from './cart-rules';
import {
  buildAddItems,
  buildOrder,
  channelsFor,
  emptyDraft,
  orderButtons,
  orderPlace,
  type PosOrderDraft,
} from './order-rules';
import { nextAction, placedText } from './order-view-rules';

const dish: MenuItem = {
  id: 'dosa',
  name: 'Masala Dosa',
  price: '120.50',
  isVeg: true,
  isAvailable: true,
  categoryId: 'mains',
  modifierGroups: [
    {
      id: 'extra',
      name: 'Extras',
      minSelect: 0,
      maxSelect: 2,
      options: [
        { id: 'b', name: 'Ghee', price: 15 },
        { id: 'a', name: 'Chutney', price: 0.25 },
      ],
    },
  ],
};
const soup: MenuItem = {
  id: 'soup',
  name: 'Soup',
  price: 80,
  isVeg: true,
  isAvailable: true,
  modifierGroups: [],
};
const cartOf = (lines: number): PosCart =>
  Array.from({ length: lines }, (_, i) => ({
    key: String(i),
    item: dish,
    quantity: 1,
    optionIds: [],
    notes: '',
  }));

test('the same dish with the same options is one line, until that line has a note', () => {
  let cart = addToCart([], dish, ['b', 'a'], 'l1');
  cart = addToCart(cart, dish, ['a', 'b'], 'l2');
  expect(cart.map(({ key, quantity, optionIds }) => [key, quantity, optionIds])).toEqual([
    ['l1', 2, ['a', 'b']],
  ]);
  expect([cartNet(cart), cartCount(cart)]).toEqual([271.5, 2]);
  expect(cart.map(lineUnitPrice)).toEqual([135.75]);
  expect(cart.map(optionNames)).toEqual([['Ghee', 'Chutney']]);

  cart = addToCart(setLineNote(cart, 'l1', 'crisp'), dish, ['a', 'b'], 'l3');
  expect(cart.map((line) => line.key)).toEqual(['l1', 'l3']);
  expect(changeQuantity(cart, 'l3', -1).map((line) => line.key)).toEqual(['l1']);
});

test('what is in the cart costs what the menu says now; what is no longer on it keeps its price', () => {
  const [extras] = dish.modifierGroups;
  const dearer = { ...dish, price: 150, modifierGroups: [{ ...extras, options: [{ id: 'b', price: 20 }] }] };
  const menu = { categories: [], uncategorized: [dearer] } as unknown as OutletMenu;
  const line = { item: atMenuPrice(dish, menu), optionIds: ['a', 'b'] };
  expect(lineUnitPrice(line)).toBe(170.25);
  expect(optionNames(line)).toEqual(['Ghee', 'Chutney']);
  expect(atMenuPrice(soup, menu)).toBe(soup);
});

test('a line holds 50 units at most', () => {
  const full = changeQuantity(cartOf(1), '0', 49);
  expect(cartCount(changeQuantity(full, '0', 1))).toBe(50);
  expect(cartCount(addToCart(full, dish, [], 'x'))).toBe(50);
});

test('what is for sale, by category and name', () => {
  const category = {
    id: 'mains',
    name: 'Mains',
    isActive: true,
    items: [dish, { ...dish, isAvailable: false }],
  };
  const menu = {
    categories: [category, { ...category, isActive: false }],
    uncategorized: [soup],
  } as unknown as OutletMenu;
  const items = orderableItems(menu);
  expect(items).toEqual([dish, soup]);
  expect(orderableItems(null)).toEqual([]);
  expect(filterMenu(items, 'none', '')).toEqual([soup]);
  expect(filterMenu(items, 'mains', '')).toEqual([dish]);
  expect(filterMenu(items, 'all', ' DOSA ')).toEqual([dish]);
  expect(menuTabs(menu).map(({ label }) => label)).toEqual(['All', 'Mains', 'Other']);
});

test.each<[string, Partial<FnbOrderItem>[], boolean]>([
  ['in another order of options', [{}], true],
  ['only as it was before', [{ id: 'old' }], false],
  ['in another quantity', [{ quantity: 2 }], false],
  ['without its note', [{ notes: null }], false],
  ['once, though sent twice', [{}, { id: 'old' }], false],
])('added dishes that the order has %s', (_, lines, arrived) => {
  const line = { key: '1', item: dish, quantity: 1, optionIds: ['a', 'b'], notes: 'crisp ' };
  const cart = lines.length > 1 ? [line, { ...line, key: '2' }] : [line];
  const items = lines.map((changes) => ({
    id: 'new',
    name: dish.name,
    quantity: 1,
    lineNet: 135.75,
    status: 'fired' as const,
    modifiers: [{ option: 'Chutney' }, { option: 'Ghee' }],
    notes: 'crisp',
    voidReason: null,
    ...changes,
  }));
  expect(hasArrived(cart, items, [{ id: 'old' } as FnbOrderItem])).toBe(arrived);
});

// The rules read only these fields of an outlet.
const outlet = { id: 'o1', name: 'Rooftop', isActive: true, deliversToRooms: true } as Outlet;

test('the body of a new order', () => {
  const cart = setLineNote(addToCart([], dish, ['a'], 'l1'), 'l1', ' crisp ');
  const draft = { ...emptyDraft(), tableNumber: ' 12 ', covers: ' 4 ', guestName: 'Ann', notes: ' window ' };
  expect(buildOrder(outlet, draft, cart, 'pos-1', true)).toEqual({
    ok: true,
    value: {
      outletId: 'o1',
      channel: 'dine_in',
      items: [{ menuItemId: 'dosa', quantity: 1, modifierOptionIds: ['a'], notes: 'crisp' }],
      idempotencyKey: 'pos-1',
      fire: true,
      notes: 'window',
      tableNumber: '12',
      covers: 4,
    },
  });
  const bare = { menuItemId: 'dosa', quantity: 1, modifierOptionIds: [] };
  expect(buildAddItems(cartOf(1), false)).toEqual({ ok: true, value: { items: [bare], fire: false } });
});

const base = { outletId: 'o1', idempotencyKey: 'k', fire: false, items: expect.any(Array) };

test.each<[Partial<PosOrderDraft>, Partial<Outlet>, number, unknown]>([
  [{}, { isActive: false }, 0, 'This outlet is not taking orders.'],
  [{}, {}, 0, 'Add at least one item.'],
  [{}, {}, 41, 'At most 40 lines per order.'],
  [{ tableNumber: ' ' }, {}, 40, 'Enter a table number.'],
  [{ tableNumber: 'x'.repeat(21) }, {}, 1, 'The table number is too long.'],
  [{ tableNumber: '1', covers: '0' }, {}, 1, 'Covers must be a whole number from 1 to 200.'],
  [{ tableNumber: '1', covers: '201' }, {}, 1, 'Covers must be a whole number from 1 to 200.'],
  [{ tableNumber: '1', covers: '2.5' }, {}, 1, 'Covers must be a whole number from 1 to 200.'],
  [{ tableNumber: '1', covers: ' ' }, {}, 1, { ...base, channel: 'dine_in', tableNumber: '1' }],
  [{ channel: 'room_service' }, { deliversToRooms: false }, 1, 'Rooftop does not deliver to rooms.'],
  [{ channel: 'room_service' }, {}, 1, 'Choose the guest’s room.'],
  [
    { channel: 'room_service', roomUnitId: 'r1', tableNumber: '1' },
    {},
    1,
    { ...base, channel: 'room_service', roomUnitId: 'r1' },
  ],
  [
    { channel: 'takeaway', guestName: 'n'.repeat(250) },
    {},
    1,
    { ...base, channel: 'takeaway', guestName: 'n'.repeat(200) },
  ],
  [{ channel: 'takeaway' }, {}, 1, { ...base, channel: 'takeaway' }],
  [{ channel: 'drone' as never }, {}, 1, 'Choose dine in, room service or takeaway.'],
])('an order of %j at %j with %i lines', (draft, at, lines, expected) => {
  const result = buildOrder({ ...outlet, ...at }, { ...emptyDraft(), ...draft }, cartOf(lines), 'k', false);
  expect(result.ok ? result.value : result.error).toEqual(expected);
});

test('room service only where the outlet delivers to rooms', () => {
  expect([outlet, { deliversToRooms: false }, null].map((at) => channelsFor(at).length)).toEqual([3, 2, 2]);
});

test.each([
  [{ channel: 'room_service', roomNumber: '101' }, 'Room 101'],
  [{ channel: 'dine_in', roomNumber: '101' }, 'Table —'],
  [{ channel: 'takeaway', guestName: 'Ann' }, 'Ann'],
  [{ channel: 'takeaway' }, 'Takeaway'],
] as const)('the place of %j', (order, place) => {
  expect(orderPlace({ roomNumber: null, tableNumber: null, guestName: null, ...order })).toBe(place);
});

test.each<[string, Partial<FnbOrder>, string[], string]>([
  ['an open bill with held lines', {}, ['fnb.pos', 'fnb.settle'], 'add fire serve settle cancel void'],
  ['the cashier alone', {}, ['fnb.settle'], 'settle cancel void'],
  ['nothing to pay', { total: '0.00' }, ['fnb.settle'], 'cancel void'],
  [
    'a paid room delivery that is ready',
    { settlement: 'paid', channel: 'room_service', status: 'ready' },
    ['fnb.pos', 'fnb.settle'],
    'dispatch serve',
  ],
  ['a cancelled order', { status: 'cancelled' }, ['fnb.pos', 'fnb.settle'], ''],
])('what can be done with %s', (_, order, permissions, actions) => {
  const whole = {
    channel: 'dine_in',
    status: 'in_kitchen',
    settlement: 'unpaid',
    total: '500.00',
    ...order,
  } as const;
  const items = [{ status: 'fired' }, { status: 'pending' }] as const;
  expect(orderButtons(whole, items, { role: 'fnb_staff', permissions }).join(' ')).toBe(actions);
  expect(orderButtons(whole, items, null)).toEqual([]);
});

test.each([
  ['ready', 7, 'Placed 12:00 · Ann · 1 cover · 7 min late', 'dispatch'],
  ['in_kitchen', -5, 'Placed 12:00 · Ann · 1 cover · due in 5 min', 'settle'],
  ['served', 7, 'Placed 12:00 · Ann · 1 cover', 'settle'],
] as const)('an order that is %s, promised %i minutes ago', (status, ago, text, next) => {
  const now = Date.parse('2026-10-05T12:30:00');
  const promisedAt = new Date(now - ago * 60_000).toISOString();
  const order = { status, promisedAt, createdAt: '2026-10-05T12:00:00', guestName: 'Ann', covers: 1 };
  expect(placedText(order, now)).toBe(text);
  expect(nextAction(status === 'ready' ? ['dispatch', 'serve', 'settle'] : ['serve', 'settle'], order)).toBe(
    next,
  );
});
