import type { HousekeepingRoom } from './records/housekeeping';
import type { TaskStatus } from './records/task';
import {
  cleaningOrder,
  filterRooms,
  hkTargets,
  isLate,
  kitchenQueue,
  taskButtons,
  type HkFilter,
} from './work-queue-rules';

type Room = Pick<HousekeepingRoom, 'number' | 'housekeepingStatus' | 'occupancy' | 'arrivalToday'>;
const room = (
  number: string,
  housekeepingStatus: Room['housekeepingStatus'],
  occupancy: Room['occupancy'],
  arrivalToday = false,
): Room => ({ number, housekeepingStatus, occupancy, arrivalToday });

const rooms = [
  room('7', 'dirty', 'blocked', true),
  room('6', 'inspected', 'vacant'),
  room('5', 'clean', 'occupied'),
  room('G10', 'dirty', 'vacant'),
  room('G2', 'dirty', 'vacant'),
  room('101', 'dirty', 'vacant'),
  room('4', 'dirty', 'occupied'),
  room('9', 'dirty', 'vacant', true),
];
const numbers = (list: Room[]) => list.map(({ number }) => number).join(' ');

test('rooms are cleaned in the order in which guests need them', () => {
  expect(numbers(cleaningOrder(rooms))).toBe('9 101 G2 G10 4 5 6 7');
});

test.each<[HkFilter, string]>([
  ['all', '7 6 5 G10 G2 101 4 9'],
  ['inspected', '6'],
  ['occupied', '5 4'],
  ['blocked', '7'],
])('the filter %s', (filter, shown) => {
  expect(numbers(filterRooms(rooms, filter))).toBe(shown);
});

test('an out-of-order room keeps its state', () => {
  expect(hkTargets(room('1', 'clean', 'vacant'))).toEqual(['dirty', 'inspected']);
  expect(hkTargets(room('1', 'clean', 'blocked'))).toEqual([]);
});

test.each<[TaskStatus, string, string]>([
  ['open', 'tasks.work', 'start complete'],
  ['in_progress', 'tasks.manage', 'complete'],
  ['open', 'housekeeping.update', ''],
  ['done', 'housekeeping.update', 'verify'],
  ['done', 'tasks.work', ''],
  ['verified', 'tasks.manage', ''],
])('a task that is %s, for %s', (status, permission, buttons) => {
  expect(taskButtons({ status }, { role: 'x', permissions: [permission] }).join(' ')).toBe(buttons);
  expect(taskButtons({ status }, null)).toEqual([]);
});

test('the kitchen works on late tickets first', () => {
  const at = (minute: string) => `2025-03-01T10:${minute}:00.000Z`;
  const now = Date.parse(at('30'));
  const ticket = (id: string, status: string, dueAt: string | null, created: string) => ({
    id,
    status,
    dueAt,
    createdAt: at(created),
  });
  const tickets = [
    ticket('ready, past due', 'ready', at('05'), '00'),
    ticket('new', 'new', at('40'), '10'),
    ticket('older new', 'new', null, '05'),
    ticket('preparing', 'preparing', at('30'), '20'),
    ticket('late new', 'new', at('29'), '25'),
    ticket('bumped', 'bumped', at('05'), '00'),
  ];
  expect(kitchenQueue(tickets, now).map(({ id }) => id)).toEqual([
    'late new',
    'preparing',
    'older new',
    'new',
    'ready, past due',
  ]);
  expect(isLate({ status: 'new', dueAt: 'soon' }, now)).toBe(false);
});
