import { chosenOptions, unitPaise } from '@/core/domain/operations/dish-options';
import type { MenuItem } from '@/core/domain/operations/food';
import { isFound } from '@/core/format/words';
import type { OutletMenu } from '../../core/records/menu';
import type { FnbOrderItem } from '../../core/records/orders';
import { dishesOf } from '../menu/menu-rules';

/** In one order, or in one addition to it. */
export const MAX_LINES = 40;
/** On one line. */
export const MAX_QTY = 50;

export interface PosCartLine {
  /** Tells the lines apart on the screen. */
  key: string;
  item: MenuItem;
  quantity: number;
  /** Sorted, so that the same picks are the same line. */
  optionIds: readonly string[];
  notes: string;
}
export type PosCart = readonly PosCartLine[];
/** Builds on the cart as it is by then: two quick taps can come before it is drawn again. */
export type CartChange = (now: PosCart) => PosCart;

/** One more of the dish: on a line of its own when the line there is has a note for the kitchen. */
export function addToCart(cart: PosCart, item: MenuItem, optionIds: readonly string[], key: string): PosCart {
  const sorted = [...optionIds].sort();
  const same = cart.find(
    (line) => line.item.id === item.id && !line.notes && line.optionIds.join() === sorted.join(),
  );
  if (same) return changeQuantity(cart, same.key, 1);
  return [...cart, { key, item, quantity: 1, optionIds: sorted, notes: '' }];
}

export function changeQuantity(cart: PosCart, key: string, step: number): PosCart {
  return cart
    .map((line) => (line.key === key ? { ...line, quantity: Math.min(MAX_QTY, line.quantity + step) } : line))
    .filter((line) => line.quantity >= 1);
}

export function setLineNote(cart: PosCart, key: string, text: string): PosCart {
  return cart.map((line) => (line.key === key ? { ...line, notes: text.slice(0, 255) } : line));
}

/** As the menu has it by now. What is no longer on it, a dish or an option, keeps its price. */
export function atMenuPrice(item: MenuItem, menu: OutletMenu | undefined): MenuItem {
  const onMenu = menu && dishesOf(menu).find(({ id }) => id === item.id);
  if (!onMenu) return item;
  const options = onMenu.modifierGroups.flatMap((group) => group.options);
  return {
    ...item,
    price: onMenu.price,
    modifierGroups: item.modifierGroups.map((group) => ({
      ...group,
      options: group.options.map((option) => ({
        ...option,
        price: (options.find(({ id }) => id === option.id) ?? option).price,
      })),
    })),
  };
}

type Choice = Pick<PosCartLine, 'item' | 'optionIds'>;

export function lineUnitPrice({ item, optionIds }: Choice): number {
  return unitPaise(item, optionIds) / 100;
}

export function optionNames({ item, optionIds }: Choice): string[] {
  return chosenOptions(item, optionIds).map((option) => option.name);
}

/** Before taxes and service charge. */
export function cartNet(cart: PosCart): number {
  return cart.reduce((sum, line) => sum + unitPaise(line.item, line.optionIds) * line.quantity, 0) / 100;
}

export function cartCount(cart: PosCart): number {
  return cart.reduce((sum, line) => sum + line.quantity, 0);
}

export function orderableItems(menu: OutletMenu | null | undefined): MenuItem[] {
  if (!menu) return [];
  const sold = menu.categories.filter((category) => category.isActive).flatMap((category) => category.items);
  return [...sold, ...menu.uncategorized].filter((item) => item.isAvailable);
}

/** `category` is an id, "all", or "none" for dishes without one. */
export function filterMenu(items: readonly MenuItem[], category: string, search: string): MenuItem[] {
  return items.filter((item) => {
    const inCategory = category === 'all' || (item.categoryId || 'none') === category;
    return inCategory && isFound(search.trim(), [item.name]);
  });
}

interface MenuTab {
  value: string;
  label: string;
}

/** The categories that have something to sell, as `filterMenu` takes them. */
export function menuTabs(menu: OutletMenu | null | undefined): MenuTab[] {
  const isSold = (item: MenuItem) => item.isAvailable;
  const categories = (menu?.categories ?? []).filter(
    (category) => category.isActive && category.items.some(isSold),
  );
  return [
    { value: 'all', label: 'All' },
    ...categories.map(({ id, name }) => ({ value: id, label: name })),
    ...(menu?.uncategorized.some(isSold) ? [{ value: 'none', label: 'Other' }] : []),
  ];
}

/**
 * Whether an order has the dishes that were sent: each line of the cart is a line of its own that was not there before.
 * They can also be a colleague's.
 */
export function hasArrived(
  cart: PosCart,
  now: readonly FnbOrderItem[],
  before: readonly FnbOrderItem[],
): boolean {
  const added = now.filter(({ id }) => !before.some((known) => known.id === id)).map(lineText);
  return cart.every((line) => {
    const at = added.indexOf(
      lineText({
        name: line.item.name,
        quantity: line.quantity,
        modifiers: optionNames(line).map((option) => ({ option })),
        notes: line.notes,
      }),
    );
    if (at >= 0) added.splice(at, 1);
    return at >= 0;
  });
}

/** What has been put into the cart since `sent` went out. */
export function cartWithout(cart: PosCart, sent: PosCart): PosCart {
  return sent.reduce((rest, { key, quantity }) => changeQuantity(rest, key, -quantity), cart);
}

const lineText = ({
  name,
  quantity,
  modifiers,
  notes,
}: Omit<FnbOrderItem, 'id' | 'lineNet' | 'status' | 'voidReason'>) =>
  JSON.stringify([name, quantity, modifiers.map(({ option }) => option).sort(), notes?.trim() || null]);
