import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { MenuItem } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { Chip } from '@/core/ui/fields/chip';
import { heading } from '@/core/ui/screen/heading';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { OpsList } from '@/core/ui/screen/ops-list';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { guestCartCount, guestCartSubtotal, menuSections } from '../../guest-cart-rules';
import { useGuestQuery } from '../open-stay';
import type { StayFrame } from '../stay-frame';
import type { GuestPortalOrder } from '../stay-records';
import { guestStayService } from '../stay-service';
import { CartSheet } from './cart-sheet';
import { isActiveOrder, orderingBlock, paymentState } from './dining-rules';
import { DishRow } from './dish-row';
import { ModifierSheet } from './modifier-sheet';
import { PaySheet } from './pay-sheet';
import { RoomOrderCard } from './room-order-card';
import { useRoomOrder } from './use-room-order';

type MenuRow = { key: string; section: string } | { key: string; dish: MenuItem };

export function OrderTab({ frame }: { frame: StayFrame }) {
  const menu = useGuestQuery('menu', guestStayService.menu, { refetchInterval: 300_000 });
  const orders = useGuestQuery('orders', guestStayService.orders, { refetchInterval: 15_000 });
  const [customised, setCustomised] = useState<MenuItem | null>(null);
  const [isCartOpen, setIsCartOpen] = useState(false);
  const [toPay, setToPay] = useState<GuestPortalOrder | null>(null);
  /** Counts them: each time the list goes back to its top, where the new order is. */
  const [placed, setPlaced] = useState(0);

  const { form, outlet, joined, add, startWith, send } = useRoomOrder({ menu, orders, onPlaced: finish });
  const { cart, addTo } = form.entries;
  if (isCartOpen && cart.length === 0) setIsCartOpen(false);
  const outlets = menu.data ?? [];
  const block = orderingBlock(outlet);

  const all = orders.data ?? [];
  // The latest order stays in sight when it is refused: its guest is waiting for it.
  const onTop = all.filter(
    (order, index) => isActiveOrder(order) || (index === 0 && order.status === 'cancelled'),
  );
  const earlier = all.filter((order) => !onTop.includes(order));
  const hasSeveralActive = all.filter(isActiveOrder).length > 1;
  const isResting = useJustChanged(
    onTop.map((order) => [order.id, order.canAddItems, order.guestStatus, paymentState(order).kind]),
  );
  const cannotChange = form.isLocked || isResting;

  function finish(order?: GuestPortalOrder) {
    setIsCartOpen(false);
    setPlaced((count) => count + 1);
    if (order?.payFirst && order.settlement !== 'paid' && order.payment?.status !== 'pending') {
      setToPay(order);
    } else if (order?.payment?.status === 'pending') {
      showAlert(
        'Order placed',
        'Staff will check the hotel’s account for your payment. The kitchen starts once they confirm it.',
      );
    }
  }

  const rows: MenuRow[] = menuSections(outlet).flatMap(({ id, name, items }) => [
    { key: id, section: name },
    ...items.map((dish) => ({ key: `${id} ${dish.id}`, dish })),
  ]);

  const cartBar = cart.length > 0 && (
    <Pressable
      role="button"
      aria-label="View order"
      onPress={() => setIsCartOpen(true)}
      style={({ pressed }) => [styles.cartBar, pressed && styles.pressed]}
    >
      <Text style={styles.cartCount}>
        {form.submission.unanswered ? 'No answer yet' : `${guestCartCount(cart)} item(s)`}
      </Text>
      <Text style={styles.cartTotal}>{`${money(guestCartSubtotal(cart))} · View order`}</Text>
    </Pressable>
  );

  return (
    <>
      <OpsList
        {...frame}
        notice={
          refreshFailure(menu, 'Could not load the menu', LinkLoadError) ??
          refreshFailure(orders, 'Could not refresh your orders', LinkLoadError)
        }
        footer={
          <>
            {cartBar}
            {frame.footer}
          </>
        }
        {...usePull(menu.refetch, orders.refetch)}
        listKey={placed}
        items={rows}
        keyOf={({ key }) => key}
        renderItem={(row) =>
          'dish' in row ? (
            <DishRow
              item={row.dish}
              count={guestCartCount(cart.filter(({ item }) => item.id === row.dish.id))}
              disabled={!!block || cannotChange}
              onAdd={() => (row.dish.modifierGroups.length > 0 ? setCustomised(row.dish) : add(row.dish))}
            />
          ) : (
            <Text {...heading(2)} style={styles.section}>
              {row.section}
            </Text>
          )
        }
        head={
          <>
            {onTop.map((order) => (
              <RoomOrderCard
                key={order.id}
                order={order}
                isOneOfMany={hasSeveralActive && isActiveOrder(order)}
                disabled={cannotChange}
                onPay={() => setToPay(order)}
                onAdd={() => void startWith(order)}
              />
            ))}
            {addTo && (
              <Notice
                tone="info"
                title={`Adding to order #${addTo.orderNumber}`}
                message={
                  joined
                    ? 'These dishes join the same order. You pay the new total.'
                    : 'That order is already paid, so these dishes come as an add-on order. Pay for it the same way.'
                }
                actionLabel={form.isLocked ? undefined : 'Cancel'}
                onAction={() => void startWith(null)}
              />
            )}
            {menu.data && !outlet && (
              <Notice
                title="In-room dining isn’t available right now"
                message="Please call the front desk."
              />
            )}
            {!addTo && outlets.length > 1 && (
              <View style={styles.outlets}>
                {outlets.map(({ id, name }) => (
                  <Chip
                    key={id}
                    label={name}
                    active={id === outlet?.id}
                    disabled={form.isLocked}
                    onPress={() => id !== outlet?.id && void startWith(null, id)}
                  />
                ))}
              </View>
            )}
            {!!block && <Notice tone="warning" title={block} />}
          </>
        }
        empty={
          <Loaded query={menu} failed="Could not load the menu" quiet Failure={LinkLoadError}>
            {() => null}
          </Loaded>
        }
        foot={
          earlier.length > 0 && (
            <View>
              <Text {...heading(2)} style={styles.section}>
                Earlier orders
              </Text>
              {earlier.map((order) => (
                <RoomOrderCard
                  key={order.id}
                  order={order}
                  disabled={cannotChange}
                  onPay={() => setToPay(order)}
                />
              ))}
            </View>
          )
        }
      />
      {customised && (
        <ModifierSheet
          item={customised}
          onClose={() => setCustomised(null)}
          onAdd={(optionIds) => {
            setCustomised(null);
            add(customised, optionIds);
          }}
        />
      )}
      {isCartOpen && (
        <CartSheet
          form={form}
          outlet={outlet}
          joined={joined}
          onClose={() => setIsCartOpen(false)}
          onSend={send}
        />
      )}
      {toPay && <PaySheet key={toPay.id} order={toPay} orders={orders} onClose={() => setToPay(null)} />}
    </>
  );
}

const styles = StyleSheet.create({
  section: { ...THEME.typography.h2, marginTop: THEME.spacing.md, marginBottom: THEME.spacing.sm },
  outlets: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginVertical: THEME.spacing.sm },
  cartBar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    minHeight: 52,
    marginBottom: 8,
    paddingHorizontal: THEME.spacing.md,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.accentHover,
  },
  pressed: { opacity: 0.85 },
  cartCount: { fontSize: 15, fontWeight: '600', color: THEME.colors.textInverse },
  cartTotal: { fontSize: 16, fontWeight: '700', color: THEME.colors.textInverse },
});
