import { StyleSheet, Text, View } from 'react-native';
import { money } from '@/core/format/display';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { THEME } from '@/core/ui/theme';
import type { QrOrder } from '../order-records';
import { awaitingReceipt, isLiveQrOrder, qrEtaText, qrOrderStatus } from './qr-order-rules';

interface OrdersUnderWayProps {
  orders: readonly QrOrder[] | undefined;
  onTrack: (orderId: string) => void;
}

/** The guest's orders that are on their way or wait for their word. */
export function OrdersUnderWay({ orders, onTrack }: OrdersUnderWayProps) {
  const shown = orders?.filter((order) => isLiveQrOrder(order) || awaitingReceipt(order)) ?? [];
  if (shown.length === 0) return null;
  return (
    <View>
      {shown.map((order) => {
        const status = qrOrderStatus(order);
        const text = [
          money(order.total, order.currency),
          qrEtaText(order)?.toLowerCase(),
          awaitingReceipt(order) ? 'tap to confirm you received it' : 'tap to track',
        ];
        return (
          <RecordCard
            key={order.id}
            title={`Order #${order.orderNumber}`}
            right={<Pill text={status.label} tone={status.tone} />}
            edge={status.tone}
            spokenLabel={`Track order ${order.orderNumber}`}
            onPress={() => onTrack(order.id)}
          >
            <Text style={styles.text}>{text.filter(Boolean).join(' · ')}</Text>
          </RecordCard>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 15, lineHeight: 21, color: THEME.colors.text },
});
