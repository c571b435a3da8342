import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { TextInput } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { authStorage, guestStayStorage, qrCartStorage } from '@/core/session/storage';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, routesLoaded, seen, thinkAWhile } from '@/core/testing/render-app';
import { answer, button, press, ready, type } from '@/core/testing/user';
import { keptAttempts } from '@/core/write/kept-attempts';
import { SAMPLE_STAY_TOKENS } from '../../../platform/desk/guests/sample-links';
import { SAMPLE_QR_TOKENS } from '../../../platform/food/guests/sample-qr-codes';
import type { Platform } from '../../../platform/platform';
import { sampleId } from '../../../platform/sample-id';
import { allQrItems } from './menu/qr-menu-rules';
import type { GuestFoodOrder, QrMenu, QrOrder } from './order-records';

const { table, anyTable, roomDelivery } = SAMPLE_QR_TOKENS;
const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const PLACE = { method: 'POST', path: '/fnb/qr/*/orders' };
const CLAIM = { method: 'POST', path: '/fnb/qr/*/payment-claim' };
const PRESENCE = 'Please pay only if you are physically present at this outlet.';

let platform: Platform;
beforeEach(() => {
  platform = startPlatform();
});

const openCart = () => press(/^View cart/);
/** Compares a number: printing an element that is still there takes seconds. */
const gone = (text: string) => waitFor(() => expect(screen.queryAllByText(text).length).toBe(0));
const readAgain = () => act(async () => void queryClient.invalidateQueries());

const orders = async (): Promise<QrOrder[]> =>
  (await platform.act('guest', `GET /fnb/qr/${table}/orders`)).data;
const foodOrders = async (): Promise<GuestFoodOrder[]> =>
  (await platform.act('guest', 'GET /fnb/my-orders')).data;
const staff = (line: string, body?: object) =>
  platform.act('foodManager', line.replace(' ', ` ${HAVELI}/fnb`), body);

async function open(token: string) {
  await renderApp(`/order/${token}`, { as: 'guest', platform });
  await waitFor(() => button('Add Masala Chai'));
}

/** Up to the button that orders at a table. */
async function fillCart() {
  await press('Add Masala Chai');
  await openCart();
  fireEvent.press(screen.getByRole('checkbox', { name: PRESENCE }));
  await waitFor(() => button(/^Place order · ₹/));
}

test('an order whose reply is lost stays as it was sent, also after a restart, and is placed once', async () => {
  const before = (await orders()).length;
  await open(table);
  await fillCart();
  await type('Cooking instructions for Masala Chai', 'No sugar');
  platform.fault({ ...PLACE, lose: 'reply' });
  await press(/^Place order/);
  await seen(/^Network error.* It may have been done all the same\.$/);
  expect(button('Masala Chai: one more')).toBeDisabled();
  expect(screen.getByLabelText('Cooking instructions for Masala Chai').props.editable).toBe(false);

  // The app is closed, and only the phone remembers.
  await act(async () => router.replace('/quote'));
  keptAttempts.dropAll();
  await act(async () => router.replace(`/order/${table}`));
  await seen('YOUR ORDER GOT NO ANSWER');
  expect(button('Add Dal Makhani')).toBeDisabled();
  await openCart();
  await press(/^Place order/);
  await seen('Track your order');
  const now = await orders();
  expect(now).toHaveLength(before + 1);
  expect(now[0]?.items).toMatchObject([{ name: 'Masala Chai', notes: 'No sugar' }]);

  await press('Back to the menu');
  expect(screen.queryByRole('button', { name: /^View cart/ })).toBeNull();
  await act(async () => router.replace('/quote'));
  await act(async () => router.replace(`/order/${table}`));
  await ready('Add Masala Chai');
});

