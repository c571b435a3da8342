import { apiError, apiStatus } from '@/core/api/api-error';
import { memberOf } from '@/core/domain/look-up';
import { addDaysIso } from '@/core/format/display';
import type { Rack, RackUnit } from '../../core/records/rack';
import { unsellableReason } from './rack-rules';

/** Rooms chosen for one new reservation. All of them have the same nights. */
export interface RackSelection {
  checkIn: string;
  lastNight: string;
  /** Never empty. */
  unitIds: readonly string[];
}

/** The chosen rooms of one type. */
export interface RackSelectionLine {
  roomId: string;
  categoryName: string;
  roomUnitIds: string[];
  roomNumbers: string[];
}

export interface RackTapResult {
  selection: RackSelection | null;
  /** Why the tap was refused. */
  message?: string;
}

const MAX_NIGHTS = 400;

/** Both dates included. */
export function nightsFromTo(first: string, last: string): string[] {
  const nights: string[] = [];
  for (let night = first; night <= last && nights.length < MAX_NIGHTS; night = addDaysIso(night, 1)) {
    nights.push(night);
  }
  return nights;
}

/** Names the first night for which the room can't be sold. */
export function firstClash(unit: RackUnit, first: string, last: string, businessDate: string): string | null {
  for (const night of nightsFromTo(first, last)) {
    const reason = unsellableReason(unit, night, businessDate);
    if (reason) return `Room ${unit.number} is ${reason} on ${night}`;
  }
  return null;
}

const unitsIn = (rack: Rack, unitIds: readonly string[]) =>
  unitIds.flatMap((id) => rack.units.find((unit) => unit.id === id) ?? []);

function withUnits(selection: RackSelection, unitIds: readonly string[]): RackSelection | null {
  return unitIds.length > 0 ? { ...selection, unitIds } : null;
}

/** "range" sets the last night or starts anew; "add" adds or removes the room, whichever of its nights is tapped. */
export function tapRackCell(
  rack: Rack,
  selection: RackSelection | null,
  unitId: string,
  date: string,
  businessDate: string,
  mode: 'range' | 'add' = 'range',
): RackTapResult {
  const unit = rack.units.find(({ id }) => id === unitId);
  if (!unit) return { selection };
  const chosen = selection?.unitIds.includes(unitId) ?? false;

  if (selection && mode === 'add') {
    const { checkIn, lastNight, unitIds } = selection;
    if (chosen)
      return {
        selection: withUnits(
          selection,
          unitIds.filter((id) => id !== unitId),
        ),
      };
    const clash = firstClash(unit, checkIn, lastNight, businessDate);
    if (clash) {
      return { selection, message: `${clash}; every room in one booking has the same nights` };
    }
    return { selection: { ...selection, unitIds: [...unitIds, unitId] } };
  }

  if (!selection || !chosen || date < selection.checkIn) {
    const clash = firstClash(unit, date, date, businessDate);
    if (clash) return { selection, message: clash };
    return { selection: { checkIn: date, lastNight: date, unitIds: [unitId] } };
  }

  for (const room of unitsIn(rack, selection.unitIds)) {
    const clash = firstClash(room, selection.checkIn, date, businessDate);
    if (clash) return { selection, message: clash };
  }
  return { selection: { ...selection, lastNight: date } };
}

/** A tap on the board of one day, where every tap adds or removes a room for that night. */
export function tapRackTile(
  rack: Rack,
  selection: RackSelection | null,
  unitId: string,
  date: string,
  businessDate: string,
): RackTapResult {
  const sameNight = selection?.checkIn === date && selection.lastNight === date;
  return sameNight
    ? tapRackCell(rack, selection, unitId, date, businessDate, 'add')
    : tapRackCell(rack, null, unitId, date, businessDate);
}

/** Without the rooms that colleagues have taken meanwhile. Only for a rack of the window the rooms were chosen in. */
export function reconcileSelection(
  rack: Rack,
  selection: RackSelection | null,
  businessDate: string,
): RackSelection | null {
  if (!selection) return null;
  const { checkIn, lastNight, unitIds } = selection;
  const fitting = unitsIn(rack, unitIds).filter(
    (unit) => !firstClash(unit, checkIn, lastNight, businessDate),
  );
  return withUnits(
    selection,
    fitting.map(({ id }) => id),
  );
}

/** One line for each room type, in the rack's order. */
export function selectionLines(rack: Rack, selection: RackSelection): RackSelectionLine[] {
  const lines = new Map<string, RackSelectionLine>();
  for (const { id, number, roomId, categoryName } of rack.units) {
    if (!roomId || !selection.unitIds.includes(id)) continue;
    const line = lines.get(roomId) ?? { roomId, categoryName, roomUnitIds: [], roomNumbers: [] };
    line.roomUnitIds.push(id);
    line.roomNumbers.push(number);
    lines.set(roomId, line);
  }
  return [...lines.values()];
}

export function selectionCheckOut(selection: RackSelection): string {
  return addDaysIso(selection.lastNight, 1);
}

export function selectionNights(selection: RackSelection): number {
  return nightsFromTo(selection.checkIn, selection.lastNight).length;
}

export function isSelected(selection: RackSelection | null, unitId: string, date: string): boolean {
  return (
    !!selection &&
    selection.checkIn <= date &&
    date <= selection.lastNight &&
    selection.unitIds.includes(unitId)
  );
}

/** The rooms chosen on the rack, and how taps change them. */
export interface RackChoice {
  selection: RackSelection | null;
  /** Taps add and remove rooms, in place of setting the last night. */
  isAdding: boolean;
  /** Why the last tap was refused, or a room dropped. */
  message: string | null;
}

export const NO_CHOICE: RackChoice = { selection: null, isAdding: false, message: null };

export function withTap(choice: RackChoice, { selection, message }: RackTapResult): RackChoice {
  return { selection, message: message ?? null, isAdding: choice.isAdding && selection !== null };
}

/** After another reading of the same window; says which of the chosen rooms are gone while others are left. */
export function recheckChoice(rack: Rack, choice: RackChoice, businessDate: string): RackChoice {
  const { selection } = choice;
  const left = reconcileSelection(rack, selection, businessDate);
  const gone = selection?.unitIds.filter((id) => !left?.unitIds.includes(id)) ?? [];
  if (!selection || gone.length === 0) return choice;
  const clashes = unitsIn(rack, gone).flatMap(
    (unit) => firstClash(unit, selection.checkIn, selection.lastNight, businessDate) ?? [],
  );
  // All of them are gone once the user has booked them.
  return withTap(choice, { selection: left, message: (left && clashes.join('. ')) || undefined });
}

/** "Rooms 101, 102 · Deluxe + Room 305 · Suite" */
export function selectionTitle(lines: readonly RackSelectionLine[]): string {
  return lines
    .map(({ roomNumbers, categoryName }) => {
      const rooms = roomNumbers.length === 1 ? 'Room' : 'Rooms';
      return `${rooms} ${roomNumbers.join(', ')} · ${categoryName}`;
    })
    .join(' + ');
}

const TAKEN = /insufficient|already booked|blocked|out of service|closed|in house/i;

/** Why the rooms can't be had, or null for a failure that says nothing about them. */
export function unavailableReason(failure: unknown): string | null {
  const message = apiError(failure, 'Could not check availability');
  const status = apiStatus(failure) ?? memberOf(failure, 'status');
  return status === 409 || TAKEN.test(message) ? message : null;
}
