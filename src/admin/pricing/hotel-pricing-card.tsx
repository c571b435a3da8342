import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { placeOf, type HotelPricingEntry } from './pricing-rules';

interface HotelPricingCardProps {
  hotel: HotelPricingEntry;
  /** Whether it is among the chosen ones; null while none are being chosen. */
  chosen: boolean | null;
  write: RecordWrite<unknown>;
  onPress: () => void;
  onReset: () => void;
}

export function HotelPricingCard({ hotel, chosen, write, onPress, onReset }: HotelPricingCardProps) {
  const { hotelName, hasOverride, override, effective } = hotel;
  const isChoosing = chosen !== null;
  const isOwn = override?.publicMarkupPercent != null || override?.publicMinMarginPercent != null;
  const place = placeOf(hotel);
  const role = isChoosing
    ? ({ role: 'checkbox', 'aria-checked': chosen } as const)
    : ({ role: 'button' } as const);
  return (
    <View style={[styles.card, hasOverride && styles.own, !!chosen && styles.chosen]}>
      <Pressable
        {...role}
        disabled={!isChoosing && write.isBusy}
        onPress={onPress}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        {isChoosing && (
          <View style={[styles.box, chosen && styles.ticked]}>
            {chosen && <Text style={styles.tick}>✓</Text>}
          </View>
        )}
        <View style={styles.fill}>
          <View style={styles.row}>
            <Text numberOfLines={1} style={styles.name}>
              {hotelName}
            </Text>
            <Pill text={hasOverride ? 'OVERRIDE' : 'PLATFORM'} tone={hasOverride ? 'info' : 'neutral'} />
          </View>
          {!!place && <Text style={opsStyles.caption}>{place}</Text>}
          <View style={styles.figures}>
            <Text style={THEME.typography.body}>
              Guest{' '}
              <Text style={[styles.figure, isOwn && styles.ownFigure]}>
                {effective.publicMarkupPercent ?? 0}% · min {effective.publicMinMarginPercent ?? 0}%
              </Text>
            </Text>
            <Text style={THEME.typography.body}>
              Agent <Text style={styles.figure}>Hotelier rate + GST</Text>
            </Text>
          </View>
        </View>
      </Pressable>
      {!isChoosing && (
        <View style={styles.foot}>
          <WriteNotice write={write} />
          {hasOverride && (
            <Button
              title="Reset to platform"
              accessibilityLabel={`Reset ${hotelName} to platform`}
              variant="dangerOutline"
              size="sm"
              loading={write.isRunning()}
              disabled={write.isBusy}
              onPress={onReset}
              style={styles.reset}
            />
          )}
        </View>
      )}
    </View>
  );
}

const { colors, spacing, borderRadius } = THEME;
const OWN = TONE_COLORS.info;

const styles = StyleSheet.create({
  card: { ...CARD_LOOK, overflow: 'hidden', marginBottom: spacing.sm },
  own: { borderColor: OWN.text },
  chosen: { borderColor: colors.primary, backgroundColor: OWN.background },
  main: { flexDirection: 'row', gap: 12, padding: spacing.md },
  pressed: { backgroundColor: colors.surfaceSubtle },
  box: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.sm,
    borderWidth: 2,
    borderColor: colors.textLight,
    backgroundColor: colors.surface,
  },
  ticked: { borderColor: colors.primary, backgroundColor: colors.primary },
  tick: { fontSize: 14, fontWeight: '700', color: colors.textInverse },
  fill: { flex: 1, minWidth: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { ...opsStyles.title, flex: 1, lineHeight: 21 },
  figures: { gap: 2, marginTop: 8 },
  figure: { fontWeight: '600', color: colors.text, fontVariant: ['tabular-nums'] },
  ownFigure: { fontWeight: '700', color: OWN.text },
  foot: { paddingHorizontal: spacing.md },
  reset: { alignSelf: 'flex-start', marginTop: -4, marginBottom: spacing.md },
});
