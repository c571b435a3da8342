/*
 * Works out the food and beverage report of a hotel for one business date, together with the
 * checks that staff settle before the day counts as done. The figures cover the orders of exactly
 * that date, once for the whole hotel and once for each outlet, through the same sums. The open
 * matters also reach back to earlier dates, so an old order can spoil the checks without being in
 * the figures. Both only read the records and work out each amount anew, so the same date can give
 * other numbers after a late payment or cancellation.
 */
import type { FnbDayOutlet, FnbDayReport, Takings } from '../../src/ops/core/records/till';
import { folioRecords } from '../desk/folios/folios';
import { businessDate } from '../hotels/business-day';
import { sumOf } from '../money';
import type { World } from '../world';
import { foodRecords, outletsOf } from './food';
import type { OrderRecord } from './food-types';
import { lineNet, orderStatus, pendingClaim, settlementOf, totalsOf } from './order-state';
import { roomNumberOf } from './order-views';
import { shiftView } from './till-views';

/**
 * An outlet's row without its identity, so that the same sums can also serve for the hotel as a
 * whole.
 */
type Figures = Omit<FnbDayOutlet, 'outletId' | 'name'>;

/**
 * Adds up order totals under the key that keyOf gives. An order without a key is left out, and a
 * key that no order has is missing rather than 0: two cash orders of 100 and 50 and an unsettled
 * one of 70 give { cash: 150 } by tender.
 */
function addUp<Key extends string>(orders: OrderRecord[], keyOf: (order: OrderRecord) => Key | undefined) {
  const sums: Takings = {};
  for (const order of orders) {
    const key = keyOf(order);
    if (key) sums[key] = sumOf([Number(sums[key] ?? 0), totalsOf(order).total]);
  }
  return sums;
}

const counted = (orders: OrderRecord[], amountOf = (order: OrderRecord) => totalsOf(order).total) => ({
  count: orders.length,
  total: sumOf(orders.map(amountOf)),
});

/**
 * Needs the cancelled orders too, as it separates them itself: of three orders with one cancelled,
 * "orders" is 2 and "cancelled" counts 1. Each remaining order is either settled and under its
 * tender, or in "unpaid", and both kinds are part of the total.
 */
function figuresOf(all: OrderRecord[]): Figures {
  const orders = all.filter(({ cancelled }) => !cancelled);
  const sum = (part: keyof ReturnType<typeof totalsOf>) =>
    sumOf(orders.map((order) => totalsOf(order)[part]));
  // Lines of a cancelled order are not looked at here, since the whole order already counts as
  // cancelled.
  const voided = orders.flatMap(({ lines }) => lines.filter(({ status }) => status === 'void'));
  return {
    total: sum('total'),
    subtotal: sum('subtotal'),
    serviceCharge: sum('serviceCharge'),
    taxAmount: sum('taxAmount'),
    orders: orders.length,
    covers: orders.reduce((count, { covers }) => count + (covers ?? 0), 0),
    byChannel: addUp(orders, ({ channel }) => channel),
    tenders: addUp(orders, ({ settled }) => settled?.method),
    unpaid: counted(orders.filter(({ settled }) => !settled)),
    cancelled: counted(all.filter(({ cancelled }) => cancelled)),
    voidedItems: { count: voided.length, net: sumOf(voided.map(lineNet)) },
  };
}

/** What a room's bill holds of an order, payments taken off. */
function postedOf(world: World, { id }: OrderRecord): number {
  // The lines are found by the order's id in every folio, so a charge still counts when it lies on
  // another bill than its payment.
  const lines = folioRecords(world).folios.flatMap((folio) => folio.lines.filter(({ ref }) => ref === id));
  const charges = lines.filter(({ kind }) => kind === 'charge');
  const payments = lines.filter(({ kind }) => kind === 'payment');
  // A charge of 500 with 100 reversed and a payment of 400 leaves 0.
  return sumOf([
    ...charges.map(({ amount, reversedAmount }) => amount - reversedAmount),
    ...payments.map(({ amount }) => -amount),
  ]);
}

