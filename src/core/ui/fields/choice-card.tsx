import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { THEME } from '../theme';
import { TONE_COLORS } from '../tones';

interface ChoiceCardProps {
  chosen: boolean;
  /** All that the card says, for a screen reader. */
  spokenLabel: string;
  onPress: () => void;
  /** Stands below the part that chooses, such as a link to the details. */
  footer?: ReactNode;
  /** Holds a `RadioMark`. */
  children: ReactNode;
}

/** One of several ways of which one is chosen; they stand together in a view with the role "radiogroup". */
export function ChoiceCard({ chosen, spokenLabel, onPress, footer, children }: ChoiceCardProps) {
  return (
    <View style={[styles.card, chosen && styles.chosen]}>
      <Pressable
        role="radio"
        aria-checked={chosen}
        aria-label={spokenLabel}
        onPress={onPress}
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
      >
        {children}
      </Pressable>
      {footer}
    </View>
  );
}

export function RadioMark({ chosen }: { chosen: boolean }) {
  return (
    <View style={[styles.mark, chosen && styles.chosenMark]}>{chosen && <View style={styles.dot} />}</View>
  );
}

const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1.5,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  chosen: { borderColor: THEME.colors.accent, backgroundColor: TONE_COLORS.accent.background },
  choice: { gap: 10, padding: 12 },
  pressed: { opacity: 0.6 },
  mark: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 2,
    borderColor: THEME.colors.textLight,
    backgroundColor: THEME.colors.surface,
  },
  chosenMark: { borderColor: THEME.colors.accent },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: THEME.colors.accent },
});
