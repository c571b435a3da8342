/*
 * Builds a month of attendance and a set of time-off requests for one hotel, all dated relative to
 * the moment the platform starts. `sampleShifts` walks through `ROTA` for the past days and then
 * through `TODAY`, adding each shift first and its breaks straight after. `sampleTimeOff` turns
 * the day offsets in `REQUESTS` into instants. Nothing is random, so the same start gives the same
 * records. The absences in the shifts have to agree with the approved leave in `REQUESTS`.
 */
import { sampleAccounts, type SampleAccount } from '../accounts/sample-accounts';
import { addDays, hotelDate, hotelTime, weekday } from '../dates';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { ShiftRecord, TimeOffRecord } from './attendance-types';

/**
 * Each shift and each request below belongs to this hotel.
 */
const haveli = sampleId('hotel', 2);

/** When each person at Rathore Haveli usually comes, and the day of the week that they have off. */
const ROTA: [who: SampleAccount, comes: string, dayOff: number][] = [
  ['staff', '07:00', 2],
  ['manager', '09:00', 0],
  ['deskSupervisor', '13:00', 3],
  ['housekeeper', '08:00', 4],
  ['housekeepingSupervisor', '07:30', 1],
  ['technician', '09:30', 0],
  ['foodManager', '11:00', 1],
  ['waiter', '12:00', 2],
  ['secondWaiter', '07:00', 3],
  ['cook', '06:30', 4],
  ['accountant', '10:00', 0],
  ['buyer', '09:00', 0],
  ['storekeeper', '06:00', 5],
];

/** Kavita, Farhan, Deepak and Ravi have not come yet; Anjali forgot to check out yesterday. */
const TODAY: Partial<Record<SampleAccount, 'working' | 'after a break' | 'on a break' | 'gone'>> = {
  manager: 'working',
  deskSupervisor: 'working',
  housekeeper: 'after a break',
  housekeepingSupervisor: 'working',
  technician: 'on a break',
  cook: 'after a break',
  storekeeper: 'gone',
};

/**
 * Full days before today; today is added separately.
 */
const DAYS = 30;

/**
 * Ids follow the position in the result, past days first, so a change to `ROTA` or `DAYS`
 * renumbers the shifts after it.
 */
export function sampleShifts({ startedAt }: World): ShiftRecord[] {
  const today = hotelDate(startedAt);
  const shifts: ShiftRecord[] = [];
  // Returns the very object that it stored, so breaks and a correction can still be written to it.
  const add = (who: SampleAccount, shift: Pick<ShiftRecord, 'workDate' | 'checkInAt' | 'checkOutAt'>) => {
    const added: ShiftRecord = {
      id: sampleId('shift', shifts.length + 1),
      hotelId: haveli,
      accountId: sampleAccounts[who].id,
      breaks: [],
      correctedAt: null,
      ...shift,
    };
    shifts.push(added);
    return added;
  };
  // The id counts from the newest shift, so this must run before the next `add`. The third shift's
  // breaks get 31 and 32; ids stay distinct up to ten breaks a shift.
  const pause = (shift: ShiftRecord, reason: string | null, startedAt: Date, endedAt: Date | null) =>
    shift.breaks.push({
      id: sampleId('break', shift.breaks.length + 1 + 10 * shifts.length),
      reason,
      startedAt: startedAt.toISOString(),
      endedAt: endedAt?.toISOString() ?? null,
    });

  // Runs from the oldest day down to yesterday, which keeps the shifts in order of date.
  for (let ago = DAYS; ago > 0; ago -= 1) {
    const workDate = addDays(today, -ago);
    ROTA.forEach(([who, comes, dayOff], index) => {
      // Matches the approved leave of these two in `REQUESTS`: change one and the other must
      // follow, or somebody works while on leave.
      const isAway = (who === 'accountant' && ago <= 2) || (who === 'buyer' && ago <= 1);
      // Overrides the day off, so that yesterday has an open shift whatever weekday the platform
      // starts on.
      const forgets = who === 'secondWaiter' && ago === 1;
      if (isAway || (weekday(workDate) === dayOff && !forgets)) return;
      // Counts from the usual hour, not from the actual check-in.
      const minutes = (count: number) => new Date(hotelTime(workDate, comes).getTime() + count * 60_000);
      // From 0 to 12 minutes, varied by day and person. Yesterday, the first person in `ROTA` gets
      // 7 % 13 = 7, so 07:07.
      const late = (ago * 7 + index * 5) % 13;
      const shift = add(who, {
        workDate,
        checkInAt: minutes(late).toISOString(),
        checkOutAt: forgets ? null : minutes(8 * 60 + 20 + ((ago * 11 + index * 3) % 40)).toISOString(),
      });
      // Lunch lasts 35 minutes plus the delay: with 7 minutes late it runs from minute 207 to 249.
      // It ends by minute 259 at the latest, well before tea at 400, and check-out comes no
      // earlier than 500.
      pause(shift, 'Lunch', minutes(200 + late), minutes(235 + 2 * late));
      if ((ago + index) % 3 === 0) pause(shift, 'Tea', minutes(400), minutes(415));
      // 26 hours after the usual 07:00 is 09:00 the next morning. If that day is the day off, no
      // shift is corrected.
      if (who === 'staff' && ago === 3) shift.correctedAt = minutes(26 * 60).toISOString();
    });
  }

  // Whoever came today did so after midnight, at whatever hour the platform starts.
  const now = startedAt.getTime();
  // The later of midnight and six hours ago. A start at 02:00 gives midnight, one at 15:00 gives
  // 09:00, so no shift of today begins yesterday.
  const from = Math.max(hotelTime(today, '00:00').getTime(), now - 6 * 3_600_000);
  // A share of 0 is `from` and 1 is now, so shares in between never lie in the future.
  const at = (share: number) => new Date(from + (now - from) * share);
  for (const [who, state] of Object.entries(TODAY) as [SampleAccount, string][]) {
    // The length of the key spreads the arrivals: 'cook' gives 0.1, the longest key 0.55. That
    // stays below 0.6, where the first break begins.
    const shift = add(who, {
      workDate: today,
      checkInAt: at(who.length / 40).toISOString(),
      checkOutAt: state === 'gone' ? at(0.95).toISOString() : null,
    });
    if (state === 'after a break') pause(shift, 'Tea', at(0.6), at(0.65));
    // A null end leaves the break open.
    if (state === 'on a break') pause(shift, 'Spare parts from the market', at(0.9), null);
  }
  return shifts;
}

