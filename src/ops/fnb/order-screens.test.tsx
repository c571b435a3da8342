import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { queryClient } from '@/core/api/query-client';
import { vibrate } from '@/core/device/vibration';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, press, ready, type } from '@/core/testing/user';
import { foodRecords } from '../../../platform/food/food';
import { claimPayment } from '../../../platform/food/payments';
import { withId } from '../../../platform/http';
import { sampleId } from '../../../platform/sample-id';
import type { FnbTask, GuestBoardOrder } from '../core/records/guest-orders';
import type { KitchenQueue } from '../core/records/orders';
import type { UpiClaim } from '../core/records/till';
import { claimProblem } from './money/upi-claim-rules';

jest.mock('@/core/device/vibration', () => ({ vibrate: jest.fn() }));

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const ask = async (who: string, line: string, body?: object) => {
  const [method, path] = line.split(' ');
  return (await platform.act(who, `${method} ${HAVELI}${path}`, body)).data;
};

type Card = Pick<typeof screen, 'getByRole'>;
async function pressOn(card: () => Card, name: string) {
  await waitFor(() => expect(card().getByRole('button', { name })).toBeEnabled());
  await act(async () => void fireEvent.press(card().getByRole('button', { name })));
}

function orderRecord(orderId: string) {
  return withId(foodRecords(platform.world).orders, orderId, 'Order');
}

/** Compares numbers: a found element would be printed at every look, which takes seconds. */
const gone = (text: string | RegExp) => waitFor(() => expect(screen.queryAllByText(text).length).toBe(0));

/** What the next tick does, until it is drawn. */
const poll = () =>
  act(async () => {
    await queryClient.refetchQueries({ queryKey: ['ops'], type: 'active' });
    await new Promise((resolve) => setTimeout(resolve, 20));
  });

/** Only what stands on the card of this title. */
function card(title: RegExp | string): Card {
  const titles = /^KOT-\d+ · | · #\d+$|^UTR \d+$/;
  let part = screen.getByText(title).parent;
  while (part?.parent && within(part.parent).getAllByText(titles).length === 1) part = part.parent;
  if (!part) throw new Error(`No card has the title ${title}`);
  return within(part);
}

describe('the kitchen display', () => {
  test('moves a ticket one step for two taps, and names one that could not be moved', async () => {
    const outlet = sampleId('outlet', 1);
    const { tickets }: KitchenQueue = await ask('cook', `GET /fnb/kds?outletId=${outlet}&station=bar`);
    const fresh = tickets.find(({ status, guestTracked }) => status === 'new' && !guestTracked);
    const title = `${fresh?.kotNumber} · ${fresh?.orderLabel}`;
    const ticket = () => card(title);
    await renderApp('/(ops)/kds', { as: 'cook', platform });
    fireEvent.press(await screen.findByRole('tab', { name: 'Bar' }));
    await seen(title);
    const step = (name: string) => ticket().getByRole('button', { name });
    await waitFor(() => expect(step('Start')).toBeEnabled());
    fireEvent.press(step('Start'));
    fireEvent.press(step('Start'));
    await waitFor(() => expect(step('Ready')).toBeVisible());
    fireEvent.press(step('Ready'));
    await waitFor(() => expect(step('Ready')).toBeEnabled());
    expect(step('Ready')).toBeVisible();

    platform.fault({ path: '*/ready', status: 409, message: 'This ticket is now cancelled.' });
    await pressOn(ticket, 'Ready');
    await seen(`${fresh?.kotNumber}: This ticket is now cancelled.`);

    platform.fault({ path: '*/ready', lose: 'reply' });
    await pressOn(ticket, 'Ready');
    await waitFor(() => expect(step('Bump')).toBeVisible());
    expect(screen.queryByText(/^KOT-\d+: /)).toBeNull();
  });

  test('tells nothing of a lost step by the list of another station', async () => {
    await renderApp('/(ops)/kds', { as: 'cook', platform });
    await ready(/^Start/);
    platform.fault({ path: '*/start', delay: 50, lose: 'request' });
    await press(/^Start/);
    fireEvent.press(screen.getByRole('tab', { name: 'Bar' }));
    await seen(/^KOT-\d+: Network error.* may have been done/);
    await press('OK');
    await gone(/may have been done/);
  });

  test('counts by the server’s clock, and never looks idle without a connection', async () => {
    platform = startPlatform({ now: () => new Date(Date.now() + 600_000) });
    await renderApp('/(ops)/kds', { as: 'cook', platform });
    await seen('KOT-41 · Table 11');
    expect(screen.getByText('14 min late')).toBeVisible();

    platform.fault({ path: '*/fnb/kds', lose: 'request' });
    await poll();
    expect(screen.getByText('Could not load tickets')).toBeVisible();
    expect(screen.getByText('KOT-41 · Table 11')).toBeVisible();

    fireEvent.press(screen.getByRole('tab', { name: 'Rooftop Terrace' }));
    await seen('All caught up');
    platform.fault({ path: '*/fnb/kds', lose: 'request' });
    await poll();
    expect(screen.getByText('Could not load tickets')).toBeVisible();
    expect(screen.queryByText('All caught up')).toBeNull();
  });
});

