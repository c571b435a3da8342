import { useQueryClient } from '@tanstack/react-query';
import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import type { Booking, OfferedPaymentOption } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { paymentsService } from '@/core/domain/bookings/payments-service';
import type { InventoryHold } from '@/core/domain/hotels/inventory';
import { apiStatus, isUnanswered, mayHaveArrived } from '@/core/format/api-error';
import { formatCurrency } from '@/core/format/currency';
import { useReplaceWhenFocused } from '@/core/navigation/use-replace-when-focused';
import { bookingAccessStorage } from '@/core/session/storage';
import { keptAttempts, type Target } from '@/core/write/kept-attempts';
import { useKept } from '@/core/write/use-kept';
import { refreshBooking } from '@/guest/bookings/booking-queries';
import { currentOutcome } from '@/guest/bookings/booking-rules';
import {
  bookingConfirmation,
  bookingPayload,
  costsWhatWasShown,
  guestEmail,
  newBookingKey,
  paymentTypeOf,
  type Order,
} from './booking-submission-rules';
import { runCashfreePayment } from '@/guest/payment/cashfree-payment';
import { readableError } from '@/core/format/readable-error';
import { priceTotal } from '@/guest/payment/payment-choice-rules';
import { accessProof, type PaymentOutcome } from '@/guest/payment/payment-rules';
import type { CheckoutStay } from './checkout-rules';
import { useInventoryHold } from './use-inventory-hold';

/** A guest who gives up after a lost reply may have booked all the same. */
const SAFE_TO_REPEAT = 'Your stay may be booked already. Trying again will not book it twice.';

const proofOf = (order: Order, booking: Booking) =>
  accessProof(booking.metadata.accessToken, guestEmail(order.details));

async function payOnline(order: Order, booking: Booking): Promise<PaymentOutcome> {
  const paymentType = paymentTypeOf(order.paymentOption);
  if (!paymentType) return 'not_required';
  // Nobody is charged what they haven't seen: the confirmation shows the booking's own total and asks for it.
  if (!costsWhatWasShown(booking, order.price)) return 'pending';
  return runCashfreePayment({
    bookingId: booking.id,
    holdId: order.hold.holdId,
    paymentType,
    proof: proofOf(order, booking),
  });
}

/** Starts no payment: the platform says whether the booking waits for one or has got it. */
async function outcomeSoFar(order: Order, booking: Booking): Promise<PaymentOutcome> {
  try {
    const state = await paymentsService.getBookingPaymentStatus(booking.id, proofOf(order, booking));
    return currentOutcome('pending', state);
  } catch {
    return 'pending';
  }
}

/** Whoever pays at the hotel would learn it only there. */
function tellNewPrice({ totalAmount, currency }: Booking, { price }: Order): void {
  const shown = formatCurrency(priceTotal(price), price.currency || 'INR');
  showAlert(
    'The price has changed',
    `Your stay was booked for ${formatCurrency(totalAmount, currency || 'INR')}, not for ${shown}. If that doesn’t suit you, you can cancel it in My Bookings.`,
  );
}

/** Attempts to book one stay. One of them may have made the booking without the guest having been told. */
interface BookingAttempts {
  idempotencyKey: string;
  /** How the attempts without an answer were to be paid. */
  unanswered: OfferedPaymentOption[];
  /** The booking may have taken it. Until that is known no other is taken, which nobody would use. */
  hold: InventoryHold | null;
}

/** Books, pays and leads to the confirmation, one attempt at a time. */
export function useBookingSubmission(userId: string, stay: CheckoutStay) {
  const cache = useQueryClient();
  const target = useMemo<Target>(() => ['booking', JSON.stringify(stay)], [stay]);
  // Kept beyond this visit: a guest who leaves after a lost reply and comes back must not book a second time.
  const earlier = useKept<BookingAttempts>(target).value;
  const inventory = useInventoryHold({ ...stay, autoLock: true, lent: earlier?.hold });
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
      if (confirmation) keptAttempts.drop(userId, target);
    }, [confirmation, userId, target]),
  );
  useReplaceWhenFocused(confirmation);

  /** Also tells how the attempts that may have made the booking were to be paid. */
  async function book(
    order: Order,
    freshKey?: string,
  ): Promise<{ booking: Booking; options: OfferedPaymentOption[] }> {
    const before = keptAttempts.get<BookingAttempts>(userId, target);
    const idempotencyKey = freshKey ?? before?.idempotencyKey ?? visitKey;
    const options = [...(before?.unanswered ?? []), order.paymentOption];
    const attempts: BookingAttempts = { idempotencyKey, unanswered: options, hold: order.hold };
    keptAttempts.keep(userId, target, attempts);
    inventory.lendToBooking();
    let booking: Booking;
    try {
      booking = await bookingsService.createBooking(bookingPayload(order, idempotencyKey));
    } catch (failure) {
      if (mayHaveArrived(failure)) {
        void cache.invalidateQueries({ queryKey: ['bookings'] });
      } else if (before && [401, 429].includes(apiStatus(failure) ?? 0)) {
        // A session that has ended or a limit on attempts says nothing about an attempt before.
        keptAttempts.keep(userId, target, before);
      } else {
        if (before) keptAttempts.keep<BookingAttempts>(userId, target, { ...before, hold: null });
        else keptAttempts.drop(userId, target);
        inventory.takeBackFromBooking();
      }
      throw failure;
    }
    if (booking.status !== 'cancelled' || freshKey) return { booking, options };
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
      const { booking, options } = await book(order);
      inventory.markConfirmed();
      await bookingAccessStorage.save(booking.bookingReference, booking.metadata.accessToken);
      void refreshBooking(cache, booking.id);
      if (!isOpen.current) return null;

      const isPaidAsChosen = options.every((option) => option === order.paymentOption);
      const outcome = await (isPaidAsChosen ? payOnline : outcomeSoFar)(order, booking);
      void refreshBooking(cache, booking.id);
      if (!costsWhatWasShown(booking, order.price)) tellNewPrice(booking, order);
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
    lentHold: earlier?.hold ?? null,
    isSubmitting,
    mayBeBooked: !isSubmitting && !!earlier,
    submit,
  };
}
