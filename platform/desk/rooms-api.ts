/*
 * Serves the staff routes for rooms, their blocks, the rack and the housekeeping board. Each route
 * names the permission it needs and works only on the property of the call. Routes that write read
 * their input, check it against the other rooms, guests and blocks, and only then change the
 * shared records and note it in the audit log. Rooms are sent through `wire`, which works out
 * their service status afresh.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { RoomCategorySummary, RoomUnit } from '../../src/ops/core/records/room';
import { guestsOfRoom } from '../bookings/stays';
import { nightsOf } from '../dates';
import { businessDate } from '../hotels/business-day';
import { hotelRecords } from '../hotels/hotels';
import { blocksOf, roomUnitRecords, roomUnitsOf, type RoomUnitRecord } from '../hotels/room-units';
import { body, Failure, ID, ok, read, withId } from '../http';
import { audit } from '../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../staff/ops-routes';
import { addTask } from '../staff/tasks';
import type { World } from '../world';
import { fullName, guestOfStay } from './guests/guests';
import { housekeepingBoard } from './housekeeping';
import { rackOf, serviceStatus } from './rack';
import { roomNumbers } from './room-number-list';

/**
 * Unlike a partial change, a missing value also becomes null here. Whoever changes a room has to
 * send its floor and wing again, or they are cleared.
 */
const place = z
  .string()
  .trim()
  .max(50)
  .nullish()
  .transform((value) => value || null);

/**
 * `number` is longer than a single room number needs, because it may hold a whole list for
 * `roomNumbers`.
 */
const newRooms = z.object({ roomId: z.string(), number: z.string().max(500), floor: place, wing: place });

const roomChange = z.object({
  roomId: z.string(),
  number: z.string().trim().min(1, 'Enter the room number.').max(20),
  isActive: z.boolean(),
  floor: place,
  wing: place,
  notes: z
    .string()
    .trim()
    .max(1000)
    .nullish()
    .transform((value) => value || null),
});

/**
 * `endDate` is the first night on which the room is free again.
 */
const newBlock = z.object({
  startDate: z.iso.date('Enter the dates as YYYY-MM-DD.'),
  endDate: z.iso.date('Enter the dates as YYYY-MM-DD.'),
  reason: z.string().trim().min(1, 'Say why the room is out of order.').max(255),
  createMaintenanceTask: z.boolean().default(false),
});

const MANY_NIGHTS = 100;

