import type { StockItem } from '../core/records/stock';
import { matchingItems } from './picker-rules';
import { PickerSheet } from './picker-sheet';
import { availableAt, qty } from './quantity-rules';

interface ItemPickerSheetProps {
  visible: boolean;
  items: readonly StockItem[];
  onPick: (item: StockItem) => void;
  onClose: () => void;
  /** Tells also how much is there. */
  locationId?: string;
  /** The ids of items that are not offered. */
  exclude?: readonly string[];
}

export function ItemPickerSheet({ items, locationId, exclude, ...sheet }: ItemPickerSheetProps) {
  return (
    <PickerSheet
      {...sheet}
      title="Choose an item"
      searchLabel="Search items"
      placeholder="Search name or SKU"
      matching={(search) => matchingItems(items, search, exclude)}
      captionOf={(item) =>
        [
          locationId && `${qty(availableAt(item, locationId), item.unit)} here`,
          `${qty(item.onHand, item.unit)} in all`,
          item.category,
        ]
          .filter(Boolean)
          .join(' · ')
      }
      noneText="No matching items."
    />
  );
}
