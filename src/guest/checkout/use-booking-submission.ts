import { useQueryClient } from '@tanstack/react-query';
import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { apiStatus, isUnanswered, mayHaveArrived } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Booking, OfferedPaymentOption } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { newBookingKey, paymentTypeOf } from '@/core/domain/bookings/order-rules';
import type { InventoryHold } from '@/core/domain/hotels/inventory';
import { useReplaceWhenFocused } from '@/core/navigation/use-replace-when-focused';
import { whenSeen } from '@/core/navigation/when-seen';
import { paymentSoFar, runCashfreePayment } from '@/core/payment/cashfree-payment';
import { accessProof, costsNothing, isPaid, type PaymentFinding } from '@/core/payment/payment-rules';
import { bookingAccessStorage, type Unfinished } from '@/core/session/storage';
import { keptAttempts, type Target } from '@/core/write/kept-attempts';
import { useLastingState } from '@/core/write/use-lasting-state';
import { refreshBooking } from '@/guest/bookings/booking-queries';
import { NOT_CONFIRMED } from '@/guest/bookings/booking-rules';
import {
  bookingConfirmation,
  bookingPayload,
  changeSinceShown,
  guestEmail,
  type Order,
} from './booking-submission-rules';
import type { CheckoutStay } from './checkout-rules';
import { secondsUntil } from './hold-time';
import { useInventoryHold } from './use-inventory-hold';

/** A guest who gives up after a lost reply may have booked all the same. */
const SAFE_TO_REPEAT = 'Your stay may be booked already. Trying again will not book it twice.';

const BOOKED_BEFORE = {
  title: 'You had booked this stay already',
  message:
    'This is your earlier booking, and its payment has arrived. If you want another one, book once more.',
};

/** True also where the earlier attempt never arrived. */
const BOOKED_ONCE = {
  title: 'This stay is booked once',
  message:
    'Your earlier attempt, which got no answer, was for this same booking. If you want another one, book once more.',
};

const proofOf = (order: Order, booking: Booking) =>
  accessProof(booking.metadata.accessToken, guestEmail(order.details));

/** `earlier` attempts may have made the booking. It is paid as they were to be paid, and may have been by now: `soFar`. */
async function payOnline(
  order: Order,
  booking: Booking,
  earlier: OfferedPaymentOption[],
  soFar: PaymentFinding,
): Promise<PaymentFinding> {
  const isChosenAnew = earlier.some((option) => option !== order.paymentOption);
  if (isPaid(soFar)) return soFar;
  if (costsNothing(booking)) return 'nothing_due';
  if (isChosenAnew) return soFar;
  const paymentType = paymentTypeOf(order.paymentOption);
  if (!paymentType) return 'not_required';
  // Nobody is charged for what they haven't seen: the confirmation shows the booking's own total and asks for it.
  if (soFar !== 'pending' || changeSinceShown(booking, order.price)) return soFar;
  return runCashfreePayment({
    bookingId: booking.id,
    holdId: order.hold.holdId,
    paymentType,
    proof: proofOf(order, booking),
  });
}

/** Attempts to book one stay. One of them may have made the booking without the guest having been told. */
interface BookingAttempts extends Unfinished {
  /** How the attempts without an answer were to be paid. */
  options: OfferedPaymentOption[];
  /** The hold: the booking may have taken it. Until that is known no other is taken, which nobody would use. */
  details: InventoryHold[];
}

const DAY = 24 * 60 * 60_000;

