import { paiseOf, type Amount } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { memberOf } from '@/core/domain/look-up';
import type { Fulfilment, OrderLineInput } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import {
  cartItemsPayload,
  closedNote,
  lineKey,
  MAX_GUEST_LINES,
  MAX_GUEST_QTY,
  TOO_MANY_DISHES,
  type GuestCart,
  type GuestCartLine,
} from '../../guest-cart-rules';
import { isStayToken } from '../../link-token-rules';
import { allQrItems } from '../menu/qr-menu-rules';
import type { QrMenu } from '../order-records';

/** What a dine-in guest ticks before ordering. */
export const PRESENCE_CONFIRMATION = 'Please pay only if you are physically present at this outlet.';
/** Characters of a cooking note. */
export const MAX_LINE_NOTE = 255;
export const SAVED_CART_TTL_MS = 12 * 60 * 60_000;

const SAVED_NOTE = 120;
const TABLE_LENGTH = 20;

/** Cooking notes by the key of their line. */
export type LineNotes = Readonly<Record<string, string>>;

export interface QrOrderInput {
  fulfilment: Fulfilment;
  /** Dine-in. */
  tableNumber?: string;
  presenceConfirmed?: true;
  /** Delivery to the room. */
  stayAccessToken?: string;
  items: OrderLineInput[];
  notes?: string;
  idempotencyKey: string;
  /** Dishes that were added from a suggestion. */
  recommendedItemIds?: string[];
}

export function qrItemsPayload(cart: GuestCart, lineNotes: LineNotes = {}): OrderLineInput[] {
  const notes = cart.map((line) => lineNotes[line.key]?.trim().slice(0, MAX_LINE_NOTE));
  return cartItemsPayload(cart).map((line, index) => ({
    ...line,
    ...(notes[index] && { notes: notes[index] }),
  }));
}

/** The cart as it is kept on the phone, where there is little room. */
export interface SavedQrCart {
  v: 1;
  /** In milliseconds. */
  savedAt: number;
  lines: (
    | [dishId: string, quantity: number, optionIds: string[]]
    | [dishId: string, quantity: number, optionIds: string[], note: string]
  )[];
  fulfilment?: Fulfilment;
  table?: string;
  /** For the restaurant. */
  note?: string;
  /** Of an order that was sent and not answered: sent again with another key, it would be cooked twice. */
  key?: string;
}

interface OrderPlace {
  fulfilment?: Fulfilment | null;
  table?: string;
  orderNote?: string;
  unansweredKey?: string;
}

export function saveableCart(
  cart: GuestCart,
  lineNotes: LineNotes,
  { fulfilment, table, orderNote, unansweredKey }: OrderPlace,
  savedAt = Date.now(),
): SavedQrCart {
  return {
    v: 1,
    savedAt,
    lines: cart.slice(0, MAX_GUEST_LINES).map(({ key, item, quantity, optionIds }) => {
      const note = lineNotes[key]?.trim().slice(0, SAVED_NOTE);
      return note ? [item.id, quantity, [...optionIds], note] : [item.id, quantity, [...optionIds]];
    }),
    ...(fulfilment && { fulfilment }),
    ...(table && { table: table.slice(0, TABLE_LENGTH) }),
    ...(orderNote && { note: orderNote.slice(0, SAVED_NOTE) }),
    ...(unansweredKey && { key: unansweredKey }),
  };
}

export interface RestoredCart extends OrderPlace {
  cart: GuestCart;
  notes: LineNotes;
}

