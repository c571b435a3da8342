/*
 * Turns policy rules into editable forms and forms back into payloads, and finds the rule that
 * applies to a day. newRuleForm gives the defaults, which formOfRule also uses to fill gaps in a
 * stored rule. On saving, rulePayload or adminRulePayload resolves the chosen room or plan against
 * the hotel's targets and returns either a payload or a refusal with its message. Both leave the
 * refund share to refundOf, so it follows the policy in the same way. The functions keep no state.
 */
import type { CancellationPolicy } from '@/core/domain/enums';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import type { PolicyRule, PolicyRulePayload } from '@/core/domain/hotels/inventory';
import { addDaysToDateString } from '@/core/format/dates';
import { leadingNumberOf, wholeNumber } from '@/core/format/number-text';
import { refuse, type Refusal } from './bulk-edit-rules';

// Rules that override cancellation terms and stay limits on some dates, both ends included.

type RuleScope = 'hotel' | 'room' | 'rate_plan';

/**
 * The plan is tested first because a rate plan's rule carries a roomId as well and would otherwise
 * pass for a room rule.
 */
export function ruleScope({ roomId, ratePlanId }: Pick<PolicyRule, 'roomId' | 'ratePlanId'>): RuleScope {
  if (ratePlanId) return 'rate_plan';
  return roomId ? 'room' : 'hotel';
}

/** The first that binds a room category on a date. A rate plan's rule names the plan's category too. */
export function ruleOfDay(
  rules: readonly PolicyRule[],
  roomId: string,
  date: string,
): PolicyRule | undefined {
  // Dates in the form YYYY-MM-DD sort as text in calendar order, so plain comparison works and
  // both ends count. A rule without a roomId fits each category, so the list's order decides
  // between it and a narrower one.
  return rules.find(
    (rule) =>
      rule.isActive &&
      rule.startDate <= date &&
      rule.endDate >= date &&
      (!rule.roomId || rule.roomId === roomId),
  );
}

/** Numbers as typed. */
export interface RuleForm {
  /**
   * Decides which of the two ids below counts; the other may keep a preselected value that a
   * payload must not use.
   */
  scope: RuleScope;
  roomId: string;
  ratePlanId: string;
  startDate: string;
  endDate: string;
  cancellationPolicy: CancellationPolicy;
  cancellationHours: string;
  refundPercent: string;
  cancellationDescription: string;
  minStayNights: string;
  maxStayNights: string;
  minAdvanceBookingDays: string;
  maxAdvanceBookingDays: string;
  closedToArrival: boolean;
  closedToDeparture: boolean;
  isActive: boolean;
}

/** What a hotel has that a rule can be for. An id from elsewhere counts as none. */
export interface RuleTargets {
  rooms: readonly RoomCategory[];
  plans: readonly RatePlan[];
}

/**
 * Covers 7 dates: a start on 2025-12-20 ends on 2025-12-26. The first room and plan are
 * preselected even though the scope is the hotel, so switching the scope has a choice ready.
 * Without rooms or plans the id is empty.
 */
export function newRuleForm({ rooms, plans }: RuleTargets, startDate: string): RuleForm {
  return {
    scope: 'hotel',
    roomId: rooms[0]?.id ?? '',
    ratePlanId: plans[0]?.id ?? '',
    startDate,
    endDate: addDaysToDateString(startDate, 6),
    cancellationPolicy: 'free_cancellation',
    cancellationHours: '24',
    refundPercent: '100',
    cancellationDescription: '',
    minStayNights: '',
    maxStayNights: '',
    minAdvanceBookingDays: '',
    maxAdvanceBookingDays: '',
    closedToArrival: false,
    closedToDeparture: false,
    isActive: true,
  };
}

export function formOfRule(rule: PolicyRule, targets: RuleTargets): RuleForm {
  const fresh = newRuleForm(targets, rule.startDate);
  // Compares with null rather than testing for truth, so a stored 0 is shown as '0' and not
  // replaced by the default.
  const text = (value: number | null | undefined, missing = '') => (value == null ? missing : String(value));
  const scope = ruleScope(rule);
  const policy = rule.cancellationPolicy || 'free_cancellation';
  // The rule's own ids are kept even if the targets no longer have them. rulePayload then refuses
  // the form when its scope needs such an id, instead of moving the rule to another room or plan.
  return {
    scope,
    roomId: scope === 'hotel' ? fresh.roomId : (rule.roomId ?? ''),
    ratePlanId: rule.ratePlanId || fresh.ratePlanId,
    startDate: rule.startDate,
    endDate: rule.endDate,
    cancellationPolicy: policy,
    cancellationHours: text(rule.cancellationHours, '24'),
    refundPercent: text(rule.refundPercent, policy === 'non_refundable' ? '0' : '100'),
    cancellationDescription: rule.cancellationDescription ?? '',
    minStayNights: text(rule.minStayNights),
    maxStayNights: text(rule.maxStayNights),
    minAdvanceBookingDays: text(rule.minAdvanceBookingDays),
    maxAdvanceBookingDays: text(rule.maxAdvanceBookingDays),
    closedToArrival: !!rule.closedToArrival,
    closedToDeparture: !!rule.closedToDeparture,
    isActive: !!rule.isActive,
  };
}

