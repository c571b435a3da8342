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
  const choices = locations.filter(({ id }) => id !== exclude);
  if (choices.length === 0) {
    return exclude ? (
      <Notice tone="warning" title="No other stock location" message="Add one under Locations first." />
    ) : (
      <Notice
        tone="warning"
        title="No stock locations"
        message="The main store is created on first use from the web Stock page. Or add a location under Locations."
      />
    );
  }
  return (
    <RadioChips
      {...chips}
      label={label}
      options={choices.map(({ id, name }) => ({ value: id, label: name }))}
    />
  );
}
