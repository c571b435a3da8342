/*
 * Shows a room hold counting down and offers a button once the hold is near its end or over. The
 * seconds left, updated by the shared clock of hold-time, pick one of three stages, and the stage
 * sets the icon, the colors and the wording. The card changes no hold itself: a press goes to the
 * caller, and a later expiresAt passed in starts the count again.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { clockText, EXPIRING_SECONDS, useSecondsUntil } from './hold-time';

interface InventoryTimerProps {
  expiresAt: string;
  holdId?: string;
  /** Takes or extends the hold; offered near its end and after it. */
  onRefresh?: () => void;
  isRefreshing?: boolean;
  disabled?: boolean;
}

/**
 * The keys are the stages worked out below. `as const` keeps each tone a literal, so that it can
 * pick an entry of TONE_COLORS.
 */
const LOOKS = {
  held: { icon: '🔒', tone: 'info' },
  ending: { icon: '⏳', tone: 'warning' },
  expired: { icon: '⌛', tone: 'danger' },
} as const;

export function InventoryTimer({
  expiresAt,
  holdId,
  onRefresh,
  isRefreshing = false,
  disabled = false,
}: InventoryTimerProps) {
  const seconds = useSecondsUntil(expiresAt);
  // Zero is tested first because it is also below EXPIRING_SECONDS. With 180 seconds left the hold
  // is still 'held', with 179 it is 'ending' and with 0 'expired'. A time for which instantOf
  // gives nothing counts as long past, so it shows as expired too.
  const stage = seconds === 0 ? 'expired' : seconds < EXPIRING_SECONDS ? 'ending' : 'held';
  const { icon, tone } = LOOKS[stage];
  const color = TONE_COLORS[tone].text;
  const isExpired = stage === 'expired';

  return (
    <Card tone={tone}>
      <View style={styles.head}>
        <Text aria-hidden style={styles.icon}>
          {icon}
        </Text>
        <View style={styles.texts}>
          {/* Announced once for each stage, not every second. */}
          <Text accessibilityLiveRegion="polite" style={[styles.title, { color }]}>
            {isExpired ? 'Inventory Lock Expired' : 'Room Inventory Reserved'}
          </Text>
          {isExpired ? (
            <Text style={styles.text}>
              This room is no longer held. Tap below to re-lock before someone else books.
            </Text>
          ) : (
            <Text style={styles.text}>
              Held exclusively for you for <Text style={[styles.time, { color }]}>{clockText(seconds)}</Text>
            </Text>
          )}
          {!!holdId && (
            <Text style={styles.reference}>
              Hold Reference: <Text style={styles.holdId}>{holdId}</Text>
            </Text>
          )}
        </View>
      </View>
      {onRefresh && stage !== 'held' && (
        <Button
          title={isExpired ? '🔄 Re-lock Room Inventory' : '⏱️ Extend Hold Time'}
          accessibilityLabel={isExpired ? 'Re-lock Room Inventory' : 'Extend Hold Time'}
          variant={isExpired ? 'danger' : 'primary'}
          loading={isRefreshing}
          disabled={disabled}
          onPress={onRefresh}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12 },
  icon: { fontSize: 22, lineHeight: 28 },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '700' },
  text: THEME.typography.body,
  time: { fontWeight: '700', fontVariant: ['tabular-nums'] },
  reference: { ...THEME.typography.caption, marginTop: 2 },
  holdId: { fontWeight: '700' },
});
