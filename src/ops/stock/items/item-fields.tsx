import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Form } from '@/core/form/use-write-form';
import { Button } from '@/core/ui/button';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { LoadError } from '@/core/ui/screen/load-error';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { PickField } from '../pick-field';
import { STOCK_UNITS } from '../quantity-rules';
import { useSuppliers } from '../stock-queries';
import { SupplierPickerSheet } from '../supplier-picker-sheet';
import type { StockItemForm } from './item-form-rules';

const UNITS = STOCK_UNITS.map((unit) => ({ value: unit, label: unit }));
const DECIMAL = { keyboardType: 'decimal-pad', selectTextOnFocus: true } as const;

interface ItemFieldsProps {
  form: Form<StockItemForm, never>;
  isNew?: boolean;
}

export function ItemFields({ form, isNew = false }: ItemFieldsProps) {
  const { entries, text, choice, isLocked } = form;
  const { unit } = entries;
  const purchaseUnit = entries.purchaseUnit.trim();
  return (
    <>
      <TextField label="Name" placeholder="e.g. Basmati rice" maxLength={150} {...text('name')} />
      {isNew ? (
        <RadioChips label="Counted in" options={UNITS} {...choice('unit')} />
      ) : (
        <Field label="Counted in" hint="(fixed: changing it would rescale past movements)">
          <Text style={opsStyles.title}>{unit}</Text>
        </Field>
      )}
      <FieldRow>
        <TextField
          label="Bought in (optional)"
          placeholder="bag"
          maxLength={20}
          autoCapitalize="none"
          flex
          {...text('purchaseUnit')}
        />
        <TextField
          label={`${unit} per unit`}
          maxLength={12}
          flex
          {...DECIMAL}
          {...text('purchaseFactor')}
          editable={!isLocked && purchaseUnit !== ''}
        />
      </FieldRow>
      <Hint>
        {purchaseUnit
          ? `1 ${purchaseUnit} = ${entries.purchaseFactor || '?'} ${unit}. Orders and receipts use ${purchaseUnit}.`
          : `Orders and receipts use ${unit}.`}
      </Hint>
      <FieldRow>
        <TextField
          label={`Reorder at (${unit})`}
          maxLength={12}
          flex
          {...DECIMAL}
          {...text('reorderLevel')}
        />
        <TextField label={`Order (${unit})`} maxLength={12} flex {...DECIMAL} {...text('reorderQuantity')} />
      </FieldRow>
      <TextField label="Purchase GST %" maxLength={5} {...DECIMAL} {...text('taxPercent')} />
      <TextField
        label="SKU (optional)"
        maxLength={40}
        autoCapitalize="characters"
        autoCorrect={false}
        {...text('sku')}
      />
      <TextField
        label="Category (optional)"
        placeholder="Dry goods, dairy, cleaning…"
        maxLength={60}
        {...text('category')}
      />
      <UsualSupplier {...choice('defaultSupplierId')} />
      {!isNew && (
        <Toggle
          label="Active"
          hint="Inactive items are hidden from lists and pickers."
          {...choice('isActive')}
        />
      )}
    </>
  );
}

interface UsualSupplierProps {
  value: string;
  onChange: (supplierId: string) => void;
  disabled: boolean;
}

function UsualSupplier({ value, onChange, disabled }: UsualSupplierProps) {
  const suppliers = useSuppliers();
  const [isPicking, setIsPicking] = useState(false);
  const chosen = suppliers.data?.find(({ id }) => id === value);
  return (
    <Field label="Usual supplier (optional)">
      <PickField
        label="Usual supplier"
        value={chosen?.name}
        placeholder={value && suppliers.isLoading ? 'Loading…' : 'None'}
        onPress={() => setIsPicking(true)}
        disabled={disabled || !suppliers.data}
      />
      {suppliers.isError && !suppliers.data && (
        <LoadError title="Could not load suppliers" error={suppliers.error} onRetry={suppliers.refetch} />
      )}
      {!!value && (
        <View style={opsStyles.actions}>
          <Button
            title="Clear supplier"
            variant="outline"
            size="sm"
            disabled={disabled}
            onPress={() => onChange('')}
          />
        </View>
      )}
      <SupplierPickerSheet
        visible={isPicking}
        suppliers={suppliers.data ?? []}
        onPick={({ id }) => {
          onChange(id);
          setIsPicking(false);
        }}
        onClose={() => setIsPicking(false)}
      />
    </Field>
  );
}
