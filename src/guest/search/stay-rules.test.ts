import { searchQuery } from './search-rules';
import { checkoutParams, stayFromParams, stayLine, stayToParams, type Stay } from './stay-rules';

const usual: Stay = { checkIn: '2028-03-05', checkOut: '2028-03-07', adults: 2, children: 0, rooms: 1 };

test.each([
  ['nothing', {}, usual],
  ['empty and unusable values', { checkIn: '', adults: '0', children: 'x', rooms: 'x' }, usual],
  [
    'a whole stay',
    { checkIn: '2028-04-01', checkOut: '2028-04-02', adults: '3', children: '1', rooms: '2' },
    { checkIn: '2028-04-01', checkOut: '2028-04-02', adults: 3, children: 1, rooms: 2 },
  ],
])('a route with %s gives its stay', (_, params, stay) => {
  expect(stayFromParams(params, usual)).toEqual(stay);
});

test('a stay travels through routes unchanged, and to the checkout under its names', () => {
  const stay = { ...usual, adults: 3, children: 1, rooms: 2 };
  expect(stayFromParams(stayToParams(stay), usual)).toEqual(stay);
  expect(Object.entries(checkoutParams('h', 'r', 'p', stay))).toEqual([
    ['hotelId', 'h'],
    ['roomId', 'r'],
    ['ratePlanId', 'p'],
    ['checkInDate', '2028-03-05'],
    ['checkOutDate', '2028-03-07'],
    ['numAdults', '3'],
    ['numChildren', '1'],
    ['numRooms', '2'],
  ]);
});

test('children are named only when there are any', () => {
  expect(stayLine(usual)).toBe('2028-03-05 to 2028-03-07 • 2 Adult(s) • 1 Room(s)');
  expect(stayLine({ ...usual, children: 2 })).toContain('2 Adult(s), 2 Kid(s) • 1 Room(s)');
});

test('a search sends its text trimmed, and nothing for blank text and any number of stars', () => {
  expect(searchQuery({ ...usual, text: '  ', minStars: 0 })).toEqual(usual);
  expect(searchQuery({ ...usual, text: ' Goa ', minStars: 4 })).toEqual({
    ...usual,
    search: 'Goa',
    minStars: 4,
  });
});
