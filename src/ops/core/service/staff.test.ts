import { captured } from '@/core/testing/captured-requests';
import { ID, OTHER, PROPERTY, sentToProperty } from '@/core/testing/ops-requests';
import type { StaffCreatePayload } from '../records/staff';
import { staffOperations as ops } from './staff';

beforeEach(() => {
  captured.requests = [];
  captured.data = undefined;
});

const photo = { uri: 'data:,x', name: 'staff.jpg', type: 'image/jpeg' };
// Only what the case is about: the operation passes the rest on as it is.
const member = { firstName: 'Ravi', propertyIds: [OTHER] } as StaffCreatePayload;
const timeOff = {
  type: 'rest',
  startAt: '2025-03-01T10:00:00.000Z',
  endAt: '2025-03-01T12:00:00.000Z',
  reason: 'ill',
} as const;

test.each<[string, () => Promise<unknown>]>([
  ['GET /staff', () => ops.staff(PROPERTY)],
  ['POST /staff {"firstName":"Ravi","propertyIds":["OTHER"]}', () => ops.createStaff(PROPERTY, member)],
  ['PATCH /staff/ID {"propertyIds":null}', () => ops.updateStaff(PROPERTY, ID, { propertyIds: null })],
  [
    'POST /staff/ID/password {"password":" secret1234"}',
    () => ops.resetStaffPassword(PROPERTY, ID, ' secret1234'),
  ],
  [
    'POST /staff/ID/documents/aadhaar [object FormData]',
    () => ops.uploadStaffDocument(PROPERTY, ID, 'aadhaar', photo),
  ],
  ['DELETE /staff/ID/documents/photo', () => ops.removeStaffDocument(PROPERTY, ID, 'photo')],
  ['GET /me/profile', () => ops.myProfile(PROPERTY)],
  ['GET /me/attendance/today', () => ops.myDay(PROPERTY)],
  ['POST /me/attendance/check-in {}', () => ops.attendanceAction(PROPERTY, 'check-in', 'why')],
  [
    `POST /me/attendance/breaks/start {"reason":"${'r'.repeat(200)}"}`,
    () => ops.attendanceAction(PROPERTY, 'start-break', ` ${'r'.repeat(300)}`),
  ],
  ['POST /me/attendance/breaks/end {}', () => ops.attendanceAction(PROPERTY, 'end-break')],
  ['GET /me/attendance', () => ops.myAttendance(PROPERTY)],
  ['GET /me/attendance?from=2025-03-01', () => ops.myAttendance(PROPERTY, '2025-03-01')],
  ['GET /me/time-off', () => ops.myTimeOff(PROPERTY)],
  [`POST /me/time-off ${JSON.stringify(timeOff)}`, () => ops.requestTimeOff(PROPERTY, timeOff)],
  ['POST /me/time-off/ID/cancel {}', () => ops.cancelTimeOff(PROPERTY, ID)],
  ['GET /attendance/board', () => ops.attendanceBoard(PROPERTY)],
  ['GET /attendance/board?date=2025-03-01', () => ops.attendanceBoard(PROPERTY, '2025-03-01')],
  ['GET /attendance/report', () => ops.attendanceReport(PROPERTY, '', '')],
  [
    'GET /attendance/report?from=2025-03-01&to=2025-03-07',
    () => ops.attendanceReport(PROPERTY, '2025-03-01', '2025-03-07'),
  ],
  ['GET /attendance/records', () => ops.attendanceRecords(PROPERTY)],
  [
    'GET /attendance/records?to=2025-03-07&userId=ID',
    () => ops.attendanceRecords(PROPERTY, { to: '2025-03-07', userId: ID }),
  ],
  [
    'PATCH /attendance/ID {"reason":"forgot","checkOutAt":"2025-03-01T12:00:00.000Z"}',
    () => ops.correctAttendance(PROPERTY, ID, { reason: 'forgot', checkOutAt: '2025-03-01T12:00:00.000Z' }),
  ],
  ['GET /time-off', () => ops.timeOffRequests(PROPERTY)],
  ['GET /time-off?status=pending', () => ops.timeOffRequests(PROPERTY, 'pending')],
  ['POST /time-off/ID/reject {}', () => ops.decideTimeOff(PROPERTY, ID, false, ' ')],
  [
    `POST /time-off/ID/approve {"note":"${'n'.repeat(500)}"}`,
    () => ops.decideTimeOff(PROPERTY, ID, true, ` ${'n'.repeat(600)}`),
  ],
])('%s', async (request, send) => {
  captured.data = {};
  await send();
  expect(sentToProperty()).toEqual([request]);
});

test.each<[string, () => Promise<unknown>]>([
  ['Invalid id', () => ops.createStaff(PROPERTY, { ...member, propertyIds: [ID, 'x'] })],
  ['Invalid id', () => ops.updateStaff(PROPERTY, ID, { propertyIds: ['x'] })],
  ['Invalid id', () => ops.attendanceRecords(PROPERTY, { userId: 'x' })],
  ['Invalid date', () => ops.attendanceRecords(PROPERTY, { from: '2025-3-1', userId: 'x' })],
  ['Invalid date', () => ops.myAttendance(PROPERTY, '2025-3-1')],
  ['Invalid date', () => ops.attendanceBoard(PROPERTY, 'today')],
  ['Invalid document', () => ops.removeStaffDocument(PROPERTY, ID, 'passport' as never)],
  ['Unknown action', () => ops.attendanceAction(PROPERTY, 'pause' as never)],
  ['Invalid type', () => ops.requestTimeOff(PROPERTY, { ...timeOff, type: 'party' as never })],
  ['Invalid status', () => ops.timeOffRequests(PROPERTY, 'all' as never)],
])('refuses before sending: %s', async (message, send) => {
  await expect(send()).rejects.toThrow(message);
  expect(captured.requests).toEqual([]);
});

test('the full Aadhaar number, or a failure when the reply has none', async () => {
  await expect(ops.revealAadhaar(PROPERTY, ID)).rejects.toThrow('did not send the number');
  captured.data = { aadhaarNumber: '234567890124' };
  expect(await ops.revealAadhaar(PROPERTY, ID)).toBe('234567890124');
  expect(sentToProperty()[1]).toBe('GET /staff/ID/aadhaar');
});

test('an owner has no profile', async () => {
  expect(await ops.myProfile(PROPERTY)).toBeNull();
});

test('the address of an identity picture', () => {
  expect(ops.staffDocumentUrl(PROPERTY, ID, 'photo')).toMatch(new RegExp(`/staff/${ID}/documents/photo$`));
  expect(() => ops.staffDocumentUrl(PROPERTY, ID, 'passport' as never)).toThrow('Invalid document');
});
