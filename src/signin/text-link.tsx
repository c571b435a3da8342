import { Pressable, StyleSheet, Text } from 'react-native';
import { THEME } from '@/core/ui/theme';

interface TextLinkProps {
  title: string;
  onPress: () => void;
  /** A button where it does something instead of leading somewhere. */
  role?: 'link' | 'button';
  disabled?: boolean;
}

export function TextLink({ title, onPress, role = 'link', disabled = false }: TextLinkProps) {
  return (
    <Pressable
      role={role}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <Text style={[styles.text, disabled && styles.disabled]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  text: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: THEME.colors.accentHover },
  disabled: { color: THEME.colors.textMuted },
});
