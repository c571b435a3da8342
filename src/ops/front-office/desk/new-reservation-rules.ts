import type { OfflineResult } from '@/core/domain/bookings/offline-booking';
import { roomPlace } from './stay-rules';

type RecordedStay = OfflineResult['stays'][number];

/** What comes next for a stay that has just been recorded. */
export function stayAction(
  { bookingId, roomNumber, roomIndex, arrivalDate }: RecordedStay,
  { linkedBookings }: OfflineResult,
  businessDate: string,
): { title: string; isDue: boolean } {
  const booking = linkedBookings.find(({ id }) => id === bookingId);
  let name = roomNumber ? `Room ${roomNumber}` : roomPlace(roomIndex);
  if (booking) {
    const { bookingReference, roomType } = booking;
    name = roomNumber
      ? `${name} · ${bookingReference}`
      : `${roomType || 'Room'} ${bookingReference} · ${roomPlace(roomIndex).toLowerCase()}`;
  }
  const isDue = arrivalDate === businessDate;
  const action = !isDue ? 'open stay' : roomNumber ? 'check in now' : 'assign & check in';
  return { title: `${name}: ${action}`, isDue };
}
