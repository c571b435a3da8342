import { useRouter } from 'expo-router';
import { useState, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { isUuid } from '@/core/domain/uuid';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { backOrAreaHome } from '@/core/navigation/back';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import type { Check } from '@/core/query/agreed';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { TextField } from '@/core/ui/fields/text-field';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import type { FnbOrderDetail, OrderReply } from '@/ops/core/records/orders';
import type { PosCart } from '@/ops/fnb/pos/cart-rules';
import { OrderDetails } from '@/ops/fnb/pos/order-details';
import { OrderPad } from '@/ops/fnb/pos/order-pad';
import {
  buildChannelFields,
  buildOrder,
  emptyDraft,
  isOpenBill,
  orderPlace,
  type PosOrderDraft,
} from '@/ops/fnb/pos/order-rules';
import { orderQuery, ordersQuery, posMenuQuery } from '@/ops/fnb/pos/pos-queries';
import { chosenIn, guestObjection } from '@/ops/fnb/pos/room-rules';
import { useAddedItems } from '@/ops/fnb/pos/use-added-items';
import { useRoomsInHouse } from '@/ops/fnb/pos/use-rooms-in-house';
import { useRefreshFnb } from '@/ops/fnb/use-refresh-fnb';

export default function NewOrderScreen() {
  const { orderId, outletId } = useRouteTexts();
  return (
    <OpsGate screen="pos">
      {isUuid(orderId) ? (
        <AddToOrder key={orderId} orderId={orderId} />
      ) : isUuid(outletId) ? (
        <NewOrder key={outletId} outletId={outletId} />
      ) : (
        <OpsScreen title="New order">
          <Notice tone="danger" title="Choose an outlet first" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

const HELD = 'Held items go to the kitchen when you send them.';

function tellSaved(fire: boolean, heldTitle: string) {
  if (fire) showAlert('Sent to the kitchen', 'The KOT is on the kitchen display.');
  else showAlert(heldTitle, HELD);
}

interface NewOrderEntries extends PosOrderDraft {
  cart: PosCart;
  /** What was pressed: "Send KOT", not "Hold". */
  fire: boolean;
}

const EMPTY: NewOrderEntries = { ...emptyDraft(), cart: [], fire: true };

function NewOrder({ outletId }: { outletId: string }) {
  const open = useOpenProperty();
  const router = useRouter();
  const menu = useLiveQuery(posMenuQuery(open, outletId), 60);
  // Read only when it has to be seen whether an order is there already.
  const orders = useCurrentQuery({ ...ordersQuery(open, outletId, 'active'), enabled: false });
  const form = useKeyedForm(orders, EMPTY, {
    target: ['food order', open.propertyId, outletId],
    prefix: 'pos',
    failed: 'The order was not placed',
    refresh: useRefreshFnb(),
    check: (): Check | null => (toRoom ? sameGuest(entries) : null),
    isForOthers: async (sent) => sent.channel === 'room_service' && hasLeft(sent),
    onDone(reply?: OrderReply & { fire: boolean }) {
      if (!reply) return;
      tellSaved(reply.fire, 'Order saved');
      if (!reply.order) return backOrAreaHome(router);
      router.replace({ pathname: '/(ops)/pos/[orderId]', params: { orderId: reply.order.id } });
    },
  });
  const { entries, isLocked } = form;
  const outlet = menu.data?.outlet;
  // An order without an answer is shown before anything else is begun.
  const [isReviewing, setIsReviewing] = useState(!!form.submission.unanswered);
  const toRoom = entries.channel === 'room_service';
  const { rooms, sameGuest, hasLeft } = useRoomsInHouse(toRoom, isReviewing);

  useAskBeforeLeaving(
    form.submission.unanswered
      ? {
          title: 'Leave this order?',
          message:
            'It got no answer: the kitchen may not have it. It waits under “New order” until it is sent again.',
          confirmLabel: 'Leave',
          cancelLabel: 'Stay',
        }
      : null,
  );

  const room = chosenIn(rooms.data, entries);
  const draft = { ...entries, roomUnitId: room?.roomUnitId ?? '' };
  const isPlaced = !outlet || buildChannelFields(outlet, draft).ok;

  function save(fire: boolean) {
    if (!outlet) return form.refuse('The menu is still loading.');
    const nextGuest = toRoom ? guestObjection(rooms.data, entries) : null;
    if (nextGuest) return form.refuse(nextGuest);
    const order = buildOrder(outlet, draft, entries.cart, '', fire);
    if (!order.ok) return form.refuse(order.error, order.field);
    form.send(
      async (idempotencyKey) => ({
        ...(await opsService.placeOrder(open.propertyId, { ...order.value, idempotencyKey })),
        fire,
      }),
      null,
      { fire },
    );
  }

  const details = outlet && <OrderDetails outlet={outlet} rooms={rooms} form={form} />;
  return (
    <OrderPad
      title="New order"
      menu={menu}
      cart={entries.cart}
      onCart={(change) => form.edit((now) => ({ cart: change(now.cart) }))}
      isLocked={isLocked}
      refuse={form.refuse}
      isReviewing={isReviewing}
      onReview={setIsReviewing}
      submission={form.submission}
      fires={entries.fire}
      onSave={save}
      head={details}
      reviewHead={
        <OrderFor
          place={isPlaced ? orderPlace({ ...entries, roomNumber: room?.roomNumber ?? null }) : null}
          details={details}
        />
      }
      reviewFoot={<TextField multiline label="Order note" maxLength={1000} {...form.text('notes')} />}
    />
  );
}

/** Whom the reviewed order is for, or the fields for it once something is missing or wrong in them. */
function OrderFor({ place, details }: { place: string | null; details: ReactNode }) {
  const [isMissing, setIsMissing] = useState(place === null);
  if (place === null && !isMissing) setIsMissing(true);
  return isMissing ? details : <Text style={styles.place}>{place}</Text>;
}

function AddToOrder({ orderId }: { orderId: string }) {
  const order = useCurrentQuery(orderQuery(useOpenProperty(), orderId));
  if (order.data) return <AddItems query={order} detail={order.data} />;
  return (
    <OpsScreen title="New order">
      <Loaded query={order} failed="Could not load the order">
        {() => null}
      </Loaded>
    </OpsScreen>
  );
}

function AddItems({ query, detail }: { query: Reading<FnbOrderDetail>; detail: FnbOrderDetail }) {
  const { order } = detail;
  const router = useRouter();
  const menu = useLiveQuery(posMenuQuery(useOpenProperty(), order.outletId), 60);
  const { isUnsure, ...items } = useAddedItems(query, detail, (fire, rest) => {
    tellSaved(fire, 'Items added');
    if (rest.length === 0) backOrAreaHome(router);
  });
  const [isReviewing, setIsReviewing] = useState(false);
  const title = `Add to ${order.orderNumber}`;

  useAskBeforeLeaving(
    isUnsure && items.cart.length > 0
      ? {
          title: 'Leave these dishes?',
          message: 'They got no answer. Look at the order whether it has them.',
          confirmLabel: 'Leave',
          cancelLabel: 'Stay',
        }
      : null,
  );

  if (!isOpenBill(order) && items.cart.length === 0) {
    return (
      <OpsScreen title={title}>
        <Notice tone="warning" title="This order is closed" message="Start a new order instead." />
      </OpsScreen>
    );
  }
  return (
    <OrderPad
      title={title}
      subtitle={orderPlace(order)}
      menu={menu}
      isReviewing={isReviewing}
      onReview={setIsReviewing}
      {...items}
    />
  );
}

const styles = StyleSheet.create({
  place: { fontSize: 18, lineHeight: 24, fontWeight: '700', marginBottom: 4 },
});
