import { Pressable, StyleSheet, Text, View } from 'react-native';
import { THEME } from '../theme';

interface StepperProps {
  value: number;
  /** Nothing where the value can't go lower. */
  onLess?: (() => void) | null;
  onMore?: (() => void) | null;
  /** What is counted, for a screen reader that meets several on one screen. */
  name?: string;
}

/** A small count that is changed one by one: dishes, rooms, guests. */
export function Stepper({ value, onLess, onMore, name }: StepperProps) {
  const spoken = (text: string) => (name ? `${name}: ${text.toLowerCase()}` : text);
  return (
    <View style={styles.row}>
      <Step sign="−" name={spoken('One less')} onPress={onLess} />
      <Text accessibilityLiveRegion="polite" aria-label={spoken(String(value))} style={styles.value}>
        {value}
      </Text>
      <Step sign="+" name={spoken('One more')} onPress={onMore} />
    </View>
  );
}

function Step({ sign, name, onPress }: { sign: string; name: string; onPress?: (() => void) | null }) {
  const disabled = !onPress;
  return (
    <Pressable
      role="button"
      aria-label={name}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => onPress?.()}
      style={({ pressed }) => [styles.step, pressed && styles.pressed, disabled && styles.disabled]}
    >
      <Text maxFontSizeMultiplier={1.5} style={styles.sign}>
        {sign}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  step: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.full,
    borderWidth: 1,
    borderColor: THEME.colors.borderDark,
    backgroundColor: THEME.colors.surface,
  },
  pressed: { backgroundColor: THEME.colors.border },
  disabled: { opacity: 0.4 },
  sign: { fontSize: 20, lineHeight: 24, fontWeight: '600', color: THEME.colors.text },
  value: {
    minWidth: 40,
    fontSize: 17,
    fontWeight: '700',
    textAlign: 'center',
    fontVariant: ['tabular-nums'],
    color: THEME.colors.text,
  },
});
