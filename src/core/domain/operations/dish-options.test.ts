import { chosenIds, chosenOptions, groupRule, modifierIssue, toggleOption, unitPaise } from './dish-options';
import type { MenuItem, ModifierGroup, OptionSelection } from './food';

const group = (id: string, minSelect: number, maxSelect: number): ModifierGroup => ({
  id,
  name: id.toUpperCase(),
  minSelect,
  maxSelect,
  options: ['1', '2', '3'].map((n) => ({ id: id + n, name: `${id} ${n}`, price: n === '1' ? '15' : 0.25 })),
});
const size = group('size', 1, 1);
const extra = group('extra', 0, 2);
const dish: MenuItem = {
  id: 'd',
  name: 'Dosa',
  price: '120.50',
  isVeg: true,
  isAvailable: true,
  modifierGroups: [size, extra],
};

test('picking options', () => {
  const taps = (target: ModifierGroup, ...ids: string[]) =>
    ids.reduce<OptionSelection>((selection, id) => toggleOption(selection, target, id), {})[target.id];
  expect(taps(size, 'size1', 'size2')).toEqual(['size2']);
  expect(taps(size, 'size1', 'size1')).toEqual([]);
  expect(taps(extra, 'extra2', 'extra1', 'extra3')).toEqual(['extra2', 'extra1']);
  expect(toggleOption({ other: ['x'] }, size, 'size1')).toEqual({ other: ['x'], size: ['size1'] });
});

test.each([
  [2, 2, 'pick 2'],
  [1, 3, 'pick 1-3'],
  [0, 3, 'up to 3'],
])('the rule of %i to %i picks', (min, max, rule) => {
  expect(groupRule(group('g', min, max))).toBe(rule);
});

test('what is still to pick', () => {
  expect(modifierIssue(dish, {})).toBe('Choose 1 from "SIZE"');
  expect(modifierIssue(dish, { size: ['size1'], extra: ['extra1', 'extra2', 'extra3'] })).toBe(
    'Choose up to 2 from "EXTRA"',
  );
  expect(modifierIssue(dish, { size: ['size1'] })).toBeNull();
  expect(modifierIssue({ ...dish, modifierGroups: [] }, {})).toBeNull();
});

test('options are sent as picked, but named and priced by the menu', () => {
  const ids = chosenIds(dish, { extra: ['extra2', 'extra1'], size: ['size2'], gone: ['x'] });
  expect(ids).toEqual(['size2', 'extra2', 'extra1']);
  expect(chosenOptions(dish, ids).map((option) => option.name)).toEqual(['size 2', 'extra 1', 'extra 2']);
  expect(unitPaise(dish, ['size1', 'extra2'])).toBe(13575);
});
