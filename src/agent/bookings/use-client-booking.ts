import { useRouter } from 'expo-router';
import { useState } from 'react';
import { mayHaveArrived } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { newBookingKey, paymentTypeOf } from '@/core/domain/bookings/order-rules';
import { useInFront } from '@/core/navigation/use-in-front';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { whenSeen } from '@/core/navigation/when-seen';
import { paymentSoFar, runCashfreePayment } from '@/core/payment/cashfree-payment';
import { costsNothing, isPaid, type PaymentFinding } from '@/core/payment/payment-rules';
import { useAuth } from '@/core/session/session-provider';
import { keptAttempts } from '@/core/write/kept-attempts';
import { useLastingState } from '@/core/write/use-lasting-state';
import { useSingleTask } from '@/core/write/use-single-task';
import { refreshBookings } from '../agent-queries';
import {
  bookAnother,
  changeSinceShown,
  keyOf,
  outcomeText,
  withOrder,
  withoutOrder,
  type ClientOrder,
  type Unanswered,
} from './client-order-rules';

const UNANSWERED = ['client bookings'];
const NONE: Unanswered = { client: '', orders: [] };
const DAY = 24 * 60 * 60_000;
const newKey = () => newBookingKey(Date.now(), Math.random(), 'agent');

const SAME_BOOKING =
  'Your attempt before, which got no answer, was for this same booking. If you want another one, go back to the form and confirm again.';

/** Starts an online payment only where the agent has nothing to look at first. */
async function payNow(
  booking: Booking,
  { paymentOption, paymentMethod }: ClientOrder['body'],
  soFar: PaymentFinding,
  mayStart: boolean,
): Promise<PaymentFinding> {
  if (isPaid(soFar)) return soFar;
  if (costsNothing(booking)) return 'nothing_due';
  const paymentType = paymentTypeOf(paymentOption);
  if (!paymentType) return 'not_required';
  if (paymentMethod === 'bank_transfer') return 'pending';
  if (soFar !== 'pending' || !mayStart) return soFar;
  return runCashfreePayment({ bookingId: booking.id, paymentType, proof: {} });
}

/** Books, pays and leads to the booking, one attempt at a time. The form stays editable after a lost reply. */
export function useClientBooking() {
  const router = useRouter();
  const userId = useAuth().user?.id ?? '';
  /** For the next order that was not sent before. It is used up once it may have made a booking. */
  const [visitKey, setVisitKey] = useState(newKey);
  const [isBooked, setIsBooked] = useState(false);
  // Kept beyond this visit: an agent who leaves after a lost reply and comes back must not book a second time.
  const kept = useLastingState<Unanswered>(UNANSWERED);
  const unanswered = () => kept.now() ?? NONE;
  const keep = async (left: Unanswered) =>
    left.orders.length > 0
      ? keptAttempts.store(userId, UNANSWERED, left, DAY)
      : keptAttempts.drop(userId, UNANSWERED);
  const { run, isRunning } = useSingleTask();
  const isInFront = useInFront();
  const whenInFront = useWhenInFront();
  useStayWhile(isRunning);

  async function book(body: ClientOrder['body'], key: string): Promise<Booking> {
    const before = unanswered();
    await keep(withOrder(body, key, before));
    try {
      return await bookingsService.createBooking({ ...body, idempotencyKey: key });
    } catch (failure) {
      // Refused, but what was sent before can still arrive.
      if (!mayHaveArrived(failure)) void keep(before);
      throw failure;
    }
  }

  function submit({ body, price }: ClientOrder) {
    const { client } = unanswered();
    const earlierKey = keyOf(body, unanswered());
    const forget = () => void keep(withoutOrder(body, unanswered()));

    async function bookAndPay() {
      try {
        const booking = await book(body, earlierKey ?? visitKey);
        if (booking.status === 'cancelled') {
          // An attempt before had made it, and the agent has found and cancelled it since.
          forget();
          throw new Error('Your earlier booking of this stay was cancelled. Confirm again to book it anew.');
        }
        setIsBooked(true);
        void refreshBookings();
        const change = changeSinceShown(booking, price);
        const soFar = earlierKey ? await paymentSoFar(booking.id, {}) : 'pending';
        const payment = await payNow(booking, body, soFar, !change && isInFront());
        void refreshBookings();
        const texts = [change, outcomeText(payment, body.paymentMethod), earlierKey && SAME_BOOKING];
        whenInFront(() => {
          // Only now does the agent know of the booking.
          whenSeen(forget);
          setVisitKey(newKey());
          showAlert(
            'Booking created',
            [`Reference ${booking.bookingReference}.`, ...texts].filter(Boolean).join(' '),
            [
              ...(earlierKey ? [{ text: 'Back to the form', onPress: () => setIsBooked(false) }] : []),
              { text: 'View booking', onPress: () => router.replace(`/(agent)/bookings/${booking.id}`) },
            ],
          );
        });
      } catch (failure) {
        let reason = readableError(failure, 'Failed to complete reservation.');
        if (mayHaveArrived(failure)) {
          reason += '\n\nIt may have been booked all the same.';
          setVisitKey(newKey());
          void refreshBookings();
        }
        whenInFront(() => showAlert('Booking failed', reason));
      }
    }
    run(bookAndPay, client && !earlierKey ? bookAnother(client) : undefined);
  }

  const isBusy = isRunning || isBooked;
  return {
    isBusy,
    /** An attempt got no answer. */
    mayBeBooked: !isBusy && !!kept.value?.client,
    submit,
  };
}
