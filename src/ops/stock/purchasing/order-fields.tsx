import { StyleSheet, Text } from 'react-native';
import type { FieldRef } from '@/core/form/use-inputs';
import type { Form } from '@/core/form/use-write-form';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Section } from '@/core/ui/cards/section';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import type { Supplier } from '../../core/records/purchasing';
import type { StockItem, StockLocation } from '../../core/records/stock';
import { LocationChips } from '../location-chips';
import { activeLocations } from '../picker-rules';
import { buyUnit, purchaseHint } from '../quantity-rules';
import { AddItemButton } from './add-item-button';
import { withLine } from './line-edits';
import { LineAmount, LineFields } from './line-fields';
import { PurchaseTotals } from './purchase-lines';
import {
  poDraftTotals,
  poLineForItem,
  reorderLines,
  type PurchaseOrderEntries,
  type PurchaseOrderFormLine,
} from './purchase-order-rules';
import { SupplierField } from './supplier-field';

/** What an order is made from. */
export interface OrderChoices {
  locations: StockLocation[];
  items: StockItem[];
  /** Active ones only. */
  suppliers: Supplier[];
}

interface OrderFieldsProps extends OrderChoices {
  form: Form<PurchaseOrderEntries, never>;
  lines: PurchaseOrderFormLine[];
}

export function OrderFields({ form, lines, locations, items, suppliers }: OrderFieldsProps) {
  const { entries, edit, text, isLocked } = form;
  const { supplierId } = entries;
  const itemIds = lines.map(({ stockItemId }) => stockItemId);
  const suggested = reorderLines(items, supplierId, itemIds);
  const change = (key: string, changed: Partial<PurchaseOrderFormLine> | null) =>
    edit((now) => ({ lineEdits: withLine(now.lineEdits, key, changed) }));
  const add = (added: PurchaseOrderFormLine[]) =>
    edit((now) => ({
      lineEdits: added.reduce((edits, line) => withLine(edits, line.key, line), now.lineEdits),
    }));

  return (
    <>
      <Section>
        <SupplierField suppliers={suppliers} {...form.choice('supplierId')} />
        <LocationChips
          label="Deliver to"
          locations={activeLocations(locations)}
          {...form.choice('locationId')}
        />
        <DateTextField label="Expected (YYYY-MM-DD)" placeholder="optional" {...text('expectedDate')} />
      </Section>

      <Section
        title={`Lines · ${lines.length}`}
        right={
          <AddItemButton
            items={items}
            exclude={itemIds}
            onAdd={(item) => add([poLineForItem(item)])}
            disabled={isLocked}
          />
        }
      >
        {suggested.length > 0 && (
          <Button
            title={`Add ${suggested.length} item(s) to reorder`}
            variant="outline"
            disabled={isLocked}
            onPress={() => add(suggested)}
            style={styles.suggested}
          />
        )}
        {lines.length === 0 && <Text style={styles.none}>Add the items to order.</Text>}
        {lines.map((line) => (
          <OrderLine
            key={line.key}
            line={line}
            item={items.find(({ id }) => id === line.stockItemId)}
            onChange={(changed) => change(line.key, changed)}
            fieldRef={form.fieldRef}
            disabled={isLocked}
          />
        ))}
        <PurchaseTotals totals={poDraftTotals(lines)} />
      </Section>
      <TextField
        label="Notes (optional)"
        multiline
        maxLength={2000}
        style={styles.notes}
        {...text('notes')}
      />
    </>
  );
}

interface OrderLineProps {
  line: PurchaseOrderFormLine;
  item: StockItem | undefined;
  /** Null takes it out. */
  onChange: (changed: Partial<PurchaseOrderFormLine> | null) => void;
  fieldRef: FieldRef;
  disabled: boolean;
}

function OrderLine({ line, item, onChange, fieldRef, disabled }: OrderLineProps) {
  const name = item?.name ?? 'Item';
  return (
    <Card
      title={name}
      right={
        <Button
          title="Remove"
          accessibilityLabel={`Remove ${name}`}
          variant="outline"
          size="sm"
          disabled={disabled}
          onPress={() => onChange(null)}
        />
      }
      style={styles.line}
    >
      {item && (
        <Text style={styles.hint}>
          {purchaseHint(item)}
          {item.low && ' · below reorder level'}
        </Text>
      )}
      <LineFields
        name={name}
        unit={item ? buyUnit(item) : 'unit'}
        line={line}
        onChange={onChange}
        fieldRef={fieldRef}
        disabled={disabled}
      />
      <LineAmount line={line} />
    </Card>
  );
}

const styles = StyleSheet.create({
  hint: { ...opsStyles.caption, fontSize: 13, marginTop: -4, marginBottom: 4 },
  none: { ...opsStyles.line, marginTop: 0, marginBottom: 12 },
  suggested: { alignSelf: 'flex-start', marginBottom: 12 },
  line: { gap: 4, paddingBottom: 4, marginBottom: 8 },
  notes: { minHeight: 70, textAlignVertical: 'top' },
});
