import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import type { Booking } from '@/core/domain/bookings/booking';
import { paymentsService, type OfflineCollectionResult } from '@/core/domain/bookings/payments-service';
import { SubmitButton } from '@/core/form/submit-button';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { formatCurrency } from '@/core/format/currency';
import { closeIfFree } from '@/core/navigation/use-stay-while';
import { useAgreed } from '@/core/query/agreed';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import {
  COLLECTION_METHODS,
  collectionBody,
  collectionIssue,
  collectionKey,
  newCollection,
  takenMeanwhile,
  type CollectionEntries,
} from './collection-rules';

interface PaymentFormProps {
  /** The query that the caller shows the booking with. Read again on opening and after each attempt. */
  booking: Reading<Booking>;
  /** Reads again whatever else shows the booking, such as lists. */
  refresh: () => unknown;
  bookingId: string;
  currency: string;
  /** What is still to be paid. */
  outstanding: number;
  onClose: () => void;
  /** The caller closes the dialog, and tells the user the `recordedAlert`. */
  onRecorded: (reply: OfflineCollectionResult) => void;
}

/** Notes money that the property was given for a booking. */
export function RecordPaymentModal({ visible, ...form }: PaymentFormProps & { visible: boolean }) {
  return (
    <Sheet visible={visible} hasCross title="Record payment received" onClose={form.onClose}>
      <Loaded query={form.booking} failed="Could not load the balance" afresh>
        {() => <PaymentForm {...form} />}
      </Loaded>
    </Sheet>
  );
}

function PaymentForm({
  booking,
  refresh,
  bookingId,
  currency,
  outstanding,
  onClose,
  onRecorded,
}: PaymentFormProps) {
  // A payment taken meanwhile changes the balance, never what was counted into the till.
  const [defaults] = useState(() => newCollection(outstanding));
  const agreed = useAgreed(booking);
  const form = useKeyedForm<Booking, CollectionEntries, OfflineCollectionResult>(booking, defaults, {
    target: ['booking', bookingId, 'collection'],
    prefix: collectionKey,
    failed: (failure) => readableError(failure, 'Could not record the payment.'),
    check: () => agreed(takenMeanwhile, true),
    refresh,
    onDone: (reply) => reply && onRecorded(reply),
  });
  const { isBusy, isOutdated } = form.submission;
  const isCash = form.entries.method === 'cash';

  function record() {
    const issue = collectionIssue(form.entries, outstanding, currency);
    if (issue) return form.refuse(issue);
    const body = collectionBody(form.entries);
    form.send((idempotencyKey) =>
      paymentsService.recordOfflinePayment(bookingId, { ...body, idempotencyKey }),
    );
  }

  return (
    <>
      <Text style={styles.balance}>
        Outstanding balance: <Text style={styles.amount}>{formatCurrency(outstanding, currency)}</Text>.
        Record only money actually received at the property.
      </Text>
      <TextField
        label={`Amount received (${currency})`}
        placeholder="0.00"
        keyboardType="decimal-pad"
        {...form.text('amount')}
        style={styles.received}
      />
      <RadioChips label="Method" options={COLLECTION_METHODS} {...form.choice('method')} />
      <TextField
        label={isCash ? 'Reference (optional)' : 'Reference'}
        placeholder={isCash ? 'Receipt number' : 'Card slip / UPI / bank reference'}
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={100}
        {...form.text('reference')}
      />
      <TextField
        label="Notes (optional)"
        placeholder="Collected at check-in"
        maxLength={500}
        {...form.text('notes')}
      />
      <SubmitButton form={form} title="Record payment" onPress={record} />
      <Button
        title="Cancel"
        variant="secondary"
        disabled={isBusy && !isOutdated}
        onPress={() => closeIfFree(onClose)}
        style={styles.cancel}
      />
    </>
  );
}

const styles = StyleSheet.create({
  balance: { ...THEME.typography.body, marginBottom: THEME.spacing.md },
  amount: { fontWeight: '700', color: THEME.colors.text },
  received: { fontSize: 20, fontWeight: '700' },
  cancel: { marginTop: THEME.spacing.sm },
});