describe('the board of guest orders', () => {
  const board = async (): Promise<GuestBoardOrder[]> =>
    (await ask('foodManager', 'GET /fnb/guest-orders/board')).orders;
  const orderWith = async (place: Partial<GuestBoardOrder>) => {
    const order = (await board()).find((one) =>
      Object.entries(place).every(([key, value]) => one[key as keyof GuestBoardOrder] === value),
    );
    if (!order) throw new Error('There is no such order');
    return order;
  };

  test('one order’s reply or failure leaves another’s prompt and message alone', async () => {
    const placed = { guestStatus: 'placed', pendingClaim: null } as const;
    const accepted = await orderWith({ ...placed, fulfilment: 'hotel_delivery' });
    const refused = await orderWith({ ...placed, fulfilment: 'dine_in' });
    const titleOf = ({ orderNumber }: GuestBoardOrder) => new RegExp(`#${orderNumber}$`);
    await renderApp('/(ops)/guest-orders', { as: 'foodManager', platform });
    await seen(titleOf(accepted));

    platform.fault({ path: '*/accept', status: 409, message: 'The kitchen is closed.' });
    await pressOn(() => card(titleOf(accepted)), 'Accept');
    await seen(`Order #${accepted.orderNumber}: The kitchen is closed.`);

    platform.fault({ path: '*/accept', delay: 100 });
    await pressOn(() => card(titleOf(accepted)), 'Accept');
    await pressOn(() => card(titleOf(refused)), 'Reject');
    await type('Reason', 'We close now');
    await gone(titleOf(accepted));
    expect(screen.getByLabelText('Reason')).toHaveProp('value', 'We close now');
    expect(screen.queryByText(/The kitchen is closed/)).toBeNull();
    await press('Reject order');
    await gone('Reject this order');
    expect((await orderWith({ id: refused.id })).guestStatus).toBe('rejected');
  });

  test('what a colleague has decided otherwise never looks like the lost refusal', async () => {
    const order = await orderWith({
      guestStatus: 'placed',
      pendingClaim: null,
      fulfilment: 'hotel_delivery',
    });
    const paid = (await board()).find(
      ({ pendingClaim, total }) => pendingClaim && Number(pendingClaim.amount) === Number(total),
    );
    await renderApp('/(ops)/guest-orders', { as: 'foodManager', platform });
    const refuse = async (one: GuestBoardOrder | undefined, name: string, confirm: string, other: string) => {
      const title = new RegExp(`#${one?.orderNumber}$`);
      await seen(title);
      await pressOn(() => card(title), name);
      await ask('foodManager', `POST /fnb/${other}`);
      platform.fault({ path: '*/reject', lose: 'request' });
      await press(confirm);
      await waitFor(() =>
        expect(
          screen.getAllByText(`Order #${one?.orderNumber} has changed meanwhile. Look at it again.`),
        ).not.toHaveLength(0),
      );
      expect(screen.getByLabelText('Reason')).toBeVisible();
      await press('Back');
    };
    await refuse(order, 'Reject', 'Reject order', `orders/${order.id}/accept`);
    const claimPath = `upi-payments/${paid?.pendingClaim?.id}/approve`;
    await refuse(paid, 'Payment not found', 'Reject payment', claimPath);
  });

  test('a payment of another amount can only be refused, and news are told once', async () => {
    jest.mocked(vibrate).mockClear();
    await renderApp('/(ops)/guest-orders', { as: 'foodManager', platform });
    await seen(/^The bill is now/);
    const paid = (await board()).filter(
      ({ pendingClaim, guestStatus }) => pendingClaim && guestStatus === 'placed',
    );
    expect(screen.getAllByRole('button', { name: 'Payment not found' })).toHaveLength(paid.length);
    expect(screen.getAllByRole('button', { name: 'Payment found' })).toHaveLength(paid.length - 1);
    expect(screen.queryByText(/to check$/)).toBeNull();
    const changed = paid.find(({ pendingClaim, total }) => Number(pendingClaim?.amount) !== Number(total));
    await pressOn(() => card(new RegExp(`#${changed?.orderNumber}$`)), 'Payment not found');
    expect(screen.getByLabelText('Reason')).toHaveProp(
      'value',
      expect.stringMatching(/^The bill has changed/),
    );
    await press('Back');

    const { id } = await orderWith({ guestStatus: 'placed', fulfilment: 'dine_in', pendingClaim: null });
    claimPayment(platform.world, orderRecord(id), { utr: '534911820001', amount: 429.98 });
    await poll();
    await seen('New guest order to check');
    expect(vibrate).toHaveBeenCalledWith([0, 300]);

    jest.mocked(vibrate).mockClear();
    await ask('foodManager', `POST /fnb/upi-payments/${paid[0]?.pendingClaim?.id}/reject`, {
      reason: 'No such credit',
    });
    await poll();
    const [, first, second] = screen.getAllByRole('tab');
    fireEvent.press(first as never);
    await poll();
    fireEvent.press(second as never);
    await poll();
    expect(vibrate).not.toHaveBeenCalled();
  });

  test('tells the kitchen of a payment without asking it to check', async () => {
    await renderApp('/(ops)/guest-orders', { as: 'cook', platform });
    await waitFor(() => expect(screen.queryAllByText(/^UTR /).length).toBeGreaterThan(0));
    expect(screen.queryByText(/before approving|^The bill is now/)).toBeNull();
  });

  test('how a delivery ended is not changed by what the guest reports while it is written down', async () => {
    const awaiting = (await board()).find(({ confirmation }) => confirmation?.status === 'awaiting');
    await renderApp('/(ops)/guest-orders', { as: 'foodManager', platform });
    fireEvent.press(await screen.findByRole('tab', { name: /^Awaiting guest/ }));
    await pressOn(() => card(new RegExp(`#${awaiting?.orderNumber}$`)), 'Resolve');
    const unavailable = () => screen.getByRole('radio', { name: 'Customer unavailable' });
    await waitFor(() => expect(unavailable()).toBeChecked());
    Object.assign(orderRecord(awaiting?.id ?? '').receipt ?? {}, { status: 'disputed', note: 'Cold' });
    await poll();
    await seen(/“Cold”/);
    expect(unavailable()).toBeChecked();
  });

  test('says whether there is nobody else or the staff could not be read', async () => {
    await renderApp('/(ops)/guest-orders', { as: 'foodManager', platform });
    await seen('Guest orders');
    const accepted = (await board()).find(
      ({ guestStatus, assignment }) => guestStatus === 'preparing' && assignment?.status === 'accepted',
    );
    await waitFor(() => expect(screen.getByRole('tab', { name: /^Preparing/ })).toBeVisible());
    fireEvent.press(screen.getByRole('tab', { name: /^Preparing/ }));
    platform.fault({ path: '*/assignable-staff', status: 503, times: 9 });
    await pressOn(() => card(new RegExp(`#${accepted?.orderNumber}$`)), 'Assign staff');
    await seen('Reassign this order');
    await waitFor(() => expect(screen.getAllByText('Could not load the staff').length).toBeGreaterThan(0));
    expect(screen.queryByText('No other active staff')).toBeNull();
  });
});

