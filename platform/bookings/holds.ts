import { Hono } from 'hono';
import { z } from 'zod';
import { hotelRecords } from '../hotels/hotels';
import { body, Failure, ok, read, withId } from '../http';
import type { World } from '../world';
import { freeRooms } from './availability';
import type { Hold } from './booking-types';
import { bookingRecords } from './bookings';
import { readStay } from './stay-request';

const holdRequest = z.object({
  roomId: z.string(),
  holdDurationMinutes: z.number().min(1).max(15).default(15),
});

const sameStay = (one: Omit<Hold, 'id' | 'token' | 'expiresAt'>, other: typeof one) =>
  one.roomId === other.roomId &&
  one.checkInDate === other.checkInDate &&
  one.checkOutDate === other.checkOutDate &&
  one.numRooms === other.numRooms;

/** The live hold that a booking is made on. */
export function holdFor(
  world: World,
  id: string,
  token: string | undefined,
  wanted: Omit<Hold, 'id' | 'token' | 'expiresAt'>,
): Hold {
  const hold = bookingRecords(world).holds.find((one) => one.id === id && one.token === token);
  if (!hold || hold.expiresAt <= world.now().toISOString()) {
    throw new Failure(410, 'Your hold on the room has expired. Please hold it again.');
  }
  if (!sameStay(hold, wanted)) throw new Failure(409, 'The hold is for another room or other dates.');
  return hold;
}

export function holdRoutes(world: World): Hono {
  const routes = new Hono();

  routes.post('/inventory/lock', async (c) => {
    const input = await body(c);
    const { holds } = bookingRecords(world);
    const { roomId, holdDurationMinutes } = read(holdRequest, input);
    const { checkInDate, checkOutDate, numRooms } = readStay(world, input);
    const room = withId(hotelRecords(world).rooms, roomId, 'Room');
    const accountId = world.maybeSignedIn(c)?.id;
    const now = world.now();
    const expiresAt = new Date(now.getTime() + holdDurationMinutes * 60_000).toISOString();
    const wanted = { accountId, roomId, checkInDate, checkOutDate, numRooms };

    // The same guest asking again gets more time, even when no other room is left.
    let hold = holds.find(
      (one) =>
        accountId &&
        one.accountId === accountId &&
        one.expiresAt > now.toISOString() &&
        sameStay(one, wanted),
    );
    if (hold) {
      hold.expiresAt = expiresAt;
    } else {
      if (freeRooms(world, room, wanted) < numRooms) {
        throw new Failure(409, `${room.roomType} has just sold out for these dates.`);
      }
      hold = { ...wanted, id: `H-${world.id().slice(0, 8).toUpperCase()}`, token: world.id(), expiresAt };
      holds.push(hold);
    }
    return ok(c, { holdId: hold.id, holdToken: hold.token, expiresAt }, 201);
  });

  routes.post('/inventory/release-lock', async (c) => {
    const { holdId, holdToken } = await body(c);
    const { holds } = bookingRecords(world);
    const index = holds.findIndex(({ id, token }) => id === holdId && token === holdToken);
    if (index >= 0) holds.splice(index, 1);
    return ok(c);
  });

  return routes;
}
