import { StyleSheet, Text, View } from 'react-native';
import { label, money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { FnbOrderItem } from '../../core/records/orders';
import { itemTone } from './order-view-rules';

interface OrderLinesProps {
  items: FnbOrderItem[];
  currency: string;
  /** Takes a line off the bill; missing where that can't be done. */
  onVoid: ((item: FnbOrderItem) => void) | null;
  isResting: boolean;
}

export function OrderLines({ items, currency, onVoid, isResting }: OrderLinesProps) {
  return (
    <Section title="Items" style={styles.lines}>
      {items.map((item) => {
        const { id, name, quantity, status, modifiers, notes, voidReason } = item;
        const isVoid = status === 'void';
        const details = [...modifiers.map(({ option }) => option), notes].filter(Boolean).join(' · ');
        return (
          <View key={id} style={[styles.card, isVoid && styles.void]}>
            <View style={styles.head}>
              <Text style={[styles.name, isVoid && styles.struck]}>{`${quantity} × ${name}`}</Text>
              <Text style={[styles.amount, isVoid && styles.struck]}>{money(item.lineNet, currency)}</Text>
            </View>
            {!!details && <Text style={styles.details}>{details}</Text>}
            {isVoid && !!voidReason && <Text style={styles.reason}>{`Void: ${voidReason}`}</Text>}
            <View style={styles.foot}>
              <Pill text={status === 'pending' ? 'Held' : label(status)} tone={itemTone(item)} />
              {onVoid && !isVoid && (
                <Button
                  title="Void"
                  accessibilityLabel={`Void ${name}`}
                  variant="plain"
                  size="sm"
                  disabled={isResting}
                  style={styles.button}
                  onPress={() => onVoid(item)}
                />
              )}
            </View>
          </View>
        );
      })}
    </Section>
  );
}

const styles = StyleSheet.create({
  lines: { marginBottom: 0 },
  card: { ...CARD_LOOK, gap: 4, paddingVertical: 10, paddingHorizontal: 12, marginBottom: 6 },
  void: { opacity: 0.6 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  name: { flex: 1, minWidth: 0, fontSize: 16, lineHeight: 22, fontWeight: '700', color: THEME.colors.text },
  amount: { fontSize: 16, lineHeight: 22, color: THEME.colors.text, fontVariant: ['tabular-nums'] },
  struck: { textDecorationLine: 'line-through' },
  details: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  reason: { fontSize: 14, lineHeight: 20, color: TONE_COLORS.danger.text },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  // Reaches into the lines above and below, so that many dishes stand on one screen.
  button: { marginVertical: -12, marginRight: -13 },
});
