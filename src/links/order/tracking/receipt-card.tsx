import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { actionError } from '@/core/api/api-error';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import { useLastingState } from '@/core/write/use-lasting-state';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import type { GuestFoodOrder, QrOrder } from '../order-records';
import { guestFnbQrService } from '../order-service';
import { clockText } from './qr-order-rules';

type DeliveredOrder = Pick<
  QrOrder | GuestFoodOrder,
  'id' | 'guestStatus' | 'confirmation' | 'customerConfirmedAt'
>;

interface ReceiptCardProps<Data> {
  order: DeliveredOrder;
  /** Reads the order, alone or among others. */
  query: Reading<Data>;
  orderIn: (data: Data) => DeliveredOrder | undefined;
  refresh: () => unknown;
}

/** Asks whether a delivered order has arrived. */
export function ReceiptCard<Data>({ order, query, orderIn, refresh }: ReceiptCardProps<Data>) {
  const write = useRecordWrites(query, refresh)(order.id);
  const [isReporting, setIsReporting] = useState(false);
  // Guests go and look whether it has come after all.
  const kept = useLastingState<string>(['delivery problem', order.id]);
  const note = kept.value ?? '';
  const { confirmation } = order;
  if (order.guestStatus !== 'delivered' || !confirmation) return null;

  if (confirmation.status === 'confirmed') {
    const at = order.customerConfirmedAt;
    return (
      <Notice
        tone="success"
        title="Thanks, you confirmed you received this order"
        message={at && `Confirmed at ${clockText(at)}`}
      />
    );
  }
  if (confirmation.status === 'resolved') {
    return (
      <Notice
        title="The hotel has closed this delivery"
        message="If something is wrong, please call the restaurant or the front desk."
      />
    );
  }

  const isDisputed = confirmation.status === 'disputed';
  const is = (status: string) => (data: Data) => orderIn(data)?.confirmation?.status === status;
  const confirm = () =>
    write.run(() => guestFnbQrService.confirmReceived(order.id), {
      action: 'confirm',
      failed: (failure) => actionError(failure, 'Could not confirm. Please try again.'),
      isDone: is('confirmed'),
    });
  const report = () =>
    write.run(() => guestFnbQrService.reportProblem(order.id, note), {
      action: 'report',
      failed: (failure) => actionError(failure, 'Could not send'),
      // A second report can't be told from the first.
      isDone: (now) => (isDisputed ? undefined : is('disputed')(now)),
      onDone() {
        setIsReporting(false);
        kept.set(undefined);
      },
    });

  return (
    <Card
      title={isDisputed ? 'We are looking into it' : 'Your order has been delivered'}
      tone={isDisputed ? undefined : 'warning'}
      style={styles.card}
    >
      <Text style={styles.text}>
        {isDisputed
          ? 'A manager will contact you. If the order has reached you, you can still confirm it.'
          : 'Please confirm once you have your order. It stays “awaiting your confirmation” until you do.'}
      </Text>
      <WriteNotice write={write} />
      {confirmation.canConfirm && (
        <Button
          title="Order received"
          variant="accent"
          size="lg"
          textStyle={styles.received}
          loading={write.isRunning('confirm')}
          disabled={write.isBusy}
          onPress={confirm}
        />
      )}
      {confirmation.canReport && !isReporting && (
        <Button
          title="I didn't get it / report a problem"
          variant="secondary"
          size="sm"
          disabled={write.isBusy}
          onPress={() => setIsReporting(true)}
        />
      )}
      {isReporting && (
        <>
          <TextField
            label="What went wrong?"
            value={note}
            onChangeText={(text) => kept.set(text || undefined)}
            editable={!write.isBusy}
            multiline
            maxLength={500}
          />
          <Button
            title="Send to the manager"
            variant="secondary"
            size="sm"
            loading={write.isRunning('report')}
            disabled={write.isBusy || note.trim().length < 5}
            onPress={report}
          />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  text: { fontSize: 15, lineHeight: 22, color: THEME.colors.text },
  received: { fontSize: 17, lineHeight: 22 },
});
