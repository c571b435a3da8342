/*
 * Shows the chosen stay with its nights and estimated total, and offers a quotation or a direct
 * booking. Everything shown is worked out from the props at each render, so another meal plan
 * gives another total without any state to reset. The two buttons merely call back: what happens
 * to the stay next is up to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatCurrency } from '@/core/format/currency';
import { calculateNights } from '@/core/format/dates';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { COLUMN } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { estimatedTotal, type ChosenStay } from './calendar-rules';

interface StayDockProps {
  /**
   * Not nullable: the parent has to leave the dock out while no stay is chosen.
   */
  stay: ChosenStay;
  mealPlan: string;
  currency: string | undefined;
  onQuote: () => void;
  onBook: () => void;
}

/** The chosen nights, and the two ways on. */
export function StayDock({ stay, mealPlan, currency, onQuote, onBook }: StayDockProps) {
  const { room, checkIn, checkOut } = stay;
  // Also decides the plural in the text: 1 gives "(1 Night)" and 3 gives "(3 Nights)".
  const nights = calculateNights(checkIn, checkOut);
  return (
    <View style={styles.dock}>
      <View style={styles.facts}>
        <View style={styles.stay}>
          <Text style={opsStyles.title}>{room.roomType}</Text>
          <Text style={THEME.typography.body}>
            {`📅 ${checkIn} → ${checkOut} (${nights} Night${nights > 1 ? 's' : ''})`}
          </Text>
        </View>
        <View style={styles.total}>
          <Text style={THEME.typography.caption}>Est. Net Total</Text>
          <Text style={styles.amount}>{formatCurrency(estimatedTotal(stay, mealPlan), currency)}</Text>
        </View>
      </View>
      <View style={styles.ways}>
        <Button title="Build Quotation 📝" variant="outline" onPress={onQuote} style={styles.way} />
        <Button title="Instant Book ⚡" variant="accent" onPress={onBook} style={styles.way} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  dock: { ...COLUMN, gap: 8 },
  facts: { flexDirection: 'row', alignItems: 'flex-end', gap: 12 },
  stay: { flex: 1 },
  total: { alignItems: 'flex-end' },
  amount: { ...opsStyles.title, fontSize: 17, fontVariant: ['tabular-nums'] },
  ways: { flexDirection: 'row', gap: 8 },
  way: { flex: 1, paddingHorizontal: 12 },
});
