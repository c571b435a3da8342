import { z } from 'zod';
import { addDays, hotelDate, nightsOf } from '../dates';
import { Failure, read } from '../http';
import type { World } from '../world';

const count = z.coerce.number().int();

const staySchema = z
  .object({
    checkInDate: z.iso.date(),
    checkOutDate: z.iso.date(),
    numRooms: count.min(1).max(50).default(1),
    numAdults: count.min(1).max(200).default(2),
    numChildren: count.min(0).max(100).default(0),
    childAges: z.array(z.number().min(0).max(17)).default([]),
    childBeds: z.array(z.boolean().nullable()).default([]),
  })
  .transform(({ numChildren, childAges, childBeds, ...stay }) => ({
    ...stay,
    // A child whose age nobody has given yet counts as 5.
    children: Array.from({ length: numChildren }, (_, index) => ({
      age: childAges[index] ?? 5,
      ownBed: childBeds[index] ?? null,
    })),
  }));

/** The dates, rooms and party that somebody asks for. */
export type StayRequest = z.output<typeof staySchema>;

/** Refuses dates that nobody can book. The desk may still record who came yesterday. */
export function readStay(
  world: World,
  input: Record<string, unknown>,
  earliest = hotelDate(world.now()),
): StayRequest {
  const stay = read(staySchema, input);
  const nights = nightsOf(stay.checkInDate, stay.checkOutDate).length;
  if (nights === 0) throw new Failure(400, 'Check-out must be after check-in.');
  if (nights > 90) throw new Failure(400, 'A stay can have 90 nights at most.');
  if (stay.checkInDate < earliest) throw new Failure(400, 'Check-in is in the past.');
  return stay;
}

/** What is shown where nobody has chosen dates yet: two nights from tomorrow. */
export function usualStay(world: World): StayRequest {
  const today = hotelDate(world.now());
  return readStay(world, { checkInDate: addDays(today, 1), checkOutDate: addDays(today, 3) });
}
