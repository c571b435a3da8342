/*
 * Lets guests order by a QR code: read the menu, get a quote and suggestions, place an order, pay
 * for it, follow it and confirm or dispute its arrival. The token in the path leads to a code and
 * its outlet, and the signed-in account decides whose orders can be reached. Placing runs through
 * destination, which checks outlet, code and stay, before placeOrder records anything. Routes that
 * show or change a single order, apart from its payment details, answer with the same view, so a
 * client can replace what it holds.
 */
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import type { Sent } from '../../../src/core/api/replies';
import type { GuestOrderStage, MenuCourse } from '../../../src/core/domain/operations/food';
import type {
  GuestFoodOrder,
  OrderReceipt,
  QrMenu,
  QrOrder,
  QrRecommendations,
} from '../../../src/links/order/order-records';
import type { Account } from '../../accounts/accounts';
import { stayStatus, type BookedStay } from '../../bookings/stays';
import { linkedStay } from '../../desk/guests/guest-links';
import { hotelRecords } from '../../hotels/hotels';
import { settingsOf } from '../../hotels/settings';
import { body, Failure, ID, ok, read, withId } from '../../http';
import { once } from '../../once';
import type { World } from '../../world';
import { foodRecords } from '../food';
import { fulfilmentOf, type DishRecord, type OrderRecord, type OutletRecord } from '../food-types';
import { orderLines, requestKey } from '../order-lines';
import { guestStage, lineNet, orderStatus, settlementOf, totalsOf } from '../order-state';
import { roomNumberOf } from '../order-views';
import { placeOrder } from '../orders';
import { claimPayment } from '../payments';
import { confirmReceipt, reportProblem } from '../serving';
import {
  arrival,
  checkGuestsMayOrder,
  dishesForGuests,
  guestDish,
  guestSections,
  isOpen,
  payInfo,
  quoteCart,
} from './guest-menu';
import { servingTimes } from './guest-order-views';

/**
 * Shared by quotes and new orders. The table number is optional here because the code may already
 * carry one and deliveries have none; the order route checks it once the code is known. It is
 * trimmed first, then limited to 20 characters without line breaks or angle brackets.
 */
const place = z.object({
  fulfilment: z.enum(['dine_in', 'hotel_delivery']),
  tableNumber: z
    .string()
    .trim()
    .regex(/^[^\r\n<>]{1,20}$/, 'Enter a valid table number.')
    .optional(),
  stayAccessToken: z.string().optional(),
  items: orderLines,
});
const newOrder = place.extend({
  notes: z.string().max(500, 'Keep the note shorter.').optional(),
  idempotencyKey: requestKey,
  presenceConfirmed: z.boolean().optional(),
  recommendedItemIds: z.array(z.string()).optional(),
});
const suggestionEvent = z.object({
  menuItemId: z.string(),
  sourceItemId: z.string().optional(),
  event: z.enum(['impression', 'add']),
});

/**
 * The sequence here is also the sequence in which missing courses are suggested.
 */
const COURSES: MenuCourse[] = ['starter', 'main', 'side', 'drink', 'dessert'];

function receiptOf({ receipt }: OrderRecord): OrderReceipt | null {
  if (!receipt) return null;
  // While the receipt is awaited the guest can confirm or report. After a report just confirming
  // is left, so a late delivery can still be acknowledged. In other states neither is offered.
  const isAwaiting = receipt.status === 'awaiting';
  return {
    status: receipt.status,
    canConfirm: isAwaiting || receipt.status === 'disputed',
    canReport: isAwaiting,
  };
}

/**
 * Gives the time of the guest's confirmation alone; a receipt in another state also carries a time
 * of its own, which must not pass for one.
 */
const confirmedAt = ({ receipt }: OrderRecord) => (receipt?.status === 'confirmed' ? receipt.at : null);

