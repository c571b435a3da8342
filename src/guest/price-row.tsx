import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface PriceRowProps {
  label: string;
  value: string;
  tone?: 'success' | 'accent';
  /** Cuts a label short that others wrote. */
  oneLine?: boolean;
}

/** One line of a calculation. Unlike in a `FactRow`, the label gives way: the amount stays whole. */
export function PriceRow({ label, value, tone, oneLine }: PriceRowProps) {
  return (
    <View accessible style={styles.row}>
      <Text numberOfLines={oneLine ? 1 : undefined} style={[styles.label, tone && styles[tone]]}>
        {label}
      </Text>
      <Text style={[styles.value, tone && styles[tone]]}>{value}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: THEME.spacing.md },
  label: { ...THEME.typography.body, flex: 1 },
  value: {
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
    textAlign: 'right',
    color: THEME.colors.text,
  },
  success: { fontWeight: '600', color: TONE_COLORS.success.text },
  accent: { fontWeight: '700', color: TONE_COLORS.accent.text },
});
