import { refused, type BuildResult } from '@/core/domain/build-result';
import { EMAIL, PHONE } from '@/core/domain/patterns';
import { isForeignNational } from '@/core/format/display';
import { wholeNumber } from '@/core/format/number-text';
import type { CheckInPayload, RoomGuest } from '../../core/records/check-in';
import type { AvailableRoom, IdType, Stay } from '../../core/records/stay';

export const ID_TYPES: readonly { value: IdType; label: string }[] = [
  { value: 'aadhaar', label: 'Aadhaar' },
  { value: 'passport', label: 'Passport' },
  { value: 'driving_licence', label: 'Driving licence' },
  { value: 'voter_id', label: 'Voter ID' },
  { value: 'pan', label: 'PAN' },
  { value: 'other', label: 'Other' },
];

/** One room's guest as typed in a group check-in. */
export interface RoomGuestForm {
  firstName: string;
  lastName: string;
  phone: string;
  nationality: string;
  idType: IdType;
  idNumber: string;
}

export interface CheckInForm extends RoomGuestForm {
  /** Empty while no room is chosen. */
  roomUnitId: string;
  roomIsDirty: boolean;
  overrideDirtyRoom: boolean;
  adults: string;
  children: string;
  notes: string;
  email: string;
  /** Of foreign nationals only. */
  visaNumber: string;
}

const DOCUMENT_NUMBER = /^[A-Za-z0-9 -]{3,50}$/;

/** The check-in overwrites what is known of the guest: a foreigner must not become an Indian without a Form C. */
export function emptyRoomGuest({ guestProfile }: Pick<Stay, 'guestProfile'> = {}): RoomGuestForm {
  const nationality = guestProfile?.nationality || 'IN';
  return { firstName: '', lastName: '', phone: '', nationality, idType: 'aadhaar', idNumber: '' };
}

export function initialCheckInForm(stay: Stay): CheckInForm {
  const [firstName = '', ...otherNames] = (stay.guestName ?? '').trim().split(/\s+/);
  return {
    ...emptyRoomGuest(stay),
    firstName,
    lastName: otherNames.join(' '),
    // Left empty, they would be taken from a guest who is known by them.
    phone: stay.booking?.guestPhone || stay.guestProfile?.phone || '',
    email: stay.booking?.guestEmail || stay.guestProfile?.email || '',
    roomUnitId: stay.roomUnitId ?? '',
    roomIsDirty: stay.room?.housekeepingStatus === 'dirty',
    overrideDirtyRoom: false,
    adults: String(stay.adults || 1),
    children: String(stay.children || 0),
    notes: '',
    visaNumber: '',
  };
}

/** Housekeeping cleans rooms while the desk is typing: only the latest reading tells whether the room is dirty. */
export function withRoomState(
  form: CheckInForm,
  stay: Pick<Stay, 'roomUnitId' | 'room'>,
  freeRooms: readonly Pick<AvailableRoom, 'id' | 'housekeepingStatus'>[] = [],
): CheckInForm {
  const ownRoom = form.roomUnitId === stay.roomUnitId ? stay.room : null;
  const room = ownRoom ?? freeRooms.find(({ id }) => id === form.roomUnitId);
  return room ? { ...form, roomIsDirty: room.housekeepingStatus === 'dirty' } : form;
}

/** Why nothing is done yet for a guest whose room was another one when the desk looked at it. */
export function otherRoom(latest: Pick<Stay, 'room'>, shown: Pick<Stay, 'room'>): string | null {
  if (latest.room?.number === shown.room?.number) return null;
  const room = latest.room ? `room ${latest.room.number}` : 'no room';
  return `Nothing was sent: the guest has been given another room meanwhile. They have ${room} now.`;
}

/** Whether the check-in is there as it was sent. */
export function isCheckedIn(
  { status, roomUnitId, guestProfile }: Pick<Stay, 'status' | 'roomUnitId' | 'guestProfile'>,
  form: Pick<CheckInForm, 'roomUnitId' | 'idNumber'>,
): boolean | undefined {
  if (status !== 'checked_in' || roomUnitId !== form.roomUnitId) return false;
  // Without any document it may be a colleague's: closing the form would lose the one typed here.
  return !form.idNumber.trim() || !!guestProfile?.idNumber || undefined;
}

