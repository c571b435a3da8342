import { api } from '@/core/api/api-client';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';
import type {
  AttendanceBoard,
  AttendanceDay,
  AttendanceHistory,
  AttendanceReport,
  AttendanceShift,
  ShiftCorrection,
  TimeOffInput,
  TimeOffRequest,
} from '../records/attendance';
import type { StaffCreatePayload, StaffMember, StaffProfile, StaffUpdatePayload } from '../records/staff';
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
  dataOrEmpty,
  fileForm,
  pictureAddress,
  rangeParams,
} from './frame';

const memberPath = (memberId: string, rest = '') => `/staff/${pathId(memberId)}${rest}`;

function documentPath(memberId: string, kind: StaffDocumentKind): string {
  checkListed(STAFF_DOCUMENT_KINDS, kind, 'Invalid document');
  return memberPath(memberId, `/documents/${kind}`);
}

export const staffOperations = {
  async staff(propertyId: string): Promise<StaffMember[]> {
    return dataOrEmpty((await api.get<StaffMember[]>(opsUrl(propertyId, '/staff'))).data);
  },

  async createStaff(propertyId: string, member: StaffCreatePayload): Promise<StaffMember> {
    member.propertyIds?.forEach(pathId);
    return (await api.post<StaffMember>(opsUrl(propertyId, '/staff'), member)).data;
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
    return (await api.get<AttendanceDay>(opsUrl(propertyId, '/me/attendance/today'))).data;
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
    return (await api.post<AttendanceDay>(path, body)).data;
  },

  /** Of the last days when no range is given. */
  async myAttendance(propertyId: string, from?: string, to?: string): Promise<AttendanceHistory> {
    const params = rangeParams(from, to);
    return (await api.get<AttendanceHistory>(opsUrl(propertyId, '/me/attendance'), { params })).data;
  },

  async myTimeOff(propertyId: string): Promise<TimeOffRequest[]> {
    return dataOrEmpty((await api.get<TimeOffRequest[]>(opsUrl(propertyId, '/me/time-off'))).data);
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
    return (await api.get<AttendanceBoard>(opsUrl(propertyId, '/attendance/board'), { params })).data;
  },

  async attendanceReport(propertyId: string, from?: string, to?: string): Promise<AttendanceReport> {
    const params = rangeParams(from, to);
    return (await api.get<AttendanceReport>(opsUrl(propertyId, '/attendance/report'), { params })).data;
  },

  async attendanceRecords(
    propertyId: string,
    filter: { from?: string; to?: string; userId?: string | null } = {},
  ): Promise<{ shifts: AttendanceShift[] }> {
    const range = rangeParams(filter.from, filter.to);
    checkOptionalId(filter.userId);
    const params = { ...range, userId: filter.userId || undefined };
    const path = opsUrl(propertyId, '/attendance/records');
    return (await api.get<{ shifts: AttendanceShift[] }>(path, { params })).data;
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
    return dataOrEmpty((await api.get<TimeOffRequest[]>(opsUrl(propertyId, '/time-off'), { params })).data);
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
