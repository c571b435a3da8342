import { records, type World } from '../world';
import type { OrderLineRecord, OrderRecord, OutletRecord, SuggestionRecord } from './food-types';
import { sampleQrCodes } from './guests/sample-qr-codes';
import { sampleMenus } from './sample-menus';
import { sampleOrders } from './sample-orders';

/** Outlets, menus, orders and tills: guests and staff order, pay and serve from these. */
export const foodRecords = records((world) => {
  const menus = sampleMenus(world);
  return {
    ...menus,
    ...sampleOrders(world, menus),
    qrCodes: sampleQrCodes(),
    suggestions: [] as SuggestionRecord[],
  };
});

export interface KitchenChange {
  /** "returned" when dishes that the kitchen had are taken off the bill. */
  kind: 'fired' | 'returned';
  order: OrderRecord;
  lines: OrderLineRecord[];
}

/** Told of every dish that the kitchen gets or gives back, as what it is made of leaves the stock or returns. */
export const kitchenWatchers = records(() => [] as ((change: KitchenChange) => void)[]);

export function tellKitchenWatchers(world: World, change: KitchenChange): void {
  if (change.lines.length > 0) for (const watcher of kitchenWatchers(world)) watcher(change);
}

export function outletsOf(world: World, hotelId: string): OutletRecord[] {
  return foodRecords(world).outlets.filter((outlet) => outlet.hotelId === hotelId);
}
