import { useState } from 'react';
import { Field } from '@/core/ui/fields/field';
import type { Supplier } from '../../core/records/purchasing';
import { PickField } from '../pick-field';
import { SupplierPickerSheet } from '../supplier-picker-sheet';

interface SupplierFieldProps {
  suppliers: readonly Supplier[];
  value: string;
  onChange: (supplierId: string) => void;
  disabled: boolean;
}

export function SupplierField({ suppliers, value, onChange, disabled }: SupplierFieldProps) {
  const [isPicking, setIsPicking] = useState(false);
  return (
    <Field label="Supplier">
      <PickField
        label="Supplier"
        value={suppliers.find(({ id }) => id === value)?.name}
        placeholder="Choose the supplier"
        onPress={() => setIsPicking(true)}
        disabled={disabled}
      />
      <SupplierPickerSheet
        visible={isPicking}
        suppliers={suppliers}
        onPick={({ id }) => {
          onChange(id);
          setIsPicking(false);
        }}
        onClose={() => setIsPicking(false)}
      />
    </Field>
  );
}
