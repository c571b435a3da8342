import type { MenuItem } from '@/core/domain/operations/food';
import { restoredDraft, withDish, withLess } from './order-draft-rules';

const item: MenuItem = {
  id: 'dosa',
  name: 'Dosa',
  price: 120,
  isVeg: true,
  isAvailable: true,
  modifierGroups: [],
};

test('instructions stay with one more of the dish, and go with the last of it', () => {
  const empty = restoredDraft({ cart: [], notes: {} });
  const two = withDish(withDish(empty, { item, note: ' No onion ' }), { item });
  expect(Object.values(two.notes)).toEqual(['No onion']);
  const again = withDish(withLess(withLess(two, item.id), item.id), { item });
  expect(Object.values(again.notes)).toEqual(['']);
});