test('an order that got no answer is found again after a restart, although the restaurant has closed', async () => {
  const before = (await orders()).length;
  await open(table);
  await fillCart();
  platform.fault({ ...PLACE, lose: 'reply' });
  await press(/^Place order/);
  await seen(/may have been done/);

  await act(async () => router.replace('/quote'));
  keptAttempts.dropAll();
  queryClient.clear();
  const { outlet }: QrMenu = (await platform.act('guest', `GET /fnb/qr/${table}/menu`)).data;
  const outlets: { id: string; name: string }[] = (await staff('GET /outlets')).data;
  const { id } = outlets.find(({ name }) => name === outlet.name) ?? {};
  // Open for a minute that is hours away, whenever the test runs: in India it is five and a half hours later than in UTC.
  const hour = new Date().getUTCHours() < 12 ? '04' : '12';
  await staff(`PATCH /outlets/${id}`, {
    acceptsGuestOrders: true,
    openingTime: `${hour}:00`,
    closingTime: `${hour}:01`,
  });
  await act(async () => router.replace(`/order/${table}`));
  await seen(/is closed now/);
  await openCart();
  await press(/^Place order/);
  await seen('Track your order');
  expect(await orders()).toHaveLength(before + 1);
});

test('an unanswered order that is too long to be kept with its key doesn’t come back as a new one', async () => {
  const before = (await orders()).length;
  const menu: QrMenu = (await platform.act('guest', `GET /fnb/qr/${table}/menu`)).data;
  const dishes = allQrItems(menu).filter((item) => item.modifierGroups.length === 0);
  const lines = dishes.slice(0, 10).map(({ id }) => [id, 1, [], 'n'.repeat(120)]);
  await open(table);
  const cart = { v: 1, savedAt: Date.now(), lines, fulfilment: 'dine_in', note: 'n'.repeat(25) };
  expect(await qrCartStorage.save(table, cart)).toBe(true);
  await act(async () => router.replace('/quote'));
  await act(async () => router.replace(`/order/${table}`));
  await waitFor(() => button(/^View cart, 10 items/));
  await openCart();
  fireEvent.press(screen.getByRole('checkbox', { name: PRESENCE }));
  platform.fault({ ...PLACE, lose: 'reply' });
  await press(/^Place order/);
  await seen(/may have been done/);

  await act(async () => router.replace('/quote'));
  keptAttempts.dropAll();
  await act(async () => router.replace(`/order/${table}`));
  await waitFor(() => button('Add Masala Chai'));
  expect(screen.queryByRole('button', { name: /^View cart/ })).toBeNull();
  expect(await orders()).toHaveLength(before + 1);
});

test('dishes are ordered with their options and notes, and a taken suggestion is named', async () => {
  await open(table);
  await press('Add Paneer Butter Masala');
  expect(button(/^Add item/)).toBeDisabled();
  fireEvent.press(screen.getByRole('radio', { name: 'Hot' }));
  fireEvent.press(screen.getByRole('radio', { name: 'Mild' }));
  fireEvent.press(screen.getByRole('checkbox', { name: 'Extra paneer, plus ₹80.00' }));
  await press('Quantity: one more');
  await type('Special instructions for this dish', ' No cream ');
  await press('Add item · ₹840.00');
  await openCart();
  await seen('Mild, Extra paneer');
  const rail = await screen.findAllByText('Best paired with Paneer Butter Masala');
  expect(rail).toHaveLength(2);
  await press('Add Butter Naan');
  fireEvent.press(screen.getByRole('checkbox', { name: PRESENCE }));

  let sent: object = {};
  const { fetch } = platform;
  platform.fetch = async (request) => {
    if (/orders$/.test(request.url) && request.method === 'POST') sent = await request.clone().json();
    return fetch(request);
  };
  await press(/^Place order/);
  await seen('Track your order');
  expect(sent).toMatchObject({
    items: [{ quantity: 2, notes: 'No cream' }, { quantity: 1 }],
    recommendedItemIds: [expect.any(String)],
  });
  expect((await orders())[0]?.items[0]?.modifiers).toEqual(['Mild', 'Extra paneer']);
});

test('a refused order can be changed, and an unanswered one given up', async () => {
  await open(table);
  await fillCart();
  platform.fault({ ...PLACE, status: 409, message: 'The kitchen has just closed.' });
  await press(/^Place order/);
  await seen('The kitchen has just closed.');
  await press('Masala Chai: one more');

  platform.fault({ ...PLACE, lose: 'request' });
  await press(/^Place order/);
  await seen(/may have been done/);
  await press('Start again');
  await answer('Start again?', 'Start again');
  expect(button('Masala Chai: one more')).toBeEnabled();
  expect(screen.queryByText(/may have been done/)).toBeNull();
});

