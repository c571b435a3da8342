/*
 * Plays guests and staff against a platform in the test's own process, from ordering and paying by
 * UPI to the room's bill and complaints. Guests come in by a stay link or a QR code, while staff
 * act as the food manager of one hotel, and the tests switch between them to see what one side's
 * step changes for the other. The helpers take a line such as "GET /menu" and return the data, or
 * the status and message as text when it fails. Steps within a test build on each other, so their
 * order matters; between tests the platform is made anew.
 */
import { SAMPLE_STAY_TOKENS } from '../../desk/guests/sample-links';
import { createPlatform, type Platform } from '../../platform';
import { sampleId } from '../../sample-id';
import { SAMPLE_QR_TOKENS } from './sample-qr-codes';

/**
 * Staff calls go to this hotel, so it has to be the one that the stay links and QR codes belong
 * to.
 */
const haveli = `/ops/properties/${sampleId('hotel', 2)}`;
const { inHouse, otherRoom } = SAMPLE_STAY_TOKENS;

let platform: Platform;

beforeEach(() => {
  // The clock stands still at this moment. The closed terrace and the "since" ten seconds earlier
  // depend on it.
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each test knows what it asked for
type Reply = { status: number; data?: any; message?: string };
/**
 * Failures don't throw but become text, such as "404 Order not found.", so refusals can be
 * compared directly. A field read from such a text is undefined, so a step that failed unnoticed
 * shows up only in a later expectation.
 */
const outcome = ({ status, data, message }: Reply) => (status < 300 ? data : `${status} ${message}`);

/** What the guest of a stay link gets back. */
async function stay(token: string, line: string, body?: object) {
  // The line is split at spaces, so a path must not contain one.
  const [method, path] = line.split(' ');
  // A form is passed on as it is, because the request then sets the multipart boundary itself.
  // Without a body the value stays undefined, as a GET request must not have one.
  const reply = await platform.fetch(
    new Request(`http://localhost/api/v1/guest-portal${path}`, {
      method,
      headers: { authorization: `Guest ${token}` },
      body: body instanceof FormData ? body : body && JSON.stringify(body),
    }),
  );
  return outcome({ status: reply.status, ...(await reply.json()) });
}

/**
 * Null stands for nobody signed in. It has to be passed explicitly, since leaving it out or
 * passing undefined means the guest's account.
 */
const qr = async (
  code: keyof typeof SAMPLE_QR_TOKENS,
  line: string,
  body?: object,
  who: string | null = 'guest',
) => {
  const [method, path] = line.split(' ');
  return outcome(await platform.act(who, `${method} /fnb/qr/${SAMPLE_QR_TOKENS[code]}${path}`, body));
};
const staff = async (line: string, body?: object) => {
  const [method, path] = line.split(' ');
  return outcome(await platform.act('foodManager', `${method} ${haveli}${path}`, body));
};

interface Menu {
  categories: { items: { id: string; name: string }[] }[];
  uncategorized: { id: string; name: string }[];
}
/**
 * An unknown name gives an undefined id, which JSON leaves out, so a renamed sample dish shows up
 * as a refused order and not as an error here.
 */
function dish(menu: Menu, name: string) {
  const items = [...menu.categories.flatMap((category) => category.items), ...menu.uncategorized];
  return { menuItemId: items.find((item) => item.name === name)?.id, quantity: 1, modifierOptionIds: [] };
}

test('in-room dining: paid first, ordered once, cooked when the money is found, and on the bill', async () => {
  const menus = await stay(inHouse, 'GET /menu');
  expect(
    menus.map(({ name, isOpen, takesUpi }: Record<string, unknown>) => [name, isOpen, takesUpi]),
  ).toEqual([
    ['Courtyard Restaurant', true, true],
    ['Room Service', true, false],
    ['Rooftop Terrace', false, true],
    ['Tea Pavilion', true, true],
  ]);
  // Taken by position, which the expectation above has just fixed.
  const [courtyard, , terrace] = menus;
  const cart = { outletId: courtyard.id, items: [dish(courtyard, 'Dal Makhani')] };
  const { total, pay } = await stay(inHouse, 'POST /orders/quote', cart);
  expect(pay.upiLink).toContain(`am=${total.toFixed(2)}`);

  // The reference is typed with a space and a hyphen on purpose; the placed order shows it as
  // twelve plain digits.
  const order = { ...cart, utr: '4123 4567-8901', expectedTotal: total, idempotencyKey: 'go-1' };
  // A guest who saw another total than the platform works out is refused. This and the next
  // refusal don't use up the key "go-1", which places the order further down.
  expect(await stay(inHouse, 'POST /orders', { ...order, expectedTotal: total - 1 })).toContain(
    '409 The total is',
  );
  const closed = { ...order, outletId: terrace.id, items: [dish(terrace, 'Paneer Tikka')] };
  expect(await stay(inHouse, 'POST /orders', closed)).toBe(
    '409 Rooftop Terrace is closed now. It opens at 19:00.',
  );
  // With a screenshot it comes as a form; its reply is lost, and it is sent again.
  const form = new FormData();
  // A form carries only text and files, so the dishes travel as JSON and the total as a string.
  for (const [name, value] of Object.entries(order)) {
    form.append(name, name === 'items' ? JSON.stringify(value) : String(value));
  }
  form.append('proof', new Blob(['screenshot'], { type: 'image/png' }), 'payment.png');
  const placed = await stay(inHouse, 'POST /orders', form);
  expect(placed).toMatchObject({
    guestStatus: 'placed',
    payment: { status: 'pending', utr: '412345678901' },
  });
  // The same key returns the first order, although this time it comes as JSON and without the
  // screenshot.
  expect((await stay(inHouse, 'POST /orders', order)).id).toBe(placed.id);
  // A new key makes it a new order, so here the reused payment reference is what gets refused,
  // even from another room.
  const again = { ...order, idempotencyKey: 'go-2' };
  expect(await stay(otherRoom, 'POST /orders', again)).toBe(
    '400 This payment reference has already been used.',
  );
  // While one claim waits for staff, a second payment is not taken.
  const payments = `POST /orders/${placed.id}/payments`;
  expect(await stay(inHouse, payments, { utr: '512345678901' })).toContain('409');
  // Another stay gets the same answer as for an order that does not exist.
  expect(await stay(otherRoom, `GET /orders/${placed.id}/pay`)).toBe('404 Order not found.');

  const bill = async () => (await stay(inHouse, 'GET /folio')).folio;
  // Read before the approval, as the bill is compared with it afterwards.
  const before = await bill();
  const [claim] = await staff('GET /fnb/upi-payments?status=pending');
  await staff(`POST /fnb/upi-payments/${claim.id}/approve`);
  const [latest] = await stay(inHouse, 'GET /orders');
  expect(latest).toMatchObject({
    id: placed.id,
    guestStatus: 'payment_verified',
    settlement: 'paid',
    etaMinutes: 30,
  });
  // Charges grow by the total but the balance stays, because the order and its payment both reach
  // the bill.
  expect(await bill()).toMatchObject({ balance: before.balance, charges: before.charges + total });
  expect(await stay(inHouse, payments, { utr: '612345678901' })).toBe('400 This order is already paid.');

  // More of it: unpaid dishes can't join any more, paid ones are an order of their own.
  const more = { items: cart.items, idempotencyKey: 'go-3' };
  // The refusal leaves "go-3" free, so the same dishes can be sent under it again, now with a
  // payment.
  expect(await stay(inHouse, `POST /orders/${placed.id}/items`, more)).toContain('409');
  const paid = { ...more, utr: '712345678901', expectedTotal: total };
  const { order: addOn } = await stay(inHouse, `POST /orders/${placed.id}/items`, paid);
  expect(addOn).toMatchObject({ parentOrderNumber: placed.orderNumber, guestStatus: 'placed' });
});

test('dishes join an order whose payment was not found, and are paid with it', async () => {
  const [courtyard] = await stay(inHouse, 'GET /menu');
  const items = [dish(courtyard, 'Dal Makhani')];
  const { total } = await stay(inHouse, 'POST /orders/quote', { outletId: courtyard.id, items });
  const order = await stay(inHouse, 'POST /orders', {
    outletId: courtyard.id,
    items,
    utr: '812345678901',
    expectedTotal: total,
    idempotencyKey: 'go-4',
  });
  const [claim] = await staff('GET /fnb/upi-payments?status=pending');
  // The rejection leaves the order unpaid, which is what lets more dishes join it.
  await staff(`POST /fnb/upi-payments/${claim.id}/reject`, { reason: 'No such credit' });
  const joined = await stay(inHouse, `POST /orders/${order.id}/items`, { items, idempotencyKey: 'go-5' });
  // The id is still the first order's, and 639.45 is for both portions. The payment page then asks
  // for the same amount, so the rejected payment takes nothing off.
  expect(joined.order).toMatchObject({
    id: order.id,
    total: 639.45,
    payment: { status: 'rejected', rejectReason: 'No such credit' },
  });
  expect(await stay(inHouse, `GET /orders/${order.id}/pay`)).toMatchObject({
    payable: true,
    amount: 639.45,
  });
  // A form without a screenshot will do: the reference alone makes the new claim.
  const payment = new FormData();
  payment.append('utr', '912345678901');
  expect(await stay(inHouse, `POST /orders/${order.id}/payments`, payment)).toMatchObject({
    payment: { status: 'pending' },
  });
});

test('a stay link shows what fits the stay, and only its own', async () => {
  const features = async (token: string) => {
    const me = await stay(token, 'GET /me');
    // A refusal is passed on as text. Otherwise the list holds the mode, the four features in the
    // order in which the platform sends them, and whether there is a link for a review, so a
    // reordered or added feature changes it.
    return typeof me === 'string' ? me : [me.mode, ...Object.values(me.features), me.reviewUrl !== null];
  };
  expect(await features(inHouse)).toEqual(['in_house', true, true, true, true, false]);
  expect(await features(SAMPLE_STAY_TOKENS.billOnly)).toEqual(['in_house', false, false, true, false, false]);
  expect(await features(SAMPLE_STAY_TOKENS.beforeArrival)).toEqual([
    'pre_arrival',
    ...[false, false, false, false, false],
  ]);
  expect(await features(SAMPLE_STAY_TOKENS.afterStay)).toEqual([
    'post_stay',
    false,
    false,
    true,
    false,
    true,
  ]);
  // A revoked link and one that was never given out get the same answer.
  for (const token of [SAMPLE_STAY_TOKENS.revoked, 'x'.repeat(43)]) {
    expect(await features(token)).toContain('401 This stay link is not valid any more');
  }

  const request = { type: 'towels', message: 'Two, please', idempotencyKey: 'r-1' };
  // Sent twice with one key. The expected list has one entry, and toMatchObject compares the
  // length of lists as well, so a second request would fail it.
  await stay(inHouse, 'POST /requests', request);
  await stay(inHouse, 'POST /requests', request);
  const own = (await stay(inHouse, 'GET /requests')).filter(
    ({ message }: { message: string }) => message === 'Two, please',
  );
  expect(own).toMatchObject([{ title: 'Fresh towels', status: 'open' }]);
  expect(await stay(otherRoom, 'GET /requests')).not.toContainEqual(own[0]);
  await stay(inHouse, 'POST /checkout-request');
  expect((await stay(inHouse, 'GET /me')).stay.checkoutRequested).toBe(true);
});

test('at a table: the menu is public, the order is the guest’s own, and it is paid before it is cooked', async () => {
  const menu = await qr('table', 'GET /menu', undefined, null);
  expect(menu).toMatchObject({ tableNumber: '7', fulfilments: ['dine_in'], outlet: { isOpen: true } });
  const { pairedWith } = await qr(
    'table',
    'POST /recommendations',
    { itemIds: [dish(menu, 'Dal Makhani').menuItemId] },
    null,
  );
  expect(pairedWith[0].items.map(({ name }: { name: string }) => name)).toEqual([
    'Butter Naan',
    'Jeera Rice',
  ]);
  // A replaced code doesn't lead on to the newer one, even just for the menu.
  expect(await qr('replaced', 'GET /menu', undefined, null)).toContain(
    '404 This QR code is not valid any more',
  );

  // Table 99 is wrong on purpose: the placed order has table 7, which comes from the code.
  const order = {
    fulfilment: 'dine_in',
    tableNumber: '99',
    items: [dish(menu, 'Dal Makhani')],
    presenceConfirmed: true,
    idempotencyKey: 'qr-1',
  };
  // Reading the menu needs no account, but ordering does. The refused attempt leaves the key free
  // for the next line.
  expect(await qr('table', 'POST /orders', order, null)).toContain('401');
  const placed = await qr('table', 'POST /orders', order);
  expect(placed).toMatchObject({ tableNumber: '7', guestStatus: 'placed', timeline: { stoppedAs: null } });
  expect((await qr('table', 'POST /orders', order)).id).toBe(placed.id);
  expect(await qr('table', `GET /orders/${placed.id}`, undefined, 'twoStepGuest')).toBe(
    '404 Order not found.',
  );

  await qr('table', `POST /orders/${placed.id}/payment-claim`, { utr: '212345678901' });
  // The order was made at 09:00:00, so a feed from ten seconds earlier includes it.
  const feed = await staff('GET /fnb/new-orders?since=2026-03-02T08:59:50Z');
  expect(feed).toMatchObject({ ring: true, orders: [{ id: placed.id, guestTracked: true }] });
  const [claim] = await staff('GET /fnb/upi-payments?status=pending');
  await staff(`POST /fnb/upi-payments/${claim.id}/approve`);
  const { timeline } = await qr('table', `GET /orders/${placed.id}`);
  expect(timeline.steps.map(({ state }: { state: string }) => state)).toEqual([
    'done',
    'current',
    'upcoming',
    'upcoming',
    'upcoming',
  ]);
  // Same "since" as before, so it is the approval and not the passing of time that ends the
  // ringing.
  expect((await staff('GET /fnb/new-orders?since=2026-03-02T08:59:50Z')).ring).toBe(false);
});

test('to the room: charged there on delivery, then confirmed or complained about by the guest', async () => {
  const menu = await qr('roomDelivery', 'GET /menu');
  const order = {
    fulfilment: 'hotel_delivery',
    stayAccessToken: SAMPLE_STAY_TOKENS.beforeArrival,
    items: [dish(menu, 'Masala Chai')],
    idempotencyKey: 'qr-2',
  };
  // A link that is valid but belongs to a stay before arrival is refused with another message than
  // one that is unknown. Neither attempt uses up the key.
  expect(await qr('roomDelivery', 'POST /orders', order)).toContain(
    '409 Room Service delivers only to guests',
  );
  expect(await qr('roomDelivery', 'POST /orders', { ...order, stayAccessToken: 'x' })).toContain(
    '409 Your stay link',
  );
  const { id, total } = await qr('roomDelivery', 'POST /orders', { ...order, stayAccessToken: inHouse });

  const balance = async () => (await stay(inHouse, 'GET /folio')).folio.balance;
  // Taken after ordering and before accepting, so that the difference shows what the steps in
  // between put on the bill.
  const before = await balance();
  const { tickets } = await staff(`POST /fnb/orders/${id}/accept`);
  // Each step waits for the one before: the kitchen starts and finishes the ticket before the
  // order is dispatched and served.
  for (const action of ['start', 'ready']) await staff(`POST /fnb/kds/tickets/${tickets[0].id}/${action}`);
  for (const step of ['dispatch', 'serve']) await staff(`POST /fnb/orders/${id}/${step}`);
  // Close to and not equal, as adding decimals can leave a tiny remainder.
  expect(await balance()).toBeCloseTo(before + total);

  // The first space is replaced by the path's beginning, so "POST /7/received" becomes "POST
  // /fnb/my-orders/7/received". That is why the plain list is asked for as "GET " with a space at
  // its end.
  const mine = async (line: string, body?: object, who = 'guest') =>
    outcome(await platform.act(who, line.replace(' ', ' /fnb/my-orders'), body));
  expect(await mine(`POST /${id}/received`, undefined, 'twoStepGuest')).toBe('404 Order not found.');
  // The complaint moves the order to the lane on the staff's board where a confirmation is still
  // to be dealt with.
  await mine(`POST /${id}/problem`, { note: 'It was cold' });
  const board = await staff('GET /fnb/guest-orders/board');
  expect(board.orders.find((one: { id: string }) => one.id === id)).toMatchObject({
    lane: 'confirmation',
    confirmation: { status: 'disputed', note: 'It was cold' },
  });
  const resolution = { resolution: 'handover_verified', note: 'Brought a fresh one' };
  await staff(`POST /fnb/orders/${id}/confirmation/resolve`, resolution);
  const [latest] = await mine('GET ');
  expect(latest).toMatchObject({ id, confirmation: { status: 'resolved', canConfirm: false } });
  // Once staff have resolved the complaint, the guest can't confirm the delivery afterwards.
  expect(await mine(`POST /${id}/received`)).toBe('409 There is nothing to confirm on this order.');
});