type SampleRequest = Omit<TimeOffRecord, 'id' | 'hotelId' | 'accountId' | 'startAt' | 'endAt'> & {
  who: SampleAccount;
  /** In days from today, with the hour. */
  from: [number, string];
  /**
   * The end is an instant, so '00:00' leaves that day out: from 16 to 18 covers days 16 and 17.
   */
  to: [number, string];
};

const REQUESTS: SampleRequest[] = [
  {
    who: 'waiter',
    type: 'rest',
    status: 'pending',
    from: [1, '15:00'],
    to: [1, '17:00'],
    reason: 'My daughter’s school play',
    decisionNote: null,
  },
  {
    who: 'housekeeper',
    type: 'leave',
    status: 'pending',
    from: [9, '00:00'],
    to: [13, '00:00'],
    reason: 'Wedding in Sikar',
    decisionNote: null,
  },
  {
    who: 'manager',
    type: 'leave',
    status: 'pending',
    from: [20, '00:00'],
    to: [25, '00:00'],
    reason: 'Family holiday',
    decisionNote: null,
  },
  {
    who: 'accountant',
    type: 'leave',
    status: 'approved',
    from: [-2, '00:00'],
    to: [2, '00:00'],
    reason: 'Moving house',
    decisionNote: null,
  },
  {
    who: 'buyer',
    type: 'sick',
    status: 'approved',
    from: [-1, '00:00'],
    to: [1, '00:00'],
    reason: 'Fever',
    decisionNote: 'Get well soon.',
  },
  {
    who: 'staff',
    type: 'leave',
    status: 'approved',
    from: [16, '00:00'],
    to: [18, '00:00'],
    reason: 'Visit to my parents',
    decisionNote: null,
  },
  {
    who: 'staff',
    type: 'rest',
    status: 'rejected',
    from: [-4, '09:00'],
    to: [-4, '12:00'],
    reason: 'Bank appointment',
    decisionNote: 'Two groups arrive that morning. Please take the afternoon.',
  },
  {
    who: 'cook',
    type: 'leave',
    status: 'cancelled',
    from: [5, '00:00'],
    to: [6, '00:00'],
    reason: 'Temple visit',
    decisionNote: null,
  },
];

export function sampleTimeOff({ startedAt }: World): TimeOffRecord[] {
  const today = hotelDate(startedAt);
  // Negative days lie in the past: [-4, '09:00'] is nine o'clock, hotel time, four days before
  // today.
  const instant = ([days, time]: [number, string]) => hotelTime(addDays(today, days), time).toISOString();
  return REQUESTS.map(({ who, from, to, ...request }, index) => ({
    id: sampleId('time off', index + 1),
    hotelId: haveli,
    accountId: sampleAccounts[who].id,
    startAt: instant(from),
    endAt: instant(to),
    ...request,
  }));
}
