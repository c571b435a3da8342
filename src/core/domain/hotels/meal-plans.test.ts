/*
 * Checks code and label together, since unknown plans part ways: 'Picnic' keeps its own label but
 * takes the code EP.
 */
import { mealPlanCode, mealPlanLabel } from './meal-plans';

test.each([
  ['HALF_BOARD', 'MAP', 'MAP – Half Board'],
  ['room_only', 'EP', 'EP – Room Only'],
  [null, 'EP', 'Room Only'],
  ['', 'EP', 'Room Only'],
  ['Picnic', 'EP', 'Picnic'],
])('meal plan %j has the code %s and the label %s', (value, code, label) => {
  expect(mealPlanCode(value)).toBe(code);
  expect(mealPlanLabel(value)).toBe(label);
});
