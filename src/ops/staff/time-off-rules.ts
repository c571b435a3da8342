import { refused, type BuildResult } from '@/core/domain/build-result';
import { instantOf } from '@/core/format/calendar';
import type { Tone } from '@/core/ui/tones';
import type { TimeOffInput, TimeOffRequest } from '../core/records/attendance';
import type { TimeOffRequestType, TimeOffStatus } from '../core/service/closed-values';
import { localParts, parseLocalDateTime } from './local-time';

export const TIME_OFF_TYPES: readonly { value: TimeOffRequestType; label: string; hint: string }[] = [
  { value: 'rest', label: 'Rest time', hint: 'A few hours of rest (up to 24 hours)' },
  { value: 'leave', label: 'Leave', hint: 'A day or more off' },
  { value: 'sick', label: 'Sick leave', hint: 'Unwell; can be up to 7 days back' },
];

export const TIME_OFF_TONE: Readonly<Record<TimeOffStatus, Tone>> = {
  pending: 'warning',
  approved: 'success',
  rejected: 'danger',
  cancelled: 'neutral',
};

export function timeOffLabel(type: string): string {
  return TIME_OFF_TYPES.find(({ value }) => value === type)?.label ?? type;
}

/** Leave that has begun stays on record. */
export function canWithdraw(request: Pick<TimeOffRequest, 'status' | 'startAt'>, now = Date.now()): boolean {
  if (request.status === 'pending') return true;
  return request.status === 'approved' && (instantOf(request.startAt) ?? now) > now;
}

/** As typed: dates "YYYY-MM-DD", times "HH:MM". */
export interface TimeOffForm {
  type: TimeOffRequestType;
  startDate: string;
  startTime: string;
  endDate: string;
  endTime: string;
  reason: string;
}

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

export function timeOffForm(now = Date.now()): TimeOffForm {
  // By the phone's clock: India is half an hour off the whole hours of UTC.
  const start = new Date(now).setMinutes(0, 0, 0) + HOUR;
  const from = localParts(start);
  const to = localParts(start + 2 * HOUR);
  return {
    type: 'rest',
    startDate: from.date,
    startTime: from.time,
    endDate: to.date,
    endTime: to.time,
    reason: '',
  };
}

export function buildTimeOff(
  form: TimeOffForm,
  now = Date.now(),
): BuildResult<{ request: TimeOffInput; minutes: number }> {
  const start = parseLocalDateTime(form.startDate, form.startTime);
  const end = parseLocalDateTime(form.endDate, form.endTime);
  if (start === null || end === null) return refused('Enter the start and end as YYYY-MM-DD and HH:MM.');
  const span = end - start;
  if (span <= 0) return refused('The end must be after the start.');
  if (span > 31 * DAY) return refused('A request can cover at most 31 days.');
  if (form.type === 'rest' && span > DAY) {
    return refused('Rest time is up to 24 hours. Choose Leave for longer.');
  }
  if (start < now - 7 * DAY) return refused('Requests can go back at most 7 days.');
  if (start > now + 180 * DAY) return refused('Requests can be made at most 180 days ahead.');
  const reason = form.reason.trim();
  if (reason.length < 3) return refused('Add a short reason.', 'reason');
  if (reason.length > 500) return refused('Keep the reason under 500 characters.', 'reason');

  const request = {
    type: form.type,
    startAt: new Date(start).toISOString(),
    endAt: new Date(end).toISOString(),
    reason,
  };
  return { ok: true, value: { request, minutes: Math.round(span / 60_000) } };
}

/** Whether the list holds what was asked for: a request carries no key that would tell. */
export function isRequested(
  list: readonly TimeOffRequest[],
  { type, startAt, endAt }: TimeOffInput,
): boolean {
  return list.some(
    (request) =>
      request.type === type &&
      request.status !== 'cancelled' &&
      request.status !== 'rejected' &&
      instantOf(request.startAt) === instantOf(startAt) &&
      instantOf(request.endAt) === instantOf(endAt),
  );
}
