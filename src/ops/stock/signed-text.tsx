import { StyleSheet, Text } from 'react-native';
import { amountOf, type Amount } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import { TONE_COLORS } from '@/core/ui/tones';
import { qty } from './quantity-rules';

/** A change of stock: green with a "+" when there is more, red when there is less. */
export function SignedQty({ value, unit }: { value: Amount; unit: string }) {
  const amount = amountOf(value);
  return <Signed amount={amount}>{`${amount > 0 ? '+' : ''}${qty(amount, unit)}`}</Signed>;
}

export function SignedMoney({ value }: { value: Amount }) {
  return <Signed amount={amountOf(value)}>{money(value)}</Signed>;
}

function Signed({ amount, children }: { amount: number; children: string }) {
  return <Text style={[styles.text, amount < 0 && styles.less]}>{children}</Text>;
}

const styles = StyleSheet.create({
  text: {
    fontSize: 15,
    lineHeight: 21,
    fontWeight: '700',
    textAlign: 'right',
    fontVariant: ['tabular-nums'],
    color: TONE_COLORS.success.text,
  },
  less: { color: TONE_COLORS.danger.text },
});
