import { act, screen, waitFor } from '@testing-library/react-native';
import type { Sent } from '@/core/api/replies';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, reopenApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { alert, answer, button, press, ready, type } from '@/core/testing/user';
import { SAMPLE_STAY_TOKENS } from '../../../../platform/desk/guests/sample-links';
import type { Platform } from '../../../../platform/platform';
import { sampleId } from '../../../../platform/sample-id';
import type { GuestPortalOrder } from '../stay-records';

const { inHouse, otherRoom } = SAMPLE_STAY_TOKENS;
const OUTLETS = `/ops/properties/${sampleId('hotel', 2)}/fnb/outlets`;
const ORDERS = '/guest-portal/orders';
const QUOTE = { method: 'POST', path: `${ORDERS}/quote` };
const UTR = 'UPI transaction reference, required';

const told = () => alert.mock.calls.map(([title]) => title);

let platform: Platform;
beforeEach(() => {
  // In the morning, when the restaurant is open.
  const startedAt = Date.now();
  platform = startPlatform({
    now: () => new Date(Date.parse('2026-03-02T06:00:00Z') + Date.now() - startedAt),
  });
});

const typeUtr = (text = '412345678901') => type(UTR, text);
const utrField = () => waitFor(() => screen.getByLabelText(UTR));

async function ordersOf(token: string): Promise<Sent<GuestPortalOrder>[]> {
  const headers = { authorization: `Guest ${token}` };
  const reply = await platform.fetch(new Request(`http://localhost/api/v1${ORDERS}`, { headers }));
  return (await reply.json()).data;
}

/** The platform prices the same cart higher from now on: ₹277.20. */
async function raiseServiceCharge() {
  const outlets: { id: string; name: string }[] = (await platform.act('manager', `GET ${OUTLETS}`)).data;
  const restaurant = outlets.find(({ name }) => name === 'Courtyard Restaurant');
  await platform.act('manager', `PATCH ${OUTLETS}/${restaurant?.id}`, { serviceChargePercent: 20 });
}

async function openDining() {
  await seen('Hello, Meenakshi');
  await press('Order', 'tab');
  await waitFor(() => button('Add Dal Baati Bites'));
}

async function openCart() {
  await renderApp(`/stay/${inHouse}`, { platform });
  await openDining();
  await press('Add Dal Baati Bites');
  await press('View order');
  await ready(/^Pay ₹242.55 by UPI/);
}

async function goToPay() {
  await openCart();
  await press(/^Pay ₹242.55 by UPI/);
  await utrField();
}

test.each<[string, () => Promise<unknown>]>([
  ['told what to pay, and paid', async () => {}],
  ['typing the UTR', typeUtr],
  [
    'sending the order',
    async () => {
      await typeUtr();
      platform.fault({ method: 'POST', path: ORDERS, delay: 500 });
      const { fetch } = platform;
      const sent = new Promise<void>((resolve) => {
        platform.fetch = (request) => {
          if (request.method === 'POST' && request.url.endsWith(ORDERS)) resolve();
          return fetch(request);
        };
      });
      await press('I have paid, place order');
      await act(() => sent);
    },
  ],
  [
    'sent an order that never arrived',
    async () => {
      await typeUtr();
      platform.fault({ method: 'POST', path: ORDERS, lose: 'request' });
      await press('I have paid, place order');
      await seen(/may have been done all the same/);
    },
  ],
  [
    'sent an order whose reply was lost',
    async () => {
      await typeUtr();
      platform.fault({ method: 'POST', path: ORDERS, lose: 'reply' });
      await press('I have paid, place order');
      await seen(/may have been done all the same/);
    },
  ],
])('a guest whose app has ended after they were %s gets one order for one payment', async (_, step) => {
  const before = (await ordersOf(inHouse)).length;
  await goToPay();
  await step();
  await reopenApp('/stay');
  await openDining();
  await press('View order');
  if ((await utrField()).props.value === '') await typeUtr();
  await press('I have paid, place order');
  await waitFor(() => expect(told()).toEqual(['Order placed']));
  const now = await ordersOf(inHouse);
  expect(now).toHaveLength(before + 1);
  expect(now[0]).toMatchObject({ total: 242.55, items: [{ quantity: 1 }], payment: { utr: '412345678901' } });

  await reopenApp('/stay');
  await openDining();
  expect(screen.queryByText(/View order/)).toBeNull();
});

test('whoever starts again after an order without an answer is not told to pay once more', async () => {
  await goToPay();
  await typeUtr();
  platform.fault({ method: 'POST', path: ORDERS, lose: 'request', delay: 100 });
  await press('I have paid, place order');
  // Nothing moves under the finger while it is sent.
  expect(screen.getByText(/^1. Pay exactly/)).toBeVisible();
  expect(screen.queryByText('Please don’t pay twice')).toBeNull();
  await press('Start again');
  await answer('Start again?', 'Start again');
  await seen('Please don’t pay twice');
  expect(screen.queryByText(/^1. Pay exactly/)).toBeNull();
});

