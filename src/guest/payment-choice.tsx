/*
 * Draws the ways to pay as a group of radio buttons inside a card. The parent owns the choice: a
 * press only reports the option through onChoose, and the mark moves when a new choice comes back
 * in. With no entries, a sentence takes the place of the group.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { OfferedPaymentOption } from '@/core/domain/booking';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { CheckoutCard } from './checkout-card';
import type { PaymentEntry } from './payment-choice-rules';

interface PaymentChoiceProps {
  entries: PaymentEntry[];
  /**
   * Null, or an option that isn't among the entries, leaves every radio unmarked.
   */
  choice: OfferedPaymentOption | null;
  onChoose: (option: OfferedPaymentOption) => void;
}

export function PaymentChoice({ entries, choice, onChoose }: PaymentChoiceProps) {
  return (
    <CheckoutCard title="How would you like to pay?">
      {entries.length === 0 ? (
        <Text style={styles.description}>Payment options appear once the price is confirmed.</Text>
      ) : (
        <View role="radiogroup" aria-label="How would you like to pay?" style={styles.entries}>
          {entries.map((entry) => (
            <Entry
              key={entry.option}
              entry={entry}
              chosen={entry.option === choice}
              onPress={() => onChoose(entry.option)}
            />
          ))}
        </View>
      )}
    </CheckoutCard>
  );
}

interface EntryProps {
  entry: PaymentEntry;
  chosen: boolean;
  onPress: () => void;
}

/**
 * The whole row is one radio. Its spoken label joins title, amount and description with commas,
 * and filter(Boolean) drops a missing amount so that no empty part is left between them.
 */
function Entry({ entry: { title, dueNow, description }, chosen, onPress }: EntryProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={[title, dueNow, description].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [styles.entry, chosen && styles.chosenEntry, pressed && styles.pressed]}
    >
      <View style={[styles.radio, chosen && styles.chosenRadio]}>
        {chosen && <View style={styles.dot} />}
      </View>
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={styles.title}>{title}</Text>
          {!!dueNow && <Text style={styles.dueNow}>{dueNow}</Text>}
        </View>
        <Text style={styles.description}>{description}</Text>
      </View>
    </Pressable>
  );
}

const accent = TONE_COLORS.accent;

/**
 * The chosen entry changes only colours and keeps the border width of 1.5, so the row doesn't
 * shift when the choice moves. The ring is 20 wide with a border of 2 on each side, which leaves
 * 16 inside; the dot of 10 sits centred with 3 around it.
 */
const styles = StyleSheet.create({
  entries: { gap: 10 },
  entry: {
    flexDirection: 'row',
    gap: 10,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1.5,
    borderColor: THEME.colors.border,
  },
  chosenEntry: { borderColor: THEME.colors.accent, backgroundColor: accent.background },
  pressed: { opacity: 0.6 },
  radio: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 2,
    borderColor: THEME.colors.textLight,
    backgroundColor: THEME.colors.surface,
  },
  chosenRadio: { borderColor: THEME.colors.accent },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: THEME.colors.accent },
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
