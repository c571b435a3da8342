/*
 * Records money that a hotel received for a booking outside of any online payment. The route finds
 * the booking, has managedHotel check the sender, and runs collect under the payment's own key, so
 * that a repeated request adds nothing. Collect raises the amount on the booking and posts shares
 * of it to the open bills of its stays. The answer gives the balance that is left and says whether
 * the payment was known already.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type {
  OfflineCollection,
  OfflineCollectionResult,
} from '../../src/core/domain/bookings/payments-service';
import type { Reservation } from '../bookings/booking-types';
import { bookingRecords } from '../bookings/bookings';
import { roomPayer } from '../desk/folios/billing';
import { foliosOf, post } from '../desk/folios/folios';
import { dueOn } from '../desk/stay-view';
import { managedHotel } from '../hotels/hotel-access';
import { body, Failure, ID, ok, read } from '../http';
import { inWords, partOf, toPaise } from '../money';
import { once } from '../once';
import type { World } from '../world';

const AMOUNT = 'Enter an amount greater than 0 with at most two decimals.';

const collectionInput = z.object({
  amount: z.number(AMOUNT).positive(AMOUNT).transform(toPaise),
  method: z.enum(['cash', 'card', 'upi', 'bank_transfer', 'cheque', 'other']),
  reference: z.string().trim().max(100).optional(),
  notes: z.string().trim().max(500).optional(),
  idempotencyKey: z.string().min(1, 'This payment has no key, so it could be recorded twice.'),
}) satisfies z.ZodType<Omit<OfflineCollection, 'method'>>;

/** Notes money that the hotel was given, on the booking and on the bills of guests who are in the house. */
function collect(
  world: World,
  reservation: Reservation,
  { amount, method, reference }: z.output<typeof collectionInput>,
): void {
  const { booking, stays } = reservation;
  // The balance is taken before anything is written, and all refusals come before the first write,
  // so a refused payment leaves booking and bills untouched.
  const due = dueOn(world, reservation);
  if (booking.status === 'cancelled') throw new Failure(409, 'This booking was cancelled.');
  // The half paisa absorbs rounding in floating point numbers: a balance that comes out as 99.9999
  // still accepts 100.
  if (amount > due + 0.005) {
    throw new Failure(
      400,
      `Amount cannot exceed the outstanding balance of ${inWords(due, booking.currency)}.`,
    );
  }
  if (method !== 'cash' && !reference) {
    throw new Failure(400, 'Enter the card slip, UPI or bank reference for non-cash payments.');
  }
  const payer = roomPayer(reservation).type;
  // A stay without an open bill for this payer leaves undefined in its place, so that the index
  // still matches the stay when the amount is split.
  const bills = stays.map(({ id }) =>
    foliosOf(world, id).find(({ type, status }) => type === payer && status === 'open'),
  );
  booking.amountPaid = toPaise(booking.amountPaid + amount);
  // The balance is asked for again after the amount was added, so the status follows the new sum.
  booking.paymentStatus = dueOn(world, reservation) > 0 ? 'partially_paid' : 'paid';
  // The amount is split over all stays, also those without a bill. With 3000 for three stays of
  // which two have one, each bill gets 1000 and the last share stands on the booking alone.
  bills.forEach((folio, index) => {
    if (!folio) return;
    post(world, folio, {
      kind: 'payment',
      category: 'advance',
      description: `Received for booking ${booking.bookingReference}`,
      amount: partOf(amount, stays.length, index),
      paymentMethod: method,
      ref: reference ?? booking.id,
    });
  });
}

export function collectionRoutes(world: World): Hono {
  const routes = new Hono();

  routes.post(`/payments/bookings/${ID}/offline-collection`, async (c) => {
    const id = c.req.param('id');
    const reservation = bookingRecords(world).reservations.find(({ booking }) => booking.id === id);
    if (!reservation) throw new Failure(404, 'Booking not found.');
    managedHotel(world, c, reservation.hotelId);
    const input = read(collectionInput, await body(c));
    // Stays true when the key was used before, because once then skips the callback that clears
    // it.
    let duplicate = true;
    once(world, ['collection', id], input.idempotencyKey, () => {
      collect(world, reservation, input);
      duplicate = false;
    });
    const { currency } = reservation.booking;
    return ok(c, {
      duplicate,
      remainingBalance: dueOn(world, reservation),
      currency,
    } satisfies OfflineCollectionResult);
  });

  return routes;
}
