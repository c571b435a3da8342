import {
  activePlans,
  cancellationBadge,
  childrenAllowance,
  mealPlanBadge,
  plansOfRoom,
  roomCurrency,
} from './room-rules';

test('a plan without a room category is offered in all of them, an inactive one in none', () => {
  const plans = [
    { id: 'any' },
    { id: 'blank', roomId: '', isActive: false },
    { id: 'own', roomId: 'r1', isActive: true },
    { id: 'other', roomId: 'r2' },
  ];
  const own = plansOfRoom(plans, 'r1');
  expect(own.map(({ id }) => id)).toEqual(['any', 'blank', 'own']);
  expect(activePlans(own).map(({ id }) => id)).toEqual(['any', 'own']);
});

test.each([
  [{ childrenAllowed: false, maxChildren: 2 }, 'No'],
  [{ maxChildren: 2 }, 2],
  [{ maxChildren: 0, maxOccupancy: 4 }, 3],
  [{ maxOccupancy: 1 }, 0],
  [{}, 1],
])('a room with %j admits %s children', (limits, allowance) => {
  expect(childrenAllowance(limits)).toBe(allowance);
});

test.each([
  ['INR', 'EUR', 'INR'],
  [undefined, 'EUR', 'EUR'],
  [null, 'EUR', 'EUR'],
  ['', undefined, 'USD'],
])('prices of a hotel in %s with a room in %s are in %s', (hotel, own, shown) => {
  expect(roomCurrency(hotel, { currency: own })).toBe(shown);
});

test('terms that the app does not know are never shown better than they may be', () => {
  expect(mealPlanBadge('brunch')).toEqual({ mark: '☕', text: 'Room Only (No Meals)' });
  expect(cancellationBadge(undefined)).toMatchObject({ text: 'Non-Refundable', refundable: false });
});
