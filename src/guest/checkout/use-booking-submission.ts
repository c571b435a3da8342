import { useQueryClient } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useMemo, useRef, useState } from 'react';
import { isUnanswered, mayHaveArrived } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Booking, OfferedPaymentOption } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { newBookingKey, paymentTypeOf } from '@/core/domain/bookings/order-rules';
import { useInFront } from '@/core/navigation/use-in-front';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { whenSeen } from '@/core/navigation/when-seen';
import { paymentSoFar, runCashfreePayment } from '@/core/payment/cashfree-payment';
import { accessProof, costsNothing, isPaid, type PaymentFinding } from '@/core/payment/payment-rules';
import { bookingAccessStorage } from '@/core/session/storage';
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

const DAY = 24 * 60 * 60_000;
const newKey = () => newBookingKey(Date.now(), Math.random());

/** Attempts to book one stay, with one key. One of them may have made the booking without the guest having been told. */
interface BookingAttempts {
  key: string;
  /** How they were to be paid; null when not all alike. */
  option: OfferedPaymentOption | null;
}

const isPaidOtherwise = (before: BookingAttempts | undefined, { paymentOption }: Order) =>
  before !== undefined && before.option !== paymentOption;

/**
 * Nobody is charged for what they haven't seen: a booking that isn't what was on the screen, or that attempts `before` have
 * made otherwise, is shown by the confirmation, which asks for its payment.
 */
async function payOnline(
  order: Order,
  booking: Booking,
  before: BookingAttempts | undefined,
  isInFront: () => boolean,
): Promise<PaymentFinding> {
  const proof = accessProof(booking.metadata.accessToken, guestEmail(order.details));
  const soFar = before ? await paymentSoFar(booking.id, proof) : 'pending';
  if (isPaid(soFar)) return soFar;
  if (costsNothing(booking)) return 'nothing_due';
  if (isPaidOtherwise(before, order) || (before && isForAnother(booking, order))) return soFar;
  const paymentType = paymentTypeOf(order.paymentOption);
  if (!paymentType) return 'not_required';
  if (soFar !== 'pending' || changeSinceShown(booking, order.price) || !isInFront()) return soFar;
  return runCashfreePayment({ bookingId: booking.id, holdId: order.hold.holdId, paymentType, proof });
}

/** Books, pays and leads to the confirmation, one attempt at a time. */
export function useBookingSubmission(userId: string, stay: CheckoutStay) {
  const cache = useQueryClient();
  const router = useRouter();
  const isInFront = useInFront();
  const whenInFront = useWhenInFront();
  const inventory = useInventoryHold({ ...stay, autoLock: true });
  // Kept beyond this visit: a guest who leaves after a lost reply and comes back must not book a second time.
  const target = useMemo<Target>(() => ['booking', ...Object.values(stay)], [stay]);
  const isUnfinished = useLastingState<BookingAttempts>(target).value !== undefined;
  const [visitKey, setVisitKey] = useState(newKey);
  const [isSubmitting, setSubmitting] = useState(false);
  // A second tap can come before the button is drawn as disabled.
  const isSending = useRef(false);

  async function book(order: Order, before: BookingAttempts | undefined): Promise<Booking> {
    const key = before?.key ?? visitKey;
    const attempts: BookingAttempts = {
      key,
      option: isPaidOtherwise(before, order) ? null : order.paymentOption,
    };
    inventory.lendToBooking();
    await keptAttempts.store(userId, target, attempts, DAY);
    let booking: Booking;
    try {
      booking = await bookingsService.createBooking(bookingPayload(order, key));
    } catch (failure) {
      if (mayHaveArrived(failure)) {
        void cache.invalidateQueries({ queryKey: ['bookings'] });
      } else {
        // That says nothing about the attempts before.
        if (!before) keptAttempts.drop(userId, target);
        inventory.takeBackFromBooking();
      }
      throw failure;
    }
    if (booking.status !== 'cancelled') return booking;
    // An attempt before had made it, and the guest has found and cancelled it since. The hold went with it.
    keptAttempts.drop(userId, target);
    setVisitKey(newKey());
    inventory.takeBackFromBooking();
    throw new Error('Your earlier booking of this stay was cancelled. Try again to book it anew.');
  }

  /** Gives what went wrong, or nothing once the booking is made. */
  async function submit(order: Order, hotelName: string | undefined): Promise<string | null> {
    if (isSending.current) return null;
    isSending.current = true;
    setSubmitting(true);
    try {
      const before = keptAttempts.get<BookingAttempts>(userId, target);
      const booking = await book(order, before);
      inventory.markConfirmed();
      await bookingAccessStorage.save(booking.bookingReference, booking.metadata.accessToken);
      void refreshBooking(cache, booking.id);
      const outcome = await payOnline(order, booking, before, isInFront);
      void refreshBooking(cache, booking.id);

      // The screen stays busy until the confirmation takes its place.
      whenInFront(() => {
        const params = bookingConfirmation(order, booking, hotelName, outcome);
        router.replace({ pathname: '/(guest)/booking/confirmation', params });
        // Only now does the guest see the booking.
        whenSeen(() => keptAttempts.drop(userId, target));
        const isFromEarlierVisit = before?.key !== visitKey;
        if (before && (isFromEarlierVisit || isForAnother(booking, order))) {
          // They may want another one, for friends.
          showAlert(
            'This stay is booked once',
            `Your attempts made one booking, for ${params.guestName}. If you want another one, book once more.`,
          );
        }
        if (outcome === 'unknown') showAlert(NOT_CONFIRMED.title, NOT_CONFIRMED.message);
        // Whoever pays at the hotel would learn it only there.
        const change = changeSinceShown(booking, order.price);
        if (change) showAlert(change.title, change.message);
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

  return { inventory, isSubmitting, mayBeBooked: !isSubmitting && isUnfinished, submit };
}
