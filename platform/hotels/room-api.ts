/*
 * Serves the room categories of hotels and lets whoever manages a hotel add, change and remove
 * them. New and changed categories are read through roomInput and then pass checkRoom, which
 * compares fields with each other and with the hotel's other categories, before the shared records
 * are touched. Removing a category takes its rate plans along, but is refused while active
 * numbered rooms still belong to it.
 */
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import { body, Failure, ID, ok, read, text, withId } from '../http';
import type { World } from '../world';
import { managedHotel, manages } from './hotel-access';
import type { RoomRecord } from './hotel-types';
import { hotelRecords } from './hotels';
import { roomUnitRecords } from './room-units';

const words = z.string().trim();
const count = (least: number, message: string) => z.number(message).int(message).min(least, message);
const charge = (name: string) => {
  const message = `${name} must be a number of 0 or more.`;
  return z.number(message).min(0, message).nullish();
};

/**
 * Upper case comes before the check, so inr passes as INR. The known codes are those of the
 * runtime's own Intl data.
 */
const currency = words
  .toUpperCase()
  .refine(
    (code) => Intl.supportedValuesOf('currency').includes(code),
    'We do not know this currency. Please use a code such as INR or USD.',
  );

const roomInput = z.object({
  roomType: words.min(1, 'Please give the room category a name.'),
  roomCode: words.toUpperCase().min(1, 'Please give the room category a code.'),
  description: words.optional(),
  bedType: words.optional(),
  maxOccupancy: count(1, 'Maximum occupancy must be a positive whole number.'),
  maxAdults: count(1, 'Max adults must be a positive whole number.'),
  maxChildren: count(0, 'Max children must be a whole number of 0 or more.').optional(),
  totalRooms: count(0, 'Total rooms must be a whole number of 0 or more.'),
  basePrice: z.number('Base price must be a number.').min(0, 'Base price cannot be negative.'),
  currency,
  extraBedAvailable: z.boolean().optional(),
  childrenAllowed: z.boolean().optional(),
  extraBedPrice: charge('Extra bed price'),
  extraAdultCharge: charge('Extra adult charge'),
  childWithBedCharge: charge('Child with bed charge'),
  childNoBedCharge: charge('Child without bed charge'),
  status: z.enum(['active', 'inactive', 'under_maintenance']).optional(),
});

export function roomRoutes(world: World): Hono {
  const routes = new Hono();

  // Needs the complete category, since a partial change can break a rule together with stored
  // values: lowering maxOccupancy to 2 fails while maxAdults is 3. Skipping its own id lets a
  // category keep its code. Codes are unique within one hotel, not across hotels.
  function checkRoom(room: RoomRecord): void {
    if (room.maxAdults > room.maxOccupancy) {
      throw new Failure(400, 'Max adults cannot exceed total maximum occupancy.');
    }
    const other = hotelRecords(world).rooms.find(
      ({ id, hotelId, roomCode }) => id !== room.id && hotelId === room.hotelId && roomCode === room.roomCode,
    );
    if (other) throw new Failure(409, `${other.roomType} already has the code ${other.roomCode}.`);
  }

  function managedRoom(c: Context): RoomRecord {
    const room = withId(hotelRecords(world).rooms, c.req.param('id') ?? '', 'Room category');
    managedHotel(world, c, room.hotelId);
    return room;
  }

  /** Guests see what is on sale, the owner every category. */
  routes.get('/rooms/hotel/:hotelId', (c) => {
    const { hotels, rooms } = hotelRecords(world);
    // For an unknown hotel this is undefined, no category matches, and the answer is an empty
    // list, not an error.
    const hotel = hotels.find(({ id }) => id === c.req.param('hotelId'));
    const isOwner = hotel !== undefined && manages(world.maybeSignedIn(c), hotel);
    return ok(
      c,
      rooms.filter(({ hotelId, status }) => hotelId === hotel?.id && (isOwner || status === 'active')),
    );
  });

  routes.get(`/rooms/${ID}`, (c) =>
    ok(c, withId(hotelRecords(world).rooms, c.req.param('id'), 'Room category')),
  );

  routes.post('/rooms', async (c) => {
    const input = await body(c);
    const hotel = managedHotel(world, c, input.hotelId);
    // The id and the hotel come after the input, so the request cannot set them.
    const room: RoomRecord = {
      maxChildren: 0,
      status: 'active',
      imageUrls: [],
      amenities: [],
      ...read(roomInput, input),
      id: world.id(),
      hotelId: hotel.id,
    };
    checkRoom(room);
    hotelRecords(world).rooms.push(room);
    return ok(c, room, 201);
  });

  routes.put(`/rooms/${ID}`, async (c) => {
    const room = managedRoom(c);
    const changes = read(roomInput.partial(), await body(c));
    // Checks a merged copy, so a refused change leaves the stored category as it was.
    checkRoom({ ...room, ...changes });
    return ok(c, Object.assign(room, changes));
  });

  /** Bookings hold their own copy of what was booked, so they outlive their category. */
  routes.delete(`/rooms/${ID}`, (c) => {
    const room = managedRoom(c);
    // Only active units hold a category back; one that was taken out of use does not.
    if (roomUnitRecords(world).units.some(({ roomId, isActive }) => roomId === room.id && isActive)) {
      throw new Failure(
        409,
        `${room.roomType} still has numbered rooms. Please remove them in Hotel Operations first.`,
      );
    }
    const { rooms, plans } = hotelRecords(world);
    rooms.splice(rooms.indexOf(room), 1);
    // Plans without their category could no longer be sold, so they go too. This sets a new array,
    // while rooms is changed in place.
    hotelRecords(world).plans = plans.filter(({ roomId }) => roomId !== room.id);
    return ok(c);
  });

  /** How many adults the price of a room covers that has no rate plan yet. */
  routes.get('/pricing-settings/hotels/:hotelId/occupancy', (c) => {
    managedHotel(world, c, text(c.req.param('hotelId')));
    // The same number that a new rate plan gets as its baseOccupancy in rate-plan-api.ts, so the
    // two should change together.
    return ok(c, { defaultIncludedAdults: 2 });
  });

  return routes;
}
