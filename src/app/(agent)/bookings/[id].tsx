import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { bookingQuery, refreshBookings } from '@/agent/agent-queries';
import { GuestsCard, PriceCard, PropertyCard, StatusCard, TermsCard } from '@/agent/bookings/booking-facts';
import { confirmationText } from '@/agent/bookings/booking-rules';
import { termsLine } from '@/agent/bookings/cancellation-terms-rules';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { shareText } from '@/core/device/links';
import type { Booking } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { unbrokenCode } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Check } from '@/core/query/agreed';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useRecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { PaymentCard } from '@/guest/bookings/booking-detail-cards';
import { paymentStatusQuery } from '@/guest/bookings/booking-queries';
import { canCancel } from '@/guest/bookings/booking-rules';
import { useDuePayment } from '@/guest/payment/use-due-payment';
import { CancelSheet } from '@/reservations/bookings/cancel-sheet';

export default function AgentBookingDetailScreen() {
  const { id = '' } = useRouteTexts();
  const query = useCurrentQuery(bookingQuery(id));
  const payment = useCurrentQuery(paymentStatusQuery(id));
  const write = useRecordWrite(id, query, refreshBookings);
  const [isCancelling, setIsCancelling] = useState(false);
  const { isPaying, pay } = useDuePayment({
    bookingId: id,
    booking: query,
    proof: {},
    onOutcome(outcome) {
      void refreshBookings();
      if (outcome === 'pending') {
        showAlert(
          'Payment not confirmed',
          'We could not confirm your payment. If money was deducted it will show here shortly — please do not pay twice.',
        );
      } else showAlert('Payment received', 'Your payment has been verified.');
    },
  });
  useStayWhile(write.isSending || isPaying);
  const booking = query.data;

  async function handleShareVoucher({ bookingReference, ...stay }: Booking) {
    try {
      await shareText({ message: confirmationText({ bookingReference, ...stay }) });
    } catch {
      showAlert('Booking Reference', `#${bookingReference}`);
    }
  }

  function handleConfirmCancel(reason: string, check: Check) {
    write.run(() => bookingsService.cancel(id, reason), {
      check,
      failed: (failure) => readableError(failure, 'Could not cancel booking.'),
      isDone: ({ status }) => status === 'cancelled',
      onDone() {
        setIsCancelling(false);
        void payment.refetch();
        const reference = booking?.bookingReference ?? '';
        showAlert('Booking Cancelled', `Reservation #${reference} has been cancelled successfully.`);
      },
    });
  }

  return (
    <OpsScreen
      title={booking ? `Booking #${unbrokenCode(booking.bookingReference)}` : 'Reservation Detail'}
      subtitle={booking && (booking.hotel.name || 'Reservation Detail')}
      rightAction={
        booking && (
          <Button title="Share" variant="secondary" size="sm" onPress={() => handleShareVoucher(booking)} />
        )
      }
      notice={
        <>
          {!isCancelling && <WriteNotice write={write} />}
          {refreshFailure(query, 'Could not refresh this booking')}
        </>
      }
      {...usePull(query.refetch, payment.refetch)}
    >
      <Loaded
        query={query}
        failed="Could not load this booking"
        loading="Loading reservation details..."
        quiet
      >
        {(stay) => (
          <View style={styles.cards}>
            <StatusCard booking={stay} />
            <PropertyCard booking={stay} />
            <GuestsCard booking={stay} />
            <TermsCard booking={stay} />
            <PriceCard booking={stay} />
            <Loaded query={payment} failed="Could not load what is due" loading="">
              {(due) => (
                <PaymentCard
                  booking={stay}
                  payment={due}
                  busy={isPaying || payment.isFetching || write.isBusy}
                  balanceHint="Pay this now online, or your client pays this very amount at the hotel."
                  onPay={pay}
                />
              )}
            </Loaded>
            {canCancel(stay) && (
              <Button
                title="Cancel This Booking"
                variant="dangerOutline"
                disabled={isPaying || write.isBusy}
                onPress={() => setIsCancelling(true)}
                style={styles.cancel}
              />
            )}
            <CancelSheet
              // The hotel may have cancelled it meanwhile.
              visible={isCancelling && stay.status !== 'cancelled'}
              note={termsLine(stay)}
              texts={{
                question: `Are you sure you want to cancel booking #${unbrokenCode(stay.bookingReference)}? Cancellation penalties and refunds are determined strictly by the snapshotted policy.`,
                reason: 'Reason for Cancellation *',
                example: 'e.g. Client requested date change, flight cancelled...',
                dismiss: 'Keep Booking',
                confirm: 'Confirm Cancel',
              }}
              booking={query}
              write={write}
              onConfirm={handleConfirmCancel}
              onClose={() => setIsCancelling(false)}
            />
          </View>
        )}
      </Loaded>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12 },
  // Apart from what is pressed every day.
  cancel: { marginTop: THEME.spacing.md },
});
