import { byText, isFound } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import type { Supplier } from '../core/records/purchasing';
import type { StockItem, StockLocation } from '../core/records/stock';

// What can be picked on the stock screens, and how it is marked there.

const MAX_SHOWN = 60;

/** The main store first. */
export function activeLocations(locations: readonly StockLocation[] | null | undefined): StockLocation[] {
  return (locations ?? [])
    .filter((location) => location.isActive)
    .sort((a, b) => Number(b.isDefault) - Number(a.isDefault) || byText(a.name, b.name));
}

/**
 * Where goods go that are meant for `locationId`: one that was switched off can't be counted or moved from, so the main
 * store takes its place. While no location is known, the given one stays.
 */
export function deliveryLocationId(
  locationId: string | null | undefined,
  locations: readonly StockLocation[] | null | undefined,
): string {
  const active = activeLocations(locations);
  return (active.find(({ id }) => id === locationId) ?? active[0])?.id ?? locationId ?? '';
}

export function matchingItems<Item extends Pick<StockItem, 'id' | 'name' | 'sku' | 'isActive'>>(
  items: readonly Item[],
  search: string,
  exclude: readonly string[] = [],
): Item[] {
  return items
    .filter((item) => item.isActive && !exclude.includes(item.id))
    .filter(({ name, sku }) => isFound(search.trim(), [name, sku]))
    .slice(0, MAX_SHOWN);
}

export function matchingSuppliers<Entry extends Pick<Supplier, 'name' | 'isActive'>>(
  suppliers: readonly Entry[],
  search: string,
): Entry[] {
  return suppliers
    .filter(({ isActive, name }) => isActive && isFound(search.trim(), [name]))
    .slice(0, MAX_SHOWN);
}

/** The one thing to know first about an item. */
export function stockFlag(
  item: Pick<StockItem, 'isActive' | 'negative' | 'low'>,
): { text: string; tone: Tone } | null {
  if (!item.isActive) return { text: 'Inactive', tone: 'neutral' };
  if (item.negative) return { text: 'Negative', tone: 'danger' };
  return item.low ? { text: 'Reorder', tone: 'warning' } : null;
}
