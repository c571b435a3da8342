import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { label, money, timeOrDay } from '@/core/format/display';
import { counted } from '@/core/format/words';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { TONE_COLORS } from '@/core/ui/tones';
import type { FnbOrder } from '../../core/records/orders';
import { liveItems, orderPlace } from './order-rules';
import { boardTone, costsNothing, minutesToServe } from './order-view-rules';

/** One order of the outlet; `now` in milliseconds. */
export function PosOrderCard({ order, now }: { order: FnbOrder; now: number }) {
  const router = useRouter();
  const { id, orderNumber, status, settlement } = order;
  const count = liveItems(order.items).reduce((sum, item) => sum + item.quantity, 0);
  const left = minutesToServe(order, now);
  const isUnpaid = settlement === 'unpaid' && !costsNothing(order);
  const payment = isUnpaid
    ? 'Unpaid'
    : { unpaid: 'Nothing due', room_posted: 'Posted to room', paid: 'Paid' }[settlement];
  const place = orderPlace(order);
  const total = money(order.total, order.currency);

  return (
    <RecordCard
      title={orderNumber}
      right={<Pill text={label(status)} tone={boardTone(order)} />}
      spokenLabel={`Order ${orderNumber}, ${place}, ${label(status)}, ${settlement === 'unpaid' ? payment.toLowerCase() : label(settlement)}, ${total}`}
      onPress={() => router.navigate({ pathname: '/(ops)/pos/[orderId]', params: { orderId: id } })}
    >
      <Text style={[opsStyles.line, styles.caption]}>
        <Text style={styles.place}>{place}</Text>
        {` · ${counted(count, 'item')} · ${timeOrDay(order.createdAt, now)}`}
        {order.source === 'guest_portal' && ' · guest app'}
      </Text>
      <View style={styles.foot}>
        <Text style={styles.money}>
          <Text style={{ color: TONE_COLORS[isUnpaid ? 'warning' : 'success'].text }}>{payment}</Text>
          {`  ${total}`}
        </Text>
        {left !== null && (
          <Text style={[styles.due, left < 0 && styles.late]}>
            {left < 0 ? `${-left} min late` : `Due in ${left} min`}
          </Text>
        )}
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  caption: { marginTop: 2 },
  place: { fontWeight: '700' },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 12,
    marginTop: 4,
  },
  money: { ...opsStyles.title, lineHeight: 21, fontVariant: ['tabular-nums'] },
  due: { fontSize: 14, lineHeight: 21, color: TONE_COLORS.neutral.text },
  late: { fontWeight: '700', color: TONE_COLORS.danger.text },
});
