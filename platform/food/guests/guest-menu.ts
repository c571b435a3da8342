/*
 * Decides what a guest may see and order at an outlet, what a cart costs, how it is paid for and
 * when the food should arrive. Menu data passes through dishesForGuests first, which drops what
 * cannot be had, and then through guestDish, which shapes the rest for the guest. Quotes and
 * placed orders share payee for the payment details, one with a fresh price and the other with the
 * order's own total. Nothing here changes a record; times are taken from world.now().
 */
import type {
  MenuBadge,
  MenuItem,
  OrderLineInput,
  UpiPayInfo,
} from '../../../src/core/domain/operations/food';
import type { SectionedMenu } from '../../../src/links/guest-cart-rules';
import type { CartQuote } from '../../../src/links/stay/stay-records';
import { settingsOf } from '../../hotels/settings';
import { Failure } from '../../http';
import type { World } from '../../world';
import { foodRecords } from '../food';
import { fulfilmentOf, type DishRecord, type OrderRecord, type OutletRecord } from '../food-types';
import { orderStatus, pendingClaim, priceLines, settlementOf, totalsOf } from '../order-state';
import { readLines } from '../orders';
import { takesUpi } from '../payments';

const BADGES: readonly string[] = [
  'bestseller',
  'chefs_special',
  'spicy',
  'featured',
  'new',
] satisfies MenuBadge[];

/** Guests order within an outlet's hours, which may run past midnight; without hours all day. */
export function isOpen(world: World, { isActive, openingTime, closingTime }: OutletRecord): boolean {
  if (!isActive) return false;
  if (!openingTime || !closingTime) return true;
  // Shifts the clock by five and a half hours and reads the UTC text of the result, which gives
  // Indian wall time without depending on the server's time zone. At 20:00 UTC this yields
  // "01:30". The comparisons below are between strings, so they hold only for hours written as
  // two-digit HH:MM.
  const time = new Date(world.now().getTime() + 5.5 * 3_600_000).toISOString().slice(11, 16);
  // Hours from 18:00 to 02:00 take the second branch: 01:30 is before closing and so counts as
  // open, while 12:00 fails both tests. The closing minute itself is already closed.
  return openingTime <= closingTime
    ? time >= openingTime && time < closingTime
    : time >= openingTime || time < closingTime;
}

export function checkGuestsMayOrder(world: World, outlet: OutletRecord): void {
  if (!outlet.isActive || !outlet.acceptsGuestOrders) {
    throw new Failure(409, `${outlet.name} takes no orders from the app. Please call the front desk.`);
  }
  // An active outlet without hours is open all day, so whoever gets here has an opening time and
  // the message can name it.
  if (!isOpen(world, outlet)) {
    throw new Failure(409, `${outlet.name} is closed now. It opens at ${outlet.openingTime}.`);
  }
}

/** A dish without what only the kitchen and managers need. */
export function guestDish(outlet: OutletRecord, dish: DishRecord): MenuItem {
  // The fields are listed one by one so that a new field on DishRecord does not reach guests
  // unless it is added here. A prepMinutes of 0 is kept; the outlet's default replaces just a
  // missing value. Tags outside BADGES are dropped.
  return {
    id: dish.id,
    name: dish.name,
    price: dish.price,
    description: dish.description,
    categoryId: dish.categoryId,
    isVeg: dish.isVeg,
    isAvailable: dish.isAvailable,
    prepMinutes: dish.prepMinutes ?? outlet.defaultPrepMinutes,
    imageUrl: dish.imageUrl,
    badges: dish.tags.filter((tag): tag is MenuBadge => BADGES.includes(tag)),
    course: dish.course,
    modifierGroups: dish.modifierGroups,
  };
}

/** What guests can have now: nothing that is sold out or in a hidden category. */
export function dishesForGuests(world: World, outlet: OutletRecord): DishRecord[] {
  const { categories, dishes } = foodRecords(world);
  const hidden = categories.filter(({ isActive }) => !isActive).map(({ id }) => id);
  return dishes.filter(
    ({ outletId, isAvailable, categoryId }) =>
      outletId === outlet.id && isAvailable && !(categoryId && hidden.includes(categoryId)),
  );
}

