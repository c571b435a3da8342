import { amountOf, paiseOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { isFound } from '@/core/format/words';
import type { StockCountInput, StockItem } from '../../core/records/stock';
import { availableAt, MAX_QTY, parseNumber, qty, round2, round3 } from '../quantity-rules';

export const MAX_COUNT_LINES = 500;

/** What was typed for each item, by its id. Blank means not counted; 0 is a count. */
export type TypedCounts = Readonly<Partial<Record<string, string>>>;

type CountedItem = Pick<StockItem, 'id' | 'name' | 'unit' | 'balances' | 'avgCost'>;

export interface CountRow<Item extends CountedItem = CountedItem> {
  item: Item;
  /** What the books say. */
  system: number;
  counted: number;
  variance: number;
  varianceValue: number;
}

export const isCounted = (counts: TypedCounts, itemId: string) => !!counts[itemId]?.trim();
export const hasCounts = (counts: TypedCounts) => Object.keys(counts).some((id) => isCounted(counts, id));

/** Null while the text is no count. */
export function countRow<Item extends CountedItem>(
  item: Item,
  locationId: string,
  typed: string,
): CountRow<Item> | null {
  const counted = parseNumber(typed, 3, { min: 0, max: MAX_QTY });
  if (counted === null) return null;
  const system = availableAt(item, locationId);
  const variance = round3(counted - system);
  return { item, system, counted, variance, varianceValue: round2(variance * amountOf(item.avgCost)) };
}

export function countRows<Item extends CountedItem>(
  items: readonly Item[],
  locationId: string,
  counts: TypedCounts,
): BuildResult<CountRow<Item>[]> {
  const rows: CountRow<Item>[] = [];
  for (const item of items) {
    if (!isCounted(counts, item.id)) continue;
    const row = countRow(item, locationId, counts[item.id] ?? '');
    if (!row) return refused(`${item.name}: enter the counted ${item.unit} (0 or more, up to 3 decimals).`);
    rows.push(row);
  }
  return { ok: true, value: rows };
}

/** The counts as far as they are typed: on the way to "2.5", "2." is no mistake yet. */
export function settled(counts: TypedCounts, focusedId: string | null): TypedCounts {
  const text = focusedId && counts[focusedId];
  return text && /\d\.$/.test(text) ? { ...counts, [focusedId]: text.slice(0, -1) } : counts;
}

export function buildCount(
  locationId: string | null | undefined,
  items: readonly CountedItem[],
  counts: TypedCounts,
  note: string,
  idempotencyKey: string,
): BuildResult<StockCountInput> {
  if (!locationId) return refused('Choose the location you counted.');
  const rows = countRows(items, locationId, counts);
  if (!rows.ok) return rows;
  if (rows.value.length === 0) return refused('Enter the count for at least one item.');
  if (rows.value.length > MAX_COUNT_LINES) return refused(`At most ${MAX_COUNT_LINES} items per stock take.`);
  const notes = note.trim();
  if (notes.length > 1000) return refused('Keep the note under 1000 characters.');
  return {
    ok: true,
    value: {
      locationId,
      lines: rows.value.map(({ item, counted }) => ({ stockItemId: item.id, countedQuantity: counted })),
      idempotencyKey,
      ...(notes && { notes }),
    },
  };
}

/** Why a count isn't posted yet: what has come in since would be written off. Sales refuse nothing. */
export function risenStock(
  latest: readonly CountedItem[],
  shown: readonly CountedItem[],
  { locationId, counts }: { locationId: string; counts: TypedCounts },
): string | null {
  const risen = latest.flatMap((item) => {
    const before = shown.find(({ id }) => id === item.id);
    const [from, to] = [before && availableAt(before, locationId), availableAt(item, locationId)];
    return isCounted(counts, item.id) && from !== undefined && to > from
      ? [`${item.name} ${qty(from)} → ${qty(to, item.unit)}`]
      : [];
  });
  if (risen.length === 0) return null;
  const others = risen.length > 3 ? ` and ${risen.length - 3} more` : '';
  return `Nothing was posted: stock has come in meanwhile. ${risen.slice(0, 3).join(', ')}${others}. Check these figures first.`;
}

export function estimatedDifference(rows: readonly Pick<CountRow, 'varianceValue'>[]): number {
  return rows.reduce((paise, { varianceValue }) => paise + paiseOf(varianceValue), 0) / 100;
}

interface CountFilter {
  locationId: string;
  counts: TypedCounts;
  search: string;
  /** Also what isn't stocked there. */
  isAll: boolean;
}

/** A line that was typed into stays in sight: it would vanish under the finger that corrects it. */
export function listedForCount<Item extends CountedItem>(
  items: readonly Item[],
  { locationId, counts, search, isAll }: CountFilter,
): Item[] {
  return items.filter(
    (item) =>
      isFound(search.trim(), [item.name]) &&
      (isAll || item.id in counts || availableAt(item, locationId) !== 0),
  );
}
