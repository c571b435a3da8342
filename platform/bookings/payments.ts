/*
 * Tells what a booking still owes, opens a payment order for it and records how the order ended.
 * The status, order and simulation routes ask one function what is due next, so what a guest is
 * shown and what can be paid follow the same rule. Orders and reservations come from the shared
 * booking records and are changed in place. An order starts as open, and only the simulation route
 * here closes it, as paid or failed. Verifying merely reports.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { BookingPaymentStatus } from '../../src/core/domain/bookings/booking';
import { dueOn, paidOn, paymentStatusOf } from '../desk/stay-view';
import { body, Failure, ok, read, text, withId } from '../http';
import { inWords, toPaise } from '../money';
import type { World } from '../world';
import type { PaymentOrder, Reservation } from './booking-types';
import { bookingRecords, provenReservation } from './bookings';

const STAGES = { full: 'full_payment', advance: 'advance', balance: 'balance' } as const;
const paymentType = z.enum(['full', 'advance', 'balance']).default('full');
const outcome = z.enum(['paid', 'failed']);

const remainingBalance = ({ booking }: Reservation) => toPaise(booking.totalAmount - booking.amountPaid);

/**
 * Null means that nothing can be paid online now. With a total of 10000 and a deposit of 2000, a
 * partial_deposit booking first gets 2000 as the advance; once that is settled, it gets the other
 * 8000 as the balance.
 */
function nextPayment(reservation: Reservation): { amount: number; stage: PaymentOrder['stage'] } | null {
  const { booking, paymentOption, deposit } = reservation;
  const amount = remainingBalance(reservation);
  // A bank transfer is on its way: nothing is to be paid twice.
  if (booking.metadata.utrNumber && booking.amountPaid === 0) return null;
  // An amount below zero, from a booking paid beyond its total, counts as nothing due.
  if (amount <= 0 || (booking.status !== 'pending' && booking.status !== 'confirmed')) return null;
  // Once guests are here, their bill at the desk holds what is due.
  if (reservation.stays.some(({ status }) => status !== 'reserved')) return null;
  // Stands before the deposit case: a guest who has paid the deposit would otherwise be asked for
  // it again.
  if (booking.amountPaid > 0 || paymentOption === 'pay_at_hotel') return { amount, stage: 'balance' };
  return paymentOption === 'partial_deposit'
    ? { amount: deposit, stage: 'advance' }
    : { amount, stage: 'full_payment' };
}

/**
 * Checks nothing itself. The caller must make sure that the order is open and still fits what is
 * due, as a second call would add the amount again.
 */
function settle(world: World, order: PaymentOrder, reservation: Reservation): void {
  const { booking } = reservation;
  order.status = 'paid';
  booking.amountPaid = toPaise(booking.amountPaid + order.amount);
  // Reads the sum raised on the line above, so the two can't change places.
  booking.paymentStatus = remainingBalance(reservation) > 0 ? 'partially_paid' : 'paid';
  booking.metadata.paymentMethod ??= 'online';
  booking.status = 'confirmed';
  // Keeps the first confirmation when a balance follows an advance.
  booking.confirmedAt ??= world.now().toISOString();
  // An agent who pays the room after all leaves nothing for their client to pay at the hotel.
  const isByAgent = booking.travelAgent && order.payerId === reservation.accountId;
  if (isByAgent && remainingBalance(reservation) <= 0) reservation.paymentOption = 'full_prepayment';
  world.send({
    to: booking.guestEmail,
    about: 'payment',
    subject: `Payment received for ${booking.bookingReference}`,
    text: `We received your payment of ${inWords(order.amount, booking.currency)} for ${booking.hotelName}.`,
  });
}

export function paymentRoutes(world: World): Hono {
  const routes = new Hono();

  const byId = (id: string) => bookingRecords(world).reservations.find(({ booking }) => booking.id === id);

  routes.get('/payments/bookings/:id/status', (c) => {
    const reservation = provenReservation(world, c, byId(c.req.param('id')), c.req.query());
    const { totalAmount, currency } = reservation.booking;
    return ok(c, {
      totalAmount,
      amountPaid: paidOn(world, reservation),
      remainingBalance: dueOn(world, reservation),
      currency,
      paymentStatus: paymentStatusOf(world, reservation),
      nextPayment: nextPayment(reservation),
    } satisfies BookingPaymentStatus);
  });

  routes.post('/payments/cashfree/create-order', async (c) => {
    const input = await body(c);
    const reservation = provenReservation(world, c, byId(text(input.bookingId)), input);
    const due = nextPayment(reservation);
    if (!due) throw new Failure(409, 'Nothing is due on this booking.');
    // The client names only the kind of payment; the amount comes from the reservation. A left-out
    // type counts as "full", so it is refused while an advance or a balance is due.
    if (due.stage !== STAGES[read(paymentType, input.paymentType)]) {
      throw new Failure(409, 'Another payment is due on this booking. Please open it again.');
    }
    // Asked twice, on one phone or two, a payment stays one order: it can only be paid once.
    const { orders } = bookingRecords(world);
    let order = orders.find(
      ({ bookingId, status }) => bookingId === reservation.booking.id && status === 'open',
    );
    if (!order) {
      order = {
        id: world.id(),
        sessionId: world.id(),
        bookingId: reservation.booking.id,
        ...due,
        status: 'open',
      };
      orders.push(order);
    }
    // Set on each request, also for an order that was already open, so the last to ask counts as
    // the payer. Without a sign-in it becomes undefined.
    order.payerId = world.maybeSignedIn(c)?.id;
    return ok(c, { orderId: order.id, paymentSessionId: order.sessionId, environment: 'sandbox' }, 201);
  });

  routes.post('/payments/cashfree/verify', async (c) => {
    const input = await body(c);
    const reservation = provenReservation(world, c, byId(text(input.bookingId)), input);
    const order = withId(bookingRecords(world).orders, text(input.orderId), 'Payment');
    if (order.bookingId !== reservation.booking.id) throw new Failure(404, 'Payment not found.');
    // Looks at the whole booking, not at this order: a paid advance reads PARTIALLY_PAID until the
    // balance is settled too, then PAID.
    const settled = remainingBalance(reservation) > 0 ? 'PARTIALLY_PAID' : 'PAID';
    return ok(c, {
      success: order.status === 'paid',
      paymentStatus: order.status === 'paid' ? settled : order.status === 'failed' ? 'FAILED' : 'PENDING',
    });
  });

  /** Where a browser shows no gateway: tells what the guest chose on the page that stands in for it. */
  routes.post('/payments/cashfree/simulate', async (c) => {
    const input = await body(c);
    const order = withId(bookingRecords(world).orders, text(input.orderId), 'Payment');
    const chosen = read(outcome, input.outcome);
    const reservation = byId(order.bookingId);
    // What is due may have changed since the order was opened. If a stay has left "reserved"
    // meanwhile, nextPayment gives null, no stage matches and the order can't be settled.
    if (order.status !== 'open' || !reservation || nextPayment(reservation)?.stage !== order.stage) {
      throw new Failure(409, 'This payment is closed.');
    }
    if (chosen === 'paid') settle(world, order, reservation);
    else order.status = 'failed';
    return ok(c, { orderId: order.id, status: order.status });
  });

  return routes;
}
