/*
 * Makes up an audit history for one hotel that ends shortly before the platform starts. Entries
 * come from three sources: the hand-written `CHANGES`, a run of nightly closings, and one entry by
 * an administrator. They are gathered unsorted in one array, then sorted by time and only then
 * numbered.
 */
import { sampleAccounts, type SampleAccount } from '../accounts/sample-accounts';
import { addDays, hotelDate, hotelTime } from '../dates';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { AuditRecord } from './audit-types';

/** What happened at Rathore Haveli: hours ago, who, what. */
const CHANGES: [hoursAgo: number, who: SampleAccount, action: string, details: object][] = [
  [1, 'housekeeper', 'room.housekeeping_status', { room: '101', status: 'clean' }],
  [2, 'housekeeper', 'room.housekeeping_status', { room: '109', status: 'clean' }],
  [2.2, 'housekeepingSupervisor', 'room.housekeeping_status', { room: '109', status: 'inspected' }],
  [3, 'staff', 'task.assigned', { title: 'Clean for a late arrival', to: 'Sunita Meena' }],
  [18, 'staff', 'stay.checked_in', { room: '103', guest: 'Oliver Grant' }],
  [19, 'staff', 'stay.checked_in', { room: '109', guest: 'Lalitha Subramaniam' }],
  [21, 'deskSupervisor', 'guest.updated', { name: 'Rajat Khurana' }],
  [23, 'staff', 'booking.recorded', { guest: 'Lalitha Subramaniam', rooms: 3 }],
  [42, 'staff', 'stay.checked_in', { room: '201', guest: 'Farida Contractor' }],
  [43, 'staff', 'stay.checked_in', { room: '301', guest: 'Pallavi Raman' }],
  [50, 'technician', 'room.blocked', { room: '108', reason: 'Leaking shower' }],
  [66, 'deskSupervisor', 'stay.checked_in', { room: '105', guest: 'Yusuf Merchant' }],
  [67, 'staff', 'stay.checked_in', { room: '202', guest: 'Nisha Bhandari' }],
  [90, 'manager', 'settings.updated', { changed: ['guestInfo'] }],
  [118, 'accountant', 'folio.paid', { amount: 46_728, method: 'bank_transfer' }],
  [142, 'manager', 'room.blocked', { room: '107', reason: 'New curtains' }],
  [166, 'hotelier', 'staff.updated', { name: 'Kiran Vyas', reason: 'Left the hotel' }],
  [190, 'manager', 'staff.created', { name: 'Ravi Prajapat', role: 'housekeeping' }],
  [214, 'accountant', 'folio.adjusted', { amount: 283_200, reason: 'Wedding called off' }],
  [262, 'foodManager', 'fnb.menu_updated', { outlet: 'Courtyard Restaurant' }],
  [310, 'deskSupervisor', 'guest.updated', { name: 'Meenakshi Pillai' }],
];

/** Oldest first. */
export function sampleAuditLog({ startedAt }: World): AuditRecord[] {
  // The closings hang on the hotel's calendar day, while `CHANGES` counts plain hours back from
  // the start.
  const today = hotelDate(startedAt);
  // Hours may be fractions: 2.2 is two hours and twelve minutes ago.
  const entries: Omit<AuditRecord, 'id' | 'hotelId'>[] = CHANGES.map(([hoursAgo, who, action, details]) => ({
    action,
    createdAt: new Date(startedAt.getTime() - hoursAgo * 3_600_000).toISOString(),
    actorType: 'staff',
    actorId: sampleAccounts[who].id,
    details: { ...details },
  }));
  // A business date is closed in the early hours of the following day: closing 28 February 2026 at
  // '03:10' is stamped 1 March, 03:10 hotel time.
  const closing = (businessDate: string, time: string) =>
    entries.push({
      action: 'night_audit.completed',
      createdAt: hotelTime(addDays(businessDate, 1), time).toISOString(),
      actorType: 'staff',
      actorId: sampleAccounts.accountant.id,
      details: { businessDate },
    });
  // The business day is yesterday: the last closed one is the day before.
  for (let daysAgo = 2; daysAgo < 32; daysAgo += 1) closing(addDays(today, -daysAgo), '03:10');
  // The year is cut from the front of the date text and the month and day from its end, which
  // needs the form YYYY-MM-DD.
  const lastYear = Number(today.slice(0, 4)) - 1;
  // Month and day have leading zeros, so comparing them as text follows the calendar. The loop
  // above reaches back 31 days; after 5 February it can't have closed 31 December, so this entry
  // never doubles one of its own.
  if (today.slice(5) > '02-05') closing(`${lastYear}-12-31`, '01:00');
  // About sixteen and a half days ago, in the midst of the entries above; the sort puts it in its
  // place. It is the one entry whose actor is an admin, not staff.
  entries.push({
    action: 'organization.property_moved_out',
    createdAt: new Date(startedAt.getTime() - 400 * 3_600_000).toISOString(),
    actorType: 'admin',
    actorId: sampleAccounts.admin.id,
    details: {
      hotelName: 'Rathore Garden Villa',
      to: { name: 'Amber Valley Stays' },
      reason: 'The villa was sold',
      removedStaffNames: ['Raghav Shekhawat', 'Mohan Lal'],
    },
  });
  // ISO times in UTC sort as text in order of time. Numbering must come after the sort, so that
  // the oldest entry gets number 1 and ids rise with time.
  return entries
    .sort((one, other) => one.createdAt.localeCompare(other.createdAt))
    .map((entry, index) => ({
      ...entry,
      id: sampleId('audit entry', index + 1),
      hotelId: sampleId('hotel', 2),
    }));
}
