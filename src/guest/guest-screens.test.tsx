import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { act, fireEvent, screen, waitFor, waitForElementToBeRemoved } from 'expo-router/testing-library';
import { queryClient } from '@/core/api/query-client';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { sampleId } from '../../platform/sample-id';

const LAKESIDE_MANOR = sampleId('hotel', 1);
const STAY = 'checkIn=2028-03-05&checkOut=2028-03-08';

const SEARCH_FIELD = 'Search city, destination, or hotel name';

const address = () => store.getRouteInfo().pathnameWithParams;

/** Several rooms offer plans of the same name: this is the first room's. */
function pressFirst(label: string) {
  const [first] = screen.getAllByLabelText(label, { exact: false });
  if (first) fireEvent.press(first);
}

/** A platform whose replies can be given by the test, and whose requests it can read. */
function watchedPlatform(replies: Record<string, unknown> = {}) {
  const platform = startPlatform();
  const asked: string[] = [];
  const answer = platform.fetch;
  platform.fetch = async (request) => {
    const { pathname, search } = new URL(request.url);
    const path = pathname.replace('/api/v1', '');
    asked.push(`${path}${search}`);
    return path in replies ? Response.json({ data: replies[path] }) : answer(request);
  };
  return { platform, asked };
}

test('the home starts a search with the trimmed text', async () => {
  await renderApp('/(guest)');
  await seen('Lakeside Manor');
  expect(screen.getByText('Sign In')).toBeVisible();
  expect(screen.getByLabelText('List your property')).toBeVisible();

  fireEvent.changeText(screen.getByPlaceholderText('City, region, or hotel name'), '  Goa ');
  fireEvent.press(screen.getByText('Search Razedo'));
  await seen('Coral House');
  expect(address()).toMatch(/^\/search\?search=Goa&checkIn=.+&adults=2&children=0&rooms=1$/);
});

test('featured hotels that cannot be loaded are not called missing', async () => {
  const platform = startPlatform();
  platform.fault({ path: '/hotels/featured', status: 403 });
  await renderApp('/(guest)', { platform });
  await seen('The featured hotels could not be loaded');
  fireEvent.press(screen.getByText('Try again'));
  await seen('Lakeside Manor');
});

test('the track button needs a reference and sends it in capitals', async () => {
  await renderApp('/(guest)', { as: 'guest' });
  await seen('Sign Out');
  expect(screen.queryByLabelText('List your property')).toBeNull();

  const reference = screen.getByPlaceholderText('e.g. BK-9824X');
  fireEvent.changeText(reference, '  ');
  fireEvent.press(screen.getByText('Track'));
  expect(address()).toBe('/');
  fireEvent.changeText(reference, ' bk-12ab ');
  fireEvent.press(screen.getByText('Track'));
  await waitFor(() => expect(address()).toMatch(/\/bookings\/BK-12AB$/));
});

test('the search follows its filters and opens a hotel for the same stay', async () => {
  const { platform, asked } = watchedPlatform();
  await renderApp(`/search?city=Pune&${STAY}`, { platform });
  await seen('Deccan Gate');
  expect(screen.getByText('Ira')).toBeVisible();

  fireEvent.press(screen.getByText('Filters ⚙️'));
  fireEvent.press(screen.getByLabelText('Children: one less'));
  fireEvent.press(screen.getByLabelText('Adults: one less'));
  fireEvent.press(screen.getByLabelText('Adults: one less'));
  fireEvent.press(screen.getByText('4 ★ & up'));
  fireEvent.press(screen.getByText('Apply Filters'));
  await waitForElementToBeRemoved(() => screen.queryByText('Ira'));
  await seen('Deccan Gate');
  expect(asked).toContain(`/hotels/search?search=Pune&${STAY}&adults=1&children=0&rooms=1&minStars=4`);

  fireEvent.press(screen.getByText('Deccan Gate'));
  await seen('2028-03-05 to 2028-03-08 • 1 Adult(s) • 1 Room(s)');
});

test('a late reply to an earlier search never replaces the results of the current one', async () => {
  const { platform } = await renderApp('/search?search=Udaipur');
  await seen('Lakeside Manor');
  const field = screen.getByPlaceholderText(SEARCH_FIELD);
  const earlier = lateAnswer(platform, { path: '/hotels/search' });
  fireEvent.changeText(field, 'Shimla');
  await earlier.asked();
  fireEvent.changeText(field, 'Varanasi');
  await seen('Ghat View Residency');
  await earlier.comes();
  expect(screen.getByText('Ghat View Residency')).toBeVisible();
  expect(screen.queryByText('Cedar Ridge Retreat')).toBeNull();
});

test('results stay while the next search is answered quickly, and make room for a spinner when it is not', async () => {
  const { platform } = await renderApp('/search?search=Udaipur');
  await seen('Lakeside Manor');
  platform.fault({ path: '/hotels/search', delay: 1000 });
  fireEvent.changeText(screen.getByPlaceholderText(SEARCH_FIELD), 'Shimla');
  expect(screen.getByText('Lakeside Manor')).toBeVisible();
  await seen('Searching available properties...');
  expect(screen.queryByText('Lakeside Manor')).toBeNull();
  await seen('Cedar Ridge Retreat');
});

test('a second quick tap on a hotel opens no second page of it', async () => {
  await renderApp('/search?search=Udaipur');
  const hotel = await seen('Lakeside Manor');
  fireEvent.press(hotel);
  fireEvent.press(hotel);
  await seen('Heritage Room');
  act(() => router.back());
  await waitFor(() => expect(address()).toMatch(/^\/search/));
});

