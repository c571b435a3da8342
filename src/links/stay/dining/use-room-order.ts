import { useEffect, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { ask } from '@/core/device/ask';
import type { MenuItem } from '@/core/domain/operations/food';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import type { Reading } from '@/core/query/reading';
import { addGuestLine, TOO_MANY_DISHES } from '../../guest-cart-rules';
import { GUEST_KEY, useGuestStay } from '../open-stay';
import type { GuestOutletMenu, GuestPortalOrder } from '../stay-records';
import { guestStayService } from '../stay-service';
import { addJoinsOrder, buildGuestOrder, isActiveOrder, paidOrderFields } from './dining-rules';
import { draftsToPay, NEW_ORDER, type OrderDraft } from './room-order-draft';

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
  const [start, setStart] = useState(() => draftsToPay.get(stay) ?? NEW_ORDER);
  const form = useKeyedForm<GuestPortalOrder[], OrderDraft, GuestPortalOrder | undefined>(orders, start, {
    target: [GUEST_KEY, stay, 'order'],
    prefix: 'go',
    failed: 'Could not place the order',
    onDone(order) {
      setStart(NEW_ORDER);
      form.edit(NEW_ORDER);
      onPlaced(order);
    },
    onFailed: () => form.edit(({ utr }) => ({ mayHavePaid: utr !== '' })),
  });
  const draft = form.entries;
  const { cart } = draft;
  useEffect(() => {
    // What has been sent is kept with its key.
    if ((draft.toPay || draft.utr) && !form.isLocked) draftsToPay.set(stay, draft);
    else draftsToPay.delete(stay);
  });

  // Staff may have confirmed its payment since, or ended it: then the dishes are an order like any other.
  const target = draft.addTo && (orders.data?.find(({ id }) => id === draft.addTo?.id) ?? draft.addTo);
  const addTo = target && (form.isLocked || isActiveOrder(target)) ? target : null;
  // What the guest was told to pay for is an order of its own, whatever becomes of the first one's payment.
  const joins = !!addTo && !draft.toPay && (form.isLocked || addJoinsOrder(addTo));

  const outlets = menu.data ?? [];
  const fixedOutlet = addTo?.outletId ?? (cart.length > 0 ? draft.outletId : null);
  const outlet = fixedOutlet
    ? outlets.find(({ id }) => id === fixedOutlet)
    : (outlets.find(({ id }) => id === chosenOutlet) ?? outlets[0]);

  function send() {
    if (!token) return;
    const paid = joins ? null : paidOrderFields(draft.utr, draft.toPay);
    if (paid && !paid.ok) return form.refuse(paid.error, paid.field);
    let attempts = 0;
    const place = async (key: string) => {
      attempts += 1;
      // It only helps staff to find the payment, and can be what a weak connection doesn't take.
      const proof = attempts === 1 ? draft.proof : null;
      const order = buildGuestOrder(outlet, cart, draft.notes, key);
      if (!order.ok) throw new Error(order.error);
      const { outletId, ...added } = { ...order.value, ...paid?.value };
      return call(async (token) => {
        if (!addTo) return guestStayService.placeOrder(token, { outletId, ...added }, proof);
        return guestStayService.addItems(token, addTo.id, added, proof);
      });
    };
    // All of it comes back after a refusal, also what stood there when the tab was opened.
    form.send(place, null, draft);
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
    form: { ...form, entries: { ...draft, addTo } },
    outlet,
    /** The order that the dishes join, to be paid together afterwards. */
    joined: joins ? addTo : null,
    add,
    startWith,
    send,
  };
}

export type RoomOrder = ReturnType<typeof useRoomOrder>;
