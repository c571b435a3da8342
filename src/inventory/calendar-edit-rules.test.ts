import type { CalendarDay } from '@/core/domain/hotels/hotel';
import {
  dateRateFields,
  displayCurrency,
  otherPlanRows,
  planEditKey,
  storedPriceText,
  typedPriceText,
} from './calendar-edit-rules';

const typed = (texts: Record<string, string>, currency = 'INR') =>
  Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, { text, currency }]));

const plain = {};
/** A date with values of its own. */
const special: Pick<CalendarDay, 'priceOverridden' | 'occupancyRates' | 'planPrices'> = {
  priceOverridden: true,
  occupancyRates: { extraAdult: { rate: 500, overridden: true }, childNoBed: { rate: 0 } },
  planPrices: [
    { ratePlanId: 'cp', mealPlan: 'bed_and_breakfast', price: 4800, source: 'plan_date' },
    { ratePlanId: 'map', mealPlan: 'half_board', price: 5600, source: 'derived' },
  ],
};
const cp = planEditKey('cp');
const map = planEditKey('map');

const erased = { price: '', extraAdult: '', childNoBed: '', [cp]: '', [map]: '' };

test.each([
  [
    { price: ' 800 ', extraAdult: '0', [cp]: '1,900.50' },
    plain,
    { priceOverride: 800, extraAdultRateOverride: 0, planPrices: [{ ratePlanId: 'cp', price: 1900.5 }] },
  ],
  [erased, plain, {}],
  [
    erased,
    special,
    { priceOverride: null, extraAdultRateOverride: null, planPrices: [{ ratePlanId: 'cp', price: null }] },
  ],
  [{ totalRooms: '5' }, special, {}],
])('the edit %j of %j sends %j', (texts, day, fields) => {
  expect(dateRateFields(typed(texts), day, 'INR')).toStrictEqual({ fields });
});

test.each([
  [{ price: '0' }, /^Room price/],
  [{ price: 'abc', childWithBed: '-5' }, /^Room price/],
  [{ price: 'Infinity' }, /^Room price/],
  [{ price: '249,50' }, /without commas/],
  [{ childWithBed: '-1' }, /^CWB rate must be 0 or more/],
  [{ [cp]: '0' }, /^Meal plan price/],
  [{ extraAdult: '49,50' }, /without commas/],
  [{ [cp]: '49,50' }, /without commas/],
])('the edit %j is refused', (texts, error) => {
  expect(dateRateFields(typed(texts), plain, 'INR').error).toMatch(error);
});

test('a price keeps the currency that it was typed in', () => {
  const price = { text: '10', currency: 'USD' };
  expect(dateRateFields({ price }, plain, 'INR').fields.priceOverride).toBe(835);
  expect(typedPriceText(price, 'INR')).toBe('835.00');
  expect(typedPriceText(price, 'USD')).toBe('10');
  expect(typedPriceText({ text: '1.', currency: 'USD' }, 'USD')).toBe('1.');
  expect(storedPriceText('2500.00', 'INR', 'USD')).toBe('29.94');
  expect(storedPriceText(null, 'INR', 'USD')).toBe('');
});

test('a room priced in a currency without a rate is edited in it alone', () => {
  expect(displayCurrency('INR', 'USD')).toBe('USD');
  expect(displayCurrency('thb', 'INR')).toBe('THB');
  const price = { text: '4000', currency: displayCurrency('THB', 'INR') };
  expect(dateRateFields({ price }, plain, 'THB').fields.priceOverride).toBe(4000);
});

test('the reference plan is the room price, and the others are listed', () => {
  const plan = (id: string) => ({ id, name: id, mealPlan: 'room_only', basePrice: 0 });
  const ratePlans = [plan('ep'), plan('cp')];
  const referencePlan = { ...plan('cp'), code: null, baseOccupancy: 2 };
  const ids = (room: Parameters<typeof otherPlanRows>[0]) => otherPlanRows(room).map(({ id }) => id);
  expect(ids({ referencePlan, ratePlans })).toEqual(['ep']);
  expect(ids({ referencePlan: null, ratePlans })).toEqual(['cp']);
  expect(ids({ referencePlan: null })).toEqual([]);
});
