import { StyleSheet, Text } from 'react-native';
import { TONE_COLORS } from '@/core/ui/tones';

/** For the footer of a board whose cards leave once they are done: what was saved last. */
export function LastSaved({ children }: { children: string | null }) {
  if (!children) return null;
  return (
    <Text role="status" accessibilityLiveRegion="polite" style={styles.saved}>
      ✓ Saved · {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  saved: { fontSize: 16, lineHeight: 24, fontWeight: '700', color: TONE_COLORS.success.text },
});
