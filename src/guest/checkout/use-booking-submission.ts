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
  isForAnother,
  type Order,
} from './booking-submission-rules';
import type { CheckoutStay } from './checkout-rules';
import { useInventoryHold } from './use-inventory-hold';

/** A guest who gives up after a lost reply may have booked all the same. */
const SAFE_TO_REPEAT = 'Your stay may be booked already. Trying again will not book it twice.';

const proofOf = (order: Order, booking: Booking) =>
  accessProof(booking.metadata.accessToken, guestEmail(order.details));

/** An attempt `before` can have made the booking: it is paid as that one was to be paid, and may have been by now. */
async function payOnline(order: Order, booking: Booking, before?: BookingAttempts): Promise<PaymentFinding> {
  const soFar = before ? await paymentSoFar(booking.id, proofOf(order, booking)) : 'pending';
  if (isPaid(soFar)) return soFar;
  if (costsNothing(booking)) return 'nothing_due';
  // It isn't what the guest asks for now: the confirmation shows it, and asks for its payment.
  if (before && (before.option !== order.paymentOption || isForAnother(booking, order))) return soFar;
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
  /** How the first of them was to be paid. */
  option: OfferedPaymentOption;
  /** The hold: the booking may have taken it. Until that is known no other is taken, which nobody would use. */
  details: InventoryHold[];
}

const DAY = 24 * 60 * 60_000;
const newKey = () => newBookingKey(Date.now(), Math.random());

/** Books, pays and leads to the confirmation, one attempt at a time. */
export function useBookingSubmission(userId: string, stay: CheckoutStay) {
  const cache = useQueryClient();
  const target = useMemo<Target>(() => ['booking', ...Object.values(stay)], [stay]);
  // Kept beyond this visit: a guest who leaves after a lost reply and comes back must not book a second time.
  const earlier = useLastingState<BookingAttempts>(target).value;
  const lentHold = earlier?.details[0] ?? null;
  const inventory = useInventoryHold({ ...stay, autoLock: true, lent: lentHold });
  const [visitKey, setVisitKey] = useState(newKey);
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

  /** `before` are the attempts that may have made the booking earlier. */
  async function book(order: Order): Promise<{ booking: Booking; before?: BookingAttempts }> {
    const before = keptAttempts.get<BookingAttempts>(userId, target);
    const key = before?.key ?? visitKey;
    inventory.lendToBooking();
    await keep({ key, option: before?.option ?? order.paymentOption, details: [order.hold] });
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
        inventory.takeBackFromBooking();
      }
      throw failure;
    }
    if (booking.status === 'cancelled') {
      // An attempt before had made it, and the guest has found and cancelled it since. The hold went with it.
      keptAttempts.drop(userId, target);
      setVisitKey(newKey());
      inventory.takeBackFromBooking();
      throw new Error('Your earlier booking of this stay was cancelled. Try again to book it anew.');
    }
    return { booking, before };
  }

  /** Gives what went wrong, or nothing once the booking is made. */
  async function submit(order: Order, hotelName: string | undefined): Promise<string | null> {
    if (isSending.current) return null;
    isSending.current = true;
    setSubmitting(true);
    try {
      const { booking, before } = await book(order);
      inventory.markConfirmed();
      await bookingAccessStorage.save(booking.bookingReference, booking.metadata.accessToken);
      void refreshBooking(cache, booking.id);
      if (!isOpen.current) return null;

      const outcome = await payOnline(order, booking, before);
      void refreshBooking(cache, booking.id);
      const params = bookingConfirmation(order, booking, hotelName, outcome);
      // Whoever has found their first booking meanwhile may want another one, for friends.
      if (before && before.key !== visitKey) {
        showAlert(
          'This stay is booked once',
          `Your attempts made one booking, for ${params.guestName}. If you want another one, book once more.`,
        );
      }
      if (outcome === 'unknown') showAlert(NOT_CONFIRMED.title, NOT_CONFIRMED.message);
      // Whoever pays at the hotel would learn it only there.
      const change = changeSinceShown(booking, order.price);
      if (change) showAlert(change.title, change.message);
      // The screen stays busy until the confirmation takes its place.
      setConfirmation({ pathname: '/(guest)/booking/confirmation', params });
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
