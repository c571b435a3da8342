import { StyleSheet, Text } from 'react-native';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

const { background, border, text } = TONE_COLORS.danger;

/** What went wrong with a guest's form; the account's and the operations' forms say it in a `FormError`. */
export function ErrorBox({ message }: { message: string | null }) {
  if (!message) return null;
  return (
    <Text role="alert" accessibilityLiveRegion="assertive" style={styles.box}>
      {message}
    </Text>
  );
}

const styles = StyleSheet.create({
  box: {
    padding: 12,
    borderWidth: 1,
    borderColor: border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: background,
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '500',
    color: text,
  },
});
