import type { AttendanceShift } from '../core/records/attendance';
import { localParts, parseLocalDateTime } from './local-time';
import { buildCorrection, correctionForm, type CorrectionForm } from './shift-correction-rules';
import { buildTimeOff, canWithdraw, timeOffForm, timeOffLabel, type TimeOffForm } from './time-off-rules';

const at = (date: string, time = '10:00') => new Date(`${date}T${time}:00`).getTime();
// In a season in which no clock is changed: some limits are counted in hours.
const NOW = at('2025-07-10');

test('typed times are the phone’s own', () => {
  expect(parseLocalDateTime(' 2024-02-29 ', '7:05')).toBe(at('2024-02-29', '07:05'));
  expect(localParts(at('2024-02-29', '07:05'))).toEqual({ date: '2024-02-29', time: '07:05' });
  const wrong = [
    ['2023-02-29', '7:05'],
    ['2024-04-31', '7:05'],
    ['0050-01-01', '7:05'],
    ['2024-2-9', '7:05'],
    ['2024-02-29', '24:00'],
    ['2024-02-29', '7:5'],
  ] as const;
  expect(wrong.map(([date, time]) => parseLocalDateTime(date, time))).toEqual(wrong.map(() => null));
});

test('a new request begins with the next whole hour', () => {
  const shown = (now: number) => {
    const { startDate, startTime, endDate, endTime } = timeOffForm(now);
    return [startDate, startTime, endDate, endTime].join(' ');
  };
  expect(shown(NOW)).toBe('2025-07-10 11:00 2025-07-10 13:00');
  expect(shown(at('2025-07-10', '23:30'))).toBe('2025-07-11 00:00 2025-07-11 02:00');
});

const range = (startDate: string, startTime: string, endDate: string, endTime: string) => ({
  startDate,
  startTime,
  endDate,
  endTime,
});

test.each<[Partial<TimeOffForm>, string | number]>([
  [range('2025-07-11', '10:00', '2025-07-12', '10:00'), 1440],
  [
    range('2025-07-11', '10:00', '2025-07-12', '10:01'),
    'Rest time is up to 24 hours. Choose Leave for longer.',
  ],
  [{ type: 'leave', ...range('2025-08-01', '10:00', '2025-09-01', '10:00') }, 31 * 1440],
  [
    { type: 'leave', ...range('2025-08-01', '10:00', '2025-09-01', '10:01') },
    'A request can cover at most 31 days.',
  ],
  [range('2025-07-11', '10:00', '2025-07-11', '10:00'), 'The end must be after the start.'],
  [{ startDate: 'tomorrow' }, 'Enter the start and end as YYYY-MM-DD and HH:MM.'],
  [{ type: 'sick', ...range('2025-07-03', '10:00', '2025-07-04', '10:00') }, 1440],
  [
    { type: 'sick', ...range('2025-07-03', '09:59', '2025-07-04', '09:00') },
    'Requests can go back at most 7 days.',
  ],
  [range('2026-01-07', '10:00', '2026-01-07', '12:00'), 'Requests can be made at most 180 days ahead.'],
  [{ reason: ' ab ' }, 'Add a short reason.'],
  [{ reason: 'x'.repeat(501) }, 'Keep the reason under 500 characters.'],
])('a request with %j', (typed, expected) => {
  const result = buildTimeOff({ ...timeOffForm(NOW), reason: 'doctor', ...typed }, NOW);
  expect(result.ok ? result.value.minutes : result.error).toBe(expected);
});

test('the body of a request', () => {
  const result = buildTimeOff({ ...timeOffForm(NOW), reason: ' doctor ' }, NOW);
  const iso = (time: string) => new Date(at('2025-07-10', time)).toISOString();
  const request = { type: 'rest', startAt: iso('11:00'), endAt: iso('13:00'), reason: 'doctor' };
  expect(result).toEqual({ ok: true, value: { request, minutes: 120 } });
});

test('what can be withdrawn', () => {
  const startAt = (offset: number) => new Date(NOW + offset).toISOString();
  expect(canWithdraw({ status: 'pending', startAt: startAt(-1) }, NOW)).toBe(true);
  expect(canWithdraw({ status: 'approved', startAt: startAt(1) }, NOW)).toBe(true);
  expect(canWithdraw({ status: 'approved', startAt: startAt(0) }, NOW)).toBe(false);
  expect(canWithdraw({ status: 'rejected', startAt: startAt(1) }, NOW)).toBe(false);
  expect(['sick', 'unpaid'].map(timeOffLabel)).toEqual(['Sick leave', 'unpaid']);
});

const recorded = (time: string) => new Date(at('2025-07-10', time) + 42_000).toISOString();
const working: Pick<AttendanceShift, 'checkInAt' | 'checkOutAt'> = {
  checkInAt: recorded('08:00'),
  checkOutAt: null,
};
const gone = { ...working, checkOutAt: recorded('09:30') };

test('a correction begins with the recorded times', () => {
  const form = { inDate: '2025-07-10', inTime: '08:00', outDate: '2025-07-10', outTime: '', reason: '' };
  expect(correctionForm(working)).toEqual(form);
  expect(correctionForm(gone)).toEqual({ ...form, outTime: '09:30' });
});

const iso = (time: string) => new Date(at('2025-07-10', time)).toISOString();

test.each<[string, typeof working, Partial<CorrectionForm>, unknown]>([
  ['the same minutes', gone, {}, 'Change the check-in or check-out time.'],
  ['an earlier check-in', gone, { inTime: '07:45' }, { reason: 'late', checkInAt: iso('07:45') }],
  ['no check-out', gone, { inTime: '07:45', outTime: ' ' }, { reason: 'late', checkInAt: iso('07:45') }],
  ['a first check-out', working, { outTime: '9:00' }, { reason: 'late', checkOutAt: iso('09:00') }],
  ['no check-in', working, { inTime: '' }, 'Enter the check-in as YYYY-MM-DD and HH:MM.'],
  ['half a check-out', working, { outTime: '9' }, 'Enter the check-out as YYYY-MM-DD and HH:MM.'],
  ['the coming minute', working, { inTime: '10:01' }, { reason: 'late', checkInAt: iso('10:01') }],
  ['a later one', working, { inTime: '10:02' }, 'Check-in cannot be in the future.'],
  ['a check-out to come', working, { outTime: '10:02' }, 'Check-out cannot be in the future.'],
  ['no time between', working, { outTime: '08:00' }, 'Check-out must be after check-in.'],
  ['a day and more', gone, { inDate: '2025-07-09' }, 'A shift cannot be longer than 24 hours.'],
  ['hardly a reason', gone, { reason: 'ab ' }, 'Give a reason; it is kept in the audit log.'],
])('a correction with %s', (_, shift, typed, expected) => {
  const result = buildCorrection(shift, { ...correctionForm(shift), reason: 'late', ...typed }, NOW);
  expect(result.ok ? result.value : result.error).toEqual(expected);
});
