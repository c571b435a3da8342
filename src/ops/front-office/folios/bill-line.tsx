import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface BillLineProps {
  title: string;
  caption: string;
  amount: string;
  /** Lowers the bill. */
  isCredit?: boolean;
  /** No longer counts. */
  isStruck?: boolean;
  /** Has no line above it. */
  isFirst: boolean;
}

/** One line of a bill or invoice. */
export function BillLine({ title, caption, amount, isCredit, isStruck, isFirst }: BillLineProps) {
  return (
    <View accessible style={[styles.line, isFirst && styles.first]}>
      <View style={styles.head}>
        <Text style={[styles.title, isStruck && styles.struck]}>{title}</Text>
        <Text style={[styles.amount, isCredit && styles.credit]}>{amount}</Text>
      </View>
      <Text style={styles.caption}>{caption}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { paddingVertical: 10, borderTopWidth: 1, borderTopColor: THEME.colors.border },
  first: { borderTopWidth: 0 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  title: { flex: 1, minWidth: 0, fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  struck: { color: THEME.colors.textMuted, textDecorationLine: 'line-through' },
  amount: {
    fontSize: 15,
    lineHeight: 21,
    fontWeight: '700',
    color: THEME.colors.text,
    fontVariant: ['tabular-nums'],
  },
  credit: { color: TONE_COLORS.success.text },
  caption: { marginTop: 2, fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
});
