import type { MenuItem } from '@/core/domain/operations/food';
import { addGuestLine } from '../../guest-cart-rules';
import type { QrMenu } from '../order-records';
import {
  cartQuantityOf,
  dishLabels,
  featuredItems,
  filterQrMenu,
  qrMenuSections,
  suggestionList,
} from './qr-menu-rules';

const dish = (id: string, more: Partial<MenuItem> = {}): MenuItem => ({
  id,
  name: id,
  price: 100,
  isVeg: true,
  isAvailable: true,
  modifierGroups: [],
  ...more,
});
const fish = dish('Fish Curry', { isVeg: false, description: 'With coconut' });
const dosa = dish('Dosa');
const tea = dish('Tea');

const menu: QrMenu = {
  outlet: { name: 'Cafe', isOpen: true, openingTime: '' },
  hotel: { name: 'Ira', city: 'Pune' },
  tableNumber: '',
  fulfilments: ['dine_in'],
  featured: ['Tea', 'gone', 'Dosa'],
  categories: [
    { id: 'c1', name: 'South Indian', items: [fish, dosa] },
    { id: 'c2', name: 'Drinks', items: [tea] },
  ],
  uncategorized: [],
};

test('featured dishes keep their own order, without those that left the menu', () => {
  expect(featuredItems(menu)).toEqual([tea, dosa]);
});

test.each([
  ['', false, ['Fish Curry', 'Dosa', 'Tea']],
  ['', true, ['Dosa', 'Tea']],
  [' INDIAN  coco ', false, ['Fish Curry']],
  ['indian tea', false, []],
])('searching %p, vegetarian only %p', (query, vegOnly, names) => {
  const found = filterQrMenu(qrMenuSections(menu), query, vegOnly);
  expect(found.flatMap(({ items }) => items.map(({ name }) => name))).toEqual(names);
  expect(found.every(({ items }) => items.length > 0)).toBe(true);
});

test('badges have an order of their own, and "featured" is none', () => {
  const labels = dishLabels({ badges: ['new', 'featured', 'bestseller'] });
  expect(labels.map(({ text }) => text)).toEqual(['Bestseller', 'New']);
});

test('a dish is suggested once, for its first reason, and never when it is in the cart', () => {
  const cart = addGuestLine(addGuestLine([], fish), fish, ['x']);
  expect(cartQuantityOf(cart, fish.id)).toBe(2);
  const recommendations = {
    pairedWith: [{ sourceItemId: fish.id, sourceName: fish.name, items: [tea, fish] }],
    completeYourMeal: [
      { course: 'drink' as const, items: [tea, dish('Lassi')] },
      { course: 'dessert' as const, items: [dish('Kheer')] },
    ],
  };
  const reasons = (limit?: number) =>
    suggestionList(recommendations, cart, limit).map(({ item, reason }) => `${item.name}: ${reason}`);
  expect(reasons()).toEqual([
    'Tea: Best paired with Fish Curry',
    'Lassi: Complete your meal · Drinks',
    'Kheer: Complete your meal · Desserts',
  ]);
  expect(reasons(2)).toHaveLength(2);
  expect(suggestionList(null, cart)).toEqual([]);
});