test('an order that got no answer is found after a restart, although its dish has sold out', async () => {
  await goToPay();
  await typeUtr();
  platform.fault({ method: 'POST', path: ORDERS, lose: 'reply' });
  await press('I have paid, place order');
  await seen(/may have been done all the same/);
  await raiseServiceCharge();
  const menu = `/ops/properties/${sampleId('hotel', 2)}/fnb`;
  const [order] = await ordersOf(inHouse);
  const { categories, uncategorized } = (
    await platform.act('foodManager', `GET ${menu}/outlets/${order?.outletId}/menu`)
  ).data;
  const dishes: { id: string; name: string }[] = [
    ...categories.flatMap(({ items }: { items: object[] }) => items),
    ...uncategorized,
  ];
  const dish = dishes.find(({ name }) => name === 'Dal Baati Bites');
  const { status } = await platform.act('foodManager', `PATCH ${menu}/items/${dish?.id}`, {
    isAvailable: false,
  });
  expect(status).toBe(200);

  await reopenApp('/stay');
  await seen('Hello, Meenakshi');
  await press('Order', 'tab');
  await press('View order');
  expect(screen.getAllByText('Dal Baati Bites')).toHaveLength(1);
  await press('I have paid, place order');
  await waitFor(() => expect(told()).toEqual(['Order placed']));
});

test('whoever opens another stay finds nothing of the order, on the screen or on the phone', async () => {
  await goToPay();
  await typeUtr();
  const stored = () => [...memoryStore.items.keys()].filter((key) => key.startsWith('talvor_room_order'));
  await waitFor(() => expect(stored()).not.toEqual([]));
  await reopenApp(`/stay/${otherRoom}`);
  await press('Open the new stay');
  await seen('Hello, Oliver');
  await waitFor(() => expect(stored()).toEqual([]));
  await press('Order', 'tab');
  await waitFor(() => button('Add Dal Baati Bites'));
  expect(screen.queryByText(/View order/)).toBeNull();
});

test('a stored order that is damaged is dropped, and the stay opens', async () => {
  await goToPay();
  await waitFor(() => expect(memoryStore.items.has('talvor_room_order_a0')).toBe(true));
  for (const key of memoryStore.items.keys()) {
    if (key.startsWith('talvor_room_order_')) memoryStore.items.set(key, '{"v":1,"lines":[[]]}');
  }
  await reopenApp('/stay');
  await openDining();
  expect(screen.queryByText(/View order/)).toBeNull();
});

test('the guest is told to pay what the order costs at the press', async () => {
  await openCart();
  await raiseServiceCharge();
  thinkAWhile();
  await press(/^Pay ₹242.55 by UPI/);
  await seen(/^1. Pay exactly ₹277.20/);
  await typeUtr();
  await press('I have paid, place order');
  await waitFor(() => expect(told()).toEqual(['Order placed']));
});

test('whoever was told what to pay hours ago is not asked for it when the order costs something else', async () => {
  await goToPay();
  await press('Close');
  await raiseServiceCharge();
  await press('View order');
  await seen('The total is now ₹277.20');
  await typeUtr();
  await ready('I have paid, place order');
  expect(screen.queryByText(/^1. Pay exactly/)).toBeNull();
  await typeUtr('');
  await seen('The total is now ₹277.20');
  await press('Back to the order');
  await press(/^Pay ₹277.20 by UPI/);
  await seen(/^1. Pay exactly ₹277.20/);
});

test('a price that was read a moment ago is not asked for again', async () => {
  await openCart();
  platform.fault({ ...QUOTE, lose: 'request', times: 9 });
  await press(/^Pay ₹242.55 by UPI/);
  await seen(/^1. Pay exactly ₹242.55/);
});

test('a price that can’t be read again leads no further, and says why', async () => {
  await openCart();
  thinkAWhile();
  platform.fault({ ...QUOTE, lose: 'request', times: 2 });
  await press(/^Pay ₹242.55 by UPI/);
  await seen('Could not work out the total');
  expect(screen.queryByLabelText(UTR)).toBeNull();
  await press('Try again');
  await press(/^Pay ₹242.55 by UPI/);
  await seen(/^1. Pay exactly ₹242.55/);
});

test('the price of a cart that has changed meanwhile, or was closed, leads nowhere', async () => {
  await openCart();
  thinkAWhile();
  let quote = lateAnswer(platform, QUOTE);
  await press(/^Pay ₹242.55 by UPI/);
  await press('Dal Baati Bites: one more');
  await ready(/^Pay ₹485.10 by UPI/);
  await quote.comes();
  expect(screen.queryByLabelText(UTR)).toBeNull();

  thinkAWhile();
  quote = lateAnswer(platform, QUOTE);
  await press(/^Pay ₹485.10 by UPI/);
  await press('Close');
  await quote.comes();
  await press('View order');
  expect(screen.queryByLabelText(UTR)).toBeNull();
});