test('a waiter’s step that got no answer was reported all the same, and declining needs no reason', async () => {
  const { tasks }: { tasks: FnbTask[] } = await ask('waiter', 'GET /me/fnb-tasks');
  const asked = tasks.find(({ status }) => status === 'assigned');
  const served = tasks.find(({ actions }) => actions.includes('serve'));
  await renderApp('/(ops)/fnb-tasks', { as: 'waiter', platform });
  await press('Open my tasks');

  platform.fault({ path: '*/steps/serve', lose: 'reply' });
  await press('Served');
  await gone('Served');
  expect(screen.queryByText(/^Order #.*Network error/)).toBeNull();

  await press('Decline');
  await seen('Decline this task');
  await press('Decline');
  await gone('Decline this task');
  const now: FnbTask[] = (await ask('waiter', 'GET /me/fnb-tasks')).tasks;
  expect(now.find(({ id }) => id === served?.id)?.status).toBe('completed');
  expect(now.find(({ id }) => id === asked?.id)?.status).toBe('declined');
});

test('a payment is approved only while it matches the bill, and once though its reply is lost', async () => {
  const UTR = 'UTR 534911829355';
  const order = foodRecords(platform.world).orders.find(({ claims }) =>
    claims.some(({ utr }) => UTR.endsWith(utr)),
  );
  const line = order?.lines[2];
  if (!order || !line) throw new Error('The sample payment is missing');
  await renderApp('/(ops)/upi-payments', { as: 'foodManager', platform });
  await seen(UTR);
  await pressOn(() => card(UTR), 'Approve');
  const approve = () => screen.getAllByRole('button', { name: 'Approve' }).at(-1) as never;
  await seen(/^Approving marks order/);
  expect(approve()).toBeDisabled();
  fireEvent(screen.getByLabelText('I found this credit'), 'valueChange', true);
  expect(approve()).toBeEnabled();

  line.quantity += 1;
  await poll();
  expect(approve()).toBeDisabled();
  line.quantity -= 1;
  await poll();

  platform.fault({ path: '*/approve', lose: 'reply' });
  fireEvent.press(approve());
  fireEvent.press(approve());
  expect(await answer('Payment approved')).toBe(`Order ${order.orderNumber} is paid by UPI (${UTR}).`);
  expect(order.settled?.method).toBe('upi');
  await gone(UTR);
});

test('a payment whose approval never arrived can be approved again as soon as the list is read', async () => {
  const claims: UpiClaim[] = await ask('foodManager', 'GET /fnb/upi-payments?status=pending');
  const title = `UTR ${claims.find((one) => !claimProblem(one))?.utr}`;
  await renderApp('/(ops)/upi-payments', { as: 'foodManager', platform });
  await seen(title);
  await pressOn(() => card(title), 'Approve');
  fireEvent(screen.getByLabelText('I found this credit'), 'valueChange', true);
  platform.fault({ path: '*/approve', lose: 'request' });
  platform.fault({ path: '*/upi-payments', status: 500, times: 20 });
  await press('Approve');
  await answer('No answer from the server');
  platform.clearFaults();
  await poll();
  await waitFor(() => expect(card(title).getByRole('button', { name: 'Approve' })).toBeEnabled());
});

test('a payment that a colleague has approved is not told as rejected', async () => {
  const claims: UpiClaim[] = await ask('foodManager', 'GET /fnb/upi-payments?status=pending');
  const claim = claims.find((one) => !claimProblem(one));
  await renderApp('/(ops)/upi-payments', { as: 'foodManager', platform });
  await seen(`UTR ${claim?.utr}`);
  await pressOn(() => card(`UTR ${claim?.utr}`), 'Reject');
  await type('Reason', 'No such credit');
  await ask('foodManager', `POST /fnb/upi-payments/${claim?.id}/approve`);
  platform.fault({ path: '*/reject', lose: 'request' });
  await press('Reject payment');
  expect(await answer('Not rejected')).toBe('This payment is now Approved.');
  expect(alert).toHaveBeenCalledTimes(1);
});

test('a payment for a cancelled order is refunded, and not asked for again', async () => {
  const claims: UpiClaim[] = await ask('foodManager', 'GET /fnb/upi-payments?status=pending');
  const title = `UTR ${claims.find(({ order }) => order?.status === 'cancelled')?.utr}`;
  await renderApp('/(ops)/upi-payments', { as: 'foodManager', platform });
  await seen(title);
  await pressOn(() => card(title), 'Reject');
  await type('Reason', 'The order was cancelled');
  await press('Reject payment');
  expect(await answer('Rejected')).toBe('Refund the guest if the money arrived.');
});