function entriesOf(form: RoomGuestForm & Partial<Pick<CheckInForm, 'email' | 'visaNumber'>>) {
  const nationality = form.nationality.trim().toUpperCase();
  const isForeign = isForeignNational(nationality);
  return {
    firstName: form.firstName.trim(),
    lastName: form.lastName.trim(),
    phone: form.phone.trim(),
    email: form.email?.trim() ?? '',
    nationality,
    isForeign,
    idType: isForeign ? 'passport' : form.idType,
    idNumber: form.idNumber.trim(),
    visaNumber: (isForeign && form.visaNumber?.trim()) || '',
  };
}
type GuestEntries = ReturnType<typeof entriesOf>;

function guestIssue(guest: GuestEntries): ReturnType<typeof refused> | null {
  const { phone, email, nationality, isForeign, idNumber, visaNumber } = guest;
  if (phone && !PHONE.test(phone)) return refused('The mobile number does not look right.', 'phone');
  if (email && !EMAIL.test(email)) return refused('The email address does not look right.', 'email');
  if (nationality && !/^[A-Z]{2}$/.test(nationality)) {
    return refused('Nationality must be a 2-letter country code (IN for India).', 'nationality');
  }
  if (isForeign && !idNumber)
    return refused('A passport number is required for a foreign national (Form C).', 'idNumber');
  if (idNumber && !DOCUMENT_NUMBER.test(idNumber)) {
    return refused('The ID number may only contain letters, digits, spaces and dashes.', 'idNumber');
  }
  if (visaNumber && !DOCUMENT_NUMBER.test(visaNumber)) {
    return refused('The visa number may only contain letters, digits, spaces and dashes.', 'visaNumber');
  }
  return null;
}

function guestBody({ firstName, lastName, phone, nationality, idType, idNumber }: GuestEntries): RoomGuest {
  return {
    firstName,
    lastName,
    phone: phone || null,
    nationality: nationality || null,
    ...(idNumber && { idType, idNumber }),
  };
}

function arrivalIssue(stay: Stay, form: CheckInForm, mayOverride: boolean): string | null {
  if (stay.status !== 'reserved') return `This stay is ${stay.status.replaceAll('_', ' ')}.`;
  if (!stay.booking?.checkInAllowed) {
    return 'The booking must be confirmed (or pay at hotel) before check-in.';
  }
  if (!form.roomUnitId) return 'Choose a room first.';
  if (form.roomIsDirty && !mayOverride) return 'The room is dirty. Pick a clean room or ask a supervisor.';
  if (form.roomIsDirty && !form.overrideDirtyRoom) {
    return 'The room is dirty. Tick the supervisor override to check in anyway.';
  }
  return null;
}

const headCount = (text: string, min: number) => wholeNumber(text.trim() || '0', min, 20);

/** `mayOverride` is the supervisor's right to check in to a dirty room. */
export function buildCheckIn(
  stay: Stay,
  form: CheckInForm,
  mayOverride: boolean,
): BuildResult<CheckInPayload> {
  const issue = arrivalIssue(stay, form, mayOverride);
  if (issue) return refused(issue);
  const adults = headCount(form.adults, 1);
  if (adults === null) return refused('Adults must be between 1 and 20.', 'adults');
  const children = headCount(form.children, 0);
  if (children === null) return refused('Children must be between 0 and 20.', 'children');

  const guest = entriesOf(form);
  if (!guest.firstName) return refused('Enter the guest’s first name.', 'firstName');
  const wrong = guestIssue(guest);
  if (wrong) return wrong;

  const notes = form.notes.trim();
  const { email, visaNumber } = guest;
  return {
    ok: true,
    value: {
      roomUnitId: form.roomUnitId,
      adults,
      children,
      ...(notes && { notes }),
      ...(form.roomIsDirty && { overrideDirtyRoom: true }),
      guest: { ...guestBody(guest), email: email || null, ...(visaNumber && { visaNumber }) },
    },
  };
}

/** Undefined, for a form that names nobody, checks the room in under the booking's guest. */
export function buildRoomGuest(form?: RoomGuestForm | null): BuildResult<RoomGuest | undefined> {
  const guest = form && entriesOf(form);
  if (!guest || !(guest.firstName || guest.lastName || guest.phone || guest.idNumber)) {
    return { ok: true, value: undefined };
  }
  if (!guest.firstName) {
    return refused('Enter the guest’s first name, or clear the guest fields to use the booking guest.');
  }
  const wrong = guestIssue(guest);
  return wrong ?? { ok: true, value: guestBody(guest) };
}
