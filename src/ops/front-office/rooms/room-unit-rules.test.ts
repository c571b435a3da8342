import type { RoomUnit } from '../../core/records/room';
import {
  addRoomsIssue,
  addRoomsPayload,
  areRoomsAdded,
  blockIssue,
  editFormFor,
  editRoomIssue,
  editRoomPayload,
  expandRoomNumbers,
  groupUnits,
  roomsAbilities,
  serviceStatusChange,
} from './room-unit-rules';

const UNIT: RoomUnit = {
  id: 'u1',
  number: '101',
  roomId: 'r1',
  floor: '1',
  isActive: true,
  housekeepingStatus: 'clean',
  serviceStatus: 'in_service',
};

test.each([
  ['101 - 103', '101 102 103'],
  ['B9-B11,B9-10', 'B9 B10 B11'],
  ['098-101', '098 099 100 101'],
  ['G01-G02, 12A,, G01', 'G01 G02 12A'],
  ['B101-C105', 'B101-C105'],
])('"%s" stands for %s', (text, numbers) => {
  expect(expandRoomNumbers(text)).toEqual({ numbers: numbers.split(' ') });
});

test('rooms count as added when all are there that were not before', () => {
  const wanted = { roomId: 'r1', number: '101-102', floor: '', wing: '' };
  const both = [UNIT, { ...UNIT, id: 'u2', number: '102' }];
  expect(areRoomsAdded(both, [], wanted)).toBe(true);
  expect(areRoomsAdded([UNIT], [], wanted)).toBe(false);
  expect(areRoomsAdded(both, both, wanted)).toBe(false);
  expect(areRoomsAdded(both, [], { ...wanted, roomId: 'r2' })).toBe(false);
});

test.each([
  ['110-101', 'Invalid range 110-101'],
  // Counting on from here would never end.
  ['12345678901234567-12345678901234568', 'Invalid range 12345678901234567-12345678901234568'],
  ['1-201', 'At most 200 rooms at a time'],
  ['101-200, 101-200, 101', 'At most 200 rooms at a time'],
  ['1 2', "Invalid room number '1 2'"],
  [' , ', 'Enter at least one room number.'],
  ['1,'.repeat(251), 'That list is too long.'],
])('"%s" is refused: %s', (text, issue) => {
  expect(expandRoomNumbers(text)).toEqual({ numbers: [], issue });
});

test('the first problem of a form is named', () => {
  const add = { roomId: 'r1', number: '101', floor: '', wing: '' };
  expect(addRoomsIssue({ ...add, roomId: '', number: '' })).toBe('Choose a room type.');
  expect(addRoomsIssue({ ...add, wing: 'w'.repeat(51) })).toBe('Wing must be at most 50 characters.');
  expect(addRoomsIssue(add)).toBeUndefined();

  const edit = editFormFor(UNIT);
  expect(editRoomIssue({ ...edit, number: '1/2' })).toBe(
    'Room number: letters, digits and dashes, up to 20.',
  );
  expect(editRoomIssue({ ...edit, notes: 'n'.repeat(1001), floor: 'f'.repeat(21) })).toMatch(/^Floor/);
  expect(editRoomIssue({ ...edit, notes: 'n'.repeat(1001) })).toMatch(/^Notes/);
  expect(editRoomIssue(edit)).toBeUndefined();

  const block = {
    startDate: '2025-03-01',
    endDate: '2025-03-02',
    reason: 'Leak',
    createMaintenanceTask: true,
  };
  const issue = (change: object) => blockIssue({ ...block, ...change }, '2025-03-01');
  expect(issue({ endDate: '2025-3-2' })).toBe('Enter dates as YYYY-MM-DD.');
  expect(issue({ endDate: '2025-04-31' })).toBe('Enter dates as YYYY-MM-DD.');
  expect(issue({ startDate: '2025-02-28' })).toBe('The block cannot start in the past.');
  expect(issue({ endDate: '2025-03-01' })).toBe('The end date must be after the start date.');
  expect(issue({ reason: ' no ' })).toBe('Give a reason (at least 3 characters).');
  expect(issue({})).toBeUndefined();
});

test('a blank floor is left out of a new room and taken away from an existing one', () => {
  expect(addRoomsPayload({ roomId: 'r1', number: ' 101-103 ', floor: ' ', wing: 'East ' })).toEqual({
    roomId: 'r1',
    number: '101-103',
    wing: 'East',
  });
  expect(editRoomPayload({ ...editFormFor(UNIT), floor: ' ' })).toEqual({
    roomId: 'r1',
    number: '101',
    floor: '',
    wing: '',
    notes: '',
    isActive: true,
  });
});

test.each<[RoomUnit['serviceStatus'], boolean, string | undefined]>([
  ['in_service', true, 'out_of_service'],
  ['out_of_service', false, 'in_service'],
  ['out_of_service', true, undefined],
  ['out_of_order', true, undefined],
  ['out_of_order', false, undefined],
])('a room %s, with "out of service" %s, becomes %s', (serviceStatus, outOfService, status) => {
  expect(serviceStatusChange({ serviceStatus }, { outOfService })).toBe(status);
});

test('rooms stand under their type, which tells when the counts differ', () => {
  const category = { id: 'r1', name: 'Deluxe', roomUnits: 8, inventoryRooms: 10 };
  const matching = { ...category, id: 'r2', roomUnits: 10 };
  expect(groupUnits([category, matching], [UNIT, { ...UNIT, roomId: 'gone' }])).toEqual([
    { category, units: [UNIT], mismatch: true },
    { category: matching, units: [], mismatch: false },
  ]);
});

test('who sees a block may not always make one', () => {
  const allowed = (...permissions: string[]) => roomsAbilities({ role: 'front_desk', permissions });
  expect(allowed('rooms.view')).toEqual({ manage: false, blocksVisible: true, block: false });
  expect(allowed('rooms.view', 'maintenance.manage').block).toBe(true);
  expect(allowed('maintenance.manage').block).toBe(false);
  expect(roomsAbilities(null)).toEqual({ manage: false, blocksVisible: false, block: false });
});