test('a search that finds nothing can be reset', async () => {
  await renderApp('/search?search=Atlantis&adults=4');
  await seen('No Razedo Found');
  fireEvent.press(screen.getByText('Reset Search Filters'));
  await seen('Lakeside Manor');
});

test('a guest compares plans, reads the price of one and signs in to book it', async () => {
  await renderApp(`/hotel/${LAKESIDE_MANOR}?${STAY}`);
  await seen('Heritage Room');

  pressFirst('View Daily Rate Breakdown & Stay Policy, Half Board');
  await seen('Total Stay Price');
  expect(screen.getAllByText('Select & Reserve Bed & Breakfast').length).toBeGreaterThan(0);

  fireEvent.press(screen.getByText('Lock & Book with Half Board'));
  expect(screen.queryByText('Total Stay Price')).toBeNull();
  fireEvent.press(screen.getByText('Select & Reserve Half Board'));
  await waitFor(() => expect(store.getRouteInfo().pathname).toBe('/login'));
  expect(store.getRouteInfo().params.returnTo).toMatch(
    new RegExp(
      `^/\\(guest\\)/booking\\?hotelId=${LAKESIDE_MANOR}&roomId=.+&ratePlanId=.+&checkInDate=2028-03-05&checkOutDate=2028-03-08&numAdults=2&numChildren=0&numRooms=1$`,
    ),
  );
});

describe('with a session that has ended', () => {
  /** Knows no token any more. */
  function forgetfulPlatform(lostRenewals: number) {
    const platform = startPlatform();
    const answer = platform.fetch;
    platform.fetch = async (request) =>
      request.headers.has('Authorization')
        ? Response.json({ message: 'Your session has ended.' }, { status: 401 })
        : answer(request);
    platform.fault({ path: '/auth/refresh', lose: 'reply', times: lostRenewals });
    return platform;
  }

  test.each([
    ['/search?search=Udaipur', 'Lakeside Manor'],
    [`/hotel/${LAKESIDE_MANOR}`, 'Heritage Room'],
  ])('%s is read without it, though two renewals got lost', async (link, found) => {
    await renderApp(link, { as: 'guest', platform: forgetfulPlatform(2) });
    await waitFor(() => screen.getByText(found));
  });

  test('the price of a plan can be asked for again', async () => {
    const platform = startPlatform();
    await renderApp(`/hotel/${LAKESIDE_MANOR}?${STAY}`, { platform });
    await seen('Heritage Room');
    platform.fault({ path: '/rate-plans/*/calculate', status: 401, times: 4 });
    pressFirst('View Daily Rate Breakdown & Stay Policy, Half Board');
    await seen('The price could not be loaded');
    fireEvent.press(screen.getByText('Try again'));
    await seen('Total Stay Price');
  });

  test('a search that can’t be asked says so', async () => {
    const platform = forgetfulPlatform(99);
    await renderApp('/search?search=Udaipur', { as: 'guest', platform });
    await waitFor(() => screen.getByText('The search did not get through'));
    platform.clearFaults();
    fireEvent.press(screen.getByText('Try again'));
    await seen('Lakeside Manor');
  });
});

test('a signed-in guest goes straight to the checkout', async () => {
  await renderApp(`/hotel/${LAKESIDE_MANOR}?${STAY}`, { as: 'guest' });
  await seen('Heritage Room');
  pressFirst('Select & Reserve Bed & Breakfast');
  await waitFor(() => expect(store.getRouteInfo().pathname).toMatch(/\/booking$/));
  expect(store.getRouteInfo().params).toMatchObject({ hotelId: LAKESIDE_MANOR, numAdults: '2' });
});

test('a plan that has gone leaves its room without a choice until the guest picks another', async () => {
  const plans = [
    { id: 'p1', name: 'Saver', roomId: 'r1', pricePerNight: '3000.00' },
    {
      id: 'p2',
      name: 'Flexible',
      roomId: 'r1',
      pricePerNight: 3500,
      cancellationPolicy: 'free_cancellation',
    },
  ];
  const replies: Record<string, unknown> = {
    '/hotels/h1': { id: 'h1', name: 'Ira' },
    '/rooms/hotel/h1': [{ id: 'r1', roomType: 'Double', currency: 'EUR' }],
    '/rate-plans/hotel/h1': plans,
  };
  const { platform } = watchedPlatform(replies);
  await renderApp(`/hotel/h1?${STAY}`, { platform });
  await seen('Select & Reserve Saver');
  expect(screen.getByText('€3,000.00')).toBeVisible();
  expect(screen.getByText('€9,000.00 (3n)')).toBeVisible();

  replies['/rate-plans/hotel/h1'] = plans.slice(1);
  await act(() => queryClient.invalidateQueries({ queryKey: ['rate-plans', 'h1'] }));
  await seen('No Rate Plan Available');
  fireEvent.press(screen.getByText('Flexible'));
  await seen('Select & Reserve Flexible');
});

test('a stay that breaks the rules of a plan cannot go on with it', async () => {
  await renderApp(`/hotel/${LAKESIDE_MANOR}?${STAY}&adults=9`);
  await seen('Heritage Room');
  pressFirst('View Daily Rate Breakdown & Stay Policy, Bed & Breakfast');
  await seen('⚠️ Stay Restrictions Apply');
  expect(screen.getByLabelText('Dates Not Eligible')).toBeDisabled();
});

test('a hotel that is not there leads back', async () => {
  await renderApp('/hotel/nowhere');
  await seen('Hotel Unavailable');
  fireEvent.press(screen.getByText('Back to Search'));
  await seen('Find Your Sanctuary');
});
