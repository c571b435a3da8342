import { Notice } from '@/core/ui/cards/notice';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import type { StockLocation } from '../core/records/stock';

interface LocationChipsProps {
  label?: string;
  locations: readonly StockLocation[];
  value: string | null | undefined;
  onChange: (locationId: string) => void;
  /** The id of one that is left out. */
  exclude?: string | null;
  disabled?: boolean;
}

export function LocationChips({ label = 'Location', locations, exclude, ...chips }: LocationChipsProps) {
  if (locations.length === 0) {
    return (
      <Notice
        tone="warning"
        title="No stock locations"
        message="The main store is created on first use from the web Stock page."
      />
    );
  }
  return (
    <RadioChips
      {...chips}
      label={label}
      options={locations
        .filter(({ id }) => id !== exclude)
        .map(({ id, name }) => ({ value: id, label: name }))}
    />
  );
}
