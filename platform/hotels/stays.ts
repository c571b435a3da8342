import { z } from 'zod';
import type { Booking, OfferedPaymentOption } from '../../src/core/domain/booking';
import type { Hotel, RatePlan, RoomCategory } from '../../src/core/domain/hotel';
import { addDays, hotelDate, nightsOf } from '../dates';
import { Failure } from '../http';
import type { Promotion } from './promotions';
import type { Order } from '../bookings/payments';
import type { World } from '../world';

type Held<Wire, Always extends keyof Wire> = Wire & { [Key in Always]-?: NonNullable<Wire[Key]> };

export interface HotelRecord extends Held<
  Hotel,
  'city' | 'state' | 'country' | 'starRating' | 'checkInTime' | 'imageUrls' | 'amenities' | 'currency'
> {
  featured: boolean;
  advancePaymentPercent: number;
  /** What a night from Friday to Sunday costs more, or less, in percent. */
  weekendPercent: number;
  /** Between Christmas and the new year. */
  festivePercent: number;
}

export interface RoomRecord extends Held<
  RoomCategory,
  'hotelId' | 'maxOccupancy' | 'maxAdults' | 'maxChildren' | 'totalRooms'
> {
  extraAdultCharge: number;
  childWithBedCharge: number;
  childNoBedCharge: number;
}

export interface PlanRecord extends Held<
  RatePlan,
  'hotelId' | 'roomId' | 'mealPlan' | 'cancellationPolicy' | 'cancellationDays' | 'baseOccupancy'
> {
  basePrice: number;
  refundPercent: number;
}

/** A booking with what the platform keeps to itself. */
export interface Reservation {
  booking: Held<
    Booking,
    | 'status'
    | 'checkInDate'
    | 'checkOutDate'
    | 'numRooms'
    | 'guestEmail'
    | 'hotelName'
    | 'createdAt'
    | 'metadata'
  > & { totalAmount: number; amountPaid: number };
  hotelId: string;
  roomId: string;
  /** Who booked while signed in. */
  accountId?: string;
  /** Proof for whoever booked without signing in. Only the reply to the booking itself carries it. */
  accessToken: string;
  idempotencyKey?: string;
  couponCode?: string;
  paymentOption: OfferedPaymentOption;
  deposit: number;
}

export interface Hold {
  id: string;
  token: string;
  accountId?: string;
  roomId: string;
  checkInDate: string;
  checkOutDate: string;
  numRooms: number;
  expiresAt: string;
}

/** Everything that the hotel side of the platform keeps. */
export interface Stays {
  world: World;
  hotels: HotelRecord[];
  rooms: RoomRecord[];
  plans: PlanRecord[];
  promotions: Promotion[];
  reservations: Reservation[];
  holds: Hold[];
  orders: Order[];
}

/** A plan with the room and the hotel it is sold for. */
export interface Offer {
  hotel: HotelRecord;
  room: RoomRecord;
  plan: PlanRecord;
}

export function withId<Item extends { id: string }>(items: Item[], id: string, what: string): Item {
  const item = items.find((one) => one.id === id);
  if (!item) throw new Failure(404, `${what} not found.`);
  return item;
}

export function offerOf(stays: Stays, planId: string): Offer {
  const plan = withId(stays.plans, planId, 'Rate plan');
  return {
    plan,
    room: withId(stays.rooms, plan.roomId, 'Room'),
    hotel: withId(stays.hotels, plan.hotelId, 'Hotel'),
  };
}

export function read<Output>(schema: z.ZodType<Output>, input: unknown): Output {
  const result = schema.safeParse(input);
  if (result.success) return result.data;
  const [issue] = result.error.issues;
  const where = issue?.code === 'invalid_type' ? `${issue.path.join('.')}: ` : '';
  throw new Failure(400, `${where}${issue?.message}`);
}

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

export type Stay = z.output<typeof staySchema>;

/** The stay and party of a request; refuses dates that nobody can book. */
export function readStay(world: World, input: Record<string, unknown>): Stay {
  const stay = read(staySchema, input);
  const nights = nightsOf(stay.checkInDate, stay.checkOutDate).length;
  if (nights === 0) throw new Failure(400, 'Check-out must be after check-in.');
  if (nights > 90) throw new Failure(400, 'A stay can have 90 nights at most.');
  if (stay.checkInDate < hotelDate(world.now())) throw new Failure(400, 'Check-in is in the past.');
  return stay;
}

/** What is shown where nobody has chosen dates yet: two nights from tomorrow. */
export function usualStay(world: World): Stay {
  const today = hotelDate(world.now());
  return readStay(world, { checkInDate: addDays(today, 1), checkOutDate: addDays(today, 3) });
}

/** How many rooms of a category are free in every night of the stay. */
export function freeRooms(
  { world, holds, reservations }: Stays,
  room: RoomRecord,
  stay: Pick<Stay, 'checkInDate' | 'checkOutDate'>,
): number {
  const now = world.now().toISOString();
  const taken = [
    ...holds.filter((hold) => hold.roomId === room.id && hold.expiresAt > now),
    ...reservations
      .filter(
        ({ roomId, booking }) =>
          roomId === room.id && booking.status !== 'cancelled' && booking.status !== 'no_show',
      )
      .map(({ booking }) => booking),
  ].filter((other) => other.checkInDate < stay.checkOutDate && other.checkOutDate > stay.checkInDate);
  return nightsOf(stay.checkInDate, stay.checkOutDate).reduce((free, night) => {
    const sold = taken
      .filter((other) => other.checkInDate <= night && other.checkOutDate > night)
      .reduce((sum, other) => sum + other.numRooms, 0);
    return Math.min(free, room.totalRooms - sold);
  }, room.totalRooms);
}

export function partyFits(room: RoomRecord, stay: Stay): boolean {
  return (
    stay.numAdults >= stay.numRooms &&
    stay.numAdults <= room.maxAdults * stay.numRooms &&
    stay.children.length <= room.maxChildren * stay.numRooms &&
    stay.numAdults + stay.children.length <= room.maxOccupancy * stay.numRooms
  );
}

/** Why the stay can't be booked under the plan, for the guest to read. */
export function restrictions(stays: Stays, { room, plan }: Offer, stay: Stay): string[] {
  const nights = nightsOf(stay.checkInDate, stay.checkOutDate).length;
  return [
    !partyFits(room, stay) && `${stay.numRooms} × ${room.roomType} does not fit your party`,
    nights < (plan.minNights ?? 1) && `This plan needs ${plan.minNights} nights or more`,
    nights > (plan.maxNights ?? Infinity) && `This plan allows ${plan.maxNights} nights at most`,
    freeRooms(stays, room, stay) < stay.numRooms && 'Sold out for these dates',
  ].filter((reason) => reason !== false);
}
