import { refused, type BuildResult } from '@/core/domain/build-result';
import { can, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import { utcMidnight } from '@/core/format/calendar';
import type {
  NewRoomBlock,
  NewRoomUnits,
  RoomCategorySummary,
  RoomUnit,
  RoomUnitChange,
} from '../../core/records/room';

export interface AddRoomsForm {
  /** Empty while no room type is chosen. */
  roomId: string;
  /** Numbers and ranges, such as "101-110, 12A". */
  number: string;
  floor: string;
  wing: string;
}

export interface RoomEditForm extends AddRoomsForm {
  notes: string;
  isActive: boolean;
  outOfService: boolean;
}

export type BlockForm = NewRoomBlock;

export interface RoomNumberList {
  numbers: string[];
  issue?: string;
}

export interface RoomUnitGroup {
  category: RoomCategorySummary;
  units: RoomUnit[];
  /** More or fewer rooms are numbered than are on sale. */
  mismatch: boolean;
}

export const MAX_ROOMS_AT_ONCE = 200;

const ROOM_NUMBER = /^[A-Za-z0-9-]{1,20}$/;
const RANGE = /^([A-Za-z]*)(\d+)\s*-\s*(?:\1)?(\d+)$/;

const TOO_MANY = `At most ${MAX_ROOMS_AT_ONCE} rooms at a time`;

/** The numbers that one piece of the list stands for, or what is wrong with it. */
function expandPiece(piece: string): string[] | string {
  const range = RANGE.exec(piece);
  if (!range) return ROOM_NUMBER.test(piece) ? [piece] : `Invalid room number '${piece}'`;

  const [, prefix = '', firstDigits = '', lastDigits = ''] = range;
  const first = Number(firstDigits);
  const last = Number(lastDigits);
  // Beyond the safe integers, counting up by one stands still.
  if (!Number.isSafeInteger(first) || !Number.isSafeInteger(last) || last < first) {
    return `Invalid range ${piece}`;
  }
  const count = last - first + 1;
  if (count > MAX_ROOMS_AT_ONCE) return TOO_MANY;
  return Array.from(
    { length: count },
    (_, index) => prefix + String(first + index).padStart(firstDigits.length, '0'),
  );
}

export function expandRoomNumbers(text: string): RoomNumberList {
  if (text.length > 500) return { numbers: [], issue: 'That list is too long.' };
  const numbers: string[] = [];
  for (const piece of text.split(',').map((part) => part.trim())) {
    if (!piece) continue;
    const expanded = expandPiece(piece);
    if (typeof expanded === 'string') return { numbers: [], issue: expanded };
    numbers.push(...expanded);
  }
  if (numbers.length > MAX_ROOMS_AT_ONCE) return { numbers: [], issue: TOO_MANY };
  if (numbers.length === 0) return { numbers, issue: 'Enter at least one room number.' };
  return { numbers: [...new Set(numbers)] };
}

function placeIssue({ floor, wing }: Pick<AddRoomsForm, 'floor' | 'wing'>): string | undefined {
  if (floor.trim().length > 20) return 'Floor must be at most 20 characters.';
  if (wing.trim().length > 50) return 'Wing must be at most 50 characters.';
  return undefined;
}

export function addRoomsIssue(form: AddRoomsForm): string | undefined {
  if (!form.roomId) return 'Choose a room type.';
  return expandRoomNumbers(form.number).issue ?? placeIssue(form);
}

/** Carries the list as typed: the server expands it itself. */
export function addRoomsPayload(form: AddRoomsForm): NewRoomUnits {
  const floor = form.floor.trim();
  const wing = form.wing.trim();
  return { roomId: form.roomId, number: form.number.trim(), ...(floor && { floor }), ...(wing && { wing }) };
}

export function editFormFor(unit: RoomUnit): RoomEditForm {
  return {
    roomId: unit.roomId,
    number: unit.number,
    floor: unit.floor ?? '',
    wing: unit.wing ?? '',
    notes: unit.notes ?? '',
    isActive: unit.isActive,
    outOfService: unit.serviceStatus === 'out_of_service',
  };
}

export function editRoomIssue(form: RoomEditForm): string | undefined {
  if (!ROOM_NUMBER.test(form.number.trim())) return 'Room number: letters, digits and dashes, up to 20.';
  if (!form.roomId) return 'Choose a room type.';
  if (form.notes.length > 1000) return placeIssue(form) ?? 'Notes must be at most 1000 characters.';
  return placeIssue(form);
}

/** An empty floor or wing takes the old one away. */
export function editRoomPayload({
  roomId,
  number,
  floor,
  wing,
  notes,
  isActive,
}: RoomEditForm): RoomUnitChange {
  return { roomId, number: number.trim(), floor: floor.trim(), wing: wing.trim(), notes, isActive };
}

/** What to set after an edit, if anything. A room that is out of order waits for the release of its block. */
export function serviceStatusChange(
  unit: Pick<RoomUnit, 'serviceStatus'>,
  form: Pick<RoomEditForm, 'outOfService'>,
): 'in_service' | 'out_of_service' | undefined {
  if (unit.serviceStatus === 'out_of_order') return undefined;
  const wanted = form.outOfService ? 'out_of_service' : 'in_service';
  return wanted === unit.serviceStatus ? undefined : wanted;
}

interface RoomEdit {
  change: RoomUnitChange;
  /** A request of its own, after the other one. */
  serviceStatus: ReturnType<typeof serviceStatusChange>;
}

export function buildRoomEdit(
  unit: Pick<RoomUnit, 'serviceStatus'>,
  form: RoomEditForm,
): BuildResult<RoomEdit> {
  const issue = editRoomIssue(form);
  if (issue) return refused(issue, 'number');
  return {
    ok: true,
    value: { change: editRoomPayload(form), serviceStatus: serviceStatusChange(unit, form) },
  };
}

export function blockIssue(form: BlockForm, businessDate: string): string | undefined {
  // 31 February too: a server may read it as 3 March and close the room for longer.
  if (utcMidnight(form.startDate) === null || utcMidnight(form.endDate) === null) {
    return 'Enter dates as YYYY-MM-DD.';
  }
  if (form.startDate < businessDate) return 'The block cannot start in the past.';
  if (form.endDate <= form.startDate) return 'The end date must be after the start date.';
  const reason = form.reason.trim();
  if (reason.length < 3) return 'Give a reason (at least 3 characters).';
  if (reason.length > 255) return 'The reason must be at most 255 characters.';
  return undefined;
}

export function blockPayload(form: BlockForm): NewRoomBlock {
  return { ...form, reason: form.reason.trim() };
}

/** Whether all rooms that the form names are there, the new ones among them. */
export function areRoomsAdded(
  now: readonly RoomUnit[],
  before: readonly RoomUnit[],
  { roomId, number: list }: AddRoomsForm,
): boolean {
  const hasAll = (units: readonly RoomUnit[]) =>
    expandRoomNumbers(list).numbers.every((number) =>
      units.some((unit) => unit.roomId === roomId && unit.number === number),
    );
  return hasAll(now) && !hasAll(before);
}

export function groupUnits(
  categories: readonly RoomCategorySummary[],
  units: readonly RoomUnit[],
): RoomUnitGroup[] {
  return categories.map((category) => ({
    category,
    units: units.filter((unit) => unit.roomId === category.id),
    mismatch: category.roomUnits !== category.inventoryRooms,
  }));
}

export function roomsAbilities(scope: OpsScope | null | undefined) {
  const blocksVisible = can(scope, PERMS.ROOMS_VIEW);
  return {
    manage: can(scope, PERMS.ROOMS_MANAGE),
    blocksVisible,
    block: blocksVisible && can(scope, PERMS.MAINTENANCE_MANAGE),
  };
}
