import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { apiError, isUnanswered } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { paidNote } from '@/core/domain/bookings/booking-rules';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { formatCurrency } from '@/core/format/currency';
import { unbrokenCode } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { asShown, type Check } from '@/core/query/agreed';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import {
  GuestCard,
  OfflineCard,
  PaymentCard,
  StatusCard,
  StayCard,
} from '@/reservations/bookings/booking-facts';
import { bookingQuery, refreshBookings } from '@/reservations/bookings/booking-queries';
import { actionFailure, newBalance, outstandingOf } from '@/reservations/bookings/booking-rules';
import { CancelSheet } from '@/reservations/bookings/cancel-sheet';
import { recordedAlert } from '@/reservations/payments/collection-rules';
import { RecordPaymentModal } from '@/reservations/payments/record-payment-modal';

const UPDATED = {
  title: 'Updated',
  message: 'Booking status updated successfully.',
  failed: 'Failed to update status',
};
const OUTCOMES = {
  confirmed: {
    title: 'Confirmed',
    message: 'Booking has been successfully confirmed.',
    failed: 'Failed to confirm booking',
  },
  completed: UPDATED,
  no_show: UPDATED,
  cancelled: {
    title: 'Cancelled',
    message: 'Booking has been cancelled.',
    failed: 'Failed to cancel booking',
  },
};

export default function HotelierBookingDetailScreen() {
  const { id = '' } = useRouteTexts();
  const query = useCurrentQuery(bookingQuery(id));
  const refresh = () => refreshBookings(id);
  const write = useRecordWrite(id, query, refresh);
  const [open, setOpen] = useState<'cancelling' | 'payment' | null>(null);
  const close = () => setOpen(null);
  useStayWhile(write.isSending);

  const booking = query.data;
  const isResting = useJustChanged(booking?.status);
  const isIdle = !write.isBusy && !isResting;

  /** Changes how the booking stands, and tells the user. */
  function bring(status: keyof typeof OUTCOMES, send: () => Promise<unknown>, check?: Check) {
    const { title, message, failed } = OUTCOMES[status];
    write.run(send, {
      check,
      failed: (failure) => actionFailure(failure, failed),
      isDone: (now) => now.status === status,
      onDone() {
        close();
        showAlert(title, message);
      },
    });
  }

  function complete(stay: Booking) {
    const check = asShown(query, newBalance);
    const finish = () => bring('completed', () => bookingsService.updateStatus(id, 'completed'), check);
    const due = outstandingOf(stay);
    if (due === 0) return finish();
    check.begin();
    showAlert(
      'Balance still due',
      `${formatCurrency(due, stay.currency)} has not been recorded as paid. Record the payment first, or complete anyway?`,
      [
        { text: 'Record payment', onPress: () => setOpen('payment') },
        { text: 'Complete anyway', style: 'destructive', onPress: finish },
        { text: 'Back', style: 'cancel' },
      ],
    );
  }

  return (
    <OpsScreen
      title={booking ? `Booking #${unbrokenCode(booking.bookingReference)}` : 'Reservation Details'}
      subtitle={booking && (booking.hotelName || 'Property')}
      notice={
        <>
          {!open && <WriteNotice write={write} />}
          {refreshFailure(query, 'Could not refresh this booking')}
        </>
      }
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed="" Failure={BookingNotFound} quiet>
        {(stay) => (
          <>
            <StatusCard booking={stay} />
            <GuestCard booking={stay} />
            <OfflineCard booking={stay} />
            <StayCard booking={stay} />
            <PaymentCard booking={stay} onPay={() => setOpen('payment')} />
            {stay.status === 'pending' && (
              <Button
                title="Confirm Booking"
                loading={write.isRunning()}
                disabled={!isIdle}
                onPress={() => bring('confirmed', () => bookingsService.confirm(id))}
              />
            )}
            {stay.status === 'confirmed' && (
              <View style={styles.ends}>
                <Button
                  title="Mark Completed"
                  disabled={!isIdle}
                  // It asks for the balance, which may just have been recorded here.
                  loading={!write.isRunning() && query.isOvertaken}
                  onPress={() => complete(stay)}
                  style={styles.end}
                />
                <Button
                  title="Mark No-Show"
                  variant="outline"
                  disabled={!isIdle}
                  onPress={() => bring('no_show', () => bookingsService.updateStatus(id, 'no_show'))}
                  style={styles.end}
                />
              </View>
            )}
            {stay.status !== 'cancelled' && stay.status !== 'completed' && (
              <Button
                title="Cancel Booking"
                variant="dangerOutline"
                disabled={!isIdle}
                onPress={() => {
                  write.refuse(null);
                  setOpen('cancelling');
                }}
                style={styles.cancel}
              />
            )}
            <CancelSheet
              // A colleague may have cancelled it meanwhile.
              visible={open === 'cancelling' && stay.status !== 'cancelled'}
              note={paidNote(stay)}
              booking={query}
              write={write}
              onConfirm={(reason, check) =>
                bring('cancelled', () => bookingsService.cancel(id, reason), check)
              }
              onClose={close}
            />
            <RecordPaymentModal
              visible={open === 'payment'}
              booking={query}
              refresh={refresh}
              bookingId={stay.id}
              currency={stay.currency ?? 'USD'}
              outstanding={outstandingOf(stay)}
              onClose={close}
              onRecorded={(reply) => {
                close();
                write.refuse(null);
                showAlert(...recordedAlert(reply, stay.currency ?? 'USD'));
              }}
            />
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function BookingNotFound({ error, onRetry }: { error: unknown; onRetry: () => unknown }) {
  const isOffline = isUnanswered(error);
  return (
    <EmptyState
      title={isOffline ? 'Failed to load reservation details.' : 'Booking Not Found'}
      description={isOffline ? apiError(error) : 'Failed to load reservation details.'}
      actionLabel="Retry"
      onAction={() => void onRetry()}
    />
  );
}

const styles = StyleSheet.create({
  ends: { flexDirection: 'row', gap: THEME.spacing.sm },
  end: { flex: 1 },
  // Apart from what is pressed every day.
  cancel: { marginTop: THEME.spacing.lg },
});
