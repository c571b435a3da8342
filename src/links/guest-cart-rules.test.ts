import type { MenuItem } from '@/core/domain/operations/food';
import {
  addGuestLine,
  cartItemsPayload,
  changeGuestLine,
  closedNote,
  guestCartCount,
  guestCartSubtotal,
  guestLineTotal,
  guestOptionNames,
  menuSections,
  type GuestCart,
} from './guest-cart-rules';

const dish = (id: string, price: number | string = 100): MenuItem => ({
  id,
  name: id,
  price,
  isVeg: true,
  isAvailable: true,
  modifierGroups: [
    {
      id: 'extras',
      name: 'Extras',
      minSelect: 0,
      maxSelect: 2,
      options: [
        { id: 'o2', name: 'Raita', price: '0.10' },
        { id: 'o1', name: 'Papad', price: 0 },
      ],
    },
  ],
});

const thali = dish('thali', '99.99');
const times = (count: number, cart: GuestCart, add: (cart: GuestCart, n: number) => GuestCart) =>
  Array.from({ length: count }, (_, n) => n).reduce(add, cart);

test('the same dish with the same options is one line, in whatever order they were picked', () => {
  const cart = addGuestLine(addGuestLine([], thali, ['o2', 'o1']), thali, ['o1', 'o2']);
  expect(cart).toEqual([{ key: 'thali:o1,o2', item: thali, quantity: 2, optionIds: ['o1', 'o2'] }]);
  expect(cart.map(guestOptionNames)).toEqual([['Raita', 'Papad']]);
  expect(addGuestLine(cart, thali).map((line) => line.key)).toEqual(['thali:o1,o2', 'thali:']);
});

test('a cart stops at 20 dishes and 20 units of each', () => {
  const units = times(21, [], (cart) => addGuestLine(cart, thali));
  expect(guestCartCount(units)).toBe(20);
  const dishes = times(21, [], (cart, n) => addGuestLine(cart, dish(`d${n}`)));
  expect(dishes).toHaveLength(20);
  expect(changeGuestLine(dishes, 'd0:', -1)).toHaveLength(19);
  expect(changeGuestLine(units, 'thali:', 5)[0]?.quantity).toBe(20);
});

test('amounts add up to the paisa', () => {
  const cart = changeGuestLine(addGuestLine([], thali, ['o2']), 'thali:o2', 2);
  expect(cart.map(guestLineTotal)).toEqual([300.27]);
  expect(guestCartSubtotal(addGuestLine(cart, dish('tea', 0.1)))).toBe(300.37);
});

test('an order carries whole units', () => {
  const [line] = addGuestLine([], thali, ['o1']);
  expect(cartItemsPayload(line ? [{ ...line, quantity: 2.6 }] : [])).toEqual([
    { menuItemId: 'thali', quantity: 3, modifierOptionIds: ['o1'] },
  ]);
});

test('a menu shows what it has dishes for', () => {
  const categories = [
    { id: 'c1', name: 'Mains', items: [thali] },
    { id: 'c2', name: 'Drinks', items: [] },
  ];
  const names = (menu: Parameters<typeof menuSections>[0]) => menuSections(menu).map(({ name }) => name);
  expect(names({ categories, uncategorized: [] })).toEqual(['Mains']);
  expect(names({ categories, uncategorized: [thali] })).toEqual(['Mains', 'More']);
  expect(names(undefined)).toEqual([]);
});

test('a closed outlet says when it opens, if it knows', () => {
  const cafe = { name: 'Cafe', isOpen: false, openingTime: '' };
  expect(closedNote(cafe)).toBe('Cafe is closed now.');
  expect(closedNote({ ...cafe, openingTime: '07:30' })).toBe('Cafe is closed now. It opens at 07:30.');
  expect(closedNote({ ...cafe, isOpen: true })).toBeNull();
});