export function guestSections(world: World, outlet: OutletRecord): SectionedMenu {
  // Dishes of a hidden category are gone before the grouping, so they do not turn up under
  // uncategorized, which takes those whose categoryId is null. An active category without dishes
  // stays in the menu with an empty list.
  const dishes = dishesForGuests(world, outlet);
  const inCategory = (id: string | null) =>
    dishes.filter(({ categoryId }) => categoryId === id).map((dish) => guestDish(outlet, dish));
  return {
    categories: foodRecords(world)
      .categories.filter(({ outletId, isActive }) => outletId === outlet.id && isActive)
      .map(({ id, name }) => ({ id, name, items: inCategory(id) })),
    uncategorized: inCategory(null),
  };
}

function payee(outlet: OutletRecord, amount: number, note: string) {
  const payeeName = outlet.upiPayeeName || outlet.name;
  // Encoding keeps a space or an ampersand in a name from breaking the query of the link. Without
  // a upiId the empty address is never used, as upiLink is then null.
  const [address, name, text] = [outlet.upiId ?? '', payeeName, note].map(encodeURIComponent);
  return {
    available: takesUpi(outlet),
    payeeName,
    upiId: outlet.upiId,
    paymentQrUrl: outlet.paymentQrUrl,
    upiLink:
      outlet.upiId && amount > 0
        ? `upi://pay?pa=${address}&pn=${name}&am=${amount.toFixed(2)}&cu=INR&tn=${text}`
        : null,
  };
}

/** What a cart would cost, and how to pay it beforehand. */
export function quoteCart(
  world: World,
  outlet: OutletRecord,
  items: readonly OrderLineInput[],
  isDelivery: boolean,
): CartQuote & { total: number } {
  const lines = readLines(world, outlet, items);
  const price = priceLines(lines, outlet.serviceChargePercent);
  const delivery = isDelivery ? settingsOf(world, outlet.hotelId).roomServiceDeliveryMinutes : 0;
  // The slowest dish sets the time, not the sum: dishes of 10 and 25 minutes with 15 minutes of
  // delivery give 40.
  return {
    ...price,
    etaMinutes: Math.max(...lines.map(({ prepMinutes }) => prepMinutes)) + delivery,
    pay: payee(outlet, price.total, `Order at ${outlet.name}`),
  };
}

export function payInfo(outlet: OutletRecord, order: OrderRecord): UpiPayInfo {
  const { total } = totalsOf(order);
  // The payee's details are sent even when nothing can be paid; payable tells whether to pay now.
  // A pending claim turns it off, so that a guest is not asked twice while the first payment is
  // still being checked.
  return {
    ...payee(outlet, total, `Order ${order.orderNumber}`),
    payable: !order.cancelled && settlementOf(order) !== 'paid' && !pendingClaim(order) && total > 0,
    amount: total,
    currency: order.currency,
  };
}

/** Minutes until the food is there; nothing before the kitchen has it and once it has arrived. */
export function arrival(world: World, order: OrderRecord): { etaMinutes: number | null; late: boolean } {
  const status = orderStatus(order);
  const isUnderWay = ['in_kitchen', 'ready', 'out_for_delivery'].includes(status);
  if (!isUnderWay || !order.promisedAt) return { etaMinutes: null, late: false };
  // Rounds up, so 90 seconds left show as 2 minutes. It also means that an order counts as late
  // from a full minute past its promise: 30 seconds over still rounds to zero.
  const minutes = Math.ceil((Date.parse(order.promisedAt) - world.now().getTime()) / 60_000);
  const isDelivery = fulfilmentOf(order) === 'hotel_delivery';
  const way = isDelivery ? settingsOf(world, order.hotelId).roomServiceDeliveryMinutes : 0;
  // While the kitchen cooks, the promise counts. Afterwards just the way is left, if that is
  // shorter: ready 20 minutes early with a way of 10 gives 10, and at a table it gives 0.
  const left = status === 'in_kitchen' ? minutes : Math.min(minutes, way);
  return { etaMinutes: Math.max(0, left), late: minutes < 0 };
}
