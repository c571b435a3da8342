import { resizeChildLists } from './child-ages-rules';

test.each([
  [3, [7], [], [7, 5, 5], [null, null, null]],
  [1, [9, 10], [false, true], [9], [false]],
  [2, [null, 8], [], [5, 8], [null, null]],
  [1, [], [false], [5], [false]],
  [0, [6], [true], [], []],
  [-1, [6], [true], [], []],
])('%i children of the ages %j with the beds %j', (count, ages, beds, newAges, newBeds) => {
  expect(resizeChildLists(count, ages, beds)).toEqual({ ages: newAges, beds: newBeds });
});
