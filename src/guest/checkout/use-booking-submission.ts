import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import type { Booking, OfferedPaymentOption } from '@/core/domain/booking';
import { bookingsService } from '@/core/domain/bookings-service';
import { paymentsService } from '@/core/domain/payments-service';
import { apiStatus } from '@/core/format/api-error';
import { useReplaceWhenFocused } from '@/core/navigation/use-replace-when-focused';
import { bookingAccessStorage } from '@/core/session/storage';
import { refreshBooking } from '@/guest/bookings/booking-queries';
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
import { accessProof, type PaymentOutcome } from '@/guest/payment/payment-rules';
import type { useInventoryHold } from './use-inventory-hold';

type Hold = Pick<
  ReturnType<typeof useInventoryHold>,
  'lendToBooking' | 'takeBackFromBooking' | 'markConfirmed'
>;

const proofOf = (order: Order, booking: Booking) =>
  accessProof(booking.metadata?.accessToken, guestEmail(order.details));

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

/** Starts no payment: the platform says whether the booking waits for one. */
async function outcomeSoFar(order: Order, booking: Booking): Promise<PaymentOutcome> {
  try {
    const { nextPayment } = await paymentsService.getBookingPaymentStatus(
      booking.id,
      proofOf(order, booking),
    );
    return nextPayment && nextPayment.stage !== 'balance' ? 'pending' : 'not_required';
  } catch {
    return 'pending';
  }
}

/** Books, pays and leads to the confirmation, one attempt at a time. */
export function useBookingSubmission(hold: Hold) {
  const cache = useQueryClient();
  const [idempotencyKey] = useState(() => newBookingKey(Date.now(), Math.random()));
  const [isSubmitting, setSubmitting] = useState(false);
  const [confirmation, setConfirmation] = useState<Parameters<typeof useReplaceWhenFocused>[0]>(null);
  // A second tap can come before the button is drawn as disabled.
  const isSending = useRef(false);
  /** How the attempts without a clear answer were to be paid. One of them may have made the booking. */
  const unanswered = useRef(new Set<OfferedPaymentOption>());
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  useReplaceWhenFocused(confirmation);

  async function book(order: Order): Promise<Booking> {
    hold.lendToBooking();
    try {
      return await bookingsService.createBooking(bookingPayload(order, idempotencyKey));
    } catch (failure) {
      const status = apiStatus(failure);
      if (status && status < 500) {
        hold.takeBackFromBooking();
      } else {
        unanswered.current.add(order.paymentOption);
        void cache.invalidateQueries({ queryKey: ['bookings'] });
      }
      throw failure;
    }
  }

  /** Gives what went wrong, or nothing once the booking is made. */
  async function submit(order: Order, hotelName: string | undefined): Promise<string | null> {
    if (isSending.current) return null;
    isSending.current = true;
    setSubmitting(true);
    try {
      const booking = await book(order);
      hold.markConfirmed();
      await bookingAccessStorage.save(booking.bookingReference, booking.metadata?.accessToken ?? '');
      void refreshBooking(cache, booking.id);
      if (!isOpen.current) return null;

      const isPaidAsChosen = [...unanswered.current].every((option) => option === order.paymentOption);
      const outcome = await (isPaidAsChosen ? payOnline : outcomeSoFar)(order, booking);
      void refreshBooking(cache, booking.id);
      // The screen stays busy until the confirmation takes its place.
      setConfirmation({
        pathname: '/(guest)/booking/confirmation',
        params: bookingConfirmation(order, booking, hotelName, outcome),
      });
      return null;
    } catch (failure) {
      isSending.current = false;
      setSubmitting(false);
      return readableError(failure, 'Booking submission failed. Please try again.');
    }
  }

  return { isSubmitting, submit };
}
