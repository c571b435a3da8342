import { useEffect, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { ask } from '@/core/device/ask';
import type { MenuItem } from '@/core/domain/operations/food';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { useInFront } from '@/core/navigation/use-in-front';
import type { Reading } from '@/core/query/reading';
import { useLastWrite } from '@/core/write/last-writes';
import { addGuestLine, TOO_MANY_DISHES } from '../../guest-cart-rules';
import { GUEST_KEY, useGuestStay } from '../open-stay';
import type { GuestOutletMenu, GuestPortalOrder } from '../stay-records';
import { guestStayService } from '../stay-service';
import {
  addJoinsOrder,
  buildGuestOrder,
  isActiveOrder,
  paidOrderFields,
  type OrderingOutlet,
} from './dining-rules';
import { NEW_ORDER, type OrderDraft } from './room-order-draft-rules';
import { unfinishedOrder } from './unfinished-order';

interface RoomOrderOptions {
  menu: Reading<GuestOutletMenu[]>;
  orders: Reading<GuestPortalOrder[]>;
  onPlaced: (order: GuestPortalOrder | undefined) => void;
}

/** The order that a guest puts together for their room: its dishes, the outlet they come from, and how it is paid. */
export function useRoomOrder({ menu, orders, onPlaced }: RoomOrderOptions) {
  const { token, call } = useGuestStay();
  const stay = token ?? '';
  const [chosenOutlet, setChosenOutlet] = useState<string | null>(null);
  const target = [GUEST_KEY, stay, 'order'];
  const sent = useLastWrite(target).memo;
  const isInFront = useInFront();
  // What this run of the app has sent is kept with the attempt.
  const [unfinished] = useState(() => (sent ? undefined : unfinishedOrder.get(stay)));
  const [start, setStart] = useState(unfinished?.draft ?? NEW_ORDER);
  const form = useKeyedForm<GuestPortalOrder[], OrderDraft, GuestPortalOrder | undefined>(orders, start, {
    target,
    restored: unfinished?.key
      ? {
          key: unfinished.key,
          entries: unfinished.draft,
          // The restaurant may have it already, also when it has closed since: only the server can tell.
          send: sendingOf(unfinished.draft, {
            id: unfinished.draft.outletId ?? '',
            name: '',
            isOpen: true,
            openingTime: '',
          }),
        }
      : undefined,
    prefix: 'go',
    failed: 'Could not place the order',
    onDone(order) {
      setStart(NEW_ORDER);
      form.edit(NEW_ORDER);
      onPlaced(order);
    },
    onFailed: () => form.edit(({ utr }) => ({ mayHavePaid: utr !== '' })),
  });
  const { entries: draft, sentKey } = form;
  const { cart, outletId, notes, toPay, utr, mayHavePaid, proof } = draft;
  useEffect(() => {
    // An order that is placed while the guest is elsewhere leaves its cart only when they are back.
    if (!isInFront()) return;
    const now = { cart, outletId, addTo: draft.addTo, notes, toPay, utr, mayHavePaid, proof };
    if (toPay || utr || sentKey) void unfinishedOrder.keep(stay, { draft: now, key: sentKey });
    else unfinishedOrder.forget(stay);
  }, [isInFront, stay, cart, outletId, draft.addTo, notes, toPay, utr, mayHavePaid, proof, sentKey]);

  // Staff may have confirmed its payment since, or ended it: then the dishes are an order like any other.
  const added = draft.addTo && (orders.data?.find(({ id }) => id === draft.addTo?.id) ?? draft.addTo);
  const addTo = added && (form.isLocked || isActiveOrder(added)) ? added : null;
  // What the guest was told to pay for is an order of its own, whatever becomes of the first one's payment.
  const joins = !!addTo && !toPay && (form.isLocked || addJoinsOrder(addTo));

  const outlets = menu.data ?? [];
  const fixedOutlet = addTo?.outletId ?? (cart.length > 0 ? outletId : null);
  const outlet = fixedOutlet
    ? outlets.find(({ id }) => id === fixedOutlet)
    : (outlets.find(({ id }) => id === chosenOutlet) ?? outlets[0]);

  /** Sends the order as it stands now, also when it is repeated. */
  function sendingOf(order: OrderDraft, from: OrderingOutlet | undefined) {
    let attempts = 0;
    return async (key: string) => {
      attempts += 1;
      // It only helps staff to find the payment, and can be what a weak connection doesn't take.
      const screenshot = attempts === 1 ? order.proof : null;
      const built = buildGuestOrder(from, order.cart, order.notes, key);
      if (!built.ok) throw new Error(built.error);
      const paid = order.toPay && paidOrderFields(order.utr, order.toPay);
      if (paid && !paid.ok) throw new Error(paid.error);
      const { outletId: id, ...dishes } = { ...built.value, ...paid?.value };
      await unfinishedOrder.keep(stay, { draft: order, key });
      const placed = await call(async (token) => {
        if (!order.addTo) return guestStayService.placeOrder(token, { outletId: id, ...dishes }, screenshot);
        return guestStayService.addItems(token, order.addTo.id, dishes, screenshot);
      });
      unfinishedOrder.forget(stay);
      return placed;
    };
  }

  function send() {
    if (!token) return;
    const paid = joins ? null : paidOrderFields(utr, toPay);
    if (paid && !paid.ok) return form.refuse(paid.error, paid.field);
    const order = { ...draft, addTo, mayHavePaid: utr !== '' };
    // All of it comes back after a refusal, also what stood there when the tab was opened.
    form.send(sendingOf(order, outlet), null, order);
  }

  function add(dish: MenuItem, optionIds: string[] = []) {
    if (addGuestLine(cart, dish, optionIds) === cart) return showAlert('Your order is full', TOO_MANY_DISHES);
    form.refuse(null);
    // The next tap can come before this one is drawn.
    form.edit((now) => ({
      cart: addGuestLine(now.cart, dish, optionIds),
      outletId: fixedOutlet ?? outlet?.id ?? null,
      toPay: null,
    }));
  }

  /** Dishes of one outlet can't be ordered from another, nor with another order. */
  async function startWith(addTo: GuestPortalOrder | null, outletId = chosenOutlet) {
    const mayEmpty =
      cart.length === 0 ||
      (await ask({
        title: 'Start a new order?',
        message: 'The dishes that you have picked are taken out.',
        cancelLabel: 'Keep them',
        confirmLabel: 'Start new',
        destructive: true,
      }));
    if (!mayEmpty) return;
    form.refuse(null);
    form.edit({ cart: [], addTo, toPay: null });
    setChosenOutlet(outletId);
  }

  return {
    form: {
      ...form,
      // While it is sent, nothing about paying changes under the guest's eyes.
      entries: { ...draft, addTo, mayHavePaid: form.edited.mayHavePaid ?? start.mayHavePaid },
    },
    outlet,
    /** The order that the dishes join, to be paid together afterwards. */
    joined: joins ? addTo : null,
    add,
    startWith,
    send,
  };
}

export type RoomOrder = ReturnType<typeof useRoomOrder>;
