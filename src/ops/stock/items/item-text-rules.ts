import { amountOf, paiseOf } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import type { StockItem, StockItemDetail } from '../../core/records/stock';
import { costPerUnit, qty } from '../quantity-rules';

/** What an item costs, when it is ordered again, and whether dishes use it. */
export function itemFacts({ item, usedInRecipes }: StockItemDetail): string {
  const { lastCost, reorderLevel, reorderQuantity, taxPercent, unit } = item;
  const order = reorderQuantity == null ? '' : `, order ${qty(reorderQuantity, unit)}`;
  return [
    lastCost == null ? '' : `Last bought at ${costPerUnit(lastCost, unit)}.`,
    reorderLevel == null ? 'No reorder level.' : `Reorder at ${qty(reorderLevel, unit)}${order}.`,
    `GST ${amountOf(taxPercent)}%.`,
    usedInRecipes ? `In ${usedInRecipes} recipe line(s).` : 'Not in any recipe.',
  ]
    .filter(Boolean)
    .join(' ');
}

/** The last line of an item's card. */
export function itemCaption({
  category,
  avgCost,
  unit,
  stockValue,
  low,
  suggestedOrder,
}: Pick<StockItem, 'category' | 'avgCost' | 'unit' | 'stockValue' | 'low' | 'suggestedOrder'>): string {
  return [
    category,
    `avg ${costPerUnit(avgCost, unit)}`,
    `value ${money(stockValue)}`,
    low && amountOf(suggestedOrder) !== 0 && `order ${qty(suggestedOrder, unit)}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

export function totalValue(items: readonly Pick<StockItem, 'stockValue'>[]): number {
  return items.reduce((paise, { stockValue }) => paise + paiseOf(stockValue), 0) / 100;
}
