import { weekday } from '@/core/format/calendar';
import { addDaysIso } from '@/core/format/display';
import type { Rack, RackNight, RackUnit } from '../../core/records/rack';
import type { StayStatus } from '../../core/records/stay';

// Dates are "YYYY-MM-DD" in the property's calendar, and today is its business date, never the phone's.

export type RackView = 'today' | 'week' | 'month';

export type RackStayTone = 'in_house' | 'departed' | 'reserved';

/** What one room shows for one night. */
export type RackCell =
  | { kind: 'empty' }
  /** Out of order. */
  | { kind: 'ooo' }
  | {
      kind: 'stay';
      stayId: string;
      tone: RackStayTone;
      guestName: string;
      /** The name, where the stay begins to show. */
      label: string;
      title: string;
    };

const STAY_TONES: Partial<Record<StayStatus, RackStayTone>> = {
  checked_in: 'in_house',
  checked_out: 'departed',
};

/** The first day of the month that lies `months` after the date's. */
export function monthStart(date: string, months = 0): string {
  const count = Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7)) - 1 + months;
  const year = String(Math.floor(count / 12)).padStart(4, '0');
  return `${year}-${String((count % 12) + 1).padStart(2, '0')}-01`;
}

export function isWeekend(date: string): boolean {
  return ['Sat', 'Sun'].includes(weekday(date));
}

/** `to` is the first date after the window. A week begins at the anchor, whatever its weekday. */
export function rackWindow(view: RackView, anchor: string): { from: string; to: string } {
  if (view === 'month') return { from: monthStart(anchor), to: monthStart(anchor, 1) };
  return { from: anchor, to: addDaysIso(anchor, view === 'week' ? 7 : 1) };
}

export function shiftRackAnchor(view: RackView, anchor: string, steps: number): string {
  if (view === 'month') return monthStart(anchor, steps);
  return addDaysIso(anchor, view === 'week' ? 7 * steps : steps);
}

export function windowHasDate(view: RackView, anchor: string, date: string): boolean {
  const { from, to } = rackWindow(view, anchor);
  return from <= date && date < to;
}

const nightOf = (unit: RackUnit, date: string) => unit.nights.find((night) => night.date === date);

const liveStay = ({ stay }: RackNight) => (stay && stay.status !== 'checked_out' ? stay : null);

/** Why the room can't be sold for the night, or null when it can. */
export function unsellableReason(unit: RackUnit, date: string, businessDate: string): string | null {
  if (date < businessDate) return 'past';
  if (unit.serviceStatus === 'out_of_service') return 'out of service';
  if (!unit.roomId) return 'has no room type';
  const night = nightOf(unit, date);
  if (!night) return null;
  if (night.blockId) return 'out of order';
  const stay = liveStay(night);
  if (!stay) return null;
  return stay.status === 'checked_in' ? 'occupied' : 'reserved';
}

export function isSellable(unit: RackUnit, date: string, businessDate: string): boolean {
  return unsellableReason(unit, date, businessDate) === null;
}

/** `firstDate` is the first that is shown. */
export function rackCell(unit: RackUnit, date: string, firstDate: string): RackCell {
  const night = nightOf(unit, date);
  if (night?.blockId) return { kind: 'ooo' };
  if (!night?.stay) return { kind: 'empty' };
  const { id, status, arrivalDate, departureDate } = night.stay;
  const guestName = night.stay.guestName ?? '';
  return {
    kind: 'stay',
    stayId: id,
    tone: STAY_TONES[status] ?? 'reserved',
    guestName,
    label: date === arrivalDate || date === firstDate ? guestName : '',
    title: `${guestName} ${arrivalDate} → ${departureDate}`,
  };
}

/** How many rooms are taken each night. */
export function occupancyByDate(rack: Rack): Record<string, number> {
  const taken = new Map(rack.dates.map((date) => [date, 0]));
  for (const night of rack.units.flatMap((unit) => unit.nights)) {
    const count = taken.get(night.date);
    if (count !== undefined && liveStay(night)) taken.set(night.date, count + 1);
  }
  return Object.fromEntries(taken);
}

/** Counts every room that nothing lies on, also those out of service. */
export function freeOnDate(rack: Rack, date: string): number {
  return rack.units.filter((unit) => {
    const night = nightOf(unit, date);
    return !night || (!night.blockId && !liveStay(night));
  }).length;
}

/** What lies on a room over several nights, drawn as one bar. */
export interface RackBar {
  cell: Exclude<RackCell, { kind: 'empty' }>;
  /** Where it begins among the dates. */
  index: number;
  nights: number;
}

export function rackBars(unit: RackUnit, dates: readonly string[]): RackBar[] {
  const bars: RackBar[] = [];
  for (const [index, date] of dates.entries()) {
    const cell = rackCell(unit, date, dates[0] ?? '');
    if (cell.kind === 'empty') continue;
    const last = bars.at(-1);
    const goesOn =
      last?.index === index - (last?.nights ?? 0) &&
      last.cell.kind === cell.kind &&
      (cell.kind === 'ooo' || (last.cell.kind === 'stay' && last.cell.stayId === cell.stayId));
    if (goesOn) last.nights += 1;
    else bars.push({ cell, index, nights: 1 });
  }
  return bars;
}
