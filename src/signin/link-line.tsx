/*
 * Sets a line of text and its link side by side, centred in one row.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

/** A short question with the link that answers it. */
export function LinkLine({ text, children }: { text: string; children: ReactNode }) {
  // The space after the text is part of the string and keeps the link from touching it.
  return (
    <View style={styles.line}>
      <Text style={styles.text}>{text} </Text>
      {children}
    </View>
  );
}

/**
 * When both do not fit in the width, the link wraps below the text.
 */
const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 44,
    marginTop: THEME.spacing.md,
  },
  text: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
});
