import { paiseOf } from '@/core/domain/amount';
import { guestBalance, label, money } from '@/core/format/display';
import type { Tone } from '@/core/ui/tones';
import type { AvailableRoom, GuestRequest, Stay, StayFolio, StayStatus } from '../../core/records/stay';

/** Where the forms of foreign guests are filed. */
export const FORM_C_PORTAL = 'indianfrro.gov.in';

/** On a single stay. The board, where a stay that falls away has to stand out, has tones of its own. */
export function stayTone(status: StayStatus): Tone {
  if (status === 'checked_in') return 'success';
  return status === 'reserved' ? 'info' : 'neutral';
}

export const guestOwes = (stay: Pick<Stay, 'folios'>): boolean => guestBalance(stay.folios) > 0;

/** For a guest who has paid more than is on the bill, as most do who paid ahead: it is rarely money to give back. */
export function creditText({ folios, booking }: Pick<Stay, 'folios' | 'booking'>): string | null {
  const balance = guestBalance(folios);
  if (balance >= 0) return null;
  return `The guest is ${money(-balance, booking?.currency)} in credit, not counting nights that the night audit hasn’t charged yet.`;
}

/** "Room 2", by its place in the booking. */
export const roomPlace = (roomIndex: Stay['roomIndex']): string => (roomIndex ? `Room ${roomIndex}` : 'Room');

/** "2 adult(s), 1 child(ren)" */
export const partyText = ({ adults, children }: Pick<Stay, 'adults' | 'children'>, between: string): string =>
  `${adults ?? 0} adult(s)${children ? `${between}${children} child(ren)` : ''}`;

/** The bills that the desk can take money on. */
export function payableFolios({ folios }: Pick<Stay, 'folios'>): StayFolio[] {
  return folios.filter(
    ({ type, status, balance }) => type === 'guest' && status === 'open' && paiseOf(balance) > 0,
  );
}

/** What helps where no room is offered. */
export const noRoomAdvice = (mayOverride: boolean) =>
  mayOverride
    ? 'Free up a room. Managers can add room numbers under Rooms setup.'
    : 'Free up a room, or ask a manager for an upgrade or a new room number.';

/** Better rooms than the booked ones are a supervisor's to give. */
export function offeredRooms(rooms: readonly AvailableRoom[], mayOverride: boolean): AvailableRoom[] {
  return rooms.filter(({ isUpgrade }) => mayOverride || !isUpgrade);
}

export const isOpenRequest = ({ status }: Pick<GuestRequest, 'status'>): boolean =>
  status === 'open' || status === 'in_progress';

export function requestTone(request: Pick<GuestRequest, 'status' | 'priority'>): Tone {
  if (!isOpenRequest(request)) return 'success';
  return ['high', 'urgent'].includes(request.priority) ? 'danger' : 'warning';
}

/** "Room 204 · Clean" */
export const roomText = ({ number, housekeepingStatus }: NonNullable<Stay['room']>): string =>
  `Room ${number} · ${label(housekeepingStatus)}`;
