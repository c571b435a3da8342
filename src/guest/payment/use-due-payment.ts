import { useIsMutating, useMutation, useQueryClient, type QueryClient } from '@tanstack/react-query';
import { apiError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import type { Booking, BookingPaymentStatus } from '@/core/domain/bookings/booking';
import {
  paymentsService,
  type BookingAccessProof,
  type PaymentType,
} from '@/core/domain/bookings/payments-service';
import { runCashfreePayment } from '@/core/payment/cashfree-payment';
import {
  duePaymentType,
  isSamePayment,
  type NextPayment,
  type PaymentOutcome,
} from '@/core/payment/payment-rules';
import { readNow } from '@/core/query/read-now';
import type { Reading } from '@/core/query/reading';
import { forgetPaymentStatus, paymentStatusQuery, refreshBooking } from '@/guest/bookings/booking-queries';

interface DuePayment {
  bookingId: string;
  /** Read again before any money is asked for: it may have been cancelled on another device, or by the hotel. */
  booking: Reading<Booking>;
  proof: BookingAccessProof;
  /**
   * The payment that the screen completes, taken also while its amount could not be read. Such a screen never charges
   * the balance, which it calls payable at the hotel.
   */
  completes?: PaymentType;
  onOutcome: (outcome: PaymentOutcome) => void;
}

/** Why no payment was started, for the guest to read. */
interface Refusal {
  title: string;
  message: string;
}

const NOTHING_DUE: Refusal = {
  title: 'Nothing to pay now',
  message: 'No payment is due on this booking, so no new payment was started.',
};

const REST_DUE_LATER: Refusal = {
  title: 'Nothing to pay now',
  message: 'The rest is due at the hotel, so no new payment was started.',
};

const CANCELLED: Refusal = {
  title: 'This booking was cancelled',
  message: 'It needs no payment any more, so none was started.',
};

const UNREAD: Refusal = {
  title: 'Payment not started',
  message: 'We could not check your booking. Please try again in a moment.',
};

const AMOUNT_CHANGED: Refusal = {
  title: 'The amount due has changed',
  message: 'Your booking was updated in the meantime. Please check what is due now before you pay.',
};

/** Pays what is due on a booking that exists already, one payment at a time on whichever screens show it. */
export function useDuePayment({ bookingId, booking, proof, completes, onOutcome }: DuePayment) {
  const cache = useQueryClient();
  const mutationKey = ['due-payment', bookingId];
  const isPaying = useIsMutating({ mutationKey }) > 0;
  const { mutate } = useMutation({
    mutationKey,
    mutationFn: async (shown: NextPayment | undefined) => {
      const [due, now] = await Promise.all([
        paymentDue(cache, bookingId, proof, shown, completes),
        readNow(booking).catch(() => null),
      ]);
      // What is left of its price can still be called due.
      if (now?.status === 'cancelled') return CANCELLED;
      if (typeof due !== 'string') return due;
      return now ? runCashfreePayment({ bookingId, paymentType: due, proof }) : UNREAD;
    },
    onSuccess: (result) => {
      if (typeof result === 'string') {
        // The screens say of both that it isn't confirmed, and not to pay twice.
        const outcome = result === 'unknown' ? 'pending' : result;
        if (outcome !== 'pending') forgetPaymentStatus(cache, bookingId);
        onOutcome(outcome);
      } else showAlert(result.title, result.message);
    },
    onSettled: () => {
      void refreshBooking(cache, bookingId);
    },
  });

  /** Takes the payment whose amount the guest has been shown, if any was. */
  function pay(shown: NextPayment | null | undefined) {
    // Asked of the cache and not of the last drawing, which a second tap can precede.
    if (cache.isMutating({ mutationKey }) === 0) mutate(shown ?? undefined);
  }

  return { isPaying, pay };
}

/** The guest may have finished an earlier payment after the app gave up waiting, so the state is read first. */
async function paymentDue(
  cache: QueryClient,
  bookingId: string,
  proof: BookingAccessProof,
  shown: NextPayment | undefined,
  completes: PaymentType | undefined,
): Promise<PaymentType | Refusal> {
  let state: BookingPaymentStatus;
  try {
    // Not through the cache, which would hand out the reply to a request that is already on its way.
    state = await paymentsService.getBookingPaymentStatus(bookingId, proof);
  } catch (failure) {
    return {
      title: 'Payment not started',
      message: `We could not check what is due on your booking. ${apiError(failure)}`,
    };
  }
  cache.setQueryData(paymentStatusQuery(bookingId, proof.guestEmail, proof.accessToken).queryKey, state);

  const { nextPayment } = state;
  const paymentType = duePaymentType(state, completes);
  if (!paymentType) return NOTHING_DUE;
  if (completes && paymentType === 'balance') return REST_DUE_LATER;
  const isAsShown = shown ? !nextPayment || isSamePayment(nextPayment, shown) : paymentType === completes;
  return isAsShown ? paymentType : AMOUNT_CHANGED;
}
