import { Pill } from '@/core/ui/cards/pill';
import { stockFlag } from './picker-rules';

/** The one thing to know first about an item, if anything. */
export function StockFlags({ item }: { item: Parameters<typeof stockFlag>[0] }) {
  const flag = stockFlag(item);
  return flag && <Pill {...flag} />;
}
