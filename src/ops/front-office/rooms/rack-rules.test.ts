import { monthLabel } from '@/core/format/calendar';
import type { Rack, RackNight, RackUnit } from '../../core/records/rack';
import type { StayStatus } from '../../core/records/stay';
import {
  freeOnDate,
  isWeekend,
  occupancyByDate,
  rackBars,
  rackCell,
  rackWindow,
  shiftRackAnchor,
  unsellableReason,
  windowHasDate,
  type RackView,
} from './rack-rules';
import {
  isSelected,
  nightsFromTo,
  recheckChoice,
  reconcileSelection,
  selectionCheckOut,
  selectionLines,
  selectionNights,
  tapRackCell,
  tapRackTile,
  unavailableReason,
  type RackSelection,
} from './rack-selection-rules';

const TODAY = '2025-03-05';

test.each<[RackView, string, string, string]>([
  ['month', '2025-12-17', '2025-12-01', '2026-01-01'],
  ['week', '2025-03-05', '2025-03-05', '2025-03-12'],
  ['today', '2025-02-28', '2025-02-28', '2025-03-01'],
])('the %s window of %s', (view, anchor, from, to) => {
  expect(rackWindow(view, anchor)).toEqual({ from, to });
});

test.each<[RackView, string, number, string]>([
  ['month', '2025-03-31', -1, '2025-02-01'],
  ['month', '2025-12-10', 1, '2026-01-01'],
  ['month', '2025-01-10', -13, '2023-12-01'],
  ['week', '2025-03-05', -1, '2025-02-26'],
  ['today', '2025-03-05', 2, '2025-03-07'],
])('the %s view of %s moved by %i', (view, anchor, steps, moved) => {
  expect(shiftRackAnchor(view, anchor, steps)).toBe(moved);
});

test('dates of the column heads', () => {
  expect(['2025-03-31', '2025-04-01'].map((date) => windowHasDate('month', '2025-03-01', date))).toEqual([
    true,
    false,
  ]);
  expect(monthLabel('2025-03-05')).toBe('March 2025');
  expect(['2025-03-07', '2025-03-08', '2025-03-09', 'soon'].map(isWeekend)).toEqual([
    false,
    true,
    true,
    false,
  ]);
});

const night = (date: string, status?: StayStatus, blockId?: string): RackNight => ({
  date,
  ...(blockId && { blockId }),
  ...(status && {
    stay: { id: 's', status, guestName: 'Asha', arrivalDate: '2025-03-05', departureDate: '2025-03-07' },
  }),
});

const room = (number: string, nights: RackNight[] = [], changed: Partial<RackUnit> = {}): RackUnit => ({
  id: `r${number}`,
  number,
  roomId: 'A',
  categoryName: 'Deluxe',
  serviceStatus: 'in_service',
  housekeepingStatus: 'clean',
  nights,
  ...changed,
});

test.each<[string, RackUnit, string, string | null, string]>([
  ['free', room('1'), TODAY, null, 'empty'],
  ['past', room('1', [], { serviceStatus: 'out_of_service' }), '2025-03-04', 'past', 'empty'],
  ['out of service', room('1', [], { serviceStatus: 'out_of_service' }), TODAY, 'out of service', 'empty'],
  ['out of order on other nights', room('1', [], { serviceStatus: 'out_of_order' }), TODAY, null, 'empty'],
  ['without a type', room('1', [], { roomId: '' }), TODAY, 'has no room type', 'empty'],
  ['blocked and booked', room('1', [night(TODAY, 'reserved', 'b')]), TODAY, 'out of order', 'ooo'],
  ['in house', room('1', [night(TODAY, 'checked_in')]), TODAY, 'occupied', 'in_house'],
  ['a no-show', room('1', [night(TODAY, 'no_show')]), TODAY, 'reserved', 'reserved'],
  ['departed', room('1', [night(TODAY, 'checked_out')]), TODAY, null, 'departed'],
])('a room that is %s', (_, unit, date, reason, shown) => {
  expect(unsellableReason(unit, date, TODAY)).toBe(reason);
  const cell = rackCell(unit, date, TODAY);
  expect(cell.kind === 'stay' ? cell.tone : cell.kind).toBe(shown);
});

test('a stay is named where it begins to show', () => {
  const nights = ['2025-03-05', '2025-03-06'].map((date) => night(date, 'reserved'));
  const unit = room('1', nights);
  const labelOn = (date: string, first: string) => rackCell(unit, date, first);
  expect(labelOn('2025-03-05', '2025-03-01')).toMatchObject({
    label: 'Asha',
    title: 'Asha 2025-03-05 → 2025-03-07',
  });
  expect(labelOn('2025-03-06', '2025-03-01')).toMatchObject({ label: '' });
  expect(labelOn('2025-03-06', '2025-03-06')).toMatchObject({ label: 'Asha' });
});

test('the nights of one stay are one bar, those of the next another', () => {
  const next: RackNight = { ...night('2025-03-07', 'reserved') };
  if (next.stay) next.stay = { ...next.stay, id: 'next' };
  const unit = room('1', [
    night('2025-03-05', 'reserved'),
    night('2025-03-06', 'reserved'),
    next,
    night('2025-03-09', undefined, 'b'),
    night('2025-03-10', undefined, 'b'),
  ]);
  const bars = rackBars(unit, nightsFromTo('2025-03-04', '2025-03-10'));
  expect(bars.map(({ cell, index, nights }) => [cell.kind, index, nights])).toEqual([
    ['stay', 1, 2],
    ['stay', 3, 1],
    ['ooo', 5, 2],
  ]);
});

