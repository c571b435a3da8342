import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import { TONE_COLORS, type Tone } from '../tones';
import { CARD_LOOK } from './card';

const LARGEST = 24;
const SMALLEST = 16;

interface KpiProps {
  label: string;
  /** A dash while there is none. */
  value: string | number | null | undefined;
  hint?: string | null;
  tone?: Tone;
}

export function Kpi({ label, value: given, hint, tone = 'neutral' }: KpiProps) {
  const value = given ?? '—';
  const { width, fontScale } = useWindowDimensions();
  const longestWord = Math.max(
    ...String(value)
      .split(' ')
      .map((word) => word.length),
  );
  // Two stand side by side on a phone. A figure broken in two is misread: a long one gets smaller, then a row of its own.
  const room = width / 2 - 46;
  const fitting = Math.floor(room / (longestWord * 0.6 * fontScale));
  const needsWholeRow = fitting < SMALLEST;
  const fontSize = needsWholeRow ? LARGEST : Math.min(LARGEST, fitting);
  return (
    <View
      accessible
      role="group"
      aria-label={`${label}: ${value}${hint ? `, ${hint}` : ''}`}
      style={[styles.card, needsWholeRow && styles.wholeRow]}
    >
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, { fontSize }, tone !== 'neutral' && { color: TONE_COLORS[tone].text }]}>
        {value}
      </Text>
      {!!hint && <Text style={opsStyles.caption}>{hint}</Text>}
    </View>
  );
}

export function KpiRow({ children }: { children?: ReactNode }) {
  return <View style={styles.row}>{children}</View>;
}

/** The same without a frame of its own: three or four stand in one row of a card. */
export function Figure({ label, value: given, hint, tone = 'neutral' }: KpiProps) {
  const value = given ?? '—';
  return (
    <View
      accessible
      role="group"
      aria-label={`${label}: ${value}${hint ? `, ${hint}` : ''}`}
      style={styles.figure}
    >
      <Text style={opsStyles.caption}>{label}</Text>
      <Text style={[styles.figureValue, tone !== 'neutral' && { color: TONE_COLORS[tone].text }]}>
        {value}
      </Text>
      {!!hint && <Text style={opsStyles.caption}>{hint}</Text>}
    </View>
  );
}

export function FigureRow({ children }: { children?: ReactNode }) {
  return <View style={styles.figures}>{children}</View>;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: THEME.spacing.md },
  card: {
    ...CARD_LOOK,
    flexGrow: 1,
    flexBasis: '45%',
    padding: 12,
  },
  wholeRow: { flexBasis: '100%' },
  label: { fontSize: 11, fontWeight: '700', textTransform: 'uppercase', color: THEME.colors.textMuted },
  // The height is set, as another font's ₹ would lower the figure beside its neighbour.
  value: {
    lineHeight: 32,
    fontWeight: '800',
    color: THEME.colors.text,
    marginTop: 2,
    fontVariant: ['tabular-nums'],
  },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  figure: { flexGrow: 1, minWidth: 60 },
  figureValue: {
    fontSize: 20,
    lineHeight: 26,
    fontWeight: '800',
    color: THEME.colors.text,
    fontVariant: ['tabular-nums'],
  },
});
