import { useIsMutating, useMutation, useQueryClient, type QueryClient } from '@tanstack/react-query';
import { showAlert } from '@/core/device/alert';
import type { BookingPaymentStatus } from '@/core/domain/booking';
import { paymentsService, type BookingAccessProof, type PaymentType } from '@/core/domain/payments-service';
import { paymentStatusQuery, refreshBooking } from './booking-queries';
import { paymentUnderWay, runCashfreePayment } from './cashfree-payment';
import { isSamePayment, paymentTypeOf, type NextPayment, type PaymentOutcome } from './payment-rules';

interface DuePayment {
  bookingId: string;
  proof: BookingAccessProof;
  /** What to pay when the platform does not say what is due next; without it, nothing is paid then. */
  defaultType?: PaymentType;
  onOutcome: (outcome: PaymentOutcome) => void;
}

const NOT_STARTED = {
  nothing_due: {
    title: 'Nothing to pay now',
    message: 'No payment is due on this booking, so no new payment was started.',
  },
  amount_changed: {
    title: 'The amount due has changed',
    message: 'Your booking was updated in the meantime. Please check what is due now before you pay.',
  },
  unchecked: {
    title: 'Payment not started',
    message: 'We could not check what is due on your booking. Check your connection and try again.',
  },
};

type Result = { outcome: PaymentOutcome } | { notStarted: keyof typeof NOT_STARTED };

/** Pays what is due on a booking that exists already, one payment at a time on whichever screens show it. */
export function useDuePayment({ bookingId, proof, defaultType, onOutcome }: DuePayment) {
  const cache = useQueryClient();
  const mutationKey = ['due-payment', bookingId];
  const isPaying = useIsMutating({ mutationKey }) > 0;
  const { mutate } = useMutation({
    mutationKey,
    // Without a connection a payment fails now. It must never wait and start by itself later.
    networkMode: 'always',
    mutationFn: (shown: NextPayment | undefined) => payWhatIsDue(cache, bookingId, proof, shown, defaultType),
    onSuccess: (result) => {
      if ('outcome' in result) return onOutcome(result.outcome);
      const { title, message } = NOT_STARTED[result.notStarted];
      showAlert(title, message);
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
async function payWhatIsDue(
  cache: QueryClient,
  bookingId: string,
  proof: BookingAccessProof,
  shown: NextPayment | undefined,
  defaultType: PaymentType | undefined,
): Promise<Result> {
  const underWay = paymentUnderWay(bookingId);
  if (underWay) return { outcome: await underWay };

  let state: BookingPaymentStatus;
  try {
    // Not through the cache, which would hand out the reply to a request that is already on its way.
    state = await paymentsService.getBookingPaymentStatus(bookingId, proof);
  } catch {
    return { notStarted: 'unchecked' };
  }
  const { queryKey } = paymentStatusQuery(bookingId, proof.guestEmail, proof.accessToken);
  cache.setQueryData(queryKey, state);

  const next = state.nextPayment;
  if (next && shown && !isSamePayment(next, shown)) return { notStarted: 'amount_changed' };
  const paymentType = next ? paymentTypeOf(next) : next === undefined && defaultType;
  if (!paymentType) return { notStarted: 'nothing_due' };
  return { outcome: await runCashfreePayment({ bookingId, paymentType, proof }) };
}
