import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import type { Change } from '@/core/form/use-entries';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { useInFront } from '@/core/navigation/use-in-front';
import type { Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { qrCartStorage } from '@/core/session/storage';
import { useLastWrite } from '@/core/write/last-writes';
import { isPriceNew } from '../../guest-cart-rules';
import type { CartQuote } from '../../stay/stay-records';
import { QR_KEY, qrOrderQuery, readStayToken, refreshFoodOrders, stayTokenQuery } from '../order-queries';
import type { QrMenu, QrOrder } from '../order-records';
import { guestFnbQrService } from '../order-service';
import { nextDraft, restoredDraft, wayOf, type OrderDraft } from './order-draft-rules';
import { buildQrOrder, newTotal, restoreCart, saveableCart, type QrOrderInput } from './qr-cart-rules';

interface QrOrderOptions {
  token: string;
  menu: QrMenu;
  /** The cart as the phone has kept it. */
  saved: unknown;
  orders: Reading<QrOrder[]>;
  onPlaced: (order: QrOrder) => void;
}

async function keepCart(
  token: string,
  { cart, notes, ...place }: Pick<OrderDraft, 'cart' | 'notes' | 'fulfilment' | 'table' | 'orderNote'>,
  unansweredKey?: string,
): Promise<void> {
  const isKept = await qrCartStorage.save(token, saveableCart(cart, notes, { ...place, unansweredKey }));
  // A cart that is too long for the phone leaves an older one there: without the key, it would be cooked twice.
  if (!isKept && unansweredKey) await qrCartStorage.clear(token);
}

/** Without a price to compare, the order goes out: the restaurant tells what it costs. */
function priceCheck(quote: Reading<CartQuote>): Check | null {
  const shown = quote.data;
  if (!shown || isPriceNew(quote.dataUpdatedAt)) return null;
  return {
    begin() {},
    async pass() {
      const { data, isError } = await quote.refetch({ cancelRefetch: false });
      const reason = !data || isError ? null : newTotal(data.total, shown.total);
      if (reason) throw new Error(reason);
    },
  };
}

const targetOf = (token: string) => [QR_KEY, token, 'order'];

/** An order from this code is on its way, perhaps sent by a screen that this one lies over. */
export const useIsPlacing = (token: string) => useLastWrite(targetOf(token)).step === 'sending';

/** The order that a guest puts together, kept on the phone until it is placed. */
export function useQrOrder({ token, menu, saved, orders, onPlaced }: QrOrderOptions) {
  const cache = useQueryClient();
  const isInFront = useInFront();
  const [restored] = useState(() => restoreCart(saved, menu));
  const [start, setStart] = useState(() => restoredDraft(restored));
  const check = useRef<Check | null>(null);

  const form = useKeyedForm<QrOrder[], OrderDraft, QrOrder | undefined>(orders, start, {
    target: targetOf(token),
    prefix: 'qr',
    restored: restored.unansweredKey
      ? {
          key: restored.unansweredKey,
          entries: start,
          // The restaurant may have it already, also when it has closed since: only the server can tell.
          send: sendingOf(start, { ...menu, outlet: { ...menu.outlet, isOpen: true } }),
        }
      : undefined,
    check: () => check.current,
    failed: 'Could not place the order',
    // It is followed on a page of its own.
    isStored: true,
    onDone(order) {
      setStart(nextDraft(draft));
      if (order) onPlaced(order);
    },
  });
  const { entries: draft, sentKey } = form;
  const fulfilment = wayOf(menu, draft);

  const { cart, notes, table, orderNote } = draft;
  useEffect(() => {
    // An order that is placed while the guest is elsewhere leaves its cart only when they are back.
    if (!isInFront()) return;
    if (cart.length === 0) void qrCartStorage.clear(token);
    else void keepCart(token, { cart, notes, fulfilment, table, orderNote }, sentKey);
  }, [isInFront, token, cart, notes, fulfilment, table, orderNote, sentKey]);

  const build = (
    order: OrderDraft,
    stayAccessToken: string | null,
    idempotencyKey: string,
    orderedFrom: QrMenu,
  ) =>
    buildQrOrder({
      menu: orderedFrom,
      cart: order.cart,
      lineNotes: order.notes,
      fulfilment: wayOf(menu, order),
      tableNumber: order.table,
      stayAccessToken,
      notes: order.orderNote,
      idempotencyKey,
      presenceConfirmed: order.isPresent,
      recommendedItemIds: order.recommended,
    });

  async function inputOf(
    order: OrderDraft,
    idempotencyKey: string,
    orderedFrom: QrMenu,
  ): Promise<QrOrderInput> {
    // The phone may have opened another stay since the cart was filled.
    const stayAccessToken = await readStayToken();
    cache.setQueryData(stayTokenQuery.queryKey, stayAccessToken);
    const built = build(order, stayAccessToken, idempotencyKey, orderedFrom);
    if (!built.ok) throw new Error(built.error);
    return built.value;
  }

  /** Sends the order as it stands now, also when it is repeated. */
  function sendingOf(order: OrderDraft, orderedFrom = menu) {
    let input: QrOrderInput | undefined;
    return async (key: string) => {
      input ??= await inputOf(order, key, orderedFrom);
      // The phone may end the app before the answer.
      await keepCart(token, { ...order, fulfilment: input.fulfilment }, key);
      const placed = await guestFnbQrService.placeOrder(token, input);
      void qrCartStorage.clear(token);
      if (placed) cache.setQueryData(qrOrderQuery(token, placed.id).queryKey, placed);
      void refreshFoodOrders(cache, token);
      return placed;
    };
  }

  return {
    draft,
    fulfilment,
    /** Nothing can be changed. */
    isLocked: form.isLocked,
    isUnanswered: !!form.submission.unanswered,
    edit(change: Change<OrderDraft>) {
      form.refuse(null);
      form.edit(change);
    },
    text: form.text,
    /** With the price that stands on the button, if any. */
    place(quote: Reading<CartQuote> | null) {
      check.current = quote && fulfilment === 'hotel_delivery' ? priceCheck(quote) : null;
      const checked = build(draft, null, '', menu);
      if (!checked.ok && checked.field) form.refuse(checked.error, checked.field);
      else form.send(sendingOf(draft), null, draft);
    },
    submission: form.submission,
  };
}

export type QrOrderForm = ReturnType<typeof useQrOrder>;