/** What is left of a stored cart on today's menu. */
export function restoreCart(saved: unknown, menu: QrMenu | null | undefined, now = Date.now()): RestoredCart {
  const lines = memberOf(saved, 'lines');
  const isFresh = now - Number(memberOf(saved, 'savedAt') ?? NaN) < SAVED_CART_TTL_MS;
  if (!menu || memberOf(saved, 'v') !== 1 || !Array.isArray(lines) || !isFresh)
    return { cart: [], notes: {} };

  const dishes = new Map(allQrItems(menu).map((item) => [item.id, item]));
  const cart = new Map<string, GuestCartLine>();
  const notes: Record<string, string> = {};
  for (const line of lines.slice(0, MAX_GUEST_LINES)) {
    const [dishId, savedQuantity, options, note]: unknown[] = Array.isArray(line) ? line : [];
    const item = dishes.get(String(dishId));
    const quantity = Math.min(MAX_GUEST_QTY, Math.floor(Number(savedQuantity)));
    const optionIds = Array.isArray(options) ? options.map(String).sort() : [];
    const offered = item?.modifierGroups.flatMap((group) => group.options.map((option) => option.id)) ?? [];
    if (!item || !(quantity >= 1) || !optionIds.every((id) => offered.includes(id))) continue;

    const key = lineKey(item.id, optionIds);
    if (cart.has(key)) continue;
    cart.set(key, { key, item, quantity, optionIds });
    if (typeof note === 'string' && note.trim()) notes[key] = note.trim().slice(0, MAX_LINE_NOTE);
  }

  const fulfilment = menu.fulfilments.find((way) => way === memberOf(saved, 'fulfilment'));
  const table = menu.tableNumber ? undefined : memberOf(saved, 'table');
  const note = memberOf(saved, 'note');
  const key = memberOf(saved, 'key');
  return {
    cart: [...cart.values()],
    notes,
    ...(fulfilment && { fulfilment }),
    ...(table != null && { table: String(table).slice(0, TABLE_LENGTH) }),
    ...(typeof note === 'string' && { orderNote: note }),
    ...(typeof key === 'string' && key && cart.size > 0 && { unansweredKey: key }),
  };
}

/** Why nothing is ordered to the room, where the bill is only seen later. */
export function newTotal(latest: Amount, shown: Amount): string | null {
  return paiseOf(latest) === paiseOf(shown)
    ? null
    : `Nothing was ordered: the total is ${money(latest)} now, no longer ${money(shown)}.`;
}

export interface QrOrderForm {
  menu: QrMenu | null | undefined;
  cart: GuestCart;
  lineNotes?: LineNotes;
  fulfilment: Fulfilment | null | undefined;
  /** As typed; a code that stands on a table has its own. */
  tableNumber?: string;
  stayAccessToken?: string | null;
  notes: string;
  idempotencyKey: string;
  presenceConfirmed: boolean;
  recommendedItemIds?: readonly string[];
}

type Destination = Pick<QrOrderInput, 'tableNumber' | 'presenceConfirmed' | 'stayAccessToken'>;

function tableOf(form: QrOrderForm, menu: QrMenu): BuildResult<Destination> {
  const tableNumber = String(menu.tableNumber || (form.tableNumber ?? '')).trim();
  if (!tableNumber) return refused('Enter your table number.', 'table');
  if (!/^[^\r\n<>]{1,20}$/.test(tableNumber)) {
    return refused('Enter a valid table number (up to 20 characters).', 'table');
  }
  if (!form.presenceConfirmed) return refused(PRESENCE_CONFIRMATION);
  return { ok: true, value: { tableNumber, presenceConfirmed: true } };
}

function roomOf({ stayAccessToken }: QrOrderForm): BuildResult<Destination> {
  if (isStayToken(stayAccessToken)) return { ok: true, value: { stayAccessToken } };
  return refused('Open your stay in the app (the link from the front desk) to order to your room.');
}

export function buildQrOrder(form: QrOrderForm): BuildResult<QrOrderInput> {
  const { menu, cart, fulfilment, idempotencyKey } = form;
  if (!menu) return refused('The menu has not loaded yet.');
  const closed = closedNote(menu.outlet);
  if (closed) return refused(closed);
  if (cart.length === 0) return refused('Add at least one dish.');
  if (cart.length > MAX_GUEST_LINES) return refused(TOO_MANY_DISHES);
  if (!fulfilment || !menu.fulfilments.includes(fulfilment)) {
    return refused(
      menu.tableNumber
        ? `This QR code is for table ${menu.tableNumber}.`
        : 'Choose dine-in or delivery to your room.',
    );
  }
  const destination = fulfilment === 'dine_in' ? tableOf(form, menu) : roomOf(form);
  if (!destination.ok) return destination;

  const notes = form.notes.trim().slice(0, 500);
  const inCart = (id: string) => cart.some((line) => line.item.id === id);
  const recommendedItemIds = [...new Set(form.recommendedItemIds)].filter(inCart);
  return {
    ok: true,
    value: {
      fulfilment,
      ...destination.value,
      items: qrItemsPayload(cart, form.lineNotes),
      ...(notes && { notes }),
      idempotencyKey,
      ...(recommendedItemIds.length > 0 && { recommendedItemIds }),
    },
  };
}
