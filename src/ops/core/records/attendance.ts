import type { Gaps } from '@/core/api/replies';
import type { StaffRole } from '@/core/domain/operations/ops-permissions';
import type { TimeOffRequestType, TimeOffStatus } from '../service/closed-values';

export type ShiftStatus = 'working' | 'on_break' | 'checked_out' | 'missed_checkout' | 'on_leave' | 'absent';

export interface StaffPerson {
  firstName: string;
  lastName: string;
  staffCode?: string | null;
  role: StaffRole;
}

export interface ShiftBreak {
  id: string;
  reason: string | null;
  startedAt: string;
  endedAt: string | null;
  durationSeconds: number | null;
}

export interface AttendanceShift {
  id: string;
  userId: string;
  /** Missing for somebody who has left, and among one's own shifts. */
  person?: StaffPerson | null;
  workDate: string;
  status: ShiftStatus;
  checkInAt: string;
  checkOutAt: string | null;
  /** Of the breaks that have ended. */
  breakSeconds?: number | null;
  breakCount?: number | null;
  workedSeconds: number | null;
  corrected: boolean;
  openBreak: { startedAt: string; reason: string | null } | null;
  breaks: ShiftBreak[];
}

export const shiftGaps: Gaps<AttendanceShift> = { breaks: [{}] };

/** The signed-in user's own day. */
export interface AttendanceDay {
  /** Whether the user takes attendance at this property at all. */
  eligible: boolean;
  workDate: string;
  serverTime: string;
  /** Earlier shifts that were never checked out. */
  missedCheckouts?: number | null;
  shift: AttendanceShift | null;
}

export interface AttendanceHistory {
  totals: { daysPresent?: number; workedSeconds: number; breakSeconds: number };
  shifts: AttendanceShift[];
}

export const historyGaps: Gaps<AttendanceHistory> = { totals: {}, shifts: [shiftGaps] };

/** Where everybody is on one day. */
export interface AttendanceBoard {
  serverTime: string;
  summary: {
    working?: number;
    onBreak?: number;
    checkedOut?: number;
    absent?: number;
    missedCheckout?: number;
    onLeave?: number;
  };
  pendingRequests?: number;
  staff: (StaffPerson & {
    userId: string;
    status: ShiftStatus;
    shift: Omit<AttendanceShift, 'breaks'> | null;
    timeOff: { type: TimeOffRequestType }[];
  })[];
}

export const boardGaps: Gaps<AttendanceBoard> = { summary: {}, staff: [{ timeOff: [{}] }] };

export interface AttendanceReport {
  totals: {
    workedSeconds: number;
    breakSeconds: number;
    breakCount?: number;
    daysPresent?: number;
    tasksCompleted?: number;
  };
  staff: (StaffPerson & {
    userId: string;
    /** "active", or what keeps the member out. */
    memberStatus: string;
    workedSeconds: number;
    daysPresent?: number;
    /** For each day present. */
    averageWorkedSeconds: number;
    breakSeconds: number;
    breakCount?: number;
    tasksCompleted?: number;
    approvedTimeOffMinutes?: number;
    /** At work now. */
    inProgress: boolean;
    missedCheckouts?: number;
    pendingTimeOffRequests?: number;
  })[];
}

export const reportGaps: Gaps<AttendanceReport> = { totals: {}, staff: [{}] };

export interface TimeOffRequest {
  id: string;
  type: TimeOffRequestType;
  status: TimeOffStatus;
  startAt: string;
  endAt: string;
  durationMinutes?: number | null;
  reason: string;
  decisionNote: string | null;
  /** Whether the signed-in user may decide it. */
  canDecide: boolean;
  /** Missing for somebody who has left, and among one's own requests. */
  person?: StaffPerson | null;
}

export const timeOffGaps: Gaps<TimeOffRequest> = { reason: '' };

export interface TimeOffInput {
  type: TimeOffRequestType;
  startAt: string;
  endAt: string;
  reason: string;
}

/** Only the times that change. */
export interface ShiftCorrection {
  reason: string;
  checkInAt?: string;
  checkOutAt?: string;
}