export type RuleResult = { ok: true; value: PolicyRulePayload } | Refusal;

/** A whole number of 0 or more, null for a blank text, NaN for any other. */
const countIn = (text: string) => (text.trim() ? (wholeNumber(text) ?? NaN) : null);

/**
 * The order decides which faulty limit is reported first. The literal names serve both as keys of
 * the form and as the field named in the refusal.
 */
const LIMITS = [
  ['minStayNights', 'Min stay'],
  ['maxStayNights', 'Max stay'],
  ['minAdvanceBookingDays', 'Min advance'],
  ['maxAdvanceBookingDays', 'Max advance'],
] as const;

/** The whole rule, so that a save also takes away what was emptied. */
export function rulePayload(form: RuleForm, hotelId: string, { rooms, plans }: RuleTargets): RuleResult {
  const { scope, startDate, endDate, cancellationPolicy } = form;
  // The fixed width is what lets the comparison of the two texts below stand for a comparison of
  // dates.
  const isDate = (text: string) => /^\d{4}-\d{2}-\d{2}$/.test(text);
  if (!isDate(startDate) || !isDate(endDate)) {
    return refuse('Dates required', 'Select a start and end date for this rule.');
  }
  if (startDate > endDate) return refuse('Check dates', 'End date must be on or after the start date.');

  // Each lookup runs only for its own scope, so at most one of room and plan is set and a leftover
  // id in the form has no effect.
  const room = scope === 'room' ? rooms.find(({ id }) => id === form.roomId) : undefined;
  const plan = scope === 'rate_plan' ? plans.find(({ id }) => id === form.ratePlanId) : undefined;
  if (scope === 'room' && !room) {
    return refuse('Select a room', 'Choose the room category this rule applies to.');
  }
  if (scope === 'rate_plan' && !plan) {
    return refuse('Select a rate plan', 'Choose the rate plan this rule applies to.');
  }

  const hours = countIn(form.cancellationHours);
  const isFinal = cancellationPolicy === 'non_refundable';
  // Zero hours are valid, so null and NaN are tested by name. A non-refundable rule skips the
  // check because its hours are sent as null whatever was typed.
  if (!isFinal && (hours === null || Number.isNaN(hours))) {
    return refuse(
      'Cancellation deadline',
      'Enter the deadline in whole hours (0 or more).',
      'cancellationHours',
    );
  }
  const percent = countIn(form.refundPercent) ?? 0;
  // NaN fails both comparisons, so the negated range refuses it too; testing for below 1 or above
  // 99 would let it through.
  if (cancellationPolicy === 'partial_refund' && !(percent >= 1 && percent <= 99)) {
    return refuse(
      'Refund percentage',
      'Enter a refund between 1 and 99%. Use Free Cancellation for 100% or Non-Refundable for 0%.',
      'refundPercent',
    );
  }

  for (const [name, label] of LIMITS) {
    // A blank limit gives null, which is not NaN and passes as no limit. After this loop the four
    // counts below are null or whole numbers.
    if (Number.isNaN(countIn(form[name]))) {
      return refuse('Check values', `${label} must be a whole number.`, name);
    }
  }
  const minStay = countIn(form.minStayNights);
  const maxStay = countIn(form.maxStayNights);
  const minAdvance = countIn(form.minAdvanceBookingDays);
  const maxAdvance = countIn(form.maxAdvanceBookingDays);
  // A missing side means no limit, so nothing can conflict with it. Equal values pass: a stay of
  // exactly 3 nights may be both least and most.
  const isAbove = (least: number | null, most: number | null) =>
    least !== null && most !== null && least > most;
  // Zero is refused for stays but allowed for the advance days, which have no such check.
  if (minStay === 0) return refuse('Check values', 'Min stay must be at least 1 night.', 'minStayNights');
  if (maxStay === 0) return refuse('Check values', 'Max stay must be at least 1 night.', 'maxStayNights');
  if (isAbove(minStay, maxStay))
    return refuse('Check values', 'Max stay cannot be less than min stay.', 'maxStayNights');
  if (isAbove(minAdvance, maxAdvance)) {
    return refuse(
      'Check values',
      'Max advance days cannot be less than min advance days.',
      'maxAdvanceBookingDays',
    );
  }

  // A rate plan's rule takes its roomId from the plan, not from the form: plan p2 of room r2 is
  // sent with r2 even if the form holds r1. For the hotel scope both ids are null.
  return {
    ok: true,
    value: {
      hotelId,
      roomId: (room?.id ?? plan?.roomId) || null,
      ratePlanId: plan?.id ?? null,
      startDate,
      endDate,
      cancellationPolicy,
      cancellationHours: isFinal ? null : hours,
      refundPercent: refundOf(cancellationPolicy, percent),
      cancellationDescription: form.cancellationDescription.trim() || null,
      minStayNights: minStay,
      maxStayNights: maxStay,
      minAdvanceBookingDays: minAdvance,
      maxAdvanceBookingDays: maxAdvance,
      closedToArrival: form.closedToArrival,
      closedToDeparture: form.closedToDeparture,
      isActive: form.isActive,
    },
  };
}

