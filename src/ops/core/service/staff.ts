import { listOf, recordOf } from '@/core/api/replies';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';
import {
  boardGaps,
  historyGaps,
  reportGaps,
  shiftGaps,
  timeOffGaps,
  type AttendanceBoard,
  type AttendanceDay,
  type AttendanceHistory,
  type AttendanceReport,
  type AttendanceShift,
  type ShiftCorrection,
  type TimeOffInput,
  type TimeOffRequest,
} from '../records/attendance';
import {
  memberGaps,
  type StaffCreatePayload,
  type StaffMember,
  type StaffProfile,
  type StaffUpdatePayload,
} from '../records/staff';
import {
  ATTENDANCE_ACTION_PATHS,
  STAFF_DOCUMENT_KINDS,
  TIME_OFF_REQUEST_TYPES,
  TIME_OFF_STATUSES,
  type AttendanceAction,
  type StaffDocumentKind,
  type TimeOffStatus,
} from './closed-values';
import {
  checkDates,
  checkListed,
  checkOptionalId,
  fileForm,
  opsApi,
  pictureAddress,
  rangeParams,
} from './frame';

/** What a new member signs in with, and is called by. */
type Codes = Pick<StaffMember, 'staffCode' | 'loginId'>;

const memberPath = (memberId: string, rest = '') => `/staff/${pathId(memberId)}${rest}`;

function documentPath(memberId: string, kind: StaffDocumentKind): string {
  checkListed(STAFF_DOCUMENT_KINDS, kind, 'Invalid document');
  return memberPath(memberId, `/documents/${kind}`);
}

/** Of whoever takes no attendance. */
const NO_DAY: AttendanceDay = { eligible: false, workDate: '', serverTime: '', shift: null };

const dayOf = (day: AttendanceDay): AttendanceDay => ({
  ...day,
  shift: day.shift && recordOf(day.shift, shiftGaps),
});

