import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { refreshPlatformBookings } from '@/admin/admin-queries';
import { AuditStatusCard } from '@/admin/audit-status-card';
import { GuestsCard, MoneyCard, StayCard, TermsCard } from '@/admin/bookings/booking-audit';
import { balanceOf, detailTone, hotelOf } from '@/admin/bookings/platform-booking-rules';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { paidNote } from '@/core/domain/bookings/booking-rules';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { formatCurrency } from '@/core/format/currency';
import { unbrokenCode } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Check } from '@/core/query/agreed';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { CancelSheet } from '@/reservations/bookings/cancel-sheet';
import { recordedAlert } from '@/reservations/payments/collection-rules';
import { RecordPaymentModal } from '@/reservations/payments/record-payment-modal';

const OUTCOMES = {
  confirmed: {
    title: 'Booking Confirmed',
    message: (reference: string) => `Reservation #${reference} is now confirmed.`,
    failed: 'Failed to confirm booking.',
  },
  completed: {
    title: 'Status Updated',
    message: (reference: string) => `Booking #${reference} marked as COMPLETED.`,
    failed: 'Failed to update status.',
  },
  cancelled: {
    title: 'Booking Cancelled',
    message: (reference: string) => `Reservation #${reference} has been cancelled.`,
    failed: 'Failed to cancel booking.',
  },
};

export default function AdminBookingDetailScreen() {
  const { id = '' } = useRouteTexts();
  const query = useCurrentQuery({
    queryKey: ['admin', 'booking', id],
    queryFn: () => bookingsService.findOne(id),
    enabled: id !== '',
  });
  const { data } = query;
  const write = useRecordWrite(id, query, refreshPlatformBookings);
  const [open, setOpen] = useState<'cancelling' | 'payment' | null>(null);
  const close = () => setOpen(null);
  useStayWhile(write.isSending);
  const isResting = useJustChanged(data?.status) || write.isBusy;

  /** Changes how the booking stands, and tells the administrator. */
  function bring(
    booking: Booking,
    status: keyof typeof OUTCOMES,
    send: () => Promise<unknown>,
    check?: Check,
  ) {
    const { title, message, failed } = OUTCOMES[status];
    write.run(send, {
      check,
      failed: (failure) => readableError(failure, failed),
      isDone: (now) => now.status === status,
      onDone() {
        close();
        showAlert(title, message(booking.bookingReference));
      },
    });
  }

  return (
    <OpsScreen
      title={data ? `Booking #${unbrokenCode(data.bookingReference)}` : 'Booking'}
      subtitle={(data && hotelOf(data)) || 'Admin Oversight'}
      notice={
        <>
          {!open && <WriteNotice write={write} />}
          {refreshFailure(query, 'Could not refresh this booking')}
        </>
      }
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed="Could not load this booking" loading="Loading booking details..." quiet>
        {(booking) => {
          const { bookingReference, status } = booking;
          const currency = booking.currency ?? 'USD';
          const balance = balanceOf(booking) ?? 0;
          const isOver = status === 'cancelled' || status === 'completed';
          return (
            <View style={styles.cards}>
              <AuditStatusCard
                label="Reservation Status"
                reference={bookingReference}
                status={status}
                tone={detailTone(status)}
                due={balance > 0 ? `${formatCurrency(balance, currency)} still due` : null}
              />
              <Card title="Admin Controls">
                {status === 'pending' && (
                  <Button
                    title="✓ Confirm Booking"
                    variant="accent"
                    loading={write.isSending && !open}
                    disabled={isResting}
                    onPress={() => bring(booking, 'confirmed', () => bookingsService.confirm(id))}
                  />
                )}
                {status === 'confirmed' && (
                  <Button
                    title="✓ Mark Completed"
                    loading={write.isSending && !open}
                    disabled={isResting}
                    onPress={() =>
                      bring(booking, 'completed', () => bookingsService.updateStatus(id, 'completed'))
                    }
                  />
                )}
                {isOver ? (
                  <Text style={THEME.typography.body}>This booking is {status}.</Text>
                ) : (
                  <Button
                    title="✕ Cancel Booking"
                    variant="dangerOutline"
                    disabled={isResting}
                    onPress={() => {
                      write.refuse(null);
                      setOpen('cancelling');
                    }}
                    style={styles.cancel}
                  />
                )}
              </Card>
              <StayCard booking={booking} />
              <GuestsCard booking={booking} />
              <TermsCard booking={booking} />
              <MoneyCard booking={booking} onPay={() => setOpen('payment')} />
              <CancelSheet
                // A colleague may have cancelled it meanwhile.
                visible={open === 'cancelling' && status !== 'cancelled'}
                note={paidNote(booking)}
                title="Admin Cancellation"
                texts={{
                  question: `Please supply an administrative reason for cancelling booking #${unbrokenCode(bookingReference)}.`,
                  reason: 'Reason',
                  example: 'e.g. Administrative intervention, force majeure...',
                  dismiss: 'Close',
                  confirm: 'Cancel Booking',
                }}
                booking={query}
                write={write}
                onConfirm={(reason, check) =>
                  bring(booking, 'cancelled', () => bookingsService.cancel(id, reason), check)
                }
                onClose={close}
              />
              <RecordPaymentModal
                visible={open === 'payment'}
                booking={query}
                refresh={refreshPlatformBookings}
                bookingId={booking.id}
                currency={currency}
                outstanding={balance}
                onClose={close}
                onRecorded={(reply) => {
                  close();
                  write.refuse(null);
                  showAlert(...recordedAlert(reply, currency));
                }}
              />
            </View>
          );
        }}
      </Loaded>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12 },
  // Apart from what is pressed every day.
  cancel: { marginTop: THEME.spacing.md },
});
