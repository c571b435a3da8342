import { apiStatus } from './api-error';
import { listOf, pageOf, recordOf, type Gaps } from './replies';

interface Dish {
  id: string;
  label: string;
  tags: string[];
  taxPercent: number | null;
}

interface Menu {
  outlet: { name: string };
  dishes: Dish[];
  closedOn: string[] | null;
}

const dish: Gaps<Dish> = { label: '', tags: [] };
const menu: Gaps<Menu> = { outlet: { name: '' }, dishes: [dish] };

test('what a reply leaves out, or sends as null, is there and empty', () => {
  const gap = { id: 'd1', label: null, taxPercent: null };
  const reply = { dishes: [gap, null, 'dosa'], closedOn: null } as unknown as Menu;
  expect(recordOf(reply, menu)).toEqual({
    outlet: { name: '' },
    dishes: [{ id: 'd1', label: '', tags: [], taxPercent: null }],
    closedOn: null,
  });
  expect(listOf<Dish>(null, dish)).toEqual([]);
});

test('a record that is null was not found', () => {
  const read = () => recordOf<Menu>(null, menu);
  let failure: unknown;
  try {
    read();
  } catch (thrown) {
    failure = thrown;
  }
  expect(apiStatus(failure)).toBe(404);
});

test.each([
  [null, { data: [], total: 0, page: 2, limit: 10, totalPages: 1 }],
  [[1, 2], { data: [1, 2], total: 2, page: 2, limit: 10, totalPages: 1 }],
  [
    { data: [1], total: 41, page: 3, limit: 20 },
    { data: [1], total: 41, page: 3, limit: 20, totalPages: 3 },
  ],
])('the page in %j', (reply, page) => {
  expect(pageOf<number>(reply, { page: 2, limit: 10 }, 50)).toEqual(page);
});
