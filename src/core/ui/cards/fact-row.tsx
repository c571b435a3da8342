import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '../theme';
import { TONE_COLORS, type Tone } from '../tones';

interface FactRowProps {
  label: string;
  value: string;
  tone?: Tone;
  /** For the sum of the rows above. */
  strong?: boolean;
  /** For a value that is a code's own words. */
  capitalized?: boolean;
  /** Shows all of a value of any length. */
  whole?: boolean;
  /** Lets the value be copied. */
  selectable?: boolean;
}

/** One fact of a booking: its name on the left, its value lined up on the right. */
export function FactRow({
  label,
  value,
  tone,
  strong = false,
  capitalized = false,
  whole = false,
  selectable = false,
}: FactRowProps) {
  // An address or a code is not broken: where it has no room beside its name, it goes below.
  const isOneWord = !/\s/.test(value);
  return (
    <View style={[styles.row, isOneWord && styles.wrapping]}>
      <Text style={[styles.label, isOneWord && styles.longLabel, strong && styles.strongLabel]}>{label}</Text>
      <Text
        numberOfLines={whole ? undefined : 2}
        selectable={selectable}
        style={[
          styles.value,
          isOneWord && styles.oneWord,
          strong && styles.strongValue,
          tone && { color: TONE_COLORS[tone].text },
          capitalized && styles.capitalized,
        ]}
      >
        {value}
      </Text>
    </View>
  );
}

export function Divider() {
  return <View style={styles.divider} />;
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: THEME.spacing.md,
  },
  wrapping: { flexWrap: 'wrap' },
  label: { ...THEME.typography.body, flexShrink: 0, maxWidth: '50%', color: THEME.colors.textSecondary },
  longLabel: { maxWidth: '70%' },
  strongLabel: { fontSize: 15, fontWeight: '700', color: THEME.colors.text },
  value: {
    ...THEME.typography.body,
    flex: 1,
    // A long word breaks instead of pushing the row beyond its card.
    minWidth: 0,
    fontWeight: '600',
    color: THEME.colors.text,
    textAlign: 'right',
    fontVariant: ['tabular-nums'],
  },
  oneWord: { flexGrow: 1, flexShrink: 1, flexBasis: 'auto', maxWidth: '100%' },
  strongValue: { fontSize: 18, lineHeight: 24, fontWeight: '700' },
  capitalized: { textTransform: 'capitalize' },
  divider: { height: 1, backgroundColor: THEME.colors.border },
});
