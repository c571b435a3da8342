import { useQueryClient } from '@tanstack/react-query';
import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';
import { BackHandler, StyleSheet, Text, View, type ScrollView } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import { mayLeave } from '@/core/navigation/use-stay-while';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { qrOrderQuery, refreshFoodOrders } from '../order-queries';
import type { QrOrder } from '../order-records';
import { OrderTimeline } from './order-timeline';
import { deliveryTimeText, isLiveQrOrder, qrEtaText, qrOrderStatus, qrPaymentState } from './qr-order-rules';
import { QrPayment } from './qr-payment';
import { ReceiptCard } from './receipt-card';
import type { WatchOrder } from './status-alerts';

interface OrderTrackingProps {
  token: string;
  orderId: string;
  outletName: string;
  onStatus: WatchOrder;
  onLeave: () => void;
}

/** Follows one order until it has arrived. */
export function OrderTracking({ token, orderId, outletName, onStatus, onLeave }: OrderTrackingProps) {
  const cache = useQueryClient();
  const query = useCurrentQuery(qrOrderQuery(token, orderId));
  const refresh = () => refreshFoodOrders(cache, token);
  const pull = usePull(refresh);
  const scroller = useRef<ScrollView>(null);
  const payTop = useRef(0);

  const { data } = query;
  useEffect(() => {
    if (data) onStatus(data);
  }, [data, onStatus]);

  useFocusEffect(
    useCallback(() => {
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
        if (mayLeave()) onLeave();
        return true;
      });
      return () => subscription.remove();
    }, [onLeave]),
  );

  return (
    <OpsScreen
      forGuests
      title="Track your order"
      subtitle={outletName}
      showBack={false}
      scrollRef={scroller}
      notice={refreshFailure(query, 'Could not refresh your order', LinkLoadError)}
      {...pull}
    >
      <Loaded
        query={query}
        quiet
        failed="Could not load this order"
        loading="Loading your order…"
        Failure={LinkLoadError}
      >
        {(order) => (
          <>
            <OrderHead
              order={order}
              onPay={() => scroller.current?.scrollTo({ y: payTop.current - THEME.spacing.md })}
            />
            <ReceiptCard order={order} query={query} orderIn={(now) => now} refresh={refresh} />
            <OrderTimeline order={order} />
            <OrderLines order={order} />
            <View onLayout={({ nativeEvent }) => (payTop.current = nativeEvent.layout.y)}>
              <QrPayment token={token} order={order} query={query} refresh={refresh} />
            </View>
          </>
        )}
      </Loaded>
      <Button title="Back to the menu" variant="secondary" onPress={() => mayLeave() && onLeave()} />
    </OpsScreen>
  );
}

/** To be read at a glance: how far the order is, and how long it still takes. */
function OrderHead({ order, onPay }: { order: QrOrder; onPay: () => void }) {
  const status = qrOrderStatus(order);
  const eta = isLiveQrOrder(order) ? qrEtaText(order) : null;
  const delivered = deliveryTimeText(order.deliverySeconds);
  const place =
    order.fulfilment === 'hotel_delivery'
      ? ['Delivery to room', order.roomNumber].filter(Boolean).join(' ')
      : ['Dine-in', order.tableNumber && `Table ${order.tableNumber}`].filter(Boolean).join(' · ');
  return (
    <Card tone={status.tone} style={styles.block}>
      <View>
        <Text style={styles.number}>{`Order #${order.orderNumber}`}</Text>
        <Text style={styles.place}>{place}</Text>
      </View>
      <Text
        accessibilityLiveRegion="polite"
        style={[styles.status, { color: TONE_COLORS[status.tone].text }]}
      >
        {status.label}
      </Text>
      {eta && <Text style={[styles.eta, order.late && { color: TONE_COLORS.warning.text }]}>{eta}</Text>}
      {delivered && <Text style={styles.place}>{delivered}</Text>}
      {qrPaymentState(order).kind === 'can_pay' && (
        <Button title={`Pay ${money(order.total, order.currency)}`} variant="accent" onPress={onPay} />
      )}
    </Card>
  );
}

function OrderLines({ order }: { order: QrOrder }) {
  const amount = (value: number | string) => money(value, order.currency);
  return (
    <Card style={styles.block}>
      {order.items.map((item, index) => (
        <View key={index} style={styles.line}>
          <View style={styles.dish}>
            <Text style={styles.name}>{`${item.quantity}× ${item.name}`}</Text>
            {item.modifiers.length > 0 && <Text style={styles.place}>{item.modifiers.join(', ')}</Text>}
            {!!item.notes && <Text style={styles.place}>{`“${item.notes}”`}</Text>}
          </View>
          <Text style={styles.name}>{amount(item.lineNet)}</Text>
        </View>
      ))}
      <Divider />
      {amountOf(order.serviceCharge) > 0 && (
        <FactRow label="Service charge" value={amount(order.serviceCharge)} />
      )}
      <FactRow label="GST" value={amount(order.taxAmount)} />
      <FactRow label="Total" value={amount(order.total)} strong />
    </Card>
  );
}

const styles = StyleSheet.create({
  block: { marginBottom: THEME.spacing.md },
  number: { fontSize: 15, lineHeight: 21, fontWeight: '700', color: THEME.colors.text },
  place: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  status: { fontSize: 24, lineHeight: 30, fontWeight: '800' },
  eta: { fontSize: 32, lineHeight: 38, fontWeight: '800', color: TONE_COLORS.accent.text },
  line: { flexDirection: 'row', gap: 12 },
  dish: { flex: 1, minWidth: 0 },
  name: { fontSize: 15, lineHeight: 21, color: THEME.colors.text, fontVariant: ['tabular-nums'] },
});
