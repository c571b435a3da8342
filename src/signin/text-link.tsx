import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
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

/** A short question with the link that answers it. */
export function LinkLine({ text, children }: { text: string; children: ReactNode }) {
  return (
    <View style={styles.line}>
      <Text style={styles.question}>{text} </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  text: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: THEME.colors.accentHover },
  disabled: { color: THEME.colors.textMuted },
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 44,
    marginTop: THEME.spacing.md,
  },
  question: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
});