test('another code has another menu and a cart of its own', async () => {
  await open(table);
  await press('Add Masala Chai');
  await act(async () => router.navigate(`/order/${roomDelivery}`));
  await seen('Room Service');
  expect(screen.queryByRole('button', { name: /^View cart/ })).toBeNull();
  // Nobody has a table there, nor a choice.
  expect(screen.getByText('Room delivery')).toBeVisible();
  await press('Add Masala Chai');
  await openCart();
  await seen('Open your stay first');
  await press('Close');
  await act(async () => router.navigate(`/order/${table}`));
  await waitFor(() => button(/^View cart, 1 items/));
});

test('a code that is opened again over its own screen has one cart, which is ordered once', async () => {
  const before = (await orders()).length;
  await open(table);
  await fillCart();
  await act(async () => router.push('/account/food-orders'));
  await act(async () => router.push(`/order/${table}`));
  await waitFor(() => button(/^View cart, 1 items/));
  await openCart();
  fireEvent.press(screen.getByRole('checkbox', { name: PRESENCE }));
  await waitFor(() => button(/^Place order · ₹/));
  await press(/^Place order/);
  await seen('Track your order');

  await act(async () => router.dismiss(2));
  await waitFor(() => button('Add Masala Chai'));
  expect(screen.queryByRole('button', { name: /^View cart/ })).toBeNull();
  expect(await orders()).toHaveLength(before + 1);
});

test('a code that is opened again while its order is on the way waits for it', async () => {
  const before = (await orders()).length;
  await open(table);
  await fillCart();
  platform.fault({ ...PLACE, delay: 1500 });
  await press(/^Place order/);
  await act(async () => router.push('/account/food-orders'));
  await act(async () => router.push(`/order/${table}`));
  await seen('Sending your order…');
  await ready('Add Masala Chai');
  expect(screen.queryByRole('button', { name: /^View cart/ })).toBeNull();
  expect(screen.queryByText(/may have been done|has arrived/)).toBeNull();
  expect(await orders()).toHaveLength(before + 1);
});

test('a visitor fills a cart, makes an account on the spot and still has it', async () => {
  await renderApp(`/order/${table}`, { platform });
  await waitFor(() => button('Add Masala Chai'));
  // Who comes for food loads nothing else.
  expect(routesLoaded().filter((file) => !/_layout|\[token\]/.test(file))).toEqual([]);
  await press('Add Masala Chai');
  await openCart();
  await seen('Sign in with a guest account to place the order.');
  await press('Sign in');
  fireEvent.press(screen.getByRole('tab', { name: 'Create account' }));
  await type('First name', 'Zoya');
  await type('Last name', 'Khan');
  await type('Mobile number', '98200 41234');
  await type('Password', 'Chai@2026');
  await type('Confirm password', 'Chai@2026');
  // The account is made, but the answer gets lost: the next press signs in.
  platform.fault({ path: '/auth/guest/register', lose: 'reply' });
  await press('Create account and continue');
  await seen(/^Network error/);
  await press('Create account and continue');
  await seen('Your cart');
  expect(screen.getByLabelText('Cooking instructions for Masala Chai')).toBeVisible();
  await waitFor(() => button(/^Place order · ₹/));
});

test('a sign-in that was left signs nobody in', async () => {
  await renderApp(`/order/${table}`, { platform });
  await waitFor(() => button('Add Masala Chai'));
  fireEvent.press(screen.getByRole('tab', { name: 'Create account' }));
  await type('First name', 'Zoya');
  await type('Last name', 'Khan');
  await type('Mobile number', '98200 41234');
  await type('Password', 'Chai@2026');
  await type('Confirm password', 'Chai@2026');
  const login = lateAnswer(platform, { path: '/auth/guest/login' });
  await press('Create account and continue');
  await login.asked();
  await act(async () => router.replace('/quote'));
  await login.comes();
  expect(await authStorage.getAccessToken()).toBeNull();
});

