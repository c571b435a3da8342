import type { Recipe } from '../../core/records/stock';
import {
  buildRecipe,
  costTone,
  draftCost,
  filterRecipes,
  foodCostPercent,
  recipeDraft,
  recipeLines,
  recipeSummary,
  recipeText,
} from './recipe-rules';

test.each([
  [45, '150.00', 30, 'success'],
  [46.5, 150, 31, 'warning'],
  [60, 150, 40, 'warning'],
  ['61', 150, 40.67, 'danger'],
  [10, 0, null, 'neutral'],
])('a cost of %p for a price of %p', (cost, price, percent, tone) => {
  expect(foodCostPercent(cost, price)).toBe(percent);
  expect(costTone(foodCostPercent(cost, price))).toBe(tone);
});

const recipe = (name: string, percent: number | string | null): Recipe => ({
  menuItemId: name,
  name,
  price: 100,
  cost: 0,
  foodCostPercent: percent,
  isAvailable: true,
  lines:
    percent === null
      ? []
      : [
          { stockItemId: 'rice', name: 'Rice', unit: 'g', quantity: '150.000', cost: 1 },
          { stockItemId: 'oil', name: 'Oil', unit: 'ml', quantity: 7.5, cost: 1 },
        ],
});

test('finding dishes and their average food cost', () => {
  const recipes = [recipe('Dosa', '35.01'), recipe('Idli', 35), recipe('Tea', null)];
  const names = (...[search, filter]: [string, 'all' | 'missing' | 'high']) =>
    filterRecipes(recipes, search, filter).map(({ name }) => name);
  expect([names(' D', 'all'), names('', 'missing'), names('', 'high')]).toEqual([
    ['Dosa', 'Idli'],
    ['Tea'],
    ['Dosa'],
  ]);
  expect(recipeSummary([recipe('a', '20.00'), recipe('b', 30), recipe('c', null)])).toEqual({
    total: 3,
    costed: 2,
    averagePercent: 25,
  });
  expect(recipeSummary([])).toEqual({ total: 0, costed: 0, averagePercent: null });
});

test('a stored recipe as text and in its form', () => {
  expect(recipeText(recipe('Dosa', 20))).toBe('150 g Rice, 7.5 ml Oil');
  expect(recipeDraft(recipe('Dosa', 20), () => 'k')).toEqual([
    { key: 'k', stockItemId: 'rice', quantity: '150' },
    { key: 'k', stockItemId: 'oil', quantity: '7.5' },
  ]);
});

const items = [
  { id: 'rice', name: 'Rice', unit: 'g', avgCost: '0.333' },
  ...Array.from({ length: 51 }, (_, i) => ({ id: `i${i}`, name: `I${i}`, unit: 'g', avgCost: 1 }) as const),
] as const;
const UNREAD = 'Rice: enter how many g one portion uses (up to 3 decimals).';
const NO_ITEM = 'Choose an ingredient for every line, or remove the line.';

type Typed = [stockItemId: string, quantity: string];
const linesOf = (typed: Typed[]) =>
  typed.map(([stockItemId, quantity]) => ({ key: '', stockItemId, quantity }));

test.each<[Typed[], unknown]>([
  [[['', ' ']], []],
  [
    [
      ['rice', '0.25'],
      ['i0', '1'],
      ['rice', '0.125'],
    ],
    [
      { stockItemId: 'rice', quantity: 0.375 },
      { stockItemId: 'i0', quantity: 1 },
    ],
  ],
  [[['', '1']], NO_ITEM],
  [[['gone', '1']], NO_ITEM],
  [[['rice', '0']], UNREAD],
  [[['rice', '100000.0001']], UNREAD],
  [
    [
      ['rice', '60000'],
      ['rice', '60000'],
    ],
    'Rice: at most 100000 per portion.',
  ],
  [Array.from({ length: 51 }, (_, i): Typed => [`i${i}`, '1']), 'At most 50 ingredients per dish.'],
])('a recipe of %j', (typed, expected) => {
  const result = buildRecipe(linesOf(typed), items);
  expect(result.ok ? result.value.lines : result.error).toEqual(expected);
});

test('typed lines stand in the place of the stored ones, each ingredient once', () => {
  const dosa = recipe('Dosa', 20);
  const shown = (lines: Recipe['lines'], edits: Parameters<typeof recipeLines>[1]) =>
    recipeLines({ lines }, edits).map(({ stockItemId, quantity }) => `${stockItemId} ${quantity}`);
  const line = (key: string, stockItemId: string, quantity: string) => ({
    [key]: { key, stockItemId, quantity },
  });
  expect(shown(dosa.lines, line('rice', 'rice', '90'))).toEqual(['rice 90', 'oil 7.5']);
  expect(shown(dosa.lines, { rice: null, oil: null })).toEqual([' ']);
  // Another ingredient on a stored line, and one on a new line, which a colleague has added too or a late save has brought.
  expect(shown(dosa.lines, line('rice', 'oil', '8'))).toEqual(['oil 8']);
  expect(shown(dosa.lines, line('new', 'oil', '9'))).toEqual(['rice 150', 'oil 9']);
});

test('the plate cost counts the lines that can be read', () => {
  expect(
    draftCost(
      linesOf([
        ['rice', '150'],
        ['rice', '0.1'],
        ['i0', 'much'],
        ['gone', '5'],
      ]),
      items,
    ),
  ).toBe(49.98);
});
