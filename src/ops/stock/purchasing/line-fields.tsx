import { StyleSheet, Text } from 'react-native';
import type { FieldRef } from '@/core/form/use-inputs';
import { money } from '@/core/format/display';
import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { lineField, typedAmounts, type PurchaseOrderFormLine } from './purchase-order-rules';

type Figures = Pick<PurchaseOrderFormLine, 'quantity' | 'unitPrice' | 'taxPercent'>;

interface LineFieldsProps {
  /** The item's, to tell the fields of one line from the next. */
  name: string;
  unit: string;
  line: Figures & { key: string };
  onChange: (change: Partial<Figures>) => void;
  fieldRef: FieldRef;
  disabled: boolean;
}

const DECIMAL = { keyboardType: 'decimal-pad', selectTextOnFocus: true, flex: true } as const;

/** How much of an item, and what it costs: of an order or of a receipt. */
export function LineFields({ name, unit, line, onChange, fieldRef, disabled }: LineFieldsProps) {
  const field = (label: string, key: keyof Figures, maxLength: number) => (
    <TextField
      label={label}
      aria-label={`${name}: ${label}`}
      maxLength={maxLength}
      editable={!disabled}
      value={line[key]}
      onChangeText={(text) => onChange({ [key]: text })}
      ref={fieldRef(lineField(line, key))}
      {...DECIMAL}
    />
  );
  return (
    <FieldRow>
      {field(`Qty (${unit})`, 'quantity', 12)}
      {field('Price ex GST', 'unitPrice', 14)}
      {field('GST %', 'taxPercent', 5)}
    </FieldRow>
  );
}

export function LineAmount({ line }: { line: Figures }) {
  const { lineNet, lineTax } = typedAmounts(line);
  return <Text style={styles.amount}>{`${money(lineNet)} + GST ${money(lineTax)}`}</Text>;
}

const styles = StyleSheet.create({
  // The fields above leave room for the next field.
  amount: { ...opsStyles.caption, fontSize: 13, marginTop: -4, marginBottom: 4 },
});
