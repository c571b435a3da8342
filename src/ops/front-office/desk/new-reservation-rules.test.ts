import type { OfflineResult } from '@/core/domain/bookings/offline-booking';
import { stayAction } from './new-reservation-rules';

const linked = { id: 'b2', bookingReference: 'TLV-2', roomType: 'Family Suite' };
const result = { linkedBookings: [linked] } as unknown as OfflineResult;
const TODAY = '2026-12-25';

test.each([
  [{ bookingId: 'b2', roomNumber: '101', arrivalDate: TODAY }, 'Room 101 · TLV-2: check in now'],
  [
    { bookingId: 'b2', roomNumber: '', roomIndex: 2, arrivalDate: TODAY },
    'Family Suite TLV-2 · room 2: assign & check in',
  ],
  [{ bookingId: 'b1', roomNumber: '101', arrivalDate: '2026-12-26' }, 'Room 101: open stay'],
  [{ bookingId: 'b1', roomNumber: '', roomIndex: 1, arrivalDate: TODAY }, 'Room 1: assign & check in'],
])('%j', (stay, title) => {
  expect(stayAction({ id: 's', ...stay }, result, TODAY).title).toBe(title);
});