/** Books, pays and leads to the confirmation, one attempt at a time. */
export function useBookingSubmission(userId: string, stay: CheckoutStay) {
  const cache = useQueryClient();
  const target = useMemo<Target>(() => ['booking', ...Object.values(stay)], [stay]);
  // Kept beyond this visit: a guest who leaves after a lost reply and comes back must not book a second time.
  const earlier = useLastingState<BookingAttempts>(target).value;
  const lentHold = earlier?.details[0] ?? null;
  const inventory = useInventoryHold({ ...stay, autoLock: true, lent: lentHold });
  const [visitKey] = useState(() => newBookingKey(Date.now(), Math.random()));
  const [isSubmitting, setSubmitting] = useState(false);
  const [confirmation, setConfirmation] = useState<Parameters<typeof useReplaceWhenFocused>[0]>(null);
  // A second tap can come before the button is drawn as disabled.
  const isSending = useRef(false);
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  useFocusEffect(
    useCallback(() => {
      // Only now does the guest see the booking.
      if (confirmation) whenSeen(() => keptAttempts.drop(userId, target));
    }, [confirmation, userId, target]),
  );
  useReplaceWhenFocused(confirmation);

  const keep = (attempts: BookingAttempts) => keptAttempts.store(userId, target, attempts, DAY);

  /** Also tells how the attempts before that may have made the booking were to be paid. */
  async function book(
    order: Order,
    freshKey?: string,
  ): Promise<{ booking: Booking; earlier: OfferedPaymentOption[] }> {
    const before = keptAttempts.get<BookingAttempts>(userId, target);
    const key = freshKey ?? before?.key ?? visitKey;
    const earlier = before?.options ?? [];
    inventory.lendToBooking();
    await keep({ key, options: [...new Set([...earlier, order.paymentOption])], details: [order.hold] });
    let booking: Booking;
    try {
      booking = await bookingsService.createBooking(bookingPayload(order, key));
    } catch (failure) {
      if (mayHaveArrived(failure)) {
        void cache.invalidateQueries({ queryKey: ['bookings'] });
      } else if (before && [401, 429].includes(apiStatus(failure) ?? 0)) {
        // A session that has ended or a limit on attempts says nothing about an attempt before.
        void keep(before);
      } else {
        if (before) void keep({ ...before, details: [] });
        else keptAttempts.drop(userId, target);
        const taken = inventory.takeBackFromBooking();
        const hold = secondsUntil(order.hold.expiresAt, Date.now()) === 0 && (await taken);
        if (hold) {
          // The hold of the attempts before has run out: that alone needs no second press. They are kept until then, as what is
          // refused may be a mistyped address. Most likely none of them arrived, so it is paid as chosen now, unless it has been.
          const { booking } = await book({ ...order, hold }, freshKey);
          return { booking, earlier: [order.paymentOption] };
        }
      }
      throw failure;
    }
    if (booking.status !== 'cancelled' || freshKey) return { booking, earlier };
    // An earlier attempt had made it, and the guest has found and cancelled it since. The hold went with it.
    keptAttempts.drop(userId, target);
    const hold = await inventory.acquireHold();
    if (!hold) throw new Error('Your earlier booking was cancelled, and the room could not be held again.');
    return book({ ...order, hold }, newBookingKey(Date.now(), Math.random()));
  }

  /** Gives what went wrong, or nothing once the booking is made. */
  async function submit(order: Order, hotelName: string | undefined): Promise<string | null> {
    if (isSending.current) return null;
    isSending.current = true;
    setSubmitting(true);
    try {
      const { booking, earlier } = await book(order);
      inventory.markConfirmed();
      await bookingAccessStorage.save(booking.bookingReference, booking.metadata.accessToken);
      void refreshBooking(cache, booking.id);
      if (!isOpen.current) return null;

      const isRepeat = earlier.length > 0;
      const hasLeftSince = isRepeat && keptAttempts.get<BookingAttempts>(userId, target)?.key !== visitKey;
      const soFar = isRepeat ? await paymentSoFar(booking.id, proofOf(order, booking)) : 'pending';
      const outcome = await payOnline(order, booking, earlier, soFar);
      void refreshBooking(cache, booking.id);
      if (isPaid(soFar)) showAlert(BOOKED_BEFORE.title, BOOKED_BEFORE.message);
      // Whoever has found that booking meanwhile may have wanted another, for friends, and would learn it at the hotel. Where
      // it was still to be paid online, there was none that was worth keeping.
      else if (hasLeftSince && ['not_required', 'nothing_due'].includes(outcome)) {
        showAlert(BOOKED_ONCE.title, BOOKED_ONCE.message);
      }
      if (outcome === 'unknown') showAlert(NOT_CONFIRMED.title, NOT_CONFIRMED.message);
      // Whoever pays at the hotel would learn it only there.
      const change = changeSinceShown(booking, order.price);
      if (change) showAlert(change.title, change.message);
      // The screen stays busy until the confirmation takes its place.
      setConfirmation({
        pathname: '/(guest)/booking/confirmation',
        params: bookingConfirmation(order, booking, hotelName, outcome),
      });
      return null;
    } catch (failure) {
      isSending.current = false;
      setSubmitting(false);
      const reason = readableError(failure, 'Booking submission failed. Please try again.');
      const mayBeBooked = isUnanswered(failure) && keptAttempts.get(userId, target) !== undefined;
      return mayBeBooked ? `${reason}\n${SAFE_TO_REPEAT}` : reason;
    }
  }

  return {
    inventory,
    /** Given to the next attempt, also when its time is over: the booking may have been made on it. */
    lentHold,
    isSubmitting,
    mayBeBooked: !isSubmitting && !!earlier,
    submit,
  };
}
