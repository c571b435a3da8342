import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { paidMeanwhile } from '@/core/domain/bookings/booking-rules';
import { useAgreed, type Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Row } from '@/core/ui/cards/row';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';

const HOTELIER_TEXTS = {
  question: 'Please provide a cancellation reason. Room inventory will be restored automatically.',
  reason: 'Reason',
  example: 'Guest requested cancellation, payment failed...',
  dismiss: 'Dismiss',
  confirm: 'Confirm Cancellation',
};

interface CancelSheetProps {
  visible: boolean;
  title?: string;
  texts?: typeof HOTELIER_TEXTS;
  /** What it means for the money. */
  note?: string;
  booking: Reading<Booking>;
  write: RecordWrite<unknown>;
  /** The check is that nothing has been paid since the sheet opened. */
  onConfirm: (reason: string, check: Check) => void;
  onClose: () => void;
}

/** Asks why a booking is cancelled. Closing it keeps what was typed. */
export function CancelSheet({
  visible,
  title = 'Cancel Reservation',
  texts = HOTELIER_TEXTS,
  note,
  booking,
  write,
  onConfirm,
  onClose,
}: CancelSheetProps) {
  const [reason, setReason] = useState('');
  const agreed = useAgreed(booking, visible);

  function confirm() {
    if (reason.trim()) onConfirm(reason.trim(), agreed(paidMeanwhile, true));
    else showAlert('Required', 'Please enter a cancellation reason.');
  }

  return (
    <Sheet
      visible={visible}
      title={title}
      subtitle={[texts.question, note].filter(Boolean).join('\n\n')}
      onClose={onClose}
      footer={
        <Row>
          <Button
            title={texts.dismiss}
            variant="secondary"
            disabled={write.isSending}
            onPress={onClose}
            style={styles.dismiss}
          />
          <Button
            title={texts.confirm}
            variant="danger"
            // What the user has just recorded here must not pass for money that came in meanwhile.
            loading={write.isRunning() || booking.isOvertaken}
            disabled={write.isBusy}
            onPress={confirm}
            style={styles.confirm}
          />
        </Row>
      }
    >
      <WriteNotice write={write} />
      <TextField
        label={texts.reason}
        placeholder={texts.example}
        multiline
        numberOfLines={3}
        editable={!write.isRunning()}
        value={reason}
        onChangeText={setReason}
        style={styles.reason}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  reason: { minHeight: 84, textAlignVertical: 'top' },
  dismiss: { flex: 1, paddingHorizontal: 8 },
  confirm: { flex: 1.5, paddingHorizontal: 8 },
});
