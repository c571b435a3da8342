import { api } from '@/core/api/api-client';
import { listOf, recordOf } from '@/core/api/replies';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';
import {
  ATTENDANCE_ACTION_PATHS,
  STAFF_DOCUMENT_KINDS,
  TIME_OFF_REQUEST_TYPES,
  TIME_OFF_STATUSES,
  type AttendanceAction,
  type StaffDocumentKind,
  type TimeOffStatus,
} from './closed-values';
import { checkDates, checkListed, checkOptionalId, fileForm, pictureAddress, rangeParams } from './frame';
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
    return listOf((await api.get<StaffMember[]>(opsUrl(propertyId, '/staff'))).data, memberGaps);
  },

  async createStaff(propertyId: string, member: StaffCreatePayload): Promise<Codes | null> {
    member.propertyIds?.forEach(pathId);
    return (await api.post<Codes | null>(opsUrl(propertyId, '/staff'), member)).data;
  },

  async updateStaff(propertyId: string, memberId: string, changes: StaffUpdatePayload): Promise<unknown> {
    changes.propertyIds?.forEach(pathId);
    return (await api.patch<unknown>(opsUrl(propertyId, memberPath(memberId)), changes)).data;
  },

  async resetStaffPassword(propertyId: string, memberId: string, password: string): Promise<void> {
    await api.post<unknown>(opsUrl(propertyId, memberPath(memberId, '/password')), { password });
  },

  /** The full number, which the server logs each time. */
  async revealAadhaar(propertyId: string, memberId: string): Promise<string> {
    const path = opsUrl(propertyId, memberPath(memberId, '/aadhaar'));
    const { data } = await api.get<{ aadhaarNumber: string } | null | undefined>(path);
    if (!data) throw new Error('The server did not send the number. Try again.');
    return data.aadhaarNumber;
  },

  async uploadStaffDocument(
    propertyId: string,
    memberId: string,
    kind: StaffDocumentKind,
    file: PickedImage,
  ): Promise<unknown> {
    const path = opsUrl(propertyId, documentPath(memberId, kind));
    return (await api.post<unknown>(path, await fileForm(file))).data;
  },

  async removeStaffDocument(propertyId: string, memberId: string, kind: StaffDocumentKind): Promise<unknown> {
    return (await api.delete<unknown>(opsUrl(propertyId, documentPath(memberId, kind)))).data;
  },

  staffDocumentUrl(propertyId: string, memberId: string, kind: StaffDocumentKind): string {
    return pictureAddress(propertyId, documentPath(memberId, kind));
  },

  /** Null for an owner, who has no staff record. */
  async myProfile(propertyId: string): Promise<StaffProfile | null> {
    return (await api.get<StaffProfile | null>(opsUrl(propertyId, '/me/profile'))).data ?? null;
  },

  async myDay(propertyId: string): Promise<AttendanceDay> {
    const { data } = await api.get<AttendanceDay | null>(opsUrl(propertyId, '/me/attendance/today'));
    return dayOf(data ?? NO_DAY);
  },

  /** Only a break carries its reason. */
  async attendanceAction(
    propertyId: string,
    action: AttendanceAction,
    reason?: string,
  ): Promise<AttendanceDay> {
    checkListed(Object.keys(ATTENDANCE_ACTION_PATHS), action, 'Unknown action');
    const path = opsUrl(propertyId, `/me/attendance/${ATTENDANCE_ACTION_PATHS[action]}`);
    const body = { reason: (action === 'start-break' && reason?.trim().slice(0, 200)) || undefined };
    const { data } = await api.post<AttendanceDay | null>(path, body);
    return data ? dayOf(data) : staffOperations.myDay(propertyId);
  },

  /** Of the last days when no range is given. */
  async myAttendance(propertyId: string, from?: string, to?: string): Promise<AttendanceHistory> {
    const params = rangeParams(from, to);
    const { data } = await api.get<AttendanceHistory>(opsUrl(propertyId, '/me/attendance'), { params });
    return recordOf(data, historyGaps);
  },

  async myTimeOff(propertyId: string): Promise<TimeOffRequest[]> {
    return listOf((await api.get<TimeOffRequest[]>(opsUrl(propertyId, '/me/time-off'))).data, timeOffGaps);
  },

  async requestTimeOff(propertyId: string, request: TimeOffInput): Promise<unknown> {
    checkListed(TIME_OFF_REQUEST_TYPES, request.type, 'Invalid type');
    return (await api.post<unknown>(opsUrl(propertyId, '/me/time-off'), request)).data;
  },

  async cancelTimeOff(propertyId: string, requestId: string): Promise<unknown> {
    const path = opsUrl(propertyId, `/me/time-off/${pathId(requestId)}/cancel`);
    return (await api.post<unknown>(path, {})).data;
  },

  async attendanceBoard(propertyId: string, date?: string): Promise<AttendanceBoard> {
    if (date) checkDates('Invalid date', date);
    const params = { date: date || undefined };
    const { data } = await api.get<AttendanceBoard>(opsUrl(propertyId, '/attendance/board'), { params });
    return recordOf(data, boardGaps);
  },

  async attendanceReport(propertyId: string, from?: string, to?: string): Promise<AttendanceReport> {
    const params = rangeParams(from, to);
    const { data } = await api.get<AttendanceReport>(opsUrl(propertyId, '/attendance/report'), { params });
    return recordOf(data, reportGaps);
  },

  async attendanceRecords(
    propertyId: string,
    filter: { from?: string; to?: string; userId?: string | null } = {},
  ): Promise<{ shifts: AttendanceShift[] }> {
    const range = rangeParams(filter.from, filter.to);
    checkOptionalId(filter.userId);
    const params = { ...range, userId: filter.userId || undefined };
    const path = opsUrl(propertyId, '/attendance/records');
    const { data } = await api.get<{ shifts: AttendanceShift[] } | null>(path, { params });
    return { shifts: listOf(data?.shifts, shiftGaps) };
  },

  async correctAttendance(
    propertyId: string,
    shiftId: string,
    correction: ShiftCorrection,
  ): Promise<unknown> {
    return (await api.patch<unknown>(opsUrl(propertyId, `/attendance/${pathId(shiftId)}`), correction)).data;
  },

  async timeOffRequests(propertyId: string, status?: TimeOffStatus): Promise<TimeOffRequest[]> {
    if (status) checkListed(TIME_OFF_STATUSES, status, 'Invalid status');
    const params = { status: status || undefined };
    return listOf(
      (await api.get<TimeOffRequest[]>(opsUrl(propertyId, '/time-off'), { params })).data,
      timeOffGaps,
    );
  },

  async decideTimeOff(
    propertyId: string,
    requestId: string,
    approve: boolean,
    note?: string,
  ): Promise<unknown> {
    const path = opsUrl(propertyId, `/time-off/${pathId(requestId)}/${approve ? 'approve' : 'reject'}`);
    return (await api.post<unknown>(path, { note: note?.trim().slice(0, 500) || undefined })).data;
  },
};
