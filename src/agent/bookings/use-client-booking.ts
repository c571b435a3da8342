import { useRouter } from 'expo-router';
import { useState } from 'react';
import { apiStatus, mayHaveArrived } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { newBookingKey, paymentTypeOf } from '@/core/domain/bookings/order-rules';
import { instantOf } from '@/core/format/calendar';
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
  endingText,
  foundText,
  isAnothers,
  sentOrder,
  wasSent,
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

interface Made {
  booking: Booking;
  /** The attempts before it under the same key: one of them may have made it. */
  before?: Attempts;
}

/** Soon after an attempt, whatever the form says may be the same order, corrected. Later, another client's is another. */
function isLastClients({ booking, before }: Made, { body }: ClientOrder): boolean {
  const { details = [], sentAt = Date.now() } = before ?? {};
  return Date.now() - sentAt > HOUR && isAnothers(booking, body, details);
}

/** Whether the attempts before never arrived. Long after them, the time at which the booking was made tells. */
function isOfThisPress({ booking, before }: Made): boolean {
  const now = Date.now();
  const { sentAt = now } = before ?? {};
  const madeAt = instantOf(booking.createdAt ?? '') ?? 0;
  // The phone's clock can be wrong by less than half of that time.
  return now - sentAt > HOUR && madeAt > (sentAt + now) / 2;
}

/** Books, pays and leads to the booking, one attempt at a time. The form stays editable after a lost reply. */
export function useClientBooking() {
  const router = useRouter();
  /** Never one under which a booking may have been made: that key belongs to `attempts`. */
  const [unusedKey, setUnusedKey] = useState(newKey);
  const [openedAt] = useState(Date.now);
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

  async function book(order: ClientOrder): Promise<Made> {
    const before = attempts.now();
    const openBefore = openOrder.now();
    const key = before?.key ?? unusedKey;
    const sent = sentOrder(order.body);
    openOrder.set(order);
    await keep({ key, details: [...without(before?.details ?? [], sent), sent], sentAt: Date.now() });
    let booking: Booking;
    try {
      booking = await bookingsService.createBooking({ ...order.body, idempotencyKey: key });
    } catch (failure) {
      if (mayHaveArrived(failure)) {
        setUnusedKey(newKey());
        void refreshBookings();
      } else {
        // What was sent before can still arrive. A limit on attempts, or a session that has ended, says nothing about it.
        const saysNothing = [401, 429].includes(apiStatus(failure) ?? 0);
        openOrder.set(saysNothing ? openBefore : undefined);
        if (before) void keep(before);
        else attempts.set(undefined);
      }
      throw failure;
    }
    if (booking.status !== 'cancelled' || !before) return { booking, before };
    // An earlier attempt had made it, and the agent has found and cancelled it since.
    forget();
    return book(order);
  }

  /** Only now does the agent know of the booking. */
  function tell({ id, bookingReference }: Booking, title: string, text: string, canGoOn: boolean) {
    whenInFront(() => {
      whenSeen(forget);
      setUnusedKey(newKey());
      showAlert(title, `Reference ${bookingReference}. ${text}`, [
        ...(canGoOn ? [{ text: 'Back to the form', onPress: () => setIsBooked(false) }] : []),
        { text: 'View booking', onPress: () => router.replace(`/(agent)/bookings/${id}`) },
      ]);
    });
  }

  function submit(order: ClientOrder) {
    run(async () => {
      let found = '';
      try {
        const first = await book(order);
        if (isLastClients(first, order)) {
          found = foundText(first.booking);
          forget();
        }
        const made = found ? await book(order) : first;
        const { booking, before } = made;
        setIsBooked(true);
        void refreshBookings();
        const mayBeEarlier = !!before && !isOfThisPress(made);
        const booked = whatWasBooked(booking, order, mayBeEarlier ? before.details : null);
        // An attempt before may have made it, and it may have been paid since.
        const soFar = before ? await paymentSoFar(booking.id, {}) : 'pending';
        const payment =
          booked === 'as confirmed' ? await payNow(booking, order.body, isInFront(), soFar) : soFar;
        void refreshBookings();
        const { title, text, canGoOn } = endingText(booking, order, {
          booked,
          wasPaid: isPaid(soFar),
          payment,
          hasLeftSince: !!before && (before.sentAt ?? 0) < openedAt && wasSent(order.body, before.details),
        });
        tell(booking, title, [text, found].filter(Boolean).join(' '), canGoOn);
      } catch (failure) {
        const reason = readableError(failure, 'Failed to complete reservation.');
        const unsure = mayHaveArrived(failure) && 'It may have been booked all the same.';
        whenInFront(() => showAlert('Booking failed', [reason, unsure, found].filter(Boolean).join('\n\n')));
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
