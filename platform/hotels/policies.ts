/*
 * Works out which terms and limits apply to an offer, from rules that hotels set for a span of
 * dates and from the rate plan beneath them. Everything rests on one ordered list of the rules for
 * a date, in which the first entry leads. From it come the cancellation terms, the days closed to
 * arrival or departure, and the reasons why a stay cannot be booked. Nothing here changes the
 * rules; each call reads them afresh.
 */
import type { EffectivePolicy } from '../../src/core/domain/bookings/booking';
import type { PolicyRule } from '../../src/core/domain/hotels/inventory';
import { hotelDate, nightsOf } from '../dates';
import { records, type World } from '../world';
import type { Offer } from './hotel-types';
import { nightOf } from './nights';
import { sampleRules } from './sample-inventory';

/** Terms and restrictions that hotels have set for some dates. */
export const policyRecords = records((world) => ({ rules: sampleRules(world) }));

interface Dates {
  checkInDate: string;
  checkOutDate: string;
}

/** The rules in force on a date, those of the plan before those of the room category before the hotel's. */
function rulesOn(world: World, { hotel, room, plan }: Offer, date: string): PolicyRule[] {
  const { rules } = policyRecords(world);
  if (rules.length === 0) return rules;
  // Both end dates are included, so a rule that starts and ends on the same date covers it. A rule
  // without `isActive` counts as active.
  const inForce = rules.filter(
    (rule) =>
      rule.hotelId === hotel.id && rule.isActive !== false && rule.startDate <= date && rule.endDate >= date,
  );
  // A rule that names a plan belongs to the first group only, even if it names a room as well, and
  // drops out when the plan is another. Within a group the order of the records stays.
  return [
    ...inForce.filter(({ ratePlanId }) => ratePlanId === plan.id),
    ...inForce.filter(({ ratePlanId, roomId }) => !ratePlanId && roomId === room.id),
    ...inForce.filter(({ ratePlanId, roomId }) => !ratePlanId && !roomId),
  ];
}

const sourceOf = ({ ratePlanId, roomId }: PolicyRule) =>
  ratePlanId ? 'rate_plan_rule' : roomId ? 'room_rule' : 'hotel_rule';

/** The most telling rule decides; a limit that it leaves open is the next one's, and in the end the plan's own. */
function stayLimits(world: World, offer: Offer, { checkInDate, checkOutDate }: Dates) {
  const rules = rulesOn(world, offer, checkInDate);
  // Tests for a number, so a limit of 0 counts as set. If the plan's rule leaves the minimum open
  // and the room's says 2, the answer is 2.
  const first = (
    key: 'minStayNights' | 'maxStayNights' | 'minAdvanceBookingDays' | 'maxAdvanceBookingDays',
  ) => rules.map((rule) => rule[key]).find((value) => typeof value === 'number');
  // The minimum is the stricter of two sources: 2 nights by rule and 3 by the night's own setting
  // make 3. Missing maximums become Infinity, which no stay exceeds. Departure is judged by the
  // rules of the check-out date, the rest by those of check-in.
  return {
    minNights: Math.max(
      first('minStayNights') ?? offer.plan.minNights ?? 1,
      nightOf(world, offer.room.id, checkInDate).minStayNights ?? 1,
    ),
    maxNights: first('maxStayNights') ?? offer.plan.maxNights ?? Infinity,
    minDaysAhead: first('minAdvanceBookingDays') ?? 0,
    maxDaysAhead: first('maxAdvanceBookingDays') ?? Infinity,
    closedToArrival: rules[0]?.closedToArrival ?? false,
    closedToDeparture: rulesOn(world, offer, checkOutDate)[0]?.closedToDeparture ?? false,
  };
}

export function effectivePolicy(world: World, offer: Offer, dates: Dates): EffectivePolicy {
  const { plan } = offer;
  const { minNights, closedToArrival, closedToDeparture } = stayLimits(world, offer, dates);
  const [rule] = rulesOn(world, offer, dates.checkInDate);
  // The terms come whole from the leading rule on the check-in date or whole from the plan, never
  // mixed. A plan counts in days, so 2 days become 48 hours. A refund of 0 in a rule is kept; only
  // a missing one gets the default.
  const terms = rule
    ? {
        source: sourceOf(rule),
        cancellationPolicy: rule.cancellationPolicy,
        cancellationHours: rule.cancellationHours ?? 0,
        refundPercent: rule.refundPercent ?? (rule.cancellationPolicy === 'non_refundable' ? 0 : 100),
        ...(rule.cancellationDescription && { cancellationDescription: rule.cancellationDescription }),
      }
    : {
        source: 'rate_plan',
        cancellationPolicy: plan.cancellationPolicy,
        cancellationHours: plan.cancellationDays * 24,
        refundPercent: plan.refundPercent,
      };
  return { ...terms, minStayNights: minNights, closedToArrival, closedToDeparture };
}

/** Whether nobody may arrive, or leave, on a day. */
export function closures(world: World, offer: Offer, date: string) {
  const [rule] = rulesOn(world, offer, date);
  return {
    closedToArrival: rule?.closedToArrival ?? false,
    closedToDeparture: rule?.closedToDeparture ?? false,
  };
}

/** What the hotel's rules say against the dates, for the guest to read. */
export function brokenLimits(world: World, offer: Offer, dates: Dates): string[] {
  const limits = stayLimits(world, offer, dates);
  const nights = nightsOf(dates.checkInDate, dates.checkOutDate).length;
  const daysAhead = nightsOf(hotelDate(world.now()), dates.checkInDate).length;
  // Each line gives a sentence or false, and the filter drops the false ones. An empty list means
  // that nothing speaks against the dates.
  return [
    nights < limits.minNights && `This plan needs ${limits.minNights} nights or more`,
    nights > limits.maxNights && `This plan allows ${limits.maxNights} nights at most`,
    limits.closedToArrival && 'Check-in is not possible on the first day',
    limits.closedToDeparture && 'Check-out is not possible on the last day',
    daysAhead < limits.minDaysAhead && `This stay must be booked ${limits.minDaysAhead} days ahead`,
    daysAhead > limits.maxDaysAhead && `This stay can be booked ${limits.maxDaysAhead} days ahead at most`,
  ].filter((reason) => reason !== false);
}
