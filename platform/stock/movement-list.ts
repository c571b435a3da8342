/*
 * Replays one hotel's movements in stored order to find the running balance at each item and
 * location, then turns the list round for display.
 */
import type { StockMovement } from '../../src/ops/core/records/stock';
import { toQuantity, valueOf } from './ledger';
import type { StockStore } from './stock-types';

/** The ledger as it is shown, newest first, each line with the balance that it left at its location. */
export function newestMovements(
  { movements, items }: StockStore,
  hotelId: string,
): { stockItemId: string; movement: StockMovement }[] {
  const balances = new Map<string, number>();
  return movements
    .filter((one) => one.hotelId === hotelId)
    .map(({ hotelId: _, stockItemId, ref, ...movement }) => {
      const item = items.find(({ id }) => id === stockItemId);
      const place = `${stockItemId} ${movement.locationId}`;
      // The sum runs from the oldest movement on, so the list may only be reversed afterwards: +10
      // and then -3 leave 10 and 7, shown as 7 and 10.
      const balanceAfter = toQuantity((balances.get(place) ?? 0) + movement.quantity);
      balances.set(place, balanceAfter);
      return {
        stockItemId,
        movement: {
          ...movement,
          itemName: item?.name ?? '',
          unit: item?.unit ?? 'pcs',
          value: valueOf(movement),
          balanceAfter,
          refType: ref?.type ?? null,
        },
      };
    })
    .reverse();
}