/** The way of the order, each stage with its time once it is reached. */
function timelineOf(order: OrderRecord): QrOrder['timeline'] {
  const { cancelled } = order;
  const isDelivery = fulfilmentOf(order) === 'hotel_delivery';
  // One ticket past 'new' is enough for the order to count as being prepared. Cancelled tickets do
  // not count, as nobody cooks them.
  const started = order.tickets.some(({ status }) => status !== 'new' && status !== 'cancelled');
  // A text is the time of a stage, true means reached without a known time, and null or false
  // means not reached. The second stage depends on who moves first: payment for orders paid in
  // advance, the staff's acceptance for others. Skipped delivery steps borrow the time of the next
  // one, so a meal marked served at 12:30 without being picked up shows 12:30 there too.
  const reached: [GuestOrderStage, string | null | boolean][] = [
    ['placed', order.createdAt],
    order.payFirst ? ['payment_verified', order.settled?.at ?? null] : ['accepted', order.acceptedAt],
    ['preparing', started],
    ['ready', !cancelled && ['ready', 'out_for_delivery', 'served'].includes(orderStatus(order))],
    ...(isDelivery
      ? ([
          ['picked_up', order.pickedUpAt ?? (order.dispatchedAt || order.servedAt)],
          ['out_for_delivery', order.dispatchedAt ?? order.servedAt],
          ['delivered', order.servedAt],
        ] as [GuestOrderStage, string | null][])
      : ([['served', order.servedAt]] as [GuestOrderStage, string | null][])),
  ];
  // The furthest reached stage is the current one. A cancelled order gets -1, so nothing is
  // current and nothing earlier is filled in.
  const current = cancelled ? -1 : reached.findLastIndex(([, at]) => Boolean(at));
  // With placed, accepted and preparing reached, the index is 2: the first two are done, preparing
  // is current and the rest upcoming. A gap before the current stage also counts as done, though
  // its time stays null; an order being cooked without a recorded acceptance is an example.
  return {
    steps: reached.map(([status, at], index) => ({
      status,
      state: index === current ? 'current' : at || index < current ? 'done' : 'upcoming',
      at: typeof at === 'string' ? at : null,
    })),
    stoppedAs: cancelled ? { status: guestStage(order), reason: cancelled.reason } : null,
  };
}

