import { useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import type { FieldRef } from '@/core/form/use-inputs';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { money } from '@/core/format/display';
import { backOrAreaHome } from '@/core/navigation/back';
import { useAgreed, type Objection } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { GoodsReceipt, PurchaseOrder } from '../../core/records/purchasing';
import { LocationChips } from '../location-chips';
import { activeLocations, deliveryLocationId } from '../picker-rules';
import { qty } from '../quantity-rules';
import { useStockKeys } from '../stock-queries';
import { AddItemButton } from './add-item-button';
import { editedLines, withLine } from './line-edits';
import { LineFields } from './line-fields';
import type { OrderChoices } from './order-fields';
import { PurchaseTotals } from './purchase-lines';
import { isReceivable, statusWords } from './purchase-order-rules';
import {
  buildReceipt,
  receiptDraftTotals,
  receiveLineForItem,
  receiveLinesFromOrder,
  type GoodsReceiptEntries,
  type GoodsReceiptFormLine,
} from './receipt-rules';
import { SupplierField } from './supplier-field';

interface ReceiveFormProps<Data> extends Partial<OrderChoices> {
  locations: OrderChoices['locations'];
  /** What could not be read again. */
  notice: ReactNode;
  /** What shows whether an attempt without an answer has been booked. */
  query: Reading<Data>;
  /** Missing for a direct purchase. */
  order?: PurchaseOrder;
  objection?: Objection<Data>;
}

/** The whole screen: its header tells whose delivery it is. */
export function ReceiveForm<Data>({
  notice,
  query,
  order,
  objection,
  locations,
  items = [],
  suppliers = [],
}: ReceiveFormProps<Data>) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const toCome = order ? receiveLinesFromOrder(order) : [];
  const isOpen = !order || isReceivable(order.order);
  const agreed = useAgreed(query, !!objection);
  const form = useKeyedForm<Data, GoodsReceiptEntries, GoodsReceipt | null>(
    query,
    {
      supplierId: order?.order.supplierId ?? '',
      locationId: deliveryLocationId(order?.order.locationId, locations),
      invoiceNumber: '',
      invoiceDate: '',
      notes: '',
      toCome,
      lineEdits: {},
    },
    {
      target: ['goods-receipt', propertyId, order?.order.id ?? 'direct'],
      prefix: 'grn',
      failed: 'Not booked',
      check: () => (objection ? agreed(objection, true) : null),
      refresh: useStockKeys().refreshAll,
      // Once a colleague has received the rest, there is no form to keep.
      isLong: isOpen,
      onDone(booked) {
        if (!booked) return backOrAreaHome(router);
        const { receipt, lines } = booked;
        showAlert(
          `${receipt.grnNumber} booked`,
          `${lines.length} line(s), ${money(receipt.total)}. Stock is updated.`,
        );
        router.replace({ pathname: '/(ops)/stock/receipt', params: { receiptId: receipt.id } });
      },
    },
  );
  const { entries, edit, text, choice, isLocked } = form;

  const frame = {
    title: order ? `Receive ${order.order.poNumber}` : 'Receive goods',
    subtitle: order ? order.supplier?.name : suppliers.find(({ id }) => id === entries.supplierId)?.name,
    notice,
  };

  if (order && !isOpen && !isLocked) {
    return (
      <OpsScreen {...frame}>
        <Notice
          tone="warning"
          title="Can’t receive against this order"
          message={`${order.order.poNumber} is ${statusWords(order.order)}. Only approved orders are received.`}
        />
      </OpsScreen>
    );
  }
  // A receipt that is on its way may have changed what is still to come: it stays as it was sent.
  const lines = editedLines(isLocked ? entries.toCome : toCome, entries.lineEdits);
  const change = (key: string, changed: Partial<GoodsReceiptFormLine> | null) =>
    edit((now) => ({ lineEdits: withLine(now.lineEdits, key, changed) }));

  function book() {
    const { toCome: _, lineEdits: __, ...rest } = entries;
    const body = buildReceipt({ ...rest, purchaseOrderId: order?.order.id, lines }, '');
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(
      (idempotencyKey) => opsService.receiveGoods(propertyId, { ...body.value, idempotencyKey }),
      null,
      { toCome },
    );
  }

  return (
    <OpsScreen {...frame}>
      <Notice
        tone="info"
        title="Enter what actually arrived"
        message={
          order
            ? 'Set a line to 0 if it did not come; it stays outstanding on the order. Use the invoice price.'
            : 'A direct purchase without an order, e.g. from the market. Use the bill price before GST.'
        }
      />
      <Section>
        {!order && <SupplierField suppliers={suppliers} {...choice('supplierId')} />}
        <LocationChips label="Received at" locations={activeLocations(locations)} {...choice('locationId')} />
        <FieldRow>
          <TextField
            label="Invoice no."
            autoCapitalize="characters"
            autoCorrect={false}
            maxLength={60}
            flex
            {...text('invoiceNumber')}
          />
          <DateTextField flex label="Invoice date" {...text('invoiceDate')} />
        </FieldRow>
      </Section>

      <Section
        title="Lines"
        right={
          !order && (
            <AddItemButton
              items={items}
              exclude={lines.map(({ stockItemId }) => stockItemId)}
              locationId={entries.locationId}
              onAdd={(item) => change(item.id, receiveLineForItem(item))}
              disabled={isLocked}
            />
          )
        }
      >
        {lines.length === 0 && (
          <Text style={styles.none}>
            {order ? 'Nothing is outstanding on this order.' : 'Add the items on the bill.'}
          </Text>
        )}
        {lines.map((line) => (
          <ReceivedLine
            key={line.key}
            line={line}
            onChange={(changed) => change(line.key, changed)}
            fieldRef={form.fieldRef}
            disabled={isLocked}
          />
        ))}
        <PurchaseTotals totals={receiptDraftTotals(lines)} />
      </Section>
      <TextField
        label="Notes (optional)"
        multiline
        maxLength={2000}
        style={styles.notes}
        {...text('notes')}
      />
      <SubmitButton
        atFoot
        form={form}
        title="Book goods received"
        variant="accent"
        size="lg"
        disabled={lines.length === 0}
        onPress={book}
      />
    </OpsScreen>
  );
}

