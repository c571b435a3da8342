import { StyleSheet, Text } from 'react-native';
import { TONE_COLORS } from '../tones';

/** What is wrong with a form, above the button that was pressed. */
export function FormError({ children }: { children?: string | null }) {
  if (!children) return null;
  return (
    <Text role="alert" accessibilityLiveRegion="assertive" style={styles.error}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  error: { fontSize: 14, lineHeight: 20, color: TONE_COLORS.danger.text, marginBottom: 12 },
});
