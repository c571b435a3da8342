import type { OfflineResult } from '@/core/domain/bookings/offline-booking';
import type { Stay } from '../../core/records/stay';
import { roomPlace } from './stay-rules';

type RecordedStay = OfflineResult['stays'][number];

/** What comes next for a stay that has just been recorded, or read since. */
export function stayAction(
  recorded: RecordedStay,
  { linkedBookings }: OfflineResult,
  businessDate: string,
  now?: Pick<Stay, 'status' | 'room'>,
): { title: string; isDue: boolean } {
  const { bookingId, roomIndex, arrivalDate } = recorded;
  const roomNumber = now ? now.room?.number : recorded.roomNumber;
  const booking = linkedBookings.find(({ id }) => id === bookingId);
  let name = roomNumber ? `Room ${roomNumber}` : roomPlace(roomIndex);
  if (booking) {
    const { bookingReference, roomType } = booking;
    name = roomNumber
      ? `${name} · ${bookingReference}`
      : `${roomType || 'Room'} ${bookingReference} · ${roomPlace(roomIndex).toLowerCase()}`;
  }
  const isDue = arrivalDate === businessDate && (!now || now.status === 'reserved');
  const action = !isDue ? 'open stay' : roomNumber ? 'check in now' : 'assign & check in';
  return { title: `${name}: ${action}`, isDue };
}