// 101 and 102 are free, 103 is booked on the 6th, 305 is of another type.
const rack: Rack = {
  dates: nightsFromTo('2025-03-05', '2025-03-11'),
  units: [
    room('101'),
    room('102', [night('2025-03-05', 'checked_out'), night('2025-04-01', 'reserved')]),
    room('103', [night('2025-03-06', 'reserved')]),
    room('305', [night('2025-03-06', undefined, 'b')], { roomId: 'B', categoryName: 'Suite' }),
  ],
};

test('rooms taken and free each night', () => {
  expect(occupancyByDate(rack)).toMatchObject({ '2025-03-05': 0, '2025-03-06': 1 });
  expect(Object.keys(occupancyByDate(rack))).toEqual(rack.dates);
  expect([freeOnDate(rack, '2025-03-05'), freeOnDate(rack, '2025-03-06')]).toEqual([4, 2]);
});

const chosen = (checkIn: string, lastNight: string, ...numbers: number[]): RackSelection => ({
  checkIn: `2025-03-${checkIn}`,
  lastNight: `2025-03-${lastNight}`,
  unitIds: numbers.map((number) => `r${number}`),
});
const RESERVED = 'Room 103 is reserved on 2025-03-06';

test.each<[string, RackSelection | null, number, string, 'range' | 'add', RackSelection | null, string]>([
  ['the first tap', null, 101, '05', 'range', chosen('05', '05', 101), ''],
  ['a booked night', null, 103, '06', 'range', null, RESERVED],
  ['a later night', chosen('05', '05', 101, 102), 102, '07', 'range', chosen('05', '07', 101, 102), ''],
  ['the first night again', chosen('05', '07', 101), 101, '05', 'range', chosen('05', '05', 101), ''],
  [
    'a night that another chosen room lacks',
    chosen('05', '05', 101, 103),
    101,
    '07',
    'range',
    chosen('05', '05', 101, 103),
    RESERVED,
  ],
  ['an earlier night', chosen('07', '08', 101, 102), 101, '06', 'range', chosen('06', '06', 101), ''],
  ['another room', chosen('05', '07', 101), 102, '08', 'range', chosen('08', '08', 102), ''],
  ['another room to add', chosen('05', '07', 101), 102, '11', 'add', chosen('05', '07', 101, 102), ''],
  [
    'a room to add that is booked in between',
    chosen('05', '07', 101),
    103,
    '05',
    'add',
    chosen('05', '07', 101),
    `${RESERVED}; every room in one booking has the same nights`,
  ],
  ['the only room', chosen('05', '07', 101), 101, '05', 'add', null, ''],
  ['a room that is gone', chosen('05', '07', 101), 999, '05', 'range', chosen('05', '07', 101), ''],
])('a tap on %s', (_, selection, number, day, mode, expected, message) => {
  const result = tapRackCell(rack, selection, `r${number}`, `2025-03-${day}`, TODAY, mode);
  expect(result).toEqual({ selection: expected, ...(message && { message }) });
});

test('on the board of one day every tap adds or removes a room', () => {
  const tap = (selection: RackSelection, number: number) =>
    tapRackTile(rack, selection, `r${number}`, TODAY, TODAY).selection;
  const two = chosen('05', '05', 101, 102);
  expect(tap(two, 102)).toEqual(chosen('05', '05', 101));
  expect(tap(two, 103)).toEqual(chosen('05', '05', 101, 102, 103));
  expect(tap(chosen('06', '06', 101), 102)).toEqual(chosen('05', '05', 102));
});

test('rooms that a colleague has booked meanwhile leave the selection', () => {
  const reconciled = (...numbers: number[]) =>
    reconcileSelection(rack, chosen('05', '06', ...numbers), TODAY);
  expect(reconciled(103, 102, 999)).toEqual(chosen('05', '06', 102));
  expect(reconciled(103)).toBeNull();
  expect(reconcileSelection(rack, null, TODAY)).toBeNull();
});

test('the screen says which of the chosen rooms has been taken', () => {
  const choice = { selection: chosen('05', '06', 103, 102), isAdding: true, message: null };
  const left = { selection: chosen('05', '06', 102), isAdding: true, message: RESERVED };
  expect(recheckChoice(rack, choice, TODAY)).toEqual(left);
  expect(recheckChoice(rack, left, TODAY)).toBe(left);
  const only = { ...choice, selection: chosen('05', '06', 103) };
  expect(recheckChoice(rack, only, TODAY)).toEqual({ selection: null, isAdding: false, message: null });
});

test.each([
  ['a conflict', { response: { status: 409 } }, 'Could not check availability'],
  ['a reason', { response: { status: 400, data: { message: 'Room 5 is Blocked' } } }, 'Room 5 is Blocked'],
  ['another refusal', { response: { status: 400, data: { message: 'No rate plan' } } }, null],
  ['no network', { isAxiosError: true, code: 'ERR_NETWORK' }, null],
])('after %s the rooms can’t be had, or nothing is known of them', (_, failure, reason) => {
  expect(unavailableReason(failure)).toBe(reason);
});

test('a selection as it is booked', () => {
  const selection = chosen('05', '06', 305, 102, 101);
  expect(selectionLines(rack, selection)).toEqual([
    {
      roomId: 'A',
      categoryName: 'Deluxe',
      roomUnitIds: ['r101', 'r102'],
      roomNumbers: ['101', '102'],
    },
    { roomId: 'B', categoryName: 'Suite', roomUnitIds: ['r305'], roomNumbers: ['305'] },
  ]);
  expect([selectionCheckOut(selection), selectionNights(selection)]).toEqual(['2025-03-07', 2]);
  expect(
    ['2025-03-04', '2025-03-06', '2025-03-07'].map((date) => isSelected(selection, 'r101', date)),
  ).toEqual([false, true, false]);
  expect(nightsFromTo('2025-01-01', '2027-01-01')).toHaveLength(400);
});
