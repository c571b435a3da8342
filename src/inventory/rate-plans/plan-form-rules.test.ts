import { ratePlanOf, roomCategoryOf } from '@/core/testing/records';
import {
  changedRoom,
  extraGuestsText,
  formOfPlan,
  keptDespiteRemoval,
  NEW_PLAN,
  planPayload,
  planRate,
  type PlanForm,
} from './plan-form-rules';

const room = (basePrice: number | string, more = {}) =>
  roomCategoryOf({ id: 'room', roomType: 'Courtyard', currency: 'INR', basePrice, ...more });
const plan = ratePlanOf({ id: 'plan', roomId: 'room', name: 'Breakfast', basePrice: '2800.00' });
const filled: PlanForm = { ...NEW_PLAN, roomId: 'room', name: ' Breakfast ' };

test.each([
  [2499, 'percentage', '15', 2873.85],
  [2500, 'percentage', '-10', 2250],
  ['2500.00', 'fixed', '350', 2850],
  [1999, 'percentage', '7.5', 2148.92],
  [2500, 'percentage', '15%', 2875],
  [2500, 'fixed', '1,350', 3850],
  [2500, 'fixed', '−1,200', 1300],
  [2500, 'percentage', '−10', 2250],
  [2500, 'fixed', 'abc', 2500],
  [2500, 'fixed', '1e999', 2500],
] as const)('a room at %s, %s %s: %s', (base, adjustmentMode, adjustment, rate) => {
  expect(planRate({ ...filled, adjustmentMode, adjustment }, [room(base)])).toBe(rate);
});

test('what a request leaves out is told to be there still', () => {
  const saved = formOfPlan({ ...plan, baseOccupancy: 3 }, [room(2500)]);
  const edited = { baseOccupancy: ' ', includedChildren: '', extraAdultCharge: '' };
  expect(keptDespiteRemoval(edited, saved)).toEqual(['Included adults']);
});

test('an edited plan opens with its stored rate', () => {
  const form = formOfPlan(plan, [room(2500)]);
  expect(form).toMatchObject({ adjustmentMode: 'fixed', adjustment: '300', isActive: true });
  expect(planRate(form, [room(2500)])).toBe(2800);
  // Terms that the plan doesn't have are not given to it by a new name.
  expect(planPayload(form, [room(2500)])).toMatchObject({ value: { cancellationPolicy: undefined } });
});

test.each<[Partial<PlanForm>, string]>([
  [{ name: ' ' }, 'Please enter a Rate Plan name.'],
  [{ roomId: 'other' }, 'Please select the room type this plan prices.'],
  [{ adjustment: '-100' }, 'The adjusted nightly rate must be greater than zero.'],
  [
    { adjustmentMode: 'fixed', adjustment: '249,50' },
    'Enter the adjustment without commas or blanks, for example 1200.',
  ],
  [
    { adjustmentMode: 'percentage', adjustment: '1,200' },
    'Enter the adjustment without commas or blanks, for example 1200.',
  ],
  [{ baseOccupancy: '2.5' }, 'Included adults must be a whole number of 1 or more.'],
  [
    { baseOccupancy: '0', childWithBedCharge: '-1' },
    'Child with bed charge must be a number of 0 or more (leave blank for not set).',
  ],
  [{ extraAdultCharge: 'x' }, 'Extra adult charge must be a number of 0 or more (leave blank for not set).'],
  [{ extraAdultCharge: '249,50' }, 'Enter the amount without commas or blanks, for example 4500 or 249.50.'],
])('%j is refused', (change, error) => {
  expect(planPayload({ ...filled, ...change }, [room(2500)])).toMatchObject({ ok: false, error });
});

test('amounts in rupees are no amounts for a room in dollars', () => {
  const rooms = [room(2500), room(100, { id: 'suite', currency: 'USD' }), room(3000, { id: 'loft' })];
  const typed: PlanForm = { ...filled, adjustmentMode: 'fixed', adjustment: '350', extraAdultCharge: '900' };
  expect(changedRoom(typed, 'loft', rooms)).toEqual({ roomId: 'loft' });
  expect(changedRoom(typed, 'suite', rooms)).toMatchObject({ adjustment: '0', extraAdultCharge: '' });
  expect(changedRoom({ ...typed, adjustmentMode: 'percentage' }, 'suite', rooms)).not.toHaveProperty(
    'adjustment',
  );
});

test('a charge of 0 is free, a blank one goes back to the room category’s', () => {
  const body = planPayload(
    { ...filled, extraAdultCharge: '0', extraChildCharge: '1,200', baseOccupancy: '3' },
    [room(2500)],
  );
  expect(body).toMatchObject({
    value: {
      name: 'Breakfast',
      basePrice: 2500,
      baseOccupancy: 3,
      extraAdultCharge: 0,
      childWithBedCharge: null,
      extraChildCharge: 1200,
    },
  });
  expect(
    extraGuestsText(
      { ...plan, currency: 'INR', extraAdultCharge: 0 },
      room(2500, { childWithBedCharge: 800 }),
    ),
  ).toBe('Adult ₹0.00 · CWB ₹800.00 (room) · CNB not set');
});
