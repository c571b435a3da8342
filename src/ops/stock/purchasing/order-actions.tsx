import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { money } from '@/core/format/display';
import { asShown, useAgreed } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { ReasonSheet } from '@/core/ui/screen/reason-sheet';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import { reasonIssue } from '../../core/reason-issue';
import type { PurchaseOrder } from '../../core/records/purchasing';
import type { PurchaseOrderAction } from '../../core/service/closed-values';
import { useStockKeys } from '../stock-queries';
import { actionObjection, isActionDone, poButtons } from './purchase-order-rules';

const DONE: Record<PurchaseOrderAction, [title: string, message?: string]> = {
  approve: ['Order approved', 'Send it to the supplier. Goods can now be received against it.'],
  cancel: ['Order cancelled'],
  close: ['Order closed'],
};

export function OrderActions({ query, order }: { query: Reading<PurchaseOrder>; order: PurchaseOrder }) {
  const { id, poNumber, status, total, currency } = order.order;
  const { propertyId, scope } = useOpenProperty();
  const router = useRouter();
  const write = useRecordWrite(id, query, useStockKeys().refreshAll);
  const isResting = useJustChanged(status);
  const [asksReason, setAsksReason] = useState<'cancel' | 'close' | null>(null);
  const agreed = useAgreed(query, asksReason === 'cancel');

  function run(action: PurchaseOrderAction, reason?: string) {
    const check =
      action === 'approve'
        ? asShown(query, (latest, shown) => actionObjection(action, latest, shown))
        : action === 'cancel'
          ? agreed((latest, shown) => actionObjection(action, latest, shown), true)
          : null;
    if (action === 'approve') check?.begin();

    const send = async () => {
      const latest = await check?.pass();
      // A colleague was quicker.
      if (latest && isActionDone(action, latest, order)) return;
      await opsService.purchaseOrderAction(propertyId, id, action, reason);
    };
    write.run(send, {
      question:
        action === 'approve'
          ? {
              title: `Approve ${poNumber}?`,
              message: `${money(total, currency)} to ${order.supplier?.name || 'the supplier'}. An approved order can no longer be edited.`,
              confirmLabel: 'Approve',
              cancelLabel: 'Not yet',
            }
          : null,
      isDone: (now) => isActionDone(action, now, order),
      onDone() {
        setAsksReason(null);
        showAlert(...DONE[action]);
      },
      onFailed: (failure) => showAlert('Not done', failure),
    });
  }

  const offered = poButtons(order.order, scope);
  const button = { disabled: write.isBusy || isResting };
  const open = (pathname: '/(ops)/stock/receive' | '/(ops)/stock/order-edit') =>
    router.navigate({ pathname, params: { orderId: id } });

  return (
    <>
      <WriteNotice write={{ ...write, failure: null }} />
      {offered.length > 0 && (
        <View style={styles.actions}>
          {offered.includes('receive') && (
            <Button
              {...button}
              title="Receive goods"
              variant="accent"
              onPress={() => open('/(ops)/stock/receive')}
            />
          )}
          {offered.includes('approve') && (
            <Button
              {...button}
              title="Approve"
              variant="accent"
              // It asks about the total, which the user may just have changed.
              loading={write.isRunning() || query.isOvertaken}
              onPress={() => run('approve')}
            />
          )}
          {offered.includes('edit') && (
            <Button
              {...button}
              title="Edit"
              variant="secondary"
              onPress={() => open('/(ops)/stock/order-edit')}
            />
          )}
          {offered.includes('close') && (
            <Button
              {...button}
              title="Short-close"
              variant="outline"
              onPress={() => setAsksReason('close')}
            />
          )}
          {offered.includes('cancel') && (
            <Button
              {...button}
              title="Cancel order"
              variant="danger"
              onPress={() => setAsksReason('cancel')}
            />
          )}
        </View>
      )}
      <ReasonSheet
        visible={asksReason !== null}
        {...(asksReason === 'close'
          ? {
              title: `Short-close ${poNumber}`,
              message: 'What is still outstanding will not arrive. Why close it?',
              confirmLabel: 'Close order',
            }
          : {
              title: `Cancel ${poNumber}`,
              message: 'Nothing has been received against it. Why cancel?',
              confirmLabel: 'Cancel order',
            })}
        busy={write.isRunning()}
        validate={reasonIssue}
        onConfirm={(reason) => {
          // The notice that offers to look again lies below the sheet.
          if (write.isOutdated) write.readAgain();
          else if (asksReason) run(asksReason, reason);
        }}
        onClose={() => setAsksReason(null)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 20 },
});
