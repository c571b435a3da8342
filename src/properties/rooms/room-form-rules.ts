import { amountOf, type Amount } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import type { RoomStatus } from '@/core/domain/enums';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import type { RoomCategoryPayload } from '@/core/domain/hotels/rooms-service';
import {
  hasSeparator,
  leadingMoneyOf,
  leadingNumberOf,
  separatorIssue,
  ungrouped,
} from '@/core/format/number-text';
import {
  EMPTY_ROOM_OCCUPANCY_DEFAULTS,
  parseRoomOccupancyDefaults,
  roomOccupancyDefaultsFromRoom,
  type ExtraGuestChargeTexts,
} from './extra-guest-rules';

/** Numbers as typed. */
export interface RoomForm extends ExtraGuestChargeTexts {
  roomType: string;
  roomCode: string;
  bedType: string;
  description: string;
  maxOccupancy: string;
  maxAdults: string;
  maxChildren: string;
  totalRooms: string;
  basePrice: string;
  currency: string;
  extraBedAvailable: boolean;
  childrenAllowed: boolean;
  extraBedPrice: string;
  status: RoomStatus;
}

export const NEW_ROOM: RoomForm = {
  roomType: '',
  roomCode: '',
  bedType: 'King Bed',
  description: '',
  maxOccupancy: '3',
  maxAdults: '2',
  maxChildren: '1',
  totalRooms: '10',
  basePrice: '120',
  currency: 'USD',
  extraBedAvailable: false,
  childrenAllowed: true,
  extraBedPrice: '',
  status: 'active',
  ...EMPTY_ROOM_OCCUPANCY_DEFAULTS,
};

/** In the currency of the hotel's other rooms. But for dollars, the usual price would be next to nothing: it has to be typed. */
export function newRoomForm(others: readonly RoomCategory[]): RoomForm {
  const currency = others.find((one) => one.currency)?.currency?.toUpperCase() ?? NEW_ROOM.currency;
  return currency === NEW_ROOM.currency ? NEW_ROOM : { ...NEW_ROOM, currency, basePrice: '' };
}

export function formOfRoom(room: RoomCategory): RoomForm {
  // A stored 0 is a free room, or one that isn't for sale.
  const text = (value: Amount | null | undefined, missing: string) =>
    value == null ? missing : String(amountOf(value));
  return {
    roomType: room.roomType,
    roomCode: room.roomCode,
    bedType: room.bedType,
    description: room.description,
    maxOccupancy: text(room.maxOccupancy || null, '2'),
    maxAdults: text(room.maxAdults || null, '2'),
    maxChildren: text(room.maxChildren, '0'),
    totalRooms: text(room.totalRooms, '1'),
    basePrice: text(room.basePrice, '100'),
    currency: room.currency || 'USD',
    extraBedAvailable: room.extraBedAvailable ?? false,
    childrenAllowed: room.childrenAllowed !== false,
    extraBedPrice: text(room.extraBedPrice, ''),
    status: room.status ?? 'active',
    ...roomOccupancyDefaultsFromRoom(room),
  };
}

/** NaN for what can't be read: JSON makes null of it, which the platform refuses in its own words. */
function numbersOf(form: RoomForm) {
  const whole = (text: string) => (leadingNumberOf(text) === null ? NaN : parseInt(text, 10));
  return {
    maxOccupancy: whole(form.maxOccupancy),
    maxAdults: whole(form.maxAdults),
    maxChildren: form.maxChildren === '' ? 0 : parseInt(form.maxChildren, 10),
    totalRooms: whole(form.totalRooms),
    basePrice: leadingMoneyOf(form.basePrice) ?? NaN,
  };
}

const ISSUES = {
  maxOccupancy: 'Maximum occupancy must be a positive integer.',
  maxAdults: 'Max adults must be a positive integer.',
  totalRooms: 'Total rooms must be at least 1.',
  basePrice: 'Base price must be a valid non-negative number.',
  extraBedPrice: 'Extra bed price must be a valid non-negative number, or blank if not set.',
};

const priceIssue = (form: RoomForm, name: 'basePrice' | 'extraBedPrice') =>
  separatorIssue(form[name]) ?? ISSUES[name];

const isOverfull = ({ maxAdults, maxChildren, maxOccupancy }: ReturnType<typeof numbersOf>) =>
  maxAdults + maxChildren > maxOccupancy;

const hasWrongBedPrice = ({ extraBedAvailable, extraBedPrice }: RoomForm) =>
  extraBedAvailable && extraBedPrice.trim() !== '' && !((leadingMoneyOf(extraBedPrice) ?? -1) >= 0);

