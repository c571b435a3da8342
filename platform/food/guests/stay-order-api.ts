/*
 * Serves a guest's menu, quotes, orders and payments for room service. Each route first resolves
 * the stay from the request, then narrows outlets or orders to that stay before it looks up an id.
 * A new order is paid up front: the guest gets a quote, pays by UPI and sends the UTR with the
 * total they saw, which is checked against a fresh quote. Later dishes either join an unpaid order
 * or, with a UTR, become a child order. Replies about orders go through `view`, which derives the
 * statuses anew each time.
 */
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import type { Sent } from '../../../src/core/api/replies';
import type { GuestOutletMenu, GuestPortalOrder } from '../../../src/links/stay/stay-records';
import { stayStatus, type BookedStay } from '../../bookings/stays';
import { stayOf } from '../../desk/guests/guest-links';
import { body, Failure, ID, ok, read, withId } from '../../http';
import { once } from '../../once';
import { pictureIn } from '../../uploads';
import type { World } from '../../world';
import { foodRecords, outletsOf } from '../food';
import type { OrderRecord, OutletRecord } from '../food-types';
import { orderLines, requestKey } from '../order-lines';
import { assignmentOf, guestStage, orderStatus, pendingClaim, settlementOf, totalsOf } from '../order-state';
import { addLines, placeOrder } from '../orders';
import { claimPayment, readUtr, takesUpi } from '../payments';
import { arrival, checkGuestsMayOrder, guestSections, isOpen, payInfo, quoteCart } from './guest-menu';

/** Forms hold texts only. */
const jsonText = (value: unknown) => {
  // A multipart form delivers `items` as JSON text, while a JSON body delivers it already parsed,
  // so only strings are parsed here.
  try {
    return typeof value === 'string' ? JSON.parse(value) : value;
  } catch {
    // Text that is no JSON goes on unchanged, so that the schema refuses it instead of a
    // SyntaxError escaping.
    return value;
  }
};

const dishes = z.object({
  items: z.preprocess(jsonText, orderLines),
  notes: z.string().max(500, 'Keep the note shorter.').optional(),
  idempotencyKey: requestKey,
});
/**
 * `expectedTotal` is coerced because a form sends it as text: "412.50" becomes 412.5.
 */
const payment = z.object({ utr: z.string(), expectedTotal: z.coerce.number() });

/** The members of a JSON body or of a form, with the screenshot that came along. */
async function formOrBody(c: Context): Promise<{ fields: Record<string, unknown>; proof?: Blob }> {
  // Both kinds of body end up as the same flat `fields`, so the routes need not know which one was
  // sent. Only a form can carry a screenshot.
  if (!c.req.header('content-type')?.startsWith('multipart/')) return { fields: await body(c) };
  const form = await c.req.formData().catch(() => {
    throw new Failure(400, 'The form could not be read.');
  });
  // A field sent twice keeps its last value.
  return { fields: Object.fromEntries(form), proof: pictureIn(form, 'proof', 8) };
}