test('a missing table number leads to its field, and nothing is sent', async () => {
  const before = (await foodOrders()).length;
  await open(anyTable);
  await fillCart();
  const focus = jest.spyOn(TextInput.prototype, 'focus');
  await press(/^Place order/);
  await seen('Enter your table number.');
  expect(focus.mock.contexts.at(-1)).toBe(screen.getByLabelText('Table number').parent?.instance);
  await type('Table number', '12');
  await press(/^Place order/);
  await seen('Track your order');
  expect(await foodOrders()).toHaveLength(before + 1);
});

test('food goes to the stay that is open when it is ordered', async () => {
  await open(anyTable);
  await press('Add Masala Chai');
  await openCart();
  await seen('₹66.15');
  fireEvent.press(screen.getByRole('tab', { name: 'Deliver to my room' }));
  await seen('Open your stay first');
  expect(screen.getByText('Taxes are added at checkout.')).toBeVisible();

  await guestStayStorage.save(SAMPLE_STAY_TOKENS.inHouse);
  await readAgain();
  await waitFor(() => button(/^Place order · ₹/));
  // A link that is opened elsewhere on the phone replaces it.
  await guestStayStorage.save(SAMPLE_STAY_TOKENS.otherRoom);
  await press(/^Place order/);
  await seen('Added to your room bill');
  const [order] = await foodOrders();
  expect(order?.roomNumber).toBe(
    (await foodOrders()).find(({ orderNumber }) => orderNumber === '1040')?.roomNumber,
  );
  expect(order?.roomNumber).not.toBe(
    (await foodOrders()).find(({ orderNumber }) => orderNumber === '1035')?.roomNumber,
  );

  // It was never to be paid here.
  await staff(`POST /orders/${order?.id}/cancel`, { reason: 'Kitchen closed' });
  await readAgain();
  await waitFor(() => expect(screen.queryByText('Added to your room bill')).toBeNull());
  expect(screen.queryByText(/^Don’t pay for it/)).toBeNull();
});

describe('food for the room', () => {
  const QUOTE = { method: 'POST', path: '/fnb/qr/*/quote' };

  /** Up to the button that orders, with a price that has been read a while ago and is another by now. */
  async function fillRoomCart() {
    await open(anyTable);
    await guestStayStorage.save(SAMPLE_STAY_TOKENS.inHouse);
    await press('Add Masala Chai');
    await openCart();
    fireEvent.press(screen.getByRole('tab', { name: 'Deliver to my room' }));
    await waitFor(() => button(/^Place order · ₹/));
    const { outlet }: QrMenu = (await platform.act('guest', `GET /fnb/qr/${anyTable}/menu`)).data;
    const outlets: { id: string; name: string }[] = (await staff('GET /outlets')).data;
    const { id } = outlets.find(({ name }) => name === outlet.name) ?? {};
    await staff(`PATCH /outlets/${id}`, { serviceChargePercent: 25 });
    thinkAWhile();
  }

  test('is not ordered at another total than the button says; the next press agrees to it', async () => {
    await fillRoomCart();
    const before = (await foodOrders()).length;
    await press('Place order · ₹66.15');
    await seen('Nothing was ordered: the total is ₹78.75 now, no longer ₹66.15.');
    expect(await foodOrders()).toHaveLength(before);
    await press('Place order · ₹78.75');
    await seen('Added to your room bill');
    expect((await foodOrders())[0]?.total).toBe(78.75);
  });

  test('is ordered where its total can’t be read', async () => {
    await fillRoomCart();
    const before = (await foodOrders()).length;
    platform.fault({ ...QUOTE, lose: 'request' });
    await press(/^Place order/);
    await seen('Added to your room bill');
    expect(await foodOrders()).toHaveLength(before + 1);
  });
});

