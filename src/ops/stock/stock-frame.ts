import type { ComponentProps } from 'react';
import type { OpsScreen } from '@/core/ui/screen/ops-screen';

/**
 * What the stock screen gives each of its tabs for their `OpsList` or `OpsScreen`: the title, the row of tabs as `top`,
 * and the pull that reads all of stock again.
 */
export type StockFrame = Pick<
  ComponentProps<typeof OpsScreen>,
  'title' | 'subtitle' | 'top' | 'onRefresh' | 'refreshing'
>;
