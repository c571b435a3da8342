import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { queryClient } from '@/core/api/query-client';
import type { Sent } from '@/core/api/replies';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, button, press, ready, type } from '@/core/testing/user';
import { SAMPLE_STAY_TOKENS } from '../../../platform/desk/guests/sample-links';
import type { Platform } from '../../../platform/platform';
import { sampleId } from '../../../platform/sample-id';
import type { GuestPortalOrder } from './stay-records';

const { inHouse, otherRoom } = SAMPLE_STAY_TOKENS;
const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const CLOSED = 'This stay link is not valid any more. Ask the front desk for a new QR code.';

const told = () => alert.mock.calls.map(([title]) => title);

let platform: Platform;
let sent: string[];

beforeEach(() => {
  // In the morning, when the restaurant is open.
  const startedAt = Date.now();
  platform = startPlatform({
    now: () => new Date(Date.parse('2026-03-02T06:00:00Z') + Date.now() - startedAt),
  });
  sent = [];
  const answer = platform.fetch;
  platform.fetch = async (request) => {
    if (request.method === 'POST' && !request.url.endsWith('/quote')) {
      const body = await request.clone().text();
      sent.push(`${new URL(request.url).pathname.replace('/api/v1/guest-portal', '')} ${body}`);
    }
    return answer(request);
  };
});

async function staff(line: string, body?: object) {
  const [method, path] = line.split(' ');
  return (await platform.act('manager', `${method} ${HAVELI}${path}`, body)).data;
}

/** What the kitchen has got from this guest's phone. */
async function ordersOf(token: string): Promise<Sent<GuestPortalOrder>[]> {
  const headers = { authorization: `Guest ${token}` };
  const reply = await platform.fetch(new Request('http://localhost/api/v1/guest-portal/orders', { headers }));
  return (await reply.json()).data;
}

const pollOrders = () =>
  act(
    async () =>
      void queryClient.invalidateQueries({ predicate: ({ queryKey }) => queryKey.includes('orders') }),
  );

async function addDish() {
  await press('Order', 'tab');
  await press('Add Dal Baati Bites');
  await press('View order');
}

test('a link that was replaced closes its stay, and its late answers leave the new one open', async () => {
  await renderApp(`/stay/${inHouse}`, { platform });
  await seen('Hello, Meenakshi');
  const requests = lateAnswer(platform, { path: '/guest-portal/requests' });
  await press('Requests', 'tab');
  const { url } = await staff(`POST /stays/${sampleId('stay', 50)}/guest-access`);
  const token = url.split('/').at(-1);

  act(() => router.push(`/stay/${token}`));
  await seen('Open a different stay?');
  await press('Open the new stay');
  await seen('Hello, Meenakshi');
  await requests.comes();
  expect(screen.getByText('Hello, Meenakshi')).toBeVisible();
  expect(memoryStore.items.get('talvor_guest_stay_token')).toBe(token);

  await staff(`DELETE /stays/${sampleId('stay', 50)}/guest-access`);
  await press('Requests', 'tab');
  await seen(CLOSED);
  expect(memoryStore.items.has('talvor_guest_stay_token')).toBe(false);
});

test('nothing of another room shows under the stay that replaces it', async () => {
  await renderApp(`/stay/${inHouse}`, { platform });
  await seen('Hello, Meenakshi');
  await press('Bill', 'tab');
  await seen(/^Bill F-/);
  // Each night comes on the bill once it is slept.
  expect(screen.getByText('Nothing to pay so far')).toBeVisible();

  act(() => router.push(`/stay/${otherRoom}`));
  await seen('Open a different stay?');
  await press('Keep my current stay');
  await seen(/^Bill F-/);

  act(() => router.push(`/stay/${otherRoom}`));
  await seen('Open a different stay?');
  platform.fault({ path: '/guest-portal/*', lose: 'request', times: 4 });
  await press('Open the new stay');
  await seen('Could not open your stay');
  expect(screen.queryByText(/Room 101|Meenakshi|Bill F-/)).toBeNull();
  platform.clearFaults();
  await press('Try again');
  await seen('Hello, Oliver');
  await seen('To pay so far');
  expect(screen.queryByText(/Room 101|Meenakshi/)).toBeNull();
});

