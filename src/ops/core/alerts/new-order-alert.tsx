import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { vibrate } from '@/core/device/vibration';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { alertNow, onNotificationReceived, setInAppOrderAlert } from '@/core/push/push';
import { pushData } from '@/core/push/push-route';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useOps } from '../ops-provider';
import type { NewGuestOrder } from '../records/guest-orders';
import { AlertCard, AlertModal } from './alert-modal';
import { freshOrders, newOrderCaption, newOrderRoute, newOrdersText, orderPlace } from './new-order-rules';
import { useNewOrders } from './use-new-orders';
import { useOpenScreen } from './use-open-screen';
import { useReplies } from './use-replies';

/** Shows, one by one, the orders that guests have confirmed since the user came. Belongs to one property. */
export function NewOrderAlert() {
  const mayDispatch = useOps().can(PERMS.FNB_DISPATCH);
  const openScreen = useOpenScreen();
  const feed = useNewOrders();
  const seen = useRef<ReadonlySet<string>>(null);
  const [queue, setQueue] = useState<readonly NewGuestOrder[]>([]);

  const reply = useReplies(feed, ({ orders, ring }) => {
    const { fresh, seen: all } = freshOrders(orders, seen.current);
    seen.current = all;
    if (fresh.length === 0) return;
    setQueue((waiting) => [...waiting, ...fresh]);
    if (!ring) return;
    vibrate([0, 500, 200, 500]);
    void alertNow('New order confirmed', newOrdersText(fresh));
  });

  // While the feed fails, a pushed order is all that the user hears of it.
  const isRinging = useIsFocused() && mayDispatch && !feed.isError && !!reply?.ring;
  useTakePushedOrders(isRinging, feed.refetch);

  const order = mayDispatch ? queue[0] : undefined;
  const isResting = useJustChanged(order?.id);
  const takeOut = ({ id }: NewGuestOrder) => setQueue((waiting) => waiting.filter((one) => one.id !== id));

  return (
    <AlertModal isOpen={!!order || isResting} onClose={() => order && !isResting && takeOut(order)}>
      {order && (
        <AlertCard
          title="🔔 New order confirmed"
          actions={
            <View style={styles.actions}>
              <Button
                title="Later"
                variant="secondary"
                disabled={isResting}
                onPress={() => takeOut(order)}
                style={styles.action}
              />
              <Button
                title="Open order"
                variant="accent"
                disabled={isResting}
                onPress={() => {
                  takeOut(order);
                  openScreen(newOrderRoute(order));
                }}
                style={styles.action}
              />
            </View>
          }
        >
          <Text style={styles.place}>{`#${order.orderNumber} · ${orderPlace(order)}`}</Text>
          <Text style={opsStyles.line}>{newOrderCaption(order)}</Text>
          {queue.length > 1 && <Text style={styles.more}>{`+${queue.length - 1} more new order(s)`}</Text>}
        </AlertCard>
      )}
    </AlertModal>
  );
}

/** The news that the platform pushes then only makes the alert look at once, and shows no second time. */
function useTakePushedOrders(isRinging: boolean, lookNow: () => unknown) {
  const look = useEffectEvent(lookNow);
  useEffect(() => {
    if (!isRinging) return;
    setInAppOrderAlert(true);
    const subscription = onNotificationReceived((data) => {
      if (pushData(data).type === 'fnb_new_order') look();
    });
    return () => {
      setInAppOrderAlert(false);
      subscription.remove();
    };
  }, [isRinging]);
}

const styles = StyleSheet.create({
  place: { fontSize: 22, lineHeight: 30, fontWeight: '700', color: THEME.colors.text },
  more: { marginTop: 10, fontSize: 14, fontWeight: '700', color: THEME.colors.textSecondary },
  actions: { flexDirection: 'row', gap: 12, marginTop: 20 },
  action: { flex: 1 },
});
