import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { QrOrder } from '../order-records';
import { clockText, stepLabel } from './qr-order-rules';

const SPOKEN = new Map([
  ['done', 'done'],
  ['current', 'now'],
]);

/** The way of an order, step by step. */
export function OrderTimeline({ order: { timeline, fulfilment } }: { order: QrOrder }) {
  const { steps, stoppedAs } = timeline;
  if (steps.length === 0 && !stoppedAs) return null;
  return (
    <Card style={styles.card}>
      <View>
        {steps.map(({ status, state, at }, index) => {
          const isDone = state === 'done';
          const isCurrent = state === 'current';
          const label = stepLabel(status, fulfilment) ?? status;
          const time = clockText(at);
          return (
            <View
              key={status}
              accessible
              aria-label={`${label}: ${SPOKEN.get(state) ?? 'not yet'}${time ? ` at ${time}` : ''}`}
              style={styles.step}
            >
              <View style={styles.track}>
                <View style={[styles.dot, isDone && styles.doneDot, isCurrent && styles.currentDot]}>
                  {isDone && (
                    <Text maxFontSizeMultiplier={1} style={styles.tick}>
                      ✓
                    </Text>
                  )}
                </View>
                {index < steps.length - 1 && <View style={[styles.line, isDone && styles.doneLine]} />}
              </View>
              <View style={styles.words}>
                <Text style={[styles.label, !isDone && styles.toCome, isCurrent && styles.current]}>
                  {label}
                </Text>
                {time && <Text style={styles.time}>{time}</Text>}
              </View>
            </View>
          );
        })}
      </View>
      {stoppedAs && (
        <Notice
          tone="danger"
          title={stepLabel(stoppedAs.status, fulfilment) ?? stoppedAs.status}
          message={stoppedAs.reason || 'Please ask the staff.'}
        />
      )}
    </Card>
  );
}

const GREEN = THEME.colors.success;

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  step: { flexDirection: 'row', gap: 12, minHeight: 34 },
  track: { width: 22, alignItems: 'center' },
  dot: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    borderWidth: 2,
    borderColor: THEME.colors.borderDark,
    backgroundColor: THEME.colors.surface,
  },
  doneDot: { borderColor: GREEN, backgroundColor: GREEN },
  currentDot: { borderWidth: 6, borderColor: THEME.colors.accent },
  tick: { fontSize: 13, lineHeight: 16, fontWeight: '800', color: THEME.colors.textInverse },
  line: { flex: 1, width: 2, backgroundColor: THEME.colors.border },
  doneLine: { backgroundColor: GREEN },
  words: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 8,
    paddingBottom: 12,
  },
  label: { fontSize: 15, lineHeight: 22, color: THEME.colors.text },
  toCome: { color: THEME.colors.textSecondary },
  current: { fontSize: 18, lineHeight: 22, fontWeight: '700', color: TONE_COLORS.accent.text },
  time: { fontSize: 14, lineHeight: 22, color: THEME.colors.textSecondary, fontVariant: ['tabular-nums'] },
});