export function roomsRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  // `outOfService` isn't sent as it stands, because a block can outweigh it; the reader gets the
  // resulting status.
  const wire = (unit: RoomUnitRecord): RoomUnit => {
    const { hotelId: _, outOfService: __, ...members } = unit;
    return { ...members, serviceStatus: serviceStatus(world, unit) };
  };
  // The search covers only the rooms of the caller's property, so the id of another property's
  // room ends like an unknown one.
  const unitOf = (c: OpsCall) =>
    withId(roomUnitsOf(world, c.var.property.id), c.req.param('id') ?? '', 'Room');
  const categoriesOf = (hotelId: string) =>
    hotelRecords(world).rooms.filter((room) => room.hotelId === hotelId);

  // "12a" and "12A" count as the same number. A room that is being changed passes itself as `own`,
  // so that it can keep its number. Inactive rooms hold on to theirs as well.
  function checkNumberIsFree(hotelId: string, number: string, own?: RoomUnitRecord): void {
    const other = roomUnitsOf(world, hotelId).find(
      (unit) => unit !== own && unit.number.toLowerCase() === number.toLowerCase(),
    );
    if (other) throw new Failure(409, `There is a room ${other.number} already.`);
  }

  /** Whoever has the room now or later. */
  const nextGuest = (unit: RoomUnitRecord) =>
    guestsOfRoom(world, unit, { from: businessDate(world, unit.hotelId), to: '9999-12-31' })[0];

  routes.get('/rooms/rack', needs('rooms.view'), (c) => {
    const { from, to } = read(z.object({ from: z.iso.date(), to: z.iso.date() }), c.req.query());
    if (nightsOf(from, to).length > MANY_NIGHTS) {
      throw new Failure(400, `The rack shows ${MANY_NIGHTS} nights at most.`);
    }
    return ok(c, rackOf(world, c.var.property.id, from, to));
  });

  // `roomUnits` counts the active rooms entered one by one, `inventoryRooms` is the total set on
  // the category; the two can differ.
  routes.get('/rooms/categories', needs('rooms.view'), (c) =>
    ok(
      c,
      categoriesOf(c.var.property.id).map(({ id, roomType, totalRooms }): RoomCategorySummary => ({
        id,
        name: roomType,
        roomUnits: roomUnitsOf(world, c.var.property.id).filter((unit) => unit.roomId === id && unit.isActive)
          .length,
        inventoryRooms: totalRooms,
      })),
    ),
  );

  routes.get('/rooms', needs('rooms.view'), (c) => {
    const all = c.req.query('includeInactive') === 'true';
    // Numbers are compared by value, so room 9 comes before room 10.
    return ok(
      c,
      roomUnitsOf(world, c.var.property.id)
        .filter(({ isActive }) => all || isActive)
        .sort((one, other) => one.number.localeCompare(other.number, 'en', { numeric: true }))
        .map(wire),
    );
  });

  routes.post('/rooms', needs('rooms.manage'), async (c) => {
    const { roomId, number, ...where } = read(newRooms, await body(c));
    const hotelId = c.var.property.id;
    // Called only for its failure when the category doesn't belong to this property.
    withId(categoriesOf(hotelId), roomId, 'Room type');
    const numbers = roomNumbers(number);
    // All numbers are checked before the first room is added, so one that is taken stops the whole
    // list.
    for (const one of numbers) checkNumberIsFree(hotelId, one);
    const added = numbers.map((one): RoomUnitRecord => ({
      ...where,
      id: world.id(),
      hotelId,
      roomId,
      number: one,
      notes: null,
      isActive: true,
      housekeepingStatus: 'clean',
      outOfService: false,
    }));
    roomUnitRecords(world).units.push(...added);
    audit(c, 'rooms.created', { numbers });
    return ok(c, added.map(wire), 201);
  });

  routes.patch(`/rooms/${ID}`, needs('rooms.manage'), async (c) => {
    const unit = unitOf(c);
    const change = read(roomChange, await body(c));
    withId(categoriesOf(unit.hotelId), change.roomId, 'Room type');
    checkNumberIsFree(unit.hotelId, change.number, unit);
    // A guest stands in the way only if the room is closed or moves to another category. Number,
    // floor, wing and notes can change while somebody has it.
    const guest = nextGuest(unit);
    if (guest && (!change.isActive || change.roomId !== unit.roomId)) {
      throw new Failure(
        409,
        `Room ${unit.number} is assigned to ${fullName(guestOfStay(world, guest))}. Give them another room first.`,
      );
    }
    // `unit` is the stored record, so this saves the change. The audit entry after it carries the
    // new number.
    Object.assign(unit, change);
    audit(c, 'room.updated', { room: unit.number });
    return ok(c, wire(unit));
  });

  routes.put(`/rooms/${ID}/service-status`, needs('rooms.manage'), async (c) => {
    const unit = unitOf(c);
    const { status } = read(z.object({ status: z.enum(['in_service', 'out_of_service']) }), await body(c));
    // While a block lasts it decides the status, so a change of the flag would not show.
    if (serviceStatus(world, unit) === 'out_of_order') {
      throw new Failure(409, `Room ${unit.number} is out of order. Release the block instead.`);
    }
    unit.outOfService = status === 'out_of_service';
    audit(c, 'room.service_status', { room: unit.number, status });
    return ok(c, wire(unit));
  });

  routes.put(`/rooms/${ID}/housekeeping-status`, needs('housekeeping.update'), async (c) => {
    const unit = unitOf(c);
    const { status, note } = read(
      z.object({
        status: z.enum(['clean', 'dirty', 'inspected']),
        note: z.string().trim().max(500).optional(),
      }),
      await body(c),
    );
    unit.housekeepingStatus = status;
    // The note is kept only in this entry, not on the room.
    audit(c, 'room.housekeeping_status', { room: unit.number, status, note });
    return ok(c, wire(unit));
  });

  routes.get('/blocks', needs('rooms.view'), (c) => {
    // A block that ends today is left out, as its last night is over.
    const today = businessDate(world, c.var.property.id);
    return ok(
      c,
      roomUnitsOf(world, c.var.property.id)
        .flatMap(({ id }) => blocksOf(world, id))
        .filter(({ endDate }) => endDate > today)
        .sort((one, other) => one.startDate.localeCompare(other.startDate))
        .map(({ releasedAt: _, ...block }) => block),
    );
  });

  routes.post(`/rooms/${ID}/blocks`, needs('maintenance.manage'), async (c) => {
    const unit = unitOf(c);
    const { createMaintenanceTask, ...block } = read(newBlock, await body(c));
    const { startDate, endDate, reason } = block;
    // With equal dates the block would cover no night at all.
    if (endDate <= startDate) throw new Failure(400, 'The block must end after it starts.');
    if (startDate < businessDate(world, unit.hotelId)) {
      throw new Failure(400, 'The block can’t start before the business date.');
    }
    // Blocks may touch: one from the 3rd to the 5th leaves room for another from the 5th to the
    // 7th, since the first one's end isn't after the second one's start.
    if (blocksOf(world, unit.id).some((other) => other.startDate < endDate && other.endDate > startDate)) {
      throw new Failure(409, `Room ${unit.number} is out of order on some of these nights already.`);
    }
    // Guests have to be moved before a room can be blocked; the first one found is named in the
    // message.
    const [guest] = guestsOfRoom(world, unit, { from: startDate, to: endDate });
    if (guest) {
      throw new Failure(
        409,
        `Room ${unit.number} is taken by ${fullName(guestOfStay(world, guest))} on these nights. Give them another room first.`,
      );
    }
    const added = { ...block, id: world.id(), roomUnitId: unit.id, releasedAt: null };
    roomUnitRecords(world).blocks.push(added);
    // The task is made only after all checks have passed and the block is stored, so a refused
    // block leaves no task behind.
    if (createMaintenanceTask) {
      addTask(world, {
        hotelId: unit.hotelId,
        title: reason,
        type: 'maintenance',
        source: 'staff',
        priority: 'high',
        roomUnitId: unit.id,
      });
    }
    audit(c, 'room.blocked', { room: unit.number, startDate, endDate, reason });
    return ok(c, { ...block, id: added.id, roomUnitId: unit.id }, 201);
  });

  routes.post(`/blocks/${ID}/release`, needs('maintenance.manage'), (c) => {
    const units = roomUnitsOf(world, c.var.property.id);
    // A block knows only its room, so whether it belongs to this property is found out through the
    // property's rooms.
    const block = withId(
      roomUnitRecords(world).blocks.filter(({ roomUnitId }) => units.some(({ id }) => id === roomUnitId)),
      c.req.param('id'),
      'Block',
    );
    // Releasing a block again succeeds but changes nothing: the first time stays, and no second
    // audit entry is written.
    if (!block.releasedAt) {
      block.releasedAt = world.now().toISOString();
      audit(c, 'room.released', { room: units.find(({ id }) => id === block.roomUnitId)?.number });
    }
    return ok(c);
  });

  routes.get('/housekeeping/board', needs('housekeeping.view'), (c) =>
    ok(c, housekeepingBoard(world, c.var.property.id)),
  );

  return routes;
}
