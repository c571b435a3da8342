import type { TimeOffRequest } from '../../src/ops/core/records/attendance';

/** One person's day at one property, by India's date. States and totals follow from the times. */
export interface ShiftRecord {
  id: string;
  hotelId: string;
  accountId: string;
  workDate: string;
  checkInAt: string;
  checkOutAt: string | null;
  breaks: { id: string; reason: string | null; startedAt: string; endedAt: string | null }[];
  correctedAt: string | null;
}

export interface TimeOffRecord extends Pick<
  TimeOffRequest,
  'id' | 'type' | 'status' | 'startAt' | 'endAt' | 'reason' | 'decisionNote'
> {
  hotelId: string;
  accountId: string;
}
