import { Pressable, StyleSheet, Text } from 'react-native';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface TextActionProps {
  title: string;
  spokenLabel?: string;
  removes?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** A small step inside a card, less loud than a button. */
export function TextAction({
  title,
  spokenLabel,
  removes = false,
  disabled = false,
  onPress,
}: TextActionProps) {
  return (
    <Pressable
      role="button"
      aria-label={spokenLabel}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.action, (pressed || disabled) && styles.pale]}
    >
      <Text style={[styles.text, removes && styles.removes]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // A full-size touch area that takes up no more room than the words.
  action: { alignSelf: 'flex-start', padding: 12, margin: -12 },
  pale: { opacity: 0.5 },
  text: { fontSize: 14, lineHeight: 20, fontWeight: '700', color: THEME.colors.accentHover },
  removes: { color: TONE_COLORS.danger.text },
});
