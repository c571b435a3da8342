import { useCallback, useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { vibrate } from '@/core/device/vibration';
import type { GuestOrderStage } from '@/core/domain/operations/food';
import { THEME } from '@/core/ui/theme';
import { Icon } from '../../icon';
import type { QrOrder } from '../order-records';
import { isFurther, statusAlert, type StatusAlert } from './qr-order-rules';

const SHOWN = 6000;

export type WatchOrder = (order: QrOrder) => void;

/** Tells when an order moves on. Each is watched in the list and on its own page, and remembered once for both. */
export function useStatusAlerts() {
  const [furthest] = useState(() => new Map<string, GuestOrderStage | null | undefined>());
  const [alert, setAlert] = useState<StatusAlert | null>(null);

  const watch: WatchOrder = useCallback(
    ({ id, orderNumber, guestStatus, fulfilment }) => {
      const before = furthest.get(id);
      const next = statusAlert(before, guestStatus, fulfilment);
      if (isFurther(before, guestStatus)) furthest.set(id, guestStatus);
      if (!next) return;
      // Another order can be on the screen. A new record even for the same words: its time starts again.
      setAlert({ ...next, title: `#${orderNumber} · ${next.title}` });
      vibrate([0, 400]);
    },
    [furthest],
  );

  useEffect(() => {
    if (!alert) return;
    const timer = setTimeout(() => setAlert(null), SHOWN);
    return () => clearTimeout(timer);
  }, [alert]);

  return { watch, alert, dismiss: () => setAlert(null) };
}

/** Lies over the screen's upper edge. */
export function AlertBanner({ alert, onDismiss }: { alert: StatusAlert | null; onDismiss: () => void }) {
  if (!alert) return null;
  return (
    <View pointerEvents="box-none" style={styles.place}>
      <Pressable
        role="alert"
        aria-live="assertive"
        aria-label={`${alert.title}. ${alert.message}`}
        onPress={onDismiss}
        style={styles.banner}
      >
        <Icon name="bell" color={THEME.colors.textInverse} />
        <View style={styles.texts}>
          <Text style={styles.title}>{alert.title}</Text>
          <Text style={styles.message}>{alert.message}</Text>
        </View>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 2, padding: 12 },
  banner: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.lg,
    backgroundColor: THEME.colors.primary,
    ...THEME.shadows.elevated,
  },
  texts: { flex: 1 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: THEME.colors.textInverse },
  message: { fontSize: 14, lineHeight: 20, color: THEME.colors.borderDark },
});
