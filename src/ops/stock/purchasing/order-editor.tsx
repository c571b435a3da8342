import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import { paiseOf } from '@/core/domain/amount';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import type { Reading } from '@/core/query/reading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { PurchaseOrder } from '../../core/records/purchasing';
import { usePurchaseOrders, useStockKeys } from '../stock-queries';
import { editedLines } from './line-edits';
import { OrderFields, type OrderChoices } from './order-fields';
import {
  buildPurchaseOrder,
  poDraftTotals,
  poForm,
  reorderLines,
  type PurchaseOrderEntries,
  type PurchaseOrderForm,
} from './purchase-order-rules';

const NEXT_STEP = 'Approve it when it is ready to send to the supplier.';

const entriesOf = ({ lines: _, ...form }: PurchaseOrderForm): PurchaseOrderEntries => ({
  ...form,
  lineEdits: {},
});

const formOf = (
  { lineEdits, ...entries }: PurchaseOrderEntries,
  lines: PurchaseOrderForm['lines'],
): PurchaseOrderForm => ({ ...entries, lines: editedLines(lines, lineEdits) });

interface NewOrderProps extends OrderChoices {
  /** Begins with all that runs low. */
  isReorder: boolean;
}

export function NewOrder({ isReorder, ...choices }: NewOrderProps) {
  const { items, locations, suppliers } = choices;
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const [suggested] = useState(() => (isReorder ? reorderLines(items, '', []) : []));
  const form = useNewRecordForm(usePurchaseOrders(), entriesOf(poForm(null, locations)), {
    target: ['stock', propertyId, 'new order'],
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isLong: true,
    isDone(now, before, entries) {
      const supplier = suppliers.find(({ id }) => id === entries.supplierId);
      const { total } = poDraftTotals(formOf(entries, suggested).lines);
      return addedSince(before, now).some(
        (order) => order.supplierName === supplier?.name && paiseOf(order.total) === paiseOf(total),
      );
    },
    onDone(created?: PurchaseOrder | null) {
      showAlert(created ? `Draft ${created.order.poNumber} created` : 'Draft created', NEXT_STEP);
      if (!created) backOrAreaHome(router);
      else router.replace({ pathname: '/(ops)/stock/order', params: { orderId: created.order.id } });
    },
  });
  const draft = formOf(form.entries, suggested);

  function create() {
    const body = buildPurchaseOrder(draft, items);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => opsService.createPurchaseOrder(propertyId, body.value));
  }
  return (
    <>
      <OrderFields {...choices} form={form} lines={draft.lines} />
      <SubmitButton atFoot form={form} title="Create draft" size="lg" onPress={create} />
      <RecalculationHint />
    </>
  );
}

interface EditedOrderProps extends OrderChoices {
  query: Reading<PurchaseOrder>;
  order: PurchaseOrder;
}

export function EditedOrder({ query, order, ...choices }: EditedOrderProps) {
  const { items, locations } = choices;
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const orderId = order.order.id;
  const stored = (latest: PurchaseOrder) => poForm(latest, locations);
  const draftOf = (entries: PurchaseOrderEntries, latest: PurchaseOrder) =>
    formOf(entries, stored(latest).lines);
  const bodyOf = (entries: PurchaseOrderEntries, latest: PurchaseOrder) =>
    buildPurchaseOrder(draftOf(entries, latest), items);
  const form = useRecordForm(query, order, (latest) => entriesOf(stored(latest)), bodyOf, {
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isLong: true,
    onDone() {
      showAlert('Order saved', NEXT_STEP);
      // The order is the screen below, unless this one was opened by its address.
      if (router.canGoBack()) router.back();
      else router.replace({ pathname: '/(ops)/stock/order', params: { orderId } });
    },
  });

  return (
    <>
      <OrderFields {...choices} form={form} lines={draftOf(form.entries, order).lines} />
      <SubmitButton
        atFoot
        form={form}
        title="Save draft"
        size="lg"
        onPress={() => form.send((body) => opsService.updatePurchaseOrder(propertyId, orderId, body))}
      />
      <RecalculationHint />
    </>
  );
}

function RecalculationHint() {
  return (
    <Text style={[opsStyles.caption, styles.hint]}>
      Totals are recalculated by the server when the order is saved.
    </Text>
  );
}

const styles = StyleSheet.create({ hint: { marginTop: 8 } });
