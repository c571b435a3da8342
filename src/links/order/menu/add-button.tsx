/*
 * A button that adds a dish and shows how many are in the cart already. It doesn't count by
 * itself: the number changes when the caller passes a new qty.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface AddButtonProps {
  /** Units in the cart. */
  qty: number;
  /** The dish, for a screen reader. */
  label: string;
  /**
   * Blocks the press, tells the screen reader and fades the button.
   */
  disabled: boolean;
  /**
   * Smaller text and no minimum width, for narrow cards; the height of 48 stays.
   */
  small?: boolean;
  onPress: () => void;
}

/**
 * With qty 2 it reads "ADD · 2  +" and is announced as another one with 2 in cart; with 0 it is a
 * plain ADD.
 */
export function AddButton({ qty, label, disabled, small = false, onPress }: AddButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={qty > 0 ? `Add another ${label}, ${qty} in cart` : `Add ${label}`}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        !small && styles.wide,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Text maxFontSizeMultiplier={1.4} style={[styles.text, small && styles.smallText]}>
        {qty > 0 ? `ADD · ${qty}` : 'ADD'}
        <Text style={styles.plus}>{'  +'}</Text>
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1.5,
    borderColor: THEME.colors.accent,
    backgroundColor: THEME.colors.surface,
  },
  wide: { minWidth: 112 },
  pressed: { backgroundColor: TONE_COLORS.accent.background },
  disabled: { opacity: 0.4 },
  text: { fontSize: 16, fontWeight: '800', color: TONE_COLORS.accent.text },
  smallText: { fontSize: 14 },
  plus: { fontWeight: '600' },
});
