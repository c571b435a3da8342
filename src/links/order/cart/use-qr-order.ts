import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { ask } from '@/core/device/ask';
import type { Submission } from '@/core/form/use-form';
import { actionError, apiStatus, isUnanswered } from '@/core/format/api-error';
import { newKey } from '@/core/format/idempotency-key';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Reading } from '@/core/query/reading';
import { qrCartStorage } from '@/core/session/storage';
import { useSubmission } from '@/core/ui/use-submission';
import { nextDraft, restoredDraft, wayOf, type OrderDraft } from './order-draft-rules';
import { qrOrderQuery, readStayToken, refreshFoodOrders, stayTokenQuery } from '../order-queries';
import type { QrMenu, QrOrder } from '../order-records';
import { guestFnbQrService } from '../order-service';
import { buildQrOrder, restoreCart, saveableCart, type QrOrderInput } from './qr-cart-rules';

interface QrOrderOptions {
  token: string;
  menu: QrMenu;
  /** The cart as the phone has kept it. */
  saved: unknown;
  orders: Reading<QrOrder[]>;
  onPlaced: (order: QrOrder) => void;
}

/**
 * The order that a guest puts together, kept on the phone until it is placed. From the press until the answer, and
 * after an attempt without one, it stays as it was sent: its key would bring back the first order, whatever the cart
 * held by then.
 */
export function useQrOrder({ token, menu, saved, orders, onPlaced }: QrOrderOptions) {
  const cache = useQueryClient();
  const [restored] = useState(() => restoreCart(saved, menu));
  const [draft, setDraft] = useState(() => restoredDraft(restored));
  const wasUnanswered = restored.cart.length > 0 && !!restored.unansweredKey;
  const [key, setKey] = useState(() => (wasUnanswered && restored.unansweredKey) || newKey('qr'));
  /** What has gone out without an answer so far; `input` is missing when the app has been closed since. */
  const [attempt, setAttempt] = useState<{ input?: QrOrderInput } | null>(wasUnanswered ? {} : null);
  const { busy, error, setError, submit } = useSubmission();
  useStayWhile(busy);

  const fulfilment = wayOf(menu, draft);
  const unansweredKey = attempt ? key : undefined;
  const { cart, notes, table, orderNote } = draft;
  useEffect(() => {
    const place = { fulfilment, table, orderNote, unansweredKey };
    if (cart.length === 0) {
      void qrCartStorage.clear(token);
      return;
    }
    void qrCartStorage.save(token, saveableCart(cart, notes, place)).then((isKept) => {
      // A cart that is too long for the phone leaves an older one there: without the key, it would be cooked twice.
      if (!isKept && unansweredKey) void qrCartStorage.clear(token);
    });
  }, [token, cart, notes, fulfilment, table, orderNote, unansweredKey]);

  function start(next: OrderDraft) {
    setDraft(next);
    setAttempt(null);
    setKey(newKey('qr'));
  }

  async function inputNow(): Promise<QrOrderInput> {
    // The phone may have opened another stay since the cart was filled.
    const stayAccessToken = await readStayToken();
    cache.setQueryData(stayTokenQuery.queryKey, stayAccessToken);
    const built = buildQrOrder({
      menu,
      cart,
      lineNotes: notes,
      fulfilment,
      tableNumber: table,
      stayAccessToken,
      notes: orderNote,
      idempotencyKey: key,
      presenceConfirmed: draft.isPresent,
      recommendedItemIds: draft.recommended,
    });
    if (!built.ok) throw new Error(built.error);
    return built.value;
  }

  async function send() {
    const input = attempt?.input ?? (await inputNow());
    setAttempt({ input });
    try {
      const order = await guestFnbQrService.placeOrder(token, input);
      start(nextDraft(draft));
      cache.setQueryData(qrOrderQuery(token, order.id).queryKey, order);
      onPlaced(order);
      void refreshFoodOrders(cache, token);
    } catch (failure) {
      // A session that has ended says nothing about an attempt before.
      const isOpen = isUnanswered(failure) || (attempt !== null && apiStatus(failure) === 401);
      if (!isOpen) setAttempt(null);
      throw failure;
    }
  }

  const place = () =>
    submit(send, (failure) => {
      const reason = actionError(failure, 'Could not place the order');
      return isUnanswered(failure) ? `${reason} Your order may have arrived all the same.` : reason;
    });

  const startAgain = () =>
    submit(async () => {
      const now = await orders.refetch();
      if (now.isError) throw now.error;
      const isFreed = await ask({
        title: 'Start again?',
        message:
          'Your order may have arrived. Look whether it is among your orders on the menu: what you order from now on comes on top of it.',
        confirmLabel: 'Start again',
      });
      if (isFreed) start(draft);
    }, actionError);

  const submission: Submission = {
    isBusy: busy,
    failure: error,
    isOutdated: false,
    readAgain: () => undefined,
    unanswered: attempt && !busy ? { repeat: place, startAgain } : null,
  };
  return {
    draft,
    fulfilment,
    /** Nothing can be changed. */
    isLocked: busy || attempt !== null,
    isUnanswered: attempt !== null && !busy,
    edit(change: (current: OrderDraft) => OrderDraft) {
      setError(null);
      setDraft(change);
    },
    place,
    submission,
  };
}

export type QrOrderForm = ReturnType<typeof useQrOrder>;
