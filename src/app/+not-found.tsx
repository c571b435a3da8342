import { Link, Stack } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

export default function NotFoundScreen() {
  return (
    <View style={styles.screen}>
      <Stack.Screen options={{ title: 'Page Not Found' }} />
      <Text style={styles.message} accessibilityRole="header">
        This screen does not exist.
      </Text>
      <Link href="/" replace style={styles.button} role="button">
        Return to home
      </Link>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: THEME.spacing.lg,
    padding: THEME.spacing.lg,
    backgroundColor: THEME.colors.primary,
  },
  message: { ...THEME.typography.h2, color: THEME.colors.textInverse, textAlign: 'center' },
  button: {
    ...THEME.typography.button,
    color: THEME.colors.textInverse,
    backgroundColor: THEME.colors.accent,
    borderRadius: THEME.borderRadius.md,
    overflow: 'hidden',
    paddingVertical: 14,
    paddingHorizontal: THEME.spacing.lg,
  },
});
