/*
 * Puts together the housekeeping board of one hotel: its active rooms, with their state, guest,
 * arrival and open tasks, and a count of the states. The guests, arrivals and tasks are gathered
 * once and then matched to each room by its unit id.
 */
import type { HousekeepingBoard, HousekeepingRoom } from '../../src/ops/core/records/housekeeping';
import { arrivals, inHouse, stayStatus } from '../bookings/stays';
import { businessDate } from '../hotels/business-day';
import { hotelRecords } from '../hotels/hotels';
import { blockOn, roomUnitsOf } from '../hotels/room-units';
import { tasksOf } from '../staff/tasks';
import type { World } from '../world';

export function housekeepingBoard(world: World, hotelId: string): HousekeepingBoard {
  const day = businessDate(world, hotelId);
  const guests = inHouse(world, hotelId);
  // Somebody who came today and has checked in is no arrival any more; their room shows as
  // occupied.
  const coming = arrivals(world, hotelId).filter((one) => stayStatus(one) === 'reserved');
  const tasks = tasksOf(world, hotelId).filter(
    ({ status }) => status !== 'verified' && status !== 'cancelled',
  );
  const { rooms: categories } = hotelRecords(world);
  const rooms = roomUnitsOf(world, hotelId)
    .filter(({ isActive }) => isActive)
    .map((unit): HousekeepingRoom => {
      // A block hides the guest in `occupancy`, but `currentStay` is still filled.
      const guest = guests.find(({ stay }) => stay.roomUnitId === unit.id);
      return {
        id: unit.id,
        number: unit.number,
        categoryName: categories.find(({ id }) => id === unit.roomId)?.roomType ?? '',
        floor: unit.floor,
        housekeepingStatus: unit.housekeepingStatus,
        occupancy: blockOn(world, unit.id, day) ? 'blocked' : guest ? 'occupied' : 'vacant',
        currentStay: guest ? { departureDate: guest.reservation.booking.checkOutDate } : null,
        arrivalToday: coming.some(({ stay }) => stay.roomUnitId === unit.id),
        tasks: tasks
          .filter(({ roomUnitId }) => roomUnitId === unit.id)
          .map(({ status, title }) => ({ status, title })),
      };
    });
  const summary: HousekeepingBoard['summary'] = {};
  // Each room counts twice, once for each state: two clean rooms, one of them occupied, give clean
  // 2, occupied 1, vacant 1. States without rooms are missing, not 0.
  for (const state of rooms.flatMap(({ housekeepingStatus, occupancy }) => [housekeepingStatus, occupancy])) {
    summary[state] = (summary[state] ?? 0) + 1;
  }
  return { rooms, summary };
}