test('each of several quick taps counts', async () => {
  await renderApp(`/stay/${inHouse}`, { platform });
  await seen('Hello, Meenakshi');
  await press('Order', 'tab');
  await ready('Add Dal Baati Bites');
  const tapTwice = (name: string) => {
    const button = screen.getByRole('button', { name });
    act(() => [button, button].forEach((one) => void fireEvent.press(one)));
  };
  tapTwice('Add Dal Baati Bites');
  await seen('2 in your order');
  await press('View order');
  tapTwice('Dal Baati Bites: one more');
  await seen('4 in your order');
});

test('an order that was paid and got no answer stays as it was until it is known to be there', async () => {
  await renderApp(`/stay/${inHouse}`, { platform });
  await seen('Hello, Meenakshi');
  const before = await ordersOf(inHouse);
  await addDish();
  await press(/^Pay ₹242.55 by UPI/);
  await press('I have paid, place order');
  await seen('Enter the UTR / transaction ID of your UPI payment to place the order.');
  await type('UPI transaction reference, required', '4123-4567 8901');

  // Nothing that was paid gets lost in the other tabs.
  await press('Close');
  await press('Bill', 'tab');
  await press('Order', 'tab');
  await press('View order');
  expect(screen.getByLabelText('UPI transaction reference, required')).toHaveProp('value', '4123-4567 8901');

  // The reply is lost, and so is the first look whether it has arrived.
  platform.fault({ method: 'POST', path: '/guest-portal/orders', lose: 'reply' });
  platform.fault({ method: 'GET', path: '/guest-portal/orders', lose: 'request', times: 2 });
  fireEvent.press(button('I have paid, place order'));
  fireEvent.press(button('I have paid, place order'));
  await seen(/may have been done all the same/);
  expect(screen.getByRole('button', { name: 'Dal Baati Bites: one more' })).toBeDisabled();
  expect(screen.getByLabelText('UPI transaction reference, required')).toHaveProp('editable', false);

  await press('I have paid, place order');
  await waitFor(() => expect(told()).toEqual(['Order placed']));
  expect(screen.queryByText('View order')).toBeNull();
  expect(await ordersOf(inHouse)).toHaveLength(before.length + 1);
  expect(sent).toHaveLength(2);
  expect(sent[0]).toBe(sent[1]);
  expect(sent[0]).toContain('"utr":"412345678901","expectedTotal":242.55');
});

