import type { Gaps } from '@/core/api/replies';
import { chosenOptions, unitPaise } from '@/core/domain/operations/dish-options';
import { dishGaps, type MenuItem, type OrderLineInput } from '@/core/domain/operations/food';

// A guest's food cart and the menu it is filled from, in the stay portal and behind a restaurant's QR code.

/** Different dishes in one cart and one order. */
export const MAX_GUEST_LINES = 20;
export const TOO_MANY_DISHES = `At most ${MAX_GUEST_LINES} different dishes per order.`;
/** Units on one line. */
export const MAX_GUEST_QTY = 20;

export interface GuestCartLine {
  key: string;
  item: MenuItem;
  quantity: number;
  /** Sorted, so that the same picks are the same line. */
  optionIds: readonly string[];
}
export type GuestCart = readonly GuestCartLine[];

const units = (quantity: number) => Math.min(MAX_GUEST_QTY, quantity);

export function lineKey(itemId: string, optionIds: readonly string[]): string {
  return `${itemId}:${[...optionIds].sort().join()}`;
}

/** One more of the dish. A cart that has no room for it is given back itself. */
export function addGuestLine(cart: GuestCart, item: MenuItem, optionIds: readonly string[] = []): GuestCart {
  const key = lineKey(item.id, optionIds);
  if (cart.some((line) => line.key === key)) return changeGuestLine(cart, key, 1);
  if (cart.length >= MAX_GUEST_LINES) return cart;
  return [...cart, { key, item, quantity: 1, optionIds: [...optionIds].sort() }];
}

/** A line that comes to nothing goes. */
export function changeGuestLine(cart: GuestCart, key: string, step: number): GuestCart {
  return cart
    .map((line) => (line.key === key ? { ...line, quantity: units(line.quantity + step) } : line))
    .filter((line) => line.quantity >= 1);
}

const linePaise = ({ item, optionIds, quantity }: GuestCartLine) => unitPaise(item, optionIds) * quantity;

export function guestLineTotal(line: GuestCartLine): number {
  return linePaise(line) / 100;
}

/** Before taxes and service charge. */
export function guestCartSubtotal(cart: GuestCart): number {
  return cart.reduce((sum, line) => sum + linePaise(line), 0) / 100;
}

export function guestCartCount(cart: GuestCart): number {
  return cart.reduce((sum, line) => sum + line.quantity, 0);
}

export function guestOptionNames({ item, optionIds }: GuestCartLine): string[] {
  return chosenOptions(item, optionIds).map((option) => option.name);
}

export function cartItemsPayload(cart: GuestCart): OrderLineInput[] {
  return cart.map(({ item, quantity, optionIds }) => ({
    menuItemId: item.id,
    quantity: Math.max(1, units(Math.round(quantity))),
    modifierOptionIds: [...optionIds],
  }));
}

/** Whether a price that was read at this time can be agreed to without asking for it again. */
export const isPriceNew = (readAt: number, now = Date.now()) => now - readAt <= 3000;

export interface MenuSection {
  id: string;
  name: string;
  items: MenuItem[];
}

export interface SectionedMenu {
  categories: MenuSection[];
  /** Dishes without a category. */
  uncategorized: MenuItem[];
}

export const sectionGaps: Gaps<SectionedMenu> = {
  categories: [{ items: [dishGaps] }],
  uncategorized: [dishGaps],
};

/** The categories that have dishes, then the dishes that have no category. */
export function menuSections(menu: SectionedMenu | null | undefined): MenuSection[] {
  if (!menu) return [];
  const more = { id: 'other', name: 'More', items: menu.uncategorized };
  return [...menu.categories, more].filter((section) => section.items.length > 0);
}

interface OpeningState {
  name: string;
  isOpen: boolean;
  /** As the outlet writes it. */
  openingTime: string;
}

export function closedNote(outlet: OpeningState | null | undefined): string | null {
  if (!outlet || outlet.isOpen) return null;
  const opening = outlet.openingTime ? `. It opens at ${outlet.openingTime}` : '';
  return `${outlet.name} is closed now${opening}.`;
}
