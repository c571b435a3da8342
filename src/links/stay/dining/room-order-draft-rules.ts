import type { Amount } from '@/core/domain/amount';
import { memberOf } from '@/core/domain/look-up';
import { chosenOptions } from '@/core/domain/operations/dish-options';
import type { PickedImage } from '@/core/photos/photo-rules';
import { lineKey, type GuestCart, type GuestCartLine } from '../../guest-cart-rules';
import type { CartQuote, GuestPortalOrder } from '../stay-records';

/** An order that is being put together. */
export interface OrderDraft {
  cart: GuestCart;
  /** The outlet of the first dish. Menus may come in another order later. */
  outletId: string | null;
  /** The order that the dishes are added to. */
  addTo: GuestPortalOrder | null;
  notes: string;
  /** The price that the guest was told to pay, from that moment on. */
  toPay: CartQuote | null;
  utr: string;
  /** The guest has named a payment that no order was placed for: it may have been made. */
  mayHavePaid: boolean;
  proof: PickedImage | null;
}

export const NEW_ORDER: OrderDraft = {
  cart: [],
  outletId: null,
  addTo: null,
  notes: '',
  toPay: null,
  utr: '',
  mayHavePaid: false,
  proof: null,
};

/** An order that money may have been paid for, or that was sent: then with its key, until it is answered. */
export interface UnfinishedOrder {
  draft: OrderDraft;
  key?: string;
}

export const KEPT_ON_PHONE_MS = 12 * 60 * 60_000;

/** With its name and prices, as it may have sold out when it comes back. */
type SavedLine = [
  dishId: string,
  quantity: number,
  name: string,
  price: Amount,
  options: [id: string, name: string, price: Amount][],
];

interface SavedOrder {
  v: 1;
  /** In milliseconds. */
  savedAt: number;
  lines: SavedLine[];
  /** The screenshot only helps staff to find the payment. */
  rest: Omit<OrderDraft, 'cart' | 'proof'>;
  key?: string;
}

/** As the phone keeps it, which has little room. */
export function saveableOrder(
  { draft: { cart, proof: _, ...rest }, key }: UnfinishedOrder,
  savedAt = Date.now(),
): SavedOrder {
  return {
    v: 1,
    savedAt,
    lines: cart.map(({ item, quantity, optionIds }) => [
      item.id,
      quantity,
      item.name,
      item.price,
      chosenOptions(item, optionIds).map(({ id, name, price }) => [id, name, price]),
    ]),
    rest: { ...rest, addTo: rest.addTo && { ...rest.addTo, items: [] } },
    key,
  };
}

function isLine(line: unknown): boolean {
  const [id, quantity, name, , options]: unknown[] = Array.isArray(line) ? line : [];
  const isDish = typeof id === 'string' && typeof name === 'string' && Number(quantity) >= 1;
  return isDish && Array.isArray(options) && options.every(Array.isArray);
}

function isSavedOrder(saved: unknown): saved is SavedOrder {
  const lines = memberOf(saved, 'lines');
  const rest = memberOf(saved, 'rest');
  return (
    memberOf(saved, 'v') === 1 &&
    Array.isArray(lines) &&
    lines.every(isLine) &&
    typeof memberOf(rest, 'utr') === 'string' &&
    typeof memberOf(rest, 'notes') === 'string'
  );
}

function restoredLine([id, quantity, name, price, chosen]: SavedLine): GuestCartLine {
  const options = chosen.map(([optionId, optionName, extra]) => ({
    id: optionId,
    name: optionName,
    price: extra,
  }));
  const optionIds = options.map((option) => option.id).sort();
  const { length } = options;
  const group = { id: 'chosen', name: '', minSelect: length, maxSelect: length, options };
  return {
    key: lineKey(id, optionIds),
    item: { id, name, price, isVeg: false, isAvailable: true, modifierGroups: [group] },
    quantity,
    optionIds,
  };
}

/** Undefined for what is damaged, too old or from another version. */
export function restoredOrder(saved: unknown, now = Date.now()): UnfinishedOrder | undefined {
  if (!isSavedOrder(saved) || !(now - saved.savedAt < KEPT_ON_PHONE_MS)) return undefined;
  const { lines, rest, key } = saved;
  return { draft: { ...NEW_ORDER, ...rest, cart: lines.map(restoredLine) }, key };
}
