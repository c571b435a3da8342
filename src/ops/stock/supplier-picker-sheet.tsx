import type { Supplier } from '../core/records/purchasing';
import { matchingSuppliers } from './picker-rules';
import { PickerSheet } from './picker-sheet';

interface SupplierPickerSheetProps {
  visible: boolean;
  suppliers: readonly Supplier[];
  onPick: (supplier: Supplier) => void;
  onClose: () => void;
}

export function SupplierPickerSheet({ suppliers, ...sheet }: SupplierPickerSheetProps) {
  return (
    <PickerSheet
      {...sheet}
      title="Choose a supplier"
      searchLabel="Search suppliers"
      placeholder="Search suppliers"
      matching={(search) => matchingSuppliers(suppliers, search)}
      captionOf={({ contactName, phone }) => [contactName, phone].filter(Boolean).join(' · ')}
      noneText="No matching suppliers. Add one under Suppliers."
    />
  );
}
