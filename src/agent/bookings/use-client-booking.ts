import { useRouter } from 'expo-router';
import { useState } from 'react';
import { apiStatus, mayHaveArrived } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import {
  changedTerms,
  newBookingKey,
  paymentTypeOf,
  wasMadeLongAgo,
} from '@/core/domain/bookings/order-rules';
import { useInFront } from '@/core/navigation/use-in-front';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { whenSeen } from '@/core/navigation/when-seen';
import { paymentSoFar, runCashfreePayment } from '@/core/payment/cashfree-payment';
import { costsNothing, isPaid, type PaymentFinding } from '@/core/payment/payment-rules';
import { useAuth } from '@/core/session/session-provider';
import type { Unfinished } from '@/core/session/storage';
import { keptAttempts } from '@/core/write/kept-attempts';
import { useLastingState } from '@/core/write/use-lasting-state';
import { useSingleTask } from '@/core/write/use-single-task';
import { refreshBookings } from '../agent-queries';
import {
  isSameArrival,
  outcomeText,
  paymentSoFarText,
  sentOrder,
  whatWasBooked,
  without,
  type ClientOrder,
  type SentOrder,
} from './client-order-rules';

/** Attempts under one key, of which at most one can have made a booking that the agent has not been told of. */
interface Attempts extends Unfinished {
  details: SentOrder[];
  /** When the last one was. An older version of the app has not stored it. */
  sentAt?: number;
}

const ATTEMPTS = ['agent-booking'];
const HOUR = 60 * 60_000;
const DAY = 24 * HOUR;
const newKey = () => newBookingKey(Date.now(), Math.random(), 'agent');

async function payNow(
  booking: Booking,
  body: ClientOrder['body'],
  isInFront: boolean,
  soFar: PaymentFinding,
): Promise<PaymentFinding> {
  if (isPaid(soFar)) return soFar;
  if (costsNothing(booking)) return 'nothing_due';
  const paymentType = paymentTypeOf(body.paymentOption);
  if (!paymentType) return 'not_required';
  if (body.paymentMethod === 'bank_transfer') return 'pending';
  if (soFar !== 'pending' || !isInFront) return soFar;
  return runCashfreePayment({ bookingId: booking.id, paymentType, proof: {} });
}

/** Soon after an attempt, whatever the form says may be the same order, corrected. Later, another client's is another. */
const isAnother = ({ details, sentAt = Date.now() }: Attempts, order: SentOrder) =>
  Date.now() - sentAt > HOUR && details.length > 0 && !details.some((one) => isSameArrival(one, order));

/** Books, pays and leads to the booking, one attempt at a time. The form stays editable after a lost reply. */
export function useClientBooking() {
  const router = useRouter();
  const [visitKey, setVisitKey] = useState(newKey);
  const [isBooked, setIsBooked] = useState(false);
  // Kept beyond this visit: an agent who leaves after a lost reply and comes back must not book a second time.
  const attempts = useLastingState<Attempts>(ATTEMPTS);
  /** The last one that got no answer, as long as it can be repeated as it was. */
  const openOrder = useLastingState<ClientOrder>(['agent-booking', 'order']);
  const userId = useAuth().user?.id ?? '';
  const { run, isRunning } = useSingleTask();
  const isInFront = useInFront();
  const whenInFront = useWhenInFront();
  useStayWhile(isRunning);

  const keep = (sent: Attempts) => keptAttempts.store(userId, ATTEMPTS, sent, DAY);
  function forget() {
    attempts.set(undefined);
    openOrder.set(undefined);
  }

  /** Also gives the orders that were sent before under the same key. */
  async function book(
    order: ClientOrder,
    freshKey = visitKey,
  ): Promise<{ booking: Booking; unanswered: SentOrder[] | null }> {
    const before = attempts.now();
    const openBefore = openOrder.now();
    const key = before?.key ?? freshKey;
    const sent = sentOrder(order.body);
    if (before && isAnother(before, sent)) {
      forget();
      return book(order, newKey());
    }
    openOrder.set(order);
    await keep({ key, details: [...without(before?.details ?? [], sent), sent], sentAt: Date.now() });
    let booking: Booking;
    try {
      booking = await bookingsService.createBooking({ ...order.body, idempotencyKey: key });
    } catch (failure) {
      if (mayHaveArrived(failure)) void refreshBookings();
      else {
        // What was sent before can still arrive. A limit on attempts, or a session that has ended, says nothing about it.
        const saysNothing = [401, 429].includes(apiStatus(failure) ?? 0);
        openOrder.set(saysNothing ? openBefore : undefined);
        if (before) void keep(before);
        else attempts.set(undefined);
      }
      throw failure;
    }
    if (booking.status !== 'cancelled' || !before) return { booking, unanswered: before?.details ?? null };
    // An earlier attempt had made it, and the agent has found and cancelled it since.
    forget();
    return book(order, newKey());
  }

  /** Only now does the agent know of the booking. */
  function tell(title: string, { id, bookingReference }: Booking, text: string, canGoOn = false) {
    whenInFront(() => {
      whenSeen(forget);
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
        const isOld = !!unanswered && wasMadeLongAgo(booking, Date.now());
        // An attempt before may have made it, and it may have been paid since.
        const soFar = unanswered ? await paymentSoFar(booking.id, {}) : 'pending';
        const tellCreated = (text: string) =>
          isOld || isPaid(soFar)
            ? tell(
                'You had made this booking already',
                booking,
                `${text} If you want another one, go back to the form and confirm again.`,
                true,
              )
            : tell('Booking created', booking, text);
        if (booked === 'an earlier order') {
          tell(
            'An earlier attempt went through',
            booking,
            `It got no answer at the time. What you changed since is not in this booking. ${paymentSoFarText(soFar)}`,
            true,
          );
        } else if (booked !== 'as confirmed') {
          const terms = changedTerms(booking, order.price);
          const what = booked === 'at another price' ? 'price has' : 'cancellation terms have';
          const newTerms = terms ? ` It is booked on these terms: ${terms}` : '';
          tellCreated(
            `Its ${what} changed in the meantime. ${paymentSoFarText(soFar)}${newTerms} Please check it${isPaid(soFar) ? '' : ' before you pay'}.`,
          );
        } else {
          const outcome = await payNow(booking, body, isInFront(), soFar);
          void refreshBookings();
          tellCreated(outcomeText(outcome, body.paymentMethod));
        }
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
    mayBeBooked: !isBusy && !!attempts.value,
    /** What was sent last, while nobody knows whether it has been booked. */
    unansweredOrder: openOrder.value ?? null,
    submit,
  };
}
