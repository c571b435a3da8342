import type { ErrorBoundaryProps } from 'expo-router';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { Button } from '../button';
import { THEME } from '../theme';
import { heading } from './heading';

/** Takes the place of everything when a screen can't be drawn. */
export function FailureScreen({ error, retry }: ErrorBoundaryProps) {
  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.body}>
      <Text {...heading(1)} style={styles.title}>
        Something went wrong
      </Text>
      <Text role="alert" style={styles.reason}>
        {error.message}
      </Text>
      <Button title="Try again" onPress={retry} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: THEME.colors.background },
  body: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: THEME.spacing.md,
    padding: THEME.spacing.lg,
  },
  title: { ...THEME.typography.h1, textAlign: 'center' },
  reason: { ...THEME.typography.body, textAlign: 'center' },
});