test('a payment is reported once, through failed polls, a changed total and lost answers', async () => {
  await open(table);
  await fillCart();
  await press(/^Place order/);
  await seen('Pay ₹66.15 by UPI');
  await waitFor(() => screen.getByLabelText('UPI transaction reference'));
  const utr = () => screen.getByLabelText('UPI transaction reference').props.value;
  await type('UPI transaction reference', '4123 4567-8901');

  platform.fault({ path: '/fnb/qr/*', lose: 'request', times: 9 });
  await readAgain();
  await seen('Could not refresh your order');
  expect(utr()).toBe('4123 4567-8901');
  platform.clearFaults();

  const [order] = await orders();
  const naan = (await platform.act(null, `GET /fnb/qr/${table}/menu`)).data.uncategorized[0].id;
  await staff(`POST /orders/${order?.id}/items`, {
    items: [{ menuItemId: naan, quantity: 1, modifierOptionIds: [] }],
    fire: false,
  });
  await readAgain();
  await seen('Pay ₹132.30 by UPI');
  expect(screen.getByText(/^If you have already paid ₹66.15, don’t pay again/)).toBeVisible();
  await waitFor(() => expect(utr()).toBe('4123 4567-8901'));

  platform.fault({ ...CLAIM, lose: 'request' });
  await press('I have paid, send UTR');
  await seen(/^Your payment details did not arrive/);
  platform.fault({ ...CLAIM, lose: 'reply' });
  await press('I have paid, send UTR');
  await seen('Payment sent, staff are checking it');
  expect((await orders())[0]?.paymentClaim?.status).toBe('pending');
});

test('who has paid for an order that is cancelled meanwhile is told whom to ask', async () => {
  await open(table);
  await fillCart();
  await press(/^Place order/);
  await seen('Pay ₹66.15 by UPI');
  const [order] = await orders();
  await staff(`POST /orders/${order?.id}/cancel`, { reason: 'Kitchen closed' });
  await readAgain();
  await seen('Don’t pay for it. If you already did, tell the staff.');
});

test('an order that moves on is told once', async () => {
  await open(table);
  await fillCart();
  await press(/^Place order/);
  await seen('Track your order');
  const [order] = await orders();
  await platform.act('guest', `POST /fnb/qr/${table}/orders/${order?.id}/payment-claim`, {
    utr: '512345678901',
  });
  const [claim] = (await staff('GET /upi-payments?status=pending')).data;
  await staff(`POST /upi-payments/${claim.id}/approve`);
  await readAgain();
  const told = `#${order?.orderNumber} · Payment confirmed. Your order has gone to the kitchen.`;
  await waitFor(() => screen.getByLabelText(told));
  fireEvent.press(screen.getByLabelText(told));
  await readAgain();
  expect(screen.queryByLabelText(told)).toBeNull();
});

test('a menu that can’t be read again stays, with the cart', async () => {
  await open(table);
  await press('Add Masala Chai');
  platform.fault({ path: '/fnb/qr/*/menu', status: 404, message: 'This QR code is not valid any more.' });
  await readAgain();
  await seen('Could not refresh the menu');
  expect(button(/^View cart/)).toBeEnabled();
  await press('Try again');
  await gone('Could not refresh the menu');

  await act(async () => router.navigate('/order/invalid-link'));
  await seen('This QR code is not valid');
});

test('a delivered order is confirmed, or a problem reported, also when the answer is lost', async () => {
  await renderApp('/account/food-orders', { as: 'guest', platform });
  await seen('Your order has been delivered');
  // It may have been paid for.
  expect(screen.queryByText('Waiting for payment')).toBeNull();
  await press("I didn't get it / report a problem");
  await type('What went wrong?', 'cold');
  expect(button('Send to the manager')).toBeDisabled();
  await type('What went wrong?', 'It was cold');
  platform.fault({ path: '/fnb/my-orders/*/problem', lose: 'reply' });
  await press('Send to the manager');
  await gone('Your order has been delivered');
  expect(screen.queryByText(/Network error/)).toBeNull();

  const received = screen.getAllByRole('button', { name: 'Order received' });
  platform.fault({ path: '/fnb/my-orders/*/received', lose: 'reply' });
  fireEvent.press(received[0] as (typeof received)[0]);
  await waitFor(() =>
    expect(screen.getAllByRole('button', { name: 'Order received' }).length).toBe(received.length - 1),
  );
  expect(screen.queryByText(/Network error/)).toBeNull();
});
