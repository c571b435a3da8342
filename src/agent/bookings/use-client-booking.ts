import { useRouter } from 'expo-router';
import { useState } from 'react';
import { apiStatus, mayHaveArrived } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { ask } from '@/core/device/ask';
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
import type { Unfinished } from '@/core/session/storage';
import { keptAttempts, type Target } from '@/core/write/kept-attempts';
import { useLastingState } from '@/core/write/use-lasting-state';
import { useSingleTask } from '@/core/write/use-single-task';
import { refreshBookings } from '../agent-queries';
import {
  bookAnother,
  changeSinceShown,
  outcomeText,
  shortName,
  unansweredOf,
  type ClientOrder,
  type Unanswered,
} from './client-order-rules';

const UNANSWERED = ['agent-booking'];
const DAY = 24 * 60 * 60_000;
const newKey = () => newBookingKey(Date.now(), Math.random(), 'agent');
/** For the key of an order without an answer: whoever tries another client's and comes back to it books it once. */
const keyPlace = (order: ClientOrder) => [...UNANSWERED, shortName(order)];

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
  const [visitKey, setVisitKey] = useState(newKey);
  const [isBooked, setIsBooked] = useState(false);
  // Kept beyond this visit: an agent who leaves after a lost reply and comes back must not book a second time.
  const unanswered = useLastingState<Unanswered>(UNANSWERED);
  /** What it was for, as long as that can be repeated at its price. */
  const openOrder = useLastingState<ClientOrder>(['agent-booking', 'order']);
  const userId = useAuth().user?.id ?? '';
  const { run, isRunning } = useSingleTask();
  const isInFront = useInFront();
  const whenInFront = useWhenInFront();
  useStayWhile(isRunning);

  const keep = (target: Target, attempt: Unfinished) => keptAttempts.store(userId, target, attempt, DAY);
  function forget(order: ClientOrder) {
    unanswered.set(undefined);
    openOrder.set(undefined);
    keptAttempts.drop(userId, keyPlace(order));
    setVisitKey(newKey());
  }

  /** Books it once, whatever has become of the attempt that had the `repeated` key. */
  async function book(order: ClientOrder, repeated?: string): Promise<Booking> {
    const [before, orderBefore] = [unanswered.now(), openOrder.now()];
    const key = repeated ?? visitKey;
    openOrder.set(order);
    await Promise.all([keep(UNANSWERED, unansweredOf(order, key)), keep(keyPlace(order), { key })]);
    try {
      return await bookingsService.createBooking({ ...order.body, idempotencyKey: key });
    } catch (failure) {
      if (mayHaveArrived(failure)) {
        setVisitKey(newKey());
        void refreshBookings();
      } else {
        // What was sent before can still arrive. Its price holds unless it was refused itself.
        const saysNothing = !repeated || [401, 429].includes(apiStatus(failure) ?? 0);
        openOrder.set(saysNothing ? orderBefore : undefined);
        if (before) void keep(UNANSWERED, before);
        else unanswered.set(undefined);
        if (!repeated) keptAttempts.drop(userId, keyPlace(order));
      }
      throw failure;
    }
  }

  function submit(order: ClientOrder) {
    run(async () => {
      const last = unanswered.now();
      let repeated = keptAttempts.get<Unfinished>(userId, keyPlace(order))?.key;
      if (last && !repeated && !(await ask(bookAnother(last)))) return;
      try {
        let booking = await book(order, repeated);
        if (repeated && booking.status === 'cancelled') {
          // The agent has found and cancelled it since.
          repeated = undefined;
          forget(order);
          booking = await book(order);
        }
        setIsBooked(true);
        void refreshBookings();
        const change = changeSinceShown(booking, order.price);
        const soFar = repeated ? await paymentSoFar(booking.id, {}) : 'pending';
        const payment = await payNow(booking, order.body, soFar, !change && isInFront());
        void refreshBookings();
        const texts = [change, outcomeText(payment, order.body.paymentMethod), repeated && SAME_BOOKING];
        // Only now does the agent know of the booking.
        whenInFront(() => {
          whenSeen(() => forget(order));
          showAlert(
            'Booking created',
            [`Reference ${booking.bookingReference}.`, ...texts].filter(Boolean).join(' '),
            [
              ...(repeated ? [{ text: 'Back to the form', onPress: () => setIsBooked(false) }] : []),
              { text: 'View booking', onPress: () => router.replace(`/(agent)/bookings/${booking.id}`) },
            ],
          );
        });
      } catch (failure) {
        const reason = readableError(failure, 'Failed to complete reservation.');
        const unsure = mayHaveArrived(failure) ? '\n\nIt may have been booked all the same.' : '';
        whenInFront(() => showAlert('Booking failed', reason + unsure));
      }
    });
  }

  const isBusy = isRunning || isBooked;
  return {
    isBusy,
    /** An attempt got no answer. */
    mayBeBooked: !isBusy && !!unanswered.value,
    /** What was sent last, while nobody knows whether it has been booked. */
    unansweredOrder: openOrder.value ?? null,
    submit,
  };
}
