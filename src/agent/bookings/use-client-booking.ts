import { useRouter } from 'expo-router';
import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { apiStatus, mayHaveArrived } from '@/core/format/api-error';
import { readableError } from '@/core/format/readable-error';
import { useInFront } from '@/core/navigation/use-in-front';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { useSingleTask } from '@/core/ui/use-single-task';
import { useKept } from '@/core/write/use-kept';
import { newBookingKey, paymentTypeOf } from '@/guest/checkout/booking-submission-rules';
import { runCashfreePayment } from '@/guest/payment/cashfree-payment';
import type { PaymentOutcome } from '@/guest/payment/payment-rules';
import { refreshBookings } from '../agent-queries';
import { outcomeText, whatWasBooked, type ClientOrder } from './client-order-rules';

/** Attempts under one key, of which at most one can have made a booking that the agent has not been told of. */
interface Attempts {
  key: string;
  orders: ClientOrder[];
  /** The last one got no answer, and can be repeated as it was. */
  isOpen: boolean;
}

const newKey = () => newBookingKey(Date.now(), Math.random(), 'agent');

async function payNow(
  { id }: Booking,
  body: ClientOrder['body'],
  isInFront: boolean,
): Promise<PaymentOutcome> {
  const paymentType = paymentTypeOf(body.paymentOption);
  if (!paymentType) return 'not_required';
  if (body.paymentMethod === 'bank_transfer' || !isInFront) return 'pending';
  return runCashfreePayment({ bookingId: id, paymentType, proof: {} });
}

/** Books, pays and leads to the booking, one attempt at a time. The form stays editable after a lost reply. */
export function useClientBooking() {
  const router = useRouter();
  const [visitKey, setVisitKey] = useState(newKey);
  const [isBooked, setIsBooked] = useState(false);
  // Kept beyond this visit: an agent who leaves after a lost reply and comes back must not book a second time.
  const attempts = useKept<Attempts>(['agent-booking']);
  const { run, isRunning } = useSingleTask();
  const isInFront = useInFront();
  const whenInFront = useWhenInFront();
  useStayWhile(isRunning);

  /** Also gives the orders that were sent before under the same key. */
  async function book(
    order: ClientOrder,
    freshKey = visitKey,
  ): Promise<{ booking: Booking; unanswered: ClientOrder[] }> {
    const before = attempts.now();
    const { key, orders: unanswered } = before ?? { key: freshKey, orders: [] };
    attempts.set({ key, orders: [...unanswered, order], isOpen: true });
    let booking: Booking;
    try {
      booking = await bookingsService.createBooking({ ...order.body, idempotencyKey: key });
    } catch (failure) {
      if (mayHaveArrived(failure)) void refreshBookings();
      else {
        // What was sent before can still arrive. A limit on attempts, or a session that has ended, says nothing about it.
        const saysNothing = [401, 429].includes(apiStatus(failure) ?? 0);
        attempts.set(before && { ...before, isOpen: before.isOpen && saysNothing });
      }
      throw failure;
    }
    if (booking.status !== 'cancelled' || !before) return { booking, unanswered };
    // An earlier attempt had made it, and the agent has found and cancelled it since.
    attempts.set(undefined);
    return book(order, newKey());
  }

  /** Only now does the agent know of the booking. */
  function tell(title: string, { id, bookingReference }: Booking, text: string, canGoOn = false) {
    whenInFront(() => {
      attempts.set(undefined);
      setVisitKey(newKey());
      showAlert(title, `Reference ${bookingReference}. ${text}`, [
        ...(canGoOn ? [{ text: 'Back to the form', onPress: () => setIsBooked(false) }] : []),
        { text: 'View booking', onPress: () => router.replace(`/(agent)/bookings/${id}`) },
      ]);
    });
  }

  function submit(order: ClientOrder) {
    run(async () => {
      const { body } = order;
      try {
        const { booking, unanswered } = await book(order);
        setIsBooked(true);
        void refreshBookings();
        const booked = whatWasBooked(booking, order, unanswered);
        if (booked === 'as confirmed') {
          const outcome = await payNow(booking, body, isInFront());
          void refreshBookings();
          tell('Booking created', booking, outcomeText(outcome, body.paymentMethod));
        } else if (booked === 'an earlier order') {
          tell(
            'An earlier attempt went through',
            booking,
            'It got no answer at the time. What you changed since is not in this booking, and no payment was started.',
            true,
          );
        } else {
          tell(
            'Booking created',
            booking,
            'Its price has changed in the meantime, so no payment was started. Please check it before you pay.',
          );
        }
      } catch (failure) {
        const reason = readableError(failure, 'Failed to complete reservation.');
        const unsure = mayHaveArrived(failure) ? '\n\nIt may have been booked all the same.' : '';
        whenInFront(() => showAlert('Booking failed', reason + unsure));
      }
    });
  }

  const isBusy = isRunning || isBooked;
  const { value: earlier } = attempts;
  return {
    isBusy,
    /** An attempt got no answer. */
    mayBeBooked: !isBusy && !!earlier,
    /** What was sent last, while nobody knows whether it has been booked. */
    unansweredOrder: (earlier?.isOpen && earlier.orders.at(-1)) || null,
    submit,
  };
}
