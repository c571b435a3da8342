/*
 * Saves new room counts, prices, closures and minimum stays for a range of nights of one room
 * category. The request is parsed, its amounts rounded to two decimals, and then the room, its
 * rate plans and the range are checked before the nights are written one by one. These refusals
 * stand before the first write, so a refused request leaves the nights as they were.
 */
import { z } from 'zod';
import { nightsOf, weekday } from '../dates';
import type { HotelRecord, RoomRecord } from '../hotels/hotel-types';
import { hotelRecords } from '../hotels/hotels';
import { nightOf, setNight } from '../hotels/nights';
import { Failure, read, withId } from '../http';
import { toPaise } from '../money';
import type { World } from '../world';

const MOST_NIGHTS = 750;

/**
 * Optional but not nullable: a count can be left out or replaced, whereas null is refused.
 */
const count = (least: number, message: string) =>
  z.number(message).int(message).min(least, message).optional();
/**
 * The sign is checked before rounding: 5000.004 is saved as 5000, and 0 is refused. Null skips
 * both steps and stays null.
 */
const price = (message: string) => z.number(message).positive(message).transform(toPaise).nullable();
const charge = (name: string) => {
  const message = `${name} rate must be 0 or more (0 = free).`;
  return z.number(message).min(0, message).transform(toPaise).nullish();
};

/** A member that is left out changes nothing; null returns the nights to the plan's own figure. */
const updateInput = z.object({
  roomId: z.string(),
  startDate: z.iso.date('Enter the start and end dates as YYYY-MM-DD.'),
  endDate: z.iso.date('Enter the start and end dates as YYYY-MM-DD.'),
  daysOfWeek: z
    .array(z.number().int().min(0).max(6))
    .min(1, 'Choose at least one day of the week.')
    .optional(),
  totalRooms: count(0, 'Rooms must be a whole number of 0 or more.'),
  maintenanceRooms: count(0, 'OOO / Maintenance rooms must be a non-negative whole number.'),
  priceOverride: price('Room price must be more than 0. Clear it to use the plan rate.').optional(),
  extraAdultRateOverride: charge('Extra adult'),
  childWithBedRateOverride: charge('Child with bed'),
  childNoBedRateOverride: charge('Child without bed'),
  planPrices: z
    .array(z.object({ ratePlanId: z.string(), price: price('Meal plan prices must be more than 0.') }))
    .default([]),
  isClosed: z.boolean().optional(),
  minStayNights: count(1, 'Min stay must be at least 1 night.'),
});

type PlanPriceChanges = z.output<typeof updateInput>['planPrices'];

function planPricesAfter(
  world: World,
  room: RoomRecord,
  date: string,
  changes: PlanPriceChanges,
): Record<string, number> {
  // Starts from a copy of the prices already saved, so plans that the changes don't name keep
  // theirs. With {a: 4900, b: 6000} saved and null sent for b, {a: 4900} comes back.
  const prices = { ...nightOf(world, room.id, date).planPrices };
  for (const { ratePlanId, price: own } of changes) {
    if (own === null) delete prices[ratePlanId];
    else prices[ratePlanId] = own;
  }
  return prices;
}

/** Writes the nights of one room category, and tells how many there were. */
export function updateNights(world: World, hotel: HotelRecord, input: Record<string, unknown>): number {
  const update = read(updateInput, input);
  const { rooms, plans } = hotelRecords(world);
  const room = withId(rooms, update.roomId, 'Room category');
  if (room.hotelId !== hotel.id) throw new Failure(403, 'This room category belongs to another hotel.');
  const isOwnPlan = ({ ratePlanId }: { ratePlanId: string }) =>
    plans.some(({ id, roomId }) => id === ratePlanId && roomId === room.id);
  // One foreign plan refuses the whole request; an empty list passes.
  if (!update.planPrices.every(isOwnPlan)) {
    throw new Failure(400, 'One of these rate plans is for another room category.');
  }

  const range = nightsOf(update.startDate, update.endDate);
  // The end date is the morning after the last night: 14 to 15 March is one night, and equal dates
  // give none and are refused.
  if (range.length === 0) throw new Failure(400, 'The end date cannot be before the start date.');
  // Counts the whole range, before the weekdays are picked.
  if (range.length > MOST_NIGHTS) throw new Failure(400, 'Please change two years at a time at most.');
  // 0 is Sunday and 6 is Saturday; without a list of days the whole range is taken.
  const nights = range.filter((date) => update.daysOfWeek?.includes(weekday(date)) ?? true);
  for (const date of nights) {
    setNight(world, room.id, date, {
      totalRooms: update.totalRooms,
      maintenanceRooms: update.maintenanceRooms,
      isClosed: update.isClosed,
      minStayNights: update.minStayNights,
      price: update.priceOverride,
      extraAdultRate: update.extraAdultRateOverride,
      childWithBedRate: update.childWithBedRateOverride,
      childNoBedRate: update.childNoBedRateOverride,
      planPrices: planPricesAfter(world, room, date, update.planPrices),
    });
  }
  return nights.length;
}
