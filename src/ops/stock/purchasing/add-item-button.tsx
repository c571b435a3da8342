import { useState } from 'react';
import { Button } from '@/core/ui/button';
import type { StockItem } from '../../core/records/stock';
import { ItemPickerSheet } from '../item-picker-sheet';

interface AddItemButtonProps {
  items: readonly StockItem[];
  /** The ids of those on the form already. */
  exclude: readonly string[];
  /** Tells also how much is there. */
  locationId?: string;
  onAdd: (item: StockItem) => void;
  disabled: boolean;
}

export function AddItemButton({ onAdd, disabled, ...picker }: AddItemButtonProps) {
  const [isPicking, setIsPicking] = useState(false);
  return (
    <>
      <Button
        title="Add item"
        variant="secondary"
        size="sm"
        disabled={disabled}
        onPress={() => setIsPicking(true)}
      />
      <ItemPickerSheet
        {...picker}
        visible={isPicking}
        onPick={(item) => {
          onAdd(item);
          setIsPicking(false);
        }}
        onClose={() => setIsPicking(false)}
      />
    </>
  );
}
