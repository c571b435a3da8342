import type { DeskDashboard } from '../../src/ops/core/records/stay';
import { arrivals, departures, inHouse, stayStatus } from '../bookings/stays';
import { businessDate } from '../hotels/business-day';
import { hotelRecords } from '../hotels/hotels';
import { blockOn, roomUnitsOf } from '../hotels/room-units';
import { tasksOf } from '../staff/tasks';
import type { World } from '../world';

/** The day in figures. */
export function deskDashboard(world: World, hotelId: string): DeskDashboard {
  const day = businessDate(world, hotelId);
  const arriving = arrivals(world, hotelId);
  const guests = inHouse(world, hotelId);
  const units = roomUnitsOf(world, hotelId).filter(({ isActive }) => isActive);
  const occupied = units.filter(({ id }) => guests.some(({ stay }) => stay.roomUnitId === id));
  const blocked = units.filter(({ id }) => blockOn(world, id, day));
  const count = (status: string) => units.filter((unit) => unit.housekeepingStatus === status).length;
  const forSale = hotelRecords(world)
    .rooms.filter((room) => room.hotelId === hotelId)
    .reduce((sum, room) => sum + room.totalRooms, 0);
  return {
    arrivals: {
      total: arriving.length,
      pending: arriving.filter((one) => stayStatus(one) === 'reserved').length,
    },
    departures: { total: departures(world, hotelId).length },
    inHouse: guests.length,
    occupancyPercent: Math.round((guests.length / Math.max(1, forSale)) * 100),
    openTasks: tasksOf(world, hotelId).filter(({ status }) => status === 'open' || status === 'in_progress')
      .length,
    rooms: {
      total: units.length,
      occupied: occupied.length,
      vacant: units.filter((unit) => !occupied.includes(unit) && !blocked.includes(unit)).length,
      dirty: count('dirty'),
      inspected: count('inspected'),
      blocked: blocked.length,
    },
  };
}
