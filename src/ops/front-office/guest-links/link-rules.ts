import { apiError, isUnanswered } from '@/core/api/api-error';
import type { RoomGuestAccess } from '../../core/records/guest-access';
import { roomPlace } from '../desk/stay-rules';

/** What goes out with a guest's link; `room` names it where a booking has several. */
export function invitation(link: string, property: string | null | undefined, room?: string): string {
  const at = room ? `${property || 'the hotel'} (${room})` : property || 'the hotel';
  return `Your stay at ${at}: ${link}\nOnly for you: anyone with this link can see your bill.`;
}

export function roomLabel({ roomNumber, roomIndex }: Pick<RoomGuestAccess, 'roomNumber' | 'roomIndex'>) {
  return roomNumber ? `Room ${roomNumber}` : `${roomPlace(roomIndex)} (unassigned)`;
}

/** Without an answer a new link may exist all the same, and nobody has seen its address. */
export function issueFailure(failure: unknown): string {
  const reason = apiError(failure);
  return isUnanswered(failure) ? `${reason} The earlier link may no longer work.` : reason;
}