/** What both forms send, unless one of their checks finds something. */
function payloadOf(
  form: RoomForm,
  checks: [isWrong: boolean, issue: string, field: keyof RoomForm][],
): BuildResult<RoomCategoryPayload> {
  const wrong = checks.find(([isWrong]) => isWrong);
  if (wrong) return refused(wrong[1], wrong[2]);
  const charges = parseRoomOccupancyDefaults(form);
  if (!charges.values) return refused(charges.error, charges.field);

  const { maxOccupancy, maxAdults, maxChildren, totalRooms, basePrice } = numbersOf(form);
  return {
    ok: true,
    value: {
      roomType: form.roomType.trim(),
      roomCode: form.roomCode.trim().toUpperCase(),
      description: form.description.trim() || undefined,
      maxOccupancy,
      maxAdults,
      maxChildren,
      bedType: form.bedType.trim() || undefined,
      totalRooms,
      basePrice,
      currency: form.currency.trim() || 'USD',
      extraBedAvailable: form.extraBedAvailable,
      childrenAllowed: form.childrenAllowed,
      extraBedPrice: form.extraBedAvailable ? leadingMoneyOf(form.extraBedPrice) : undefined,
      ...charges.values,
    },
  };
}

export function newRoomPayload(form: RoomForm, hotelId: string): BuildResult<RoomCategoryPayload> {
  const numbers = numbersOf(form);
  const body = payloadOf(form, [
    [
      !form.roomType.trim() || !form.roomCode.trim(),
      'Please fill in Room Category Name and Code.',
      form.roomType.trim() ? 'roomCode' : 'roomType',
    ],
    [!(numbers.maxOccupancy >= 1), ISSUES.maxOccupancy, 'maxOccupancy'],
    [!(numbers.maxAdults >= 1), ISSUES.maxAdults, 'maxAdults'],
    [isOverfull(numbers), 'Max adults + max children cannot exceed total maximum occupancy.', 'maxOccupancy'],
    [!(numbers.totalRooms >= 1), ISSUES.totalRooms, 'totalRooms'],
    [!(numbers.basePrice >= 0), priceIssue(form, 'basePrice'), 'basePrice'],
    [hasWrongBedPrice(form), priceIssue(form, 'extraBedPrice'), 'extraBedPrice'],
  ]);
  if (!body.ok) return body;
  const maxChildren = numbers.maxChildren > 0 ? numbers.maxChildren : undefined;
  return { ok: true, value: { hotelId, ...body.value, maxChildren } };
}

/** Where the record has none of these, the form shows a usual value in its place. */
const STAND_INS = ['maxOccupancy', 'maxAdults', 'totalRooms', 'basePrice', 'currency', 'status'] as const;

/** Left out, as nobody has typed them: a changed description must not sell a suite for 100. */
function untypedStandIns(form: RoomForm, room: RoomCategory): Partial<RoomCategoryPayload> {
  const shown = formOfRoom(room);
  const names = STAND_INS.filter((name) => room[name] == null && form[name] === shown[name]);
  return Object.fromEntries(names.map((name) => [name, undefined]));
}

/** Checks little: what else is wrong, the platform says. `room` is the category as it is stored. */
export function editedRoomPayload(form: RoomForm, room: RoomCategory): BuildResult<RoomCategoryPayload> {
  const body = payloadOf(form, [
    [hasSeparator(form.maxOccupancy), ISSUES.maxOccupancy, 'maxOccupancy'],
    [hasSeparator(form.maxAdults), ISSUES.maxAdults, 'maxAdults'],
    [hasSeparator(form.totalRooms), ISSUES.totalRooms, 'totalRooms'],
    [hasSeparator(ungrouped(form.basePrice)), priceIssue(form, 'basePrice'), 'basePrice'],
    [hasWrongBedPrice(form), priceIssue(form, 'extraBedPrice'), 'extraBedPrice'],
    [isOverfull(numbersOf(form)), 'Max adults + max children cannot exceed total occupancy.', 'maxOccupancy'],
  ]);
  if (!body.ok) return body;
  return { ok: true, value: { ...body.value, status: form.status, ...untypedStandIns(form, room) } };
}

const AMOUNTS = [
  'basePrice',
  'extraBedPrice',
  'extraAdultCharge',
  'childWithBedCharge',
  'childNoBedCharge',
] as const;

/** Why nothing is saved yet: amounts that were typed in one currency must not be stored in another. */
export function currencyObjection(
  edited: Partial<RoomForm>,
  latest: RoomCategory,
  shown: RoomCategory,
): string | null {
  const [now, before] = [latest, shown].map((room) => formOfRoom(room).currency);
  return now !== before && edited.currency === undefined && AMOUNTS.some((name) => edited[name])
    ? `Nothing was saved: this room is now priced in ${now}, no longer in ${before}. Check the prices, then save again.`
    : null;
}

/** Texts that were emptied in vain: the saved category still has them. */
export function keptTexts(edited: Partial<RoomForm>, saved: RoomCategory): string[] {
  return [
    edited.bedType?.trim() === '' && saved.bedType && 'Bed Configuration',
    edited.description?.trim() === '' && saved.description && 'Description',
  ].filter((label) => !!label) as string[];
}