interface ReceivedLineProps {
  line: GoodsReceiptFormLine;
  /** Null takes it out. */
  onChange: (changed: Partial<GoodsReceiptFormLine> | null) => void;
  fieldRef: FieldRef;
  disabled: boolean;
}

function ReceivedLine({ line, onChange, fieldRef, disabled }: ReceivedLineProps) {
  const { label, unit, outstanding } = line;
  const input = { editable: !disabled, flex: true };
  return (
    <Card
      title={label}
      right={
        outstanding === undefined ? (
          <Button
            title="Remove"
            accessibilityLabel={`Remove ${label}`}
            variant="outline"
            size="sm"
            disabled={disabled}
            onPress={() => onChange(null)}
          />
        ) : (
          <Text style={styles.outstanding}>{qty(outstanding, unit)} outstanding</Text>
        )
      }
      style={styles.line}
    >
      <LineFields
        name={label}
        unit={unit}
        line={line}
        onChange={onChange}
        fieldRef={fieldRef}
        disabled={disabled}
      />
      <FieldRow>
        <TextField
          {...input}
          label="Batch (optional)"
          aria-label={`${label}: Batch (optional)`}
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={40}
          value={line.batchNumber}
          onChangeText={(batchNumber) => onChange({ batchNumber })}
        />
        <DateTextField
          {...input}
          label="Expiry (optional)"
          aria-label={`${label}: Expiry (optional)`}
          value={line.expiryDate}
          onChangeText={(expiryDate) => onChange({ expiryDate })}
        />
      </FieldRow>
    </Card>
  );
}

const styles = StyleSheet.create({
  none: { ...opsStyles.line, marginTop: 0, marginBottom: 12 },
  outstanding: { ...opsStyles.line, marginTop: 0, fontVariant: ['tabular-nums'] },
  line: { gap: 8, paddingBottom: 4, marginBottom: 8 },
  notes: { minHeight: 70, textAlignVertical: 'top' },
});
