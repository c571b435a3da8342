import type { KitchenChange } from '../food/food';
import { book, toQuantity, type Occasion } from './ledger';
import type { StockStore } from './stock-types';

/** The outlet's own store, or the main one. */
function storeOfOutlet({ locations }: StockStore, hotelId: string, outletId: string) {
  const active = locations.filter((one) => one.hotelId === hotelId && one.isActive);
  return active.find((one) => one.outletId === outletId) ?? active.find(({ isDefault }) => isDefault);
}

/**
 * What dishes are made of leaves the stock when the kitchen gets them, and returns when they are taken off the bill. A
 * sale is never refused for lack of stock. However often a dish is told, it counts once.
 */
export function bookIngredients(
  store: StockStore,
  occasion: Occasion,
  { kind, order, lines }: KitchenChange,
): void {
  const location = storeOfOutlet(store, order.hotelId, order.outletId);
  if (!location) return;
  for (const dish of lines) {
    const booked = store.movements.filter(({ ref }) => ref?.type === 'fnb_order_item' && ref.id === dish.id);
    const isOut = booked.reduce((sum, { quantity }) => sum + quantity, 0) < 0;
    if (isOut === (kind === 'fired')) continue;
    const ref = { type: 'fnb_order_item', id: dish.id };
    const reason = `Order ${order.orderNumber} · ${dish.quantity} × ${dish.name}`;
    if (kind === 'returned') {
      for (const { stockItemId, locationId, quantity, unitCost } of booked.filter(
        (one) => one.quantity < 0,
      )) {
        book(store, occasion, {
          type: 'consumption_reversal',
          stockItemId,
          locationId,
          quantity: -quantity,
          unitCost,
          reason,
          ref,
        });
      }
      continue;
    }
    for (const { stockItemId, quantity } of store.recipes.get(dish.menuItemId) ?? []) {
      book(store, occasion, {
        type: 'consumption',
        stockItemId,
        locationId: location.id,
        quantity: -toQuantity(quantity * dish.quantity),
        reason,
        ref,
      });
    }
  }
}