export const staffOperations = {
  async staff(propertyId: string): Promise<StaffMember[]> {
    return listOf(await opsApi.get<StaffMember[]>(propertyId, '/staff'), memberGaps);
  },

  async createStaff(propertyId: string, member: StaffCreatePayload): Promise<Codes | null> {
    member.propertyIds?.forEach(pathId);
    return opsApi.post<Codes | null>(propertyId, '/staff', member);
  },

  async updateStaff(propertyId: string, memberId: string, changes: StaffUpdatePayload): Promise<unknown> {
    changes.propertyIds?.forEach(pathId);
    return opsApi.patch(propertyId, memberPath(memberId), changes);
  },

  async resetStaffPassword(propertyId: string, memberId: string, password: string): Promise<void> {
    await opsApi.post(propertyId, memberPath(memberId, '/password'), { password });
  },

  /** The full number, which the server logs each time. */
  async revealAadhaar(propertyId: string, memberId: string): Promise<string> {
    const data = await opsApi.get<{ aadhaarNumber: string } | null | undefined>(
      propertyId,
      memberPath(memberId, '/aadhaar'),
    );
    if (!data) throw new Error('The server did not send the number. Try again.');
    return data.aadhaarNumber;
  },

  async uploadStaffDocument(
    propertyId: string,
    memberId: string,
    kind: StaffDocumentKind,
    file: PickedImage,
  ): Promise<unknown> {
    return opsApi.post(propertyId, documentPath(memberId, kind), await fileForm(file));
  },

  async removeStaffDocument(propertyId: string, memberId: string, kind: StaffDocumentKind): Promise<unknown> {
    return opsApi.delete(propertyId, documentPath(memberId, kind));
  },

  staffDocumentUrl(propertyId: string, memberId: string, kind: StaffDocumentKind): string {
    return pictureAddress(propertyId, documentPath(memberId, kind));
  },

  /** Null for an owner, who has no staff record. */
  async myProfile(propertyId: string): Promise<StaffProfile | null> {
    return (await opsApi.get<StaffProfile | null>(propertyId, '/me/profile')) ?? null;
  },

  async myDay(propertyId: string): Promise<AttendanceDay> {
    const data = await opsApi.get<AttendanceDay | null>(propertyId, '/me/attendance/today');
    return dayOf(data ?? NO_DAY);
  },

  /** Only a break carries its reason. */
  async attendanceAction(
    propertyId: string,
    action: AttendanceAction,
    reason?: string,
  ): Promise<AttendanceDay> {
    checkListed(Object.keys(ATTENDANCE_ACTION_PATHS), action, 'Unknown action');
    const body = { reason: (action === 'start-break' && reason?.trim().slice(0, 200)) || undefined };
    const data = await opsApi.post<AttendanceDay | null>(
      propertyId,
      `/me/attendance/${ATTENDANCE_ACTION_PATHS[action]}`,
      body,
    );
    return data ? dayOf(data) : staffOperations.myDay(propertyId);
  },

  /** Of the last days when no range is given. */
  async myAttendance(propertyId: string, from?: string, to?: string): Promise<AttendanceHistory> {
    const params = rangeParams(from, to);
    const data = await opsApi.get<AttendanceHistory>(propertyId, '/me/attendance', params);
    return recordOf(data, historyGaps);
  },

  async myTimeOff(propertyId: string): Promise<TimeOffRequest[]> {
    return listOf(await opsApi.get<TimeOffRequest[]>(propertyId, '/me/time-off'), timeOffGaps);
  },

  async requestTimeOff(propertyId: string, request: TimeOffInput): Promise<unknown> {
    checkListed(TIME_OFF_REQUEST_TYPES, request.type, 'Invalid type');
    return opsApi.post(propertyId, '/me/time-off', request);
  },

  async cancelTimeOff(propertyId: string, requestId: string): Promise<unknown> {
    return opsApi.post(propertyId, `/me/time-off/${pathId(requestId)}/cancel`, {});
  },

  async attendanceBoard(propertyId: string, date?: string): Promise<AttendanceBoard> {
    if (date) checkDates('Invalid date', date);
    const params = { date: date || undefined };
    const data = await opsApi.get<AttendanceBoard>(propertyId, '/attendance/board', params);
    return recordOf(data, boardGaps);
  },

  async attendanceReport(propertyId: string, from?: string, to?: string): Promise<AttendanceReport> {
    const params = rangeParams(from, to);
    const data = await opsApi.get<AttendanceReport>(propertyId, '/attendance/report', params);
    return recordOf(data, reportGaps);
  },

  async attendanceRecords(
    propertyId: string,
    filter: { from?: string; to?: string; userId?: string | null } = {},
  ): Promise<{ shifts: AttendanceShift[] }> {
    const range = rangeParams(filter.from, filter.to);
    checkOptionalId(filter.userId);
    const params = { ...range, userId: filter.userId || undefined };
    const data = await opsApi.get<{ shifts: AttendanceShift[] } | null>(
      propertyId,
      '/attendance/records',
      params,
    );
    return { shifts: listOf(data?.shifts, shiftGaps) };
  },

  async correctAttendance(
    propertyId: string,
    shiftId: string,
    correction: ShiftCorrection,
  ): Promise<unknown> {
    return opsApi.patch(propertyId, `/attendance/${pathId(shiftId)}`, correction);
  },

  async timeOffRequests(propertyId: string, status?: TimeOffStatus): Promise<TimeOffRequest[]> {
    if (status) checkListed(TIME_OFF_STATUSES, status, 'Invalid status');
    const params = { status: status || undefined };
    return listOf(await opsApi.get<TimeOffRequest[]>(propertyId, '/time-off', params), timeOffGaps);
  },

  async decideTimeOff(
    propertyId: string,
    requestId: string,
    approve: boolean,
    note?: string,
  ): Promise<unknown> {
    return opsApi.post(propertyId, `/time-off/${pathId(requestId)}/${approve ? 'approve' : 'reject'}`, {
      note: note?.trim().slice(0, 500) || undefined,
    });
  },
};
