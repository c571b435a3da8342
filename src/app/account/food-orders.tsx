import { useQueryClient } from '@tanstack/react-query';
import { StyleSheet, Text, View } from 'react-native';
import { money, shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { OpsList } from '@/core/ui/screen/ops-list';
import { THEME } from '@/core/ui/theme';
import { foodOrdersQuery, refreshFoodOrders } from '@/links/order/order-queries';
import type { GuestFoodOrder } from '@/links/order/order-records';
import { clockText, qrOrderStatus, servedInText } from '@/links/order/tracking/qr-order-rules';
import { ReceiptCard } from '@/links/order/tracking/receipt-card';
import { RequireSignIn } from '@/signin/require-sign-in';

export default function FoodOrdersScreen() {
  return (
    <RequireSignIn>
      <History />
    </RequireSignIn>
  );
}

function History() {
  const cache = useQueryClient();
  const orders = useCurrentQuery(foodOrdersQuery);
  const pull = usePull(orders.refetch);
  return (
    <OpsList
      forGuests
      title="Food orders"
      subtitle="Restaurant and room delivery"
      notice={refreshFailure(orders, 'Could not refresh your orders', LinkLoadError)}
      {...pull}
      items={orders.data}
      keyOf={({ id }) => id}
      renderItem={(order) => (
        <View>
          <FoodOrderCard order={order} />
          {order.confirmation?.status !== 'confirmed' && (
            <ReceiptCard
              order={order}
              query={orders}
              orderIn={(all) => all.find(({ id }) => id === order.id)}
              refresh={() => refreshFoodOrders(cache)}
            />
          )}
        </View>
      )}
      empty={
        <Loaded query={orders} quiet failed="Could not load your orders" Failure={LinkLoadError}>
          {() => (
            <Notice
              title="No food orders yet"
              message="Scan the QR code at a Talvor hotel restaurant to order."
            />
          )}
        </Loaded>
      }
    />
  );
}

function FoodOrderCard({ order }: { order: GuestFoodOrder }) {
  const status = qrOrderStatus({ ...order, status: '' });
  // Whether the guest has paid is not told here, only that nobody has confirmed it.
  const isUnpaid = order.guestStatus === 'placed' && order.fulfilment !== 'hotel_delivery';
  const place =
    order.fulfilment === 'hotel_delivery' ? `Room ${order.roomNumber}` : `Table ${order.tableNumber}`;
  const placedAt = [shortDate(order.createdAt), clockText(order.createdAt)].filter(Boolean).join(', ');
  const duration = servedInText(order);
  return (
    <RecordCard
      title={`#${order.orderNumber} · ${order.outletName || 'Restaurant'}`}
      right={<Pill text={isUnpaid ? 'Payment not confirmed yet' : status.label} tone={status.tone} />}
    >
      <Text style={styles.line}>{[order.hotelName, place].filter(Boolean).join(' · ')}</Text>
      <Text style={styles.line}>{`${placedAt} · ${money(order.total, order.currency)}`}</Text>
      {duration && <Text style={styles.duration}>{duration}</Text>}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  line: { fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  duration: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
});