/** What is still open in food and beverage up to a business date, for its own report and the night audit. */
export function openMatters(world: World, hotelId: string, date: string) {
  // A till shift knows its outlet but not its hotel, so the hotel's shifts are found through these
  // ids.
  const outlets = outletsOf(world, hotelId).map(({ id }) => id);
  const { orders, tillShifts } = foodRecords(world);
  // Dates are compared as text, which is right only while they are written year first and with
  // leading zeros.
  const upTo = orders.filter((order) => order.hotelId === hotelId && order.businessDate <= date);
  // A settled order stays open until it is served. Shifts are listed whatever their date, while
  // bills are compared only for the date itself. An order posted to the room should stand there
  // with its total and any other with 0, and differences up to 0.005 pass, so that a sum like
  // 0.30000000000000004 is not reported against 0.3.
  return {
    unsettledOrders: upTo.filter(
      (order) => !order.cancelled && (!order.settled || orderStatus(order) !== 'served'),
    ),
    openShifts: tillShifts.filter((shift) => outlets.includes(shift.outletId) && !shift.closedAt),
    folioMismatches: upTo
      .filter(({ businessDate: day, settled }) => day === date && settled)
      .map((order) => ({
        order,
        expected: settlementOf(order) === 'room_posted' ? totalsOf(order).total : 0,
        posted: postedOf(world, order),
      }))
      .filter(({ expected, posted }) => Math.abs(expected - posted) > 0.005),
    pendingUpiPayments: upTo.flatMap((order) => pendingClaim(order) ?? []),
  };
}

export function dayReport(world: World, hotelId: string, date: string): FnbDayReport {
  // Cancelled orders stay in, because figuresOf counts them apart.
  const all = foodRecords(world).orders.filter(
    (order) => order.hotelId === hotelId && order.businessDate === date,
  );
  const outlets = outletsOf(world, hotelId);
  const open = openMatters(world, hotelId, date);
  // Cash without a shift belongs to no till's count, so it is a check of its own.
  const cashOutside = all.filter(({ settled }) => settled?.method === 'cash' && !settled.tillShiftId);
  // The sums by channel, the service charge and the tax stay out of the hotel's totals and appear
  // only in the outlets' rows.
  const { total, subtotal, orders, covers, unpaid, voidedItems, cancelled, tenders } = figuresOf(all);
  // Any one entry in the four lists makes "ok" false; open till shifts have no say in it. An
  // outlet without orders still gets its row, with 0 orders.
  return {
    businessDate: date,
    isCurrentBusinessDate: date === businessDate(world, hotelId),
    totals: { total, subtotal, orders, covers, unpaid, voidedItems, cancelled, tenders },
    checks: {
      ok:
        open.folioMismatches.length +
          open.pendingUpiPayments.length +
          cashOutside.length +
          open.unsettledOrders.length ===
        0,
      folioMismatches: open.folioMismatches.map(({ order, expected, posted }) => ({
        orderNumber: order.orderNumber,
        settlement: settlementOf(order),
        expected,
        posted,
      })),
      pendingUpiPayments: open.pendingUpiPayments.map(({ amount, utr }) => ({ amount, utr })),
      cashOutsideShifts: cashOutside.map((order) => ({
        orderNumber: order.orderNumber,
        outletId: order.outletId,
        total: totalsOf(order).total,
      })),
      unsettledOrders: open.unsettledOrders.map((order) => ({
        orderNumber: order.orderNumber,
        outletId: order.outletId,
        roomNumber: roomNumberOf(world, order),
        tableNumber: order.tableNumber,
        status: orderStatus(order),
        settlement: settlementOf(order),
        total: totalsOf(order).total,
        businessDate: order.businessDate,
      })),
    },
    outlets: outlets.map(({ id, name }) => ({
      outletId: id,
      name,
      ...figuresOf(all.filter(({ outletId }) => outletId === id)),
    })),
    shifts: foodRecords(world)
      .tillShifts.filter(
        (shift) => shift.businessDate === date && outlets.some(({ id }) => id === shift.outletId),
      )
      .map((shift) => shiftView(world, shift)),
  };
}
