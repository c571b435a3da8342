import type { Fulfilment, MenuItem } from '@/core/domain/operations/food';
import { addGuestLine, changeGuestLine, lineKey, type GuestCart } from '../../guest-cart-rules';
import type { QrMenu } from '../order-records';
import type { LineNotes, RestoredCart } from './qr-cart-rules';

/** What a guest has put together and not ordered yet. */
export interface OrderDraft {
  cart: GuestCart;
  notes: LineNotes;
  /** As chosen, whatever the code allows. */
  fulfilment: Fulfilment;
  /** As typed, for a code that stands on no table. */
  table: string;
  /** For the restaurant. */
  orderNote: string;
  /** The guest has confirmed to be at the outlet. */
  isPresent: boolean;
  /** Dishes that were added from a suggestion. */
  recommended: readonly string[];
}

const EMPTY: OrderDraft = {
  cart: [],
  notes: {},
  fulfilment: 'dine_in',
  table: '',
  orderNote: '',
  isPresent: false,
  recommended: [],
};

export function restoredDraft({ unansweredKey, fulfilment, ...restored }: RestoredCart): OrderDraft {
  if (restored.cart.length === 0) return EMPTY;
  return {
    ...EMPTY,
    ...restored,
    fulfilment: fulfilment ?? EMPTY.fulfilment,
    // Nothing was sent without it.
    isPresent: !!unansweredKey,
  };
}

/** The next order goes to the same place. */
export const nextDraft = ({ fulfilment, table }: OrderDraft): OrderDraft => ({ ...EMPTY, fulfilment, table });

export function wayOf({ fulfilments }: QrMenu, { fulfilment }: OrderDraft): Fulfilment {
  return fulfilments.includes(fulfilment) ? fulfilment : (fulfilments[0] ?? 'dine_in');
}

export interface DishChoice {
  item: MenuItem;
  optionIds?: readonly string[];
  quantity?: number;
  note?: string;
  isRecommended?: boolean;
}

export function withDish(
  draft: OrderDraft,
  { item, optionIds = [], quantity = 1, note = '', isRecommended = false }: DishChoice,
): OrderDraft {
  const cart = Array.from({ length: quantity }).reduce<GuestCart>(
    (filled) => addGuestLine(filled, item, optionIds),
    draft.cart,
  );
  const key = lineKey(item.id, optionIds);
  // A dish that was taken out and is picked again comes without its old instructions.
  const earlier = draft.cart.some((line) => line.key === key) ? draft.notes[key] : undefined;
  return {
    ...draft,
    cart,
    notes: { ...draft.notes, [key]: note.trim() || (earlier ?? '') },
    recommended: isRecommended ? [...new Set([...draft.recommended, item.id])] : draft.recommended,
  };
}

/** One less of the line that was added last. */
export function withLess(draft: OrderDraft, dishId: string): OrderDraft {
  const line = draft.cart.findLast(({ item }) => item.id === dishId);
  return line ? { ...draft, cart: changeGuestLine(draft.cart, line.key, -1) } : draft;
}
