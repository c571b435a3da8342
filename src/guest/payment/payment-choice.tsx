/*
 * Shows the ways to pay as radio cards, or a plain notice when nothing is due. It keeps no state:
 * the parent passes the choice in, and a press hands the option to onChoose. The props lead to one
 * of three views, tried in order: nothing due, no entries yet, or the list to choose from.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { OfferedPaymentOption } from '@/core/domain/bookings/booking';
import { Card } from '@/core/ui/cards/card';
import { ChoiceCard, RadioMark } from '@/core/ui/fields/choice-card';
import { THEME } from '@/core/ui/theme';
import type { PaymentEntry } from './payment-choice-rules';

interface PaymentChoiceProps {
  entries: PaymentEntry[];
  choice: OfferedPaymentOption | null;
  onChoose: (option: OfferedPaymentOption) => void;
  nothingDue: boolean;
}

export function PaymentChoice({ entries, choice, onChoose, nothingDue }: PaymentChoiceProps) {
  // Tested before the entries, so a price that is fully covered offers no choice even when entries
  // were passed.
  if (nothingDue) {
    return (
      <Card title="Nothing to pay">
        <Text style={styles.description}>Your offer covers the whole price of this stay.</Text>
      </Card>
    );
  }
  // Each card's spoken label joins title, amount and description with commas; a missing amount is
  // filtered out, as it is from the drawn row. The same comparison with choice sets both the card
  // and its radio mark, so the two agree, and a null choice marks none.
  return (
    <Card title="How would you like to pay?">
      {entries.length === 0 ? (
        <Text style={styles.description}>Payment options appear once the price is confirmed.</Text>
      ) : (
        <View role="radiogroup" aria-label="How would you like to pay?" style={styles.entries}>
          {entries.map(({ option, title, dueNow, description }) => (
            <ChoiceCard
              key={option}
              chosen={option === choice}
              spokenLabel={[title, dueNow, description].filter(Boolean).join(', ')}
              onPress={() => onChoose(option)}
            >
              <View style={styles.entry}>
                <RadioMark chosen={option === choice} />
                <View style={styles.texts}>
                  <View style={styles.head}>
                    <Text style={styles.title}>{title}</Text>
                    {!!dueNow && <Text style={styles.dueNow}>{dueNow}</Text>}
                  </View>
                  <Text style={styles.description}>{description}</Text>
                </View>
              </View>
            </ChoiceCard>
          ))}
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  entries: { gap: 10 },
  entry: { flexDirection: 'row', gap: 10 },
  texts: { flex: 1, gap: 4 },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  dueNow: {
    fontSize: 15,
    lineHeight: 20,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    color: THEME.colors.text,
  },
  description: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
});