test('after a rejected payment more dishes join the order, and its new total is what is paid', async () => {
  await renderApp(`/stay/${otherRoom}`, { platform });
  await seen('Hello, Oliver');
  const claims: { id: string; utr: string }[] = await staff('GET /fnb/upi-payments?status=pending');
  const claim = claims.find(({ utr }) => utr === '534911828240');
  await staff(`POST /fnb/upi-payments/${claim?.id}/reject`, { reason: 'No such credit' });
  await press('Order', 'tab');
  await seen('Your UPI payment was not confirmed: No such credit');
  await press('Pay ₹352.80 by UPI');
  await seen('1. Pay exactly ₹352.80 with the button above or scanning the QR.');
  await type('UPI transaction reference', 'ab 12-34 56');
  await press('Close');

  await press(/^Order #1047/);
  await press('Add items');
  await seen('These dishes join the same order. You pay the new total.');
  await press('Add Dal Baati Bites');
  await press('View order');
  platform.fault({ method: 'GET', path: '/guest-portal/orders', delay: 200 });
  await press(/^Add to order #/);
  await seen('1. Pay exactly ₹595.35 with the button above or scanning the QR.');
  expect(screen.queryByText(/exactly ₹352/)).toBeNull();
  // Their own dishes are no news once the list has them too.
  await seen(/Dal Baati Bites · ₹595\.35$/);
  expect(screen.queryByText(/^The bill is now/)).toBeNull();

  // The claim's reply is lost: the order itself tells that it has arrived.
  expect(screen.getByLabelText('UPI transaction reference')).toHaveProp('value', 'ab 12-34 56');
  platform.fault({ method: 'POST', path: '/guest-portal/orders/*', lose: 'reply' });
  await press('I have paid');
  await waitFor(() => expect(told()).toEqual(['Payment details sent']));
  await seen(/UTR AB123456/);
});

test('a restaurant that closes while the guest pays asks for no more money', async () => {
  await renderApp(`/stay/${inHouse}`, { platform });
  await seen('Hello, Meenakshi');
  await addDish();
  await press(/^Pay ₹242.55 by UPI/);
  await seen(/^1. Pay exactly ₹242.55/);
  await type('UPI transaction reference, required', '412345678901');

  const outlets: { id: string; name: string }[] = await staff('GET /fnb/outlets');
  const restaurant = outlets.find(({ name }) => name === 'Courtyard Restaurant');
  await staff(`PATCH /fnb/outlets/${restaurant?.id}`, { openingTime: '19:00', closingTime: '23:00' });
  await act(async () => void queryClient.invalidateQueries());
  await seen(/^Please don’t pay now/);
  expect(screen.queryByText(/Pay exactly|Open UPI app/)).toBeNull();
  expect(screen.getByRole('button', { name: 'I have paid, place order' })).toBeDisabled();
  expect(screen.getByRole('button', { name: 'Call the front desk' })).toBeEnabled();
  // For who has paid, and for when it opens again.
  expect(screen.getByLabelText('UPI transaction reference, required')).toHaveProp('value', '412345678901');
});

test('a guest who has paid is not asked for the whole amount again when the price has changed', async () => {
  await renderApp(`/stay/${inHouse}`, { platform });
  await seen('Hello, Meenakshi');
  await addDish();
  await press(/^Pay ₹242.55 by UPI/);
  await type('UPI transaction reference, required', '412345678901');

  const outlets: { id: string; name: string }[] = await staff('GET /fnb/outlets');
  const restaurant = outlets.find(({ name }) => name === 'Courtyard Restaurant');
  await staff(`PATCH /fnb/outlets/${restaurant?.id}`, { serviceChargePercent: 20 });
  await act(async () => void queryClient.invalidateQueries());
  await press('I have paid, place order');
  await seen(/^The total is now ₹/);
  await seen('Please don’t pay twice');
  expect(screen.queryByText(/Pay exactly|Open UPI app/)).toBeNull();

  await press('Back to the order');
  await press(/^Pay ₹277.20 by UPI/);
  expect(screen.queryByText(/Pay exactly|Open UPI app/)).toBeNull();
  // Who hasn't paid says so.
  await type('UPI transaction reference, required', '');
  await seen(/^1. Pay exactly ₹277.20/);
});

test('added dishes that were to be paid stay an order of their own when the first payment is rejected', async () => {
  await renderApp(`/stay/${otherRoom}`, { platform });
  await seen('Hello, Oliver');
  const before = await ordersOf(otherRoom);
  await press('Order', 'tab');
  await press(/^Order #1047/);
  await ready('Add items (new add-on, paid separately)');
  fireEvent.press(screen.getAllByText('Add items (new add-on, paid separately)')[0] ?? screen.root);
  await seen('Adding to order #1047');
  await press('Add Dal Baati Bites');
  await press('View order');
  await press(/^Pay ₹242.55 by UPI/);
  await type('UPI transaction reference, required', '412345678901');

  const claims: { id: string; utr: string }[] = await staff('GET /fnb/upi-payments?status=pending');
  const claim = claims.find(({ utr }) => utr === '534911828240');
  await staff(`POST /fnb/upi-payments/${claim?.id}/reject`, { reason: 'No such credit' });
  await act(async () => void queryClient.invalidateQueries());
  await seen('Your UPI payment was not confirmed: No such credit');
  await press(/^I have paid, add to order #/);
  await waitFor(() => expect(told()).toEqual(['Order placed']));
  const [added, ...others] = await ordersOf(otherRoom);
  expect(added).toMatchObject({ total: 242.55, payment: { utr: '412345678901' } });
  expect(others).toHaveLength(before.length);
});

test('an order that was paid is still whole when its repeat is refused', async () => {
  await renderApp(`/stay/${inHouse}`, { platform });
  await seen('Hello, Meenakshi');
  const reopen = async () => {
    await press('Close');
    await press('Bill', 'tab');
    await press('Order', 'tab');
    await press('View order');
    await ready('I have paid, place order');
  };
  await addDish();
  await press(/^Pay ₹242.55 by UPI/);
  await type('UPI transaction reference, required', '412345678901');
  await reopen();
  platform.fault({ method: 'POST', path: '/guest-portal/orders', lose: 'request' });
  await press('I have paid, place order');
  await seen(/may have been done all the same/);
  await reopen();
  platform.fault({
    method: 'POST',
    path: '/guest-portal/orders',
    status: 409,
    message: 'One moment please.',
  });
  await press('I have paid, place order');
  await seen('One moment please.');
  await press('I have paid, place order');
  await waitFor(() => expect(told()).toEqual(['Order placed']));
  expect((await ordersOf(inHouse))[0]).toMatchObject({ total: 242.55, payment: { utr: '412345678901' } });
});

test('nobody is asked for money that somebody else in the room has paid', async () => {
  await renderApp(`/stay/${otherRoom}`, { platform });
  await seen('Hello, Oliver');
  const claims: { id: string; utr: string }[] = await staff('GET /fnb/upi-payments?status=pending');
  const claim = claims.find(({ utr }) => utr === '534911828240');
  await staff(`POST /fnb/upi-payments/${claim?.id}/reject`, { reason: 'No such credit' });
  await press('Order', 'tab');
  await press('Pay ₹352.80 by UPI');
  await seen(/^1. Pay exactly ₹352.80/);

  const [order] = await ordersOf(otherRoom);
  const form = new FormData();
  form.append('utr', '999988887777');
  const path = `/guest-portal/orders/${order?.id}/payments`;
  const headers = { authorization: `Guest ${otherRoom}` };
  await platform.fetch(
    new Request(`http://localhost/api/v1${path}`, { method: 'POST', headers, body: form }),
  );
  await pollOrders();
  await seen('Your payment for this bill is already with staff to check.');
  expect(screen.queryByText(/^1. Pay exactly/)).toBeNull();
  expect(screen.queryByRole('button', { name: 'I have paid' })).toBeNull();
});

test('dishes for an order that is refused meanwhile become an order of their own', async () => {
  await renderApp(`/stay/${otherRoom}`, { platform });
  await seen('Hello, Oliver');
  await press('Order', 'tab');
  await press(/^Order #1047/);
  await ready('Add items (new add-on, paid separately)');
  fireEvent.press(screen.getAllByText('Add items (new add-on, paid separately)')[0] ?? screen.root);
  await seen('Adding to order #1047');
  await press('Add Dal Baati Bites');
  await press('View order');
  await press(/^Pay ₹242.55 by UPI/);
  await type('UPI transaction reference, required', '412345678901');

  const refused = (await ordersOf(otherRoom)).find(({ orderNumber }) => orderNumber === '1047');
  await staff(`POST /fnb/orders/${refused?.id}/reject`, { reason: 'No gas today' });
  await pollOrders();
  // Its guest reads it above the menu, not below.
  await waitFor(() => expect(screen.getAllByText(/^(Not accepted|Earlier orders)$/)).toHaveLength(3));
  expect(screen.getAllByText(/^(Not accepted|Earlier orders)$/)[0]).toHaveTextContent('Not accepted');
  expect(screen.getByText(/No gas today/)).toBeVisible();
  await press('I have paid, place order');
  await waitFor(() => expect(told()).toEqual(['Order placed']));
  const [placed] = await ordersOf(otherRoom);
  expect(placed).toMatchObject({ total: 242.55, payment: { utr: '412345678901' } });
  expect(placed?.parentOrderNumber).toBeUndefined();
});