/** Ordering by a restaurant's QR code. The menu is for everybody, ordering takes a guest's account. */
export function qrOrderRoutes(world: World): Hono {
  const routes = new Hono();

  function codeOf(c: Context) {
    const { qrCodes, outlets } = foodRecords(world);
    // A replaced code stays in the records but stops working, so an old print leads to the 404
    // below.
    const code = qrCodes.find(({ token, isReplaced }) => token === c.req.param('token') && !isReplaced);
    if (!code) throw new Failure(404, 'This QR code is not valid any more. Ask the staff for a new one.');
    return { ...code, outlet: withId(outlets, code.outletId, 'Restaurant') };
  }

  function guestOf(c: Context): Account {
    const account = world.signedIn(c);
    // Staff accounts are turned away too, since an order has to belong to a guest.
    if (account.role !== 'guest') throw new Failure(403, 'Sign in with a guest account to order food.');
    return account;
  }

  // Filtering makes a new array, so reversing it puts the latest order first without touching the
  // records.
  const ownOrders = (account: Account) =>
    foodRecords(world)
      .orders.filter(({ customerId }) => customerId === account.id)
      .reverse();
  const outletOf = ({ outletId }: OrderRecord) => withId(foodRecords(world).outlets, outletId, 'Restaurant');

  /** The guest's own orders at the code's outlet. */
  function ordersAt(c: Context): OrderRecord[] {
    // Orders of other guests or other outlets are not in this list, so orderOf cannot find them,
    // whatever id the path names.
    const { outlet } = codeOf(c);
    return ownOrders(guestOf(c)).filter(({ outletId }) => outletId === outlet.id);
  }
  const orderOf = (c: Context) => withId(ordersAt(c), c.req.param('id') ?? '', 'Order');

  /** The stay that the food is brought to and charged on. */
  function stayFor(outlet: OutletRecord, token: string | undefined): BookedStay {
    // A missing token ends in the same answer as one that leads to no stay.
    const guest = token ? linkedStay(world, token) : undefined;
    if (!guest) {
      throw new Failure(409, 'Your stay link is not valid any more. Ask the front desk for a new one.');
    }
    // The hotel is compared before the status, so a guest of another hotel learns that the outlet
    // does not deliver there, whether checked in or not.
    if (guest.reservation.hotelId !== outlet.hotelId) {
      throw new Failure(409, `${outlet.name} delivers only to guests of its own hotel.`);
    }
    if (stayStatus(guest) !== 'checked_in') {
      throw new Failure(409, 'Food can be ordered to the room from check-in to check-out.');
    }
    return guest;
  }

  /** Where the food goes, by what the code allows. */
  function destination(c: Context, given: z.infer<typeof place>) {
    const code = codeOf(c);
    // Comes first, so a closed outlet is reported before any trouble with the code or the stay.
    checkGuestsMayOrder(world, code.outlet);
    if (!code.fulfilments.includes(given.fulfilment)) {
      throw new Failure(
        409,
        given.fulfilment === 'dine_in'
          ? 'This QR code is for delivery to the room.'
          : `This QR code is for table ${code.tableNumber}.`,
      );
    }
    // The table number of the code wins over the typed one, which counts just for codes without a
    // table. A delivery takes its place from the stay instead, so the result holds either
    // tableNumber or guest.
    return given.fulfilment === 'dine_in'
      ? { outlet: code.outlet, tableNumber: code.tableNumber ?? given.tableNumber }
      : { outlet: code.outlet, guest: stayFor(code.outlet, given.stayAccessToken) };
  }

  function view(order: OrderRecord): Sent<QrOrder> {
    // The latest claim is shown even after it was rejected, so that the guest learns the reason.
    // Without claims the field is undefined.
    const claim = order.claims.at(-1);
    const { serviceCharge, taxAmount, total } = totalsOf(order);
    // Voided lines are left out of the items. The spread of arrival adds etaMinutes and late.
    return {
      id: order.id,
      orderNumber: order.orderNumber,
      status: orderStatus(order),
      guestStatus: guestStage(order),
      fulfilment: fulfilmentOf(order),
      settlement: settlementOf(order),
      tableNumber: order.tableNumber,
      roomNumber: roomNumberOf(world, order),
      items: order.lines
        .filter(({ status }) => status !== 'void')
        .map((line) => ({
          quantity: line.quantity,
          name: line.name,
          lineNet: lineNet(line),
          modifiers: line.options,
          notes: line.notes,
        })),
      serviceCharge,
      taxAmount,
      total,
      currency: order.currency,
      ...arrival(world, order),
      deliverySeconds: servingTimes(order).deliverySeconds,
      timeline: timelineOf(order),
      paymentClaim: claim && { status: claim.status, rejectReason: claim.rejectReason },
      confirmation: receiptOf(order),
      customerConfirmedAt: confirmedAt(order),
    };
  }

  routes.get('/fnb/qr/:token/menu', (c) => {
    // No account is asked for here, so the menu opens before signing in.
    const { outlet, tableNumber, fulfilments } = codeOf(c);
    const hotel = withId(hotelRecords(world).hotels, outlet.hotelId, 'Hotel');
    // An outlet that takes no orders from guests shows as closed even within its hours. The
    // featured ids come from the same filtered dishes as the sections, so they point to nothing
    // that is sold out or hidden.
    return ok(c, {
      outlet: {
        name: outlet.name,
        isOpen: outlet.acceptsGuestOrders && isOpen(world, outlet),
        openingTime: outlet.openingTime,
        defaultPrepMinutes: outlet.defaultPrepMinutes,
      },
      hotel: { name: hotel.name, city: hotel.city },
      tableNumber,
      fulfilments,
      deliveryMinutes: settingsOf(world, outlet.hotelId).roomServiceDeliveryMinutes,
      featured: dishesForGuests(world, outlet)
        .filter(({ tags }) => tags.includes('featured') || tags.includes('chefs_special'))
        .map(({ id }) => id),
      ...guestSections(world, outlet),
    } satisfies Sent<QrMenu>);
  });

  routes.post('/fnb/qr/:token/quote', async (c) => {
    // Called for its check alone; the account itself is not used for the price.
    guestOf(c);
    const { outlet } = codeOf(c);
    // Just the fulfilment and the items matter for a quote. A table number or stay token may be
    // sent along but is not looked up before the order is placed.
    const { fulfilment, items } = read(place, await body(c));
    return ok(c, quoteCart(world, outlet, items, fulfilment === 'hotel_delivery'));
  });

  routes.post('/fnb/qr/:token/recommendations', async (c) => {
    const { outlet } = codeOf(c);
    const { itemIds } = read(z.object({ itemIds: z.array(z.string()).max(40) }), await body(c));
    // Both kinds of suggestions draw on what can be had now. A cart item that has since sold out
    // is not in chosen, so it brings no pairings and its course counts as missing.
    const offered = dishesForGuests(world, outlet);
    const chosen = offered.filter(({ id }) => itemIds.includes(id));
    // What is already in the cart is not suggested again.
    const shown = (dishes: DishRecord[]) =>
      dishes.filter(({ id }) => !itemIds.includes(id)).map((dish) => guestDish(outlet, dish));
    // A cart with just a main course gets starters, sides, drinks and desserts, two of each at
    // most, and courses with nothing to offer are dropped. A cart without known dishes gets no
    // suggestions at all. Pairings keep the sequence of the menu, not that of pairedItemIds.
    return ok(c, {
      pairedWith: chosen
        .map(({ id, name, pairedItemIds }) => ({
          sourceItemId: id,
          sourceName: name,
          items: shown(offered.filter((dish) => pairedItemIds.includes(dish.id))),
        }))
        .filter(({ items }) => items.length > 0),
      completeYourMeal:
        chosen.length === 0
          ? []
          : COURSES.filter((course) => !chosen.some((dish) => dish.course === course))
              .map((course) => ({
                course,
                items: shown(offered.filter((dish) => dish.course === course)).slice(0, 2),
              }))
              .filter(({ items }) => items.length > 0),
    } satisfies QrRecommendations);
  });

  routes.post('/fnb/qr/:token/recommendations/events', async (c) => {
    const { outlet } = codeOf(c);
    const { events } = read(z.object({ events: z.array(suggestionEvent).max(30) }), await body(c));
    const { suggestions, dishes } = foodRecords(world);
    for (const { menuItemId, event } of events) {
      // An unknown dish or one of another outlet is skipped without an error, so the other events
      // of the batch still count.
      if (!dishes.some(({ id, outletId }) => id === menuItemId && outletId === outlet.id)) continue;
      let counts = suggestions.find((one) => one.menuItemId === menuItemId);
      // The first event for a dish creates its counter and later ones in the same batch find it:
      // two impressions and one add leave 2 and 1.
      if (!counts) {
        counts = { outletId: outlet.id, menuItemId, impressions: 0, adds: 0 };
        suggestions.push(counts);
      }
      counts[event === 'add' ? 'adds' : 'impressions'] += 1;
    }
    return ok(c);
  });

  routes.get('/fnb/qr/:token/orders', (c) => ok(c, ordersAt(c).map(view)));

  routes.post('/fnb/qr/:token/orders', async (c) => {
    const account = guestOf(c);
    const given = read(newOrder, await body(c));
    // The key is scoped to the account, so two guests with equal keys do not collide. The checks
    // stand inside the callback, so a repeat that once answers from the first run is not refused
    // because the outlet has closed in the meantime.
    const order = once(world, [account.id, 'qr order'], given.idempotencyKey, () => {
      const { outlet, guest, tableNumber } = destination(c, given);
      const isDineIn = given.fulfilment === 'dine_in';
      // The schema cannot ask for this, because just a code without a table needs the number from
      // the guest.
      if (isDineIn && !tableNumber) throw new Failure(400, 'Enter your table number.');
      if (isDineIn && !given.presenceConfirmed) {
        throw new Failure(400, 'Please pay only if you are physically present at this outlet.');
      }
      // Eating in is paid first and carries the name of the account and the table. For room
      // service the spread adds nothing; the stay in guest says where the food goes.
      return placeOrder(world, outlet, {
        channel: isDineIn ? 'dine_in' : 'room_service',
        source: 'guest_qr',
        payFirst: isDineIn,
        customerId: account.id,
        ...(isDineIn && { guestName: `${account.firstName} ${account.lastName}`, tableNumber }),
        notes: given.notes || null,
        lines: given.items,
        guest,
      });
    });
    return ok(c, view(order), 201);
  });

  routes.get(`/fnb/qr/:token/orders/${ID}`, (c) => ok(c, view(orderOf(c))));

  routes.get(`/fnb/qr/:token/orders/${ID}/payment`, (c) => {
    const order = orderOf(c);
    // Reads the outlet from the order, so the payee is the restaurant that the order was placed
    // with.
    return ok(c, payInfo(outletOf(order), order));
  });

  routes.post(`/fnb/qr/:token/orders/${ID}/payment-claim`, async (c) => {
    const order = orderOf(c);
    const { utr } = read(z.object({ utr: z.string() }), await body(c));
    // The amount comes from the order's own totals, not from the request, so the guest supplies
    // just the utr.
    claimPayment(world, order, { utr, amount: totalsOf(order).total });
    return ok(c, view(order), 201);
  });

  // Needs no code and so covers the guest's orders at all outlets. A hotel that cannot be found
  // leaves hotelName undefined, whereas the outlet has to exist for outletOf.
  routes.get('/fnb/my-orders', (c) =>
    ok(
      c,
      ownOrders(guestOf(c)).map((order): Sent<GuestFoodOrder> => {
        const outlet = outletOf(order);
        return {
          id: order.id,
          orderNumber: order.orderNumber,
          outletName: outlet.name,
          hotelName: hotelRecords(world).hotels.find(({ id }) => id === order.hotelId)?.name,
          guestStatus: guestStage(order),
          fulfilment: fulfilmentOf(order),
          roomNumber: roomNumberOf(world, order),
          tableNumber: order.tableNumber,
          createdAt: order.createdAt,
          total: totalsOf(order).total,
          currency: order.currency,
          ...servingTimes(order),
          confirmation: receiptOf(order),
          customerConfirmedAt: confirmedAt(order),
        };
      }),
    ),
  );

  // Unlike orderOf, this goes by the account without a token, so receipts can still be confirmed
  // or disputed after the code was replaced.
  const ownOrder = (c: Context) => withId(ownOrders(guestOf(c)), c.req.param('id') ?? '', 'Order');

  routes.post(`/fnb/my-orders/${ID}/received`, (c) => {
    const order = ownOrder(c);
    confirmReceipt(world, order);
    return ok(c, view(order));
  });

  routes.post(`/fnb/my-orders/${ID}/problem`, async (c) => {
    const order = ownOrder(c);
    // Trimmed before it is measured, so five spaces do not count as a description.
    const { note } = read(
      z.object({ note: z.string().trim().min(5, 'Tell us what went wrong.').max(500) }),
      await body(c),
    );
    reportProblem(world, order, note);
    return ok(c, view(order));
  });

  return routes;
}