/** In-room dining for the guest of one stay. */
export function stayOrderRoutes(world: World): Hono {
  const routes = new Hono();

  /** Where the stay's guest can order from. */
  const outletsFor = ({ reservation }: BookedStay) =>
    outletsOf(world, reservation.hotelId).filter(
      ({ isActive, acceptsGuestOrders, deliversToRooms }) =>
        isActive && acceptsGuestOrders && deliversToRooms,
    );
  // Looks through all outlets, not just those of `outletsFor`, so an order can still be shown
  // after its outlet stops delivering to rooms.
  const outletOf = (order: OrderRecord): OutletRecord =>
    withId(foodRecords(world).outlets, order.outletId, 'Restaurant');
  const ordersOf = ({ stay }: BookedStay) =>
    foodRecords(world).orders.filter((order) => order.stayId === stay.id && order.channel === 'room_service');
  // The id is sought only among this stay's room service orders, so the id of another guest's
  // order finds nothing.
  const orderOf = (c: Context, guest: BookedStay) =>
    withId(ordersOf(guest), c.req.param('id') ?? '', 'Order');

  function view(order: OrderRecord): Sent<GuestPortalOrder> {
    const outlet = outletOf(order);
    // The last claim counts: after a rejected payment and a second try, the guest sees the second.
    // Without claims, `payment` is undefined.
    const claim = order.claims.at(-1);
    const holder = assignmentOf(order);
    // The name of the person assigned is withheld until they have accepted.
    const account = holder?.status === 'accepted' ? world.accounts.get(holder.staffId) : undefined;
    const status = orderStatus(order);
    return {
      id: order.id,
      orderNumber: order.orderNumber,
      outletId: order.outletId,
      status,
      guestStatus: guestStage(order),
      payFirst: order.payFirst,
      settlement: settlementOf(order),
      payment: claim && { status: claim.status, utr: claim.utr, rejectReason: claim.rejectReason },
      upiAvailable: takesUpi(outlet),
      total: totalsOf(order).total,
      currency: order.currency,
      items: order.lines
        .filter((line) => line.status !== 'void')
        .map(({ quantity, name }) => ({ quantity, name })),
      ...arrival(world, order),
      parentOrderNumber: foodRecords(world).orders.find(({ id }) => id === order.parentOrderId)?.orderNumber,
      assignedTo: account?.firstName ?? null,
      rejectReason: order.cancelled?.reason ?? null,
      canAddItems:
        order.source === 'guest_portal' &&
        status !== 'served' &&
        status !== 'cancelled' &&
        isOpen(world, outlet),
    };
  }

  /** An order that was paid before it is placed. Nothing of it is kept when the payment can't be taken. */
  function placePaid(
    guest: BookedStay,
    outlet: OutletRecord,
    { items, notes }: z.infer<typeof dishes>,
    fields: Record<string, unknown>,
    proof?: Blob,
    parentOrderId: string | null = null,
  ): OrderRecord {
    // The checks from here to `readUtr` come before `placeOrder`, because a refusal after it would
    // leave an order behind.
    if (stayStatus(guest) !== 'checked_in') {
      throw new Failure(409, 'Food can be ordered to the room from check-in to check-out.');
    }
    checkGuestsMayOrder(world, outlet);
    if (!takesUpi(outlet)) {
      throw new Failure(
        409,
        `${outlet.name} can't take app orders yet. Please call the front desk to order.`,
      );
    }
    // Read from the raw fields, since the schema for dishes drops `utr`. A missing or empty one
    // gets this message rather than a schema error.
    if (!fields.utr) throw new Failure(400, 'Pay by UPI first, then enter the UTR of your payment.');
    const { utr, expectedTotal } = read(payment, fields);
    const { total } = quoteCart(world, outlet, items, true);
    // If the guest saw 420 and a price change makes the quote 450, the order stops here and the
    // message names 450.
    if (expectedTotal !== total) {
      throw new Failure(409, `The total is now ₹${total.toFixed(2)}. Please check your order again.`);
    }
    // The result is not used: what matters is that an error thrown here stops the request while
    // there is still no order.
    readUtr(world, utr);
    const order = placeOrder(world, outlet, {
      channel: 'room_service',
      source: 'guest_portal',
      payFirst: true,
      lines: items,
      notes: notes || null,
      parentOrderId,
      guest,
    });
    // Claims the quoted total, which by now equals what the guest said they paid.
    claimPayment(world, order, { utr, amount: total, proof });
    return order;
  }

  routes.get('/guest-portal/menu', (c) => {
    const guest = stayOf(world, c);
    return ok(
      c,
      outletsFor(guest).map((outlet): Sent<GuestOutletMenu> => ({
        id: outlet.id,
        name: outlet.name,
        isOpen: isOpen(world, outlet),
        openingTime: outlet.openingTime,
        takesUpi: takesUpi(outlet),
        serviceChargePercent: outlet.serviceChargePercent,
        ...guestSections(world, outlet),
      })),
    );
  });

  // `filter` gave a new array, so reversing it in place leaves the stored orders in their order.
  routes.get('/guest-portal/orders', (c) => ok(c, ordersOf(stayOf(world, c)).reverse().map(view)));

  routes.post('/guest-portal/orders/quote', async (c) => {
    const guest = stayOf(world, c);
    const { outletId, items } = read(z.object({ outletId: z.string(), items: orderLines }), await body(c));
    // Quotes with the same arguments as `placePaid`, so the total shown here is the one
    // `expectedTotal` is compared with.
    return ok(c, quoteCart(world, withId(outletsFor(guest), outletId, 'Restaurant'), items, true));
  });

  routes.post('/guest-portal/orders', async (c) => {
    const guest = stayOf(world, c);
    const { fields, proof } = await formOrBody(c);
    const { outletId, ...order } = read(dishes.extend({ outletId: z.string() }), fields);
    // The key is scoped to the stay and to 'order', which keeps it apart from keys sent by other
    // stays or for added items.
    const placed = once(world, [guest.stay.id, 'order'], order.idempotencyKey, () =>
      placePaid(guest, withId(outletsFor(guest), outletId, 'Restaurant'), order, fields, proof),
    );
    return ok(c, view(placed), 201);
  });

  // Dishes join an order that nobody has paid yet. Paid on their own, they are an order of their own.
  routes.post(`/guest-portal/orders/${ID}/items`, async (c) => {
    const guest = stayOf(world, c);
    const order = orderOf(c, guest);
    const { fields, proof } = await formOrBody(c);
    const added = read(dishes, fields);
    const taker = once(world, [order.id, 'items'], added.idempotencyKey, () => {
      // The order given back is then the new one, linked to the first by its parent id, so the
      // reply shows the order that really took the dishes.
      if (fields.utr) return placePaid(guest, outletOf(order), added, fields, proof, order.id);
      // A payment still waiting for its check blocks additions too, as its amount was claimed for
      // the dishes before them.
      if (guestStage(order) !== 'placed' || order.settled || pendingClaim(order)) {
        throw new Failure(409, `Order ${order.orderNumber} is paid. Please pay for these dishes first.`);
      }
      checkGuestsMayOrder(world, outletOf(order));
      addLines(world, order, added.items);
      // Empty notes are filtered out: null and "No onion" give "No onion", while two texts end up
      // on two lines.
      if (added.notes) order.notes = [order.notes, added.notes].filter(Boolean).join('\n');
      return order;
    });
    return ok(c, { order: view(taker) }, 201);
  });

  routes.get(`/guest-portal/orders/${ID}/pay`, (c) => {
    const order = orderOf(c, stayOf(world, c));
    return ok(c, payInfo(outletOf(order), order));
  });

  routes.post(`/guest-portal/orders/${ID}/payments`, async (c) => {
    const order = orderOf(c, stayOf(world, c));
    const { fields, proof } = await formOrBody(c);
    // Only the UTR is taken from the request. The amount is the order's own current total.
    const { utr } = read(payment.pick({ utr: true }), fields);
    claimPayment(world, order, { utr, amount: totalsOf(order).total, proof });
    return ok(c, view(order), 201);
  });

  return routes;
}
