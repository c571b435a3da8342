/*
 * Lays out the rooms of a hotel by night, with the block or stay that takes each night. `rackOf`
 * picks the stays that touch the period, orders them once and then fills in each active room.
 * `serviceStatus` is also used apart from the rack, wherever a room is sent to the staff.
 */
import type { Rack, RackNight, RackStay } from '../../src/ops/core/records/rack';
import type { ServiceStatus } from '../../src/ops/core/records/room';
import { nightsKept, staysOf, stayStatus, type BookedStay } from '../bookings/stays';
import { nightsOf } from '../dates';
import { businessDate } from '../hotels/business-day';
import { hotelRecords } from '../hotels/hotels';
import { blockOn, blocksOf, roomUnitsOf, type RoomUnitRecord } from '../hotels/room-units';
import type { World } from '../world';
import { fullName, guestOfStay } from './guests/guests';

/**
 * A block on the business date outweighs the room's own flag. The flag isn't changed by it and
 * counts again once the block is over.
 */
export function serviceStatus(world: World, unit: RoomUnitRecord): ServiceStatus {
  if (blockOn(world, unit.id, businessDate(world, unit.hotelId))) return 'out_of_order';
  return unit.outOfService ? 'out_of_service' : 'in_service';
}

function rackStay(world: World, one: BookedStay): RackStay {
  const { booking } = one.reservation;
  return {
    id: one.stay.id,
    status: stayStatus(one),
    guestName: fullName(guestOfStay(world, one)),
    arrivalDate: booking.checkInDate,
    departureDate: booking.checkOutDate,
  };
}

/** The rooms by night, up to `to`. Where somebody has left and another comes for the same night, it shows who comes. */
export function rackOf(world: World, hotelId: string, from: string, to: string): Rack {
  const dates = nightsOf(from, to);
  const { rooms: categories } = hotelRecords(world);
  // Both ends are half-open, so a stay kept until `from` is left out. Checked-out stays are sorted
  // last because the search for each night takes the first match.
  const stays = staysOf(world, hotelId)
    .map((one) => ({ one, kept: nightsKept(world, one), status: stayStatus(one) }))
    .filter(
      ({ kept, status }) => kept.from < to && kept.to > from && !['cancelled', 'no_show'].includes(status),
    )
    .sort((one, other) => Number(one.status === 'checked_out') - Number(other.status === 'checked_out'));
  const units = roomUnitsOf(world, hotelId)
    .filter(({ isActive }) => isActive)
    .map((unit) => {
      const own = stays.filter(({ one }) => one.stay.roomUnitId === unit.id);
      const blocks = blocksOf(world, unit.id);
      return {
        id: unit.id,
        number: unit.number,
        categoryName: categories.find(({ id }) => id === unit.roomId)?.roomType ?? '',
        roomId: unit.roomId,
        serviceStatus: serviceStatus(world, unit),
        housekeepingStatus: unit.housekeepingStatus,
        nights: dates.flatMap((date): RackNight[] => {
          // `endDate` is the first free night: a block from the 3rd to the 5th takes the 3rd and
          // 4th.
          const block = blocks.find(({ startDate, endDate }) => startDate <= date && endDate > date);
          const found = own.find(({ kept }) => kept.from <= date && kept.to > date);
          // Free nights are left out, so `nights` can be shorter than `dates` and has to be
          // matched by date, not by position.
          return block || found
            ? [{ date, blockId: block?.id ?? null, stay: found ? rackStay(world, found.one) : null }]
            : [];
        }),
      };
    });
  return { dates, units };
}
