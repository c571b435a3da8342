import { QueryClient, type QueryKey } from '@tanstack/react-query';
import { refreshHotelPricingEverywhere } from './live-prices';

const CASES: [QueryKey, boolean][] = [
  [['hotel', 'h1'], true],
  [['rooms', 'h1'], true],
  [['room', 'r1'], true],
  [['bookings', { hotelId: 'h1' }], true],
  [['bookings', ['x', 'r1']], true],
  [['hotels', 'search', { city: 'Pune' }], true],
  [['agent', 'hotels', 'x'], true],
  [['offline-booking', 'quote'], true],
  [['hotel', 'h2'], false],
  [['agent', 'bookings'], false],
  [['offline-booking'], false],
  [['bookings', { filter: { hotelId: 'h1' } }], false],
  [['bookings', null, ''], false],
];

it('refreshes whatever shows the prices of a hotel', async () => {
  const cache = new QueryClient({ defaultOptions: { queries: { gcTime: Infinity } } });
  CASES.forEach(([key]) => cache.setQueryData(key, 'cached'));
  const outdated = () => CASES.map(([key]) => [key, cache.getQueryState(key)?.isInvalidated]);

  await refreshHotelPricingEverywhere(cache, undefined, ['r1']);
  expect(outdated()).toEqual(CASES.map(([key]) => [key, false]));

  await refreshHotelPricingEverywhere(cache, 'h1', ['r1', '']);
  expect(outdated()).toEqual(CASES);
});
