import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { paidMeanwhile } from '@/core/domain/bookings/booking-rules';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { termsSummary } from '@/core/domain/bookings/terms-summary';
import { BookingStatus } from '@/core/domain/enums';
import { unbrokenCode } from '@/core/format/words';
import { useAgreed } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { refreshBooking, showAsCancelled } from './booking-queries';
import { bookingFailure } from './booking-rules';

interface CancelBookingSheetProps {
  visible: boolean;
  booking: Booking;
  query: Reading<Booking>;
  /** The reference that the booking was opened by. */
  reference: string;
  /** The e-mail address that the guest has proved the booking with, if any. */
  provenEmail: string;
  onClose: () => void;
}

export function CancelBookingSheet({
  visible,
  booking,
  query,
  reference,
  provenEmail,
  onClose,
}: CancelBookingSheetProps) {
  const cache = useQueryClient();
  const [reason, setReason] = useState('');
  const reasonField = useRef<TextInput>(null);
  const [email, setEmail] = useState(provenEmail);
  const write = useRecordWrites(query, () => refreshBooking(cache, booking.id))('');
  const busy = write.isBusy;
  const agreed = useAgreed(query, visible);
  const terms = termsSummary(booking.metadata, { date: booking.checkInDate });

  function handleCancelBooking() {
    const given = reason.trim();
    if (!given) {
      // With the keyboard up the field may be out of sight.
      reasonField.current?.focus();
      return write.refuse('Please provide a reason for cancellation.');
    }
    const guestEmail = email.trim() || booking.guestEmail || undefined;
    write.run(() => bookingsService.cancelByReference(reference, given, guestEmail), {
      check: agreed(paidMeanwhile, true),
      failed: (failure) =>
        bookingFailure(failure, 'Cancellation failed. Please verify your guest email and try again.'),
      isDone: ({ status }) => status === BookingStatus.CANCELLED,
      onDone() {
        showAsCancelled(cache, booking.id);
        onClose();
        showAlert('Reservation Cancelled', 'Your booking has been successfully cancelled in the system.');
      },
    });
  }

  function close() {
    if (!write.isSending) onClose();
  }

  return (
    <Sheet
      hasCross
      visible={visible}
      title="Cancel Reservation"
      onClose={close}
      footer={
        <View style={styles.buttons}>
          <Button
            title="Keep Reservation"
            variant="secondary"
            disabled={write.isSending}
            onPress={close}
            style={styles.button}
          />
          <Button
            title="Confirm Cancel"
            variant="danger"
            loading={busy && !write.isOutdated}
            disabled={write.isOutdated}
            onPress={handleCancelBooking}
            style={styles.button}
          />
        </View>
      }
    >
      <View style={styles.body}>
        <Text style={THEME.typography.body}>
          Are you sure you want to cancel booking #{unbrokenCode(booking.bookingReference)}? This will release
          the room inventory back into the available pool.
        </Text>
        {terms && (
          <Text style={THEME.typography.body}>
            {terms.description.startsWith(terms.title)
              ? terms.description
              : `${terms.title}: ${terms.description}`}
          </Text>
        )}
        <WriteNotice write={write} />
        <View>
          <TextField
            ref={reasonField}
            label="Reason for Cancellation *"
            placeholder="e.g. Schedule change, emergency, found alternative"
            value={reason}
            onChangeText={setReason}
            editable={!busy}
            multiline
            numberOfLines={2}
            style={styles.reason}
          />
          <TextField
            label="Guest Email (for verification)"
            placeholder="Email used during reservation"
            value={email || booking.guestEmail}
            onChangeText={setEmail}
            editable={!busy}
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
          />
        </View>
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  body: { gap: THEME.spacing.md },
  buttons: { flexDirection: 'row', gap: THEME.spacing.sm },
  reason: { minHeight: 64, textAlignVertical: 'top' },
  button: { flex: 1, paddingHorizontal: THEME.spacing.sm },
});
