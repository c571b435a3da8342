import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { CARD_LOOK } from './card';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import { TONE_COLORS, type Tone } from '../tones';

interface KpiProps {
  label: string;
  value: string | number;
  hint?: string | null;
  tone?: Tone;
}

export function Kpi({ label, value, hint, tone = 'neutral' }: KpiProps) {
  const { width, fontScale } = useWindowDimensions();
  const longestWord = Math.max(
    ...String(value)
      .split(' ')
      .map((word) => word.length),
  );
  // Half a row is too narrow for a long amount, and a figure broken in two is misread.
  const needsWholeRow = longestWord * 14 * fontScale > width / 2 - 48;
  return (
    <View
      accessible
      role="group"
      aria-label={`${label}: ${value}${hint ? `, ${hint}` : ''}`}
      style={[styles.card, needsWholeRow && styles.wholeRow]}
    >
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, tone !== 'neutral' && { color: TONE_COLORS[tone].text }]}>{value}</Text>
      {!!hint && <Text style={opsStyles.caption}>{hint}</Text>}
    </View>
  );
}

export function KpiRow({ children }: { children?: ReactNode }) {
  return <View style={styles.row}>{children}</View>;
}

/** The same without a frame of its own: three or four stand in one row of a card. */
export function Figure({ label, value, hint, tone = 'neutral' }: KpiProps) {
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
  value: { fontSize: 24, fontWeight: '800', color: THEME.colors.text, marginTop: 2 },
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
