/*
 * Checks how a policy rule travels from stored record to form and back to a payload, for both the
 * hotel's and the administrator's way of saving. Most cases start from one fresh form and change a
 * few fields, so the outcome can be traced to those fields. The last test covers which stored rule
 * marks a day.
 */
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import { ratePlanOf, roomCategoryOf } from '@/core/testing/records';
import {
  adminRulePayload,
  formOfRule,
  newRuleForm,
  ruleOfDay,
  rulePayload,
  type RuleForm,
} from './policy-rule-rules';

const rooms = [
  roomCategoryOf({ id: 'r1', roomType: 'Deluxe' }),
  roomCategoryOf({ id: 'r2', roomType: 'Suite' }),
];
/**
 * The plan belongs to r2 while a fresh form preselects r1, which shows where a payload takes its
 * room from.
 */
const plans = [ratePlanOf({ id: 'p2', name: 'Breakfast', roomId: 'r2' })];
const targets = { rooms, plans };
const fresh = newRuleForm(targets, '2025-12-20');

const stored: PolicyRule = {
  id: 'rule',
  roomId: 'r1',
  startDate: '2025-12-20',
  endDate: '2025-12-26',
  cancellationPolicy: 'non_refundable',
  cancellationHours: null,
  refundPercent: 0,
  cancellationDescription: 'Christmas',
  minStayNights: 2,
  maxAdvanceBookingDays: null,
  closedToArrival: true,
  isActive: true,
};

// A fresh form passes, so each row's change causes the refusal. The bare partial_refund row fails
// because the form still holds '100', above the 99 allowed.
test.each<[Partial<RuleForm>, string]>([
  [{ startDate: '' }, 'Dates required'],
  [{ endDate: '2025-12-19' }, 'Check dates'],
  [{ scope: 'room', roomId: 'of another hotel' }, 'Select a room'],
  [{ scope: 'rate_plan', ratePlanId: 'of another hotel' }, 'Select a rate plan'],
  [{ cancellationHours: '1.5' }, 'Cancellation deadline'],
  [{ cancellationHours: '24h' }, 'Cancellation deadline'],
  [{ cancellationPolicy: 'partial_refund' }, 'Refund percentage'],
  [{ cancellationPolicy: 'partial_refund', refundPercent: '0' }, 'Refund percentage'],
  [{ minAdvanceBookingDays: 'soon' }, 'Min advance must be a whole number.'],
  [{ maxStayNights: '0' }, 'Max stay must be at least 1 night.'],
  [{ minStayNights: '4', maxStayNights: '3' }, 'Max stay cannot be less than min stay.'],
  [{ minAdvanceBookingDays: '9', maxAdvanceBookingDays: '3' }, 'Max advance days cannot be less'],
])('%j is refused', (change, reason) => {
  const result = rulePayload({ ...fresh, ...change }, 'h1', targets);
  // Title and error are joined so that a row can match either; an accepted form gives an empty
  // text and fails.
  expect(result.ok ? '' : `${result.title} ${result.error}`).toContain(reason);
});

// Fields that the policy doesn't use are ignored: '7' percent still becomes 100 under free
// cancellation, and 'x' hours pass when nothing is refundable.
test.each<[Partial<RuleForm>, Partial<PolicyRule>]>([
  [{ refundPercent: '7' }, { cancellationHours: 24, refundPercent: 100, roomId: null, minStayNights: null }],
  [
    { cancellationPolicy: 'partial_refund', refundPercent: '99', cancellationHours: '0' },
    { cancellationHours: 0, refundPercent: 99 },
  ],
  [
    { cancellationPolicy: 'non_refundable', cancellationHours: 'x' },
    { cancellationHours: null, refundPercent: 0 },
  ],
  [{ scope: 'rate_plan' }, { ratePlanId: 'p2', roomId: 'r2' }],
])('%j is sent as %j', (change, fields) => {
  expect(rulePayload({ ...fresh, ...change }, 'h1', targets)).toMatchObject({ ok: true, value: fields });
});

test('an edited rule is sent whole, also what was emptied', () => {
  const form = formOfRule(stored, targets);
  const { id: _, ...unchanged } = stored;
  expect(rulePayload(form, 'h1', targets)).toMatchObject({ value: unchanged });

  // The form still holds r1 as its room, but the hotel scope must send null for it.
  const widened: RuleForm = { ...form, scope: 'hotel', cancellationDescription: ' ', minStayNights: '' };
  const emptied = { roomId: null, ratePlanId: null, cancellationDescription: null, minStayNights: null };
  expect(rulePayload(widened, 'h1', targets)).toMatchObject({ value: emptied });
  // With isNew false the nulls stay in the payload, which is what clears the stored values.
  expect(adminRulePayload(widened, 'h1', targets, false)).toMatchObject({
    value: { ...emptied, closedToArrival: true },
  });
});

test('the administrator’s rules refund what their terms say', () => {
  const terms = (change: Partial<RuleForm>, from = fresh) => {
    const result = adminRulePayload({ ...from, ...change }, 'h1', targets, true);
    return result.ok ? [result.value.cancellationHours, result.value.refundPercent] : result.error;
  };
  expect(terms({ cancellationPolicy: 'non_refundable' })).toEqual([null, 0]);
  // Emptied hours fall back to 24, and the fresh form's '100' is no partial share, so 50 is used.
  expect(terms({ cancellationPolicy: 'partial_refund', cancellationHours: '' })).toEqual([24, 50]);
  expect(terms({ cancellationPolicy: 'partial_refund', refundPercent: '30' })).toEqual([24, 30]);
  // The stored rule has null hours and 0 percent; the form shows 24 hours, and the new policy sets
  // 100 percent.
  expect(terms({ cancellationPolicy: 'free_cancellation' }, formOfRule(stored, targets))).toEqual([24, 100]);
  // A plan of another room category, no longer in the list.
  expect(terms({ scope: 'rate_plan', roomId: 'r1', ratePlanId: 'p1' })).toMatch(/^Rate plan is required/);
  const plain = adminRulePayload(fresh, 'h1', targets, true);
  expect(Object.keys(plain.ok ? plain.value : {})).not.toContain('cancellationDescription');
});

test('the first active rule in the list marks a day of its room category', () => {
  // The order matters: for r1 the inactive rule is passed over and the second wins before the
  // hotel-wide one is reached.
  const rules = [
    { ...stored, id: 'off', isActive: false },
    stored,
    { ...stored, id: 'whole hotel', roomId: null },
  ];
  const marks = (roomId: string, date: string) => ruleOfDay(rules, roomId, date)?.id;
  expect(marks('r1', '2025-12-26')).toBe('rule');
  expect(marks('r2', '2025-12-20')).toBe('whole hotel');
  expect(marks('r1', '2025-12-27')).toBeUndefined();
});
