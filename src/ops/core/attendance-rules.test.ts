import {
  attendanceActions,
  formatClock,
  formatDuration,
  isMarked,
  liveShiftSeconds,
} from './attendance-rules';
import type { AttendanceShift } from './records/attendance';

const shift: AttendanceShift = {
  id: 's',
  userId: 'u',
  workDate: '2025-03-01',
  status: 'working',
  checkInAt: '2025-03-01T09:00:00.000Z',
  checkOutAt: null,
  breakSeconds: 600,
  breakCount: 1,
  workedSeconds: null,
  corrected: false,
  openBreak: null,
  breaks: [],
};
const onBreak = { ...shift, openBreak: { startedAt: '2025-03-01T09:55:00.000Z', reason: null } };
const ended = { ...shift, checkOutAt: '2025-03-01T10:00:00.000Z', workedSeconds: 3000 };
const TEN = Date.parse('2025-03-01T10:00:00.000Z');

test.each([
  ['none', null, TEN, [0, 0, 0]],
  ['running', shift, TEN, [3000, 0, 600]],
  ['on a break', onBreak, TEN, [2700, 300, 900]],
  ['ended', ended, TEN + 1e7, [3000, 0, 600]],
  ['read by a clock that is behind', onBreak, TEN - 1e7, [0, 0, 600]],
])('the live figures of a shift: %s', (_, shown, now, [worked, current, breaks]) => {
  expect(liveShiftSeconds(shown, now)).toEqual({ worked, onBreak: current, breaks });
});

test.each([
  ['not taking part', { eligible: false, shift: null }, ''],
  ['not in yet', { eligible: true, shift: null }, 'check-in'],
  ['working', { eligible: true, shift }, 'start-break check-out'],
  ['on a break', { eligible: true, shift: onBreak }, 'end-break check-out'],
  ['gone', { eligible: true, shift: ended }, ''],
  ['forgotten', { eligible: true, shift: { ...shift, status: 'missed_checkout' as const } }, ''],
])('what can be done: %s', (_, day, actions) => {
  expect(attendanceActions(day).join(' ')).toBe(actions);
});

test('a lost break counts as begun only while it runs, not when the shift has ended', () => {
  const marked = (day: typeof shift | null) =>
    (['check-in', 'start-break', 'end-break', 'check-out'] as const).filter((action) =>
      isMarked(action, { shift: day }),
    );
  expect(marked(null)).toEqual([]);
  expect(marked(shift)).toEqual(['check-in', 'end-break']);
  expect(marked(onBreak)).toEqual(['check-in', 'start-break']);
  expect(marked(ended)).toEqual(['check-in', 'end-break', 'check-out']);
});

test('durations and the running clock', () => {
  expect([0, 59, 3600, 5430, -90, null, NaN].map(formatDuration)).toEqual([
    '0m',
    '0m',
    '1h 00m',
    '1h 30m',
    '0m',
    '—',
    '—',
  ]);
  expect([3725.9, -1, 360000].map(formatClock)).toEqual(['1:02:05', '0:00:00', '100:00:00']);
});
