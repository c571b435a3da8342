import { StyleSheet, Text } from 'react-native';
import { amountOf, type Amount } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface BalanceProps {
  amount: Amount | null | undefined;
  currency?: string | null;
}

export const isOwed = (amount: Amount | null | undefined): boolean => amountOf(amount) > 0.009;

/** At the right end of a list's card. Debts are red and heavy, for not everybody tells red from black. */
export function Balance({ amount, currency }: BalanceProps) {
  return (
    <Text style={[styles.amount, isOwed(amount) && styles.owed]}>{money(amountOf(amount), currency)}</Text>
  );
}

const styles = StyleSheet.create({
  amount: {
    fontSize: 16,
    lineHeight: 21,
    color: THEME.colors.textSecondary,
    textAlign: 'right',
    fontVariant: ['tabular-nums'],
  },
  owed: { fontWeight: '800', color: TONE_COLORS.danger.text },
});
