import type { OfflineResult } from '@/core/domain/bookings/offline-booking';

type RecordedStay = NonNullable<OfflineResult['stays']>[number];

/** What comes next for a stay that has just been recorded. */
export function stayAction(
  { bookingId, roomNumber, roomIndex, arrivalDate }: RecordedStay,
  { linkedBookings = [] }: OfflineResult,
  businessDate: string,
): { title: string; isDue: boolean } {
  const booking = linkedBookings.find(({ id }) => id === bookingId);
  let name = `Room ${roomNumber || roomIndex}`;
  if (booking) {
    const { bookingReference, roomType } = booking;
    name = roomNumber
      ? `${name} · ${bookingReference}`
      : `${roomType || 'Room'} ${bookingReference} · room ${roomIndex}`;
  }
  const isDue = arrivalDate === businessDate;
  const action = !isDue ? 'open stay' : roomNumber ? 'check in now' : 'assign & check in';
  return { title: `${name}: ${action}`, isDue };
}
