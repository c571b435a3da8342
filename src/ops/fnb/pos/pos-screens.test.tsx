import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { TextInput } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { money } from '@/core/format/display';
import { faultAfterChange, startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { alert, answer, asked, button, press, type } from '@/core/testing/user';
import { SAMPLE_PASSWORD, sampleAccounts } from '../../../../platform/accounts/sample-accounts';
import { inHouse } from '../../../../platform/bookings/stays';
import { foodRecords } from '../../../../platform/food/food';
import { sampleId } from '../../../../platform/sample-id';
import type { FnbOrder, FnbOrderDetail } from '../../core/records/orders';
import type { CashierShift, UpiClaim } from '../../core/records/till';

const FNB = `/ops/properties/${sampleId('hotel', 2)}/fnb`;
const COURTYARD = sampleId('outlet', 1);

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const call = async (request: string, body?: object) =>
  (await platform.act('foodManager', request.replace(' ', ` ${FNB}`), body)).data;
const ordersNow = (): Promise<FnbOrder[]> => call(`GET /orders?scope=today&outletId=${COURTYARD}`);
const orderNow = (id: string): Promise<FnbOrderDetail> => call(`GET /orders/${id}`);
async function orderAt(table: string): Promise<FnbOrder> {
  const found = (await ordersNow()).find(({ tableNumber }) => tableNumber === table);
  if (!found) throw new Error(`Table ${table} has no order`);
  return found;
}
const dishId = (name: string) => {
  const dish = foodRecords(platform.world).dishes.find((one) => one.name === name);
  if (!dish) throw new Error(`No ${name}`);
  return dish.id;
};

/** The guest of a room has left, and another one has it. */
function giveRoom(from: string, to: string) {
  const stay = inHouse(platform.world, sampleId('hotel', 2)).find(
    ({ reservation }) => reservation.booking.guestName === from,
  );
  if (!stay) throw new Error(`${from} is not in house`);
  stay.reservation.booking.guestName = to;
}

const readAgain = () => act(() => queryClient.refetchQueries({ type: 'active' }));

describe('a new order', () => {
  async function open() {
    await renderApp('/(ops)/pos', { as: 'foodManager', platform });
    await press('New order');
  }

  test('whose reply is lost stays as it was pressed until it is answered', async () => {
    const before = (await ordersNow()).length;
    await open();
    await press(/^Dal Baati Bites, /);
    await type('Table', 'T1');
    await press(/^Review order, 1 items/);
    platform.fault({ method: 'POST', path: '*/fnb/orders', lose: 'reply' });
    await press('Hold');
    await seen(/may have been done/);

    // "Send KOT" would be answered with the order that is held.
    expect(screen.queryByRole('button', { name: 'Send KOT' })).toBeNull();
    expect(button('Dal Baati Bites: one more')).toBeDisabled();

    act(() => router.back());
    await asked('Leave this order?');
    await press('Hold');
    expect(await answer('Order saved')).toBe('Held items go to the kitchen when you send them.');
    await seen('Held');
    expect((await ordersNow()).length).toBe(before + 1);
    expect(await orderAt('T1')).toMatchObject({
      status: 'open',
      items: [{ quantity: 1, status: 'pending' }],
    });
  });

  test('counts taps that come faster than they are drawn', async () => {
    await open();
    await waitFor(() => expect(button(/^Masala Chai, /)).toBeEnabled());
    const [bites, chai] = [button(/^Dal Baati Bites, /), button(/^Masala Chai, /)];
    act(() => [bites, chai, bites].forEach((dish) => void fireEvent.press(dish)));
    await press(/^Review order, 3 items/);
    const more = button('Masala Chai: one more');
    act(() => [more, more].forEach((dish) => void fireEvent.press(dish)));
    await waitFor(() => expect(button(/^Review order, 5 items/)).toBeVisible());
  });

  test('keeps both of two options that are tapped before they are drawn', async () => {
    const dish = foodRecords(platform.world).dishes.find(({ name }) => name === 'Masala Chai');
    const options = ['Ginger', 'Cardamom'].map((name) => ({ id: platform.world.id(), name, price: 10 }));
    dish?.modifierGroups.push({
      id: platform.world.id(),
      name: 'Spices',
      minSelect: 0,
      maxSelect: 2,
      options,
    });
    await open();
    await press(/^Masala Chai, /);
    await seen('Spices · up to 2');
    const taps = [button(/^Ginger/), button(/^Cardamom/)];
    act(() => taps.forEach((option) => void fireEvent.press(option)));
    await press('Add');
    await press(/^Review order, 1 items/);
    await seen('Ginger, Cardamom');
  });

  test('is opened once for two taps', async () => {
    await renderApp('/(ops)/pos', { as: 'foodManager', platform });
    await waitFor(() => expect(button('New order')).toBeEnabled());
    const tapped = button('New order');
    fireEvent.press(tapped);
    fireEvent.press(tapped);
    await seen('Dal Baati Bites');
    act(() => router.back());
    await seen('Orders');
  });

  test('leads to the field that keeps it from being sent, where it is reviewed', async () => {
    const focus = jest.spyOn(TextInput.prototype, 'focus');
    const led = (label: string) =>
      expect(focus.mock.contexts.at(-1)).toBe(screen.getAllByLabelText(label).at(-1)?.parent?.instance);
    await open();
    await press(/^Dal Baati Bites, /);
    await type('Table', 'T1');
    await type('Covers', '250');
    await press(/^Review order/);
    await press('Send KOT');
    await seen(/^Covers must be/);
    led('Covers');
    await type('Covers', '2');
    await type('Table', '');
    await press('Send KOT');
    await seen('Enter a table number.');
    led('Table');
  });

  test('is only for a room with a guest in it, and takes the options that a dish needs', async () => {
    await open();
    await press(/^Laal Maas Tikka, /);
    await seen('Choose 1 from "Spice level"');
    expect(button('Add')).toBeDisabled();
    await press('Mild');
    await press('Hot');
    await press('Add');
    await press('Room service', 'radio');
    await seen('101 · Meenakshi Pillai');
    await press(/^Review order/);
    await press('Send KOT');
    await seen('Choose the guest’s room.');
    fireEvent.press(screen.getAllByRole('radio', { name: /^103/ }).at(-1) as never);
    await press('Send KOT');
    expect(await answer('Sent to the kitchen')).toBe('The KOT is on the kitchen display.');
    expect((await ordersNow())[0]).toMatchObject({
      roomNumber: '103',
      status: 'in_kitchen',
      items: [{ name: 'Laal Maas Tikka', modifiers: [{ option: 'Hot' }] }],
    });
  });
});

test('a room-service order never goes to the next guest of the room, and shows what the menu costs now', async () => {
  const before = (await ordersNow()).length;
  await renderApp('/(ops)/pos', { as: 'foodManager', platform });
  await press('New order');
  await press(/^Masala Chai, /);
  await press('Room service', 'radio');
  await seen('101 · Meenakshi Pillai');
  await press('101 · Meenakshi Pillai', 'radio');
  const chai = foodRecords(platform.world).dishes.find(({ name }) => name === 'Masala Chai');
  if (chai) chai.price = 999;
  await readAgain();
  await press('Review order, 1 items, ₹999.00');
  await seen('Room 101');

  giveRoom('Meenakshi Pillai', 'Siddharth Rao');
  thinkAWhile();
  await press('Send KOT');
  await seen(/^Room 101 is Siddharth Rao’s now, not Meenakshi Pillai’s/);
  expect((await ordersNow()).length).toBe(before);
  await waitFor(() => expect(screen.getAllByRole('radio', { name: /^101/ }).at(-1)).not.toBeChecked());
  fireEvent.press(screen.getAllByRole('radio', { name: '101 · Siddharth Rao' }).at(-1) as never);
  await press('Send KOT');
  expect(await answer('Sent to the kitchen')).toMatch(/KOT/);
  expect((await ordersNow())[0]).toMatchObject({ guestName: 'Siddharth Rao' });
});

test('a room-service order without an answer waits as it was sent, also when the session ends at its repeat', async () => {
  await renderApp('/(ops)/pos', { as: 'foodManager', platform });
  await press('New order');
  await press(/^Masala Chai, /);
  await press('Room service', 'radio');
  await press('101 · Meenakshi Pillai', 'radio');
  await press(/^Review order/);
  platform.fault({ method: 'POST', path: '*/fnb/orders', lose: 'reply' });
  await press('Send KOT');
  await seen(/may have been done/);
  const placed = (await ordersNow()).length;
  const { id, email } = sampleAccounts.foodManager;
  platform.world.sessions.end(id, () => true);
  await press('Send KOT');
  await seen('Sign In');
  await type(/^Email/, email);
  await type('Password', SAMPLE_PASSWORD);
  await press('Sign In');
  await seen(/^Business date \d/);
  act(() => router.navigate('/(ops)/pos'));
  // For the next guest of the room it would be another order.
  giveRoom('Meenakshi Pillai', 'Siddharth Rao');
  platform.fault({ path: '*/rooms-in-house', delay: 500 });
  await press('New order');
  await press('Send KOT');
  await answer('Start again?', 'Cancel');
  giveRoom('Siddharth Rao', 'Meenakshi Pillai');
  await readAgain();
  await press('Send KOT');
  await answer('Sent to the kitchen');
  expect((await ordersNow()).length).toBe(placed);
});

describe('dishes added to an order', () => {
  let order: FnbOrder;
  async function open() {
    order = await orderAt('8');
    await renderApp(`/(ops)/pos/${order.id}`, { as: 'foodManager', platform });
    await press('Add items');
    await press(/^Dal Baati Bites, /);
    await press(/^Dal Baati Bites, /);
    await press(/^Masala Chai, /);
    await press(/^Review order, 3 items/);
  }
  const added = async () =>
    (await orderNow(order.id)).items.slice(order.items?.length).map(({ name, quantity }) => [name, quantity]);
  const BOTH = [
    ['Dal Baati Bites', 2],
    ['Masala Chai', 1],
  ];

  test('are there once after a lost reply', async () => {
    await open();
    platform.fault({ method: 'POST', path: '*/items', lose: 'reply' });
    await press('Send KOT');
    await answer('Sent to the kitchen');
    await seen('Cancel order');
    expect(alert).toHaveBeenCalledTimes(1);
    expect(await added()).toEqual(BOTH);
  });

  test('are in the total that the guest is asked for, also when reading it hangs', async () => {
    await open();
    faultAfterChange(platform, { path: `*/orders/${order.id}`, delay: 15_000 });
    await press('Send KOT');
    await answer('Sent to the kitchen');
    await press(/^Settle ₹/);
    const { total } = (await orderNow(order.id)).order;
    await press(`Settle ${money(total, order.currency)}`);
    await press('Confirm');
    expect(await answer('Settled')).toBe('Payment recorded.');
  });

  test('are not sent twice by whoever left while the app looked what became of them', async () => {
    await open();
    platform.fault({ method: 'POST', path: '*/items', lose: 'reply' });
    platform.fault({ method: 'GET', path: `*/orders/${order.id}`, delay: 3000 });
    await press('Send KOT');
    await waitFor(async () => expect(await added()).toEqual(BOTH));
    act(() => router.back());
    await seen('Cancel order');
    await press('Add items');
    await seen('The attempt before has arrived. Look before you send another.');
  });

  test('are not sent twice by whoever left before it could be looked for them', async () => {
    await open();
    platform.fault({ method: 'GET', path: `*/orders/${order.id}`, lose: 'request', times: 50 });
    platform.fault({ method: 'POST', path: '*/items', lose: 'reply' });
    await press('Send KOT');
    await seen(/could not be read again/);
    act(() => router.back());
    await answer('Leave these dishes?', 'Leave');
    await seen('Cancel order');
    await press('Add items');
    await seen(/may have been done/);
    await press(/^Dal Baati Bites, /);
    await press(/^Dal Baati Bites, /);
    await press(/^Masala Chai, /);
    await press(/^Review order, 3 items/);
    platform.clearFaults();
    await press('Send KOT');
    await seen(/has arrived/);
    expect(await added()).toEqual(BOTH);
  });

  test('are not sent again while nobody knows whether they have arrived', async () => {
    await open();
    platform.fault({ method: 'GET', path: `*/orders/${order.id}`, lose: 'request', times: 20 });
    platform.fault({ method: 'POST', path: '*/items', lose: 'reply' });
    await press('Hold');
    await seen(/could not be read again/);
    expect(button('Hold')).toBeDisabled();
    expect(button('Masala Chai: one more')).toBeDisabled();
    platform.clearFaults();
    await press('Retry');
    await answer('Items added');
    expect(await added()).toEqual(BOTH);
  });

  test('can be sent again, after a question, when the order has not got them', async () => {
    await open();
    platform.fault({ method: 'POST', path: '*/items', lose: 'request' });
    await press('Send KOT');
    await seen(/^Network error.* may have been done/);
    await press('Send KOT');
    await asked('Send again?');
    expect(await added()).toEqual([]);
    await answer('Send again?', 'Send again');
    expect(await answer('Sent to the kitchen')).toMatch(/KOT/);
    expect(await added()).toEqual(BOTH);
  });

  test('that arrive late are not sent again with the one that was added since', async () => {
    await open();
    platform.fault({ method: 'POST', path: '*/items', lose: 'request' });
    await press('Send KOT');
    await seen(/may have been done/);
    await press('Masala Chai: one more');
    await call(`POST /orders/${order.id}/items`, {
      fire: true,
      items: [
        { menuItemId: dishId('Dal Baati Bites'), quantity: 2, modifierOptionIds: [] },
        { menuItemId: dishId('Masala Chai'), quantity: 1, modifierOptionIds: [] },
      ],
    });
    await press('Send KOT');
    await answer('Sent to the kitchen');
    expect(await added()).toEqual(BOTH);
    await press('Hold');
    expect(await answer('Items added')).toMatch(/^Held items/);
    expect(await added()).toEqual([...BOTH, ['Masala Chai', 1]]);
  });
});

describe('the till', () => {
  const open = () => renderApp(`/(ops)/pos?outletId=${COURTYARD}`, { as: 'foodManager', platform });
  const tills = (): Promise<CashierShift[]> => call(`GET /shifts?outletId=${COURTYARD}`);

  test('is called closed though the reply to that is lost; a float is no count', async () => {
    await open();
    await press('Close & count');
    await waitFor(() => screen.getByLabelText('Cash counted'));
    const [till] = await tills();
    await type('Cash counted', String(Number(till?.expectedCash) - 20));
    await seen('Short by ₹20.00');
    platform.fault({ method: 'POST', path: '*/close', lose: 'reply' });
    await press('Close shift');
    await seen('This till has been closed already');
    await press('Cancel');

    await press('Open till');
    expect(screen.getByLabelText('Opening float')).toHaveProp('value', '');
    await type('Opening float', '10,00,000.01');
    await press('Open till');
    await seen('The float cannot be more than 10,00,000.');
    await type('Opening float', '2,000.5');
    platform.fault({ method: 'POST', path: '*/shifts', lose: 'reply' });
    await press('Open till');
    expect(await answer('Till')).toBe('Shift opened.');
    expect((await tills())[0]).toMatchObject({ status: 'open', openingFloat: 2000.5 });
  });

  test('is not closed with a count from before cash was taken', async () => {
    await open();
    await press('Close & count');
    await waitFor(() => screen.getByLabelText('Cash counted'));
    const [till] = await tills();
    await type('Cash counted', String(till?.expectedCash));
    await seen('The till balances.');
    await press('Cancel');
    const order = await orderAt('1');
    await call(`POST /orders/${order.id}/settle`, { method: 'cash', idempotencyKey: 'colleague' });

    // The count stands there again, but not for what is in the till now.
    await press('Close & count');
    await press('Close shift');
    await seen(/^Nothing was closed\. The till should hold .* Count again\.$/);
    const [now] = await tills();
    expect(now?.status).toBe('open');
    await type('Cash counted', String(now?.expectedCash));
    await press('Close shift');
    expect(await answer('Till')).toBe('Shift closed. The till balances.');
  });

  test('is not closed either when cash was taken after an attempt that never arrived', async () => {
    await open();
    await press('Close & count');
    await waitFor(() => screen.getByLabelText('Cash counted'));
    await type('Cash counted', String((await tills())[0]?.expectedCash));
    platform.fault({ method: 'POST', path: '*/close', lose: 'request' });
    await press('Close shift');
    await seen(/^Network error/);
    const order = await orderAt('1');
    await call(`POST /orders/${order.id}/settle`, { method: 'cash', idempotencyKey: 'colleague' });
    await press('Close shift');
    await seen(/^Nothing was closed\. .* Count again\.$/);
    expect((await tills())[0]?.status).toBe('open');
  });

  test('keeps the count while another outlet is looked at', async () => {
    await open();
    await press('Close & count');
    await type('Cash counted', '2500');
    await press('Cancel');
    for (const outlet of ['Room Service', 'Courtyard Restaurant']) {
      fireEvent.press(screen.getByRole('tab', { name: outlet }));
      await waitFor(() => screen.getByText(/^(Till open since|No till open)/));
    }
    await press('Close & count');
    await waitFor(() => expect(screen.getByLabelText('Cash counted')).toHaveProp('value', '2500'));
    await press('Close shift');
    expect(await answer('Till')).toMatch(/^Shift closed\. /);
    expect((await tills())[0]).toMatchObject({ status: 'closed', countedCash: 2500 });
  });

  test('that a colleague has closed and opened anew is not closed with the old count', async () => {
    await open();
    await press('Close & count');
    await type('Cash counted', '2500');
    const [old] = await tills();
    await call(`POST /shifts/${old?.id}/close`, { countedCash: Number(old?.expectedCash) + 5 });
    await call(`POST /outlets/${COURTYARD}/shifts`, { openingFloat: 1000 });
    await readAgain();
    await seen('This till has been closed already');
    expect(button('Close shift')).toBeDisabled();
    expect((await tills())[0]).toMatchObject({ status: 'open', openingFloat: 1000 });
  });
});

describe('settling', () => {
  const openOrder = async (table: string) => {
    const order = await orderAt(table);
    await renderApp(`/(ops)/pos/${order.id}`, { as: 'foodManager', platform });
    return order;
  };

  test('takes what the guest was asked for, or nothing', async () => {
    const order = await openOrder('1');
    await press(/^Settle ₹/);
    await press('UPI', 'radio');
    await press('Confirm');
    await seen(/^Enter the UTR/);
    await type('UTR', '12');
    await press('Cash', 'radio');
    expect(screen.queryByText(/^Enter the UTR/)).toBeNull();
    // What is sent is in sight.
    expect(screen.getByLabelText('Reference')).toHaveProp('value', '12');
    await press('Confirm');
    await seen(/may only contain/);
    await type('Reference', '');

    await call(`POST /orders/${order.id}/items`, {
      items: [{ menuItemId: dishId('Gulab Jamun'), quantity: 1, modifierOptionIds: [] }],
      fire: true,
    });
    await press('Confirm');
    await seen(/^The bill has changed: it is /);
    const grown = (await orderNow(order.id)).order;
    expect(grown.settlement).toBe('unpaid');

    platform.fault({ method: 'POST', path: '*/settle', lose: 'reply' });
    await press('Confirm');
    await seen(/may have been done/);
    fireEvent.press(button('Card', 'radio'));
    await press('Confirm');
    expect(await answer('Settled')).toBe('Payment recorded.');
    expect((await orderNow(order.id)).order).toMatchObject({ settlement: 'paid', paymentMethod: 'cash' });
  });

  test('tells what came onto the bill while it was being paid', async () => {
    const order = await openOrder('1');
    await press(/^Settle ₹/);
    platform.fault({ method: 'POST', path: '*/settle', delay: 1000 });
    await press('Confirm');
    await call(`POST /orders/${order.id}/items`, {
      items: [{ menuItemId: dishId('Gulab Jamun'), quantity: 1, modifierOptionIds: [] }],
      fire: true,
    });
    expect(await answer('Settled')).toMatch(/^Payment recorded\. The bill was ₹[\d,.]+ by then, not ₹/);
  });

  test('posts nothing to the next guest of the room that was picked', async () => {
    const order = await openOrder('1');
    await press(/^Settle ₹/);
    await press('Post to room', 'radio');
    await seen('101 · Meenakshi Pillai');
    await press('101 · Meenakshi Pillai', 'radio');
    giveRoom('Meenakshi Pillai', 'Siddharth Rao');
    thinkAWhile();
    await press('Confirm');
    const CHANGED = /^Room 101 is Siddharth Rao’s now, not Meenakshi Pillai’s/;
    await seen(CHANGED);

    // Nor when the sheet is opened again.
    await press('Back');
    await press(/^Settle ₹/);
    await seen('101 · Siddharth Rao');
    expect(screen.getByRole('radio', { name: /^101/ })).not.toBeChecked();
    await press('Confirm');
    await seen(CHANGED);
    expect((await orderNow(order.id)).order.settlement).toBe('unpaid');
    await press('101 · Siddharth Rao', 'radio');
    await press('Confirm');
    expect(await answer('Settled')).toBe('Posted to the room folio.');
  });

  test('posts nothing to the next guest where the first posting got no answer', async () => {
    const order = await openOrder('1');
    await press(/^Settle ₹/);
    await press('Post to room', 'radio');
    await press('101 · Meenakshi Pillai', 'radio');
    platform.fault({ method: 'POST', path: '*/settle', lose: 'request' });
    await press('Confirm');
    await seen(/may have been done/);
    await press('Back');
    // In the evening, when the open bills are cleared.
    giveRoom('Meenakshi Pillai', 'Siddharth Rao');
    await press(/^Settle ₹/);
    await press('Confirm');
    await answer('Start again?', 'Start again');
    await press('Confirm');
    await seen(/^Room 101 is Siddharth Rao’s now, not Meenakshi Pillai’s/);
    expect((await orderNow(order.id)).order.settlement).toBe('unpaid');
  });

  test('waits until a payment that the guest has reported is checked', async () => {
    const claims: UpiClaim[] = await call('GET /upi-payments?status=pending');
    const claimed = (await ordersNow()).find(
      ({ orderNumber, total }) =>
        claims.find(({ order }) => order?.orderNumber === orderNumber)?.amount === total,
    );
    await renderApp(`/(ops)/pos/${claimed?.id}`, { as: 'waiter', platform });
    await seen('The guest says this is paid by UPI');
  });

  test('shows only the account that the hotel has now', async () => {
    await openOrder('1');
    await press(/^Settle ₹/);
    await press('UPI', 'radio');
    await seen('rathorehaveli@okhdfcbank');
    await press('Cash', 'radio');
    const account = { upiId: 'haveli@okaxis', upiPayeeName: null };
    await platform.act('hotelier', `PUT ${FNB}/outlets/${COURTYARD}/upi`, account);
    await press('UPI', 'radio');
    expect(screen.queryByText('rathorehaveli@okhdfcbank')).toBeNull();
    await seen('haveli@okaxis');
  });

  test('puts nothing on the bill of a room’s next guest unasked', async () => {
    const [order] = foodRecords(platform.world).orders.filter(
      ({ channel, settled, source, cancelled }) =>
        channel === 'room_service' && source === 'pos' && !settled && !cancelled,
    );
    if (!order) throw new Error('Nobody has ordered to a room');
    order.guestName = 'Devika Nair';
    await renderApp(`/(ops)/pos/${order.id}`, { as: 'foodManager', platform });
    // Its own room is chosen from the start, but who is in it is known only then.
    platform.fault({ path: '*/fnb/rooms-in-house', delay: 300 });
    await press(/^Settle ₹/);
    await press('Confirm');
    await asked('Another guest’s bill?');
    expect((await orderNow(order.id)).order.settlement).toBe('unpaid');
    await answer('Another guest’s bill?', 'Post to room');
    expect(await answer('Settled')).toBe('Posted to the room folio.');
  });

  test('a room whose guest has left counts as not chosen', async () => {
    const order = await orderAt('1');
    const record = foodRecords(platform.world).orders.find(({ id }) => id === order.id);
    if (record) record.roomUnitId = sampleId('room unit', 104);
    await openOrder('1');
    await press(/^Settle ₹/);
    await seen('101 · Meenakshi Pillai');
    await press('Confirm');
    await seen('Choose the guest’s room.');
  });
});

test('a second tap never hits the next step, and a failed poll takes nothing away', async () => {
  const ready = ((await call(`GET /orders?outletId=${sampleId('outlet', 2)}`)) as FnbOrder[]).find(
    ({ status, source }) => status === 'ready' && source === 'pos',
  );
  await renderApp(`/(ops)/pos/${ready?.id}`, { as: 'foodManager', platform });
  await press('Out for delivery');
  await seen('Out For Delivery');
  expect(button('Mark delivered')).toBeDisabled();
  await press('Mark delivered');
  await seen('Served');

  await press(/^Void /);
  await type('Reason', 'ab ');
  await press('Void item');
  await seen('Give a reason of at least 3 characters.');
  await type('Reason', 'Spilled');
  platform.fault({ method: 'GET', path: `*/orders/${ready?.id}`, status: 500 });
  await readAgain();
  await seen('Could not load the order');
  expect(screen.getByLabelText('Reason')).toHaveProp('value', 'Spilled');
  platform.fault({ method: 'POST', path: '*/void', lose: 'reply' });
  await press('Void item');
  await seen('Void: Spilled');
  expect(alert).not.toHaveBeenCalled();

  await press('Cancel order');
  await type('Reason', 'Guest has left');
  await press('Cancel order');
  await waitFor(() => expect(screen.queryByText('Void: Spilled')).not.toBeOnTheScreen());
  expect((await orderNow(String(ready?.id))).order.status).toBe('cancelled');
});

test('an order is not cancelled with dishes that the kitchen has got since', async () => {
  const order = await orderAt('1');
  const add = (name: string, fire: boolean) =>
    call(`POST /orders/${order.id}/items`, {
      items: [{ menuItemId: dishId(name), quantity: 6, modifierOptionIds: [] }],
      fire,
    });
  await add('Masala Chai', false);
  await renderApp(`/(ops)/pos/${order.id}`, { as: 'foodManager', platform });
  await press('Cancel order');
  await type('Reason', 'Guest has left');
  await add('Gulab Jamun', true);
  await call(`POST /orders/${order.id}/fire`, {});
  await readAgain();
  await press('Cancel order');
  expect(await answer('Not done')).toBe(
    'Nothing was cancelled: the kitchen has got 6 × Masala Chai, 6 × Gulab Jamun meanwhile.',
  );
  expect((await orderNow(order.id)).order.status).not.toBe('cancelled');
  await press('Cancel order');
  await waitFor(async () => expect((await orderNow(order.id)).order.status).toBe('cancelled'));
});
