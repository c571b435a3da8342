/*
 * Keeps the rules that set cancellation, stay and booking limits for a hotel, a room category or a
 * rate plan, and tells which terms apply to a stay. New and changed rules pass the same check
 * before anything is saved. The rules of all hotels share one list, so the functions here narrow
 * it to the given hotel before they find, change or delete one.
 */
import { z } from 'zod';
import type { EffectivePolicy } from '../../src/core/domain/bookings/booking';
import type { PolicyRule } from '../../src/core/domain/hotels/inventory';
import type { HotelRecord, Offer } from '../hotels/hotel-types';
import { hotelRecords, offerOf, usualOffer } from '../hotels/hotels';
import { effectivePolicy, policyRecords } from '../hotels/policies';
import { Failure, read, withId } from '../http';
import type { World } from '../world';

/**
 * Null is accepted as well as a missing value, so that a change can lift a limit.
 */
const limit = (least: number, message: string) =>
  z.number(message).int(message).min(least, message).nullish();
const MIN_STAY = 'Min stay must be at least 1 night.';
const MAX_STAY = 'Max stay must be at least 1 night.';
const ADVANCE = 'Days ahead must be whole numbers of 0 or more.';
const DATES = 'Select a start and end date for this rule.';

/**
 * The id and the hotel are not part of the input, so a request cannot set them. createRule
 * supplies isActive rather than a default here, so a change that leaves it out keeps the saved
 * value.
 */
const ruleInput = z.object({
  roomId: z.string().nullish(),
  ratePlanId: z.string().nullish(),
  startDate: z.iso.date(DATES),
  endDate: z.iso.date(DATES),
  cancellationPolicy: z.enum(['free_cancellation', 'partial_refund', 'non_refundable']),
  cancellationHours: limit(0, 'Enter the deadline in whole hours (0 or more).'),
  refundPercent: z.number().min(0).max(100, 'A refund is 100% at most.').optional(),
  cancellationDescription: z.string().trim().nullish(),
  minStayNights: limit(1, MIN_STAY),
  maxStayNights: limit(1, MAX_STAY),
  closedToArrival: z.boolean().optional(),
  closedToDeparture: z.boolean().optional(),
  minAdvanceBookingDays: limit(0, ADVANCE),
  maxAdvanceBookingDays: limit(0, ADVANCE),
  isActive: z.boolean().optional(),
});

/**
 * A new array, but with the saved rule objects in it: changing one changes the record, while
 * removing one from this array would not.
 */
export const rulesOf = (world: World, hotel: HotelRecord): PolicyRule[] =>
  policyRecords(world).rules.filter(({ hotelId }) => hotelId === hotel.id);

function checkRule(world: World, hotel: HotelRecord, rule: PolicyRule): void {
  const { rooms, plans } = hotelRecords(world);
  const { minStayNights, maxStayNights, minAdvanceBookingDays, maxAdvanceBookingDays } = rule;
  // Complains only when both limits are numbers; equal limits pass, and null or undefined means no
  // limit.
  const above = (least?: number | null, most?: number | null) =>
    typeof least === 'number' && typeof most === 'number' && least > most;
  const room = rooms.find(({ id }) => id === rule.roomId);
  const plan = plans.find(({ id }) => id === rule.ratePlanId);
  // The first reason in this order is the one reported; tests that don't apply leave a value that
  // the filter drops. An unknown room or plan has no hotelId and so fails like one from another
  // hotel. Dates compare as text because they are YYYY-MM-DD.
  const [reason] = [
    rule.startDate > rule.endDate && 'End date must be on or after the start date.',
    rule.roomId && room?.hotelId !== hotel.id && 'Choose the room category this rule applies to.',
    rule.ratePlanId && plan?.hotelId !== hotel.id && 'Choose the rate plan this rule applies to.',
    rule.roomId && plan && plan.roomId !== rule.roomId && 'This rate plan is for another room category.',
    above(minStayNights, maxStayNights) && 'Max stay cannot be less than min stay.',
    above(minAdvanceBookingDays, maxAdvanceBookingDays) &&
      'Max advance days cannot be less than min advance days.',
  ].filter((one) => typeof one === 'string' && one !== '');
  if (reason) throw new Failure(400, String(reason));
}

export function createRule(world: World, hotel: HotelRecord, input: Record<string, unknown>): PolicyRule {
  // The id and hotel come after the input, so they win over anything in it.
  const rule: PolicyRule = {
    isActive: true,
    ...read(ruleInput, input),
    id: world.id(),
    hotelId: hotel.id,
  };
  checkRule(world, hotel, rule);
  policyRecords(world).rules.push(rule);
  return rule;
}

export function changeRule(
  world: World,
  hotel: HotelRecord,
  id: string,
  input: Record<string, unknown>,
): PolicyRule {
  const rule = withId(rulesOf(world, hotel), id, 'Policy rule');
  const changes = read(ruleInput.partial(), input);
  // Checks a merged copy, so a refused change leaves the saved rule untouched. Moving only the end
  // date is still measured against the saved start date.
  checkRule(world, hotel, { ...rule, ...changes });
  // Writes into the saved object itself; no separate step puts it back in the list.
  return Object.assign(rule, changes);
}

export function deleteRule(world: World, hotel: HotelRecord, id: string): void {
  const { rules } = policyRecords(world);
  // indexOf needs the position in the shared list, not in the hotel's filtered one, and finds it
  // because both hold the same object.
  rules.splice(rules.indexOf(withId(rulesOf(world, hotel), id, 'Policy rule')), 1);
}

const staySchema = z.object({
  roomId: z.string('Please choose a room category.'),
  ratePlanId: z.string().optional(),
  checkInDate: z.iso.date('Please choose the check-in date.'),
  checkOutDate: z.iso.date('Please choose the check-out date.'),
});

/** The terms in force for a stay; without a plan, those of the room category and the hotel. */
export function policyFor(world: World, hotel: HotelRecord, input: Record<string, unknown>): EffectivePolicy {
  const { roomId, ratePlanId, ...dates } = read(staySchema, input);
  // At least one night is needed, so equal dates are refused too.
  if (dates.checkInDate >= dates.checkOutDate) throw new Failure(400, 'Check-out must be after check-in.');
  const room = withId(hotelRecords(world).rooms, roomId, 'Room category');
  const usual = usualOffer(world, room);
  // The usual offer comes with some plan's id and minimum stay, which are not terms of the room
  // category. They are replaced in a copy, so the offer itself stays as it is.
  const offer: Offer = ratePlanId
    ? offerOf(world, ratePlanId)
    : { ...usual, plan: { ...usual.plan, id: '', minNights: null } };
  // Both sides are checked: the room must be this hotel's, and the chosen plan must be for that
  // room.
  if (room.hotelId !== hotel.id || offer.room.id !== room.id) {
    throw new Failure(400, 'This rate plan is for another room category.');
  }
  return effectivePolicy(world, offer, dates);
}
