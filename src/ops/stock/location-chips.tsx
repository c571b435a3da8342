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
    return (
      <Notice
        tone="warning"
        title={exclude ? 'No other stock location' : 'No stock locations'}
        message="Whoever manages stock adds them under Locations."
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