/**
 * The administrator's form has fewer fields and checks less; what it doesn't show stays as it is. A new rule leaves out
 * what is blank.
 */
export function adminRulePayload(
  form: RuleForm,
  hotelId: string,
  { rooms, plans }: RuleTargets,
  isNew: boolean,
): RuleResult {
  const { scope, cancellationPolicy } = form;
  if (!hotelId) return refuse('Error', 'Please select a hotel.');
  // Unlike in rulePayload, a rate plan's rule needs a listed room here too, and its id comes from
  // the form rather than from the plan.
  const room = scope === 'hotel' ? undefined : rooms.find(({ id }) => id === form.roomId);
  if (scope !== 'hotel' && !room) {
    return refuse('Error', 'Room category is required for room-scoped policy rules.');
  }
  const plan = scope === 'rate_plan' ? plans.find(({ id }) => id === form.ratePlanId) : undefined;
  if (scope === 'rate_plan' && !plan) {
    return refuse('Error', 'Rate plan is required for rate-plan-scoped policy rules.');
  }

  // The test is on the text, so '0' is read as typed and does not turn into the default of 24.
  const hours = form.cancellationHours ? leadingNumberOf(form.cancellationHours) : 24;
  const partial = Number(form.refundPercent);
  // Gathers the fields that may be null, so that one step can decide whether their nulls are sent.
  const blanks = {
    roomId: room?.id ?? null,
    ratePlanId: plan?.id ?? null,
    cancellationDescription: form.cancellationDescription.trim() || null,
    minStayNights: countIn(form.minStayNights),
    maxStayNights: countIn(form.maxStayNights),
    minAdvanceBookingDays: countIn(form.minAdvanceBookingDays),
    maxAdvanceBookingDays: countIn(form.maxAdvanceBookingDays),
  };
  // An edit sends the nulls, which clear what was emptied; a new rule drops those keys. A limit of
  // 0 is not null and is kept in both cases.
  const sent = isNew ? Object.entries(blanks).filter(([, value]) => value !== null) : Object.entries(blanks);
  // A share outside 1 to 99, or one that is no number, becomes 50 instead of being refused: '30'
  // stays 30, '100' gives 50. This matters for a partial refund alone, as refundOf ignores the
  // share otherwise.
  return {
    ok: true,
    value: {
      hotelId,
      startDate: form.startDate,
      endDate: form.endDate,
      cancellationPolicy,
      cancellationHours: cancellationPolicy === 'non_refundable' || hours === null ? null : Math.trunc(hours),
      refundPercent: refundOf(cancellationPolicy, partial >= 1 && partial <= 99 ? partial : 50),
      closedToArrival: form.closedToArrival,
      closedToDeparture: form.closedToDeparture,
      isActive: form.isActive,
      ...Object.fromEntries(sent),
    },
  };
}

/** Only a partial refund has a share of its own. */
function refundOf(policy: CancellationPolicy, partial: number): number {
  // The policy outranks the share, so a percentage left in the form from an earlier choice can't
  // reach the payload.
  if (policy === 'non_refundable') return 0;
  return policy === 'partial_refund' ? partial : 100;
}
